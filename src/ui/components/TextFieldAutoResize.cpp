/*
 * Lowers the font size by 1 and sets the text again until it fits its field's width or reaches the
 * minimum: from 12 with a minimum of 10, it tries 11 and 10.
 */
#include "ui/components/TextFieldAutoResize.h"

void TextFieldAutoResize::checkLabelSizes(TextField& field) const
{
    const QString text = field.text();
    while (autoResize && field.textWidth() > field.width()) {
        const double size = field.textFormat().size.value_or(*field.defaultFormat().size);
        if (!(size > minResizeNum))
            return;
        field.setDefaultFormat({ .size = size - 1 });
        field.setText(text);
    }
}
