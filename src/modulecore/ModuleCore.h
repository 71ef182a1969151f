#pragma once

#include "runtime/display/Container.h"
#include "runtime/mvc/Core.h"

namespace ModuleDefines {
constexpr auto CMD_INIT = "cmdInit";
constexpr auto CMD_STARTUP = "cmdStartup";
constexpr auto CMD_CLEANUP = "cmdCleanup";
} // namespace ModuleDefines

/// What the creator of a module can do with it.
class IModule {
public:
    virtual ~IModule() = default;
    virtual void initialize(const Value& config = {}) = 0;
    virtual void startup() = 0;
    /// Runs the module's cleanup. The `dispose` of the display tree is another one: it ends a module's node
    /// alone.
    void dispose() { cleanUp(); }

private:
    virtual void cleanUp() = 0;
};

/// The base of every feature module: a name, a core, and three commands that begin, start and end it.
///
/// All modules share the core "Main", so their names must differ. The startup command registers what the
/// module has.
class ModuleCore : public Container, public IModule {
public:
    explicit ModuleCore(const QString& name = {}, const QString& key = {});

    /// The name of one of the module's own commands: the stem, "@" and the module's name.
    QString prepareName(const QString& stem) const { return stem + "@" + name(); }

    void initialize(const Value& config = {}) override;
    void startup() override;
    using IModule::dispose;

    const Value& moduleConfig() const { return m_moduleConfig; }
    void setModuleConfig(const Value& config) { m_moduleConfig = config; }

protected:
    /// The classes of the three commands; none does nothing.
    virtual const Class* getPrepareCommand() const { return nullptr; }
    virtual const Class* getStartupCommand() const { return nullptr; }
    virtual const Class* getCleanupCommand() const { return nullptr; }

    const QString& key() const { return m_key; }

private:
    void cleanUp() override;
    void initFacade();

    QString m_key;
    Weak<Core> m_core; // which may hold the module in turn
    Value m_moduleConfig;
};
