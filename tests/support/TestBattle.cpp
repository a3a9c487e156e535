/*
 * Sets up a battle world without a server or loaded data, and puts units into it.
 */
#include "tests/support/TestBattle.h"

#include "data/abilities/AbilityCalcParameter.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

// Puts in an empty table only where there is none, so tables that a test has loaded stay.
template <class... Tables>
void addMissing() {
    ((Data::GetTable<Tables>() ? void() : Data::SetTable(typeid(Tables), std::make_unique<Tables>())), ...);
}

// Passes the field through, so that the tables stand before the world's constructor runs.
const FieldData& withTables(const FieldData& field) {
    addMissing<AbilityCalcParameter, BattleParameter>();
    return field;
}

} // namespace

TestBattle::TestBattle() : world(withTables(field)) {}

Monster& TestBattle::add(uint8_t kind, std::string_view race, int32_t level, int32_t teamFlag) {
    auto info = std::make_shared<MonsterInfo>();
    info->Id = Uid::genMon(kind);
    info->raceType = RaceType(std::string(race));
    info->level = level;
    auto unit = std::make_shared<Monster>(world);
    unit->init(info, teamFlag, {}, 0);
    world.addEntity(unit);
    return *unit;
}

} // namespace game
