#pragma once

#include <memory>
#include <string>

#include "battle/entities/IMonsterProxy.h"
#include "client/battle/presentation/effects/EffectData.h"
#include "client/battle/view/ClientProxy.h"
#include "client/battle/view/UnitLink.h"

namespace game {

class CombatantHud;
class MonsterState;
class WorldProxy;

// The view of a fighting unit that is no pet. It walks the same way as its unit, and trails it: its object
// stands where players see it. What happens to the unit comes from the world proxy and from the unit itself.
class Combatant : public ClientProxy, public IMonsterProxy {
public:
    uint64_t uid = 0; // the unit's in the battle; of a character also its team id

    // myChr: it belongs to the player's character.
    static Combatant* create(Monster& monster, WorldProxy& worldProxy, bool myChr, SceneObject* parent);
    // Also whenever the server describes the unit anew.
    void init(Monster& monster, bool myChr);
    // None once the unit has left its world.
    Monster* monster() const { return monster_; }

    // --- Life ---

    // How it appears: after so many seconds, or with an effect when it came into the world just now.
    void spawn(float delay, bool inBattle, const EffectId& effId, bool spawned);
    void hide();
    void show();
    void dead(ClientProxy* attacker, bool immediate, bool blowaway);
    void revive(bool inBattle);
    void destroy() override;
    bool isDead() const { return isDead_; }         // it has begun to fall
    bool isDeadDone() const { return isDeadDone_; } // and has fallen

    // --- Place ---

    bool moving() const; // its unit does
    void setAniMoving(bool moving);
    void stop(const Vector3& pos); // it comes to rest there
    void setPos(const Vector3& pos);
    void setRot(float angle); // yaw in degrees
    void lookPos(const Vector3& pos);
    // A skill throws, pulls or carries it.
    void warp(MonsterWarpType warpType, const Vector3& targetPos, float height, float duration, float speed);
    Vector3 getAddPos() const; // from its feet to its name

    // --- What its unit goes through ---

    void addState(MonsterState& state, bool showText);
    void removeState();
    void cancelSkill(const Skill& skill, bool terminated);
    void InvalidateTimeScale(); // its pace may have changed
    // Its number for the character's effect spawner, -1 when it does not play.
    int32_t SpawnEffect(const EffectId& effId);

    void onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) override;
    void onTakeDamage(Monster* attacker, const DamageInfo& dmgInfo) override;
    void onHeal(float healAmount) override;
    void onMonsterReviveStart() override;
    void onMonsterReviveEnd() override;
    Vector3 getHitEffectPos() const override;

    // --- As any view ---

    uint64_t getUid() const override { return uid; }
    uint64_t starterId() const override { return uid; }
    Vector3 getPos() const override { return pos_; }
    std::string getName() const override;
    bool isUser() const override;

    void onFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    void createModel();
    void leaveMonster();
    Routine doDead();
    Routine appearAfter(float delay, EffectId effId);

    void place(const Vector3& pos);
    void follow(const Monster& monster);
    bool processMove(float step);
    void processMoveDir(float step);
    void updateIdle();
    void UpdateFacing();
    void turnTo(const Vector3& direction);
    Routine processWarp(Vector3 to, float height, float duration, Vector3 lookDir);

    Ref<WorldProxy> worldProxy_;
    UnitLink monster_;
    Ref<CombatantHud> hud_;
    Vector3 pos_;     // where its unit is, as far as the view knows; the object trails it
    Vector3 stopPos_; // where it comes to rest
    Vector3 lastDir_; // into which it looks; zero for none yet
    bool isStuck_ = false;
    bool isDead_ = false, isDeadDone_ = false;
    bool reserveDead_ = false; // a hit has reported its death
    bool destroyed_ = false;
    Running dying_;
};

} // namespace game
