/*
 * Checks which share of an ability is left for a number of missing levels. The CSV goes through
 * the loader and the pack before the lookups are asked. They fall back in steps, from the row of
 * the ability to a general row and then to the full share.
 */
#include "data/items/GotchaEfficiencyTable.h"

#include <gtest/gtest.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(GotchaEfficiencyTable, GivesTheShareOfAnAbilityByMissingLevels) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<GotchaEfficiencyTable>>("GotchaEfficiencyTable");
    registry.write("GotchaEfficiencyTable.csv", "type\nMaxHp,1,0.9,0.8\nMaxMp,0.5,0,0.25\n,0.1\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    auto& table = dynamic_cast<GotchaEfficiencyTable&>(*packed);

    const auto efficiency = [&](MonsterAbilityType type, int32_t levels) {
        return table.GetEfficiency(type, levels);
    };
    EXPECT_FLOAT_EQ(efficiency(MonsterAbilityType::MaxHp, 1), 0.9f);
    // Ten levels are past the three shares and take the last, 0.8; a negative number of levels
    // costs nothing.
    EXPECT_FLOAT_EQ(efficiency(MonsterAbilityType::MaxHp, 10), 0.8f);
    EXPECT_EQ(efficiency(MonsterAbilityType::MaxHp, -1), 1);
    EXPECT_EQ(efficiency(MonsterAbilityType::MaxMp, 2), 0.5f) << "a 0 ends the line";
    EXPECT_EQ(efficiency(MonsterAbilityType::Stamina, 5), 1);
    // For two levels MaxHp would give 0.8 and MaxMp gives 0.5, which is the answer for None.
    EXPECT_EQ(efficiency(MonsterAbilityType::None, 2), 0.5f) << "what players read of the whole item";

    auto others = std::make_unique<GotchaEfficiencyData>();
    // The type stays None, which makes this the row for abilities without their own. The CSV line
    // with the empty type did not become such a row, or Stamina would have had 0.1 above.
    others->efficiencies = {0.7f};
    table.Add(std::move(others));
    EXPECT_EQ(efficiency(MonsterAbilityType::Stamina, 5), 0.7f);
}

} // namespace
} // namespace game
