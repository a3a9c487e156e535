#pragma once

#include "client/app/log/HUDFPS.h"
#include "client/app/modules/ModuleBase.h"

namespace game {

class Console;

// What developers have in the running game: the console, the frame rate, and keys for battles.
class MiscModule : public ModuleBase<MiscModule> {
public:
    // Shows the frame rate, or no longer, also at the next starts.
    void ToggleFPS();

    Routine DoInit(TaskToken) override;
    void DoRelease() override;
    void OnBattleStageInit(const FieldData&) override;
    void OnBattleStageRelease(SceneType, const FieldData*) override;
    void OnLogOut() override;
    void onEnable() override;

private:
    void showFPS();

    Ref<Console> console_;
    Ref<HUDFPS> hud_;
};

} // namespace game
