#pragma once

#include "common/ui/components/PopupUi.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "modules/popups/view/DialogMediator.h"

/// What messages and questions have in common: the generic popup.
class MessageMediator : public DialogMediator {
public:
    using DialogMediator::DialogMediator;

protected:
    void onRemove() override { m_popup->dispose(); }
    void setSounds(const Ref<SoundVO>& click, const Ref<SoundVO>& close) override
    {
        m_popup->setSounds(click, close);
    }

    PopupUi& popup() const { return *m_popup; }
    void show(bool useStage);
    /// Sends a notification that somebody may have asked for.
    void tell(const QString& notification, const Value& body) const;

private:
    const Ref<PopupUi> m_popup = make<PopupUi>();
};
