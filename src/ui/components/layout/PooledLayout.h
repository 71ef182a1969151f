#pragma once

#include "ui/components/IListLayout.h"

/// A layout that remembers the pool that it placed last.
class PooledLayout : public IListLayout {
public:
    void render(const Renderers& pool, int count = -1) override
    {
        m_elements = pool;
        m_numElements = count < 0 ? int(pool.size()) : std::min(count, int(pool.size()));
        place();
    }

protected:
    virtual void place() = 0;

    Node& nodeAt(int index) const { return *m_elements[index]->displayObject(); }

    Renderers m_elements;
    int m_numElements = 0; // of the pool's first that show an item
};
