#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"

class Notifier;

/// Why an item can't be built now: all construction sites are taken.
class BusySite {
public:
    BusySite(const Notifier& asker, const GameItemVO& item);

    QString message() const;

    /// What the provider of the sites, such as the club house, can become to build more at once. None if it
    /// can't grow, or if it or what it builds isn't known.
    const Ref<GameItemVO>& upgrade() const { return m_upgrade; }
    const Ref<GameItemInstanceVO>& provider() const { return m_provider; }
    QString upgradeQuestion() const;

private:
    Ref<GameItemInstanceVO> m_provider;
    Ref<GameItemInstanceVO> m_building;
    Ref<GameItemVO> m_upgrade;
};
