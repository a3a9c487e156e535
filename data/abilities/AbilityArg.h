#pragma once

#include <cstdint>

#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// The constants of the combat formulas (AbilityCalcParameter). Rates and chances go from 0 to 1.
class AbilityArg {
public:
    // Maximum HP: of units that are no heroes, then of heroes.
    float HP_BASE = -2000;
    float HP_INCPERLV_A = 2.2f;
    float HP_Hero_Totalmon_Inclination_2 = 0.02f;
    float HP_Hero_Totalmon_Inclination_1 = 1.02f;
    float HP_Hero_Totalmon_1 = 420;
    float HP_Hero_Inclination_2 = -23;
    float HP_Hero_Inclination_1 = 13;
    float HP_Hero_base = 3500;

    // Maximum MP.
    float MANA_INCPERLV_A = 5;
    float MANA_INCPERINT_A = 3.5f;
    float MANA_INT_CONST_1 = 1;
    float MANA_INT_CONST_2 = 1.3f;

    // Defence.
    float PHY_DEF_MAX = 10000;
    float MAG_DEF_MAX = 10000;
    float PHY_DEF_RATE_STA = 1.8f;
    float PHY_DEF_RATE_POW = 1.8f;
    float PHY_DEF_RATE = 2.2f;
    float PHY_DEF_CONST_1 = 200;
    float MAG_DEF_RATE_INT = 1.8f;
    float MAG_DEF_RATE_AGI = 1.8f;
    float MAG_DEF_RATE = 2.2f;
    float MAG_DEF_CONST_1 = 200;
    float MAG_DEF_CONST_2 = 1;

    // Attack.
    float PHYATTACK_INCPERLV = 2.2f;
    float PHYATTACK_STAT_RATE1 = 2;
    float PHYATTACK_STAT_RATE2 = 2.2f;
    float PHYATTACK_CONST_1 = 1500;
    float PHYATTACK_CONST_2 = 1500;
    float MAGATTACK_INCPERLV = 2.2f;
    float MAGATTACK_STAT_RATE1 = 2;
    float MAGATTACK_STAT_RATE2 = 2.2f;
    float MAGATTACK_CONST_1 = 1500;
    float MAGATTACK_CONST_2 = 1500;

    // No formula uses these.
    float ATTDEF_ADD_DEFAULT = 0;
    float MAGATTACK_SKILL_RATE = 2;
    float PHYATTACK_SKILL_RATE = 2;
    float HP_RECOVER_RATE_STA = 1.1f;
    float HP_RECOVER_RATE_AGI = 1.1f;
    float HP_RECOVER_RATE = 1.3f;
    float HP_RECOVER_CONST_1 = 0.14f;
    float HP_RECOVER_CONST_2 = 30;

    // HP recovery.
    float HPRecover_Hero_Totalmon_Inclination_2 = 0.02f;
    float HPRecover_Hero_Totalmon_Inclination_1 = 1.01f;
    float HPRecover_Hero_Totalmon_1 = 100;
    float HPRecover_Hero_Inclination_2 = -1;
    float HPRecover_Hero_Inclination_1 = 2;
    float HPRecover_Hero_base = 210;

    // No formula uses these.
    float MP_RECOVER_RATE_INT = 1.1f;
    float MP_RECOVER_RATE_AGG = 0.2f;
    float MP_RECOVER_RATE = 1.5f;
    float MP_RECOVER_CONST_1 = 0.3f;
    float MP_RECOVER_CONST_2 = 30;

    // MP recovery.
    float MPRecover_Hero_Totalmon_Inclination_2 = 0.03f;
    float MPRecover_Hero_Totalmon_Inclination_1 = 1.03f;
    float MPRecover_Hero_Totalmon_1 = 1.01f;
    float MPRecover_Hero_Inclination_2 = 70;
    float MPRecover_Hero_Inclination_1 = 1.06f;
    float MPRecover_Hero_base = -30;

    // Speeds of heroes.
    float MOVESPEED_AGI_CONST_1 = 2;
    float MOVESPEED_AGI_CONST_2 = 4;
    float ATTACKSPEED_AGG_CONST_1 = 100;
    float ATTACKSPEED_AGG_CONST_2 = 5;
    float ATTACKSPEED_AGG_RATE = 0.8f;
    float ATTACKSPEED_AGI_CONST_1 = 10;
    float ATTACKSPEED_AGI_RATE = 0.1f;
    float ATTACKSPEED_CONST = 1.8f;

    // Critical hits: the factor of their damage, their least and greatest chance, and the ability.
    float criticalDamageRate = 1.5f;
    float criticalMinChance = 0;
    float criticalMaxChance = 0.5f;
    float CRITICAL_AGI_RATE = 0.5f;
    float CRITICAL_AGG_RATE = 0.3f;
    float CRITICAL_STR_RATE = 0.1f;
    float CRITICAL_CONST_1 = 2.5f;
    float CRITICAL_CONST_2 = 0.001f;

    // No formula uses these.
    float LIGHTNING_RESIST_DEF_VAL = 1;
    float POISON_RESIST_DEF_VAL = 1;
    float FIRE_RESIST_DEF_VAL = 1;
    float ICE_RESIST_DEF_VAL = 1;
    float RESIST_MIN_VAL = 0.5f;
    float RESIST_MIN_VAL_WITHITEM = 0.1f;
    int32_t RESIST_STATS_INC_LEVEL_MAX = 50;
    float RESIST_STAT_APPLY_RATE = 0.3f;
    float EVADE_AGI_RATE = 0.5f;
    float EVADE_CONST_1 = 0.1f;
    float EVADE_CONST_2 = 0.01f;

    // Evasion.
    float EVADE_Hero_Totalmon_Inclination_2 = 0.3f;
    float EVADE_Hero_Totalmon_Inclination_1 = 1.008f;
    float EVADE_Hero_Totalmon_1 = 0.001f;
    float EVADE_Hero_Inclination_2 = 250;
    float EVADE_Hero_Inclination_1 = 70;
    float EVADE_Hero_base = 0.157f;

    // No formula uses these.
    float DAMAGERD_DEF_DENOMINATOR = 100;
    float DAMAGERD_DEF_NUMERATOR = 100;
    float DAMAGERD_DEF_MIN = 5;
    float DAMAGERD_LV_MIN = 5;
    float DAMAGERD_LV_RATE = 10; // but their trace shows it
    float DEFENCE_RATE_CONST = 3;
    float DAMAGE_RATE_CONST = 0.92f;
    int32_t PARTYEXPPENALTY_LEVELDIFF_START = 10; // these two come from the JSON text only
    int32_t PARTYEXPPENALTY_LEVELDIFF_END = 20;

    // What defence leaves of an attack.
    float UP_DEFENCE_CONST_1 = 1;
    float UP_DEFENCE_CONST_2 = 0.75f;
    float UP_ATTACK_CONST_1 = 0.0121f;
    float UP_ATTACK_CONST_2 = 1.85f;
    float UP_ATTACK_DAMAGE_CONST_1 = 2.25f;
    float UP_DEFENCE_DAMAGE_CONST_1 = 2.25f;
    float UP_DEFENCE_DAMAGE_CONST_2 = 0.1f;
    float LAST_ADJUST_DAMAGE_CONST_1 = 0.3f;

    // The factor of an attack, by who attacks whom: P stands for players, M for all others.
    float ADJUST_ATK_CONST_1 = 3;
    float ADJUST_ATK_CONST_P2M_1 = 3;
    float ADJUST_ATK_CONST_P2P_1 = 3;
    float ADJUST_ATK_CONST_M2M_1 = 3;
    float ADJUST_ATK_CONST_M2P_1 = 3;

    // The greatest values of some abilities.
    float MAX_RESIST = 0.8f;        // on top of 1
    float MAX_ALLDEFRESRATE = 0.8f; // 0 for no limit, as the absorb rates and the cooltime have it
    float MAX_ABSORBRATE = 0.8f;
    float MAX_CRITICALRESIST = 0.7f;
    float MAX_ACCURACY = 0.7f;
    float MAX_COOLTIMEREDUCE = 0.7f;

    float PVP_CC_BASECHANCE_RATE = 1;      // multiplies the chance of crowd control between players
    float DAMAGED_ITEM_ABILITYRATE = 0.5f; // what a broken item still gives

    JSON_MEMBERS(HP_BASE, HP_INCPERLV_A, HP_Hero_Totalmon_Inclination_2, HP_Hero_Totalmon_Inclination_1,
                 HP_Hero_Totalmon_1, HP_Hero_Inclination_2, HP_Hero_Inclination_1, HP_Hero_base,
                 MANA_INCPERLV_A, MANA_INCPERINT_A, MANA_INT_CONST_1, MANA_INT_CONST_2, PHY_DEF_MAX,
                 MAG_DEF_MAX, PHY_DEF_RATE_STA, PHY_DEF_RATE_POW, PHY_DEF_RATE, PHY_DEF_CONST_1,
                 MAG_DEF_RATE_INT, MAG_DEF_RATE_AGI, MAG_DEF_RATE, MAG_DEF_CONST_1, MAG_DEF_CONST_2,
                 PHYATTACK_INCPERLV, PHYATTACK_STAT_RATE1, PHYATTACK_STAT_RATE2, PHYATTACK_CONST_1,
                 PHYATTACK_CONST_2, MAGATTACK_INCPERLV, MAGATTACK_STAT_RATE1, MAGATTACK_STAT_RATE2,
                 MAGATTACK_CONST_1, MAGATTACK_CONST_2, ATTDEF_ADD_DEFAULT, MAGATTACK_SKILL_RATE,
                 PHYATTACK_SKILL_RATE, HP_RECOVER_RATE_STA, HP_RECOVER_RATE_AGI, HP_RECOVER_RATE,
                 HP_RECOVER_CONST_1, HP_RECOVER_CONST_2, HPRecover_Hero_Totalmon_Inclination_2,
                 HPRecover_Hero_Totalmon_Inclination_1, HPRecover_Hero_Totalmon_1,
                 HPRecover_Hero_Inclination_2, HPRecover_Hero_Inclination_1, HPRecover_Hero_base,
                 MP_RECOVER_RATE_INT, MP_RECOVER_RATE_AGG, MP_RECOVER_RATE, MP_RECOVER_CONST_1,
                 MP_RECOVER_CONST_2, MPRecover_Hero_Totalmon_Inclination_2,
                 MPRecover_Hero_Totalmon_Inclination_1, MPRecover_Hero_Totalmon_1,
                 MPRecover_Hero_Inclination_2, MPRecover_Hero_Inclination_1, MPRecover_Hero_base,
                 MOVESPEED_AGI_CONST_1, MOVESPEED_AGI_CONST_2, ATTACKSPEED_AGG_CONST_1,
                 ATTACKSPEED_AGG_CONST_2, ATTACKSPEED_AGG_RATE, ATTACKSPEED_AGI_CONST_1, ATTACKSPEED_AGI_RATE,
                 ATTACKSPEED_CONST, criticalDamageRate, criticalMinChance, criticalMaxChance,
                 CRITICAL_AGI_RATE, CRITICAL_AGG_RATE, CRITICAL_STR_RATE, CRITICAL_CONST_1, CRITICAL_CONST_2,
                 LIGHTNING_RESIST_DEF_VAL, POISON_RESIST_DEF_VAL, FIRE_RESIST_DEF_VAL, ICE_RESIST_DEF_VAL,
                 RESIST_MIN_VAL, RESIST_MIN_VAL_WITHITEM, RESIST_STATS_INC_LEVEL_MAX, RESIST_STAT_APPLY_RATE,
                 EVADE_AGI_RATE, EVADE_CONST_1, EVADE_CONST_2, EVADE_Hero_Totalmon_Inclination_2,
                 EVADE_Hero_Totalmon_Inclination_1, EVADE_Hero_Totalmon_1, EVADE_Hero_Inclination_2,
                 EVADE_Hero_Inclination_1, EVADE_Hero_base, DAMAGERD_DEF_DENOMINATOR, DAMAGERD_DEF_NUMERATOR,
                 DAMAGERD_DEF_MIN, DAMAGERD_LV_MIN, DAMAGERD_LV_RATE, DEFENCE_RATE_CONST, DAMAGE_RATE_CONST,
                 PARTYEXPPENALTY_LEVELDIFF_START, PARTYEXPPENALTY_LEVELDIFF_END, UP_DEFENCE_CONST_1,
                 UP_DEFENCE_CONST_2, UP_ATTACK_CONST_1, UP_ATTACK_CONST_2, UP_ATTACK_DAMAGE_CONST_1,
                 UP_DEFENCE_DAMAGE_CONST_1, UP_DEFENCE_DAMAGE_CONST_2, LAST_ADJUST_DAMAGE_CONST_1,
                 ADJUST_ATK_CONST_1, ADJUST_ATK_CONST_P2M_1, ADJUST_ATK_CONST_P2P_1, ADJUST_ATK_CONST_M2M_1,
                 ADJUST_ATK_CONST_M2P_1, MAX_RESIST, MAX_ALLDEFRESRATE, MAX_ABSORBRATE, MAX_CRITICALRESIST,
                 MAX_ACCURACY, MAX_COOLTIMEREDUCE, PVP_CC_BASECHANCE_RATE, DAMAGED_ITEM_ABILITYRATE)

    void sync(ISynchronizer& s);
};

} // namespace game
