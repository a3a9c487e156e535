#pragma once

#include <functional>

#include "engine/ui/Pointer.h"

namespace game {

// Where icons are dropped, or placed by a tap.
class DropSlot : public Component, public IPointerEnter, public IPointerExit {
public:
    // The one that the pointer entered last. It stays that when the pointer leaves, so a drop beside it still
    // counts.
    inline static Ref<DropSlot> slotEntered;
    std::function<void(int32_t dataId)> callback;

    // Hands the data to the callback; it may be absent.
    void take(int32_t dataId);
    // Whether the next tap places something.
    bool IsPicked() const;
    // Places what was picked; false when nothing was.
    bool onTab();

    void onPointerEnter(PointerEvent&) override { slotEntered = this; }
    void onPointerExit(PointerEvent&) override {}
    void bare() override;
    COMPONENT
};

} // namespace game
