#pragma once

#include "common/griddata/model/vo/GameItemInstanceVO.h"
#include "runtime/mvc/Proxy.h"

/// Knows which icon over an item tells what it produces. None is a null text.
class StateIconProxy : public Proxy {
public:
    static constexpr auto NAME = "StateIconProxy";

    StateIconProxy()
        : Proxy(NAME)
    {
    }

    QString getMetaIconByItemInstance(const Ref<GameItemInstanceVO>& instance) const;
    /// A state without a reward has the icon of the one that it leads to.
    QString getMetaIconByState(const Ref<StateVo>& state) const;
};
