#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/entities/IMonsterProxy.h"
#include "battle/events/IWorldEventCallback.h"
#include "client/battle/control/PickingTarget.h"
#include "client/battle/presentation/effects/EffectData.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "client/battle/presentation/projectiles/IProjectileShooter.h"
#include "client/battle/view/ClientProxy.h"
#include "client/battle/view/StateEffects.h"
#include "client/battle/view/TweenData.h"
#include "client/battle/view/UnitLink.h"

namespace game {

class ChrData;
class ChatBalloon;
class CombatantHud;
class EmotionData;
class IPathData;
class MonsterState;
class PathIndicator;
class SkillTargetingEffect;
class Tween;
class Vehicle;
class WorldProxy;

// The view of a fighting unit that is no pet. It walks the same way as its unit, and trails it: its object
// stands where players see it. What happens to the unit comes from the world proxy and from the unit itself.
class Combatant : public ClientProxy,
                  public IMonsterProxy,
                  public IProjectileShooter,
                  public IEffectHolder,
                  public IEffectTarget,
                  public PickingTarget::IHandler {
public:
    using MonsterStates = IWorldEventCallback::MonsterStates;

    // On an object that the pool has lent: it hangs on a combatant until that falls or vanishes.
    class IAttached {
    public:
        // The combatant has let go of it: it gives its object back.
        virtual void OnDisapear(Combatant& combatant) = 0;
        virtual void OnShow(bool show) = 0;

    protected:
        ~IAttached() = default;
    };
    GAME_NESTED_ENUM(AnimState, Idle, Move, Attack, Damaged, Emotion, Die)

    uint64_t uid = 0;    // the unit's in the battle; of a character also its team id
    TweenData tweenData; // how skills move its body; without points they do not

    Combatant();
    ~Combatant() override;
    // myChr: it belongs to the player's character.
    static Combatant* create(Monster& monster, WorldProxy& worldProxy, bool myChr, SceneObject* parent);
    // Also whenever the server describes the unit anew.
    void init(Monster& monster, bool myChr);
    void createModel(); // or puts on what the unit is seen in now
    // None once the unit has left its world.
    Monster* monster() const { return monster_; }
    const ChrData* chrdata() const;            // of its race
    CombatantHud* hud() const { return hud_; } // or none

    // --- How it comes, goes and looks ---

    // After so many seconds, or with an effect when it came into the world just now.
    void spawn(float delay, bool inBattle, const EffectId& effId, bool spawned);
    void appear();
    // After so many seconds. False when it was not to be seen anyway.
    bool disappear(float delay);
    bool isDisappeared() const { return isDisappeared_; }
    void hide();
    void show();
    bool IsPlayerActive() const; // false when the player has hidden such units
    void letBeSeen(bool may);    // the same for now; whoever has gone stays away
    void InvalidateAlpha();      // it may have become invisible, or visible again
    void setAlpha(float alpha);
    float getAlpha() const;            // 1 without a body
    void selectCombatant(bool select); // it stands out

    // --- Life ---

    void dead(ClientProxy* attacker, bool immediate, bool blowaway);
    void stopDying() { dying_.stop(); }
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
    // A skill throws, pulls or carries it. The height is that of the flight.
    void warp(MonsterWarpType warpType, const Vector3& targetPos, float height, float duration, float speed);
    Vector3 getAddPos() const; // from its feet to its name
    Vector3 centerPos() const; // of its body

    // Arrows on the ground lead the player's own character to where that tells; null for nowhere.
    void SetPathData(std::shared_ptr<const IPathData> pathData);
    std::shared_ptr<const IPathData> pathData() const;

    void rideOn(const Text& vehicleId); // an empty one to dismount
    Vehicle* vehicle() const { return vehicle_; }

    // --- What its unit goes through ---

    void addState(MonsterState& state, bool showText);
    void removeState(const MonsterStates& removeds);
    void onDotChanged();
    void InvalidateTimeScale(); // its pace may have changed
    void hit(ClientProxy* attacker, const DamageInfo& dmgInfo);
    void cancelSkill(const Skill& skill, bool terminated);
    void HoldFlag(bool holds);

    void onMonsterSkillActivated(Monster& monster, Skill& skill, const SkillTarget& target) override;
    void onTakeDamage(Monster* attacker, const DamageInfo& dmgInfo) override;
    void onHeal(float healAmount) override;
    void onMonsterReviveStart() override;
    void onMonsterReviveEnd() override;
    Vector3 getHitEffectPos() const override;

    void SetChat(const std::string& txt); // it says that, unless it is dead
    // An animation, for which the unit stands still, or pictures over its head.
    void showEmotion(const EmotionData& data);
    bool IsPlayingAnim(AnimState state) const { return CurrentAnimState_ == state; }

    // --- Effects on its body: their numbers, -1 for one that does not play ---

    int32_t SpawnEffect(const EffectId& effId, bool isFlagHolder = false); // that of one is never skipped
    int32_t SpawnEffect(const EffectId& effId, IEffectTarget* target);     // from here to there
    void destroyEffect(int32_t idx, bool rightNow);
    void removeAllEffects();

    // --- Rings on the ground below it ---

    void ShowTargetCircle(bool show); // the one that fits it, if it has none yet
    // Hidden at first; see BattleResourcePool::allocTargetCircle. None when there is no such ring.
    SceneObject* addTargetCircle(const std::string& circleType);
    bool hasTargetCircle() const;
    void ClearTargetCircle();

    // --- As any view ---

    uint64_t getUid() const override { return uid; }
    uint64_t starterId() const override { return uid; }
    Vector3 getPos() const override { return pos_; }
    std::string getName() const override;
    bool isUser() const override;
    Character* character() const override { return ClientProxy::character(); }

    // --- As a shooter ---

    bool shootsForMyTeam() const override;
    uint64_t myId() const override { return uid; }
    SceneObject* rightHandBone() const override;
    IEffectTarget* effectTarget() override { return this; }
    Quaternion rotation() const override;
    Vector3 direction() const override { return rotation() * Vector3::forward; }

    // --- As one who carries effects, and at whom they are aimed: its body does ---

    float radius() const override;
    int32_t layer() const override;
    float effectSize() const override;
    Vector3 soundPos() const override { return pos_; }
    float GetTimeRate() const override;
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override;
    void playRendererEffect(const std::string& name) override;
    void stopRendererEffect(const std::string& name) override;
    bool myChr() const override { return isMyTeam(); }
    bool isHidden() const override; // nobody may see it at all
    bool cameraShakeOn() const override { return isMyTeam(); }
    bool getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const override;

    // --- As something to touch ---

    std::string getTagName() const override;
    PickingTarget::TargetType getTargetType() const override;
    void onClick() override; // the hero turns to it
    bool isValid() const override;
    Vector3 getTagPos() const override { return pos_; }
    Vector3 getTagAddPos() const override { return getAddPos(); }
    void onPicked(bool show) override { selectCombatant(show); }

    void onFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    void onBodyChanged(); // it has come, or wears something else
    void addPickingTarget();
    void createAliveEffects();
    void removeAliveEffects();
    void destroyAppearance();
    void leaveMonster();
    void letGo(); // of all that hangs on it
    void createTargetCircle();
    void showBody(bool show);
    void startAgain();
    void mount(const Text& vehicleId);
    void dismount();
    void lookAsUnit(); // the way that its unit has in the simulation
    Routine appearAfter(float delay, EffectId effId);
    void appearHere(const EffectId& effId);
    Routine disappearAfter(float delay);
    void standUp();
    Routine doDead(bool immediate, bool blowaway);
    bool leavesNoBody() const;

    void place(const Vector3& pos);
    void fly(const Vector3& pos); // the same with its height
    void follow(Monster& monster);
    bool processMove(Monster& monster, float step);
    void processMoveDir(const Monster& monster, float step);
    void getStuck(Monster& monster);
    void updateIdle(const Monster& monster);
    void UpdateFacing();
    void turnTo(const Vector3& direction);
    Quaternion facing() const;
    void face(const Quaternion& rotation);
    void UpdatePositionOnVehicle();
    Routine processPush(Vector3 dest, float height, float duration, Vector3 lookDir);
    Routine processPull(Vector3 dest, float duration, float height);
    Routine processDash(Vector3 dest, float duration, Vector3 lookDir, float speed);

    void refreshConditions();
    ChatBalloon* baloon(); // or none
    void becomeSheep();
    void stopBeingSheep();
    void showShieldHit(const DamageInfo& dmgInfo);
    void moveBody();
    void showTargetingEffect(const Skill& skill, const Vector3& targetPos); // of a boss

    Ref<WorldProxy> worldProxy_;
    UnitLink monster_;
    PooledPart<CombatantHud> hud_;
    PooledPart<ChatBalloon> baloon_; // once it has spoken
    Ref<Vehicle> vehicle_;
    Ref<PathIndicator> pathIndicator_;    // only of the player's own character
    std::unique_ptr<Character> sheepEff_; // in place of its body

    Vector3 pos_;     // where its unit is, as far as the view knows; the object trails it
    Vector3 stopPos_; // where it comes to rest
    Vector3 lastDir_; // into which it looks; zero for none yet
    bool isStuck_ = false;
    float idleTime_ = 0, nextIdleTime_ = 5; // seconds on a mount that stands

    bool isDead_ = false, isDeadDone_ = false, isDisappeared_ = false;
    bool reserveDead_ = false; // a hit has reported its death
    bool hasBody_ = true;      // to be seen, unless the player has hidden it
    bool destroyed_ = false;
    Running dying_;
    Running warping_;
    AnimState CurrentAnimState_ = AnimState::Idle;

    StateEffects stateEffects_{*this};
    std::vector<int32_t> aliveEffects_;
    std::vector<Pooled> attachedList_;
    std::map<int32_t, Ref<SkillTargetingEffect>> targetingEffects_; // by skill type, from its first use on
    Ref<Tween> shrinking_, CurrentTweener_;
};

} // namespace game
