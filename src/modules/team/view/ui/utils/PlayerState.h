#pragma once

#include "modules/team/model/vo/PlayerVo.h"
#include "runtime/clip/Clip.h"

// What all views of players share.

using PlayerStatusCallback = std::function<Ref<PlayerStatusVo>(const Ref<PlayerVo>&)>;

/// The icon for what keeps a player out of matches, or nearly does: a frame's label. None if nothing does.
QString getPlayerStateFrameLabel(const Ref<PlayerVo>& player, const Ref<PlayerStatusVo>& status);
/// Shows that frame. Without a label, or one that the icon hasn't, it is hidden.
void showIcon(const Ref<Clip>& icon, const QString& label);

/// The level of a value from 0 to 100: 0 (good), 1 or 2.
constexpr int getMappedPlayerValue(int value) { return value > 95 ? 0 : value > 65 ? 1 : 2; }

/// Of the present values.
int averageOf(const PlayerVo& player);
/// "55 - 60 - 72".
QString strengthsOf(const PlayerVo& player);
QString shortNameOf(const PlayerVo& player);
/// "Tom Berger, Ali Kaya and Jan Wolf".
QString formatPlayerNames(const std::vector<Ref<PlayerVo>>& players);
