#pragma once

#include "runtime/gpu/Image.h"
#include "runtime/gpu/Sprite.h"

/// A curtain of two halves, which come from the upper and lower edge and meet in the middle.
class GridLoaderUi : public Object {
public:
    GridLoaderUi();

    const Ref<gpu::Sprite>& displayObject() const { return m_curtain; }

    /// Closes it.
    void fadeIn();
    /// Opens it; the callback is called when it is open.
    void fadeOut(const Callback<>& opened);
    bool isOpening() const { return !m_closes; }
    void resize(double width, double height);
    void dispose();

private:
    void begin(bool closes, const Callback<>& arrived);
    void step();
    void place();

    const Ref<gpu::Sprite> m_curtain = make<gpu::Sprite>();
    const Ref<gpu::Image> m_top, m_bottom;
    QSizeF m_size;
    bool m_closes = true;
    double m_startTime = 0;
    double m_way = 0; // how far it is closed, up to 1
    Callback<> m_arrived;
};
