// Who and what stands in fields, as players see it.
#include "battle/entities/AreaEntity.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/entities/Storm.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/field/npcs/QuestTimelineController.h"
#include "core/math/Vector2.h"
#include "core/time/TimeUtil.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(FieldNpcsScreen, ShowsThemWithTheirNames) {
    PlayedField play("Village");
    const TestTexts texts;
    // Loaded before anyone is approached, so that the balloons have texts.
    TestTexts::load<NpcChatBalloonTable>();
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    play.walkTo(play.world().npcs().findNpc("Village.Blacksmith")->getPos() + Vector3(3, 0, -1));
    play.client.frames(30);
    window.look("blacksmith");
    // The greeting is played by hand and stopped after its picture, so that it does not run on
    // into the next.
    auto* const greeting = Scenes::find<QuestTimelineController>();
    greeting->Play();
    play.client.frames(30);
    window.look("blacksmith_greeting");
    greeting->Stop();
    LobbyNpc& farmer = *play.world().npcs().findNpc("Village.Farmer");
    // Stopped before his place is read, or he could walk out of the picture while the hero comes.
    farmer.object()->get<LobbyNpcMove>()->stopMove();
    play.walkTo(farmer.getPos() + Vector3(-2, 0, 0));
    play.client.frames(20);
    window.look("farmer");
    // The people of the new field are looked up afresh; farmer belongs to the village and is not
    // used from here on.
    play.travel("WolfMeadow");
    play.keepPeace();
    play.walkTo(play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->getPos() + Vector3(2, 0, -1));
    play.client.frames(30);
    window.look("herbs");
    play.world().npcs().findNpc("WolfMeadow.Shoal")->onClick();
    // The click only begins it: the hero may have to walk first. Without fishing there is nothing
    // to picture, so the test ends here.
    ASSERT_TRUE(play.client.until([&] { return play.hero().IsOperating(OperateType::Fishing); }, 40));
    play.client.frames(60);
    window.look("fishing");
}

TEST(FieldNpcsScreen, TellsWhereAGateLeads) {
    PlayedField play("Village");
    const TestTexts texts;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    // Runs the gate's routine directly, without a walk to the gate. The frames after it let the
    // announcement appear.
    GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck("WolfMeadow"));
    play.client.frames(75);
    window.look("leaving");
}

// Some kinds of battles have more than fighters.
TEST(FieldNpcsScreen, ShowsWhatElseStandsInBattles) {
    PlayedField play("Village");
    const TestTexts texts;
    TestWindow window{play.client};
    if (!window) GTEST_SKIP() << "no display";
    BattleWorld& world = play.world().world();
    const Vector3 at = play.hero().getPos();
    // The place is set before the world gets the entity, so it never stands elsewhere there. After
    // the move the pointer is empty.
    const auto add = [&](std::shared_ptr<Entity> entity, const Vector3& pos) {
        entity->setPos(pos);
        world.addEntity(std::move(entity));
    };
    add(std::make_shared<Chaos>(world, Text("Gate"), 600.0f), at + Vector3(-4, 0, 2));
    add(std::make_shared<Flag>(1, world), at + Vector3(-2, 0, -1));
    add(std::make_shared<SkyLightTower>(nullptr, world, Text("big")), at + Vector3(2, 0, 1));
    // The area is given the hero's place when made, but add moves it to the place beside him.
    add(std::make_shared<FlagGoalArea>(1, world, at, Vector2(4, 4), 0.0f, false), at + Vector3(4, 0, -1));
    // The storm has the hero at its centre, with the others around him.
    add(std::make_shared<Storm>(nullptr, world, TimeUtil::GetCurrentTick(), 7.0f, 0.0f, 0.0f), at);
    play.client.frames(30);
    window.look("entities");
}

} // namespace
} // namespace game
