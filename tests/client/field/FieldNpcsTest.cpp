// What players meet in a field besides its monsters.
#include "battle/entities/EventShop.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/PickingTarget.h"
#include "client/battle/control/huds/ChatBalloon.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/BattleScene.h"
#include "client/battle/view/Combatant.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTable.h"
#include "data/texts/QuestChatBalloonTable.h"
#include "messages/travel/Warps.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(FieldNpcs, HerbsAreGathered) {
    PlayedField play("WolfMeadow");
    LobbyNpc* const herbs = play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    ASSERT_TRUE(herbs && herbs->isShow());
    EXPECT_EQ(play.world().npcs().findResources(""), std::vector{herbs});
    EXPECT_EQ(play.world().npcs().findResources("IronVein"), std::vector<LobbyNpc*>());

    // The click only sets things going. The harvest itself may begin much later, which is why the
    // wait for its animation is so long compared with the one for its end.
    herbs->object()->get<PickingTarget>()->onClick();
    const Character& body = *play.world().hero()->character();
    EXPECT_TRUE(play.client.until([&] { return body.CurSequence() == "harvest"; }, 60));
    EXPECT_TRUE(play.there().isHarvesting());
    play.client.frames(30);
    EXPECT_TRUE(play.hero().isHarvesting()) << "it takes two seconds";
    EXPECT_TRUE(play.client.until([&] { return !play.there().isHarvesting(); }, 3));
    EXPECT_EQ(body.CurSequence(), "idle");
    // Harvesting was looked at through both there() and hero(); once it is over, no difference may
    // remain between the two.
    EXPECT_EQ(play.difference(), "");
}

TEST(FieldNpcs, AGateLeadsToTheNextField) {
    PlayedField play("WolfMeadow");
    LobbyNpc* const gate = play.world().npcs().findNpc("WolfMeadow.Village");
    ASSERT_TRUE(gate);
    EXPECT_EQ(gate->getName(), "Village");
    gate->onClick();
    EXPECT_TRUE(play.client.until([] { return WorldProxy::getFieldId() == "Village"; }, 60));
}

TEST(FieldNpcs, AGateMayLeadToAPointOfItsOwnField) {
    PlayedField play("WolfMeadow");
    // With an answer set for this message the hero stays in his field, and the wire keeps the
    // requests to be counted below.
    play.game.server.wire.answer<NetMsg::WarpToPortal>({});
    LobbyNpc& gate = *play.world().npcs().findNpc("WolfMeadow.Village");
    // The gate gets a copy of its point before anything is changed, so that the point it had keeps
    // its values for whoever else holds it.
    const auto point = std::make_shared<NpcPointData>(*gate.npcPoint);
    gate.npcPoint = point;
    point->arg = "WolfMeadow";
    // The first portal does not exist in this field and must send no request; the second does.
    // That is why exactly one warp is expected, and why its id is checked too.
    for (const char* portal : {"WolfMeadow.Nowhere", "WolfMeadow.HealingHerbs"}) {
        point->resourceId = portal;
        gate.operate(play.hero(), *play.ui().skillUseHandler(), 1001, 0);
    }
    play.client.frames(3);
    const auto warps = play.game.server.wire.all<NetMsg::WarpToPortal>();
    ASSERT_EQ(warps.size(), 1u);
    EXPECT_EQ(warps[0]->portalId, "WolfMeadow.HealingHerbs");
}

TEST(FieldNpcs, RemindTheHeroOfHisTask) {
    PlayedField play("Village");
    const TestTexts texts;
    TestTexts::load<QuestChatBalloonTable>();
    // He stands four metres from the smith, so that he is near when the reminder is due.
    play.walkTo(play.world().npcs().findNpc("Village.Blacksmith")->getPos() + Vector3(4, 0, 0));
    // A copy of the table's row, because the task number is changed on it and the table is shared.
    const auto quest = std::make_shared<QuestInfo>(*Data::QuestTable()->Get(1002));
    quest->taskIdx = 1;
    play.player.team->quest.setQuest(quest);
    QuestManager::instance().activateQuest(quest, false);
    // Gives an empty text when there is no balloon at all, so waiting for an empty text also
    // covers the balloon's removal.
    const auto said = [&] {
        const auto* const balloon = play.ui().chatBaloonRoot()->getInTree<ChatBalloon>();
        return balloon ? balloon->tmp_text->text : "";
    };
    EXPECT_TRUE(play.client.until([&] { return said() == "Is it done? Come and tell me!"; }, 2)) << said();
    EXPECT_TRUE(play.client.until([&] { return said().empty(); }, 11));
    // The change is announced again though nothing about the quest is different, which must not
    // bring the balloon back.
    QuestManager::instance().fireQuestChanged();
    play.client.frames(3);
    EXPECT_EQ(said(), "") << "once is enough";
}

TEST(FieldNpcs, WaitForTheNextBattleInTheirField) {
    PlayedField play("Village");
    // A Ref turns false once its object is gone. The test needs that to tell an NPC that was kept
    // from a new one of the same name.
    const Ref<LobbyNpc> smith = play.world().npcs().findNpc("Village.Blacksmith");
    ASSERT_TRUE(smith && smith->character());
    const Ref<WorldProxy> before = &play.world();
    play.travel("Village");
    // The world is a new one although the field is the same, while the smith is still the very
    // same object. Only the journey to another field below ends him.
    EXPECT_FALSE(before);
    EXPECT_EQ(play.world().npcs().findNpc("Village.Blacksmith"), smith);
    EXPECT_TRUE(smith->object()->active());
    play.travel("WolfMeadow");
    EXPECT_FALSE(smith);
}

// The row of the field serves other threads and the next battle.
TEST(FieldNpcs, AnEventShopLeavesNothingBehind) {
    PlayedField play("Village");
    // A copy of the list, not a reference. Otherwise the comparison below would hold the row
    // against itself and miss a point that was added to it.
    const auto points = play.world().fieldData().npcs;
    EventShop::Offer offer;
    offer.npcID = "Blacksmith";
    offer.position = play.hero().getPos() + Vector3(2, 0, 0);
    offer.timeLeft = 60;
    const auto shop = EventShop::Open(play.world().world(), offer, {});
    play.client.frames(2);
    const Ref<LobbyNpc> view = play.world().npcs().findNpc(shop->ID());
    ASSERT_TRUE(view && view->isShow());
    // The shop's point is added to the list of the running battle only; the row of the field must
    // still equal the copy.
    EXPECT_EQ(play.world().npcs().points().size(), points.size() + 1);
    EXPECT_TRUE(play.world().fieldData().npcs == points);

    // Only the entity is removed here. Its view and its point have to follow by themselves in the
    // next frame.
    play.world().world().removeEntity(shop->getUid());
    play.client.frames(1);
    EXPECT_FALSE(view);
    EXPECT_EQ(play.world().npcs().points().size(), points.size());

    // This shop is still open when the hero leaves. Since the NPCs of the same field are carried
    // over to the next battle, the shop has to be sorted out from among them. Its id is copied
    // beforehand, because the shop belongs to the world that is left.
    const auto last = EventShop::Open(play.world().world(), offer, {});
    const std::string id = last->ID();
    play.travel("Village"); // with the same NPCs
    EXPECT_FALSE(play.world().npcs().findNpc(id));
}

} // namespace
} // namespace game
