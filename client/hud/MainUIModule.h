#pragma once

#include "client/app/modules/ModuleBase.h"

namespace game {

// Brings the interface of the game with the first character, and takes it away when the player leaves for the
// login or the characters.
class MainUIModule : public ModuleBase<MainUIModule> {
public:
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override;
    void OnLogIn(TeamInfo& teamInfo) override;
    void OnBattleStageInit(const FieldData& fieldData) override;
    void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) override;
    void onFrame() override;

private:
    void CreateMainUI();

    Ref<SceneObject> mainUI_;
};

} // namespace game
