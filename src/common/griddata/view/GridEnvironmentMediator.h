#pragma once

#include "runtime/mvc/Mediator.h"

class GridEnvironmentUi;
class GridVO;

/// Lays the country around the grounds that are shown.
class GridEnvironmentMediator : public Mediator {
public:
    static constexpr auto NAME = "GridEnvironmentMediator";

    GridEnvironmentMediator();

protected:
    void onRemove() override;

private:
    void follow(const Ref<GridVO>& grid);
    void handOver();

    const Ref<GridEnvironmentUi> m_view;
};
