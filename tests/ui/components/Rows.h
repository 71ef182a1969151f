/*
 * Gives list tests their material: a renderer that paints a plain rectangle from its origin and
 * counts the calls to render without looking at the item, and a list of ints from 0 on, so that
 * numbers(3) holds 0, 1 and 2.
 */
#pragma once

#include "runtime/core/List.h"
#include "runtime/display/Sprite.h"
#include "runtime/time/Clock.h"
#include "support/OnStage.h"
#include "ui/components/AbstractRenderer.h"

/// A box of any size that shows an item, and keeps count of it.
struct Row : AbstractRenderer {
    explicit Row(double width = 100, double height = 50)
        : AbstractRenderer(box(width, height))
    {
    }
    static Ref<Sprite> box(double width, double height)
    {
        const auto sprite = make<Sprite>();
        sprite->canvas().fill(0).rectangle({ 0, 0, width, height });
        return sprite;
    }
    void render(const Value&) override { ++rendered; }
    int rendered = 0;
};

inline Value numbers(int count)
{
    const auto list = make<List<>>();
    for (int i = 0; i < count; ++i)
        list->add(i);
    return list;
}
