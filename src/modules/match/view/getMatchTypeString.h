/*
 * Gives the localized name of a match's kind; whatever isn't friendly counts as a league match.
 */
#pragma once

#include "modules/match/model/vo/MatchVO.h"
#include "runtime/locale/Texts.h"

inline QString getMatchTypeStringForType(bool isLeague)
{
    return isLeague ? _("League Match") : _("Friendly Match");
}

inline QString getMatchTypeStringFromMatch(const MatchVO& match)
{
    return getMatchTypeStringForType(!match.isFriendly());
}
