#include "runtime/core/Random.h"

#include <QRandomGenerator>

namespace {

QRandomGenerator& generator()
{
    static QRandomGenerator generator = QRandomGenerator::securelySeeded();
    return generator;
}

} // namespace

double randomNumber() { return generator().generateDouble(); }
void seedRandom(uint32_t seed) { generator().seed(seed); }
