#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/hud/guides/GameGuideRules.h"

namespace game {

class GameGuidePopUp;

// Explains each feature when the player first meets it, once on each device. Whoever knows of such a moment
// reports it; while a guide is shown all others are let go:
//
//     GameGuideMgr::judge(GameGuideType::Party); // the window in which parties are made has opened
class GameGuideMgr : public ModuleBase<GameGuideMgr> {
public:
    bool DevMode = false; // what was read comes again: for developers

    // The player has yet to read it.
    bool checkGuidePassed(GameGuideType checkType) const;

    // --- Moments ---
    void judgeGameGuide_Quest(const QuestInfo* questInfo);
    void judgeGameGuide_Reward(const RewardInfo* reward);
    void judgeGameGuide_Field(const BattleParam* battleParam);
    void judgeGameGuide_PrevGuide(GameGuideType eType); // that was closed
    // A repeatable one does not count as read.
    void judgeGameGuide_EtcAction(GameGuideType eType, bool repeatable);
    static void judge(GameGuideType eType, bool repeatable = false) { // also without the module
        if (Instance) Instance->judgeGameGuide_EtcAction(eType, repeatable);
    }

    void processClose(GameGuideType type, bool repeatable); // the player has read it

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

private:
    static GameGuidePopUp* popUp(); // none outside the game
    // The first one that the player has yet to read and that meets the condition, unless one is shown.
    template <class Condition>
    void showGameGuide(const Condition& condition, bool repeatable = false);
    void loadGameGuideTypes();
    void saveGameGuideTypes() const;

    std::vector<GameGuideType> read_; // in that order
};

} // namespace game
