/*
 * Takes Session through the life of a character: selection, logout, return, server news, items
 * that expire and pauses of the application. Tests call select() to put a team in place,
 * client.tell() to deliver a server message and client.asked() to get the requests sent so far,
 * whose expected number runs through the whole test. Where nothing should be sent, some frames are
 * run before counting. What Session offers as static functions must also answer when no instance
 * exists.
 */
#include "client/net/session/Session.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Toast.h"
#include "core/generic/EventLink.h"
#include "data/events/EventDataType.h"
#include "data/framework/Data.h"
#include "data/items/ItemFlag.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Application.h"
#include "messages/base/ServerError.h"
#include "messages/battle/Deaths.h"
#include "messages/character/Gathering.h"
#include "messages/friends/Friends.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/inventory/TempInventory.h"
#include "messages/login/Ping.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/tickets/ItemUpdatedNotify.h"
#include "records/events/EventUserInfo.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

struct SessionTest : testing::Test {
    const SampleData data;
    ServedClient client;
    Session& session = *Session::instance();

    // Replaces the whole character: a new TeamInfo, a friend list holding just 50, and the guild
    // state if one is given. Things put into the former team do not carry over by themselves.
    void select(uint64_t teamId, std::shared_ptr<GuildJoinStateSchema> guild = nullptr) {
        const auto team = std::make_shared<TeamInfo>();
        team->team.Id = teamId;
        team->team.raceType = "Crusader";
        const auto friend_ = std::make_shared<NetMsg::FriendInfo>();
        friend_->id = 50;
        friend_->type = FriendType::Friend;
        session.setTeamInfo(team, std::make_shared<EventUserInfo>(), std::move(guild), {friend_}, nullptr);
    }
    // Something that waits for room until then.
    void addTemporary(uint64_t id, uint32_t expires) {
        // The item goes straight into the current team, so select() must have been called first.
        // expires is measured on the clock of TimeUtil::GetCurrentUSec().
        const auto item = std::make_shared<ItemSchema>();
        item->Id = id;
        item->expiredTick = expires;
        session.teamInfo->tempInventory.add(item);
    }
};

// Writes down when modules hear of a login and a logout, and what Session answers at that moment.
class Listening : public ModuleBase<Listening> {
public:
    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo& team) override {
        log += "in " + toText(team.Id()) + Session::instance()->raceTypeVarient;
    }
    // The team id must still be there while modules are told of the logout. If Session cleared the
    // character first, this would write " late".
    void OnLogOut() override { log += Session::teamId() ? " out" : " late"; }
    std::string log;
};

TEST_F(SessionTest, ACharacterComesAndGoesWithAllThatIsItsOwn) {
    SceneObject* scene = SceneObject::create("scene");
    scene->add<Component>()->start(ModuleManager::AddModule<Listening>());
    scene->get<Component>()->start(ModuleManager::AddModule<LoginModule>());
    // The login has to stand at its team list, because Logout is expected to leave the character
    // there.
    LoginModule::Instance->SetStep(std::make_shared<LoginStep::TeamList>());
    const auto guild = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 77;
    guild->memberType = static_cast<int32_t>(GuildMemberType::Member);
    select(1234, guild);

    EXPECT_EQ(Listening::Instance->log, "in 1234_crusader");
    EXPECT_EQ(session.TeamId(), "UN1234");
    EXPECT_EQ(session.guildId(), 77u);
    EXPECT_EQ(session.friendList->IsFriend(50), FriendType::Friend);
    // Being a member leads to three requests about the guild: its basic data, its raids and its
    // unions.
    EXPECT_EQ(client.asked<NetMsg::GuildGetBasicInfo>(1)[0]->id, 77u);
    client.asked<NetMsg::GetGuildRaidList>(1);
    client.asked<NetMsg::GuildUnionList>(1);

    // The level changes only in the running team. That the list shows 12 after Logout proves that
    // the current state is written back to it.
    session.teamInfo->team.level = 12;
    session.Logout();
    EXPECT_EQ(Listening::Instance->log, "in 1234_crusader out");
    EXPECT_EQ(LoginModule::Instance->teamList()->teamlist.at(0)->level, 12);
    // Nothing of the former character may be left: each of these answers as if nobody had ever
    // been selected.
    EXPECT_TRUE(!session.IsReady() && session.guildId() == 0 && Session::teamId() == 0);
    EXPECT_EQ(session.teamName(), "");
    EXPECT_FALSE(Session::GetShortcutSlotDataSourceTeamInfo());

    // The same guild, but only applied for. The single request counted below is the one from the
    // first selection.
    guild->memberType = static_cast<int32_t>(GuildMemberType::Waiting);
    select(5, guild);
    client.frames(5);
    EXPECT_EQ(client.server.all<NetMsg::GuildGetBasicInfo>().size(), 1u) << "it has only applied";
}

// A game in the background goes to its title by itself.
TEST_F(SessionTest, WhoWasSentAwayAndSignsInAgainIsBack) {
    // Setting a team must clear this flag, whatever set it before.
    session.KickFromServer = true;
    select(1);
    EXPECT_FALSE(session.KickFromServer);
}

TEST_F(SessionTest, WhatExpiresIsReportedAgainAfterAFailure) {
    // The clock is held by the test, so items expire only when it is moved.
    TestClock clock(TestClock::utc(2026, 1, 1));
    select(1);
    const uint32_t now = TimeUtil::GetCurrentUSec();
    addTemporary(10, now + 100);
    addTemporary(11, now + 5);
    client.frames(2);
    EXPECT_TRUE(client.server.all<NetMsg::TempItemExpired>().empty());

    // Exactly five seconds on, item 11 is due at now + 5, so reaching the time already counts as
    // expired. Item 10, due at now + 100, is the one that remains.
    clock.set(TestClock::utc(2026, 1, 1, 0, 0, 5));
    EXPECT_EQ(client.asked<NetMsg::TempItemExpired>(1)[0]->itemId, (std::vector<uint64_t>{11}));
    EXPECT_EQ(session.teamInfo->tempInventory.Count(), 1);
    // An hour later item 10 has expired too, but its report is held back while the first one is
    // unanswered.
    clock.set(TestClock::utc(2026, 1, 1, 1));
    client.frames(3);
    EXPECT_EQ(client.server.all<NetMsg::TempItemExpired>().size(), 1u) << "one report at a time";
    NetMsg::ServerError refused;
    refused.msg = "not_in_battlestate";
    // The error names the first report by its packetIdx. That ends the wait, and a second report
    // may go out.
    refused.reqPacketIdx = client.server.all<NetMsg::TempItemExpired>()[0]->packetIdx;
    client.tell(refused);
    client.asked<NetMsg::TempItemExpired>(2);

    // The second report is still unanswered here. The new character must not inherit that wait, or
    // item 12, which is long overdue, would never be reported.
    select(2); // whatever became of that report
    addTemporary(12, now);
    client.asked<NetMsg::TempItemExpired>(3);
}

TEST_F(SessionTest, TheServersNewsReachTheCharacter) {
    client.tell(NetMsg::FatigueNotify()); // nobody plays yet
    select(1);
    // One of the three tickets is used up by the notice, which leaves two.
    session.teamInfo->inventory.addMaterial(static_cast<int32_t>(ItemType{1001}), 3);
    NetMsg::DungeonTicketUsedNotify used;
    used.itemType = ItemType{1001};
    client.tell(used);
    EXPECT_EQ(session.teamInfo->inventory.countMaterial(static_cast<int32_t>(used.itemType)), 2);

    NetMsg::FriendListRemoveNotify removed;
    // 50 is the friend that select() put into the list.
    removed.friendId = 50;
    client.tell(removed);
    EXPECT_TRUE(session.friendList->isUnknown(50));

    NetMsg::FatigueNotify fatigue;
    // Both values start at 1 and run fast enough to pass their limits within a few frames: the
    // first must stop at 0, the second at fatigueMax.
    fatigue.battleFatigue = 1;
    fatigue.battleFatigueSpeed = -100;
    fatigue.resrcFatigue = 1;
    fatigue.resrcFatigueSpeed = 1e6f;
    client.tell(fatigue);
    client.frames(2);
    EXPECT_EQ(session.teamInfo->team.battleFatigue, 0);
    EXPECT_EQ(session.teamInfo->team.resrcFatigue, Data::GameParameters()->fatigueMax);
}

TEST_F(SessionTest, ALongPauseWithoutAConnectionEndsAtTheLogin) {
    int lost = 0;
    std::string scene;
    const EventLink hearing(GameClient::connectionLost, [&] { ++lost; });
    // The comma expression notes the wanted name and returns null, so a scene change is recorded
    // without loading anything.
    Scenes::source = [&](const std::string& name) { return scene = name, nullptr; };
    select(1);

    // Set before the pause, this goes out with AppPauseState. Resuming clears both flags, and such
    // a pause leaves no time behind.
    session.SwitchingApp = true;
    Application::paused(true);
    EXPECT_TRUE(client.asked<NetMsg::AppPauseState>(1)[0]->switchingApp && session.PausingApp);
    Application::paused(false);
    EXPECT_FALSE(session.SwitchingApp || session.PausingApp);
    EXPECT_EQ(session.pausedTime, DateTimeOffset()) << "he went to another application";
    // This time SwitchingApp is not set, so the moment of the pause is kept.
    Application::paused(true);
    const DateTimeOffset paused = session.pausedTime;
    EXPECT_NE(paused, DateTimeOffset());
    // The length of a pause is tested without a connection, so the line is cut before coming back.
    client.client.Disconnect(DisconnectType::Graceful);
    client.frames(2);

    // Moves the start of the pause into the past instead of waiting: for 300 seconds it is set
    // back by 300 * ticksPerSecond.
    const auto comesBackAfter = [&](int32_t seconds) {
        session.pausedTime = DateTimeOffset::deviceNow();
        session.pausedTime.ticks -= seconds * DateTimeOffset::ticksPerSecond;
        Application::paused(false);
    };
    // At 299 seconds the loss has been announced once and no scene is asked for. At 300 the login
    // scene is wanted, and the count of losses stays at 1.
    comesBackAfter(4 * 60 + 59);
    EXPECT_TRUE(lost == 1 && scene.empty());
    comesBackAfter(5 * 60);
    EXPECT_TRUE(lost == 1 && scene == "LoginScene");
}

TEST_F(SessionTest, AnswersWithoutACharacter) {
    // From here on only static functions may be used, as the fixture's session refers to the
    // released object.
    Session::release();
    EXPECT_TRUE(Session::teamId() == 0 && Session::userNid() == 0 && !Session::getUserEventInfo());
    EXPECT_EQ(Session::raceType(), RaceType());
    // With no character to change, this must simply return.
    Session::SetSelectPetId(5);

    Session::SetManager(true);
    EXPECT_TRUE(Session::IsManager());
    // BlockCheat overrides the manager flag without clearing it. Both are static and outlive the
    // test, so they are set back.
    Session::BlockCheat = true;
    EXPECT_FALSE(Session::IsManager());
    Session::BlockCheat = false;
    Session::SetManager(false);
    EXPECT_FALSE(Session::IsManager());
}

// A window that strengthens the sword has lost the answer with the line.
TEST_F(SessionTest, WhoComesBackHasTheSameThingsAsTheyAreNow) {
    // Windows may hold pointers to the sword, the pet and the pelts. When the same team id comes
    // again, the old objects must stay and take over the new values.
    const auto sword = makeItem("WornSword_C", 5);
    const auto pet = std::make_shared<PetSchema>();
    pet->Id = 6;
    select(1);
    session.teamInfo->inventory.items = {sword};
    session.teamInfo->petList = {pet};
    session.friendList->AddRecents(50);
    const auto pelts = session.teamInfo->inventory.addMaterial(itemNumber("WolfPelt"), 5);
    const auto now = std::make_shared<TeamInfo>();
    now->team.Id = 1;
    // A copy with the same id but another address, and now worn instead of lying in the bag. The
    // old object must be found in its place with strengthen 7.
    now->inventory.equips->push_back(std::make_shared<ItemSchema>(*sword));
    now->inventory.equips->front()->strengthen = 7;
    now->petList = {std::make_shared<PetSchema>(*pet)};
    now->inventory.addMaterial(itemNumber("WolfPelt"), 2);
    session.setTeamInfo(now, nullptr, nullptr, {}, nullptr);
    EXPECT_EQ(now->findItem(5), sword);
    EXPECT_EQ(sword->strengthen, 7);
    EXPECT_EQ(now->petList.front(), pet);
    EXPECT_EQ(now->inventory.findMaterial(itemNumber("WolfPelt")), pelts);
    // The stack keeps its address, while its number follows the server from 5 down to 2.
    EXPECT_EQ(pelts->num, 2);
    EXPECT_TRUE(session.friendList->Recents().empty()) << "a new list begins";
}

TEST_F(SessionTest, TellsOfBrokenEquipment) {
    std::string log;
    const EventLink pushed(IngamePushManager::pushed,
                           [&](PushType type, const auto&) { log += "+" + toText(type); });
    const EventLink removed(IngamePushManager::removed,
                            [&](PushType type, const auto&) { log += "-" + toText(type); });
    select(1);
    const auto sword = std::make_shared<ItemSchema>();
    session.teamInfo->inventory.equips->push_back(sword);
    sword->SetFlag(ItemFlag::Broken);
    // Each call compares the worn equipment with what was told before: breaking pushes the notice
    // once, mending removes it.
    session.fireInventoryModified();
    sword->UnsetFlag(ItemFlag::Broken);
    session.fireInventoryModified();
    EXPECT_EQ(log, "+Item_Broken-Item_Broken");
}

TEST_F(SessionTest, EquipmentBreaksByItself) {
    select(1);
    // Makes a new object each time, so an update shares only the id with the item in the bag.
    const auto sword = [](uint64_t id, bool broken) {
        const auto item = std::make_shared<ItemSchema>(id, 1);
        item->type = itemNumber("WornSword_C");
        if (broken) item->SetFlag(ItemFlag::Broken);
        return item;
    };
    for (const uint64_t id : {1, 2}) session.teamInfo->inventory.addItem(sword(id, false));
    NetMsg::ItemUpdatedNotify updated;
    // The empty entry must be skipped. Sword 1 comes unchanged, and only sword 2 goes from whole
    // to broken.
    updated.items = {nullptr, sword(1, false), sword(2, true)};
    client.tell(updated);
    EXPECT_TRUE(session.teamInfo->findItem(2)->broken());
    EXPECT_EQ(Scenes::all<Toast>()[0]->textUILabel->text, "Some of your equipment is damaged.");
    // The other text serves as a marker: a second warning about the same sword would replace it.
    Toast::ShowMsg("else");
    client.tell(updated);
    EXPECT_EQ(Scenes::all<Toast>()[0]->textUILabel->text, "else") << "it was broken before";
}

TEST_F(SessionTest, KeepsWhoKilledWhom) {
    select(1);
    NetMsg::PvpStateNotify kill;
    client.tell(kill); // without both nothing is known
    kill.killer = std::make_shared<AvatarGuildSchema>();
    kill.victim = std::make_shared<AvatarGuildSchema>();
    // The victim is the selected character, team 1.
    kill.victim->teamId = 1;
    kill.pkDeathCount = 3;
    client.tell(kill);
    EXPECT_EQ(session.teamInfo->team.pkDeathCount, 3);
    // A count of one also shows that the notice without killer and victim was not kept. The test
    // stops here if it fails, because the next line dereferences the entry.
    ASSERT_EQ(session.teamInfo->getPvpInfoCount(), 1);
    EXPECT_EQ(session.teamInfo->getPvpInfo(0)->victim->teamId, 1u);
    session.teamInfo->restPvpInfo();
    // After the reset an index without an entry gives null.
    EXPECT_EQ(session.teamInfo->getPvpInfo(0), nullptr);
}

} // namespace
} // namespace game
