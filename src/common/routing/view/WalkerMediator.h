#pragma once

#include "runtime/mvc/Mediator.h"
#include "runtime/time/Timer.h"

class WalkerUi;
class WalkerVO;

/// Shows the walkers on the roads, and sees to it that there are as many as there should be.
class WalkerMediator : public Mediator {
public:
    static constexpr auto NAME = "WalkerMediator";

    WalkerMediator();

protected:
    void onRegister() override;
    void onRemove() override;

private:
    void add(const Ref<WalkerVO>& walker);
    void move(const Ref<WalkerVO>& walker);
    void remove(const Ref<WalkerVO>& walker);
    void crossed(const Ref<WalkerUi>& view);
    void update();
    void respawn();
    void adjustPopulation();
    Ref<WalkerUi> viewOf(const Ref<WalkerVO>& walker) const;

    std::vector<Ref<WalkerUi>> m_views;
    const Ref<Timer> m_respawnTimer = make<Timer>(1000);
};
