/*
 * Picks the trigger class by the type in the skill's row and hands the new trigger its skill.
 */
#include "battle/triggers/TriggerFactory.h"

#include "battle/skills/Skill.h"
#include "battle/triggers/AttackTriggers.h"
#include "battle/triggers/DamageTriggers.h"
#include "battle/triggers/HpTriggers.h"
#include "data/skills/SkillData.h"

namespace game {

std::shared_ptr<ITrigger> TriggerFactory::createTriger(Monster&, Skill& skill) {
    using Type = MonsterSkillTriggerType;
    switch (skill.getData().triggerType) {
        case Type::HpTrigger:
            // The trigger keeps a reference to the skill and no ownership, so the skill has to
            // outlive it.
            return std::make_shared<HpTrigger>(skill);
        case Type::HpTriggerOnOff:
            return std::make_shared<HpTriggerOnOff>(skill);
        case Type::LowHpOrDeadTrigger:
            return std::make_shared<LowHpOrDeadTrigger>(skill);
        case Type::DropHpRapidly:
            return DamageTrigger::create<DropHpRapidlyTrigger>(skill);
        case Type::EveryDamage:
            return DamageTrigger::create<EveryDamageTrigger>(skill);
        case Type::StrongDamage:
            return DamageTrigger::create<StrongDamageTrigger>(skill);
        case Type::MultiHit:
            return std::make_shared<MultiHitTrigger>(skill);
        case Type::OnOtherSkill:
            return std::make_shared<OtherSkillTrigger>(skill);
        default:
            // A type without a case above ends here, so callers must expect null, and a new
            // trigger class needs its own case.
            return nullptr;
    }
}

} // namespace game
