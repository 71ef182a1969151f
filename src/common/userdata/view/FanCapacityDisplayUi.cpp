/*
 * Fills two text fields of a clip with formatted numbers and wraps its two question marks as
 * buttons, whose clicks the header hands out as signals.
 */
#include "common/userdata/view/FanCapacityDisplayUi.h"

#include "modules/gui/NumberFormatter.h"
#include "runtime/clip/ClipLibrary.h"

FanCapacityDisplayUi::FanCapacityDisplayUi()
    : m_clip(ClipLibrary::shared().make("ProgressDisplay"))
    , m_helpFans(m_widgets.add<Button>(m_clip->need("helpButtonFans"), "question_mark"))
    , m_helpStadium(m_widgets.add<Button>(m_clip->need("helpButtonStadium"), "question_mark"))
{
    m_clip->setCached(true);
}

void FanCapacityDisplayUi::setFans(int fans, int capacity)
{
    m_clip->write("fans", NumberFormatter().format(fans));
    m_clip->write("capacityStadium", NumberFormatter().format(capacity));
}
