/*
 * Draws one building as a card with its picture, its name and whether it can be had. The lock is
 * asked for on each render rather than kept, so the owner can change its answer between two uses
 * of the card. Without a function to ask, the card counts as available.
 */
#include "modules/eventPopup/view/ui/BuildingRewardRenderer.h"

#include "common/gamedata/model/vo/GameItemVO.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

namespace {
constexpr double PICTURE_SIZE = 197;
}

BuildingRewardRenderer::BuildingRewardRenderer(const IsLocked& isLocked)
    : WidgetRenderer(ClipLibrary::shared().make("BuildingRewardItem"))
    , m_clip(displayObject().as<Clip>())
    , m_isLocked(isLocked)
    , m_picture(m_widgets.add<ImageRenderer>(
          "", m_clip->need<Container>("image"), QPointF(PICTURE_SIZE, PICTURE_SIZE), 0, false, true))
{
}

void BuildingRewardRenderer::render(const Value& value)
{
    const auto item = value.as<GameItemVO>();
    // A value that holds no GameItemVO leaves the card as it was.
    if (!item)
        return;
    const bool isLocked = m_isLocked && m_isLocked();
    m_clip->need<Node>("unavailable")->setVisible(isLocked);
    m_clip->write("itemState", (isLocked ? _("unavailable again") : _("available now")).toUpper());
    m_clip->write("itemName", item->name);
    m_picture->setData(item->shopImageUrl);
}
