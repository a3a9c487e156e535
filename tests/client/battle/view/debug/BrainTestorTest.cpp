/*
 * Checks that a watcher given a monster's uid reports the monster's current node and target, first
 * at a distance and then next to it.
 */
#include "client/battle/view/debug/BrainTestor.h"

#include "client/battle/view/Combatant.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(BrainTestor, TellsWhatAMonsterThinks) {
    PlayedField play("WolfMeadow");
    auto* const watch = SceneObject::create("watch")->add<BrainTestor>();
    watch->monsterUid = play.nearest("Wolf")->getUid();
    EXPECT_TRUE(play.client.until([&] { return watch->targetCurNode == "Wait"; }, 5));
    EXPECT_EQ(watch->targetName, "Fighter");
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-2, 0, 0));
    // After the walk another wolf may be the nearest, so the uid is taken again.
    watch->monsterUid = play.nearest("Wolf")->getUid();
    EXPECT_TRUE(play.client.until([&] { return watch->targetCurNode == "Attack"; }, 5));
}

} // namespace
} // namespace game
