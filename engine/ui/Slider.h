#pragma once

#include "core/generic/Event.h"
#include "engine/ui/Control.h"
#include "engine/ui/Rect.h"

namespace game {

// A number between two others, as a bar that a player may move.
class Slider : public Control, public IPointerDown, public IPointerDrag {
public:
    bool wholeNumbers = false;
    Ref<Rect> fill, handle; // in their parents, which are as long as the way; each may be absent
    Event<float> changed;   // whoever changed it

    float minimum() const { return kept_.minimum; }
    float maximum() const { return kept_.maximum; }
    // The value stays within it.
    void setRange(float minimum, float maximum);

    float value() const { return kept_.value; }
    float share() const; // of the way, 0 to 1
    void setValue(float value) { setLoudly(value); }
    void setLoudly(float value); // with the event, when it changes
    void setQuietly(float value);

    void onCreate() override { setQuietly(value()); }
    void onPointerDown(PointerEvent& event) override { follow(event); }
    void onDrag(PointerEvent& event) override { follow(event); }
    float dragDistance() const override { return 0; }
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        float minimum = 0, maximum = 1, value = 0;
        void authored(Authored& fields);
    };
    void follow(const PointerEvent& event);

    Kept kept_;
};

} // namespace game
