#pragma once

#include <string>
#include <vector>

#include "engine/objects/Scenes.h"

namespace game {

class BattleStage;

// Finds the stage of the wanted field in the scenes that are loading, and starts it. Several fields may share
// a map, and a field may have stages for certain editions. There is one selector, until it has done its work.
class BattleStageSelector : public Component {
public:
    inline static std::string fieldId; // the field that is wanted; empty once its stage is chosen

    static void init(); // whoever loads a battle's scene calls it
    static void stop(); // nobody looks for a stage until the next init
    static void StaticInit();
    // The battle's camera is that of the stage, else one at the top of the scene, else the common one. All
    // others at the top are switched off.
    static void SetMainCamera(const BattleStage* selected);

    // Looks for the stage once. None while the scenes are the same as the last time.
    BattleStage* GetBattleStage();

    void onStart() override;

private:
    Routine DoStart();
    Task<Ref<BattleStage>> WaitAndGetBattleStage();
    bool IsSceneChanged() const;
    void SetLastSceneList();

    inline static Ref<BattleStageSelector> inst_;
    std::vector<Ref<Scene>> lastScenes_; // those that were there at the last attempt
};

} // namespace game
