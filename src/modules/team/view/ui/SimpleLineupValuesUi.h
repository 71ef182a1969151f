#pragma once

#include "common/utils/number/Counter.h"
#include "modules/team/utils/LineupValuesConverter.h"
#include "runtime/clip/Clip.h"

/// Shows the strengths of one team, counting, in a clip that belongs to another view.
///
/// The clip has the texts `Offense`, `Defense`, `Midfield` and `Strength`, each with the prefix before its
/// name. It may have the texts `Fans` and `FansLabel`, and the badge `FanBonus` with `labelFanBonus` and
/// `fanBonus`.
class SimpleLineupValuesUi : public Object {
public:
    SimpleLineupValuesUi(
        const Ref<Clip>& clip, const LineupValuesConverter& converter, const QString& prefix = {});

    /// Without values all strengths are 0.
    void setLineupValues(const Ref<LineupValuesVo>& values, bool animated = true);
    void dispose();

private:
    Ref<Counter> makeCounter(const char* name);
    template <class T> Ref<T> optional(const char* name) const;
    void showFanBonus(bool shown) const;

    Ref<Clip> m_clip;
    const LineupValuesConverter m_converter;
    const QString m_prefix;
    const Ref<Counter> m_offense, m_defense, m_midfield, m_strength;
};
