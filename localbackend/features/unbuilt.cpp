#include "features.h"

using namespace localbackend;

/// What the game asks for at its start and no feature answers yet: there is none of it. A path leaves this
/// list when its feature is built.
Feature localbackend::unbuilt()
{
    Feature feature;
    for (const char* path : {
             "game/GetQuests",
             "user/GetQuestTaskInstances",
         })
        feature.endpoints[path] = [](Call&) { return Json::array(); };
    return feature;
}
