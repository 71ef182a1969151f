/*
 * Checks how players appear in rows, pitch tokens, cards and zoned lists, by reading the texts and
 * frame labels of the built clips. The fixture's player has fixed abilities, and its getStatus
 * callback hands out a status object that the tests change. Renderers take such changes over when
 * setData is called again, so most steps end with that call. The list tests gather lines by
 * height, which turns the layout into an order that can be compared.
 */
#include "modules/team/view/ui/PlayerListUi.h"
#include "modules/team/view/ui/renderer/PlayerListElementRenderer.h"
#include "modules/team/view/ui/renderer/PlayerRenderer.h"
#include "runtime/text/TextField.h"

#include <gtest/gtest.h>

namespace {

// The list tests pass KEEPERS and DEFENCE to setZones but not ELSEWHERE, which stands for a zone
// the list wasn't told about.
const auto KEEPERS = make<ZoneVo>("keeper"), DEFENCE = make<ZoneVo>("defender"),
           ELSEWHERE = make<ZoneVo>("bench");

struct PlayerWidgetsTest : testing::Test {
    static Ref<PlayerVo> playerOf(const QString& name, const Ref<ZoneVo>& zone = KEEPERS)
    {
        const auto player = make<PlayerVo>(name);
        player->lastname = name;
        player->zone = zone;
        player->offense = 50;
        player->midfield = 60;
        player->defense = 72;
        player->freshness = 96;
        player->isDummy = false;
        player->style = 1234567;
        return player;
    }
    QString textOf(const Ref<IRenderer>& renderer, const QString& path) const
    {
        return renderer->displayObject().as<Clip>()->need<TextField>(path)->text();
    }
    /// The frame's label; none while it is hidden.
    QString iconOf(const Ref<IRenderer>& renderer, const QString& path = "icon") const
    {
        const auto icon = renderer->displayObject().as<Clip>()->need(path);
        return icon->visible() ? icon->currentLabel() : QString();
    }
    /// The names of zones and players in a list, by their heights.
    static std::map<double, QString> linesIn(const Ref<Container>& list)
    {
        // The map sorts by global height, so its values read from top to bottom. Two lines at the
        // same height would be merged into one.
        std::map<double, QString> lines;
        for (const auto& child : list->children())
            if (const auto text = child.as<TextField>();
                text && QStringList { "zoneName", "label1" }.contains(text->name()))
                lines[text->toGlobal({}).y()] = text->text();
            else if (const auto inner = child.as<Container>())
                lines.merge(linesIn(inner));
        return lines;
    }

    const Ref<PlayerVo> player = playerOf("Berger");
    const Ref<PlayerStatusVo> status = make<PlayerStatusVo>();
    const PlayerStatusCallback getStatus = [this](const Ref<PlayerVo>&) { return status; };
};

Ref<CardVo> cardOf(const char* type)
{
    const auto card = make<CardVo>();
    card->type = type;
    return card;
}

} // namespace

TEST_F(PlayerWidgetsTest, theGravestStateIsShown)
{
    const auto label = [&] { return getPlayerStateFrameLabel(player, status); };
    // The states are piled up without resetting any, so each label proves that its state outranks
    // those before: training, then a card in play, then a suspension, then an injury.
    EXPECT_EQ(label(), QString());
    status->activeTraining = true;
    EXPECT_EQ(label(), "istraining");
    for (const auto& [type, expected] :
        { std::pair { "y", "yellowcard" }, { "r", "redcard" }, { "yr", "yellowredcard" } }) {
        status->activeCard = cardOf(type);
        EXPECT_EQ(label(), expected);
    }
    // A suspension looks at the player's own cards, not at the active one, which is still "yr".
    // While cardsData is missing, a plain red card stands in.
    status->numSuspendedMatches = 1;
    EXPECT_EQ(label(), "redcard") << "no card is known";
    player->cardsData = make<List<Ref<CardVo>>>();
    player->cardsData->add(cardOf("r"));
    player->cardsData->add(cardOf("yr"));
    EXPECT_EQ(label(), "yellowredcard");
    // A positive time is enough to count as injured; it isn't compared with the present, for which
    // 1 would be long past.
    status->injuryCuredTimestamp = 1;
    EXPECT_EQ(label(), "injured");
}

TEST_F(PlayerWidgetsTest, aYellowCardIsShownOnThePitchOnly)
{
    const auto row = make<PlayerListElementRenderer>(
        PlayerListElementRenderer::Options { .getPlayerStatus = getStatus });
    const auto token = make<RemoveablePlayerRenderer>(getStatus);
    status->activeCard = cardOf("y");
    row->setData(player);
    token->setData(player);
    EXPECT_EQ(iconOf(row), QString());
    EXPECT_EQ(iconOf(token), "yellowcard");
    EXPECT_EQ(iconOf(token, "iconMc"), QString());
    status->activeCard = cardOf("r");
    // A changed status isn't noticed by itself, so both renderers get the same player again.
    row->setData(player);
    token->setData(player);
    EXPECT_TRUE(iconOf(row).startsWith("redcard_inactive"));
    EXPECT_EQ(iconOf(token, "iconMc"), "check_lineup");
    // Without a player the token must clear what it showed before: the card goes, and the strength
    // becomes unknown.
    token->setData({});
    EXPECT_EQ(iconOf(token), QString());
    EXPECT_EQ(textOf(token, "playerStrenght"), "???");
}

TEST_F(PlayerWidgetsTest, aTokenHasNoRoomForLongNames)
{
    const auto token = make<RemoveablePlayerRenderer>(getStatus);
    // The name has to be cut down before its width is measured, or at least without measuring it
    // letter by letter.
    token->setData(playerOf(QString(100'000, 'm'))); // all of them would take minutes to measure
    EXPECT_LT(textOf(token, "playerName").size(), 20);
    EXPECT_TRUE(textOf(token, "playerName").endsWith("…"));
}

TEST_F(PlayerWidgetsTest, aRowShowsWhetherItsPlayerCanBeChosen)
{
    bool canBeUsed = true;
    const auto row = make<PlayerListElementRenderer>(
        PlayerListElementRenderer::Options { .canBeUsed = [&](const auto&) { return canBeUsed; } });
    const auto clip = row->displayObject().as<Clip>();
    row->setData(player);
    EXPECT_EQ(textOf(row, "labels.label3"), "60");
    EXPECT_EQ(textOf(row, "labels.label6"), "72");
    canBeUsed = false;
    row->setData(player);
    EXPECT_EQ(iconOf(row), "isInLineup");
    // The frame doesn't follow setData: it stays at "_up" although the player can no longer be
    // chosen. Only the change of selection moves it, and deselecting then ends at "_inactive".
    EXPECT_EQ(clip->currentLabel(), "_up");
    row->setSelected(true);
    EXPECT_EQ(clip->currentLabel(), "_active");
    row->setSelected(false);
    EXPECT_EQ(clip->currentLabel(), "_inactive");
}

TEST_F(PlayerWidgetsTest, aRowMarksWhatATrainingRaises)
{
    const auto run = make<TrainingInstanceVo>();
    run->training = make<TrainingVo>();
    // The midfield gets no strength from this training, so it isn't marked although its base of 59
    // is below the limit of 60. The defence would gain but has reached 60. Only the offence, at 59
    // and with a gain, is left.
    run->training->offenseStrength = run->training->defenseStrength = 2;
    run->training->trainingMax = 60;
    // The players' own maximum of 80 is kept well above the training's limit, so that only the
    // latter decides here.
    player->offenseMaximumValue = player->midfieldMaximumValue = player->defenseMaximumValue = 80;
    player->baseOffense = player->baseMidfield = 59;
    player->baseDefense = 60;
    const auto row = make<PlayerListElementRenderer>(
        PlayerListElementRenderer::Options { .getTrainingBenefits = [&] { return run; } });
    row->setData(player);
    std::string marked;
    for (const char* label : { "labels.label4", "labels.label5", "labels.label6" }) {
        const auto text = row->displayObject().as<Clip>()->need<TextField>(label);
        marked += text->textFormat().color == 0x009900u ? '+' : '-';
    }
    EXPECT_EQ(marked, "+--") << "the training does nothing for the midfield, and no more for the defence";
}

TEST_F(PlayerWidgetsTest, aCardHighlightsOneAbilityOnce)
{
    const auto card = make<PlayerCardRenderer>();
    card->highlightAbility = "attack";
    card->bonusAmount = 3;
    card->countBonusAmount = true;
    card->setData(player);
    // The bonus of 3 is counted into the highlighted 50, while the sum stays at 60. The colour is
    // read from the first two characters, which are that number.
    EXPECT_EQ(textOf(card, "strenght"), "53 - 60 - 72");
    EXPECT_EQ(textOf(card, "strenghtSum"), "60");
    const auto text = card->displayObject().as<Clip>()->need<TextField>("strenght");
    EXPECT_EQ(text->textFormat(TextRange { 0, 2 }).color, 0x0F840Fu);
    // The highlight was used up by the first setData, so the same player now appears without the
    // bonus.
    card->setData(player);
    EXPECT_EQ(textOf(card, "strenght"), "50 - 60 - 72");
}

TEST_F(PlayerWidgetsTest, aListGroupsPlayersByZone)
{
    const auto holder = make<Container>();
    // The renderer's maker is passed without being called, so that the list can create as many
    // rows as it needs.
    const auto list = make<PlayerListUi>(holder, make<PlayerListElementRenderer>, 650, 430);
    const auto data = make<Players>();
    for (const auto& [name, zone] :
        { std::pair { "A", DEFENCE }, { "B", KEEPERS }, { "C", DEFENCE }, { "D", ELSEWHERE } })
        data->add(playerOf(name, zone));
    const auto shown = [&] {
        QStringList texts;
        for (const auto& [y, text] : linesIn(holder))
            texts += text;
        return texts.join(" ");
    };
    list->setData(data);
    EXPECT_EQ(shown(), "");
    list->setZones({ KEEPERS, DEFENCE });
    // The zones stand in reverse: the first one given is at the bottom, and a zone that wasn't
    // given is on top.
    EXPECT_EQ(shown(), "bench D defender A C keeper B");
    EXPECT_EQ(list->getPlayersAtZone(1)->size(), 2);
    // This removes A and B from the very list object already shown. Passing it again must still
    // rebuild the lines, and the keepers' heading goes with its last player.
    data->items.erase(data->begin());
    data->items.erase(data->begin());
    list->setData(data);
    EXPECT_EQ(shown(), "bench D defender C");
    list->setData({});
    EXPECT_EQ(shown(), "");
}

TEST_F(PlayerWidgetsTest, aListScrollsToAPlayer)
{
    const auto holder = make<Container>();
    const auto list = make<PlayerListUi>(holder, make<PlayerListElementRenderer>, 650, 430);
    list->setZones({ KEEPERS, DEFENCE });
    const auto players = make<Players>();
    // Every third player is a keeper, so the two zones are mixed in the data and an index there
    // says nothing about the place in the list.
    for (int i = 0; i < 30; ++i)
        players->add(playerOf(QString::number(i), i % 3 ? DEFENCE : KEEPERS));
    list->setData(players);
    for (const int i : { 0, 1, 14, 27, 29 }) {
        // The picks are the first and last of both zones, keepers 0 and 27 and defenders 1 and 29,
        // with 14 from the middle.
        list->scrollToPlayer(players->at(i));
        const auto lines = linesIn(holder);
        const auto line
            = std::ranges::find(lines, QString::number(i), &std::pair<const double, QString>::second);
        // The line must have been found before its height is read. The bounds of 0 and 400 keep it
        // within the list's height of 430.
        ASSERT_NE(line, lines.end());
        EXPECT_GT(line->first, 0) << i;
        EXPECT_LT(line->first, 400) << i;
    }
}
