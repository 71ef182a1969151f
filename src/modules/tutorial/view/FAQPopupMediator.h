/*
 * Declares the dialog that stands between the help pages' view and the notifications around it.
 */
#pragma once

#include "modules/popups/view/DialogMediator.h"
#include "modules/tutorial/view/ui/FAQUi.h"

/// Shows the help pages, and follows their links.
class FAQPopupMediator : public DialogMediator {
public:
    static constexpr auto NAME = "FAQMediator";

    FAQPopupMediator();

protected:
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override;

private:
    void show(const Value& wanted);
    // Null if the topic isn't known.
    Ref<FAQTopicsVo> findTopic(const Value& wanted) const;
    void openLink(const QString& link);
    QString pageFor(const QString& address) const;
    QString supportAddress() const;
    Ref<Dict> supportForm() const;
    Ref<Dict> supportData() const;

    // Lives as long as the mediator, so the chosen topic and its articles outlast the closing of
    // the dialog.
    const Ref<FAQUi> m_view = make<FAQUi>();
};
