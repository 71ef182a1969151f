#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/core/Handler.h"

/// Plays clips from one frame to another. The callback may take the clip or nothing.
namespace ClipUtils {

/// The delay counts frames; meanwhile the clip stands on its first one. A playback that was going on counts
/// as ended.
void playFrames(
    const Ref<Clip>& clip, int startFrame, int endFrame, const Handler& callback = {}, int delay = 0);
/// An error if one of the labels is missing.
void playFrameLabels(const Ref<Clip>& clip, const QString& fromLabel, const QString& toLabel,
    const Handler& callback = {}, int delay = 0);
/// The clip stays where it is.
void stopPlayback(const Ref<Clip>& clip, bool callCallback = false);

} // namespace ClipUtils

/// Stops a clip and all clips inside it.
void stopClipsRecursive(const Ref<Node>& node);
/// Shows the icon's frame of that label. Without a label, or one that it hasn't, it is hidden.
void showIcon(const Ref<Clip>& icon, const QString& label);
