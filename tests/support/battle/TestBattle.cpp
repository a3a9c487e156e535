/*
 * Sets up a battle world that acts as a server and puts units into it. Both constructors pass
 * their field through withTables, so that the fallback tables are in the shared Data before the
 * world's constructor runs. The battle does not take them out again.
 */
#include "tests/support/battle/TestBattle.h"

#include "data/abilities/AbilityCalcParameter.h"
#include "data/combat/LevelDifferPvPDamageTable.h"
#include "data/combat/LevelDifferReduceTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

template <class Table>
void addMissing(std::unique_ptr<Table> table = std::make_unique<Table>()) {
    // A table that is already there stays, and the one passed in is dropped.
    if (!Data::GetTable<Table>()) Data::SetTable(typeid(Table), std::move(table));
}

// Units of no race have 1 HP.
std::unique_ptr<AbilityCalcParameter> oneHp() {
    auto table = std::make_unique<AbilityCalcParameter>();
    table->args.HP_BASE = 2;
    return table;
}

// Levels make no difference.
std::unique_ptr<LevelDifferReduceTable> sameDamage() {
    auto row = std::make_unique<ReduceData>();
    row->rate_pvp = row->rate_playerToMob = row->rate_mobToPlayer = Amount::Rate(1);
    auto table = std::make_unique<LevelDifferReduceTable>();
    table->Add(std::move(row));
    table->OnPostLoadData(true);
    return table;
}

const FieldData& withTables(const FieldData& field) {
    addMissing(oneHp());
    addMissing<BattleParameter>();
    addMissing<LevelDifferPvPDamageTable>();
    addMissing(sameDamage());
    return field;
}

} // namespace

// The world's constructor still meets the field's default type, since the type is set only after
// it.
TestBattle::TestBattle(BattleType type) : world(withTables(field)) {
    field.type = type;
    world.isServer = true;
}

TestBattle::TestBattle(const FieldData& ground, int32_t seed) : world(withTables(ground), seed) {
    world.isServer = true;
}

Monster& TestBattle::add(uint8_t kind, std::string_view race, int32_t level, int32_t teamFlag) {
    auto info = std::make_shared<MonsterInfo>();
    info->Id = Uid::genSpawn(kind); // in one order, also when the clock moves on meanwhile
    info->raceType = RaceType(std::string(race));
    info->level = level;
    auto unit = std::make_shared<Monster>(world);
    unit->init(info, teamFlag, {}, 0);
    world.addEntity(unit);
    // The local pointer ends here, so the reference is good only while the world keeps the unit.
    return *unit;
}

} // namespace game
