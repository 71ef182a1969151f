/*
 * Turns a module's lifecycle calls into commands: the first call fetches the core for the key and
 * registers three commands under names that carry the module's name, and each call then sends its
 * own command with the module as body.
 */
#include "modulecore/ModuleCore.h"

ModuleCore::ModuleCore(const QString& name, const QString& key)
{
    if (!name.isEmpty()) {
        try {
            setName(name);
        } catch (const Error&) {
            // A node that a clip made keeps the name that it has.
        }
    }
    // The name is read back from the node, since setName may have refused the new one: the key
    // then follows the name that was kept.
    m_key = key.isEmpty() ? "core:" + this->name() : key;
}

void ModuleCore::initFacade()
{
    if (m_core)
        return;
    m_core = Core::get(m_key);
    m_core->registerCommand(prepareName(ModuleDefines::CMD_INIT), getPrepareCommand());
    m_core->registerCommand(prepareName(ModuleDefines::CMD_STARTUP), getStartupCommand());
    m_core->registerCommand(prepareName(ModuleDefines::CMD_CLEANUP), getCleanupCommand());
}

void ModuleCore::initialize(const Value&)
{
    initFacade();
    m_core->send(prepareName(ModuleDefines::CMD_INIT), this);
}

void ModuleCore::startup()
{
    initFacade();
    m_core->send(prepareName(ModuleDefines::CMD_STARTUP), this);
}

void ModuleCore::cleanUp()
{
    initFacade();
    m_core->send(prepareName(ModuleDefines::CMD_CLEANUP), this);
}
