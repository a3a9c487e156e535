/*
 * Turns the row of a skill into the copies for its levels, and reads, writes and syncs that row.
 * Build first looks for a copy kept for the level; failing that, it has SkillLevelValueTable's
 * values make one, or clones the row, and keeps the result. A row can span several lines: cells
 * handles the first with oper0, Add and Write those of oper1 and operSelf. cells must run before
 * Add, because the effect paths of the operations are made from the race and number that it reads.
 */
#include "data/skills/SkillData.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/containers/CloneHelper.h"
#include "core/log/Logger.h"
#include "core/math/Vector3.h"
#include "data/csv/CSVCells.h"
#include "data/csv/MisreadCells.h"
#include "data/framework/Data.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

constexpr int32_t maxTargets = 20;
constexpr int32_t operationCell = 42; // where a line's operation begins, with its marker
constexpr int32_t oper1Marker = 1;
constexpr int32_t operSelfMarker = 99;
constexpr std::string_view endMark = "EEE";

} // namespace

// The lock in prebuilts_ covers the look-up and the storing, not the work between them. Two
// threads can thus build the same level at once; the later copy is then the one found, and the
// earlier stays valid for its holder.
const SkillData* SkillData::Build(uint8_t skillLevel) const {
    if (const SkillData* const built = FindPrebuiltSkill(skillLevel)) return built;
    const auto* const table = Data::GetTable<SkillLevelValueTable>();
    const SkillLevelValueData* const values = table ? table->getValue(raceType, skillType) : nullptr;
    const std::shared_ptr<SkillData> skill = values ? values->SetToSkillData(*this, skillLevel) : Clone();
    // The copy for level 0 says 1 here, but is kept under 0, apart from that for level 1.
    skill->setSkillLevel(std::max<uint8_t>(skillLevel, 1));
    SetPrebuiltSkill(skillLevel, skill);
    return skill.get();
}

// The copy constructor copies only the pointers, so each part is replaced by a clone; otherwise
// changing the values for one level would change the row too. The copy's prebuilts_ starts empty.
std::shared_ptr<SkillData> SkillData::Clone() const {
    const std::shared_ptr<SkillData> copy(new SkillData(*this));
    copy->projectile = CloneHelper::SafeClone(projectile);
    copy->oper0 = CloneHelper::SafeClone(oper0);
    copy->oper1 = CloneHelper::SafeClone(oper1);
    copy->operSelf = CloneHelper::SafeClone(operSelf);
    return copy;
}

// Unlike Clone, this leaves projectile and operations shared, so they must not be changed through
// the copy. The level is kept.
std::shared_ptr<const SkillData> SkillData::withMana(const Amount& mana) const {
    const std::shared_ptr<SkillData> copy(new SkillData(*this));
    copy->mana = mana;
    return copy;
}

bool SkillData::IsDamageSkill() const {
    return (oper0 && oper0->damageOp.present()) || (oper1 && oper1->damageOp.present());
}

bool SkillData::IsHeal() const {
    return (oper0 && oper0->healOp.present()) || (oper1 && oper1->healOp.present());
}

bool SkillData::hasProjectile() const {
    return projectile && !projectile->empty();
}

// A limit of 0 or less counts as none, which leaves the answer to the projectile.
bool SkillData::EffectNeedTargetListFromServer() const {
    return maxNumTargets > 0 || (projectile && projectile->needSync());
}

// A rate of 0.1 costs a unit with 500 at most 50, whatever it has left.
float SkillData::getRequireMana(const Monster* hero) const {
    if (mana.type == Amount::Type::POINT) return mana.val;
    return hero ? mana.val * hero->getMaxMp() : 0;
}

// With three offsets, index 4 gives the second one, as 4 % 3 is 1. Without offsets the area lies
// on its centre.
Vector3 SkillData::getRangePivotPos(int32_t idx) const {
    if (rangePivotPosList.empty()) return {};
    return rangePivotPosList[idx % rangePivotPosList.size()].ToVector3();
}

// A limit of 5 stays 5, while 30, 0 and -1 all give 20.
int32_t SkillData::GetMaxTargetNum() const {
    return maxNumTargets >= 1 ? std::min(maxNumTargets, maxTargets) : maxTargets;
}

const SkillOperation* SkillData::getOper(int32_t operNum) const {
    return (operNum == 0 ? oper0 : operNum == 1 ? oper1 : operSelf).get();
}

// Compares addresses, not contents. An operation of the row, asked of a built skill, is not found
// among the clones and counts as 2.
uint8_t SkillData::getOperNum(const SkillOperation* oper) const {
    return oper == oper0.get() ? 0 : oper == oper1.get() ? 1 : 2;
}

std::string_view SkillData::getOperNumStr(const SkillOperation* oper) const {
    constexpr std::string_view names[] = {"0", "1", "Self"};
    return names[getOperNum(oper)];
}

// A path of the operation's own comes first. The other is named by getOperNumStr, so the operation
// must belong to this very skill.
EffectPath SkillData::getEffPath(const SkillOperation& oper) const {
    return oper.effPath ? oper.effPath : EffectPath::createSkill(raceType, skillType, getOperNumStr(&oper));
}

bool SkillData::cells(CSVCells& c) {
    c(raceType);
    c(skillType, -1);
    // Without a race and a number there is no id, so the remaining cells are not read.
    if (raceType == RaceType::None || skillType < 0) return false;
    c(isDefault);
    c(isDefaultSkill);
    c(seq);
    c(skillicon);
    c(useChance);
    c(actionTime);
    c(preDelay);
    c(postActionDelay);
    c(postAniDelay);
    c(postMoveDelay);
    c(cooltime);
    c(mana, Amount::ZeroPoint);
    c(maxUseCount);
    c(maxUseCountResetDelay);
    c(initCameraShake);
    c(targetType, MonsterSkillTargetType::Nearest);
    c(targetPivotPos);
    c(rangeType, MonsterSkillRangeType::SingleTarget);
    c(rangePivot, MonsterWarpTargetType::Target);
    c(rangePivotPosList);
    c(applyType, MonsterSkillApplyType::Enemy);
    c(maxDist);
    c(applyAreaWidth);
    c(applyAreaHeight);
    c(maxNumTargets, -1);
    c(filter);
    c(triggerType, MonsterSkillTriggerType::Normal);
    c(triggerSubInfo);
    c(projectile);
    // Add skips operationCell cells to reach this column, so a cell put in above must move that
    // constant too. On the first line the marker decides nothing: its operation is always oper0.
    int32_t marker = 0;
    c(marker);
    operation(c, oper0, "0");
    return true;
}

void SkillData::operation(CSVCells& c, std::shared_ptr<SkillOperation>& oper, std::string_view name) {
    c(oper);
    // Only on reading, so that writing leaves the operation as it is. The names match those of
    // getOperNumStr.
    if (c.reading() && oper) oper->effPath = EffectPath::createSkill(raceType, skillType, name);
    // Starts as the mark so that writing puts it out. On reading, another text here shows that the
    // cells before it are out of step; the error is logged and the operation is kept.
    std::string end(endMark);
    c(end);
    if (end == endMark) return;
    Logger::Error(format("Oper{0} endmark is error", name));
    if (MisreadCells::areTold)
        Logger::Error(format("[SkillTable] {0}: a cell too many or too few before {1}", GetId(), endMark));
}

// Adds to the row that cells began. A line with any other marker changes nothing.
void SkillData::Add(CSVLineReader& reader) {
    CSVCells c(reader);
    c.skip(operationCell);
    int32_t marker = 0;
    c(marker);
    if (marker == oper1Marker) operation(c, oper1, "1");
    if (marker == operSelfMarker) operation(c, operSelf, "Self");
}

// Writes an operation on a line of its own.
static void WriteOperation(CSVWriter& writer, int32_t marker, std::shared_ptr<SkillOperation> oper) {
    // An empty operation gets no line.
    if (!oper || oper->empty()) return;
    writer.NextLine();
    writer.AddComma(operationCell);
    writer.ParseInt(marker);
    CSVCells c(writer);
    c(oper);
    writer.ParseString(endMark);
}

// The first line must come before those of the operations, since Add needs a row to add to.
void SkillData::Write(CSVWriter& writer) const {
    CSVTableDataMultiLine::Write(writer);
    WriteOperation(writer, oper1Marker, oper1);
    WriteOperation(writer, operSelfMarker, operSelf);
}

// skillLevel_ and the built copies are left out, so an object filled by this keeps the level it
// had.
void SkillData::sync(ISynchronizer& s) {
    s.sync("raceType", raceType);
    s.sync("skillType", skillType);
    s.sync("isDefault", isDefault);
    s.sync("isDefaultSkill", isDefaultSkill);
    s.sync("seq", seq);
    s.sync("skillicon", skillicon);
    s.sync("useChance", useChance);
    s.sync("actionTime", actionTime);
    s.sync("postActionDelay", postActionDelay);
    s.sync("postAniDelay", postAniDelay);
    s.sync("postMoveDelay", postMoveDelay);
    s.sync("preDelay", preDelay);
    s.sync("cooltime", cooltime);
    s.sync("mana", mana);
    s.sync("maxUseCount", maxUseCount);
    s.sync("maxUseCountResetDelay", maxUseCountResetDelay);
    s.sync("initCameraShake", initCameraShake);
    s.syncenum("targetType", targetType);
    s.sync("targetPivotPos", targetPivotPos);
    s.syncenum("rangeType", rangeType);
    s.syncenum("rangePivot", rangePivot);
    s.sync("rangePivotPosList", rangePivotPosList);
    s.syncenum("applyType", applyType);
    s.sync("maxDist", maxDist);
    s.sync("applyAreaWidth", applyAreaWidth);
    s.sync("applyAreaHeight", applyAreaHeight);
    s.sync("maxNumTargets", maxNumTargets);
    s.syncenum("filter", filter);
    s.syncenum("triggerType", triggerType);
    s.sync("triggerSubInfo", triggerSubInfo);
    s.syncenum("brainTrigger", brainTrigger);
    s.sync("brainTriggerArg", brainTriggerArg);
    s.sync("projectile", projectile);
    s.sync("oper0", oper0);
    s.sync("oper1", oper1);
    s.sync("operSelf", operSelf);
}

} // namespace game
