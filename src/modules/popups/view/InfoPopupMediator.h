#pragma once

#include "modules/popups/view/MessageMediator.h"

#include <deque>

/// Shows one message after the other. However a message closes, that confirms it.
class InfoPopupMediator : public MessageMediator {
public:
    static constexpr auto NAME = "InfoPopupMediator";

    InfoPopupMediator();

protected:
    void onRemove() override;

private:
    void messageOccured(const Ref<InfoPopupVo>& message);
    void messageConcluded(const Value& key);
    void closeView(const Value& view);
    void show(const Ref<InfoPopupVo>& message);
    void showNpc();
    void conclude(const QString& key);
    void close() override;

    Ref<InfoPopupVo> m_message; // on the screen
    std::deque<Ref<InfoPopupVo>> m_waiting;
};
