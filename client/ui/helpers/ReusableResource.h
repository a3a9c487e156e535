#pragma once

#include <memory>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// Puts an object that is used again back in its first shape, with all below it.
class ReusableResource : public Component {
public:
    // Something that is remembered.
    class State {
    public:
        virtual ~State() = default;
        virtual void Save() {}
        virtual void Restore() {}
    };
    class TransformState;

    std::vector<std::unique_ptr<State>> states;

    void SaveInitialState();
    void RestoreInitialState();
    COMPONENT
};

// The place of one object below its parent. One that is gone is passed over.
class ReusableResource::TransformState : public State {
public:
    explicit TransformState(SceneObject* target) : target_(target) { Save(); }
    void Save() override;
    void Restore() override;

private:
    Ref<SceneObject> target_;
    Vector3 localPosition_, localScale_;
    Quaternion localRotation_;
};

} // namespace game
