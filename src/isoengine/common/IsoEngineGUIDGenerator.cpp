/*
 * Hashes time, device, a random number and a running counter into one id, and parts it with
 * dashes.
 */
#include "isoengine/common/IsoEngineGUIDGenerator.h"

#include "runtime/data/Digest.h"
#include "runtime/device/Device.h"
#include "runtime/time/Clock.h"

#include <QRandomGenerator>

QString IsoEngineGUIDGenerator::create()
{
    static double counter = 0; // tells ids of the same moment apart
    const double chance = QRandomGenerator::global()->generateDouble() * std::numeric_limits<double>::max();
    const QString source = QString::number(Clock::get().wallTime(), 'f', 0) + Device::get().description()
        + QString::number(chance) + QString::number(counter++, 'f', 0);
    QString id = sha1(source.toLatin1()).toUpper().left(32);
    // From the back, so that a dash doesn't shift the places still to come: 32 characters become
    // groups of 8, 4, 4, 4 and 12.
    for (int place : { 20, 16, 12, 8 })
        id.insert(place, '-');
    return id;
}
