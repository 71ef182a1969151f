// Every widget of the toolkit in each of its states, one picture for each language.

#include "common/ui/behaviors/DragBehavior.h"
#include "common/ui/behaviors/PendingBehavior.h"
#include "common/ui/components/ComboBoxUi.h"
#include "common/ui/components/TabItemRenderer.h"
#include "common/ui/components/TabUi.h"
#include "common/ui/layout/DynamicHCenterLayout.h"
#include "runtime/app/Application.h"
#include "runtime/data/Json.h"
#include "runtime/display/Painting.h"
#include "runtime/gpu/TextureAtlas.h"
#include "runtime/time/Clock.h"
#include "tools/Card.h"
#include "ui/components/SliderUi.h"
#include "ui/components/layout/Columns.h"
#include "ui/components/layout/HOptionLayout.h"
#include "ui/gpu/FlashToGpuDisplayObject.h"
#include "ui/gpu/GeneratedGpuUi.h"
#include "ui/gpu/GpuTextField.h"
#include "ui/utils/Colors.h"
#include "ui/utils/TextFitting.h"

#include <QDir>
#include <QGuiApplication>

namespace {

// The rows of page() fill this exactly with gaps of 20: 740 + 660 + 400 and four gaps make 1880,
// and 446 + 440 + 330 + 300 and five gaps make 1616. A card that changes its size has to be made
// up for in its row, or here.
constexpr QSize PAGE(1880, 1616);
// The order is that of the columns in WORDS, since one index picks from both. A further language
// also needs its column there and a higher end of the loop in main().
constexpr const char* LANGUAGES[] = { "en", "de", "es", "fr" };

/// What the game says on such widgets, and its longest words.
constexpr const char* WORDS[][4] = {
    { "Train", "Trainieren", "Entrenar", "Entraîner" },
    { "Sell", "Verkaufen", "Vender", "Vendre" },
    { "Lineup", "Aufstellung", "Alineación", "Composition" },
    { "Dismiss", "Entlassen", "Despedir", "Renvoyer" },
    { "Cancel", "Abbrechen", "Cancelar", "Annuler" },
    { "Sign youth player", "Jugendspieler verpflichten", "Fichar a un juvenil", "Recruter un jeune joueur" },
    { "Build", "Bauen", "Construir", "Construire" },
    { "Action cards", "Aktions\u00ADkarten", "Cartas de acción", "Cartes d'action" },
    { "Squad", "Mannschaft", "Plantilla", "Effectif" },
    { "Transfer market", "Transfermarkt", "Mercado de fichajes", "Marché des transferts" },
    { "Injured", "Verletzte", "Lesionados", "Blessés" },
    { "Goalkeeper", "Torwart", "Portero", "Gardien de but" },
    { "Defence", "Abwehr", "Defensa", "Défense" },
    { "Midfield", "Mittelfeld", "Centro del campo", "Milieu de terrain" },
    { "Attack", "Angriff", "Delantera", "Attaque" },
    { "Substitutes", "Ersatzspieler", "Suplentes", "Remplaçants" },
    { "Endurance", "Ausdauer", "Resistencia", "Endurance" },
    { "Shooting", "Torschuss", "Disparo", "Tir au but" },
    { "Penalties", "Elfmeter", "Penaltis", "Tirs au but" },
    { "Do you want to spend 8 {premium_money} to finish the stand at once?",
        "Möchtest du 8 {premium_money} ausgeben, um die Tribüne sofort fertigzustellen?",
        "¿Quieres gastar 8 {premium_money} para terminar la grada enseguida?",
        "Veux-tu dépenser 8 {premium_money} pour terminer la tribune tout de suite ?" },
};

// The column of WORDS that say() reads. main() sets it before a page is built, and the widgets get
// their texts while they are built, so a change does nothing to a page that already exists.
int language = 0;

// Looks for the exact English wording in the first column: with language 1, "Sell" becomes
// "Verkaufen". Results also serve as list entries, so whoever selects one of these has to go
// through here too.
QString say(const QString& english)
{
    for (const auto& word : WORDS)
        if (english == word[0])
            return QString::fromUtf8(word[language]);
    // English words have to be in the table as well, so a forgotten one already shows up in the
    // first round of main(), which then ends with 1.
    throw Error("there is no translation for \"" + english + "\"");
}

/// What the widgets need beside their pictures, for as long as they are painted.
std::vector<Ref<Object>>& kept()
{
    // The vector lives on the heap and is never deleted, so its destructor doesn't run after
    // main() has ended.
    static auto& kept = *new std::vector<Ref<Object>>;
    return kept;
}

// Hands the same reference back, so that making, keeping and using a widget fit into one
// expression. paintPage() lets go of the references once the picture is painted.
template <class T> Ref<T> keep(const Ref<T>& widget)
{
    kept().push_back(widget);
    return widget;
}

/// What is done with the widgets once they are on the page.
std::vector<std::function<void()>>& uses()
{
    // Filled while the cards are built and run by paintPage() in the same order. That order
    // counts: the press in dragging() isn't released, so a tap that came later would find the
    // pointer already down.
    static auto& uses = *new std::vector<std::function<void()>>;
    return uses;
}

Input& input() { return Application::get().input(); }

// The point is in the node's own coordinates. The pointer stays down until a release, which
// dragging() makes use of.
void press(const Ref<Node>& node, QPointF point) { input().press(node->toGlobal(point)); }
void tap(const Ref<Node>& node, QPointF point)
{
    press(node, point);
    input().release(node->toGlobal(point));
}
// The event goes straight to the node and past the input. So the node needn't be on the stage yet,
// and several widgets can be hovered in one picture.
void hover(const Ref<Node>& node)
{
    node->dispatch(*make<PointerEvent>(PointerEvent::ROLL_OVER, QPointF(), false));
}

using Change = void (*)(Button&);
// The order is that of the pictures on the cards. The first entry also serves as a mark:
// iconButtons() compares with it to give the enabled button another word or skin.
constexpr std::pair<const char*, Change> STATES[] = {
    { "enabled", [](Button& b) { b.enable(); } },
    { "highlighted", [](Button& b) { b.highlight(); } },
    { "active", [](Button& b) { b.activate(true); } },
    { "disabled", [](Button& b) { b.disable(); } },
};

// The caller gets the clip to show; the Button made around it is held by keep() until the page is
// painted.
Ref<Clip> button(const QString& skin, const QString& label, Change change, QSizeF size = {})
{
    const auto clip = ::clip(skin);
    // Without a size the default of QSizeF applies, -1 x -1, which counts as empty, so the clip
    // stays as large as its skin.
    if (!size.isEmpty()) {
        clip->setWidth(size.width());
        clip->setHeight(size.height());
    }
    const auto button = keep(make<Button>(clip));
    button->setAutoResize(true);
    button->setLabel(label);
    change(*button);
    return clip;
}

Ref<Card> buttons()
{
    const auto card = make<Card>("Buttons", 4, QSizeF(740, 446), 76);
    const std::pair<const char*, const char*> skins[] = { { "ButtonGo", "Train" }, { "ButtonAct", "Sell" },
        { "ButtonFeature", "Lineup" }, { "ButtonWarn", "Dismiss" }, { "ButtonNeutral", "Cancel" } };
    // Twenty buttons, four states for each of five skins. Captions go with the first skin alone.
    // The comparison is one of pointers, which works because both sides come from the same array.
    for (const auto& [skin, word] : skins)
        for (const auto& [state, change] : STATES)
            card->show(skin == skins[0].first ? state : "", button(skin, say(word), change, { 160, 52 }));
    return card;
}

Ref<Clip> featureButton(const QString& word, const QString& icon, Change change)
{
    const auto feature = button("FeatureButton", say(word), change);
    feature->need("iconMc")->goToAndStop(icon);
    feature->need("iconMc2")->setVisible(false);
    return feature;
}

Ref<Clip> priceButton(const QString& skin, Change change)
{
    const auto price = button(skin, "1.250", change, { 150, 52 });
    // The currency follows from the skin: "IconButtonGo" gets standard money, any other skin
    // premium money.
    price->need("iconMc")->goToAndStop(skin == "IconButtonGo" ? "standard_money" : "premium_money");
    return price;
}

Ref<Card> iconButtons()
{
    const auto card = make<Card>("Buttons with icons", 4, QSizeF(660, 446), 125);
    for (const auto& [state, change] : STATES) {
        const auto both = make<Container>();
        double x = 0;
        for (const auto& [skin, name] : { std::pair { "RoundGo", "plus" }, { "RoundWarn", "close" } }) {
            const auto round = button(skin, name, change);
            // std::exchange returns the old x and then moves it on, so the two round buttons stand
            // at 0 and 64.
            round->setX(std::exchange(x, x + 64));
            both->add(round);
        }
        card->show(state, both);
    }
    // "Build" is the short case, "Action cards" the long one. In German the long one contains a
    // soft hyphen, a place where the word may be broken.
    for (const auto& [state, change] : STATES)
        card->show(
            state, featureButton(state == STATES[0].first ? "Build" : "Action cards", "actioncards", change));
    for (const auto& [state, change] : STATES)
        card->show(state, priceButton(state == STATES[0].first ? "IconButtonGo" : "IconButtonAct", change));
    return card;
}

/// A row of a list, by the name of a position.
class PositionRow : public AbstractRenderer {
public:
    PositionRow()
        : AbstractRenderer(clip("ListRow"))
        , m_name(text("", 19, { 220, 30 }))
    {
        const auto row = displayObject().as<Clip>();
        // The same 296 is the width that list() hands to ListUi; change both together.
        row->setWidth(296);
        row->setHeight(56);
        const auto jersey = icon("jersey", 0.75);
        // 28 is half the height of the row, since an icon has its origin in its middle.
        jersey->setPosition(34, 28);
        row->add(jersey);
        m_name->setPosition(66, 14);
        row->add(m_name);
    }

protected:
    void render(const Value& name) override { m_name->setHtml("<b>" + name.toString() + "</b>"); }

private:
    Ref<TextField> m_name;
};

// The entries are bare translated words, without a key. Their order counts: comboBoxes() hovers
// the fourth row, "Attack". "Midfield" and "Defence" have to stay in, because list() and
// carousel() select them.
Value positions()
{
    const auto names = make<List<>>();
    for (const auto word :
        { "Goalkeeper", "Defence", "Midfield", "Attack", "Substitutes", "Injured", "Endurance", "Shooting" })
        names->add(say(word));
    return names;
}

Ref<Card> list()
{
    const auto card = make<Card>("A list with a choice", 1, QSizeF(400, 446));
    const auto place = make<Container>();
    card->place(place, 26, 58);
    // Eight rows of 56 take at least 448, more than the 360 there is to see, so the scroll bar has
    // something to do.
    const auto list = keep(make<ListUi>(place, make<PositionRow>, make<VLayout>(-1, 6), 296, 360));
    const auto choice = keep(make<ChoiceSelectionBehavior>(true));
    list->setBehaviors({ choice });
    const auto bar = keep(make<VScrollBarUi>(clip("ScrollBar"), 360));
    card->place(bar->displayObject(), 332, 58);
    // Connected before the data is set and the list is moved, so that the bar hears of whatever
    // these two steps report.
    list->contentOverflowChangeSignal.add(&*bar, &VScrollBarUi::setScrollArea);
    list->scrollSignal.add(&*bar, &VScrollBarUi::setScrollPosition);
    list->setData(positions());
    // The choice is made by value, with the same translated word that positions() put in, and
    // after the data has arrived.
    choice->setSelection({ say("Midfield") });
    list->jumpTo(0, 0.5);
    return card;
}

/// A strip of tabs in the middle of a width; the second is open, the third hovered.
Ref<Container> tabStrip(const QStringList& names, double width, double maximumWidth = -1)
{
    // There have to be at least three names, since names[1] is opened and made[2] is hovered.
    const auto all = make<Container>();
    const auto page = make<Sprite>();
    page->canvas().fill(0xFFFFFF).line(1, 0xB9B9B9).rectangle({ 0, 24, width, 80 });
    all->add(page);
    const auto place = make<Container>();
    all->add(place);

    // The list makes the tabs and TabUi is made from the list, yet the tabs ask TabUi for their
    // width. So the callback refers to a variable that is filled later, which has to happen before
    // the first addTab().
    Weak<TabUi> tabs;
    TabItemRenderer::SizeCallback share;
    // Without a maximum the callback stays empty, as for the upper strip of tabs(), which is 480
    // wide. The lower one is 688 wide and passes 669.
    if (maximumWidth > 0)
        share = [&](const QString& name) { return tabs->getTabWidth(name); };
    std::vector<Ref<Node>> made;
    const auto makeTab = [&] {
        const auto tab = make<TabItemRenderer>(nullptr, true, share);
        // Noted in the order of making, so that hover() below can reach a tab by its index.
        made.push_back(tab->displayObject());
        return tab;
    };
    const auto strip = keep(make<ListUi>(place, makeTab, make<DynamicHCenterLayout>(width, -1, -10)));
    const auto ui = keep(make<TabUi>(make<Container>(), strip, nullptr, maximumWidth));
    tabs = ui;
    for (const QString& name : names)
        ui->addTab(name, make<Container>());
    ui->openTab(names[1]);
    hover(made[2]);
    return all;
}

Ref<Card> tabs()
{
    const auto card
        = make<Card>("Tabs: one open, one hovered; below with too little room", 1, QSizeF(740, 440));
    const QStringList names { say("Squad"), say("Transfer market"), say("Injured") };
    const auto large = tabStrip(names, 480);
    // 480 * 1.43 is about 686, so the enlarged strip comes out nearly as wide as the 688 of the
    // one below it.
    large->setScale(1.43);
    card->place(large, 26, 76);
    card->place(tabStrip(names + QStringList { say("Sign youth player") }, 688, 669), 26, 250);
    return card;
}

/// An option of a combo box.
class OptionRow : public AbstractRenderer {
public:
    OptionRow()
        : AbstractRenderer(clip("ComboBoxOption"))
    {
    }

protected:
    void render(const Value& name) override
    {
        setLengthControlledText(*displayObject().as<Clip>()->need<TextField>("label"), name.toString());
    }
};

Ref<Card> comboBoxes()
{
    const auto card = make<Card>("Combo boxes: closed, and open with a preview", 1, QSizeF(660, 440));
    for (const bool isOpen : { false, true }) {
        const auto skin = clip("ComboBox");
        std::vector<Ref<Node>> made;
        const auto box = keep(make<ComboBoxUi>(skin, [&] {
            const auto row = make<OptionRow>();
            made.push_back(row->displayObject());
            return row;
        }));
        card->place(skin, isOpen ? 340 : 20, 58);
        box->setData(positions());
        // The row is copied out of the local vector now, because the function runs long after this
        // round has ended. Index 3 needs four rows, so setData() has to come first.
        if (isOpen)
            uses().push_back([skin, row = made[3]] {
                // tap() goes by the place on the stage, which is settled only when page() has
                // positioned the card; that is why this waits in uses(). The tap comes first
                // because it opens the box.
                tap(skin, { 100, 26 });
                hover(row);
            });
    }
    return card;
}

Ref<Card> sliders()
{
    const auto card = make<Card>("Sliders and scroll bars", 1, QSizeF(540, 330));
    // The value also sets the place: 0, 0.5 and 1 put the tracks at 90, 165 and 240, with the
    // captions 24 lower.
    for (const double value : { 0.0, 0.5, 1.0 }) {
        const auto track = clip("SliderTrack"), handle = clip("SliderHandle");
        for (const auto& part : { track, handle })
            card->place(part, 50, 90 + value * 150);
        // The value is set after both parts have been placed, so that placing can't undo what it
        // does to the handle.
        keep(make<SliderUi>(track, handle))->setValue(value);
        card->label(QString::number(value), 50, 114 + value * 150, 300);
    }
    // Name, overflow and position: a bar at its start, one at its end, and one with an overflow of
    // 0, where nothing is left to scroll.
    const std::tuple<const char*, double, double> bars[]
        = { { "top", 1, 0 }, { "end", 1, 1 }, { "short", 0, 0 } };
    double x = 376;
    for (const auto& [name, overflow, position] : bars) {
        const auto bar = keep(make<VScrollBarUi>(clip("ScrollBar"), 220));
        bar->setScrollArea(0, overflow, 0, 0);
        bar->setScrollPosition(0, position);
        card->place(bar->displayObject(), x, 60);
        card->label(name, x - 4, 288, 52);
        x += 48;
    }
    return card;
}

// The panel has the 150 x 170 that carousel() hands to HOptionLayout; change both together. The
// art stands at 75, half the width, and the label of 126 leaves 12 on both sides.
Ref<Container> positionCard(const QString& name, const QString& picture)
{
    const auto card = make<Container>();
    const auto panel = clip("Panel");
    panel->setWidth(150);
    panel->setHeight(170);
    card->add(panel);
    const auto art = icon(picture, 1.2);
    art->setPosition(75, 66);
    card->add(art);
    const auto label = text("<p align='center'><b>" + name + "</b></p>", 17, { 126, 48 });
    label->setPosition(12, 112);
    card->add(label);
    return card;
}

// Builds the whole card anew for a name, so the holder has to be emptied first, or a second
// render() would lay one card over another. The picture is the gloves, whatever the name.
class PositionCard : public AbstractRenderer {
public:
    PositionCard()
        : AbstractRenderer(make<Container>())
    {
    }

protected:
    void render(const Value& name) override
    {
        const auto holder = displayObject().as<Container>();
        holder->removeAll();
        holder->add(positionCard(name.toString(), "gloves"));
    }
};

Ref<Card> carousel()
{
    const auto card = make<Card>("A carousel, at rest and on its way", 1, QSizeF(880, 330));
    for (const bool turns : { false, true }) {
        const auto area = make<Container>();
        card->place(area, turns ? 465 : 30, 80);
        using Look = HOptionLayout::Look;
        const auto layout = keep(make<HOptionLayout>(area, 386, 200, QSizeF(150, 170), 6,
            Look { .scaleX = 1, .scaleY = 1 }, Look { .scaleX = 0.75, .scaleY = 0.75 }));
        // The list and its layout share the area and have to agree on its 386 x 200.
        keep(make<ListUi>(area, make<PositionCard>, layout, 386, 200, false))->setData(positions());
        // Only the second carousel gets a selection, once the page is on the stage. paintPage()
        // then moves the clock on a little and paints, which catches the options on their way.
        if (turns)
            uses().push_back([layout] { layout->setSelection(say("Defence")); });
    }
    return card;
}

/// A slot with a jersey.
class Slot : public AbstractRenderer {
public:
    // The content is fixed, so render() isn't overridden. The jersey stands at 45, the middle of
    // the well, which is also where dragging() presses.
    Slot()
        : AbstractRenderer(make<Container>())
    {
        const auto slot = displayObject().as<Container>();
        const auto well = clip("Well");
        well->setWidth(90);
        well->setHeight(90);
        slot->add(well);
        const auto jersey = icon("jersey");
        jersey->setPosition(45, 45);
        slot->add(jersey);
    }
};

Ref<Card> dragging()
{
    const auto card = make<Card>("Dragged, and waited for", 1, QSizeF(380, 330));
    const auto held = make<Container>();
    held->add(icon("jersey", 1.2));
    const auto drag = keep(make<DragBehavior>(make<AbstractRenderer>(held), card));
    // The behavior is applied to both slots, but only the one at 126 is pressed, so the other
    // shows the slot at rest.
    for (const double x : { 26, 126 }) {
        const auto slot = keep(make<Slot>());
        card->place(slot->displayObject(), x, 90);
        drag->applyTo(slot);
        if (x > 100)
            uses().push_back([node = slot->displayObject()] {
                // From the middle of the slot the pointer goes 30 to the right and 70 down. No
                // release follows, so the picture is taken in the middle of the drag.
                press(node, { 45, 45 });
                input().move(node->toGlobal({ 75, 115 }));
            });
    }
    const auto waiting = clip("Loading");
    card->place(waiting, 330, 150);
    // The behavior needs a renderer to work on. This one is empty and isn't put on the card, where
    // the loading clip alone is to be seen.
    keep(make<PendingBehavior>(waiting))->applyTo(keep(make<AbstractRenderer>(make<Container>())));
    return card;
}

/// A white box for a text.
Ref<TextField> paper(double size, QSizeF box, bool wraps = false)
{
    const auto field = text("", size, box);
    field->setWordWrap(wraps);
    field->setBackgroundColor(0xFFFFFF);
    field->setBorderColor(0xE6DBC1);
    return field;
}

Ref<Card> texts()
{
    const auto card = make<Card>("Texts: smaller, cut off, with an icon", 1, QSizeF(400, 440));
    // Two boxes of one size get the same words, so that fitTextsize() and
    // setLengthControlledText() can be compared.
    const auto fitted = paper(24, { 220, 38 }), cut = paper(24, { 220, 38 });
    card->place(fitted, 26, 60);
    card->place(cut, 26, 110);
    fitTextsize(*fitted, say("Sign youth player"));
    setLengthControlledText(*cut, say("Sign youth player"));
    const auto narrow = paper(24, { 346, 58 }, true), question = paper(22, { 346, 124 }, true);
    card->place(narrow, 26, 160);
    card->place(question, 26, 234);
    fitTextsize(*narrow, say("Sign youth player") + ", " + say("Transfer market") + ", " + say("Midfield"));
    // The sentence has to be in the field before replaceTextByIcon() looks for the braces. The
    // icons that come back are added to the card by the loop below.
    question->setText(say("Do you want to spend 8 {premium_money} to finish the stand at once?"));
    for (const auto& icon : replaceTextByIcon(*question))
        card->add(icon);
    return card;
}

Ref<Card> small()
{
    const auto card = make<Card>("Typing, counting, filling", 1, QSizeF(660, 300));
    const auto typed = clip("TextInput");
    typed->need<TextField>("input")->setText("FC " + say("Attack"));
    card->place(typed, 26, 60);
    // The focus waits until the field is on the stage.
    uses().push_back([typed] { input().setFocus(typed->need<TextField>("input")); });
    for (const auto& [count, x] : { std::pair { "3", 350 }, { "12", 400 } }) {
        const auto counter = clip("Counter");
        counter->need<TextField>("counter")->setText(count);
        card->place(counter, x, 69);
    }
    // One number gives both frame and place: frames 34, 67 and 100 put the bars at 140.8, 180.4
    // and 220.
    int frame = 34;
    for (const auto symbol : { "ProgressOrange", "ProgressGreen", "ProgressGreenLong" }) {
        const auto bar = clip(symbol);
        bar->goToAndStop(frame);
        card->place(bar, 26, 100 + frame * 1.2);
        frame += 33;
    }
    return card;
}

Ref<Card> colors()
{
    const auto card = make<Card>("Green pictures in any colour", 6, QSizeF(560, 300), 108);
    for (const uint32_t color : { 0x00FF00, 0xFF0000, 0x3A8FD9, 0xFFC04A, 0xFFFFFF, 0x242424 }) {
        const auto tinted = icon("check_item", 1.2);
        applyColor(tinted, color);
        // Leading zeros have to be filled in: 0x00FF00 would otherwise read "#ff00".
        card->show("#" + QString::number(color, 16).rightJustified(6, '0'), tinted);
    }
    // The same colours in the same order as above, since the captions stand with the icons alone.
    for (const uint32_t color : { 0x00FF00, 0xFF0000, 0x3A8FD9, 0xFFC04A, 0xFFFFFF, 0x242424 }) {
        const auto plate = clip("ButtonGo");
        plate->need<TextField>("label")->setText("");
        plate->setWidth(76);
        applyColor(plate, color);
        card->show("", plate);
    }
    return card;
}

/// A texture with pictures of two icons.
Ref<gpu::TextureAtlas> atlas()
{
    // Two cells of 64 x 64, with an icon drawn around the middle of each, at 32 and at 96. The
    // JSON below has to describe the same cells: "gift.png" at 0 and "money.png" at 64.
    const auto sheet = make<BitmapData>(128, 64);
    int x = 0;
    for (const auto name : { "gift", "standard_money" })
        sheet->draw(*icon(name), QTransform::fromTranslate(std::exchange(x, x + 64) + 32, 32));
    return make<gpu::TextureAtlas>(make<gpu::Texture>(sheet->image()),
        readJson(
            R"({"subtextures":[{"n":"gift.png","x":0,"y":0,"w":64,"h":64},{"n":"money.png","x":64,"y":0,"w":64,"h":64}]})"));
}

Ref<Card> gpu()
{
    const auto card
        = make<Card>("In the GPU tree: a snapshot, and a view made from data", 1, QSizeF(580, 300));
    const auto badge = clip("ClubBadge");
    // The frame is chosen before the snapshot is made from the badge.
    badge->need("icon")->goToAndStop("star");
    const auto snapshot = make<FlashToGpuDisplayObject>(badge);
    snapshot->setScale(2);
    card->place(snapshot, 110, 160);
    // The texture names have to be those in atlas(). The text fields come without a text; they
    // have names, by which they are filled below.
    const auto view = make<GeneratedGpuUi>(readJson(R"({"children":[
        {"type":"Quad","color":"#1d5a9e","alpha":1,"transform":{"x":0,"y":0,"width":330,"height":180}},
        {"type":"Quad","color":"#ffffff","alpha":0.2,"transform":{"x":8,"y":8,"width":314,"height":60}},
        {"type":"Textfield","name":"title","fontFace":"Lato Black","fontSize":24,"fontColor":"#ffffff",
         "lineType":"multiline","transform":{"x":10,"y":8,"width":310,"height":60}},
        {"type":"Image","texture":"gift.png","transform":{"x":20,"y":90,"scaleX":1.2,"scaleY":1.2}},
        {"type":"Component","name":"reward","transform":{"x":130,"y":100,"scaleX":1,"scaleY":1},"children":[
            {"type":"Image","texture":"money.png","transform":{"x":0,"y":0}},
            {"type":"Textfield","name":"label","fontFace":"Lato Black","fontSize":30,"fontColor":"#ffe37a",
             "lineType":"single line","transform":{"x":66,"y":8,"width":110,"height":48}}]}]})"),
        atlas());
    view->child<GpuTextField>("title")->setText(say("Sign youth player"));
    // The dot leads into a component: the "label" inside "reward".
    view->child<GpuTextField>("reward.label")->setText("1.250");
    card->place(view, 220, 70);
    return card;
}

Ref<Container> page()
{
    constexpr double GAP = 20;
    // The builders run row by row and from left to right, so this is also the order in which
    // uses() is filled.
    Ref<Card> (*const rows[][3])() = { { buttons, iconButtons, list }, { tabs, comboBoxes, texts },
        { sliders, carousel, dragging }, { small, colors, gpu } };
    const auto all = make<Sprite>();
    const QRectF box({}, QSizeF(PAGE));
    all->canvas()
        .fill({ Gradient::Kind::Linear, box, { { 0x8FD694, 1, 0 }, { 0x2E7D4F, 1, 255 } }, M_PI_2 })
        .rectangle(box);
    double y = GAP;
    for (const auto& row : rows) {
        double x = GAP, height = 0;
        for (const auto make : row) {
            const auto card = make();
            card->setPosition(x, y);
            all->add(card);
            x += card->size().width() + GAP;
            // The last card of a row decides, so the cards of a row have to be equally high, as
            // they are: 446, 440, 330 and 300.
            height = card->size().height();
        }
        y += height + GAP;
    }
    return all;
}

/// In one language.
QImage paintPage()
{
    Stage& stage = Application::get().stage();
    stage.resize({ 1366, 768 }); // as large as the widgets are drawn for
    stage.add(page());
    // The functions are moved out before the first one runs, which leaves the queue empty for the
    // next language.
    for (const auto& use : std::exchange(uses(), {}))
        use();
    // main() has the clock stepped by hand, so movements begun by the uses get exactly this much
    // time, however fast the machine is.
    Clock::get().advance(150);
    const QImage picture = paintToImage(stage, PAGE);
    Application::get().endRun();
    // Comes last, because the widgets have to live until the picture is painted and the run has
    // ended.
    kept().clear();
    return picture;
}

} // namespace

int main(int count, char** arguments)
{
    // Has to be set before QGuiApplication is made, whose constructor chooses the platform.
    qputenv("QT_QPA_PLATFORM", "offscreen"); // also on a machine without a display
    const QGuiApplication application(count, arguments);
    Clock::get().stepByHand();
    ClipLibrary::shared().addFolder(SOURCE_DIR "/content/clips");
    // Without an argument the pictures go to the current folder.
    const QString folder = application.arguments().value(1, ".");
    // The result isn't looked at; if the folder can't be made, save() fails below and is reported.
    QDir().mkpath(folder);
    try {
        for (language = 0; language < 4; ++language) {
            const QString file = folder + "/toolkit-" + LANGUAGES[language] + ".png";
            if (!paintPage().save(file))
                throw Error(file + " can't be written");
        }
    } catch (const Error& error) {
        // The first failure ends the run. Pictures of earlier languages stay on the disk.
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
