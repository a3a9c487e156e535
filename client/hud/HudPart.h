#pragma once

#include <string>

#include "engine/objects/SceneObject.h"

namespace game {

// A part of the interface with a template and a class of its own. Its owner only declares it, so whoever
// builds one changes nothing there, and only who uses it includes its header:
//
//     class PopUps : public Component {
//     public:
//         HudPart<RewardPopUp> reward{this, "Ui/PopUps/RewardPopUp"};
//     };
//     ui.popups->reward->Show(info); // made when it is first used
//     if (ui.popups->reward.isActive()) ...
class HudPartBase {
public:
    // Below the object of its owner.
    HudPartBase(const Component* owner, const char* path) : owner_(owner), path_(path) {}

    SceneObject* object() const { return made_; } // none before it is made
    // Made when it is first asked for, as what it is derived from: for those who do not know its class.
    template <class Base>
    Base* as() {
        SceneObject* const made = get();
        return made ? made->get<Base>() : nullptr;
    }
    bool isActive() const { return made_ && made_->activeSelf(); } // shown itself, whatever is above it
    void Close(); // at once, also a popup that comes in the next frame; nothing when it is not shown
    // Makes it, as its template has it. For parts that are always to be seen.
    void bring();

protected:
    SceneObject* get(); // made hidden; none, and a line in the log, without a template

private:
    const Component* owner_;
    const char* path_;
    Ref<SceneObject> made_;
};

template <class T>
class HudPart : public HudPartBase {
public:
    using HudPartBase::HudPartBase;

    T* get() {
        SceneObject* const made = HudPartBase::get();
        return made ? made->get<T>() : nullptr;
    }
    T* made() const { // or none
        SceneObject* const made = object();
        return made ? made->get<T>() : nullptr;
    }
    // Throws when there is no template.
    Ref<T> operator->() { return get(); }
};

} // namespace game
