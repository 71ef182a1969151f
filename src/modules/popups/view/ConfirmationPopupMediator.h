#pragma once

#include "modules/popups/view/MessageMediator.h"

/// Asks one question. A new one takes the place of that on the screen, which then stays without an answer.
class ConfirmationPopupMediator : public MessageMediator {
public:
    static constexpr auto NAME = "ConfirmationPopupMediator";

    ConfirmationPopupMediator();

private:
    void close() override { answer({}); }
    void ask(const Ref<ConfirmationPopupVo>& question);
    /// Without a button's caption: "No".
    void answer(const QString& label);
    /// Takes the question off the screen, unanswered.
    void withdraw();
    void stopWatching() const;

    Ref<ConfirmationPopupVo> m_question;
    const QString m_yes, m_no;
};
