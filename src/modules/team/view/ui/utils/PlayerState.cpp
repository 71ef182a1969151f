/*
 * Turns a player's values and status into what views show: the label of an icon, an average, a
 * line of strengths, a short name and a joined list of names. It also picks a team's real members.
 * The functions keep no state and depend on their arguments only, apart from the translated "and".
 */
#include "modules/team/view/ui/utils/PlayerState.h"

#include "runtime/locale/Texts.h"

Ref<Players> squadOf(const Ref<TeamVO>& team)
{
    const auto squad = make<Players>();
    if (team)
        std::ranges::copy_if(*team->members, std::back_inserter(squad->items),
            [](const Ref<PlayerVo>& player) { return !player->isDummy; });
    return squad;
}

QString getPlayerStateFrameLabel(const Ref<PlayerVo>& player, const Ref<PlayerStatusVo>& status)
{
    if (!player || !status)
        return {};
    const auto labelOf = [](const CardVo& card) {
        return card.type == CardVo::RED   ? "redcard"
            : card.type == CardVo::YELLOW ? "yellowcard"
                                          : "yellowredcard";
    };
    // The first reason that applies wins: an injury hides a suspension, a suspension hides the
    // active card, and training comes last.
    if (status->injuryCuredTimestamp > 0)
        return "injured";
    if (status->numSuspendedMatches > 0) {
        const auto& cards = player->cardsData;
        // The newest card is the last one. Without any cards a suspension counts as red.
        const bool isRed = !cards || cards->items.empty() || cards->items.back()->type == CardVo::RED;
        return isRed ? "redcard" : "yellowredcard";
    }
    if (status->activeCard)
        return labelOf(*status->activeCard);
    return status->activeTraining ? "istraining" : QString();
}

// The fraction is dropped: 55, 72 and 60 add up to 187 and give 62.
int averageOf(const PlayerVo& player) { return (player.offense + player.defense + player.midfield) / 3; }

QString strengthsOf(const PlayerVo& player)
{
    return QString("%1 - %2 - %3").arg(player.offense).arg(player.midfield).arg(player.defense);
}

QString shortNameOf(const PlayerVo& player)
{
    return player.lastname.isEmpty() ? player.firstname : player.lastname;
}

QString formatPlayerNames(const std::vector<Ref<PlayerVo>>& players)
{
    QStringList names;
    for (const auto& player : players)
        names += player->fullName();
    // Keeps takeLast() off an empty list; one name stays as it is, none gives an empty text.
    if (names.size() < 2)
        return names.join("");
    const QString last = names.takeLast();
    return names.join(", ") + " " + _("and") + " " + last;
}
