#include "client/battle/control/UseSkillBehaviour.h"

#include "battle/projectiles/Projectile.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "client/battle/view/Combatant.h"
#include "core/time/GameTime.h"
#include "data/skills/SkillData.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using Status = HeroBehaviour::Status;

// Another arrow would be wasted. One that is on its way for more than two seconds has missed.
TEST(UseSkillBehaviour, WaitsForTheArrowThatWillKill) {
    PlayedField play("WolfMeadow", "ShadowArrow", 10);
    play.keepPeace();
    Monster& wolf = *play.nearest("Wolf")->monster();
    Monster& hero = play.hero();
    play.walkTo(wolf.getPos() + Vector3(-6, 0, 0));
    Skill& attack = *hero.skillMgr->getDefaultSkill(0);
    const auto& fire = *attack.getData().projectile;
    const auto arrow = hero.skillMgr->createProjectile(attack, fire, SkillTarget(wolf), 1, 0).at(0);
    arrow->Fire();

    const auto shootAgain = [&](float hp) {
        UseSkillBehaviour use;
        use.Set(2, attack, SkillTarget(wolf));
        wolf.setCurHp(hp);
        return use.update(hero, *play.ui().skillUseHandler());
    };
    EXPECT_EQ(shootAgain(1), Status::Processing);
    EXPECT_EQ(shootAgain(wolf.getMaxHp()), Status::Completed);
    EXPECT_EQ(shootAgain(0), Status::Failed);
}

} // namespace
} // namespace game
