#pragma once

#include <vector>

#include "core/settings/BuildStage.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Shows its object in some editions of the game only, or with controlDefault off in all others.
class UIActivator : public Component {
public:
    std::vector<BuildStage> targetOnStages; // none: it does nothing
    bool controlDefault = false;

    void onCreate() override;
    COMPONENT
};

} // namespace game
