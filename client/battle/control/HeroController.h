#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/skills/ISkillAutoChecker.h"
#include "battle/skills/SkillRunIdAllocator.h"
#include "client/app/storage/AutoFeedSetting.h"
#include "client/battle/control/UseSkillBehaviour.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/UnitLink.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "core/generic/Event.h"
#include "data/field/points/NpcPointData.h"

namespace game {

class ClientProxy;
class WorldProxy;

// Turns what the player wants into orders for his hero, and plays by itself. Each battle's hero has a new
// one.
class HeroController : public Object, public ISkillAutoChecker {
public:
    GAME_NESTED_ENUM(AutoActionType, None, Battle, Collect)
    using MonsterSpawns = List<std::shared_ptr<NpcPointData>>;
    using CollectFilter = std::function<bool(const ClientProxy& target)>;

    // What the player has chosen for auto play. It goes on from hero to hero and from field to field.
    struct AutoPlay;

    HeroController(Monster& hero, WorldProxy& worldProxy, SkillUseHandler& useHandler,
                   const AutoPlay& autoPlay);
    ~HeroController() override { clear(); }
    static HeroController* current(); // none while there is no hero, or no interface
    void clear();                     // it steers nobody any more
    // A hero whom the server describes anew is still the same.
    bool controls(const Monster& monster) const { return hero_.get() == &monster; }
    SkillUseHandler* useHandler() const { return useHandler_; } // none after clear

    void Tick();                       // once a frame
    inline static bool Paused = false; // for developers: nobody chooses a skill

    // --- What the player does ---

    // Of the stick, in each frame; zero when it rests.
    void moveDir(const Vector3& direction, float deltaTime);
    // He has chosen an enemy, whom the hero fights also without auto battle.
    bool TargetedAttack = false;
    void SelectSkill(Monster& monster, int32_t skillType,
                     const SkillTarget& target); // the hero's or the pet's
    bool hasSelectedSkill(const Monster& monster) const;
    void rideVehicle(bool shouldRide); // the one that he has selected
    void StopMoveHero();               // also what he does by himself
    void stopOperateAction();

    // --- What the hero does by himself ---

    // In place of what he did; none ends that. It goes on from battle to battle.
    void Behave(std::shared_ptr<HeroBehaviour> behaviour);
    static HeroBehaviour* getBehaviour() { return behaviour_.get(); }
    static void ClearBehaviour() { behaviour_ = nullptr; } // without a word
    // See MoveToBehaviour.
    void moveTo(const std::string& fieldId, const Vector3& pos, float distance, bool searchEnemy,
                std::function<void(bool completed)> onReachToNpc);

    // --- Auto battle and auto collect ---

    inline static Event<> autoBattleBegun; // as the player has chosen in its window
    inline static Event<> autoBattleOver;  // the hero does something else, or nothing
    AutoActionType AutoAction = AutoActionType::None;
    bool AutoActiveSkill = true; // not only the plain attack
    Event<AutoActionType> onAutoActionStateChanged;
    void setAutoAction(AutoActionType action) { setAutoAction(action, AutoActiveSkill); }
    void setAutoAction(AutoActionType action, bool autoSkill);
    void ResetAutoAction() { setAutoAction(AutoActionType::None); }
    void SetActiveSkillPossibleTick(int64_t tick) { activeSkillPossibleTick_ = tick; } // not before

    // Where auto battle goes when no enemy is in sight, and whom it fights. With useFixedCenterPos it stays
    // there. With an absent list it goes nowhere, and the rest is as before.
    void ApplyAutoBattleMonsterSpawns(MonsterSpawns spawns, bool useFixedCenterPos);
    void ClearAutoBattleMonsterSpawns();
    const MonsterSpawns& GetMonsterSpawns() const { return choice_.monsterSpawns; }
    const List<RaceType>& GetMonsterRaceTypes() const { return choice_.monsterRaceTypes; }
    // What auto collect may gather; none for all.
    void filterAutoCollect(CollectFilter filter) { choice_.filterAutoCollect = std::move(filter); }
    // Auto play forgets where it was going to look next, and looks around anew.
    void CancelTaskFindNextTarget();

    AutoPlay autoPlay() const;

    Monster* GetPet() const; // none without one
    bool Check(Monster& monster, int32_t skillType) override;

private:
    bool isReady() const;
    void showTargetCircle(const Monster* target);
    void updateBehaviour(Monster& hero);
    void updateSkills(Monster& hero);
    void dropSkill();
    void rideOnLongWays(Monster& hero);

    void resumeChores(const AutoPlay& before) const;
    bool staysNearCenter(Monster& hero);
    void returnCenterPos();
    void findAutoBattleTarget(Monster& hero);
    void findAutoCollectTarget(const Monster& hero);
    bool collectNearest(const Monster& hero);
    void findNextTarget(Routine search);
    Routine waitAndFindNextAutoBattleTarget(float delay);
    Routine waitAndFindNextAutoCollectTarget(float preDelay, float postDelay);
    bool findNearSpawnsPos(const Monster& hero, Vector3& pos) const;

    void thinkSkills(Monster& hero);
    void thinkSkill(Monster& monster, Monster* target, bool attackSkill);

    struct Choice {
        MonsterSpawns monsterSpawns;
        List<RaceType> monsterRaceTypes; // none for all
        CollectFilter filterAutoCollect;
        bool applyAutoFixedCenterPos = false;
        Vector3 autoFixedCenterPos;
    };

    UnitLink hero_;
    Ref<WorldProxy> worldProxy_;
    SkillUseHandler* useHandler_;
    Pooled mainTargetCircle_, friendCircle_; // under his target: one of them
    inline static std::shared_ptr<HeroBehaviour> behaviour_;
    UseSkillBehaviour useSkillBehaviour_;
    UseSkillBehaviourPet useSkillBehaviourPet_;
    SkillRunIdAllocator skillRunId_;
    int64_t activeSkillPossibleTick_ = 0;
    float behaviourUpdateDelay_ = 1, notPausedElapsed_ = 0; // seconds
    float moveDirElapsed_ = 1;                              // since the stick turned
    float mountPause_ = 0;                                  // until he mounts by himself again
    int8_t moveDirIdx_ = -1;

    Choice choice_;
    AutoActionType tempPrevAutoAction_ = AutoActionType::None; // before the last change
    GlobalRoutine nextTargetTask_;
    bool findsNextTarget_ = false; // also while he is on the way there
};

struct HeroController::AutoPlay {
    AutoActionType action = AutoActionType::None;
    bool activeSkill = true;

private:
    friend class HeroController;
    Choice choice;
    std::optional<AutoFeedSetting> feeding; // whom he feeds meanwhile
};

} // namespace game
