#pragma once

#include "modules/admin/view/ui/CheatUi.h"
#include "runtime/mvc/Mediator.h"

/// Stands between the console's screen and its model. The screen keeps what it shows while it is closed.
class CheatMediator : public Mediator {
public:
    static constexpr auto NAME = "CheatMediator";

    CheatMediator(const Ref<Clip>& console, const CheatItemRenderer::Mark& editMark);

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void showContent(const Ref<List<>>& content);
    void confirmMessage();

    const CheatItemRenderer::Mark m_editMark;
    Ref<CheatUi> m_ui;
};
