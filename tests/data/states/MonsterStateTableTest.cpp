/*
 * Checks that a monster state keeps its flags through CSV cells and the binary pack; the flags of
 * Frozen alternate, so two swapped neighbours would show.
 */
#include "data/states/MonsterStateTable.h"

#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(MonsterStateTable, CellsAndPackHaveAnOrderOfTheirOwn) {
    const auto frozen =
        csvRoundTrip<MonsterStateData>("Frozen,ui/frozen.png,TRUE,FALSE,TRUE,FALSE,TRUE,FALSE,fx_ice");
    EXPECT_EQ(frozen->GetId(), MonsterStateType::Frozen);
    EXPECT_TRUE(frozen->abnormal && frozen->stopSkill && frozen->pauseAni);
    EXPECT_FALSE(frozen->stopAttack || frozen->stopMove || frozen->removeOnDeath);
    EXPECT_EQ(csvOf(*roundTrip(*frozen)), csvOf(*frozen));

    // Stun ends after its icon: the extension is added and the effect is absent. A row without an
    // id is refused.
    CSVLine shown("Stun,ui/stun"), none(",ui/stun.png,TRUE");
    MonsterStateData stun;
    EXPECT_TRUE(stun.Set(shown.reader));
    EXPECT_EQ(stun.icon.path(), "ui/stun.png");
    EXPECT_TRUE(stun.rendererEffect.absent());
    EXPECT_FALSE(MonsterStateData().Set(none.reader));
}

} // namespace
} // namespace game
