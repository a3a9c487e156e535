/*
 * Checks loading the projectile table from a file and choosing a projectile's creator by its kind.
 * The creators sit in a static map under the names of the kinds. The second test replaces them
 * with functions that only note down their calls.
 */
#include "data/skills/projectiles/ProjectileTable.h"

#include <gmock/gmock.h>

#include "battle/skills/Skill.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

TEST(ProjectileTable, AnUnknownKindEndsTheReading) {
    TestRegistry registry;
    registry.add<Data::CsvLoader<ProjectileTable>>("ProjectileTable");
    registry.write("ProjectileTable.csv",
                   "name\n"
                   "Arrow\n"
                   "Orb,,,,,,,,,,,,,chain,4\n"
                   "Bolt\n");
    const LogCapture log;
    Data::loadTable<ProjectileTable>();
    EXPECT_THAT(log.lines(), Contains(HasSubstr("3,N errorValue:chain")));
    EXPECT_THAT(Data::LoadedTable<ProjectileTable>().getIds(), ElementsAre("Arrow"));
}

TEST(ProjectileTable, MakesProjectilesByKind) {
    std::vector<std::string> made;
    // The map is shared by the whole process, so it is emptied here and put back at the end for
    // whatever runs later.
    const auto creators = std::exchange(ProjectileTable::creators, {});
    for (const char* kind : {"Normal", "Chain"}) {
        ProjectileTable::creators[kind] = [&made, kind](auto& data, auto&...) {
            // The parentheses matter: they make a string first. Without them, adding a character
            // to the kind would move its pointer.
            made.push_back(kind + (' ' + data.name));
            return nullptr;
        };
    }
    const TestRegistry registry;
    TestBattle battle;
    Monster& shooter = battle.add();
    Skill skill(shooter, std::make_shared<SkillData>());
    const auto create = [&](const char* name, const char* kind) {
        ProjectileData data;
        data.name = name;
        ProjectileKinds::Factory::create(data, kind);
        ProjectileTable::create(data, shooter, skill, {});
    };
    // A row without a kind goes to the creator named Normal.
    create("Arrow", "");
    create("Orb", "Chain");
    EXPECT_THAT(made, ElementsAre("Normal Arrow", "Chain Orb"));
    // No creator is entered for Mine, and that throws instead of falling back to Normal.
    EXPECT_THROW(create("Trap", "Mine"), InvalidOperationException);
    ProjectileTable::creators = creators;
}

} // namespace
} // namespace game
