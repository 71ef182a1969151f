/*
 * Builds the achievements dialog from library clips: a header, a scrolling list and an ok button.
 * The catalogue is only stored; the instances then decide what each row holds, an achievement or
 * the player's instance in its place. The row's renderer takes either, and reads the texts and the
 * picture from the achievement.
 */
#include "modules/achievements/view/AchievementListUi.h"

#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"
#include "ui/components/VScrollBarUi.h"
#include "ui/components/layout/Columns.h"

namespace {

constexpr double WIDTH = 430, HEIGHT = 410, IMAGE_SIZE = 110;

} // namespace

AchievementListItemRenderer::AchievementListItemRenderer()
    : WidgetRenderer(ClipLibrary::shared().make("AchievementItem"))
    , m_clip(displayObject().as<Clip>())
    , m_image(m_widgets.add<ImageRenderer>(
          "overlayImageUrl", m_clip->need<Container>("achievementImage"), QPointF(IMAGE_SIZE, IMAGE_SIZE)))
{
}

void AchievementListItemRenderer::render(const Value& data)
{
    const auto instance = data.as<AchievementInstanceVo>();
    // An instance that came from the list has its achievement, since it became a row only by
    // matching one.
    const auto achievement = instance ? instance->achievement : data.as<AchievementVo>();
    // Having an instance isn't enough: one that hasn't succeeded yet stays at "_up", like an
    // achievement without any.
    m_clip->goToAndStop(instance && instance->isSucceeded ? "_over" : "_up");
    m_image->setData(achievement);
    m_clip->write("headline", achievement->name);
    m_clip->write("description", achievement->description);
}

AchievementListUi::AchievementListUi()
    : m_clip(ClipLibrary::shared().make("Achievements"))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), _("Achievements").toUpper(),
          _("Combine your collected items and craft action cards for your matches").toUpper()))
    , m_list(m_widgets.add<ListUi>(m_clip->need<Container>("achievementList"),
          make<AchievementListItemRenderer>, make<VLayout>(-1, 10), WIDTH, HEIGHT))
{
    m_widgets.add<VScrollBarUi>(m_clip->need("scrollBar"), HEIGHT, true)->scroll(m_list);
    const auto ok = m_widgets.add<Button>(m_clip->need("btnOk"), _("ok"));
    // Both ways out of the dialog end in the same signal, and its listener does the closing.
    for (auto* signal : { &ok->clickSignal, &m_header->closeSignal() })
        signal->add(this, [this] { closeSignal.dispatch(); });
}

void AchievementListUi::setAchievementInstances(const Ref<AchievementInstances>& instances)
{
    const auto rows = make<List<Ref<Object>>>();
    // Null lists count as empty. Rows keep the catalogue's order: each begins as the plain
    // achievement and gives way to an instance of it, the last one if there are several. With
    // achievements A, B, C and an instance of B, the rows are A, B's instance, C.
    for (const auto& achievement : m_achievements ? m_achievements->items : Achievements().items) {
        rows->add(achievement);
        for (const auto& instance : instances ? instances->items : AchievementInstances().items)
            if (instance->achievement == achievement)
                rows->items.back() = instance;
    }
    m_list->setData(rows);
}
