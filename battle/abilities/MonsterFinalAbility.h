#pragma once

#include <cstdint>

#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class AbilityReviseData;

// One ability of one unit: its base, the buffs on it and what comes of them. Static buffs stay as long as the
// unit's description, mutable ones come and go with states and operations. Rates are whole numbers of
// 1/100000, so that what was added can be taken back exactly.
class MonsterFinalAbility {
public:
    float staticValue = 0; // with the static buffs
    float value = 0;       // what fights use: with all buffs, revised
    float dispValue = 0;   // what players see: not revised
    float staticBuffPoint = 0;
    int32_t staticBuffRate = 0;
    float mutableBuffPoint = 0;
    int32_t mutableBuffRate = 0;

    void Clear() { *this = {}; }

    // Works out the static value from the base, and then the others. There may be no revision.
    void init(float org);
    void calc(const AbilityReviseData* reviseData);

    // What all buffs add: as they are, and as a part of the base.
    void getPointAndRate(float& point, float& rate) const;

    void addStatic(MonsterAbilityType abilType, Amount::Type type, float val);
    void removeStatic(MonsterAbilityType abilType, Amount::Type type, float val);
    void addMutable(MonsterAbilityType abilType, Amount::Type type, float val);
    void removeMutable(MonsterAbilityType abilType, Amount::Type type, float val);

    static float applyBuff(float initVal, float buffPoint, int32_t buffRate);
    static float FromFloatPoint(int32_t rate) { return static_cast<float>(rate) * 0.00001f; }
    static int32_t ToIntPoint(float rate);
};

} // namespace game
