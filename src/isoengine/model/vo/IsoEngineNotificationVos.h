#pragma once

#include "isoengine/model/IPositionValidator.h"
#include "runtime/display/Node.h"

class PlacingOptionsVo;

/// Asks for an object to be placed, moved, added or removed, and tells that it was.
class IsoEngineObjectNotificationVO : public Object {
public:
    Ref<IsoEngineObjectVO> object;
    Ref<PlacingOptionsVo> placingOptions; // the game's own, handed back as it came
    bool ignoreSound = false;
    bool placedBefore = false; // it comes back or was loaded: the scene isn't rendered for it
    bool godMode = false; // every position will do
    bool force = false; // adding: every position will do; removing: at once, whatever stands on it
    QPointF position; // where a drag step leads
    Ref<IPositionValidator> positionValidator;
    Ref<IPositionSnapper> positionSnapper;
};

/// Asks for a bigger successor of an item, and tells how it went.
class IsoEngineUpgradeItemInstanceNotificationVO : public Object {
public:
    Ref<IsoEngineItemInstanceVO> oldItemInstance;
    Ref<IsoEngineItemInstanceVO> newItemInstance; // takes the old one's position
    Ref<IPositionValidator> positionValidator;
    Value options;
    int withPremium = 0;
};

/// Asks for a change of a group.
class IsoEngineItemInstanceGroupNotificationVO : public Object {
public:
    Ref<IsoEngineItemInstanceGroupVO> group;
    QString groupId; // where the group itself isn't given
    Ref<IsoEngineObjectVO> object; // that joins or leaves
    bool autoCreate = false; // joining makes the group
    bool autoDestruct = false; // leaving as the last one ends the group
    bool placedBefore = false;
    bool forwardInfo = true;
    bool ignoreSound = false;
    QString infoMessage;
};

/// Asks for a grid.
class IsoEngineSpaceVO : public Object {
public:
    int gridWidth = 96; // cells
    int gridHeight = 96;
    std::optional<QPointF> gridOrigin; // the cell of position (0, 0); the middle if it isn't given
};

class IsoEngineHighlightNotificationVO : public Object {
public:
    Ref<IsoEngineObjectVO> highlightTarget;
    bool highlight = false;
    int highlightColor = 0; // unused
};

/// Asks for the camera to look at a position.
class IsoEngineMoveViewToPositionNotificationVO : public Object {
public:
    int column = 0;
    int row = 0;
    double duration = 1; // seconds; 0 is at once
    bool disableGridPanning = false; // unused
};

/// Asks for something to be shown on an item's sprite, or to be taken off it.
class IsoEngineCellContentNotificationVO : public Object {
public:
    Ref<Node> content;
    Ref<IsoEngineItemInstanceVO> itemInstance;
    Pt dimentions; // unused
};
