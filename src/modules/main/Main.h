#pragma once

#include "modulecore/ModuleCore.h"

class VelmoraApp;

/// The module that starts and holds all others.
class Main : public ModuleCore {
public:
    static constexpr auto NAME = "Main"; // and the key of the core that all modules share

    Main(const QString& name, const QString& key, const Ref<VelmoraApp>& application);
    ~Main() override;

    Ref<VelmoraApp> application() const;

protected:
    const Class* getStartupCommand() const override;
    const Class* getCleanupCommand() const override;

private:
    const Weak<VelmoraApp> m_application;
};
