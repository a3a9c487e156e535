#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/skills/SkillRunIdAllocator.h"
#include "client/battle/control/UseSkillBehaviour.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/view/UnitLink.h"
#include "engine/objects/Component.h"

namespace game {

class WorldProxy;

// Lets one unit of a battle without a server fight by itself, as a HeroController does for the player's hero.
// It sits on the unit's view.
class BalanceMonsterController : public Component {
public:
    bool autoAttack = false; // also while the player's own hero does not fight

    void SetBalanceMonsterController(Monster& unit, WorldProxy& worldProxy,
                                     std::shared_ptr<SkillUseHandler> useHandler);
    void SetPet(Monster& pet) { pet_ = &pet; }
    void clear(); // it steers nobody any more

    // What all units together do besides fighting; none for nothing.
    void Behave(std::shared_ptr<HeroBehaviour> newBehaviour);
    static HeroBehaviour* getBehaviour() { return behaviour_.get(); }

    void SelectSkill(Monster& monster, int32_t skillType, const SkillTarget& target);
    bool hasSelectedSkill(const Monster& monster) const;
    void stopMove(Monster& monster);
    // The player's own hero goes there, without looking for enemies.
    void moveTo(const std::string& fieldId, const Vector3& worldPos, float dist);
    void moveDir(const Vector3& inputDir, float deltaTime); // as a stick does; zero when it rests

    void onFrame() override;
    void onDestroy() override { clear(); }

private:
    void updateBehaviour(Monster& unit);
    bool updateShared(Monster& unit);
    void rideOnLongWays(Monster& unit, float deltaTime);
    void rideVehicle(Monster& unit);
    void findTarget(Monster& monster);
    bool wantsToAttack() const;
    void chooseSkill(Monster& monster, Monster* mainTarget, bool attackSkill);

    inline static std::shared_ptr<HeroBehaviour> behaviour_;
    inline static bool hasBegun_ = false; // that one
    UnitLink hero_, pet_;
    Ref<WorldProxy> worldProxy_;
    std::shared_ptr<SkillUseHandler> useHandler_;
    UseSkillBehaviour useSkillBehaviour_;
    SkillRunIdAllocator skillRunId_;
    Pooled mainTargetCircle_;
    int8_t moveDirIdx_ = -1;
    float moveDirElapsed_ = 0, movingElapsed_ = 0; // seconds
    float behaviourUpdateDelay_ = 1;
};

} // namespace game
