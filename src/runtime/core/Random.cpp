/*
 * Draws from one generator, seeded at the first call and kept.
 */
#include "runtime/core/Random.h"

#include <QRandomGenerator>

double randomNumber()
{
    static QRandomGenerator generator = QRandomGenerator::securelySeeded();
    return generator.generateDouble();
}
