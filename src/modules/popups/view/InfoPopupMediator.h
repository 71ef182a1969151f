#pragma once

#include "modules/popups/view/MessageMediator.h"

#include <deque>

/// Shows one message after the other. However a message closes, that confirms it.
class InfoPopupMediator : public MessageMediator {
public:
    static constexpr auto NAME = "InfoPopupMediator";

    InfoPopupMediator();
    QStringList interests() const override;
    void handle(const Notification&) override;

protected:
    void onRemove() override;

private:
    void show(const Ref<InfoPopupVo>& message);
    void conclude(const QString& key);
    void close();

    Ref<InfoPopupVo> m_message; // on the screen
    std::deque<Ref<InfoPopupVo>> m_waiting;
};
