#pragma once

#include "core/generic/Event.h"
#include "engine/ui/Control.h"

namespace game {

// A switch that each click turns.
class Toggle : public Control, public IPointerClick {
public:
    Ref<SceneObject> mark; // shown while it is on
    Event<bool> changed;   // by the player

    bool isOn() const { return kept_.on; }
    void setOn(bool on) { setQuietly(on); }
    void setQuietly(bool on);
    void setLoudly(bool on); // with the event, when it changes

    void onCreate() override { setQuietly(isOn()); }
    void onPointerClick(PointerEvent&) override;
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        bool on = false;
        void authored(Authored& fields);
    } kept_;
};

} // namespace game
