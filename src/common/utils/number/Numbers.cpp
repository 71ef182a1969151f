/*
 * Derives repeatable numbers from a text's bits, and sums or averages collections. For each range
 * getNumbersFromString works out the bits it needs, has BitReader load them and scales them onto
 * the range. The reader keeps its position, so a number also depends on the ranges before it.
 */
#include "common/utils/number/Numbers.h"

#include "utils/list/Lists.h"

namespace {

/// The bits of a text's bytes, read round and round.
class BitReader {
public:
    explicit BitReader(const QByteArray& bytes)
        : m_bytes(bytes)
    {
        m_bytes.removeIf([](char byte) { return byte == 0; });
    }

    void need(int bits)
    {
        while (m_count < bits) {
            // New bytes come in at the low end, where peek reads; the top byte is cut off first to
            // make room. An empty text brings in zeros, and each number is then its range's
            // minimum.
            m_buffer = int32_t(uint32_t(m_buffer & 0xFFFFFF) << 8);
            if (!m_bytes.isEmpty())
                m_buffer = int32_t(uint32_t(m_buffer) + uint8_t(m_bytes[m_next++ % m_bytes.size()]));
            m_count += 8;
        }
    }
    int32_t peek(uint32_t mask) const { return int32_t(uint32_t(m_buffer) & mask); }
    void drop(int bits)
    {
        m_buffer >>= bits;
        m_count -= bits;
    }

private:
    QByteArray m_bytes;
    int32_t m_buffer = 0;
    int m_count = 0;
    qsizetype m_next = 0;
};

} // namespace

std::vector<double> getNumbersFromString(const QString& text, const std::vector<NumberRange>& ranges)
{
    BitReader reader(text.toUtf8());
    std::vector<double> numbers;
    for (const auto& [minimum, maximum, decimals] : ranges) {
        const double span = std::abs(double(maximum) - minimum);
        // For 0 to 100 without decimals, 7 bits are the first to reach 100 (128) and the mask is
        // 255; the text "A" (65) gives 65 / 255 * 100 = 25.49, cut to 25.
        int bits = 0;
        while (std::ldexp(1, bits) < span * (10 * decimals + 1))
            ++bits;
        const uint32_t mask = (2u << bits) - 1; // one bit more than was asked for
        reader.need(bits);
        const double number = minimum + double(reader.peek(mask)) / mask * span;
        numbers.push_back(decimals == 0 ? std::trunc(number) : number);
        reader.drop(bits);
    }
    return numbers;
}

double sumValues(const Value& collection, const QString& property)
{
    double sum = 0;
    if (const auto values = toArray(collection))
        for (const Value& value : *values)
            sum += plainNumber(property.isEmpty() ? value : readMember(value, property));
    return sum;
}

double averageValues(const Value& collection, const QString& property)
{
    // What toArray can't turn into a list has the sum 0 but the average NaN.
    const auto values = toArray(collection);
    return values && !values->isEmpty() ? sumValues(collection, property) / values->size() : NAN;
}
