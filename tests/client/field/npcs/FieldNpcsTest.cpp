// What players meet in a field besides its monsters.
#include <gmock/gmock.h>

#include "battle/entities/EventShop.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/PickingTarget.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/battle/huds/EntityHuds.h"
#include "client/battle/huds/OperateBtn.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/INpcModel.h"
#include "client/field/npcs/NpcModel_Chr.h"
#include "client/inventory/storage/StorageWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/news/HarvestManager.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/tools/FileUtil.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/quests/QuestTable.h"
#include "data/texts/NpcChatBalloonTable.h"
#include "data/texts/QuestChatBalloonTable.h"
#include "messages/battle/BattleCommands.h"
#include "messages/travel/Warps.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/TakenWays.h"

namespace game {
namespace {

TEST(FieldNpcs, HerbsAreGathered) {
    PlayedField play("WolfMeadow");
    LobbyNpc* const herbs = play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    ASSERT_TRUE(herbs && herbs->isShow());
    EXPECT_EQ(play.world().npcs().findResources("HealingHerbs"), std::vector{herbs});
    // An empty name asks for whatever can be gathered, and still only the herbs are found.
    EXPECT_EQ(play.world().npcs().findResources("").size(), 1u) << "fish have points of their own";
    EXPECT_EQ(play.world().npcs().findResources("IronVein"), std::vector<LobbyNpc*>());

    // The click only gives the order. The hero walks there first and begins once he has arrived,
    // hence the long wait.
    herbs->object()->get<PickingTarget>()->onClick();
    const Character& body = *play.world().getHero()->character();
    EXPECT_TRUE(play.client.until([&] { return body.CurSequence() == "harvest"; }, 60));
    // there() and hero() give the two copies of him, and both have to be gathering.
    EXPECT_TRUE(play.there().isHarvesting());
    // These frames are fewer than the two seconds of work, so it has to go on still.
    play.client.frames(45);
    EXPECT_TRUE(play.hero().isHarvesting()) << "it takes two seconds";
    EXPECT_EQ(body.CurSequence(), "harvest") << "as long as he works";
    EXPECT_TRUE(play.client.until([&] { return !play.there().isHarvesting(); }, 3));
    EXPECT_EQ(body.CurSequence(), "idle");
    // At the end both copies must agree again in everything that is compared.
    EXPECT_EQ(play.difference(), "");
}

// The player reads that the quest needs a higher level, and buys what helps him there.
TEST(FieldNpcs, TradeWithWhomTheyCannotSendOut) {
    PlayedField play("Village");
    QuestData story;
    story.id = 2; // which has a name
    story.category = QuestCategory::Main;
    // Level 30 as both limits is more than the hero has, so the smith cannot begin the quest with
    // him.
    story.levelMin = story.levelMax = 30;
    story.tasks.resize(1);
    story.tasks[0].fieldId = "Village";
    story.tasks[0].npcId = "Village.Blacksmith";
    play.player.team->quest.setQuestList({std::make_shared<QuestInfo>(story)});
    // The list was put in directly, so the change has to be told by hand.
    QuestManager::instance().fireQuestChanged();
    // Has to exist before the click, as it records the windows that are asked for from now on.
    const TakenWays ways;
    play.world().npcs().findNpc("Village.Blacksmith")->onClick();
    EXPECT_FALSE(QuestManager::instance().activeQuest());
    EXPECT_TRUE(play.client.until([&] { return !ways.all.empty(); }, 40));
    EXPECT_THAT(ways.all, testing::ElementsAre("NpcShopWindow Village.Blacksmith"));
}

// Whom the data and so the maps know.
TEST(FieldNpcs, StandInTheScenesOfTheirFields) {
    const SampleData data;
    const auto isSomebody = [](NpcType type) {
        return type == NpcType::Normal || type == NpcType::Resource || type == NpcType::WarpPointIn ||
               NpcPointDataUtil::IsShop(type);
    };
    int count = 0;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        for (const auto& point : *field->npcs) {
            if (!isSomebody(point->npcType)) continue;
            const auto scenes = sampleDataDir().parent_path() / "templates/Scenes";
            // The scene's text must have a line of its own for the point, with exactly this indent
            // and type. A longer id that merely ends the same way does not match.
            EXPECT_THAT(FileUtil::readText(scenes / (field->id.get() + ".txt")),
                        testing::HasSubstr("  " + point->id.get() + ": FieldSettingNpc\n"));
            ++count;
        }
    }
    // Without this the test would pass even if no point were looked at.
    EXPECT_GT(count, 9);
}

TEST(FieldNpcs, AGateLeadsToTheNextField) {
    PlayedField play("WolfMeadow");
    LobbyNpc* const gate = play.world().npcs().findNpc("WolfMeadow.Village");
    ASSERT_TRUE(gate);
    // A gate bears the name of the field it leads to, not one of its own.
    EXPECT_EQ(gate->getName(), "Village");
    gate->onClick();
    EXPECT_TRUE(play.client.until([] { return CurrentBattle::getFieldId() == "Village"; }, 60));
}

// Whoever steers himself may stand in the first gate, and wait.
TEST(FieldNpcs, TheFirstGateTellsThatItIsTapped) {
    PlayedField play("Village");
    const TestTexts texts;
    TestTexts::load<NpcChatBalloonTable>();
    // He is walked into the gate without a click, so nothing has sent him through it. The balloon
    // has to come by itself.
    play.walkTo(play.world().npcs().findNpc("Village.WolfMeadow")->getPos());
    const auto told = [&] {
        const auto* const balloon = play.ui().chatBaloonRoot()->getInTree<ChatBalloon>();
        return balloon && balloon->tmp_text->text == "Tap the gate!";
    };
    EXPECT_TRUE(play.client.until(told, 3));
}

TEST(FieldNpcs, AFerryBringsTheHeroAcrossTheLake) {
    PlayedField play("Village");
    LobbyNpc* const ferry = play.world().npcs().findNpc("Village.NorthFerry");
    ASSERT_TRUE(ferry);
    // The name tells where the ferry goes: the one in the north is called after the landing in the
    // south.
    EXPECT_EQ(ferry->getName(), "South landing");
    const Vector3 shore = Data::FieldTable()->Get("Village")->findNpc("Village.SouthFerry")->pos;
    ferry->onClick();
    // During the crossing there may be no hero for a while, so this is asked before his place.
    EXPECT_TRUE(play.client.until(
        [&] { return CurrentBattle::hero() && Vector3::Distance(play.hero().getPos(), shore) < 4; }, 60));
}

TEST(FieldNpcs, AGateMayLeadToAPointOfItsOwnField) {
    PlayedField play("WolfMeadow");
    // The answer is set beforehand, and the request itself stays on record for the check below.
    play.game.server.wire.answer<NetMsg::WarpToPortal>({});
    LobbyNpc& gate = *play.world().npcs().findNpc("WolfMeadow.Village");
    // The gate gets a copy, since its point is shared with the field's data and must not change
    // there.
    const auto point = std::make_shared<NpcPointData>(*gate.npcPoint);
    gate.npcPoint = point;
    point->arg = "WolfMeadow";
    // The first portal does not exist and must not lead to a request. The second one does, so
    // exactly one request is sent and it names the herbs.
    for (const char* portal : {"WolfMeadow.Nowhere", "WolfMeadow.HealingHerbs"}) {
        point->resourceId = portal;
        gate.operate(play.hero(), *play.ui().skillUseHandler(), 1, 0);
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
    play.walkTo(play.world().npcs().findNpc("Village.Blacksmith")->getPos() + Vector3(4, 0, 0));
    // A copy of the row's quest with its second task as the current one, which is the one the
    // smith reminds the hero of.
    const auto quest = std::make_shared<QuestInfo>(*Data::QuestTable()->Get(2));
    quest->taskIdx = 1;
    play.player.team->quest.setQuest(quest);
    QuestManager::instance().activateQuest(quest, false);
    const auto said = [&] {
        const auto* const balloon = play.ui().chatBaloonRoot()->getInTree<ChatBalloon>();
        return balloon ? balloon->tmp_text->text : "";
    };
    EXPECT_TRUE(play.client.until([&] { return said() == "Is it done? Come and tell me!"; }, 2)) << said();
    // The balloon goes after a while by itself. The news below would bring it back if the smith
    // did not remember that he has spoken.
    EXPECT_TRUE(play.client.until([&] { return said().empty(); }, 11));
    QuestManager::instance().fireQuestChanged();
    play.client.frames(3);
    EXPECT_EQ(said(), "") << "once is enough";
}

TEST(FieldNpcs, WaitForTheNextBattleInTheirField) {
    PlayedField play("Village");
    // A Ref turns false when its object is destroyed, which tells an NPC who was kept from one who
    // was made anew.
    const Ref<LobbyNpc> smith = play.world().npcs().findNpc("Village.Blacksmith");
    ASSERT_TRUE(smith && smith->character());
    // There has to be a circle whose target belongs to the smith and which itself lies in the
    // holder of the current stage. After a journey the holder is a new one, so an old circle would
    // not do.
    const auto stands = [&] { // on a circle of the stage
        return std::ranges::any_of(Scenes::all<TargetCircleEffect>(), [&](const auto* each) {
            return each->target && each->target->parent() == smith->object() &&
                   each->object()->parent() == SceneObjectHolder::Instance->tr;
        });
    };
    EXPECT_TRUE(stands());
    LobbyNpc& farmer = *play.world().npcs().findNpc("Village.Farmer");
    play.walkTo(farmer.getPos() + Vector3(2, 0, 0));
    // Makes the farmer the chosen target, so that the choice is there to be dropped when the
    // battle ends.
    farmer.onClick();
    const Ref<WorldProxy> before = &play.world();
    // The same field again: the world's proxy is replaced, but the smith is the very same object
    // and still shown.
    play.travel("Village");
    EXPECT_FALSE(before);
    EXPECT_TRUE(stands());
    EXPECT_FALSE(play.ui().mainTargetHud()->root->activeSelf()) << "nobody has chosen the farmer here";
    EXPECT_EQ(play.world().npcs().findNpc("Village.Blacksmith"), smith);
    EXPECT_TRUE(smith->object()->active());
    // Only another field ends him together with his stage.
    play.travel("WolfMeadow");
    EXPECT_FALSE(smith);
}

// An NPC who is about to say something out of sight when the hero leaves would say nothing from then on.
TEST(FieldNpcs, SpeakInEachBattleOfTheirField) {
    PlayedField play("Village");
    LobbyNpc& smith = *play.world().npcs().findNpc("Village.Blacksmith");
    // 25 away the smith is too far to be heard, so his words are still waiting when the hero
    // travels.
    play.walkTo(smith.getPos() + Vector3(25, 0, 0));
    smith.tell({"Where is he?"});
    play.client.frames(2);
    play.travel("Village");
    play.walkTo(smith.getPos() + Vector3(3, 0, 0));
    // These words must get through, although the earlier ones never came to their end.
    smith.tell({"There he is!"});
    const auto isHeard = [&] {
        const auto* const balloon = play.ui().chatBaloonRoot()->getInTree<ChatBalloon>();
        return balloon && balloon->tmp_text->text == "There he is!";
    };
    EXPECT_TRUE(play.client.until(isHeard, 15));
    const auto* const balloon = play.ui().chatBaloonRoot()->getInTree<ChatBalloon>();
    EXPECT_TRUE(balloon && UIFollowTarget::ContainsFollowTargetHandler(*balloon)) << "it stays over him";
}

// The row of the field serves other threads and the next battle.
TEST(FieldNpcs, AnEventShopLeavesNothingBehind) {
    PlayedField play("Village");
    // Holds the field's list as it is before the shop opens, to be compared with later.
    const auto points = play.world().fieldData().npcs;
    EventShop::Offer offer;
    offer.npcID = "Blacksmith";
    offer.position = play.hero().getPos() + Vector3(2, 0, 0);
    offer.timeLeft = 60;
    const auto shop = EventShop::Open(play.world().world(), offer, {});
    play.client.frames(2);
    const Ref<LobbyNpc> view = play.world().npcs().findNpc(shop->ID());
    ASSERT_TRUE(view && view->isShow());
    // The shop has a point in the list of this battle only, while the list in the field's data
    // stays the same.
    EXPECT_EQ(play.world().npcs().points().size(), points.size() + 1);
    EXPECT_TRUE(play.world().fieldData().npcs == points);

    play.world().world().removeEntity(shop->getUid());
    play.client.frames(1);
    EXPECT_FALSE(view);
    EXPECT_EQ(play.world().npcs().points().size(), points.size());

    // This shop is still open when the hero travels. The NPCs are taken over into the next battle,
    // but the shop's view must not come with them.
    const auto last = EventShop::Open(play.world().world(), offer, {});
    const std::string id = last->ID();
    play.travel("Village"); // with the same NPCs
    EXPECT_FALSE(play.world().npcs().findNpc(id));
}

// --- Quests ---

// A field with somebody who is there for the second task of the wolves' quest only, and leads the hero then.
class QuestNpcs : public testing::Test {
protected:
    PlayedField play{"Village"};
    LobbyNpc& smith = *play.world().npcs().findNpc("Village.Blacksmith");
    // Made after the smith, as he is copied from him. He belongs to quest 2 and its task 1, the
    // second one.
    LobbyNpc& guest = make(2, 1);

    // Builds a guest from a copy of the smith's point, so the smith's own stays as it is. The path
    // is counted from the point's place: he walks to 2 and then to 4 along x, at speed 1. Naming
    // the smith as the parent is what makes him step aside while the guest is shown.
    LobbyNpc& make(int32_t questId, int32_t taskIdx) const {
        const auto point = std::make_shared<NpcPointData>(*smith.npcPoint);
        point->id = "Guest";
        point->npcType = NpcType::Normal;
        point->questId = questId;
        point->taskFrom = point->taskTo = taskIdx;
        point->pathPoints = {{2, 0, 0}, {4, 0, 0}};
        point->speed = 1;
        auto* const setting = FieldSettingNpc::create(play.world().npcs().stage(), *point);
        // The setting and the NPC must have the same point, so it is given to both.
        setting->npcPoint = point;
        setting->parentNpc = smith.setting;
        return *LobbyNpc::create(point, smith.object()->parent(), *setting);
    }
    void come(int32_t questId, int32_t taskIdx) {
        const auto quest = std::make_shared<QuestInfo>(*Data::QuestTable()->Get(questId));
        quest->taskIdx = taskIdx;
        // Forgets the guest of the last call. With a task that is not his, as in come(2, 0),
        // nothing would put the smith back otherwise.
        smith.showingChild = nullptr;
        guest.updateQuest({quest}, "Village", false);
        play.client.frames(2);
    }
};

TEST_F(QuestNpcs, StandInForOthersDuringTheirTasks) {
    play.client.frames(2);
    EXPECT_TRUE(smith.isShow());
    EXPECT_FALSE(guest.isShow() || guest.setting->object()->active());
    come(2, 1);
    EXPECT_TRUE(guest.isShow() && guest.setting->object()->active());
    EXPECT_FALSE(smith.isShow());
    // Someone who is hidden must not be hit by a touch in place of the one who stands in for him.
    EXPECT_FALSE(smith.object()->get<PickingTarget>()->isValid());
    come(2, 0);
    EXPECT_FALSE(guest.isShow());
    EXPECT_TRUE(smith.isShow());
}

TEST_F(QuestNpcs, StayWhereTheyHaveLedTheHero) {
    QuestData row;
    row.id = 9001;
    row.tasks.resize(3);
    row.tasks[0].type = QuestTaskType::Follow;
    row.tasks[0].extraNpcs = {"Guest"};
    const auto quest = std::make_shared<QuestInfo>(row);
    // Puts the guest back to his start, tells him the state of the quest and gives how far he has
    // moved along x. taskFrom is the first task he is there for.
    const auto placeIn = [&](int32_t taskFrom, int32_t taskIdx) {
        const auto point = std::make_shared<NpcPointData>(*guest.npcPoint);
        point->questId = 9001;
        point->taskFrom = taskFrom;
        point->taskTo = 2;
        guest.npcPoint = guest.setting->npcPoint = point;
        guest.object()->setPosition(point->pos);
        quest->taskIdx = taskIdx;
        guest.updateQuest({quest}, "Village", false);
        return guest.getPos().x - point->pos.x;
    };
    EXPECT_EQ(placeIn(0, 0), 0);
    // The Follow task 0 is over and was his, so he stands at the end of his path, 4 further on.
    EXPECT_EQ(placeIn(0, 2), 4);
    // He is there from task 1 on, so the walk in task 0 was not his and he stays at his start.
    EXPECT_EQ(placeIn(1, 2), 0) << "then it was somebody else";
}

TEST_F(QuestNpcs, LookBackAlongQuestsOnlyOnce) {
    auto& first = changeable(*Data::QuestTable()->Get(1));
    first.preQuest = 2; // which comes after it
    const auto point = std::make_shared<NpcPointData>(*guest.npcPoint);
    point->questId = 1;
    point->taskFrom = 0; // a later one would end the search before it comes round
    point->questIdMax = 2000;
    guest.npcPoint = guest.setting->npcPoint = point;
    // Quests 1 and 2 now follow each other in a ring. The search for an earlier walk has to end
    // after one round, or this call would not return.
    come(2, 1);
    EXPECT_EQ(guest.getPos().x, point->pos.x);
    // The row belongs to the shared table, so the ring must not stay in it.
    first.preQuest = 0;
}

TEST_F(QuestNpcs, WalkAwayAfterTheirTask) {
    come(2, 1);
    guest.setting->npcOperSeqs = {{2, 1, "damage", "", true}};
    // He begins at once and plays the sequence set for quest 2 and task 1.
    EXPECT_EQ(guest.startVisit(2, 1, true), 0);
    EXPECT_EQ(guest.character()->CurSequence(), "damage");
    // Task 0 is not his, so its end leaves him where he is. The end of task 1 sends him off.
    guest.fireTaskComplete(2, 0);
    play.client.frames(5);
    EXPECT_TRUE(guest.isShow());
    guest.fireTaskComplete(2, 1);
    play.client.frames(5);
    EXPECT_EQ(guest.character()->CurSequence(), "move");
    // At speed 1 the 4 units take about four seconds, after which he disappears at the end of his
    // path.
    EXPECT_TRUE(play.client.until([&] { return !guest.isShow(); }, 10));
    EXPECT_NEAR(guest.getPos().x, guest.npcPoint->pos.x + 4, 0.1f);
}

// --- What a touch does ---

class Visitors : public Component, public IBattleUI {
public:
    std::string told;
    void setMainTarget(LobbyNpc&) override { told += "look "; }
    void moveToNpc(ClientProxy&) override { told += "go "; }
};

TEST(FieldNpcs, OfferWhatTheyAreThereFor) {
    PlayedField play("Village");
    LobbyNpc& smith = *play.world().npcs().findNpc("Village.Blacksmith");
    const auto point = std::make_shared<NpcPointData>(*smith.npcPoint);
    smith.npcPoint = point;
    // A short id that comes back in the expected names of the windows.
    point->id = "X";
    SkillUseHandler& useHandler = *play.ui().skillUseHandler();
    // The instance is shared by the whole client, so the real one is kept and put back after the
    // cases.
    const Ref<IBattleUI> ui = IBattleUI::instance;
    auto* const screen = SceneObject::create("screen")->add<Visitors>();
    IBattleUI::instance = screen;
    // The quest uses up this touch. It has to come before the cases, or the first of them would
    // find the screen untouched.
    smith.onClick();
    EXPECT_EQ(screen->told, "") << "a quest needs him, and begins with the first touch";
    EXPECT_EQ(QuestManager::instance().activeQuest()->questId, 1);
    using enum NpcType;
    // For each type: the category of its shop, what a touch asks of the screen, and the window
    // that opens when it is operated.
    const std::tuple<NpcType, StoreMenuCategory, const char*, const char*> cases[] = {
        {Normal, StoreMenuCategory::None, "look ", ""},
        {Operate, StoreMenuCategory::None, "go ", ""},
        {Sell, StoreMenuCategory::None, "look go ", ""},
        {NpcShop, StoreMenuCategory::NpcShop1, "look go ", "NpcShopWindow X"},
        {NpcShop, StoreMenuCategory::CollectorShop_Event1, "look go ", "CollectorShopWindow X"},
        {NpcType::EventShop, StoreMenuCategory::NpcShop1, "look go ", "EventShopWindow X"},
        {Identify, StoreMenuCategory::None, "look go ", "ItemIdentifyWindow"},
        {FamilyShop, StoreMenuCategory::None, "look go ", "FamilyLeaveWindow X"}};
    for (const auto& [type, category, touched, operated] : cases) {
        point->npcType = type;
        smith.setting->shopCategory = category;
        screen->told.clear();
        smith.onClick();
        EXPECT_EQ(screen->told, touched) << static_cast<int>(type);
        // Begins anew in each round, so the windows of the last case do not count.
        const TakenWays ways;
        smith.operate(play.hero(), useHandler, 0, 0);
        // The count is 1 or 0 here, so an empty name stands for no window at all.
        EXPECT_EQ(ways.all, std::vector<std::string>(*operated != 0, operated)) << static_cast<int>(type);
    }
    IBattleUI::instance = ui;
    const Vector3 way = smith.getPos() - play.hero().getPos();
    // Height is left out of the way, since the hero turns only on the ground.
    EXPECT_LT(Vector3::Angle(play.hero().getDirection(), {way.x, 0, way.z}), 1) << "he looks at him";
    // With this setting he looks the same way as the NPC's setting does, instead of at him.
    smith.setting->chrDirType = FieldSettingNpc::ChrDirType::SameDirWithNpc;
    smith.operate(play.hero(), useHandler, 0, 0);
    EXPECT_LT(Vector3::Angle(play.hero().getDirection(), smith.setting->object()->forward()), 1);
}

TEST(FieldNpcs, KeepThings) {
    PlayedField play("Village");
    LobbyNpc& npc = *play.world().npcs().findNpc("Village.Blacksmith");
    const auto storekeeper = std::make_shared<NpcPointData>(*npc.npcPoint);
    // Nothing but the id is changed, so it is the id that opens the storage here.
    storekeeper->id = "Village.Storekeeper";
    npc.npcPoint = storekeeper;
    npc.operate(play.hero(), *play.ui().skillUseHandler(), 0, 0);
    play.client.frames(2);
    EXPECT_TRUE(WindowManager::isOpened<StorageWindow>());
}

// --- What they look like ---

TEST(FieldNpcs, HerbsAreDullUntilTheyHaveGrownAgain) {
    PlayedField play("WolfMeadow");
    LobbyNpc& herbs = *play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    const auto& look = *herbs.getModel()->getModel()->getInTree<Renderer>()->material();
    const Color before = look.color("_Color");
    EXPECT_TRUE(herbs.isOperatable());
    // 100 is far longer than the test runs, so the herbs do not recover by themselves.
    HarvestManager::AddCooltime(herbs.getUid(), 100);
    play.client.frames(35);
    EXPECT_FALSE(herbs.isOperatable());
    // Asks the model for its material each time, as it may have another one by now.
    const auto colorNow = [&] {
        return herbs.getModel()->getModel()->getInTree<Renderer>()->material()->color("_Color");
    };
    EXPECT_NE(colorNow(), before);
    // An empty list ends the rest at once, and within the next frames the old colour is back.
    HarvestManager::setCooltimes({});
    play.client.frames(35);
    EXPECT_TRUE(herbs.isOperatable());
    EXPECT_EQ(colorNow(), before);
}

TEST(FieldNpcs, HerbsOfAQuestAreMarkedOnceTheyHaveGrown) {
    QuestData row; // the people of the field know it to their end
    PlayedField play("WolfMeadow");
    LobbyNpc& herbs = *play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    // The herbs are already resting when the quest comes. The mark must not be lost by that, but
    // appear once they can be gathered.
    HarvestManager::AddCooltime(herbs.getUid(), 100);
    play.client.frames(35);
    row.id = 9001;
    row.tasks.resize(1);
    row.tasks[0].fieldId = "WolfMeadow";
    row.tasks[0].npcId = "WolfMeadow.HealingHerbs";
    herbs.updateQuest({std::make_shared<QuestInfo>(row)}, "WolfMeadow", false);
    HarvestManager::setCooltimes({});
    play.client.frames(35);
    const auto all = Scenes::all<NpcHud>();
    // Looks for the one whose proxy is the herbs, as other NPCs may have theirs too.
    const auto hud = std::ranges::find(all, &herbs, &NpcHud::proxy);
    ASSERT_NE(hud, all.end());
    EXPECT_TRUE((*hud)->questTarget->object()->active());
}

// The server's word on how long they take may come late.
TEST(FieldNpcs, HerbsRestAsSoonAsTheyAreGathered) {
    PlayedField play("WolfMeadow");
    LobbyNpc& herbs = *play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    Entity* const entity = play.world().world().findEntity(herbs.getUid());
    // Tells the hero's listeners that the work has ended, and whether the herbs rest right after
    // it, before a frame has passed or the server has answered.
    const auto end = [&](bool finished) {
        play.hero().events().fireOperateEnded(OperateType::Harvest, play.hero(), entity, finished);
        return HarvestManager::IsInCooltime(herbs.getUid());
    };
    EXPECT_FALSE(end(false)) << "he was disturbed";
    EXPECT_TRUE(end(true));
    herbs.operate(play.hero(), *play.ui().skillUseHandler(), 0, 0);
    play.client.frames(5);
    // The herbs are resting, so operating them must not even send a command.
    EXPECT_TRUE(play.game.server.wire.all<NetMsg::NetMsg_CmdReq>().empty());
}

TEST(FieldNpcs, TowersHaveTheColourOfTheirHolders) {
    PlayedField play("Village");
    const auto siege = std::make_shared<CastleBattleParam>();
    const auto tower = siege->towerStates.edit().emplace_back(std::make_shared<CastleBattleTowerState>());
    play.world().simul().param = siege;
    play.client.texts.set("castlebattletowernames", "1", "North tower");
    NpcPointData point;
    point.id = "tower_1";
    point.pos = play.hero().getPos();
    point.npcType = NpcType::CastleBattleTowerPoint;
    auto* const setting = FieldSettingNpc::create(play.world().npcs().stage(), point);
    // The state is tied to the NPC by the uid of its point. Without it he would find no tower to
    // take his colour from.
    tower->towerId = point.uid();
    tower->buildingRate = 1.5f;
    LobbyNpc& npc = *LobbyNpc::create(setting->npcPoint, play.world().npcs().parent(), *setting);
    play.client.frames(2);

    using enum CastleBattleTowerState::State;
    // A tower that is being built counts as nobody's, whatever its team. Once captured, teams 0
    // and 4 have colours of their own, but 7 has none and looks empty. The last case leaves it
    // with team 1, which the check of the button's colour relies on.
    const std::tuple<CastleBattleTowerState::State, int32_t, const char*> cases[] = {
        {Building, 1, "towerpoint_empty"}, {Captured, 1, "towerpoint_1"},
        {Captured, 7, "towerpoint_empty"}, {Captured, 4, "towerpoint_4"}, // the fifth guild
        {Captured, 0, "towerpoint_0"},     {Captured, 1, "towerpoint_1"}};
    for (const auto& [state, team, effect] : cases) {
        tower->state = state;
        tower->teamFlag = team;
        play.client.frames(35);
        const Renderer* const flag = npc.getModel()->getModel()->getInTree<Renderer>();
        ASSERT_TRUE(flag);
        EXPECT_EQ(flag->material()->color("_Color"),
                  RendererEffectManager::Instance->load(effect)->colors[0].color0);
    }
    const auto* const hud = play.ui().hudRoot()->getInTree<OperateBtn>(true);
    ASSERT_TRUE(hud);
    EXPECT_FLOAT_EQ(hud->operateBtnImg->color.b, MonsterTeamFlagType::getColor(1).b);
}

TEST(FieldNpcs, AnybodyCanStandThere) {
    PlayedField play("Village");
    MonsterInfo info;
    info.raceType = RaceType("Farmer");
    SceneObject* const pivot = SceneObject::create("pivot");
    int loaded = 0;
    const auto* const made = NpcModel_Chr::Create(
        info, [&] { ++loaded; }, pivot, {1, 0, 2}, 90, "LobbyAni_stand");
    EXPECT_TRUE(play.client.until([&] { return loaded > 0; }, 5));
    // Putting on clothes again must not report the model as loaded a second time.
    made->getChr()->onWorn();
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(made->object()->localPosition(), Vector3(1, 0, 2));
    // Turned by 90 degrees he looks along x.
    EXPECT_NEAR(made->forward().x, 1, 0.001f);
    info.raceType = RaceType("Nobody");
    // Without data for the race there is no model, and the caller gets null.
    EXPECT_FALSE(NpcModel_Chr::Create(info, {}, pivot, {}, 0, ""));
}

TEST(FieldNpcs, ThingsMoveByThemselves) {
    PlayedField play("Village");
    NpcPointData point;
    point.id = "Mill";
    point.npcType = NpcType::Operate;
    auto* const setting = FieldSettingNpc::create(play.world().npcs().stage(), point);
    setting->anim = setting->object()->add<Animation>();
    // For quest 2 and task 1: the clip for the visit, then the one that follows it. With an
    // Animation in the setting they are played there, not by a character.
    setting->npcOperSeqs = {{2, 1, "turn", "stand", false}};
    LobbyNpc& mill = *LobbyNpc::create(setting->npcPoint, play.world().npcs().parent(), *setting);
    play.client.frames(2);
    EXPECT_TRUE(mill.isOperatable());
    mill.startVisit(2, 1, true);
    EXPECT_TRUE(setting->anim->playing("turn"));
    play.client.frames(3);
    EXPECT_TRUE(setting->anim->playing("stand"));
}

} // namespace
} // namespace game
