/*
 * Records the call stack when an error is made, but turns it into function names only when
 * `stackTrace` asks, so throwing doesn't pay for that.
 */
#include "runtime/core/Error.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <QStringList>

namespace {

QString readableName(const char* symbol)
{
    int status = 0;
    // Gives null for what isn't a mangled name, which is then shown as it is; otherwise the buffer
    // is ours to free.
    char* name = abi::__cxa_demangle(symbol, nullptr, nullptr, &status);
    const QString readable = QString::fromUtf8(name ? name : symbol);
    std::free(name);
    return readable;
}

} // namespace

Error::Error(const QString& message, int id)
    : m_message(message)
    , m_utf8(message.toUtf8())
    , m_id(id)
    , m_depth(backtrace(m_stack, MAX_DEPTH))
{
}

QString Error::stackTrace() const
{
    char** symbols = backtrace_symbols(m_stack, m_depth);
    if (!symbols)
        return {};
    QStringList lines;
    // Frame 0 is the constructor of `Error` itself.
    for (int i = 1; i < m_depth; ++i) { // "program(name+0x12) [0x34]"
        const QString line = QString::fromUtf8(symbols[i]);
        const QString name = readableName(line.section('(', 1).section('+', 0, 0).toUtf8().constData());
        lines << (name.isEmpty() ? line : name);
    }
    // One block holds the array and its strings.
    std::free(symbols);
    return lines.join('\n');
}

QString readableName(const std::type_info& type) { return readableName(type.name()); }
