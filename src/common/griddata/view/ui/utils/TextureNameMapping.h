#pragma once

#include <QString>

/// The word that stands for a state in the names of pictures. Most states look like a finished building.
namespace TextureNameMapping {

constexpr auto FALLBACK_NAME = "Pending";

inline QString getName(const QString& state)
{
    return state == "Building" || state == "Suffering" ? state : FALLBACK_NAME;
}

} // namespace TextureNameMapping
