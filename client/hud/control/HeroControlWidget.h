#pragma once

#include <vector>

#include "client/battle/control/HeroController.h"
#include "client/hud/control/HeroSkillBtn.h"
#include "client/ui/drag/SingleJoystick.h"
#include "client/ui/tabs/TabMenu.h"
#include "core/generic/Event.h"
#include "engine/loop/FrameOrder.h"
#include "engine/ui/Button.h"

namespace game {

class AreaWindow;
class AutoFeedingWidget;
class ChaoMarkWidget;
class ClientProxy;
class CombatantStateHudWidget;
class Entity;
class ExpGainWidget;
class FieldData;
class HarvestWidget;
class HeroPortraitWidget;
class HPBarWidget;
class PickedPlayerHUD;
class RewardInfo;
class ShortcutItemWidget;
class Skill;
class SkillUseHandler;
class TargetSelectWidget;
class WorldProxy;
enum class RewardType : int32_t;
struct AutoFeedSetting;

// All by which the player steers his hero, and how that one is: stick and keys, skills, what he does by
// himself, his vehicle, his work.
class HeroControlWidget : public WidgetBase {
public:
    // --- From the template ---
    Ref<HPBarWidget> hpGauge;
    Ref<Slider> mpGauge, expGauge;
    Ref<Label> tmp_mp, tmp_exp, tmp_level;
    Ref<ExpGainWidget> expGain;
    Ref<TabMenu> vehicle, autoBattle, autoCollect, tabPK, skillPresetChange;
    Ref<SceneObject> vehicleDisabled;        // in place of the vehicle where nobody may ride
    Ref<SceneObject> peaceMode;              // nobody has attacked him lately
    Ref<Image> imgSkillPresetChangeDisabled; // how much of that wait is left
    Ref<HeroPortraitWidget> portrait;
    Ref<ChaoMarkWidget> chao;
    std::vector<Ref<HeroSkillBtn>> heroSkillBtns;
    Ref<ShortcutItemWidget> shortcutItemWidget;
    Ref<SingleJoystick> joystick; // below all that stands over units; without one it has its own
    Ref<HarvestWidget> harvest;
    Ref<CombatantStateHudWidget> stateHud;
    Ref<PickedPlayerHUD> pickHUD;
    Ref<Button> Btn_AutoTarget;
    Ref<AutoFeedingWidget> autoFeed; // who eats what he finds; may be absent

    Event<> groundTapped; // where nobody stands

    // Handler and controller stay until clear. Again when the server has described the hero anew.
    void init(Monster& monster, WorldProxy& worldProxy, SkillUseHandler& useHandler,
              HeroController& heroController);
    void clear();
    void refresh(); // the character has changed

    // Whom it steers, and where; none without a hero.
    uint64_t getMonsterUid() const;
    const FieldData* fieldData() const;
    SkillUseHandler* getUseHandler() const { return useHandler_; }
    HeroController* getHeroController() const { return heroController_; }
    // Whether the player needs all this now: he fights by hand, or against other players.
    bool isFighting() const;

    // --- What the player does ---
    Vector3 getPadDir() const; // on the ground, zero while he lets the hero alone
    bool useSkill(const HeroSkillBtn& btn, const SkillTargetInfo& target);
    void moveToNpc(ClientProxy& proxy); // he goes there and uses it
    // Auto play ends before.
    void moveTo(const std::string& fieldId, const Vector3& pos, float dist,
                std::function<void(bool completed)> onFinished);
    void OnOperateByWorldevent(ClientProxy& proxy);
    void rideVehicle(bool on); // unless he cannot move
    void AutoTargetEnemy();    // the nearest, at the second time the next one

    // --- What the hero does by himself. The clicks ask where ---
    void confirmAutoBattle();
    void toggleAutoBattle();
    void startAutoBattle(); // by itself: the player sees where for a second, and may change it
    void confirmAutoCollect();
    void toggleAutoCollect();
    void resetAutoBattle(); // he is in another field, or has died
    void resetAutoCollect();
    void filterAutoCollect(const HeroController::MonsterSpawns& chosen); // only near these points

    // --- What happens to the hero ---
    void addExp(int64_t exp, float rate); // shows it beside his gauge, as the next one
    void addPoint(RewardType type, int64_t amount);
    void stopMove();
    void onMoveStarted(); // hides the areas of his skills on the ground, as the next one
    void onBattleEnd();
    void onSkillExecuted(const Skill& skill, const SkillTarget& target);
    void onSkillCanceled(const Skill& skill);
    void onHeroTakeDamage(Monster* attacker);
    void onHeroDied();
    // He works for so many seconds, for a task of a quest or 0.
    void showHarvest(float harvestTime, const Entity& target, int32_t questId, int32_t taskIdx);
    void FinishedQuest();

    void DoInvalidate() override; // all but his skills
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    int frameOrder() const override { return FrameOrder::mainUI; }
    void onFrame() override;
    COMPONENT

private:
    using Action = HeroController::AutoActionType;

    void hearNews();
    void noteFight(const Monster* opponent);
    void begin(Monster& monster);
    void setInfo();
    void refreshSkillBtns();
    void updateExp();
    void OnBgClick();
    void targetFrom(const TargetSelectWidget& list);
    Routine operateAfterWalk(Ref<ClientProxy> proxy);

    void followMount(bool isRiding);
    void updateHpMp(const Monster& hero);
    void updatePeace(const Monster& hero);
    void updateDeadWindow(const Monster& hero);
    void keepPet(const Monster& hero);

    void OnAutoActionStateChanged(Action action);
    void ApplyAutoBattle(bool on);
    void ApplyAutoCollect(bool on);
    void stopAutoChores();                              // feeding and dismantling
    void applyAutoFeed(const AutoFeedSetting& setting); // he feeds nobody if it names nobody
    void UpdateAutoFeed();
    void toggleVehicle();
    void OnPKMode();
    void toggleChangeSkillPreset();

    UnitLink monster_, selectedMonster_; // the hero, and whom the last click on Btn_AutoTarget has chosen
    Ref<WorldProxy> worldProxy_;
    SkillUseHandler* useHandler_ = nullptr;
    HeroController* heroController_ = nullptr;
    float mp_ = -1, maxMp_ = -1;                     // as they are shown
    float petLosingElapsedTime_ = 0;                 // seconds for which his pet has been missing
    float deadTime_ = 0;                             // and for which he has been dead
    double foughtAt_ = -100, foughtOthersAt_ = -100; // FrameLoop::time; the second with players
    int64_t skillPresetChangeCooltimeEndTime_ = 0;   // game tick
};

} // namespace game
