/*
 * Maps ability types to the five fields through one table of member pointers, which reading,
 * setting and adding share. The type's number is the index, so the table must keep the enum's
 * order from Strength, 0, to Stamina, 4.
 */
#include "data/abilities/BaseAbilityValues.h"

#include <iterator>

#include "sync/ISynchronizer.h"

namespace game {

namespace {

using Values = BaseAbilityValues;

// By MonsterAbilityType.
constexpr float Values::*fields[] = {&Values::Strength, &Values::Intelligence, &Values::Aggressive,
                                     &Values::Agility, &Values::Stamina};

// Null for all other abilities.
constexpr float Values::*fieldOf(MonsterAbilityType type) {
    // The unsigned cast turns None, -1, into the largest number, so one comparison rejects it
    // together with AllBase, 5, and those above.
    const auto index = static_cast<uint32_t>(type);
    return index < std::size(fields) ? fields[index] : nullptr;
}

} // namespace

float BaseAbilityValues::getValue(MonsterAbilityType type) const {
    const auto field = fieldOf(type);
    return field ? this->*field : 0;
}

void BaseAbilityValues::setValue(MonsterAbilityType type, float value) {
    if (const auto field = fieldOf(type)) this->*field = value;
}

void BaseAbilityValues::Add(const BaseAbilityValues& other) {
    for (const auto field : fields) this->*field += other.*field;
}

void BaseAbilityValues::sync(ISynchronizer& s) {
    s.sync("Strength", Strength);
    s.sync("Intelligence", Intelligence);
    s.sync("Aggressive", Aggressive);
    s.sync("Agility", Agility);
    s.sync("Stamina", Stamina);
}

} // namespace game
