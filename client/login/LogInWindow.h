#pragma once

#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/objects/Component.h"
#include "engine/ui/Label.h"

namespace game {

// The title screen, behind everything that a player does before a character is chosen.
class LogInWindow : public Component {
public:
    inline static Ref<LogInWindow> instance; // none while no title is shown

    Ref<Label> tmp_msg;                   // what goes on: whoever connects writes here
    std::vector<SoundPath> bgms, bgms_19; // music, the second for editions for adults
    ResourcePath loginAnimationTemplate{"LoginAnimation/Title/Title"};
    ResourcePath loginTemplate19{"LoginAnimation/Title/Title"}; // for editions for adults
    Ref<SceneObject> loginAnimationPivot;                       // where that belongs
    ResourcePath logoTemplate;
    Ref<SceneObject> logoParents; // where the logo belongs

    void Show();
    void Hide() { object()->setActive(false); }

    void onCreate() override { instance = this; }
    COMPONENT

private:
    void playMusic() const;
    void showLogo() const;
};

} // namespace game
