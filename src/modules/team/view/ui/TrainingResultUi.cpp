/*
 * Builds a popup with a header, a ring of result cards and an OK button, and replaces the cards
 * when new results arrive.
 */
#include "modules/team/view/ui/TrainingResultUi.h"

#include "modules/team/view/ui/renderer/PlayerTrainingResultRenderer.h"
#include "runtime/clip/ClipLibrary.h"
#include "runtime/locale/Texts.h"

// Titles are put in capitals after translation, so the lookup still uses the mixed-case text.
TrainingResultUi::TrainingResultUi()
    : m_clip(ClipLibrary::shared().make("TrainingDone"))
    , m_header(m_widgets.add<PopupHeaderUi>(m_clip->need("header"), _("Training finished").toUpper(),
          _("Those players have ended their training").toUpper()))
    , m_results(m_widgets.add<OptionListUi>(
          m_clip, [] { return make<PlayerTrainingResultRenderer>("_trainingResult", nullptr, false); },
          OptionListUi::Ring { .size = { 450, 240 }, .option = { 140, 190 }, .margin = 10 }))
{
    m_clip->setCached(true);
    const auto ok = m_widgets.add<Button>(m_clip->need("btnOk"), _("ok"));
    // Passed on through the header's signal, so that listeners of `closeSignal` hear of both ways
    // to close.
    ok->clickSignal.add(this,
        [this](const Ref<Button>& button, PointerEvent& event) { closeSignal().dispatch(button, event); });
}

void TrainingResultUi::setTrainingResults(const Value& results)
{
    if (!elements(results).empty())
        m_results->setData(results);
}
