#pragma once

#include "runtime/text/TextField.h"

/// A widget whose caption can be made smaller until it fits.
class ITextFieldAutoResize {
public:
    virtual ~ITextFieldAutoResize() = default;
    virtual void setAutoResize(bool on) = 0;
    /// The smallest font size that it may come to.
    virtual void setMinResizeNum(double size) = 0;
};

/// Makes the font of a text smaller until it fits its field. It never grows again.
class TextFieldAutoResize {
public:
    bool autoResize = false;
    double minResizeNum = 10;

    void checkLabelSizes(TextField& field) const;
};
