#pragma once

#include "common/communicator2/Requests.h"
#include "common/gamedata/model/vo/RewardVo.h"
#include "runtime/mvc/Proxy.h"

/// A level, and what reaching it takes and pays.
class LevelVO : public Object {
public:
    FIELDS_OF(LevelVO)
    FIELD(int, level) = 0;
    FIELD(double, requiredPoints) = 0;
    FIELD(Ref<RewardVo>, reward); // of some
    FIELD(QString, overlayImageUrl);
    FIELD(QString, typeLabel);

    static void describe(Description& d);
};

/// The levels of one kind of points, such as experience.
class BalancingProxy : public Proxy {
public:
    using Levels = std::vector<Ref<LevelVO>>;

    /// The key names the table in the backend's answer.
    BalancingProxy(const QString& name, const QString& key);

    void setBalancing(const Value& tables);

    /// From 0 to below 1; 0 on the last level too.
    double getLevelProgress(int points) const;
    int getPointsToNextLevel(int points) const;
    /// 0 below the first level, and from the last one on.
    int getLevel(int points) const;
    /// None if there is none.
    Ref<LevelVO> getLevelVoByLevel(int level) const;
    const Levels& getAllLevels() const { return m_levels; }

private:
    /// The first level that the points don't reach.
    Levels::const_iterator next(int points) const;

    const QString m_key;
    Levels m_levels; // in order
};

/// Loads all tables of levels at once.
class MetaBalancingProxy : public Proxy {
public:
    static constexpr auto NAME = "MetaBalancingProxy";

    MetaBalancingProxy();

    /// Registers the table; it gets its levels when they come.
    void addBalancing(const Ref<BalancingProxy>& table);
    void loadBalancing();

private:
    void setBalancing(const Ref<ResponseVo>& response);

    std::vector<Ref<BalancingProxy>> m_tables;
};
