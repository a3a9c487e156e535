#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "client/battle/presentation/character/FacialAnimation.h"
#include "client/battle/presentation/character/RendererGroup.h"
#include "client/battle/presentation/character/SkinnedMeshHolder.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"
#include "data/characters/looks/Seq.h"
#include "engine/animation/Animation.h"

namespace game {

class AnimationCallback;
class ChrData;
class ItemSchema;
class SfxHandle;
class SkillTarget;

// How a sequence begins.
struct SequenceStart {
    bool playNow = false;                // it does not blend in
    float priorityDuration = -1;         // seconds after which moving may follow; negative: it keeps its rank
    const SkillTarget* target = nullptr; // of its effects
    uint64_t attacker = 0;               // who begins them; 0 for the character itself
    bool showWeapon = true;
    // One of them is called, once: when its animation is at its end, or when something else breaks it off.
    std::function<void()> onComplete = nullptr, onChange = nullptr;
};

// The visible body of somebody: a model of his race with what he wears. It plays the sequences of the race
// and carries effects. The body itself comes when its bundles are there, which may take some frames.
class Character final : public Object, public IEffectHolder, public IEffectTarget {
public:
    using Items = std::vector<std::shared_ptr<ItemSchema>>;

    // Below the parent, at its place. preferIdleSeq stands in for "idle" when the race has it. None for a
    // race without a row.
    static std::unique_ptr<Character> create(bool myChr, bool boss, uint64_t selfId, const RaceType& raceType,
                                             const Items& items, SceneObject* parent,
                                             const std::string& preferIdleSeq);
    ~Character() override;

    const ChrData& chrData;
    const Ref<SceneObject> model; // its root, which is turned
    EffectSpawner effectSpawner;
    RendererGroup rendererGroup;  // its transparency and shadow
    std::function<void()> onWorn; // called whenever its looks have come or changed

    void update(); // once a frame

    // --- What it wears ---

    void Refresh(const Items& items); // these, once their bundles are there
    // One more part, until it is removed.
    void AddEquipment(const EquipInfo& part);
    void RemoveEquipment(PartType partType);
    void showEquipment(PartType partType, bool show);
    void showWeapons(bool show);                                  // and its shield
    void ActiveWeaponEffect(bool active);                         // whether its weapons glow
    std::vector<std::pair<PartType, SceneObject*>> parts() const; // what shows them; some have several

    // --- What the factory gives it ---

    bool hasBody() const { return animComp_; }
    void OnModelLoaded(Pooled body); // none: it has an invisible one
    void wear(const std::vector<EquipInfo>& parts, const WeaponData* weaponData);

    // --- Sequences: one plays at a time, and another one needs at least its priority ---

    std::string idleSeq = "idle"; // plays when there is nothing else; empty for none
    bool HasSequence(const std::string& name) const { return findSeq(name) != nullptr; }
    const std::string& CurSequence() const; // empty for none
    int32_t curSeqPriority() const { return curSeqPriority_; }
    // False for a sequence that the race does not have. One with less priority than the present one changes
    // nothing.
    bool StartSequence(const std::string& name, int32_t priority, SequenceStart how = {});
    void StopSequence(const std::string& name, bool stopAnimation, EffectSpawner::Stop stop); // empty: any
    void StartIdleSequence(bool force);
    void Die(bool knockback);
    // What it plays while it is moving.
    void SetMoveSeq(std::string name, int32_t priority);
    void setMoving(bool moving);
    void ResetPeacefulSeqTime() { peacefulSeqDuration_ = 0; } // the next pose comes later
    float getAniLength(const std::string& sequence);          // seconds

    // --- Clips, for those who know them ---

    void PlayAnimation(const std::string& name, AniType aniType, float speed, WrapMode wrapMode,
                       bool crossfade, std::function<void()> onComplete = nullptr);
    AnimationState* playingAni() const;                   // or none
    AnimationState* GetAnimClip(const std::string& name); // loads it when the race keeps it apart
    void setAniSpeed(float actionSpeed, float moveSpeed, bool pause);
    void makeAniRandomize(); // so that a crowd does not breathe as one

    // --- Its place and shape ---

    void showModel(bool show) { model->setActive(show); }
    void look(const Vector3& direction);
    void setRotation(const Quaternion& rotation) { model->setRotation(rotation); }
    Quaternion getRotation() const { return model->rotation(); }
    SceneObject* findBone(const std::string& name) const;    // in any letter case, or none
    SceneObject* CenterBone();                               // else its root
    SceneObject* rightHandBone();                            // or none
    Vector3 bodyCenter() const;                              // from its feet
    Vector3 hitEffectOffset() const { return bodyCenter(); } // from its feet, too

    // --- Effects on it ---

    uint64_t starterId() const override { return selfId_; }
    float radius() const override;
    int32_t layer() const override { return model->layer; }
    float effectSize() const override;
    Vector3 soundPos() const override { return model->position(); }
    float GetTimeRate() const override;
    bool getTrailPos(float rate, const Vector3& startPos, const Vector3& targetPos,
                     Vector3& pos) const override; // from the target to the start
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override;
    bool myChr() const override { return myChr_ || boss_; }
    bool isHidden() const override { return isHidden_; }
    void setHidden(bool hidden); // nobody but its own player sees or hears what it does
    bool cameraShakeOn() const override { return myChr_; }
    bool getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const override;
    void playRendererEffect(const std::string& name) override { playRendererEffect(name, {}); }
    void stopRendererEffect(const std::string& name) override { stopRendererEffect(name, {}); }
    // The keyword switches something on in its materials meanwhile.
    void playRendererEffect(const std::string& name, const std::string& shaderKeyword);
    void stopRendererEffect(const std::string& name, const std::string& shaderKeyword);

private:
    struct Equipment {
        PartType type;
        SkinnedMeshHolder::MeshSet meshSet;
        bool isFirstBody = false;
    };

    Character(bool myChr, bool boss, uint64_t selfId, const ChrData& row, SceneObject* parent);
    void mount(const EquipInfo& part, const WeaponData* weaponData);
    void remove(PartType partType);
    void showParts() const;
    void changeParts();
    void ClearEquipments();
    void giveLooksBack();
    void showLooks();
    void changeFacialAni(const Text& groupName);
    Material* GetFaceMaterial();

    const Seq* findSeq(const std::string& name) const;
    void begin(const Seq& seq, SequenceStart& how);
    EffectSpawner::Target targetOf(const SkillTarget* target) const;
    void playSounds(const Seq& seq);
    void endRun(EffectSpawner::Stop stop);
    void breakOff(EffectSpawner::Stop stop);
    void complete();
    void restart();
    void fallBack();
    void passTime(float deltaTime);
    void takePose();
    float getAniSpeedRate(AniType type) const;

    const bool myChr_, boss_;
    const uint64_t selfId_;
    const bool onPositionedUI_; // it stands in a window, and does not pass its time there
    bool isHidden_ = false;
    const Ref<Component> tasks_; // runs what ends with the root
    Running dressing_;

    Pooled body_;
    Ref<SkinnedMeshHolder> skinnedMeshHolder_;
    std::vector<Equipment> equipments_;
    std::vector<EquipInfo> besides_; // what it wears whatever its other clothes are
    std::set<PartType> hidden_;
    SkinnedMeshHolder::MeshSet firstBody_; // hidden since it was taken off
    bool showingWeapon_ = true, shouldShowWeapon_ = true;
    mutable std::map<std::string, Ref<SceneObject>> cachedBones_;
    FacialAnimation face_;
    Ref<Material> faceMaterial_;
    RendererEffectManager::Group rendererEffects_; // null before the first one
    std::map<std::string, std::string> looks_; // those that last until they are stopped, and their keywords

    const Dictionary<std::string, Seq>* seqs_ = nullptr;
    mutable std::set<std::string> missingSeqs_; // that were asked for
    Ref<Animation> animComp_;
    Ref<AnimationCallback> anicallback_;
    Ref<AnimationState> curani_;
    AniType curAniType_ = AniType::None;
    float curanispeed_ = 1;                  // of the clip, whatever the pace of its owner
    std::shared_ptr<const Seq> curSequence_; // a copy, which stays as it is when its table changes
    std::vector<int32_t> effects_;           // of the sequence
    std::vector<Ref<SfxHandle>> sounds_;
    std::function<void()> onComplete_, onChange_;
    int32_t curSeqPriority_ = -1;
    float curSeqPriorityDuration_ = -1; // seconds for which it is held
    std::string moveSeq_;
    int32_t moveSeqPriority_ = 30;
    bool moving_ = false, pauseAni_ = false;
    float actionAniSpeed_ = 1, moveAniSpeed_ = 1;
    bool resting_ = false; // it has been idle for so long that it stands at ease
    float idleSeqDuration_ = 10, peacefulSeqDuration_ = 20;
};

} // namespace game
