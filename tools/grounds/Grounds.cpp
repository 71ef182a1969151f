/*
 * Fills an isometric engine with objects read from a text map and lets them be carried about.
 * show() starts the engine and registers the mediator, whose onRegister() sets up the grid and
 * calls build(). There, letters of the map become Drawn objects, which hold their own pictures,
 * and PictureFactory gives the engine a renderer that hands such a picture over. After that,
 * notifications drive the code: a tap leads to pickUp(), the end of a move to release(), and
 * m_carried links the two.
 */
#include "tools/grounds/Grounds.h"

#include "common/gamedata/view/ui/iteminstancerenderer/GameGroundItemInstanceRenderer.h"
#include "isoengine/IsoEngineDefines.h"
#include "isoengine/model/IsoEngineProxy.h"
#include "isoengine/model/vo/IsoEngineNotificationVos.h"
#include "isoengine/ui/IsoEngineItemInstanceUi.h"
#include "isoengine/ui/states/IsoEngineAbstractStateRenderer.h"
#include "isoengine/view/IsoEngineMediator.h"
#include "runtime/data/Json.h"
#include "runtime/gpu/Image.h"
#include "runtime/gpu/Sprite.h"
#include "runtime/gpu/TextureAtlas.h"
#include "runtime/mvc/Core.h"

#include <QFile>

using namespace IsoEngineDefines;

namespace {

constexpr int SIZE = 60, MIDDLE = SIZE / 2; // cells
constexpr int PARCEL = 5; // cells along a piece of ground
constexpr char GAP = ' '; // no ground
constexpr auto GROUND = "ground";

/// What a letter of the map stands for. It marks the corner of the object's footprint; "-" fills the rest.
struct Kind {
    char letter;
    const char* name;
    Pt bounds;
    const char* atlas;
    // Without its ending, which Pictures::item() appends. Where joins is set it stops at an
    // underscore, and joints() supplies the rest.
    const char* picture;
    bool joins = false; // with its neighbours
};
const Kind KINDS[] = {
    { '#', "road", { 1, 1, 0 }, "tiny/streets", "50bf74bdaa41e4.23697674_Pending_", true },
    { '+', "fence", { 1, 1, 1 }, "tiny", "fence_Pending_", true },
    { 't', "tree", { 1, 1, 3 }, "tiny", "tree_Pending_0" },
    { 's', "statue", { 1, 1, 3 }, "tiny", "statue_Pending_0" },
    { 'l', "floodlight", { 1, 1, 6 }, "tiny", "floodlight_Pending_0" },
    { 'U', "fountain", { 2, 2, 2 }, "tiny", "fountain_Pending_0" },
    { 'B', "snack bar", { 2, 2, 2 }, "tiny", "snack_bar_Pending_0" },
    { 'F', "fan shop", { 3, 3, 2 }, "tiny", "fan_shop_Pending_0" },
    { 'O', "office", { 3, 3, 3 }, "tiny", "office_Pending_0" },
    { 'M', "medical centre", { 3, 3, 2 }, "tiny", "medical_centre_Pending_0" },
    { 'C', "car park", { 4, 3, 1 }, "shop", "car_park_Pending_0" },
    { 'Y', "youth academy", { 4, 3, 3 }, "shop", "youth_academy_Pending_0" },
    { 'H', "club house", { 4, 4, 3 }, "shop", "club_house_Pending_0" },
    { 'T', "training ground", { 5, 4, 1 }, "shop", "training_ground_Pending_0" },
    { 'P', "pitch", { 6, 9, 0 }, "pitch", "pitch_Pending_0" },
    { 'n', "northern stand", { 3, 3, 2 }, "stadium2", "stand_Pending_0" },
    { 'e', "eastern stand", { 3, 3, 2 }, "stadium2", "stand_Pending_1" },
    { 'z', "southern stand", { 3, 3, 2 }, "stadium2", "stand_Pending_2" },
    { 'w', "western stand", { 3, 3, 2 }, "stadium2", "stand_Pending_3" },
};

QStringList readMap()
{
    QFile file(SOURCE_DIR "/tools/grounds/map.txt");
    if (!file.open(QFile::ReadOnly))
        throw Error("can't read " + file.fileName());
    QStringList rows = QString::fromUtf8(file.readAll()).split('\n');
    // Missing rows are added as empty ones and surplus rows dropped; the loop then pads or cuts
    // each to SIZE characters. So letterAt() can index any cell inside the grid, however ragged
    // the file is.
    rows.resize(SIZE);
    for (QString& row : rows)
        row = row.leftJustified(SIZE, GAP, true);
    return rows;
}

char letterAt(const QStringList& map, int column, int row)
{
    // Cells beyond the edge count as gaps, so joints() can ask for the neighbours of a border cell
    // without checks of its own.
    const bool isInside = column >= 0 && column < SIZE && row >= 0 && row < SIZE;
    return isInside ? map[row][column].toLatin1() : GAP;
}

/// An object that brings its picture along.
struct Drawn : IsoEngineItemInstanceVO {
    Ref<Node> picture; // its origin is the corner of the footprint
};

class PictureRenderer : public IsoEngineAbstractStateRenderer {
public:
    // The cast relies on the factory being registered for Drawn alone, in onRegister().
    void render() override { m_renderCallback(m_itemInstance.lock().as<Drawn>()->picture); }
};

class PictureFactory : public IIsoEngineObjectUiFactory {
public:
    Ref<IIsoEngineObjectUi> createUi(
        const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineConfigurationVO>& options) override
    {
        return make<IsoEngineItemInstanceUi>(
            object.as<IsoEngineItemInstanceVO>(), options, make<PictureRenderer>());
    }
};

/// All has to stay on the grid.
class InsideGrid : public IPositionValidator {
public:
    bool isPositionValid(const Ref<IsoEngineObjectVO>& object, const Ref<IsoEngineGridVo>& grid) override
    {
        // Only the limits of the grid are tested here, cell by cell over the whole footprint: one
        // cell without an index is enough to refuse the position.
        return object->everyCell([&](int x, int y) { return grid->indexOf(x, y) >= 0; });
    }
};

/// The pictures that the content tools have made, by their places on the content server.
class Pictures {
public:
    explicit Pictures(const QString& folder)
        : m_folder(folder)
    {
    }

    Ref<gpu::Texture> texture(const QString& name) const
    {
        const QImage image(m_folder + "/" + name);
        if (image.isNull())
            throw Error("can't read the picture " + m_folder + "/" + name);
        return make<gpu::Texture>(image);
    }
    /// A picture of an item, and what it shows in the club's colour.
    Ref<Node> item(const QString& atlas, const QString& name)
    {
        // A reference into the map, so the assignment below fills the cache and each atlas is read
        // once. If reading throws, the entry stays empty and the next request tries again.
        auto& sprites = m_atlases[atlas];
        if (!sprites) {
            const QString file = "items/" + atlas + "/sprites";
            QFile description(m_folder + "/" + file + ".json");
            if (!description.open(QFile::ReadOnly))
                throw Error("can't read " + description.fileName());
            sprites = make<gpu::TextureAtlas>(texture(file + ".png"), readJson(description.readAll()), file);
        }
        const auto item = make<gpu::Sprite>();
        // The plain picture goes in first, the coloured part after it. Either may be absent from
        // the atlas and is then skipped.
        for (const char* part : { ".png", "_color.png" }) {
            const auto texture = sprites->texture(name + part);
            if (!texture)
                continue;
            const auto image = make<gpu::Image>(texture);
            // Centred on the sprite's origin: a texture of 100 x 60 is put at -50, -30.
            image->setPosition(-texture->width() / 2, -texture->height() / 2);
            item->add(image);
        }
        return item;
    }

private:
    const QString m_folder;
    std::map<QString, Ref<gpu::TextureAtlas>> m_atlases;
};

/// A road or fence goes on where the next cell has one too.
QString joints(const QStringList& map, int column, int row)
{
    const char letter = letterAt(map, column, row);
    QStringList sides;
    // The order is fixed because the result is part of a picture's name. A fence with fences to
    // the north and south gives "N_S", hence "fence_Pending_N_S"; one standing alone gives an
    // empty string.
    for (const auto& [side, x, y] : { std::tuple("N", 0, -1), { "E", 1, 0 }, { "S", 0, 1 }, { "W", -1, 0 } })
        if (letterAt(map, column + x, row + y) == letter)
            sides << side;
    return sides.join('_');
}

Ref<Drawn> objectOf(const QString& name, const Pt& bounds, const QString& standsOn, const Ref<Node>& picture)
{
    const auto kind = make<IsoEngineItemVO>();
    // The name serves as the id too, which is why GROUND can be given as the parent that other
    // objects need. The object's own id is set later, in Grounds::add().
    kind->id = kind->name = name;
    if (!standsOn.isEmpty())
        kind->mandatoryParentItemIds = { standsOn };
    const auto object = make<Drawn>();
    object->item = kind;
    object->bounds = bounds;
    object->picture = picture;
    return object;
}

} // namespace

Ref<Grounds> Grounds::show(const Ref<Container>& container, const QString& pictures)
{
    const auto engine = make<IsoEngineModule>(IsoEngineModule::NAME, NAME, container);
    // Has to come before the mediator is registered, since onRegister() looks up the engine's
    // proxy and mediator at once.
    engine->startup();
    const auto grounds = make<Grounds>(engine, pictures);
    Core::get(NAME)->registerMediator(grounds);
    return grounds;
}

Grounds::Grounds(const Ref<IsoEngineModule>& engine, const QString& pictures)
    : Mediator(NAME)
    , m_engine(engine)
    , m_pictures(pictures)
{
    hear(INFO_OBJECTS_SELECTED, { this, &Grounds::tapped });
    hear(INFO_OBJECT_MOVE_FINISHED, { this, &Grounds::release });
    hear(INFO_OBJECT_MOVE_FAILED, { this, &Grounds::release });
}

void Grounds::onRegister()
{
    m_model = find<IsoEngineProxy>();
    // The factory and the grid's size must be in place before build() sends the first object, and
    // build() itself reads the cell size from m_model.
    find<IsoEngineMediator>()->registerUiFactory(make<PictureFactory>(), Class::of<Drawn>());
    const auto space = make<IsoEngineSpaceVO>();
    space->gridWidth = space->gridHeight = SIZE;
    send(CMD_SET_ISO_SPACE, space);
    build();
    send(CMD_FORCE_RENDER);
}

void Grounds::build()
{
    const QStringList map = readMap();
    Pictures pictures(m_pictures);

    const auto country = make<gpu::Sprite>();
    for (int i = 0; i < 4; ++i) {
        const auto part = make<gpu::Image>(pictures.texture(QString("background_40_0%1.jpg").arg(i + 1)));
        // Two by two tiles: the third (i = 2) lies at 0, 2048. The shift of the whole by -2048
        // then puts the seam between left and right at x = 0.
        part->setPosition(i % 2 * 2048, i / 2 * 2048);
        country->add(part);
    }
    country->setPosition(-2048, -1050);
    send(CMD_SET_FIXED_ENVIRONMENT, country);

    // Cut once; all pieces of ground share this texture, each through an image of its own.
    const auto grass = cutGround(
        pictures.texture("ground.jpg")->picture(), { PARCEL, PARCEL }, m_model->options()->gridCellSize);
    // Only the first cell of each 5 x 5 parcel decides. A letter at column 7, row 3 brings no
    // ground unless column 5, row 0 is filled as well.
    for (int row = 0; row < SIZE; row += PARCEL)
        for (int column = 0; column < SIZE; column += PARCEL)
            if (letterAt(map, column, row) != GAP) {
                const auto picture = make<gpu::Image>(grass);
                picture->setX(-grass->width() / 2);
                const auto ground = objectOf(GROUND, { PARCEL, PARCEL }, {}, picture);
                ground->unlocksArea = true;
                add(ground, column, row);
            }

    // A second pass, because these objects name the ground as their mandatory parent and so it has
    // to be there first. Letters that aren't in KINDS, such as "-", add nothing.
    for (int row = 0; row < SIZE; ++row)
        for (int column = 0; column < SIZE; ++column)
            for (const Kind& kind : KINDS)
                if (letterAt(map, column, row) == kind.letter) {
                    const QString name = kind.picture + (kind.joins ? joints(map, column, row) : QString());
                    add(objectOf(kind.name, kind.bounds, GROUND, pictures.item(kind.atlas, name)), column,
                        row);
                }
}

void Grounds::add(const Ref<IsoEngineObjectVO>& object, int column, int row)
{
    // Unique, as a cell yields at most one piece of ground and one object of another kind. It
    // tells the place on the map, and nothing here changes it after a move.
    object->id
        = QString("%1 at %2,%3").arg(object.as<IsoEngineItemInstanceVO>()->item->id).arg(column).arg(row);
    // The map counts from 0, the grid from its middle: column 0 becomes -30 and column 59 becomes
    // 29. objectAt() converts in the same way.
    object->position = { double(column - MIDDLE), double(row - MIDDLE) };
    const auto placing = make<IsoEngineObjectNotificationVO>();
    placing->object = object;
    placing->placedBefore = true;
    send(CMD_ADD_OBJECT, placing);
}

Ref<IsoEngineObjectVO> Grounds::objectAt(int column, int row) const
{
    // Asks the model, not the map, so the answer follows objects that have been moved. Stacks run
    // from the bottom up; pickUp() relies on that order too.
    const auto objects = m_model->getObjectsAt(column - MIDDLE, row - MIDDLE);
    return objects.empty() ? nullptr : objects.back();
}

void Grounds::tapped(const Value& objects)
{
    if (const auto stack = objects.as<List<Ref<IsoEngineObjectVO>>>())
        pickUp(stack->items.back());
}

/// With all that stands on it.
void Grounds::pickUp(const Ref<IsoEngineObjectVO>& object)
{
    std::vector<Ref<IsoEngineObjectVO>> carried { object };
    // Collects what lies above the object in the stack of each of its cells. A fountain covers 2 x
    // 2 cells and so turns up in four stacks of the ground below it, hence the search for
    // duplicates.
    object->eachCell([&](int x, int y) {
        const auto stack = m_model->getObjectsAt(x, y);
        for (auto above = std::find(stack.begin(), stack.end(), object) + 1; above < stack.end(); ++above)
            if (std::find(carried.begin(), carried.end(), *above) == carried.end())
                carried.push_back(*above);
    });

    const auto move = make<IsoEngineObjectNotificationVO>();
    move->object = object;
    move->positionValidator = make<InsideGrid>();
    // A single object moves by itself and leaves m_carried empty. Otherwise the group is made
    // known to the engine first, and the move is then asked for the group instead of the object.
    if (carried.size() > 1) {
        const auto grouping = make<IsoEngineItemInstanceGroupNotificationVO>();
        grouping->group = m_carried = make<IsoEngineItemInstanceGroupVO>();
        m_carried->id = "carried";
        m_carried->objects = carried;
        send(CMD_ADD_GROUP, grouping);
        move->object = m_carried;
    }
    send(CMD_INIT_MOVE_OBJECT, move);
}

void Grounds::release()
{
    const auto parting = make<IsoEngineItemInstanceGroupNotificationVO>();
    // Emptied before the command goes out, so m_carried no longer holds the group while the engine
    // dissolves it. After the move of a single object there is no group and nothing is sent.
    parting->group = std::exchange(m_carried, {});
    if (parting->group)
        send(CMD_DISSOLVE_GROUP, parting);
}
