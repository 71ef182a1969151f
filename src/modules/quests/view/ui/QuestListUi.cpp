#include "modules/quests/view/ui/QuestListUi.h"

#include "modules/sound/SoundDefines.h"
#include "ui/components/layout/Columns.h"

namespace {

constexpr double WIDTH = 270, HEIGHT = 480, STEP = 120;

template <class Sender, class S> Ref<SelectionBehavior> pass(S Sender::*signal)
{
    return make<SelectionSignalBehavior>(&BorderElementRenderer::renderer, signal);
}

} // namespace

QuestListUi::QuestListUi(const Handler& countdown)
    : m_quests(pass(&QuestRenderer::selectSignal))
    , m_offers(pass(&SpecialOfferRenderer::shopRequestSignal))
    , m_expiries(pass(&SpecialOfferRenderer::offerExpiredSignal))
    , m_list(m_widgets.add<ListUi>(
          m_container,
          [countdown, sound = m_widgets.keep(SoundUi::create(SoundDefines::TYPE_FX))] {
              return make<BorderElementRenderer>(sound, countdown);
          },
          make<VLayout>(STEP), WIDTH, HEIGHT, false))
{
    m_list->setBehaviors({ m_quests, m_offers, m_expiries });
}
