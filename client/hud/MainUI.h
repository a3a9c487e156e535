#pragma once

#include <memory>

#include "client/battle/control/HeroControlWidget.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/hud/targets/BossTargetHud.h"
#include "client/hud/targets/MainTargetHud.h"
#include "client/ui/windows/IMainUI.h"
#include "client/widgets/WarpFieldPopUp.h"
#include "engine/loop/FrameOrder.h"

namespace game {

class WindowManager;

// The interface around the windows. It steers the hero of the present battle.
class MainUI : public Component, public IMainUI, public IBattleUI {
public:
    Ref<SceneObject> hudTexts; // the texts that rise from units
    Ref<SceneObject> hud;      // names and bars over them
    Ref<SceneObject> balloons; // what they say
    Ref<HeroControlWidget> heroControlWidget;
    Ref<MainTargetHud> mainTargetHud;
    Ref<BossTargetHud> bossTargetHud;
    Ref<Label> loot;
    Ref<SceneObject> dieHelp;
    Ref<Button> Btn_Revive, Btn_Option;
    Ref<WarpFieldPopUp> warpField;

    void showOptionWindow();

    void onCreate() override;
    void onDestroy() override;
    int frameOrder() const override { return FrameOrder::mainUI; }
    void onFrame() override;

    // --- Of IMainUI ---
    void setFieldData(const FieldData&) override;
    void clear() override { clearWorld(); }
    SceneObject* hudTextRoot() override { return hudTexts; }
    bool isClearing() const override { return false; }
    void openMainMenu() override {}
    void enableUICamera(bool enable) override;
    bool OnBackButton() override;
    void addExp(int64_t gainExp, float expRate) override;
    void addPoint(RewardType type, int64_t amount) override;
    void refreshHero() override { heroControlWidget->refresh(); }
    void invalidateHero() override;

    // --- Of IBattleUI ---
    void setWorld(WorldProxy& worldProxy, BattleSimulation& simulation, bool testMode) override;
    void setHero(Monster& monster) override;
    void clearWorld() override;
    SkillUseHandler* skillUseHandler() override { return skillUseHandler_.get(); }
    HeroController* heroController() override { return heroController_.get(); }
    SceneObject* hudRoot() override { return hud; }
    SceneObject* chatBaloonRoot() override { return balloons; }
    void setHUD(bool active) override;
    bool holdsHero() const override;
    WarpFieldPopUp* warpFieldPopUp() override { return warpField; }
    void dismount() override { heroControlWidget->rideVehicle(false); }
    void toggleAutoBattle() override { heroControlWidget->toggleAutoBattle(); }
    void showHarvest(float seconds, Entity& target, int32_t questId, int32_t taskIdx) override {
        heroControlWidget->showHarvest(seconds, target, questId, taskIdx);
    }
    void showHarvest(float seconds, const std::string& message) override;
    void endHarvest(Entity* target, bool finished) override;
    void showHarvestResult(bool success, const RewardInfo* reward) override;
    void finishedQuest() override;
    void onMoveStarted() override { heroControlWidget->clearTargetingEffs(); }
    void onBattleEnd(bool, bool) override { heroControlWidget->clearTargetingEffs(); }
    void onSkillExecuted(Skill& skill, const SkillTarget& target) override {
        heroControlWidget->onSkillExecuted(skill, target);
    }
    void onSkillCanceled(Skill& skill) override { heroControlWidget->onSkillCanceled(skill); }
    void stopMove() override { heroControlWidget->stopMove(); }
    void onHeroTakeDamage(Monster* attacker) override { heroControlWidget->onHeroTakeDamage(attacker); }
    void onHeroDied() override { heroControlWidget->onHeroDied(); }
    void setMainTarget(Monster* target) override;
    void setMainTarget(LobbyNpc& npc) override { mainTargetHud->Set(&npc); }
    void setBossTarget(Monster& boss) override { bossTargetHud->Set(&boss); }
    void moveToNpc(ClientProxy& proxy) override { heroControlWidget->moveToNpc(proxy); }
    void OnOperateByWorldevent(ClientProxy& proxy) override {
        heroControlWidget->OnOperateByWorldevent(proxy);
    }
    void showDieHelp(bool show) override { dieHelp->setActive(show); }
    bool isDieHelpShown() const override { return dieHelp->activeSelf(); }
    COMPONENT

private:
    void findNextWork();
    void showLoot(const std::string& text);

    Ref<WindowManager> windows_; // unless the scene has one
    Ref<WorldProxy> worldProxy_;
    std::unique_ptr<SkillUseHandler> skillUseHandler_;
    std::unique_ptr<HeroController> heroController_; // goes first
    float lootTime_ = 0;                             // seconds for which it is still shown
};

} // namespace game
