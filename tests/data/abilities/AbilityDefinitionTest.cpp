#include "data/abilities/AbilityDefinition.h"

#include <gmock/gmock.h>

#include "core/values/RaceType.h"
#include "data/abilities/AbilityDefinitionByRaceTypeTable.h"
#include "data/abilities/AbilityDefinitionStaticTable.h"
#include "data/abilities/AbilityIconTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using testing::ElementsAre;

// Loads the table from its text and puts what the pack gives of it into the registry.
template <template <class> class Loader, class Table>
void load(TestRegistry& registry, std::string_view text) {
    auto& loader = registry.add<Loader<Table>>("Table");
    registry.write("Table.csv", text);
    Data::SetTable(typeid(Table), loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles())));
}

TEST(AbilityDefinition, SaysWhatAnAbilityStandsForInARace) {
    TestRegistry registry;
    load<Data::CsvLoader, AbilityDefinitionStaticTable>(
        registry,
        "Id,key\n"
        "AllBase,allbase,Strength,intelligence,Stamina,,Agility\n"
        "AllBasics,no ability,MaxHp\n"
        "ResistanceAll,,FireResist\n"
        ",nothing,MaxHp\n");
    load<Data::CsvLoader, AbilityDefinitionByRaceTypeTable>(
        registry,
        "Id,key\n"
        "AllBase,other,Saint,MaxHp\n"
        "AllBasics,no ability,Saint,MaxHp\n"
        "ClassAttack,attack,Saint,MagicalAttack\n"
        "ClassMainBase,,Saint,Strength,Knight,Stamina,Saint,Intelligence\n");

    const struct {
        MonsterAbilityType type;
        const char* race;
        std::string key;
        std::vector<MonsterAbilityType> applied;
    } cases[] = {
        {AllBase, "Saint", "allbase", {Strength, Intelligence, Stamina}},
        {ResistanceAll, "Saint", "", {FireResist}},
        {ClassAttack, "Knight", "attack", {}},
        {ClassMainBase, "Saint", "Intelligence", {Intelligence}},
        {ClassMainBase, "Knight", "Stamina", {Stamina}},
        {ClassMainBase, "Archer", "ClassMainBase", {}},
        {MaxHp, "Saint", "MaxHp", {MaxHp}},
    };
    for (const auto& [type, race, key, applied] : cases) {
        const IAbilityDefinition& definition = AbilityDefinition::GetDefinition(type);
        EXPECT_EQ(definition.GetDisplayKey(RaceType(race)), key);
        EXPECT_EQ(definition.GetAppliedAbilities(RaceType(race)), applied) << key << " of " << race;
    }
    EXPECT_EQ(&AbilityDefinition::GetDefinition(MaxHp), &AbilityDefinition::GetDefinition(MaxHp));
}

TEST(AbilityIconTable, HasARowForEachAbilityThatItNames) {
    TestRegistry registry;
    load<Data::CsvSyncLoader, AbilityIconTable>(registry, "Id,_icon\nMaxHp,icons/hp\n,icons/none\n");
    const auto* const table = Data::GetTable<AbilityIconTable>();
    EXPECT_THAT(table->getIds(), ElementsAre(MaxHp));
    EXPECT_EQ(table->Get(MaxHp)->icon, TexturePath("icons/hp.png"));
}

} // namespace
} // namespace game
