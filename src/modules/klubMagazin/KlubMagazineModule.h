#pragma once

#include "modulecore/ModuleCore.h"

/// The club magazine: the league and the news.
class KlubMagazineModule : public ModuleCore {
public:
    static constexpr auto NAME = "KlubMagazine";
    explicit KlubMagazineModule(const QString& key)
        : ModuleCore(NAME, key)
    {
    }

protected:
    const Class* getStartupCommand() const override;
};
