// What a character looks like, and where its effects go. Its sequences are in CharacterSequences.cpp.
#include "client/battle/presentation/character/Character.h"

#include "client/battle/presentation/character/AnimationCallback.h"
#include "client/battle/presentation/character/Factory.h"
#include "client/battle/presentation/mood/MoodConfig.h"
#include "client/battle/presentation/mood/RimLightReceiver.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/widgets/ModelViewerHelper.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "core/text/TextUtil.h"
#include "data/characters/ChrData.h"
#include "data/characters/looks/SeqTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemSlotTypeUtil.h"
#include "data/items/models/PartType.h"

namespace game {

static Vector3 vectorOf(const Maybe<Vec3>& vec, const Vector3& otherwise = {}) {
    return vec.present() ? vec->ToVector3() : otherwise;
}

// The row is kept by reference, so it must outlive the character. model is declared before tasks_
// and is therefore ready when the task component is added to it.
Character::Character(bool myChr, bool boss, uint64_t selfId, const ChrData& row, SceneObject* parent)
    : chrData(row),
      model(SceneObject::create(row.id.ToString(), parent)),
      effectSpawner(myChr, boss),
      myChr_(myChr),
      boss_(boss),
      selfId_(selfId),
      onPositionedUI_(parent && parent->getInParents<ModelViewerHelper>()),
      tasks_(model->add<Component>()) {
    if (parent) model->layer = parent->layer;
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
    // Takes the first of the three that the race has; if it has none, idleSeq is left at
    // "LobbyAni_stand", the last one tried.
    for (const std::string& idle : {preferIdleSeq, std::string("idle"), std::string("LobbyAni_stand")}) {
        made->idleSeq = idle;
        if (made->HasSequence(idle)) break;
    }
    made->Refresh(items);
    return made;
}

// The order matters. Dressing stops first, so that no late body or clothes arrive, and the
// callbacks are emptied before endRun, so that ending the sequence calls neither. Effects leave
// the materials before the meshes are destroyed, and firstBody_ goes after ClearEquipments, which
// may just have filled it. The body returns to the pool while the root still stands.
Character::~Character() {
    dressing_.stop();
    onChange_ = onComplete_ = nullptr;
    endRun(EffectSpawner::Stop::Stop);
    effectSpawner.destroyAll(EffectSpawner::Stop::Immeidiate);
    giveLooksBack();
    ClearEquipments();
    firstBody_.Destroy();
    if (anicallback_) anicallback_->Stop();
    if (animComp_) animComp_->stop(); // who gets the body next does not rise from this one's pose
    BattleResourcePool::poolResource(body_);
    if (model) model->destroy();
}

// --- Its body ---

void Character::OnModelLoaded(Pooled body) {
    body_ = body;
    SceneObject* const found = body ? body.get() : SceneObject::create("NullModel", model);
    // All three are set each time, because a pooled body may still have the placement of its last
    // owner.
    found->setLocalPosition(vectorOf(chrData.movePivot()));
    found->setLocalRotation({});
    found->setLocalScale(vectorOf(chrData.scale(), Vector3::one));
    // Names looked up before the body came are cached as not found and would stay so.
    cachedBones_.clear();
    animComp_ = found->getInTree<Animation>();
    if (!animComp_) animComp_ = found->add<Animation>();
    anicallback_ = &animComp_->object()->need<AnimationCallback>();
    skinnedMeshHolder_ = &found->need<SkinnedMeshHolder>();
    // A pooled body may bring its holder along, so the list is emptied before filling, or bones
    // would pile up.
    skinnedMeshHolder_->weaponAttachTo.clear();
    if (chrData.defaultmeshes().present()) {
        for (const std::string& bone : chrData.defaultmeshes()->weaponAttachTo) {
            skinnedMeshHolder_->weaponAttachTo.push_back(bone);
        }
    }
}

// --- What it wears ---

// Takes off all effects, before anything that the character wears goes to somebody else.
void Character::giveLooksBack() {
    // The effect group was made from rendererGroup and therefore goes before that is released.
    // looks_ is left alone, since showLooks plays from it again once the clothes have changed.
    rendererEffects_ = nullptr;
    rendererGroup.release();
    cachedBones_.clear(); // some may be of its clothes
}
// Gives what it wears now the effects that the rest of the character has, and the light of the stage.
void Character::showLooks() {
    for (auto* const each : model->allInTree<RimLightReceiver>())
        MoodConfig::instance().refreshRimColor(*each);
    rendererGroup.Refresh(*model);
    // Walks a copy, since playRendererEffect writes to looks_ itself.
    for (const auto& [name, shaderKeyword] : std::map(looks_)) playRendererEffect(name, shaderKeyword);
}

// Only the latest request counts, and it does all that earlier ones had left to do.
void Character::Refresh(const Items& items) {
    // Stopping the old routine keeps an earlier, slower request from dressing the character after
    // a newer one.
    dressing_.stop();
    dressing_ = tasks_->startForLife(Factory::Dress(this, ItemSlotTypeUtil::RemoveStatEquipment(items)));
}

// Effects come off before the old meshes go; visibility, effects and layer follow only after the
// last mount, as they have to reach the new meshes too. A FacialAni entry is not mounted: it just
// names the group for the face, and the last one counts.
void Character::wear(const std::vector<EquipInfo>& parts, const WeaponData* weaponData) {
    giveLooksBack();
    ClearEquipments();
    const EquipInfo* face = nullptr;
    for (const EquipInfo& part : parts) {
        if (part.partType == PartType::FacialAni) {
            face = &part;
        } else {
            mount(part, part.partType == PartType::Weapon ? weaponData : nullptr);
        }
    }
    changeFacialAni(face ? face->facialAni : Text());
    if (myChr_) {
        for (auto* const each : model->allInTree<SkinnedRenderer>()) each->updatesOffScreen = true;
    }
    // Comes after the ordinary parts, so that mount removes one of the same type and the extra one
    // wins.
    for (const EquipInfo& part : besides_) mount(part, nullptr);
    showParts();
    showLooks();
    EngineHelper::setLayer(model->layer, model);
    restart();
    if (onWorn) onWorn();
}

// Keeps at most one entry per type by removing the old one first. Without a holder the entry is
// still made, but gets no mesh.
void Character::mount(const EquipInfo& part, const WeaponData* weaponData) {
    remove(part.partType);
    equipments_.push_back({part.partType});
    Equipment& added = equipments_.back();
    if (!skinnedMeshHolder_) return;
    const bool isSkin = part.attachto.empty();
    added.meshSet =
        isSkin ? skinnedMeshHolder_->AddMesh(part.resrcPath) : skinnedMeshHolder_->Attach(part, weaponData);
    const auto isFirst = [](const Equipment& each) { return each.isFirstBody; };
    // Flags the first skinned mesh, and only while firstBody_ is unset: of two skins mounted in
    // turn, the first gets the flag and the second finds it taken. The new entry is in the list
    // already, but its own flag is still false here.
    added.isFirstBody = isSkin && !firstBody_ && std::ranges::none_of(equipments_, isFirst);
}
void Character::remove(PartType partType) {
    std::erase_if(equipments_, [partType](Equipment& each) {
        if (each.type == partType) each.meshSet.Destroy();
        return each.type == partType;
    });
}
// The first mesh on the bones stays with them, hidden.
void Character::ClearEquipments() {
    // mount flags at most one entry, and none once firstBody_ is filled, so the assignment below
    // does not displace an earlier mesh.
    for (Equipment& each : std::exchange(equipments_, {})) {
        if (each.isFirstBody) {
            each.meshSet.show(false);
            firstBody_ = each.meshSet;
        } else {
            each.meshSet.Destroy();
        }
    }
}

// Being in besides_, the part is mounted again by each later wear. It replaces a worn part of its
// type, which RemoveEquipment does not bring back; the next wear does.
void Character::AddEquipment(const EquipInfo& part) {
    std::erase_if(besides_, [&](const EquipInfo& each) { return each.partType == part.partType; });
    besides_.push_back(part);
    giveLooksBack();
    mount(part, nullptr);
    showLooks();
}
void Character::RemoveEquipment(PartType partType) {
    std::erase_if(besides_, [partType](const EquipInfo& each) { return each.partType == partType; });
    // besides_ is cleaned before this test, so a part that is not mounted yet will not turn up
    // with the next wear either.
    if (std::ranges::find(equipments_, partType, &Equipment::type) == equipments_.end()) return;
    giveLooksBack();
    remove(partType);
    showLooks();
}
std::vector<std::pair<PartType, SceneObject*>> Character::parts() const {
    std::vector<std::pair<PartType, SceneObject*>> found;
    for (const Equipment& each : equipments_) {
        for (SceneObject* const model : each.meshSet.models()) found.emplace_back(each.type, model);
    }
    return found;
}
void Character::showEquipment(PartType partType, bool show) {
    // erase and insert tell whether the set really changed: hiding a type twice does not rebuild
    // the effects twice. The set outlasts changes of clothes.
    const bool changes = show ? hidden_.erase(partType) > 0 : hidden_.insert(partType).second;
    if (changes) changeParts();
}
// What is not seen takes part in no effect, and has none left when it is seen again.
void Character::changeParts() {
    giveLooksBack();
    showParts();
    showLooks();
}
// A sequence may do without weapons as long as it plays.
void Character::showParts() const {
    for (const Equipment& each : equipments_) {
        const bool isInHand = each.type == PartType::Weapon || each.type == PartType::Shield;
        each.meshSet.show(!hidden_.contains(each.type) && (showingWeapon_ || !isInHand));
    }
}
void Character::showWeapons(bool show) {
    for (const PartType hand : {PartType::Weapon, PartType::Shield}) showEquipment(hand, show);
}
void Character::ActiveWeaponEffect(bool active) {
    if (skinnedMeshHolder_) skinnedMeshHolder_->ActiveWeaponEffect(active);
}

// --- Its face ---

void Character::changeFacialAni(const Text& groupName) {
    // An empty name falls back to the group of the row; if that is empty too, face_ keeps the
    // group it had.
    const Text& group = groupName.empty() ? chrData.facialAni() : groupName;
    if (!group.empty()) face_.setGroup(group);
    // Dropped so that GetFaceMaterial searches the present mesh instead of returning the material
    // of the former face.
    faceMaterial_ = nullptr;
    face_.play("idle", GetFaceMaterial());
}
// Searches on demand and keeps a hit. A miss is not kept, so a later call searches again.
Material* Character::GetFaceMaterial() {
    if (faceMaterial_ || !face_.hasGroup()) return faceMaterial_;
    const auto face = std::ranges::find(equipments_, PartType::Face, &Equipment::type);
    const SceneObject* const mesh = face == equipments_.end() ? nullptr : face->meshSet.model();
    Renderer* const renderer = mesh ? mesh->getInTree<Renderer>() : nullptr;
    if (renderer && !renderer->materials.empty()) faceMaterial_ = renderer->ownMaterials()[0];
    return faceMaterial_;
}

// --- Its place and shape ---

void Character::look(const Vector3& direction) {
    // Without its height the direction cannot tilt the character. One straight up, such as (0, 5,
    // 0), leaves nothing to face and is ignored.
    const Vector3 level(direction.x, 0, direction.z);
    if (!pauseAni_ && level.sqrMagnitude() > 1e-6f) setRotation(Quaternion::LookRotation(level));
}

SceneObject* Character::findBone(const std::string& name) const {
    // A bone that is not found is cached as null too. A name is thus searched once until the cache
    // is cleared, which has to happen when new parts bring bones.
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

// --- Effects on it ---

bool Character::getTrailPos(float rate, const Vector3& startPos, const Vector3& targetPos,
                            Vector3& pos) const {
    // Rate 0 is the target and 1 the start: with the target at x = 0 and the start at x = 8, rate
    // 0.25 gives x = 2.
    pos = Vector3::Lerp(targetPos, startPos, MathHelper::Clamp01(rate));
    return true;
}

// Fixed words are tested before bone names, so a bone called "top" cannot be reached. An unknown
// name ends at the body's centre, and the result is true in every case.
bool Character::getSpawnArgs(const std::string& attachto, SpawnArgs& args) {
    const Vector3 center = bodyCenter(), top = vectorOf(chrData.topEffPos());
    args = {.parent = model};
    if (attachto.empty()) return true;
    if (attachto == "center") {
        args.localAddPos = center;
    } else if (attachto == "bottom") {
        args.localAddPos = vectorOf(chrData.bottomEffPos());
    } else if (attachto == "top") {
        args.localAddPos = top;
    } else if (attachto == "shadow") {
        args = {.parent = CenterBone(), .isShadowBone = true};
    } else if (attachto == "!center" || attachto == "_center") {
        // '!' puts the effect beside the model, under its parent, and '_' on the centre bone; in
        // both cases height is given instead of localAddPos.
        args = {.parent = attachto[0] == '!' ? model->parent() : CenterBone(),
                .stayOn = true,
                .height = center.y};
    } else if (attachto == "!bottom" || attachto == "_bottom") {
        args = {.parent = attachto[0] == '!' ? model->parent() : CenterBone(), .stayOn = true};
    } else if (attachto == "!top" || attachto == "_top") {
        args = {.parent = model->parent(), .stayOn = true, .height = top.y};
    } else if (SceneObject* const bone = findBone(attachto)) {
        args.parent = bone;
    } else {
        args.localAddPos = center;
    }
    return true;
}

void Character::playRendererEffect(const std::string& name, const std::string& shaderKeyword) {
    const auto* const manager = RendererEffectManager::Instance.get();
    const RendererEffect* const effect = manager ? manager->load(name) : nullptr;
    if (!effect) return;
    // Effects that play once are not remembered, or showLooks would play them again at each change
    // of clothes.
    if (effect->style != EaseValue::Style::Once) looks_[name] = shaderKeyword;
    if (!rendererEffects_) rendererEffects_ = RendererEffectManager::CreateGroup(rendererGroup);
    RendererEffectManager::play(rendererEffects_.get(), name, shaderKeyword);
    if (rendererGroup.GetAlpha() != 1) rendererGroup.Refresh(*model); // it may have other materials now
}
void Character::stopRendererEffect(const std::string& name, const std::string& shaderKeyword) {
    // Forgotten as well as stopped, so that the next showLooks does not bring it back.
    looks_.erase(name);
    RendererEffectManager::stop(rendererEffects_.get(), name, shaderKeyword);
}

bool Character::getEffectTargetPos(const std::string& targetPivot, Vector3& pos) const {
    pos = {};
    if (!model) return false;
    pos = model->position();
    const std::string pivot = toLower(targetPivot);
    if (pivot == "center" || pivot == "_center") {
        pos += bodyCenter();
    } else if (pivot == "bottom") {
        pos += vectorOf(chrData.bottomEffPos());
    } else if (pivot == "top") {
        pos += vectorOf(chrData.topEffPos());
    } else if (pivot == "_top") {
        // "_top" takes only the height, "top" the sideways offset as well.
        pos.y += vectorOf(chrData.topEffPos()).y;
    } else if (!pivot.empty() && pivot != "shadow" && pivot != "_bottom") {
        const SceneObject* const bone = findBone(pivot);
        pos = bone ? bone->position() : pos + bodyCenter();
    }
    pos += hitEffectOffset();
    return true;
}

} // namespace game
