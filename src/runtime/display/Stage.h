#pragma once

#include "runtime/display/Container.h"

/// The root of a tree, as large as the window, in device pixels.
class Stage : public Container {
public:
    static constexpr auto RESIZE = "resize";

    double stageWidth() const { return m_size.width(); }
    double stageHeight() const { return m_size.height(); }
    void resize(QSizeF size);

    Ref<Stage> stage() const override { return Ref<Stage>(const_cast<Stage*>(this)); }

private:
    QSizeF m_size;
};
