/*
 * Answers what a state is from where it came from: the row of an item skill, an operation of a
 * skill, or plain values from the server. Missing rows are replaced by defaults when a source is
 * built, so getters can read through data_ and abnormal_ without a null check. sync sends what
 * each kind needs to find itself again: an id for items, the skill and its operation for skills,
 * but type, side and units for the server's own states, which have no such row.
 */
#include "battle/states/MonsterStateSource.h"

#include "core/assets/AssetPath.h"
#include "core/effects/EffectId.h"
#include "core/text/NumberText.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/MonsterStateTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Used for a null item skill, so that data_ always points to a row.
const ItemSkillData noItemSkill;

// Built on first use and kept to the end of the program, since sources hold pointers to it. The
// type is set to None explicitly, so that a source without such an operation names no state.
const SkillAbnormalStateOpData& noAbnormalState() {
    static const SkillAbnormalStateOpData none = [] {
        SkillAbnormalStateOpData made;
        made.abnormalStateType2 = MonsterStateType::None;
        return made;
    }();
    return none;
}

const MonsterStateData* rowOf(MonsterStateType type) {
    const MonsterStateTable* const table = Data::GetTable<MonsterStateTable>();
    // None is not looked up at all, so it counts as having no row.
    return table && type != MonsterStateType::None ? table->Get(type) : nullptr;
}

} // namespace

// No effect unless a kind of source says otherwise, as items do for the state and skills for both.
EffectId MonsterStateSource::effStateId() const {
    return EffectId::Null;
}

EffectId MonsterStateSource::effShieldHitId() const {
    return EffectId::Null;
}

// --- Items ---

MonsterStateSourceItemSkill::MonsterStateSourceItemSkill(const ItemSkillData* data)
    : data_(data ? data : &noItemSkill) {
    units_ = data_->getBuffs();
}

bool MonsterStateSourceItemSkill::isPermanent() const {
    return data_->saveToDB;
}

bool MonsterStateSourceItemSkill::removeOnPkDeath() const {
    return data_->removeOnPkDeath;
}

int32_t MonsterStateSourceItemSkill::itemSkillId() const {
    return data_->id;
}

int32_t MonsterStateSourceItemSkill::itemSkillBuffType() const {
    return data_->buffType;
}

std::string MonsterStateSourceItemSkill::nameKey() const {
    return toText(data_->id);
}

TexturePath MonsterStateSourceItemSkill::icon() const {
    return data_->icon;
}

EffectId MonsterStateSourceItemSkill::effStateId() const {
    return {data_->effPath, "0"};
}

void MonsterStateSourceItemSkill::sync(ISynchronizer& s) {
    int32_t id = data_->id;
    s.sync("id", id);
    // A writer is done once the id is out. A reader replaces itself as a whole from its own table,
    // and an id that is unknown there leaves it with the default row.
    if (!s.reading()) return;
    const ItemSkillTable* const table = Data::GetTable<ItemSkillTable>();
    *this = MonsterStateSourceItemSkill(table ? table->Get(id) : nullptr);
}

// --- Skills ---

MonsterStateSourceSkill::MonsterStateSourceSkill() : MonsterStateSourceSkill(nullptr, nullptr, 0) {}

// skillOperation_ is a plain pointer. Where it points into the skill's row, holding skillData_ is
// what keeps it valid.
MonsterStateSourceSkill::MonsterStateSourceSkill(std::shared_ptr<const SkillData> skillData,
                                                 const SkillOperation* oper, uint64_t caster)
    : casterUid_(caster),
      skillData_(std::move(skillData)),
      skillOperation_(oper ? oper : &SkillOperation::Null) {
    findAbnormal();
}

// Has to run again whenever skillOperation_ changes, or abnormal_ and units_ would still describe
// the former operation.
void MonsterStateSourceSkill::findAbnormal() {
    const auto& ofOperation = skillOperation_->abnormalStateOp;
    abnormal_ = ofOperation.present() ? &*ofOperation : &noAbnormalState();
    units_ = abnormal_->units;
}

int32_t MonsterStateSourceSkill::eventCount() const {
    return abnormal_->eventCount;
}

MonsterStateType MonsterStateSourceSkill::stateType() const {
    return abnormal_->abnormalStateType2;
}

bool MonsterStateSourceSkill::isGood() const {
    return abnormal_->isGood;
}

bool MonsterStateSourceSkill::isAbnormal() const {
    // Judged by the table's row for the type, not by the operation. Without a row the state is not
    // abnormal.
    const MonsterStateData* const row = rowOf(stateType());
    return row && row->abnormal;
}

MonsterStateEventType MonsterStateSourceSkill::eventType() const {
    return abnormal_->eventType;
}

bool MonsterStateSourceSkill::isStatic() const {
    // This is the trigger of the skills that executeStaticPassiveSkill runs.
    return skillData_ && skillData_->triggerType == MonsterSkillTriggerType::OnBattleStarted;
}

MonsterStateType MonsterStateSourceSkill::onBeAttackedStateType() const {
    return abnormal_->onBeAttackedStateType;
}

float MonsterStateSourceSkill::onBeAttackedStateDuration() const {
    return abnormal_->onBeAttackedStateDuration;
}

std::string MonsterStateSourceSkill::nameKey() const {
    return skillData_ ? skillData_->GetId() : "";
}

TexturePath MonsterStateSourceSkill::icon() const {
    // Falls back from the skill's own icon to that of its race, and then to an empty one.
    if (!skillData_) return {};
    if (skillData_->skillicon) return skillData_->skillicon;
    const ChrData* const race = Data::GetChrData(skillData_->raceType);
    return race ? race->chricon() : TexturePath();
}

EffectId MonsterStateSourceSkill::effect(const char* key) const {
    // The operation decides the path and the key the effect within it, so the state and a hit on
    // its shield share one path.
    return skillData_ ? EffectId(skillData_->getEffPath(*skillOperation_), key) : EffectId::Null;
}

EffectId MonsterStateSourceSkill::effStateId() const {
    return effect("state");
}

EffectId MonsterStateSourceSkill::effShieldHitId() const {
    return effect("shieldhit");
}

void MonsterStateSourceSkill::sync(ISynchronizer& s) {
    // The caster is not passed along, so a source made for reading keeps the 0 of its default
    // constructor.
    AbnormalStateInfo::syncOperation(s, skillData_, skillOperation_);
    if (s.reading()) findAbnormal();
}

// --- The server ---

MonsterStateSourceLegacy::MonsterStateSourceLegacy(MonsterStateType type, bool isGood,
                                                   const List<SkillBuffUnit>& units)
    : stateType_(type), isGood_(isGood) {
    units_ = units;
}

bool MonsterStateSourceLegacy::removeOnDeath() const {
    const MonsterStateData* const row = rowOf(stateType_);
    // Without a row the answer is yes, so a state of unknown type doesn't outlast its holder's
    // death.
    return !row || row->removeOnDeath;
}

std::string MonsterStateSourceLegacy::nameKey() const {
    return EnumUtil<MonsterStateType>::ToString(stateType_);
}

TexturePath MonsterStateSourceLegacy::icon() const {
    const MonsterStateData* const row = rowOf(stateType_);
    return row ? row->icon : TexturePath();
}

void MonsterStateSourceLegacy::sync(ISynchronizer& s) {
    // The type leads back to a row for icon and removal, but side and units belong to this one
    // state and have to travel with it.
    s.syncenum("stateType", stateType_);
    s.sync("isGood", isGood_);
    s.sync("units", units_);
}

} // namespace game
