#pragma once

#include <array>
#include <string_view>

#include "core/math/Vector2.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A rectangle of the interface. The anchors are points of the parent's rectangle, from 0 to 1, those of a
// root points of the screen; y grows upwards. Size and place follow from the parent whenever they are asked
// for, so all may be set at any time.
//
// Its object stands at its pivot: points of the object, also the positions of its children, count from there.
class Rect final : public Component, private IPlacement {
    // What its size follows from.
    struct Kept {
        Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
        Vector2 sizeDelta{100, 100};
        void authored(Authored& fields);
    };
    Kept kept_;

public:
    const Vector2 &anchorMin = kept_.anchorMin, &anchorMax = kept_.anchorMax;
    const Vector2& sizeDelta = kept_.sizeDelta; // what it has more than the space between the anchors
    Vector2 pivot{0.5f, 0.5f};
    Vector2 anchoredPosition; // of the pivot, from the anchors
    float z = 0;

    void setAnchors(Vector2 min, Vector2 max) { set({min, max, sizeDelta}); }
    void setSizeDelta(Vector2 delta) { set({anchorMin, anchorMax, delta}); }

    static Rect& of(SceneObject& object); // every element has one

    Vector2 size() const;
    void setSize(Vector2 size) { setSizeDelta(sizeDelta + (size - this->size())); }
    // Its lower left and upper right corner as its object sees them.
    Vector2 low() const { return -(size() * pivot); }
    Vector2 high() const { return size() * (Vector2::one - pivot); }

    // --- On the screen ---
    Vector2 min() const { return object()->toWorld(low()); }
    Vector2 max() const { return object()->toWorld(high()); }
    // In the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> corners() const;
    Vector2 center() const { return object()->toWorld((low() + high()) * 0.5f); }
    bool contains(Vector2 point) const { return containsLocal(toLocal(point)); }
    // A point as its object sees it.
    Vector2 toLocal(Vector2 point) const { return object()->toLocal(point); }
    bool containsLocal(Vector2 point) const;

    // "left 24 right 24 top 16 height 40": one edge anchors, two stretch, none centres.
    void place(std::string_view edges);

    IPlacement* placement() override { return this; }
    COMPONENT

private:
    void set(const Kept& kept);
    struct Space {
        Vector2 low, size;
    };
    Space space() const; // in which the anchors lie, as the parent sees it
    Vector2 anchor() const;
    Vector3 localPosition() const override;
    void setLocalPosition(const Vector3& position) override;
};

} // namespace game
