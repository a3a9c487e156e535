/*
 * Scales the damage rate and the state amounts of a row's oper0 by a strength that is fixed at
 * construction. applySkill asks isNotAvail first and only then the virtual damageFactor, whose
 * default reads the attack of the unit's owner. A kind that keeps this default must therefore
 * refuse units without an owner in isNotAvail.
 */
#include "battle/skills/SkillModifier.h"

#include "battle/monsters/Monster.h"
#include "data/framework/Data.h"
#include "data/pets/PetSkillLevelTable.h"
#include "data/pets/PetTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

Amount powerOf(const Monster& pet) {
    if (!pet.isPet()) return Amount::Rate(1);
    const PetData* const row = Data::GetPetData(pet.getInfo()->raceType.ToString());
    const auto* const levels = Data::GetTable<PetSkillLevelTable>();
    // A pet without a table, a level row or a row of its own gets ZeroPoint; a unit that is no pet
    // has already got a rate of 1.
    const PetSkillLevelData* const level = levels ? levels->Get(pet.Level()) : nullptr;
    return row && level ? level->GetValue(row->petSkillLevelType) : Amount::ZeroPoint;
}

} // namespace

void SkillModifier::applySkill(SkillData& row) const {
    if (isNotAvail() || !row.oper0) return;
    SkillOperation& operation = *row.oper0;
    if (operation.damageOp.present()) operation.damageOp.edit().dmgRate *= damageFactor(operation);
    if (operation.abnormalStateOp.present() && operation.abnormalStateOp->units.present()) {
        for (SkillBuffUnit& unit : operation.abnormalStateOp.edit().units.edit()) {
            unit.amount.val *= ability.val;
        }
    }
}

// The owner is not checked here. With an attack of 200 and a strength of 0.5, dmgRate is
// multiplied by 100.
float SkillModifier::damageFactor(const SkillOperation& operation) const {
    return self().owner()->abilities.getInitialAttackPower(operation.damageOp->attrType) * ability.val;
}

HeroSkillModify::HeroSkillModify(const Monster& self) : SkillModifier(self, Amount::Rate(0)) {}

bool HeroSkillModify::isNotAvail() const {
    return !self().isPlayer();
}

float HeroSkillModify::damageFactor(const SkillOperation&) const {
    return ability.val;
}

PetSkillModify::PetSkillModify(const Monster& self) : SkillModifier(self, powerOf(self)) {}

bool PetSkillModify::isNotAvail() const {
    return !self().isPet() || !self().owner();
}

} // namespace game
