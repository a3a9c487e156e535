/*
 * Picks the option stone that suits a race's class and passes the starting equipment, currencies
 * and field of a new character through a synchronizer. The choice of stone depends on the race
 * table alone and uses none of the synced values.
 */
#include "data/parameters/TeamParameter.h"

#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "sync/ISynchronizer.h"

namespace game {

void InitialTeamPotion::sync(ISynchronizer& s) {
    s.syncenum("potionType", potionType);
    s.sync("potionNum", potionNum);
    s.sync("shortcut", shortcut);
    s.sync("autouse", autouse);
}

// It is static but looks the race up in Data, so the character table has to be loaded for a
// magical result.
ItemType TeamParameter::getInitOptionItemType(const RaceType& raceType) {
    constexpr ItemType Ability_PhysicalAttack_1{4840};
    constexpr ItemType Ability_MagicalAttack_1{4842};
    const ChrData* const race = Data::GetChrData(raceType);
    // A race without a row counts as class None and so falls to the physical stone instead of
    // failing. A Wizard gets 4842, and a class not listed here gets 4840, so a new magical class
    // needs its own case.
    switch (race ? race->classType : BaseAbilityClassType::None) {
        case BaseAbilityClassType::Healer:
        case BaseAbilityClassType::Wizard:
        case BaseAbilityClassType::Warlock:
            return Ability_MagicalAttack_1;
        default:
            return Ability_PhysicalAttack_1;
    }
}

void TeamParameter::doSync(ISynchronizer& s) {
    s.checkVersion(2);
    s.syncenum("hpPotionType", hpPotionType);
    s.sync("hpPotionNum", hpPotionNum);
    s.syncenum("mpPotionType", mpPotionType);
    s.sync("mpPotionNum", mpPotionNum);
    s.sync("initialPotions", initialPotions);
    s.syncenum("initStrengthenItemType", initStrengthenItemType);
    s.sync("initStrengthenItemCount", initStrengthenItemCount);
    s.sync("initOptionItemCount", initOptionItemCount);
    s.sync("initialGold", initialGold);
    s.sync("initialCrystal", initialCrystal);
    s.sync("initialWarpPoint", initialWarpPoint);
    s.sync("initialArenaPoint", initialArenaPoint);
    s.sync("initialSkylight", initialSkylight);
    s.sync("initialFieldId", initialFieldId);
    s.sync("dropOutTime", dropOutTime);
}

} // namespace game
