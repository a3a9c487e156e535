#pragma once

#include "core/math/Vector3.h"
#include "engine/ui/Pointer.h"

namespace game {

class MinimapWidget;

// Lies over the minimap of a spectator: as long as he holds a finger there, his camera looks at that place.
class EventObserverMinimapButton : public Component, public IPointerDown, public IPointerUp {
public:
    Ref<MinimapWidget> minimapWidget;
    static Event<MinimapWidget&> held; // in each frame

    Vector3 GetMinimapLocalPos() const; // where the finger is; the middle without one

    void onPointerDown(PointerEvent& event) override { event_ = &event; }
    void onPointerUp(PointerEvent&) override { event_ = nullptr; }
    void onFrame() override;
    void onDisable() override { event_ = nullptr; }
    COMPONENT

private:
    const PointerEvent* event_ = nullptr; // null while nobody holds it
};

} // namespace game
