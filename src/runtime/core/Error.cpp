#include "runtime/core/Error.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <QStringList>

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
    for (int i = 1; i < m_depth; ++i)
        lines << QString::fromUtf8(symbols[i]);
    std::free(symbols);
    return lines.join('\n');
}

QString readableName(const std::type_info& type)
{
    int status = 0;
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    const QString readable = QString::fromUtf8(name ? name : type.name());
    std::free(name);
    return readable;
}
