#pragma once

#include "engine/scene/Model.h"

namespace game {

// Puts a model below its object: in templates a hero, a tree, the sword in his hand. One that is set later is
// there from the next frame on, in place of an earlier one.
class Figure : public Component {
public:
    Ref<Model> model;
    std::string bone;      // of the figure above it, where it hangs; empty for its own place
    std::string clip;      // that it plays over and over; empty for none
    Ref<SceneObject> made; // what it has put there; a copy brings it along

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void show();

    Ref<Model> shown_;
};

} // namespace game
