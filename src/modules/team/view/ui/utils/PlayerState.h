#pragma once

#include "modules/team/model/vo/TeamVO.h"

// What all views of players share.

using PlayerStatusCallback = std::function<Ref<PlayerStatusVo>(const Ref<PlayerVo>&)>;

/// The members that are loaded; nobody without a team.
Ref<Players> squadOf(const Ref<TeamVO>& team);

/// The icon for what keeps a player out of matches, or nearly does: a frame's label. None if nothing does.
QString getPlayerStateFrameLabel(const Ref<PlayerVo>& player, const Ref<PlayerStatusVo>& status);

/// The level of a value from 0 to 100: 0 (good), 1 or 2.
constexpr int getMappedPlayerValue(int value) { return value > 95 ? 0 : value > 65 ? 1 : 2; }

/// Of the present values.
int averageOf(const PlayerVo& player);
/// "55 - 60 - 72".
QString strengthsOf(const PlayerVo& player);
QString shortNameOf(const PlayerVo& player);
/// "Tom Berger, Ali Kaya and Jan Wolf".
QString formatPlayerNames(const std::vector<Ref<PlayerVo>>& players);
