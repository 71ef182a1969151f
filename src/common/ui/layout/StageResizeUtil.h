#pragma once

#include "runtime/display/Stage.h"

/// Calls a layout with the stage's size when a node comes onto the stage, and then whenever the stage's size
/// or what stands below the node changes. It works as long as somebody keeps it.
class StageResizeUtil : public Object {
public:
    using Layout = Callback<double, double>;

    StageResizeUtil(const Ref<Node>& displayObject, const Layout& layout);

private:
    void begin();
    void end();
    void callLayout();

    Weak<Node> m_displayObject;
    Layout m_layout;
    bool m_isLayingOut = false;
};
