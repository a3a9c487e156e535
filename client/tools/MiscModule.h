#pragma once

#include "client/app/log/HUDFPS.h"
#include "client/app/modules/ModuleBase.h"

namespace game {

class Console;

// What developers see of the running game: the console, and the frame rate.
class MiscModule : public ModuleBase<MiscModule> {
public:
    // Shows the frame rate, or no longer, also at the next starts.
    void ToggleFPS();

    Routine DoInit(TaskToken) override;
    void DoRelease() override;
    void OnBattleStageInit(const FieldData&) override;

private:
    void showFPS();

    Ref<Console> console_;
    Ref<HUDFPS> hud_;
};

} // namespace game
