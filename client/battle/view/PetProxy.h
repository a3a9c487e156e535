#pragma once

#include <string>
#include <vector>

#include "battle/entities/IMonsterProxy.h"
#include "client/battle/presentation/projectiles/IProjectileShooter.h"
#include "client/battle/view/ClientProxy.h"
#include "client/battle/view/UnitLink.h"
#include "core/generic/Enum.h"

namespace game {

class PetData;
class PetHud;
class WorldProxy;

// The view of a pet. While the pet has nothing to do, this view follows its owner's view, and the pet's unit
// is put where the view is. Otherwise the view is where the unit is.
class PetProxy : public ClientProxy, public IMonsterProxy, public IProjectileShooter {
public:
    static PetProxy* create(Monster& monster, WorldProxy& worldProxy, SceneObject* parent, bool isMyPet);
    // Also called when the pet comes into the world again.
    void init(Monster& monster);
    void destroy() override;

    Monster* monster() const { return monster_; }       // none once it has left its world
    const PetData* petdata() const { return petdata_; } // none for an unknown kind, which stands still
    Combatant* owner() const;                           // none while nobody sees him
    bool IsMoving() const { return moving_; }

    void onNameChanged(const std::string& name);
    PetHud* Hud() const { return hud_; } // or none
    void SetHudVisible(bool active);
    Vector3 getHudAddPos() const;                  // from its feet to its name
    void setRot(float angle);                      // yaw in degrees
    void standAt(const Vector3& pos, float angle); // before the camera, as its window shows it

    void onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) override;
    void onTakeDamage(Monster* attacker, const DamageInfo& dmgInfo) override;

    // --- As any view ---

    uint64_t getUid() const override;
    uint64_t starterId() const override { return getUid(); }
    Vector3 getPos() const override { return pos_; }
    std::string getName() const override;
    Character* character() const override { return ClientProxy::character(); }

    // --- As a shooter: for its owner ---

    bool shootsForMyTeam() const override;
    uint64_t myId() const override;
    SceneObject* rightHandBone() const override;
    IEffectTarget* effectTarget() override;
    Quaternion rotation() const override;
    Vector3 direction() const override { return rotation() * Vector3::forward; }

    void onFrame() override;
    void onLateFrame() override;
    void onDestroy() override { leaveMonster(); }
    COMPONENT

private:
    GAME_NESTED_ENUM(StateType, Idle, // it keeps near its owner
                     MoveToAttack,    // its unit runs to somebody
                     Attack)          // a skill plays
    void changeState(StateType state);
    void keepNearOwner();
    void passWalls();
    void followUnit();
    void setMoving(bool moving);
    void setPos(const Vector3& pos);
    void look(const Vector3& direction);
    void createAliveEffects();
    void removeAliveEffects();
    void leaveMonster();
    Routine die();

    Ref<WorldProxy> worldProxy_;
    UnitLink monster_;
    const PetData* petdata_ = nullptr;
    mutable Ref<Combatant> owner_;
    Ref<PetHud> hud_;
    std::vector<int32_t> aliveEffects_;
    Running dying_;

    Vector3 pos_; // as in the simulation: without hills
    StateType curState_ = StateType::Idle;
    bool moving_ = false;
    bool approaching_ = false; // until it is near enough to its owner
    std::string seq_;          // of the skill
    Vector3 heldAt_;           // where its unit has not got on
    float heldFor_ = 0;        // seconds
};

} // namespace game
