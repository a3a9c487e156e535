/*
 * Syncs a state on a unit. Its skill and operation travel as an id, a number and a level, and
 * reading looks the rows up again.
 */
#include "data/states/AbnormalStateInfo.h"

#include "battle/states/MonsterShield.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "sync/ISynchronizer.h"

namespace game {

void AbnormalStateInfo::sync(ISynchronizer& s) {
    s.sync("uid", uid);
    s.sync("keepTime", keepTime);
    s.sync("shield", shield);
    s.sync("caster", caster);
    syncOperation(s, skillData, skillOperation);
}

void AbnormalStateInfo::syncOperation(ISynchronizer& s, std::shared_ptr<const SkillData>& skillData,
                                      const SkillOperation*& oper) {
    std::string skillId;
    uint8_t operNum = 0;
    uint8_t skillLevel = 0;
    // When there is no skill to write, the empty id and the zeros go out instead.
    if (!s.reading() && skillData) {
        skillId = skillData->GetId();
        operNum = skillData->getOperNum(oper);
        skillLevel = skillData->getSkillLevel();
    }
    s.sync("skillId", skillId);
    s.sync("opernum", operNum);
    s.sync("skillLevel", skillLevel);
    // Writing ends here, so the caller's two pointers stay untouched.
    if (!s.reading()) return;
    const auto* const skills = Data::GetTable<SkillTable>();
    skillData = SkillData::hold(skills ? skills->GetSkillByLevel(skillId, skillLevel) : nullptr);
    // The number counts within the row just held, so the skill must be set before its operation.
    oper = skillData ? skillData->getOper(operNum) : nullptr;
    if (!oper) oper = &SkillOperation::Null;
}

} // namespace game
