#include "../ActionCards.h"
#include "../QuestBook.h"
#include "features.h"

#include <algorithm>
#include <functional>

using namespace localbackend;

namespace {

const Quest& questOf(const std::string& id)
{
    for (const Quest& quest : questBook())
        if (quest.id == id)
            return quest;
    throw Refusal(Refusal::BAD_REQUEST, "There is no quest \"" + id + "\"");
}

bool isKnown(const Json& questId)
{
    return std::ranges::any_of(questBook(), [&](const Quest& quest) { return quest.id == questId; });
}

/// A running club has done most of it already. Earlier versions may have opened others.
Json& recordsOf(Player& player)
{
    Json& records = player["quests"];
    if (records.is_null())
        records = { { "deeds", Json::object() }, { "finished", Json::array() }, { "viewed", Json::array() },
            { "open", player.count("team") ? Json { "green", "rules" } : Json { questBook().front().id } } };
    eraseIf(records["open"], std::not_fn(isKnown));
    return records;
}

/// The player's book: how often each action was done, and the ids of open, finished and seen quests. What was
/// done before a quest opens counts for it too: a season can't be joined twice.
struct Book {
    explicit Book(Player& player)
        : records(recordsOf(player))
        , userId(player["user"]["id"])
    {
    }

    int progress(const Task& task) const
    {
        return std::min(task.amount, records["deeds"].value(task.action, 0));
    }
    bool isDone(const Quest& quest) const
    {
        return std::all_of(quest.tasks.begin(), quest.tasks.end(),
            [this](const Task& task) { return progress(task) == task.amount; });
    }
    bool has(const char* list, const std::string& id) const { return localbackend::has(records[list], id); }
    Json instance(const Quest& quest, size_t task) const
    {
        const std::string number = std::to_string(task + 1);
        const int amount = progress(quest.tasks[task]);
        return { { "id", quest.id + "_" + number }, { "quest_id", quest.id }, { "task_id", number },
            { "user_id", userId }, { "current_amount", amount },
            { "is_task_finished", amount == quest.tasks[task].amount },
            { "is_quest_finished", isDone(quest) }, { "is_quest_viewed", has("viewed", quest.id) } };
    }

    Json& records;
    const std::string userId;
};

// What the game asks for

Json getInstances(Call& call)
{
    const Book book(call.player());
    Json instances = Json::array();
    for (const std::string id : book.records["open"])
        for (size_t task = 0; task < questOf(id).tasks.size(); ++task)
            instances.push_back(book.instance(questOf(id), task));
    return instances;
}

Json rewardRecords(const Quest& quest)
{
    Json records = Json::array();
    for (const auto& [type, reward] : quest.rewards.items())
        if (!reward.is_array())
            records.push_back({ { "type_option", type }, { "amount", reward } });
        else
            for (const Json& id : reward)
                records.push_back({ { "type_option", type }, { "amount", 1 },
                    { type == "items" ? "item_id" : "loot_item_id", id } });
    return records;
}

Json getQuests(Call& call)
{
    const size_t language = languageIndex(call.language());
    Json quests = Json::array();
    for (const std::string& id : call.list("quests")) {
        const Quest& quest = questOf(id);
        Json tasks = Json::array();
        for (const Task& task : quest.tasks)
            tasks.push_back({ { "id", std::to_string(tasks.size() + 1) }, { "name", task.names[language] },
                { "success_text", "" }, { "amount", task.amount }, { "action", task.action } });
        quests.push_back({ { "id", id }, { "uuid", quest.uuid ? quest.uuid : quest.id },
            { "required_previous_quest_id", quest.after ? Json(quest.after) : Json(nullptr) },
            { "name", quest.names[language] }, { "description", quest.descriptions[language] },
            { "success_text", quest.successTexts[language] }, { "is_overlay", quest.opensByItself },
            { "npc_id", quest.npc }, { "tasks", tasks }, { "rewards", rewardRecords(quest) },
            { "start_sound_id", "ready" }, { "finish_sound_id", "match_goal" },
            { "premium_to_skip", quest.premiumToSkip } });
    }
    return quests;
}

Json setViewed(Call& call)
{
    const Book book(call.player());
    for (const std::string& instance : call.list("quest_task_instances"))
        if (const std::string id = instance.substr(0, instance.rfind('_')); !book.has("viewed", id))
            book.records["viewed"].push_back(id);
    return true;
}

// What the player does

void payOut(Call& call, const Quest& quest)
{
    Json amounts = quest.rewards;
    for (const Json& id : quest.rewards.value("items", Json::array()))
        changeInventory(call, id, 1);
    for (const Json& id : quest.rewards.value("loot_items", Json::array()))
        give(call, call.player(), LOOT, id);
    amounts.erase("items");
    amounts.erase("loot_items");
    earn(call, amounts);
}

void finish(Call& call, const Book& book, const Quest& quest)
{
    Json& open = book.records["open"];
    open.erase(std::find(open.begin(), open.end(), quest.id));
    book.records["finished"].push_back(quest.id);
    payOut(call, quest);
    call.tell("Quest::FINISHED", { { "id", quest.id } });
    for (const Quest& next : questBook())
        if (next.after && next.after == quest.id) {
            open.push_back(next.id);
            call.tell("Quest::UNLOCKED", { { "id", next.id } });
        }
}

/// Ends what is done. That may open others, which are done already.
void finishAll(Call& call, const Book& book)
{
    for (const Quest& quest : questBook()) // each stands after the one that opens it
        if (book.has("open", quest.id) && book.isDone(quest))
            finish(call, book, quest);
}

void count(Call& call, const std::string& action)
{
    const Book book(call.player());
    Json& deeds = book.records["deeds"];
    deeds[action] = deeds.value(action, 0) + 1;
    for (const std::string id : book.records["open"]) {
        const Quest& quest = questOf(id);
        for (size_t task = 0; task < quest.tasks.size(); ++task)
            if (quest.tasks[task].action == action)
                call.tell("Quest::TASK_UPDATED", book.instance(quest, task));
    }
    finishAll(call, book);
}

bool isDeed(const Call& call, const std::string& path, const Deed& deed)
{
    const auto isMeant = [&](const char* value) { return call.text(deed.parameter) == value; };
    const auto wasTold = [&](const auto& told) { return told.second["name"] == deed.event; };
    return path == deed.path
        && (!deed.parameter || std::any_of(deed.values.begin(), deed.values.end(), isMeant))
        && (!deed.event || std::any_of(call.told.begin(), call.told.end(), wasTold));
}

void follow(Call& call, const std::string& path)
{
    for (const Deed& deed : deeds())
        if (isDeed(call, path, deed))
            count(call, deed.action);
}

/// What only the game itself can see.
Json trackAction(Call& call)
{
    const std::string action = call.text("action");
    const auto isKnown = [&](const Deed& deed) { return deed.action == action; };
    if (std::any_of(deeds().begin(), deeds().end(), isKnown))
        throw Refusal(Refusal::NOT_ALLOWED, "The backend sees that itself");
    count(call, action);
    return true;
}

Json skip(Call& call)
{
    const Quest& quest = questOf(call.text("quest"));
    const Book book(call.player());
    if (!book.has("open", quest.id))
        return true; // sent again after its answer was lost
    if (!quest.premiumToSkip || call.number("with_premium_money") < quest.premiumToSkip)
        throw Refusal(Refusal::NOT_ALLOWED, "This quest can't be skipped for that");
    pay(call, 0, quest.premiumToSkip);
    finish(call, book, quest);
    finishAll(call, book);
    return true;
}

void equip(World&, Player& player, std::int64_t) { recordsOf(player); }

} // namespace

Feature localbackend::quests()
{
    return {
        {
            { "game/GetQuests", getQuests },
            { "user/GetQuestTaskInstances", getInstances },
            { "user/SetQuestViewed", setViewed },
            { "user/SkipQuest", skip },
            { "user/TrackFrontendAction", trackAction },
        },
        equip,
        nullptr,
        follow,
    };
}
