#pragma once

#include <memory>
#include <vector>

#include "battle/skills/ISkillAutoChecker.h"
#include "battle/skills/SkillRunIdAllocator.h"
#include "client/battle/control/HeroBehaviour.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/UnitLink.h"
#include "core/generic/Event.h"
#include "data/field/points/NpcPointData.h"

namespace game {

class WorldProxy;

// Turns what the player wants into orders, and plays by itself.
class HeroController : public ISkillAutoChecker {
public:
    GAME_NESTED_ENUM(AutoActionType, None, Battle, Collect)
    using MonsterSpawns = List<std::shared_ptr<NpcPointData>>;

    HeroController(Monster& hero, WorldProxy& worldProxy, SkillUseHandler& useHandler);
    ~HeroController() override;
    // A hero whom the server describes anew is still the same.
    bool controls(const Monster& monster) const { return hero_.get() == &monster; }

    void Tick(); // once a frame

    // --- What the player does ---

    // Of the stick, in each frame; zero when it rests.
    void moveDir(const Vector3& direction, float deltaTime);
    bool TargetedAttack = false; // he has chosen an enemy, whom the hero fights also without auto battle
    void SelectSkill(Monster& monster, int32_t skillType, const SkillTarget& target);
    bool hasSelectedSkill(const Monster& monster) const;

    // --- What the hero does by himself ---

    // In place of what he did; none ends that.
    void Behave(std::unique_ptr<HeroBehaviour> behaviour);
    HeroBehaviour* getBehaviour() const { return behaviour_.get(); }

    AutoActionType AutoAction = AutoActionType::None;
    bool AutoActiveSkill = true; // not only the plain attack
    void SetActiveSkillPossibleTick(int64_t tick) { activeSkillPossibleTick_ = tick; } // but not before
    Event<AutoActionType> onAutoActionStateChanged;
    void setAutoAction(AutoActionType action);
    void ResetAutoAction() { setAutoAction(AutoActionType::None); }
    // Where auto battle goes when no enemy is in sight.
    void ApplyAutoBattleMonsterSpawns(MonsterSpawns spawns) { monsterSpawns_ = std::move(spawns); }

    bool Check(Monster& monster, int32_t skillType) override;

private:
    void showTargetCircle(const Monster* target);
    void updateBehaviour(Monster& hero);
    void endBehaviour(Monster& hero, bool completed);
    void findAutoBattleTarget(Monster& hero);
    void findNextAutoBattleTarget(const Monster& hero);
    void thinkSkill(Monster& monster, Monster* target, bool attackSkill);

    UnitLink hero_;
    Ref<WorldProxy> worldProxy_;
    SkillUseHandler& useHandler_;
    Pooled mainTargetCircle_;
    std::unique_ptr<HeroBehaviour> behaviour_;
    UseSkillBehaviour useSkillBehaviour_;
    SkillRunIdAllocator skillRunId_;
    int64_t activeSkillPossibleTick_ = 0;
    float behaviourUpdateDelay_ = 1, notPausedElapsed_ = 0; // seconds
    float moveDirElapsed_ = 1;                              // since the stick turned
    int8_t moveDirIdx_ = -1;
    MonsterSpawns monsterSpawns_;
    float searched_ = 0; // seconds without an enemy
};

} // namespace game
