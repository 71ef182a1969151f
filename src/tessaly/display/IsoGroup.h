#pragma once

#include "tessaly/display/ISceneRenderer.h"
#include "tessaly/display/IsoDisplayObject.h"

/// Objects that stand and move as one. Their places count from that of the group.
class IsoGroup : public virtual IsoDisplayObject {
public:
    IsoGroup();

    /// Brings the objects into order when something has changed among them.
    Ref<ISceneRenderer> renderer;

    /// Without a size of its own a group is as large as what it holds. A size that is no number takes it
    /// away.
    void setWidth(double width) override;
    void setLength(double length) override;
    void setHeight(double height) override;
    IBounds isoBounds() const override;

    void addChildAt(const Ref<iso::Node>& child, int index) override;

protected:
    void renderLogic(bool recursive) override;
    void childInvalidated() override;

private:
    bool takesSize(double size);

    bool m_hasOwnSize = false;
    bool m_unsorted = false;
};
