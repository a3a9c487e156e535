#pragma once

#include "core/generic/Enum.h"
#include "data/abilities/AttributeType.h"
#include "data/states/ShieldType.h"

namespace game {

class ISynchronizer;
class Monster;

// One hit on a unit.
class DamageInfo {
public:
    AttributeType attrType = AttributeType::None;
    float dmg = 0;                           // so far; a whole number once the target took it
    ShieldType shieldType = ShieldType::All; // of the shield that absorbed a part, shieldDmg
    float shieldDmg = 0;
    float realDmg = 0; // the HP that the target lost
    bool targetIsDead = false;
    bool isStrongDmg = false;
    bool isCritical = false;
    bool miss = false; // the target evaded
    bool isDot = false;
    bool isBlowaway = false; // knocks the target away. Does not travel

    DamageInfo() = default;
    DamageInfo(AttributeType attrType, float damage, bool isDot, bool isBlowaway);

    // Who attacks whom: players (P) and all other units (M).
    GAME_NESTED_ENUM(CorrectionType, None, P2M, P2P, M2M, M2P)

    // What the formulas take into account of attacker and defender.
    struct CorrectionInfo {
        CorrectionType type = CorrectionType::None;
        float val = 1; // the factor of hits between players
    };

    // Null counts as a player.
    static CorrectionType GetCorrectionType(const Monster* attacker, const Monster* defender);
    // The factor of the two races in DamageClassAdTable and of the attacker's PvPDmgRateUp; 1 unless both are
    // players.
    static float GetCorrectionDamage(const Monster* attacker, const Monster* defender);

    void sync(ISynchronizer& s);
};

} // namespace game
