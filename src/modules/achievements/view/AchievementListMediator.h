#pragma once

#include "modules/achievements/view/AchievementListUi.h"
#include "runtime/mvc/Mediator.h"

/// Tells of a new achievement, and shows all. The dialog is kept, and the back key doesn't close it.
class AchievementListMediator : public Mediator {
public:
    static constexpr auto NAME = "AchievementListMediator";

    AchievementListMediator();

private:
    void show();
    void update();
    void praise(const Ref<AchievementInstanceVo>& instance);

    const Ref<AchievementListUi> m_view = make<AchievementListUi>();
};
