#pragma once

#include "common/ui/components/PopupUi.h"
#include "modules/popups/model/vo/PopupVos.h"
#include "runtime/mvc/Mediator.h"

/// What messages and questions have in common: the generic popup with its sounds and characters, and the way
/// onto the screen and off it.
class MessageMediator : public Mediator {
public:
    using Mediator::Mediator;
    QStringList interests() const override;
    void handle(const Notification&) override { setSounds(); }

protected:
    void onRegister() override { setSounds(); }
    void onRemove() override { m_popup->dispose(); }

    PopupUi& popup() const { return *m_popup; }
    /// None if the characters aren't known yet.
    Ref<NpcVo> npc(const QString& key) const;
    /// The back key calls the function while the popup is open.
    void openPopup(const Handler& close, const QString& type = {}) const;
    void closePopup(const Handler& close) const;
    /// The next message or question makes a new mediator.
    void leaveCore() const;
    /// Sends a notification that somebody asked for, if he did.
    void tell(const QString& notification, const Value& body) const;

private:
    void setSounds();

    const Ref<PopupUi> m_popup = make<PopupUi>();
};
