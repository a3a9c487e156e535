#pragma once

#include <vector>

#include "core/settings/BuildStage.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/Button.h"

namespace game {

// The terms of use and the privacy policy, behind a button of the title screen.
class PoliciesPopups : public Component {
public:
    std::vector<BuildStage> ApplyBuildStages; // the editions that have it
    Ref<SceneObject> popupObj;                // holds the two links
    Ref<Button> Btn_Policies, Btn_Eulas, Btn_Private;

    void OnPolicies() { showPopup(!popupObj->activeSelf()); }
    void OnEulas();
    void OnPrivate();
    void showPopup(bool show) { popupObj->setActive(show); }

    void onCreate() override;
    COMPONENT

private:
    Routine judgeRefresh();
};

} // namespace game
