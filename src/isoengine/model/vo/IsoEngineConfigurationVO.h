#pragma once

#include "runtime/core/Object.h"

/// The engine's options.
class IsoEngineConfigurationVO : public Object {
public:
    int gridCellSize = 50; // iso pixels
    uint32_t gridSectorColor = 0x2C2C2C;
    double gridSectorAlpha = 0.3;
    uint32_t highlightColorMouseOver = 0xFFAC00;
    uint32_t highlightColorFreeCell = 0x00FF00;
    uint32_t highlightColorNotFreeCell = 0xFF0000;
    double ghostAlpha = 1;
    // The area that an item influences.
    uint32_t eventHorizonColor = 0x36C2F8;
    double eventHorizonAlpha = 0.3;
    double eventHorizonLineStrength = 3;
    double eventHorizonLineAlpha = 1;
    // To see what the engine does.
    bool debugShowGrid = false;
    bool debugShowGridOrigin = false;
    uint32_t debugGridFillColor = 0x006600;
    double debugGridFillAlpha = 1;
    uint32_t debugGridLineColor = 0x005500;
    double debugGridLineWeight = 0.5;
    bool debugShowSpritesWithBoundingBoxes = false;
};
