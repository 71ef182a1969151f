#pragma once

#include <QString>

/// Names for placed items that the backend doesn't know yet.
namespace IsoEngineGUIDGenerator {

/// A new one, such as "A9993E36-4706-816A-BA3E-25717850C26C".
QString create();

} // namespace IsoEngineGUIDGenerator
