/*
 * Checks how the order to use a skill ends or waits, and where the hero stands when his target
 * dies before he reaches it. The first test calls update() directly while a bolt is in the air;
 * the second clicks the skill button and lets client and server run.
 */
#include "client/battle/control/UseSkillBehaviour.h"

#include "battle/projectiles/Projectile.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "data/skills/SkillData.h"
#include "tests/support/PlayedField.h"
#include "tests/support/battle/StrikeDead.h"

namespace game {
namespace {

using Status = HeroBehaviour::Status;

// Another bolt would be wasted.
TEST(UseSkillBehaviour, WaitsForTheBoltThatWillKill) {
    PlayedField play("WolfMeadow", "DarkWizard", 10);
    play.keepPeace();
    Monster& wolf = *play.nearest("Wolf")->monster();
    Monster& hero = play.hero();
    play.walkTo(wolf.getPos() + Vector3(-6, 0, 0));
    Skill& attack = *hero.getDefaultSkill(0);
    const auto& fire = *attack.getData().projectile;
    const auto bolt = hero.skillMgr->createProjectile(attack, fire, SkillTarget(wolf), 1, 0).at(0);
    bolt->Fire();

    // Each call makes a new behaviour, so only the wolf's health differs.
    const auto shootAgain = [&](float hp) {
        UseSkillBehaviour use;
        use.Set(2, attack, SkillTarget(wolf));
        wolf.setCurHp(hp);
        return use.update(hero, *play.ui().skillUseHandler());
    };
    // With 1 health the flying bolt will do, so he waits. With full health it will not, and he
    // shoots again. With none there is no target left, and the order fails.
    EXPECT_EQ(shootAgain(1), Status::Processing);
    EXPECT_EQ(shootAgain(wolf.getMaxHp()), Status::Completed);
    EXPECT_EQ(shootAgain(0), Status::Failed);
}

// Somebody else kills the target. The server stops the hero at once, his client half a second later.
TEST(UseSkillBehaviour, StandsWhereOthersSeeHimWhenItsTargetFalls) {
    PlayedField play("WolfMeadow", "Crusader", 10);
    play.keepPeace();
    const Combatant& wolf = *play.nearest("Wolf");
    play.walkTo(wolf.monster()->getPos() + Vector3(-8, 0, 0));
    play.hero().SetMainTarget(wolf.monster());
    play.client.click(play.control().heroSkillBtns[0]);
    ASSERT_TRUE(play.client.until([&] { return play.there().isMoving(); }, 1));
    // Only the server's wolf is struck; the client has to learn of it.
    Monster& fallen = *play.there().world.findMonster(wolf.uid);
    strikeDead(fallen);
    ASSERT_TRUE(play.client.until([&] { return !play.hero().isMoving(); }, 2));
    EXPECT_EQ(play.difference(), "");
}

} // namespace
} // namespace game
