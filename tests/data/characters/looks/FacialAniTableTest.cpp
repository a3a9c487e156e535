/*
 * Sends facial animations from CSV text through the binary form and checks that they can be found
 * both by group and by full id. The loader is used directly, so the test calls OnPostLoadData
 * itself before it asks for groups.
 */
#include "data/characters/looks/FacialAniTable.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::SizeIs;

TEST(FacialAniTable, FindsTheAnimationsOfAGroup) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<FacialAniTable>>("FacialAniTable");
    // Textures and durations come in pairs. The pair with no texture and a 9 is skipped without
    // ending the list, so b becomes entry 1.
    registry.write("FacialAniTable.csv",
                   "group,name,tex,duration\nelf,idle,Face/Elf/a,0.5,,9,Face/Elf/b,1.5\n"
                   "elf,blink\nwolf,idle\n,idle\n");
    const auto loaded = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    auto& table = dynamic_cast<FacialAniTable&>(*loaded);
    table.OnPostLoadData(false);
    ASSERT_THAT(*table.FindGroup("elf"), SizeIs(2));
    EXPECT_EQ(table.FindGroup("bear"), nullptr);
    const FacialAni& idle = **table.FindGroup("elf")->find("idle");
    // The id is the group and the name joined by a dot, and both lookups must reach the same
    // object.
    EXPECT_EQ(&idle, table.Get("elf.idle"));
    ASSERT_THAT(idle.texlist, SizeIs(2));
    EXPECT_EQ(idle.texlist[1].duration, 1.5f);
    EXPECT_EQ(csvOf(idle), "elf,idle,Face/Elf/a.png,0.5,Face/Elf/b.png,1.5");

    FacialAni named;
    named.SetId("wolf.run");
    EXPECT_EQ(named.group + '/' + named.name, "wolf/run");
}

} // namespace
} // namespace game
