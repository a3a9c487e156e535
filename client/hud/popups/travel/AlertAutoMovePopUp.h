#pragma once

#include <cstdint>
#include <string>

#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class HeroController;

// How far the hero still has to go by himself. To another field the player may send him at once.
class AlertAutoMovePopUp : public PopUpBase {
public:
    Ref<SceneObject> root; // what is seen
    Ref<SceneObject> bar;  // behind it, while there is something to say of the way
    Ref<Button> Btn_warpToField;
    Ref<Label> tmp_warpToFieldCost, tmp_remainDist;
    float showDelay = 1; // seconds: short ways are not worth it

    void Show(HeroController* heroController); // he begins something

    void DoClose() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void showWarpToFieldBtn(const std::string& fieldId);
    void warp();

    Ref<HeroController> heroController_;
    std::string warpToFieldId_;
    int32_t cost_ = 0;
    float elapsed_ = 0; // seconds for which it has been there
};

} // namespace game
