#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/battle/presentation/character/RendererGroup.h"
#include "client/battle/presentation/effects/EffectSpawner.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "core/containers/Dictionary.h"
#include "core/values/RaceType.h"
#include "data/characters/looks/Seq.h"
#include "engine/animation/Animation.h"

namespace game {

class ChrData;
class EquipInfo;
class ItemSchema;
enum class PartType : int32_t;

// The visible body of somebody: a model of his race with what he wears. It plays the sequences of the race
// and carries effects.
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
    RendererGroup rendererGroup; // its transparency and shadow

    void update();                            // once a frame
    void Refresh(const Items& items);         // wears these
    void AddEquipment(const EquipInfo& part); // besides
    void RemoveEquipment(PartType partType);
    void showEquipment(PartType partType, bool show);

    // --- Sequences: one plays at a time, and another one needs at least its priority ---

    std::string idleSeq = "idle"; // plays when there is nothing else
    bool HasSequence(const std::string& name) const { return findSeq(name) != nullptr; }
    const std::string& CurSequence() const; // empty for none
    int32_t curSeqPriority() const { return curSeqPriority_; }
    // With playNow it does not blend in. After priorityDuration seconds anything else may follow, unless that
    // is negative. onComplete hears of its end, however it comes.
    bool StartSequence(const std::string& name, int32_t priority, bool playNow = false,
                       float priorityDuration = -1, std::function<void()> onComplete = nullptr);
    void StopSequence(const std::string& name, bool stopAnimation, EffectSpawner::Stop stop); // empty: any
    void StartIdleSequence(bool force);
    // What it plays while it is moving.
    void SetMoveSeq(std::string name, int32_t priority);
    void setMoving(bool moving);
    float getAniLength(const std::string& sequence) const; // seconds
    void setAniSpeed(float actionSpeed, float moveSpeed, bool pause);
    void makeAniRandomize(); // so that a crowd does not breathe as one

    // --- Its place and shape ---

    void showModel(bool show) { model->setActive(show); }
    void look(const Vector3& direction);
    void setRotation(const Quaternion& rotation) { model->setRotation(rotation); }
    Quaternion getRotation() const { return model->rotation(); }
    SceneObject* findBone(const std::string& name); // in any letter case, or none
    SceneObject* CenterBone();                      // else its root
    SceneObject* rightHandBone();                   // or none
    Vector3 bodyCenter() const;                     // from its feet, as the next one
    Vector3 hitEffectOffset() const { return bodyCenter(); }

    // --- Effects on it ---

    uint64_t starterId() const override { return selfId_; }
    float radius() const override;
    int32_t layer() const override { return model->layer; }
    float effectSize() const override;
    Vector3 soundPos() const override { return model->position(); }
    float GetTimeRate() const override;
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override;
    bool myChr() const override { return myChr_ || boss_; }
    bool isHidden() const override { return isHidden_; }
    void setHidden(bool hidden) { isHidden_ = hidden; }
    bool cameraShakeOn() const override { return myChr_; }
    bool getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const override;
    void playRendererEffect(const std::string& name) override { playRendererEffect(name, {}); }
    void stopRendererEffect(const std::string& name) override { stopRendererEffect(name, {}); }
    // The keyword switches something on in its materials meanwhile.
    void playRendererEffect(const std::string& name, const std::string& shaderKeyword);
    void stopRendererEffect(const std::string& name, const std::string& shaderKeyword);

private:
    Character(bool myChr, bool boss, uint64_t selfId, const ChrData& row, SceneObject* parent);
    struct Equipment {
        PartType type;
        Pooled model;
    };
    void undress();
    const Seq* findSeq(const std::string& name) const;
    void endSequence();
    float getAniSpeedRate(AniType type) const;

    const bool myChr_, boss_;
    const uint64_t selfId_;
    bool isHidden_ = false;
    Pooled body_;
    std::vector<Equipment> equipments_;
    std::map<std::string, Ref<SceneObject>> cachedBones_;
    RendererEffectManager::Group rendererEffects_; // null before the first one

    const Dictionary<std::string, Seq>* seqs_ = nullptr;
    Ref<Animation> animComp_;
    Ref<AnimationState> curani_;
    const Seq* curSequence_ = nullptr;
    int32_t curSeqPriority_ = -1;
    float curSeqPriorityDuration_ = -1; // seconds for which it is held
    std::function<void()> onComplete_;
    std::string moveSeq_;
    int32_t moveSeqPriority_ = 30;
    bool moving_ = false, pauseAni_ = false;
    float actionAniSpeed_ = 1, moveAniSpeed_ = 1;
};

} // namespace game
