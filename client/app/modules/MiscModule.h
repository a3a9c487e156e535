#pragma once

#include "client/app/log/HUDFPS.h"
#include "client/app/modules/ModuleBase.h"

namespace game {

// What developers see of the running game.
class MiscModule : public ModuleBase<MiscModule> {
public:
    // Shows the frame rate, or no longer, also at the next starts.
    void ToggleFPS();

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override;
    void OnBattleStageInit(const FieldData&) override;

private:
    void showFPS();

    Ref<HUDFPS> hud_;
};

} // namespace game
