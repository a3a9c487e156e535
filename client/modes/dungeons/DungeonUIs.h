#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/ui/text/TextWithBg.h"
#include "client/widgets/popups/PopUpBase.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

// What each kind of dungeon shows. Those that quests lead to are in QuestDungeonUIs.h.

class NormalDungeonUI : public DungeonUI {
public:
    void OnExit() override { askToLeave(entrance(BattleType::NormalDungeon)); }
    COMPONENT
};

class DailyDungeonUI : public DungeonUI {
public:
    COMPONENT
};

class DatingDungeonUI : public DungeonUI {
public:
    COMPONENT
};

class ExpDungeonUI : public DungeonUI {
public:
    static constexpr float duration = 300; // seconds

    Ref<BattleTimer> timer;
    Ref<Label> tmp_areaLabel;

    void setArea(int32_t area, int32_t areaNum);

    void OnExit() override { askToLeave(entrance(BattleType::ExpDungeon)); }
    void onFrame() override;
    COMPONENT
};

class ChaosDungeonUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;

    void init(BattleSimulation& simulation) override;
    void onFrame() override;
    COMPONENT

private:
    int64_t durationInTick_ = 0;
};

class BossDungeonUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;
    Ref<SceneObject> watching; // a fallen hero's player watches somebody else
    Ref<TextWithBg> watchingName;

    void setAreaEnd() { timer->object()->setActive(false); }

    void init(BattleSimulation& simulation) override;
    void OnExit() override { askToLeave(entrance(BattleType::BossDungeon)); }
    void onWatchingChanged(Combatant* combatant) override;
    COMPONENT
};

class InfTowerUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;
    Ref<PopUpBase> enterEff, clearEff; // a stage begins, is won
    Ref<Label> tmp_enterStage, tmp_clearStage, tmp_curStage;
    Ref<SceneObject> watching;
    Ref<TextWithBg> tmp_watching;

    void SetStageAndLimitTime(float limitTime, int32_t stage); // seconds
    void ShowStageStartEff(int32_t stage);
    void ShowStageClearEff(int32_t stage);

    void init(BattleSimulation& simulation) override;
    void OnExit() override; // the server then tells the result
    void onWatchingChanged(Combatant* combatant) override;
    void onFrame() override;
    COMPONENT

private:
    float limitTime_ = 0;
};

class ResourceDungeonUI : public DungeonUI {
public:
    Ref<SceneObject> icon_miner, icon_gardener, icon_fishing; // whose job is done here

    void init(BattleSimulation& simulation) override;
    void OnExit() override { askToLeave(entrance(BattleType::ResourceDungeon)); }
    COMPONENT
};

// Open for a certain time. Then the player goes back to his own server.
class GlobalFieldUI : public DungeonUI {
public:
    Ref<BattleTimer> playTimer;
    Ref<DamageRankingByNationWidget> damageRankWidget; // once there is a ranking

    void init(BattleSimulation& simulation) override;
    void showRanking(const DamageRanks& ranks);
    void OnExit() override { askToLeave({}, "confirm_exit_globalfield"); }
    void onFrame() override;
    COMPONENT

private:
    bool isClosed_ = false; // and he is on his way
};

// The first lessons.
class TutorialDungeonUI : public DungeonUI {
public:
    Ref<SceneObject> dlg;
    Ref<Label> text;

    void SetTutorialText(const std::string& category, const std::string& id);
    void ClearTutorialText() { dlg->setActive(false); }
    COMPONENT
};

} // namespace game
