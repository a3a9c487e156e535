#include "core/generic/EnumUtil.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

// Into each kind of battle that there is, from its beginning to its end, and out of it again.
TEST(BattleTypes, AreEnteredPlayedAndLeft) {
    PlayedBattle play;
    for (const BattleType type : EnumUtil<BattleType>::GetValues()) {
        if (type == BattleType::None || type == BattleType::Field) continue;
        SCOPED_TRACE(toText(type));
        BattleSceneParam* const kind = BattleController::createSceneParam(type);
        if (!kind) continue;
        kind->object()->destroy();
        play.enter(type);
        EXPECT_EQ(play.scene().battleType(), type);
        EXPECT_TRUE(play.fights());
        EXPECT_EQ(play.difference(), "");
        play.end(0);
        play.client.frames(10 * 30);
        play.leave();
    }
}

} // namespace
} // namespace game
