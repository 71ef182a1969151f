/*
 * Shows a yes-or-no question and passes the answer on, first as a notification, then to a
 * callback. `m_question` is the one state that counts: while it is set, the popup is on the screen
 * and an answer is due. A small second mediator listens for the notification that makes the
 * question pointless, and lives only as long as the question does.
 */
#include "modules/popups/view/ConfirmationPopupMediator.h"

#include "modules/popups/PopupDefines.h"
#include "runtime/locale/Texts.h"
#include "runtime/mvc/Core.h"

namespace {

/// Waits for what makes a question pointless.
class AbortConfirmationMediator : public Mediator {
public:
    static constexpr auto NAME = "AbortConfirmationMediator";

    AbortConfirmationMediator(const ConfirmationPopupVo& question, const Callback<>& abort)
        : Mediator(NAME)
    {
        // The body to compare with is copied, so the handler doesn't depend on the question
        // record. The same notification with another body leaves the question open.
        hear(question.abortNotification, [abort, meant = question.abortData](const Value& body) {
            if (body == meant)
                abort();
        });
    }
};

} // namespace

ConfirmationPopupMediator::ConfirmationPopupMediator()
    : MessageMediator(NAME)
    , m_yes(_("Yes"))
    , m_no(_("No"))
{
    hear(PopupDefines::INFO_CONFIRMATION_REQUIRED, { this, &ConfirmationPopupMediator::ask });
    popup().selectSignal.add(this, &ConfirmationPopupMediator::answer);
}

void ConfirmationPopupMediator::ask(const Ref<ConfirmationPopupVo>& question)
{
    // The watcher has a fixed name, so that of the earlier question must go before a new one is
    // registered; otherwise the old condition could withdraw the new question.
    stopWatching();
    const auto replaced = std::exchange(m_question, question);
    popup().setNpc(npc(question->npc.isEmpty() ? "trainer" : question->npc));
    popup().setContent(
        question->headline.isEmpty() ? _("Confirmation") : question->headline, question->message);
    popup().setButtons({ m_no, m_yes });
    if (!question->abortNotification.isEmpty())
        core()->registerMediator(make<AbortConfirmationMediator>(
            *question, Callback<>(this, &ConfirmationPopupMediator::withdraw)));
    // If a question was replaced, its popup is still open and has just got the new content, so it
    // isn't opened a second time.
    if (!replaced)
        show(question->useStage);
}

void ConfirmationPopupMediator::answer(const QString& label)
{
    // Kept here because `withdraw` clears the member. A second click or back key finds no question
    // and ends here, so nobody is told twice.
    const auto question = m_question;
    if (!question)
        return;
    withdraw();
    if (label == m_yes) {
        tell(question->confirmNotification, question->confirmData);
        question->confirmCallback(question->confirmData);
    } else {
        tell(question->cancelNotification, question->cancelData);
        question->cancelCallback(question->cancelData);
    }
}

void ConfirmationPopupMediator::withdraw()
{
    m_question = nullptr;
    stopWatching();
    // The base class is named on purpose: this class's own `close` would call `answer`, which
    // finds no question any more and would return with the view still open.
    DialogMediator::close();
}

void ConfirmationPopupMediator::stopWatching() const
{
    // This also runs when no watcher was registered, as before a first question.
    if (const auto core = this->core())
        core->removeMediator(AbortConfirmationMediator::NAME);
}
