#pragma once

#include "runtime/core/Class.h"

#include <vector>

class GameItemInstanceVO;
class ResourceVO;

/// Something that keeps a resource busy for a while, such as a building being built. Times are server
/// milliseconds.
class ActivityVO : public Object {
public:
    Weak<GameItemInstanceVO> location; // where it happens; may be none
    Weak<ResourceVO> resource;
    QString type;
    double startTime = 0;
    double endTime = 0;
};

/// Something that runs a limited number of activities at once, such as a construction firm.
class ResourceVO : public Object {
public:
    std::vector<Ref<ActivityVO>> activities;
    Weak<Object> target; // an item on the grid, or a footballer
    int maxActivities = 0;
    QString type; // one of `ResourceDefines`; none for footballers
};
