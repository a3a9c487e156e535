#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/widgets/touches/ScreenEffectUI.h"

namespace game {

// Shows an effect wherever the player touches the screen, in every scene.
class ScreenEffectMgr : public ModuleBase<ScreenEffectMgr> {
public:
    void turnOnOff(bool onOff) { activateIt = onOff; }

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override;
    void onFrame() override;

private:
    Ref<ScreenEffectUI> controlUI;
    bool activateIt = true;
};

} // namespace game
