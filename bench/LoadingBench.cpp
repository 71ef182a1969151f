/*
 * Measures what it costs to visit a friend whose grounds are full, from the first frame after the
 * grid has changed until the pictures of the items are loaded. The backend is given such a friend
 * once for each list of kinds; visit() then goes there, works frame by frame and comes home. The
 * bare side reads an answer with the same items as JSON. Both sides add the decoding of the
 * atlases, and time is counted as work of the main thread, so waiting is free.
 */
#include "bench/Figure.h"
#include "bench/Stadium.h"
#include "common/griddata/model/GridDataProxy.h"
#include "common/userdata/FriendsProxy.h"
#include "common/userdata/UserDataDefines.h"
#include "common/userdata/UserDataProxy.h"
#include "runtime/data/Json.h"
#include "runtime/time/Background.h"
#include "ui/assets/AssetLoader.h"

#include <QElapsedTimer>

#include <benchmark/benchmark.h>

#include <ctime>

#include "localbackend/Catalogue.h"

namespace {

using localbackend::Json;

constexpr int CELLS = 60;

using Kinds = std::vector<std::string>;
const Kinds SMALLEST { "tree", "road", "flowers", "fir", "club_flag" };
const Kinds MIXED { "stand", "tree", "snack_bar", "road", "road", "club_house", "flowers", "fan_shop",
    "fence", "fence", "car_park", "fir", "office", "road", "road", "medical_centre", "club_flag",
    "training_ground", "statue", "fountain", "youth_academy", "floodlight", "square", "star", "mosaic",
    "bouncy_castle" };

/// Ground with something on each cell: the kinds in turn, and trees where they don't fit.
Json fullGrounds(const Kinds& kinds)
{
    // The records are kept by id. The number of items so far makes an id unique: after 144 pieces
    // of ground the first tree is tree144.
    Json items = Json::object();
    bool taken[CELLS][CELLS] {};
    const auto add = [&](const std::string& kind, int x, int y) {
        const std::string id = kind + std::to_string(items.size());
        items.push_back({ id,
            { { "flash_id", id }, { "item_id", kind }, { "position_angle", "N" },
                { "first_horizontal_cell", x }, { "first_vertical_cell", y },
                { "states", { { { "name", "Pending" }, { "time", 1000 } } } } } });
    };
    const auto take = [&](const std::string& kind, int x, int y) {
        const Json& record = localbackend::itemKind(kind);
        const int right = x + record["width"].get<int>(), low = y + record["depth"].get<int>();
        // The loops below stop as soon as this is false, so they never read or write beyond the
        // edge of the array.
        bool isFree = right <= CELLS && low <= CELLS;
        for (int i = x; i < right && isFree; ++i)
            isFree = !taken[i][y]; // below this row nothing stands but what begins above it
        // The second index is y, so the cells of one column lie side by side in memory and one
        // fill covers the whole depth.
        for (int i = x; i < right && isFree; ++i)
            std::fill(&taken[i][y], &taken[i][low - 1] + 1, true);
        return isFree;
    };
    // Ground is laid in steps of five cells, 144 pieces in all. Piece 13 lies at x = 65 % 60 = 5
    // and y = 65 / 60 * 5 = 5.
    for (int i = 0; i < CELLS * CELLS / 25; ++i)
        add("ground", i * 5 % CELLS, i * 5 / CELLS * 5);
    size_t next = 0;
    for (int i = 0; i < CELLS * CELLS; ++i) {
        const int x = i % CELLS, y = i / CELLS;
        if (taken[x][y])
            continue;
        // A kind that doesn't fit keeps its turn: this cell gets a tree, and the next free one is
        // tried with the same kind.
        const std::string& kind = kinds[next % kinds.size()];
        if (take(kind, x, y)) {
            add(kind, x, y);
            ++next;
        } else {
            taken[x][y] = true;
            add("tree", x, y);
        }
    }
    return items;
}

/// A friend who has no room left for more.
QString collectorOf(const Kinds& kinds)
{
    // The key is the address of the list, not what it holds. Callers have to pass the same object
    // each time, as they do with MIXED and SMALLEST.
    static std::map<const Kinds*, QString> ids;
    QString& id = ids[&kinds];
    if (id.isEmpty()) {
        // The lookup above has already put in the empty entry, so size() counts it: the first list
        // gets friend 0 and the second friend 1.
        id = Stadium::get().core()->proxy<FriendsProxy>()->getAllFriends()->at(int(ids.size()) - 1)->id;
        Stadium::get().backend.edit([&](localbackend::World& world) {
            auto& player = world.player(id.toStdString());
            for (const char* side : { "width", "depth", "usable_width", "usable_depth" })
                player["grid"][side] = CELLS;
            player["items"] = fullGrounds(kinds);
        });
    }
    return id;
}

/// Of this thread alone: neither the backend nor other programs count.
double secondsWorked()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec + time.tv_nsec / 1e9;
}

// CPU time stands still while the thread sleeps, so waiting for the backend within work adds next
// to nothing.
template <class F> double secondsOf(F work)
{
    const double start = secondsWorked();
    work();
    return secondsWorked() - start;
}

struct Visit {
    double all = 0; // seconds, from the answer to the last picture
    double longestFrame = 0;
};

/// Goes to the full grounds and comes home again.
Visit visit(const Kinds& kinds)
{
    Stadium& stadium = Stadium::get();
    const auto core = stadium.core();
    bool hasBegun = false, isThere = false;
    QElapsedTimer timer;
    // Tells the clock how many real milliseconds have gone by since the frame or the last placed
    // object began, and starts counting anew. The first call also turns the painting on.
    const Core::Observer step([&](const Notification&) {
        hasBegun = true;
        Clock::get().spend(timer.nsecsElapsed() / 1e6);
        timer.start();
    });
    const Core::Observer end([&](const Notification&) { isThere = true; });
    const QString collector = collectorOf(kinds);
    const QString home = core->proxy<UserDataProxy>()->myUser()->id;
    core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, collector);
    stadium.player.waitUntil(
        [&] { return core->proxy<GridDataProxy>()->currentGrid()->userId == collector; });

    // Watched from here on, when the friend's grid is the current one, so that nothing placed
    // before sets the flags.
    core->observe(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, step);
    core->observe(GridDataDefines::INFO_GRID_CONTENT_CHANGED, end);
    Visit visit;
    QElapsedTimer pause;
    pause.start();
    // Both are needed: the content may be complete while pictures of items are still on their way.
    while (!isThere || AssetLoader::instance().printPendingAssets().contains("/items/")) {
        const double frame = secondsOf([&] {
            // Receives at least once, then goes on while answers from the background are awaited
            // and the frame's time isn't over.
            do // what comes between two frames
                background::receive(int(Stadium::FRAME));
            while (background::Awaited::count() > 0 && pause.elapsed() < Stadium::FRAME);
            pause.start();
            timer.start();
            Clock::get().advance(Stadium::FRAME);
            if (hasBegun)
                stadium.draw([&](QPainter& painter) { stadium.scene().paint(painter, {}, 1); });
        });
        visit.all += frame;
        visit.longestFrame = std::max(visit.longestFrame, frame);
    }
    // Both observers write to locals of this function, so they have to be gone before it returns.
    core->stopObserving(IsoEngineDefines::INFO_OBJECT_PLACE_FINISHED, step);
    core->stopObserving(GridDataDefines::INFO_GRID_CONTENT_CHANGED, end);
    // The way home isn't part of the result.
    stadium.settle([&] { core->send(UserDataDefines::CMD_CHANGE_CURRENT_USER, home); });
    return visit;
}

/// All atlases that the items need.
double decodePictures(const QStringList& atlases)
{
    return secondsOf([&] {
        for (const QString& atlas : atlases) {
            const QImage picture(BUILD_DIR "/content/server/static/images/items/" + atlas + "/sprites.png");
            benchmark::DoNotOptimize(picture.convertToFormat(QImage::Format_ARGB32_Premultiplied).bits());
        }
    });
}

double readAnswer(const Kinds& kinds)
{
    static std::map<const Kinds*, QString> texts;
    QString& text = texts[&kinds];
    if (text.isEmpty()) {
        Json records = Json::array();
        // Going through a JSON object yields its values, so the answer becomes a plain array of
        // records without the ids as keys.
        const Json items = fullGrounds(kinds);
        for (const Json& record : items)
            records.push_back(record);
        text = QString::fromStdString(Json { { "status", 1 }, { "time", 0 }, { "data", records } }.dump());
    }
    return secondsOf([&] { benchmark::DoNotOptimize(readJson(text)); });
}

/// Pictures are decoded beside the main thread, whose time alone the visit tells.
Figure loading(const char* name, double limit, const Kinds& kinds, const QStringList& atlases)
{
    // The functions keep a reference to kinds and run later, so the list has to live as long as
    // the program.
    return Figure::ofTimes(
        name, limit, [&kinds, atlases] { return visit(kinds).all + decodePictures(atlases); },
        [&kinds, atlases] { return readAnswer(kinds) + decodePictures(atlases); });
}

const Figure mixed
    = loading("showing full grounds", 3, MIXED, { "tiny", "tiny/flags/club_flag", "shop", "stadium1" });
const Figure smallest
    = loading("showing grounds full of the smallest things", 5, SMALLEST, { "tiny", "tiny/flags/club_flag" });

// The bare side measures nothing: it answers the time of one frame in seconds, so the longest may
// take two of them.
const Figure longestFrame = Figure::ofTimes(
    "the longest frame while full grounds appear", 2, [] { return visit(SMALLEST).longestFrame; },
    [] { return Stadium::FRAME / 1000; });

} // namespace
