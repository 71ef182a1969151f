#include "runtime/locale/Catalogue.h"

#include <QtEndian>

namespace {

constexpr uint32_t MAGIC = 0x950412DE;

/// Reads a file's tables. Every place is checked before it is looked at.
class Reader {
public:
    explicit Reader(const QByteArray& mo)
        : m_bytes(mo)
    {
        if (m_bytes.size() < qsizetype(sizeof(MAGIC)))
            fail("the file ends too soon", 0);
        m_isBigEndian = qFromBigEndian<uint32_t>(m_bytes.constData()) == MAGIC;
        if (number(0) != MAGIC)
            fail("no message catalogue", 0);
        if (number(4) >> 16 > 1)
            fail("unknown version", 4);
    }

    uint32_t number(uint64_t place) const
    {
        const char* data = at(place, sizeof(uint32_t));
        return m_isBigEndian ? qFromBigEndian<uint32_t>(data) : qFromLittleEndian<uint32_t>(data);
    }

    /// The text that an entry of a table leads to; its first form, if it has several.
    QString text(uint64_t entry)
    {
        const uint32_t length = number(entry);
        m_textSize += length; // texts that overlap could fill the memory
        if (m_textSize > uint64_t(m_bytes.size()))
            fail("more text than the file holds", entry);
        const char* text = at(number(entry + 4), length);
        return QString::fromUtf8(text, qsizetype(strnlen(text, length)));
    }

private:
    const char* at(uint64_t place, uint64_t length) const
    {
        if (place + length > uint64_t(m_bytes.size()))
            fail("the file ends too soon", place);
        return m_bytes.constData() + place;
    }

    [[noreturn]] static void fail(const char* problem, uint64_t place)
    {
        throw FormatError(QString("message catalogue, byte %1: %2").arg(place).arg(problem));
    }

    const QByteArray m_bytes;
    bool m_isBigEndian = false;
    uint64_t m_textSize = 0;
};

} // namespace

Catalogue::Catalogue(const QByteArray& mo, const QString& locale)
    : m_locale(locale)
{
    constexpr uint64_t ENTRY_SIZE = 8;
    Reader reader(mo);
    const uint32_t count = reader.number(8);
    const uint64_t sources = reader.number(12);
    const uint64_t translations = reader.number(16);
    for (uint32_t i = 0; i < count; ++i) {
        const QString source = reader.text(sources + i * ENTRY_SIZE);
        const QString translation = reader.text(translations + i * ENTRY_SIZE);
        if (!source.isEmpty() && !translation.isEmpty()) // the empty one is the file's description
            m_texts.insert(source, translation);
    }
}
