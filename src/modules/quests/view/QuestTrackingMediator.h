#pragma once

#include "runtime/mvc/Mediator.h"

/// Reports what the player does in the game itself, as far as a quest asks for it.
class QuestTrackingMediator : public Mediator {
public:
    static constexpr auto NAME = "QuestTrackingMediator";

    QuestTrackingMediator();

private:
    void track(const QString& action) const;
};
