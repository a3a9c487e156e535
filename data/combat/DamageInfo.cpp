/*
 * Holds the outcome of one hit and works out how the two sides change its strength. The correction
 * type depends just on which side is a player, while the correction factor comes from the races'
 * row in DamageClassAdTable and the attacker's own ability. Without a usable rate the factor is 1,
 * which leaves a product unchanged.
 */
#include "data/combat/DamageInfo.h"

#include "battle/monsters/Monster.h"
#include "core/log/Logger.h"
#include "data/combat/DamageClassAdTable.h"
#include "data/framework/Data.h"
#include "records/units/MonsterInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Null for races that the table does not set against each other.
const DefenderHitRate* findHitRate(const RaceType& attacker, const RaceType& defender) {
    // A missing table and a missing attacker row both end as null, like a missing defender, so the
    // caller has one case to handle.
    const auto* const classes = Data::GetTable<DamageClassAdTable>();
    const DamageClassData* const row = classes ? classes->Get(attacker.ToString()) : nullptr;
    return row ? row->GetClassInfo(defender) : nullptr;
}

} // namespace

DamageInfo::DamageInfo(AttributeType attrType, float damage, bool isDot, bool isBlowaway)
    : attrType(attrType), dmg(damage), realDmg(damage), isDot(isDot), isBlowaway(isBlowaway) {}

DamageInfo::CorrectionType DamageInfo::GetCorrectionType(const Monster* attacker, const Monster* defender) {
    // Null is a player here, whereas GetCorrectionDamage gives 1 for it: a null attacker against a
    // monster is P2M.
    const bool playerDefends = !defender || defender->isPlayer();
    if (!attacker || attacker->isPlayer()) return playerDefends ? CorrectionType::P2P : CorrectionType::P2M;
    return playerDefends ? CorrectionType::M2P : CorrectionType::M2M;
}

float DamageInfo::GetCorrectionDamage(const Monster* attacker, const Monster* defender) {
    if (!attacker || !defender || !attacker->isPlayer() || !defender->isPlayer()) return 1;
    const RaceType& attackerRace = attacker->getInfo()->raceType;
    const RaceType& defenderRace = defender->getInfo()->raceType;
    // A unit without a race gets 1 quietly and stays out of the error log below.
    if (attackerRace == RaceType::None || defenderRace == RaceType::None) return 1;
    const DefenderHitRate* const hitRate = findHitRate(attackerRace, defenderRace);
    if (!hitRate) {
        Logger::Error(format("defenderInfo is null, attacker:{0}, defender:{1}", attackerRace, defenderRace));
        return 1;
    }
    // With an ability of 0.2 and a race rate of 0.5 the factor is 1.2 * 0.5 = 0.6.
    return (1 + attacker->abilities.getAbility(MonsterAbilityType::PvPDmgRateUp)) * hitRate->dmgRate;
}

void DamageInfo::sync(ISynchronizer& s) {
    s.syncenum("attrType", attrType);
    s.sync("dmg", dmg);
    s.syncenum("shieldType", shieldType);
    s.sync("shieldDmg", shieldDmg);
    s.sync("realDmg", realDmg);
    s.sync("targetIsDead", targetIsDead);
    s.sync("isStrongDmg", isStrongDmg);
    s.sync("isCritical", isCritical);
    s.sync("miss", miss);
    s.sync("isDot", isDot);
}

} // namespace game
