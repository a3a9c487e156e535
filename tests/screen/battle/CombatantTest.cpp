// What fighters carry, as players see it.
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/states/CombatantStateHudWidget.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(CombatantScreen, ShowsMountsPetsAndStates) {
    PlayedField play("WolfMeadow", "DarkWizard", 5);
    const TestTexts texts;
    // The level belongs to the class, not to this play, so it is set again at the end for whatever
    // runs afterwards.
    BattleResourcePool::SetEffectLOD(3);
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.player.bringPet("Owl");
    std::vector<Combatant*> wolves;
    for (const auto& [uid, view] : play.world().combatants()) {
        // A combatant may have no view, and users are left out. The others are taken for wolves.
        if (view && !view->isUser()) wolves.push_back(view);
    }
    play.keepPeace();
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-4, 0, -2));
    play.client.frames(30);

    const auto give = [](Combatant* view, MonsterStateType state) {
        // The first number comes from the state, so the four states given below do not share one.
        view->monster()->addLegacyState(uint64_t(state) + 1, state, false, {}, 60, nullptr);
    };
    // The loops below use places 0 to 3 without a further check.
    ASSERT_GE(wolves.size(), 4u);
    const Vector3 at = play.hero().getPos();
    const MonsterStateType states[] = {MonsterStateType::Stun, MonsterStateType::Frozen,
                                       MonsterStateType::Fire, MonsterStateType::Poisoning};
    for (int i = 0; i < 4; ++i) {
        // A row beside the hero, 2 apart: z is 3, 1, -1 and -3 from him. The view is moved as
        // well, so that it stands there at once.
        wolves[i]->monster()->setPos(at + Vector3(3, 0, 3 - 2.0f * i));
        wolves[i]->setPos(wolves[i]->monster()->getPos());
    }
    play.client.frames(2);
    for (int i = 0; i < 4; ++i) give(wolves[i], states[i]);
    play.hero().rideOn(Text("Pony"));
    play.client.frames(40);
    window.look("combatants");

    // Rates are fractions: 0.15 is 15% more speed, 0.1 is 10% more attack.
    const List<SkillBuffUnit> buffs{{MonsterAbilityType::MoveSpeed, Amount::Rate(0.15f)},
                                    {MonsterAbilityType::PhysicalAttack, Amount::Rate(0.1f)}};
    play.hero().addLegacyState(91, MonsterStateType::Growth, true, buffs, 90, nullptr);
    play.hero().addLegacyState(92, MonsterStateType::Slow, false, {}, 20, nullptr);
    play.hero().addItemSkillState(93, *Data::ItemSkillTable()->Get(3), 1800); // a stew
    play.client.frames(60);
    // Two different wolves, so that the boss's display and the target's can be told apart in one
    // picture.
    play.ui().setBossTarget(*wolves[0]->monster());
    play.hero().SetMainTarget(wolves[1]->monster());
    // Opens the full list of states, which by now holds the three just added.
    play.client.click(play.control().stateHud->showMore);
    play.client.frames(5);
    window.look("states-and-targets");
    BattleResourcePool::SetEffectLOD(2);
}

} // namespace
} // namespace game
