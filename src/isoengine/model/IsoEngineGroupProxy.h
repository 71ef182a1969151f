#pragma once

#include "isoengine/model/IIsoEngineObjectProxy.h"
#include "isoengine/model/IsoEngineGridProxy.h"

/// The groups of objects that move as one. A group stands at the corner of its members and covers them all.
class IsoEngineGroupProxy : public Proxy, public IIsoEngineObjectProxy {
public:
    static constexpr auto NAME = "IsoEngineGroupProxy";
    using Group = Ref<IsoEngineItemInstanceGroupVO>;

    IsoEngineGroupProxy()
        : Proxy(NAME)
    {
    }

    Group getGroupById(const QString& id) const;
    const std::vector<Group>& getAllGroups() const { return m_groups; }

    void addObjectToGroup(const Ref<IsoEngineObjectVO>& object, const QString& groupId, bool autoCreate);
    /// While the news goes out, the object still names its group, but stands for itself.
    void removeObjectFromGroup(Ref<IsoEngineObjectVO> object, bool autoDestruct);
    /// Lets all members go, and forgets the group. Nothing happens to a group that isn't known.
    void dissolveGroup(const Group& group);

    bool isResponsibleFor(const Ref<IsoEngineObjectVO>& object) const override;
    /// Takes a group in, with members that belong to no other one. One of the same id is replaced.
    void addObject(const Ref<IsoEngineObjectVO>& group) override;
    /// Forgets a group; its members stay what they are.
    void removeObject(const Ref<IsoEngineObjectVO>& group, bool force) override;
    void addObjectToGrid(const Ref<IsoEngineObjectVO>& group) override;
    void removeObjectFromGrid(const Ref<IsoEngineObjectVO>& group, bool force) override;
    void clear() override;
    /// Each cell of its rectangle must take the members that would stand there.
    bool isPositionValid(const Ref<IsoEngineObjectVO>& group) override;

protected:
    void onRegister() override;

private:
    static void measure(IsoEngineItemInstanceGroupVO& group);

    Ref<IsoEngineCellProxy> m_cells;
    Ref<IsoEngineGridProxy> m_grid;
    std::vector<Group> m_groups;
};
