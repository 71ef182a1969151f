#pragma once

#include "runtime/clip/Clip.h"
#include "runtime/text/TextField.h"

/// Puts an icon in the place of each marker such as "{premium_money}", named after a frame of the clip
/// `Icons`, and makes room for it in the text. A marker without an icon stays as it is, with all that follow.
///
/// The icons lie in the coordinates of the field's parent. The caller adds them there, and takes those of the
/// previous text away. They are as high as the text, unless their scale is given (a side of 0 stays as
/// drawn).
std::vector<Ref<Clip>> replaceTextByIcon(TextField& field, std::optional<QPointF> iconScale = {});

/// Makes the font smaller until the text fits its field, beginning with the field's own size.
void fitTextsize(TextField& field, const QString& text);

/// Ends a text that is wider than its field with "...".
void setLengthControlledText(TextField& field, const QString& text);
