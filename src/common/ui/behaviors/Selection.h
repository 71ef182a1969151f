#pragma once

#include "ui/components/behaviors/Selection.h"

using ui::HighlightBehavior;
using ui::SelectionBehavior;
using ui::SelectionSignalBehavior;

/// Keeps what the player has chosen by a click or with a finger.
class ChoiceSelectionBehavior : public ui::ChoiceSelectionBehavior {
public:
    explicit ChoiceSelectionBehavior(bool multi = false, bool preview = false, bool forceSelection = false)
        : ui::ChoiceSelectionBehavior(multi ? MULTI_SELECT : SINGLE_SELECT, preview, forceSelection,
            { PointerEvent::CLICK, PointerEvent::TOUCH_END })
    {
    }
    explicit ChoiceSelectionBehavior(const char* mode, ...) = delete; // which would pass for "multi"

protected:
    void onSelect(const Ref<IRenderer>& renderer, Event& event) override
    {
        // A finger's tap comes as the end of a touch, then as a click.
        const auto* pointer = dynamic_cast<const PointerEvent*>(&event);
        if (pointer && pointer->tap != 0 && std::exchange(m_lastTap, pointer->tap) == pointer->tap)
            return;
        ui::ChoiceSelectionBehavior::onSelect(renderer, event);
    }

private:
    uint64_t m_lastTap = 0;
};
