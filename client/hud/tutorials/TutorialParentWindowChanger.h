#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "engine/objects/SceneObject.h"

namespace game {

GAME_ENUM(TutorialWindowType, Input, MainMenuWindow, CharacterWindow, ItemStrengthenWindow, VehicleWindow,
          PetWindow, SkillWindow)

// On a page of a tutorial: it goes on over that window.
class TutorialParentWindowChanger : public Component {
public:
    TutorialWindowType windowType = TutorialWindowType::Input;
    std::string windowName; // the class, for Input

    void ParentChange() const; // nothing when the window is not there
    COMPONENT
};

} // namespace game
