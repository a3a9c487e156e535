#include "client/battle/presentation/character/Character.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/ui/helpers/EngineHelper.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrData.h"
#include "data/characters/looks/SeqTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/items/models/EquipInfo.h"
#include "records/team/items/ItemSchema.h"

namespace game {

Character::Character(bool myChr, bool boss, uint64_t selfId, const ChrData& row, SceneObject* parent)
    : chrData(row),
      model(SceneObject::create("model", parent)),
      effectSpawner(myChr, boss),
      myChr_(myChr),
      boss_(boss),
      selfId_(selfId) {
    if (row.GetSeqId() == RaceType::None) return;
    seqs_ = Data::LoadedTable<SeqTable>().GetSeqs(row.GetSeqId());
    if (!seqs_) Logger::Error(format("No SeqTable {0} {1}", row.id.ToString(), row.GetSeqId().ToString()));
}

std::unique_ptr<Character> Character::create(bool myChr, bool boss, uint64_t selfId, const RaceType& raceType,
                                             const Items& items, SceneObject* parent,
                                             const std::string& preferIdleSeq) {
    const ChrData* const row = Data::GetChrData(raceType);
    if (!row) return nullptr;
    std::unique_ptr<Character> made(new Character(myChr, boss, selfId, *row, parent));
    made->body_ = BattleResourcePool::getAvailableInstance(row->defaultbody(), made->model);
    if (made->body_) made->animComp_ = made->body_->get<Animation>();
    made->Refresh(items);
    if (made->HasSequence(preferIdleSeq)) made->idleSeq = preferIdleSeq;
    made->StartIdleSequence(false);
    return made;
}

Character::~Character() {
    effectSpawner.destroyAll(EffectSpawner::Stop::Immeidiate);
    undress();
    BattleResourcePool::poolResource(body_);
    if (model) model->destroy();
}

// --- What it wears ---

void Character::undress() {
    rendererEffects_ = nullptr;
    rendererGroup.release();
    for (Equipment& each : std::exchange(equipments_, {})) BattleResourcePool::poolResource(each.model);
}

void Character::Refresh(const Items& items) {
    undress();
    for (const auto& item : ItemSlotTypeUtil::RemoveStatEquipment(items)) {
        const ItemData* const data = Data::GetItemData(ItemType{item->type});
        const List<EquipInfo>* const parts = data ? data->getEquip(chrData.id) : nullptr;
        if (!parts) continue;
        for (const EquipInfo& part : *parts) AddEquipment(part);
    }
    rendererGroup.Refresh(*model);
}

void Character::AddEquipment(const EquipInfo& part) {
    if (part.attachto.empty()) return;
    const Pooled made = BattleResourcePool::getAvailableInstance(part.resrcPath, findBone(part.attachto[0]));
    if (!made) return;
    made->setLocalPosition(part.pos);
    made->setLocalRotation(Quaternion::Euler(part.rot));
    made->setLocalScale(part.scale);
    equipments_.push_back({part.partType, made});
}
void Character::RemoveEquipment(PartType partType) {
    std::erase_if(equipments_, [partType](Equipment& each) {
        if (each.type != partType) return false;
        BattleResourcePool::poolResource(each.model);
        return true;
    });
}
void Character::showEquipment(PartType partType, bool show) {
    for (const Equipment& each : equipments_) {
        if (each.type == partType && each.model) each.model->setActive(show);
    }
}

// --- Sequences ---

const Seq* Character::findSeq(const std::string& name) const {
    return seqs_ ? seqs_->find(name) : nullptr;
}
const std::string& Character::CurSequence() const {
    static const std::string none;
    return curSequence_ ? curSequence_->name.get() : none;
}
float Character::getAniLength(const std::string& sequence) const {
    const Seq* const seq = findSeq(sequence);
    return seq && animComp_ && seq->playspeed > 0 ? animComp_->length(seq->ani.get()) / seq->playspeed : 0;
}

bool Character::StartSequence(const std::string& name, int32_t priority, bool playNow, float priorityDuration,
                              std::function<void()> onComplete) {
    const Seq* const seq = findSeq(name);
    if (!seq || (curSequence_ && priority < curSeqPriority_)) return false;
    endSequence();
    curSequence_ = seq;
    curSeqPriority_ = priority;
    curSeqPriorityDuration_ = priorityDuration;
    onComplete_ = std::move(onComplete);
    if (!animComp_ || seq->ani.empty()) return true;
    const WrapMode mode = seq->clamp ? WrapMode::ClampForever : seq->loop ? WrapMode::Loop : WrapMode::Once;
    curani_ = animComp_->play(seq->ani.get(), mode, playNow ? 0 : 0.2f);
    if (curani_) curani_->speed = getAniSpeedRate(seq->aniType) * seq->playspeed;
    return true;
}

void Character::endSequence() {
    curSequence_ = nullptr;
    if (const auto ended = std::exchange(onComplete_, nullptr)) ended();
}

void Character::StopSequence(const std::string& name, bool stopAnimation, EffectSpawner::Stop) {
    if (!curSequence_ || (!name.empty() && CurSequence() != name)) return;
    if (stopAnimation && animComp_) animComp_->stop();
    endSequence();
}

void Character::StartIdleSequence(bool force) {
    StartSequence(idleSeq, force ? 30 : 0, false, force ? 0 : -1);
}

void Character::SetMoveSeq(std::string name, int32_t priority) {
    moveSeq_ = std::move(name);
    moveSeqPriority_ = priority;
}
void Character::setMoving(bool moving) {
    if (moving == std::exchange(moving_, moving)) return;
    if (moving) {
        StartSequence(moveSeq_, moveSeqPriority_);
    } else {
        StopSequence(moveSeq_, false, EffectSpawner::Stop::Stop);
    }
}

float Character::getAniSpeedRate(AniType type) const {
    switch (type) {
        case AniType::Action:
            return actionAniSpeed_;
        case AniType::Move:
            return moveAniSpeed_;
        default:
            return pauseAni_ ? 0 : 1;
    }
}
float Character::GetTimeRate() const {
    const float rate = curSequence_ ? getAniSpeedRate(curSequence_->aniType) : 1;
    return rate < 0.2f ? 1 : rate;
}
void Character::setAniSpeed(float actionSpeed, float moveSpeed, bool pause) {
    actionAniSpeed_ = actionSpeed;
    moveAniSpeed_ = moveSpeed;
    pauseAni_ = pause;
    if (curani_ && curSequence_) {
        curani_->speed = getAniSpeedRate(curSequence_->aniType) * curSequence_->playspeed;
    }
}
void Character::makeAniRandomize() {
    if (curani_) curani_->setNormalizedTime(static_cast<float>(MersenneTwister::instance.Next(1000)) / 1000);
}

void Character::update() {
    if (curSequence_ && curSeqPriorityDuration_ >= 0 &&
        (curSeqPriorityDuration_ -= BattleTime::deltaTime()) <= 0) {
        curSeqPriority_ = 1;
        curSeqPriorityDuration_ = -1;
    }
    const bool isDone = !curSequence_ || !curani_ || !curani_->playing();
    if (isDone && actionAniSpeed_ > 0) {
        endSequence();
        if (!moving_ || !StartSequence(moveSeq_, 0)) StartIdleSequence(false);
    }
    effectSpawner.update();
}

// --- Its place and shape ---

void Character::look(const Vector3& direction) {
    const Vector3 level(direction.x, 0, direction.z);
    if (!pauseAni_ && level.sqrMagnitude() > 1e-6f) setRotation(Quaternion::LookRotation(level));
}

SceneObject* Character::findBone(const std::string& name) {
    const auto [bone, isNew] = cachedBones_.try_emplace(name);
    if (isNew) bone->second = EngineHelper::findChild(model, name);
    return bone->second;
}
SceneObject* Character::CenterBone() {
    SceneObject* const bone = findBone(chrData.centerBone());
    return bone ? bone : model.get();
}
SceneObject* Character::rightHandBone() {
    SceneObject* const hand = findBone("Bip01 R Hand");
    return hand ? hand : findBone("Bone_Rhand");
}
Vector3 Character::bodyCenter() const {
    return {0, chrData.hudHeight() / 2, 0};
}
float Character::radius() const {
    return chrData.radius2();
}
float Character::effectSize() const {
    return chrData.effectSize();
}

static Vector3 placeOf(const Maybe<Vec3>& place) {
    return place.present() ? place->ToVector3() : Vector3::zero;
}

bool Character::getSpawnArgs(const std::string& attachto, SpawnArgs& args) {
    args = {.parent = model};
    if (attachto == "center") {
        args.localAddPos = bodyCenter();
    } else if (attachto == "bottom") {
        args.localAddPos = placeOf(chrData.bottomEffPos());
    } else if (attachto == "top") {
        args.localAddPos = placeOf(chrData.topEffPos());
    } else if (!attachto.empty()) {
        SceneObject* const bone = findBone(attachto);
        if (bone) {
            args.parent = bone;
        } else {
            args.localAddPos = bodyCenter();
        }
    }
    return true;
}

void Character::playRendererEffect(const std::string& name, const std::string& shaderKeyword) {
    if (!rendererEffects_) rendererEffects_ = RendererEffectManager::CreateGroup(rendererGroup);
    RendererEffectManager::play(rendererEffects_.get(), name, shaderKeyword);
}
void Character::stopRendererEffect(const std::string& name, const std::string& shaderKeyword) {
    RendererEffectManager::stop(rendererEffects_.get(), name, shaderKeyword);
}

bool Character::getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const {
    if (!model) return false;
    pos = model->position() + hitEffectOffset();
    if (targetPivot == "center") pos += bodyCenter();
    return true;
}

} // namespace game
