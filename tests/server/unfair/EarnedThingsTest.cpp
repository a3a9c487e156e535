// Things and money: nobody gains what he has not earned, however he asks.
#include <gmock/gmock.h>

#include "battle/monsters/Monster.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/VehicleData.h"
#include "data/quests/ContentType.h"
#include "data/store/StoreTable.h"
#include "messages/achievements/Collections.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/character/Settings.h"
#include "messages/chat/Chat.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/craft/CraftItem.h"
#include "messages/eventgames/DiceContest.h"
#include "messages/events/BattlePass.h"
#include "messages/events/BringBack.h"
#include "messages/eventshop/EventShop.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/TempInventory.h"
#include "messages/inventory/Warehouse.h"
#include "messages/login/SelectTeam.h"
#include "messages/party/Party.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/quests/QuestLog.h"
#include "messages/quests/QuestTasks.h"
#include "messages/store/BuyItem.h"
#include "messages/store/PlatformPurchases.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "messages/travel/FieldChannels.h"
#include "records/events/EventDataSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/DiceRolls.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/EventShops.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/steps/FoundGuild.h"
#include "tests/support/steps/OpenRaid.h"
#include "tests/support/steps/Pedlar.h"
#include "tests/support/steps/StandBy.h"

namespace game {
namespace {

using namespace NetMsg;

// Plays a client against a running server and checks two things after each request for goods,
// prizes or money: the refusal text that comes back, and what the hero owns on the server
// afterwards. An empty refusal means that the request was granted. The tests set up the situation
// by writing straight into the hero's records or the server's subjects, so that nothing but the
// rule in question can stand in the way. Time is moved by leaps of days followed by short waits in
// which the server works off what the leap has made due. GoogleTest builds the fixture anew for
// each test, so limits used up in one do not reach the next.
class EarnedThings : public testing::Test {
protected:
    // Works for any message with a questId field. The result is the server's refusal, so callers
    // compare it with "" for success.
    template <class Request>
    std::string aboutQuest(int32_t questId) {
        Request request;
        request.questId = questId;
        return hero.refused(request);
    }
    std::string buy(const char* entry, int32_t amount = 1) {
        BuyItem request;
        request.storeId = entry;
        request.amount = amount;
        return hero.refused(request);
    }
    // Takes the first event of the type whose sub type is below 2, and null if there is none.
    // Callers use the result at once, so the event has to be running. BringBack for pets has sub
    // type 2 and must be looked up separately.
    std::shared_ptr<EventDataInfo> event(EventDataType type) {
        for (const auto& each : LiveEvents::all(game.server)) {
            if (each->eventType == type && each->subType < 2) return each;
        }
        return nullptr;
    }
    // The wait after the leap gives the server half a second to do the work of the new day before
    // a test reads its state. Tests about the very moment of the change call skipDays themselves.
    static void passDays(int32_t days) {
        skipDays(days);
        TestHero::wait(0.5f);
    }

    // The order of these members matters: they are built from top to bottom and destroyed in
    // reverse, and the hero needs a game to join and to leave.
    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
    // A reference into the hero's data, not a copy: what a test writes here is what the server
    // reads with the next request, and what a request changes shows up here.
    TeamInfo& theirs = hero.theirs();
};

// Operators may have put back a copy from before he began.
TEST_F(EarnedThings, DiceOfWhoIsGoneKeepNobodyWaiting) {
    const TestHero other(game, "Other", "Crusader", 30);
    const Heard<DiceResultNotify> ended(hero.client);
    const auto roll = [](const TestHero& by, uint64_t id) {
        DiceRollReq request;
        request.diceId = id;
        NetMsgExtension::Request(request, by.client);
        TestHero::wait(0.5f);
    };
    {
        const TestHero gone(game, "Gone", "Crusader", 30);
        // On a fresh server the contests are numbered from 1, which is why the rolls can name 1
        // here and 2 further down.
        DiceRolls::start({&hero.there(), &gone.there()}, "Dice_Ogre");
        // The hero does not roll in this contest, so it is still open when the one player who did
        // roll disappears.
        roll(gone, 1);
        // Copied now, because the team is to be removed by this id after its player has left.
        const uint64_t id = gone.team->Id();
        gone.client.Disconnect(DisconnectType::Graceful);
        TestHero::wait(1);
        game.server.accounts.remove(*game.server.accounts.ownerOf(id), id);
    }
    // Long enough for the first contest to run out of time with a roller whom the server no longer
    // knows. The second contest then has to start and end as usual.
    TestHero::wait(21);
    DiceRolls::start({&hero.there(), &other.there()}, "Dice_Ogre");
    roll(hero, 2);
    roll(other, 2);
    ASSERT_FALSE(ended.all.empty());
    EXPECT_EQ(ended.all.back().diceId, 2u);
}

// A week's showdowns bring their prizes on its last day, its arena in the next week.
TEST_F(EarnedThings, PrizesOfContestsFollowWhoWasAway) {
    TestPlayer present(game, "Present", "Crusader", 30);
    const int32_t week = TimeUtil::getGameWeek();
    // Both players get the same ranks and the same rating, so any difference in their letters
    // comes from what they have claimed.
    for (const TestPlayer* const each : std::initializer_list<const TestPlayer*>{&hero, &present}) {
        for (const auto* const ranking : {&arenaRanking, &showDownRanking})
            ranking->of(game.server).set(week, each->team->Id(), 1200);
        each->theirs().showDownSingle.AddRating(week, 500);
    }
    // With his showdown marked as claimed, no letter may come for it, while the hero, who claims
    // nothing, is to get one.
    present.theirs().showDownSingle.SetClaimed(week);
    // Writes down the kinds of letters in the order of the mailbox. A prize sent twice would give
    // "showdown showdown ", so comparing the text checks number and order as well as kind.
    const auto letters = [](const TestPlayer& whose) {
        std::string all;
        for (const auto& each : mailboxes.of(whose.there()).mails) {
            if (each->type == static_cast<int32_t>(MailType::ShowDownSingleReward)) all += "showdown ";
            if (each->msg->find("arena") != std::string::npos) all += "arena ";
        }
        return all;
    };
    // One expected text for each week that passes: after 7 days the showdown letter, after 14 the
    // arena's as well, and after 21 nothing new.
    for (const char* const expected : {"showdown ", "showdown arena ", "showdown arena "}) {
        passDays(7);
        EXPECT_EQ(letters(hero), expected);
        present.refused(ArenaInfo_ClaimReward()); // there is one in the first week
        // He loses his line in a duel, and others end it after midnight.
        present.theirs().arena.edit().EnsureWeek(TimeUtil::getGameWeek() + 1);
    }
    EXPECT_EQ(letters(present), "");
    hero.ask(Mail_ReceiveReward());
    EXPECT_EQ(letters(hero), "") << "something is in them";
}

// Whoever stays away for a quarter of a year still finds the prize of the week in which he played,
// and finds it once, not again for each week that has passed.
TEST_F(EarnedThings, PrizesOfContestsWaitForMonths) {
    arenaRanking.of(game.server).set(TimeUtil::getGameWeek(), hero.team->Id(), 1200);
    hero.there().leaveCharacter();
    // Thirteen steps of a week, 91 days in all, so that the server sees each change of week while
    // he is away. One long leap would show it a single change.
    for (int week = 0; week < 13; ++week) passDays(7);
    hero.select(hero.team->Id());
    const auto isPrize = [](const auto& each) { return each->msg->find("arena") != std::string::npos; };
    EXPECT_EQ(std::ranges::count_if(*mailboxes.of(hero.there()).mails, isPrize), 1);
}

// Some players ask for their prizes, or come, in the very moment in which the week begins.
TEST_F(EarnedThings, PrizesOfContestsComeOnceAtMidnight) {
    const TestPlayer other(game, "Other", "Crusader", 30);
    // Sends the same request twelve times, a frame apart. The clock leaps right after the seventh
    // is sent and before its frame runs, so six come before the change of week, one on its edge
    // and five after it.
    const auto beginWeek = [](const auto& request, const TestPlayer& from) {
        for (int i = 0; i < 12; ++i) {
            NetMsgExtension::Request(request, from.client);
            if (i == 6) skipDays(7);
            TestEngine::frames(1);
        }
        TestHero::wait(0.5f);
    };
    const auto letters = [&](MailType type) {
        return std::ranges::count(*mailboxes.of(hero.there()).mails, static_cast<int32_t>(type),
                                  &MailSchema::type);
    };
    // The second round shows that a claim made at one change of week does not use up the next one.
    for (int i = 0; i < 2; ++i) {
        arenaRanking.of(game.server).set(TimeUtil::getGameWeek(), hero.team->Id(), 1200);
        beginWeek(ArenaInfo_ClaimReward(), hero);
        // The clock has already moved on, so this asks about the new week: a claim for last week's
        // rank is noted under the week in which it is made.
        EXPECT_TRUE(theirs.arena.edit().IsClaimed(TimeUtil::getGameWeek()));
    }
    EXPECT_EQ(letters(MailType::EventReward), 0) << "he has them";
    theirs.showDownSingle.AddRating(TimeUtil::getGameWeek(), 500);
    showDownRanking.of(game.server).set(TimeUtil::getGameWeek(), hero.team->Id(), 500);
    SelectTeam comes;
    comes.teamId = other.team->Id();
    // This time it is the other player who keeps arriving while the week changes, and the hero who
    // is owed a prize. Several arrivals must not write his letter several times.
    beginWeek(comes, other);
    EXPECT_EQ(letters(MailType::ShowDownSingleReward), 1) << "before he fights again";
}

// Whoever has his profile card finishes 132 by a step of any other quest.
TEST_F(EarnedThings, ErrandsPayOnce) {
    theirs.team.level = 2; // from which on they are there
    theirs.team.license = "VC-1";
    standBy(hero, "Village.Blacksmith"); // who begins the other quest
    // One full round: take 132, finish it through a step of 131, collect, then drop 131 so that
    // the round can be played again. Just the first refusal is returned, as the later requests may
    // well fail in a second round.
    const auto work = [&] {
        const std::string refusal = aboutQuest<AcceptQuest>(132);
        aboutQuest<AcceptQuest>(131);
        aboutQuest<StartQuest>(131);
        aboutQuest<ReceiveQuestReward>(132);
        aboutQuest<DropQuest>(131);
        return refusal;
    };
    const int64_t before = theirs.team.gold;
    EXPECT_EQ(work(), "");
    const int64_t gold = theirs.team.gold;
    EXPECT_GT(gold, before);
    // Quest 132 cannot be taken again once it is paid, and asking for its reward without having it
    // must leave the gold as it was.
    EXPECT_EQ(work(), "quest.notavailable");
    EXPECT_EQ(theirs.team.gold, gold);
}

// Otherwise his client would take it as begun, and the hero would wait for ever.
TEST_F(EarnedThings, AnErrandDoesNotBeginFarFromItsGiver) {
    theirs.team.level = 2;
    EXPECT_EQ(aboutQuest<AcceptQuest>(131), "");
    // Far outside the giver's reach, although the quest itself has been accepted.
    hero.there().needUnit().setPos({-1000, 0, -1000});
    EXPECT_EQ(aboutQuest<StartQuest>(131), "npc.toofar");
    // The refused start must leave the quest at its first task, or client and server would
    // disagree about how far he is.
    EXPECT_EQ(theirs.quest.findQuest(131)->taskIdx, 0);
    standBy(hero, "Village.Blacksmith");
    // The second request is answered like the first but must not move the quest on again: the task
    // index ends at 1, not at 2.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(aboutQuest<StartQuest>(131), "") << "clients ask twice";
    EXPECT_EQ(theirs.quest.findQuest(131)->taskIdx, 1);
}

TEST_F(EarnedThings, WhatComesBackLeavesTheHandAsItIs) {
    const auto sword = *theirs.inventory.equips->begin();
    // He still wears the sword while a copy of it is kept as lost, so both share one id when he
    // asks for it back.
    LostThings::keep(hero.there(), *sword);
    BringBack_Execute request;
    // The search class is read from the kept entry itself, so that the key matches whatever class
    // the server has filed the sword under.
    request.listKey =
        std::make_shared<BringBackListKey>(event(EventDataType::BringBack)->eventId, BringBackSubType::Item,
                                           lostThings.of(hero.there()).items[0]->searchClass, 0);
    request.uid = sword->Id;
    const std::size_t worn = theirs.inventory.equips->size();
    const auto reply = hero.ask(request);
    ASSERT_EQ(reply.reward->items.size(), 1u);
    // What comes back goes into the bag. The number of worn things stays the same, and the new
    // item is found by the id that the reply gives.
    EXPECT_EQ(theirs.inventory.equips->size(), worn);
    EXPECT_TRUE(theirs.inventory.findItem(reply.reward->items[0]->Id));
}

// Else the server stands still for all while somebody looks through his list.
TEST_F(EarnedThings, ALongListOfLostPetsReadsItsRulesOnce) {
    const std::string tables = FileSystemDataProvider::getFolder("cab_table");
    const TempFolder changed;
    // The whole folder is copied and one table replaced, because the server will look for its
    // other tables in the same place.
    std::filesystem::copy(tables, changed.path, std::filesystem::copy_options::recursive);
    changed.write("BringBackTable.txt", R"({"PetGradeLimit": "C", "PetGrade": "C"})");
    // Two hundred pets, 5001 to 5200. If the rules were read for each pet, the log of errors would
    // grow with their number, and so it serves as a counter of readings.
    for (uint64_t id = 5001; id <= 5200; ++id) LostThings::keep(hero.there(), PetSchema(id, 0, "Owl"));
    BringBack_GetList request;
    for (const auto& each : LiveEvents::all(game.server)) {
        if (each->eventType == EventDataType::BringBack && each->subType == 2)
            request.listKey = std::make_shared<BringBackListKey>(each->eventId, BringBackSubType::Pet, 0, 19);
    }
    FileSystemDataProvider::addAssetBundleFolder("cab_table", changed.path.string());
    const LogCapture log(Logger::levelError);
    EXPECT_EQ(hero.ask(request).list->pets.size(), 10u);
    // The folder is a setting of the whole process. It has to be put back before the temporary one
    // is deleted, or later tests would read their tables from a place that is gone.
    FileSystemDataProvider::addAssetBundleFolder("cab_table", tables);
    EXPECT_LE(log.lines().size(), 1u);
}

// Each kind of content is asked for three times: open, locked and open again. Only the locked one
// may answer "contents.closed".
TEST_F(EarnedThings, WhatOperatorsCloseIsClosedForEverybody) {
    theirs.team.gold = theirs.team.gold + 100'000;
    standBy(hero, "Village.Blacksmith");
    StrengthenItem guarded;
    guarded.durabledownGuardType = itemType("GuardianStone");
    CombinePet boosted;
    boosted.boostItemScroll = itemType("FusionScroll");
    CombineVehicle quickened;
    quickened.boostScrollType = boosted.boostItemScroll;
    GuildChangeMemberClassType claim;
    claim.degrade = true;
    // Pairs each lock with a request that it has to stop. Some locks cover just a part of a
    // service: the guarded request meets ItemStrengthenProtect while plain strengthening stays
    // open, and the two potions fall under different store locks.
    const std::tuple<ContentLockType, std::function<std::string()>> cases[] = {
        {ContentLockType::ItemStrengthenProtect, [&] { return hero.refused(guarded); }},
        {ContentLockType::PetCombineBoost, [&] { return hero.refused(boosted); }},
        {ContentLockType::VehicleCombineBoost, [&] { return hero.refused(quickened); }},
        {ContentLockType::GuildDegrade, [&] { return hero.refused(claim); }},
        {ContentLockType::Exchange, [&] { return hero.refused(Exchange_MyStatus()); }},
        {ContentLockType::Store, [&] { return buy("HealingPotions"); }},
        {ContentLockType::NpcStore, [&] { return buy("SmallHealingPotion"); }},
        {ContentLockType::Craft, [&] { return hero.refused(CraftItem()); }},
        {ContentLockType::ItemStrengthen, [&] { return hero.refused(StrengthenItem()); }},
        {ContentLockType::Warehouse, [&] { return hero.refused(LoadWarehouse()); }},
        {ContentLockType::Collection, [&] { return hero.refused(CollectionComplete()); }},
        {ContentLockType::Chat, [&] { return hero.refused(ChatPublic()); }},
        {ContentLockType::Family, [&] { return hero.refused(FamilyAdoptRequestToSpouse()); }},
        {ContentLockType::Guild, [&] { return hero.refused(GuildRequestJoin()); }},
        {ContentLockType::Competition, [&] { return hero.refused(Competition::CompetitionJoin()); }},
        {ContentLockType::Competition_Arena, [&] { return hero.refused(ArenaQueue_Enqueue()); }}};
    for (const auto& [content, ask] : cases) {
        // Many of these requests are empty and would be refused anyway, so all that counts is that
        // the reason is a different one. Under the lock the same request must answer
        // "contents.closed", which means that the lock is checked before the request's own faults.
        EXPECT_NE(ask(), "contents.closed");
        ClosedContents::set(game.server, content, "0", ClosedContents::LockType::Lock);
        EXPECT_EQ(ask(), "contents.closed") << static_cast<int32_t>(content);
        // Lifted at once, so that the next pair is tried with just its own lock in force.
        ClosedContents::set(game.server, content, "0", ClosedContents::LockType::None);
        EXPECT_NE(ask(), "contents.closed");
    }
    // These locks name a part: a map by its name, a kind of battle by its number written as text.
    // Either of them alone has to close the arena's queue.
    for (const auto& [content, part] :
         {std::pair(ContentLockType::Map, std::string("DuelRing")),
          {ContentLockType::Battle, toText(static_cast<int32_t>(ContentType::Battle_Arena))}}) {
        ClosedContents::set(game.server, content, part, ClosedContents::LockType::Lock);
        EXPECT_EQ(hero.refused(ArenaQueue_Enqueue()), "contents.closed") << part;
        ClosedContents::set(game.server, content, part, ClosedContents::LockType::None);
    }
    theirs.team.level = 4;
    EXPECT_EQ(hero.refused(LoadWarehouse()), "contents.notyet") << "it opens at level 5";
}

// A strong hero clears it in five seconds, and has half an hour a day for it.
TEST_F(EarnedThings, AMineGivesNoGoldWithoutEnd) {
    // Plays one visit and tells whether its end brought gold. The gold is read after he has
    // entered, so what happens on the way in does not count, and the trip home lets the next visit
    // begin afresh.
    const auto brings = [&] {
        hero.there().goTo("OldMine");
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
        const int64_t before = theirs.team.gold;
        hero.there().battle->course->end(0);
        const bool isRicher = theirs.team.gold > before;
        hero.travel("Village");
        return isRicher;
    };
    // The course is ended by the test and not by a request, so there is no reply that could carry
    // a refusal. The reason reaches him as a message of its own, which is collected here.
    const Heard<ServerError> told(hero.client);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(brings()) << i;
    EXPECT_TRUE(told.all.empty());
    EXPECT_FALSE(brings());
    ASSERT_EQ(told.all.size(), 1u) << "and he hears why";
    EXPECT_EQ(told.all[0].msg, "reward.spent");
    passDays(1);
    EXPECT_TRUE(brings());
}

// He goes from one mine straight into the other. If the second paid the first one's reward again,
// one count would rise twice and the other not at all, say by 6 and 0 instead of 3 and 2.
TEST_F(EarnedThings, EachMineBringsItsOwnReward) {
    const auto count = [&](const char* potion) { return theirs.inventory.countMaterial(itemNumber(potion)); };
    const int32_t small = count("SmallHealingPotion"), large = count("HealingPotion");
    for (const char* const mine : {"OldMine", "DeepMine"}) {
        hero.there().goTo(mine);
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
        hero.there().battle->course->end(0);
    }
    EXPECT_EQ(count("SmallHealingPotion"), small + 3);
    EXPECT_EQ(count("HealingPotion"), large + 2);
}

// A guild's boss rests for two hours, but each new guild finds one who has rested.
TEST_F(EarnedThings, ABossOfGuildsPaysThreeTimesADay) {
    theirs.team.gold = 10'000;
    // A guild's whole life in one round: founded, raid opened, boss beaten, guild dissolved. The
    // limit must therefore hang on the player, since each round has a new guild.
    const auto pays = [&] {
        foundGuild(hero, "Owls");
        Guild& owls = *guilds.of(game.server).find("Owls");
        const EnterGuildRaidBattle enter = openRaid(hero);
        hero.ask(enter);
        hero.ask(EnterBattleState());
        // Credits him with a share in the fight without fighting, as the prize depends on who has
        // hit the boss.
        GuildDungeons::countHit(game.server, owls, enter.raidId, hero.team->Id(), 100);
        // The prize comes as a letter, so a longer mailbox is the sign that he was paid.
        const std::size_t letters = mailboxes.of(hero.there()).mails.size();
        hero.there().battle->course->end(0);
        const bool isWritten = mailboxes.of(hero.there()).mails.size() > letters;
        hero.travel("Village");
        ReceiveGuildRaidReward rank;
        rank.raidId = enter.raidId;
        // The reward for his rank follows the same limit: it is granted in the rounds that brought
        // a letter and refused in the others.
        EXPECT_EQ(hero.refused(rank), isWritten ? "" : "guilddungeon.noreward");
        hero.ask(GuildDestroy());
        GuildLife::holdBack(game.server, hero.team->Id(), 0, 0); // five minutes have passed
        return isWritten;
    };
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(pays()) << i;
    const Heard<ServerError> told(hero.client);
    EXPECT_FALSE(pays());
    const auto isWhy = [](const ServerError& each) { return each.msg == "reward.spent"; };
    // Counted by its text and not by the number of messages, because other refusals of the same
    // round may be heard as well.
    EXPECT_EQ(std::ranges::count_if(told.all, isWhy), 1);
    passDays(1);
    EXPECT_TRUE(pays());
}

// Each channel has a boss, and each comes back after some minutes.
TEST_F(EarnedThings, BossesOfFieldsGiveSoManyPrizesADay) {
    hero.travel("OgreDen");
    const auto givesPrize = [&] {
        const int32_t before = theirs.team.topaz;
        EXPECT_TRUE(TestHero::play([&] { return hero.nearest("Ogre"); }, 30));
        const auto isDead = [&] {
            // Looked up anew at each step and not kept, as the monster may be gone by the next
            // one. Finding none is what ends the fight.
            Monster* const ogre = hero.nearest("Ogre");
            if (ogre) hero.attack(*ogre);
            return !ogre;
        };
        EXPECT_TRUE(TestHero::play(isDead, 60));
        TestHero::wait(1);
        return theirs.team.topaz > before;
    };
    // Uses up the day's twenty prizes directly instead of fighting twenty bosses, so the next kill
    // is the first one over the limit.
    for (int i = 0; i < 20; ++i) rewardsOfDay.of(hero.there()).take("OgreDen", 20);
    EXPECT_FALSE(givesPrize());
    TestHero::wait(6); // its corpse
    passDays(1);
    EXPECT_TRUE(givesPrize());
}

TEST_F(EarnedThings, PetsFindSoMuchADay) {
    for (uint64_t id = 601; id <= 630; ++id)
        theirs.addPet(std::make_shared<PetSchema>(id, hero.team->Id(), "Fox"));
    // Sends all his pets out together, calls each back and counts those that bring something. A
    // pet over the limit still comes home with a proper reply, just without a reward.
    const auto finds = [&] {
        SendSearchPet search;
        for (const auto& pet : theirs.petList) search.petIds.edit().push_back(pet->Id);
        hero.ask(search);
        int count = 0;
        for (const uint64_t id : search.petIds) {
            // Ends the search in the server's own record, so nobody has to wait until the pet is
            // back.
            theirs.findPet(id)->searchEndTime = TimeUtil::GetCurrentUSec();
            RecvSearchPet back;
            back.petId = id;
            count += hero.ask(back).reward ? 1 : 0;
        }
        return count;
    };
    int sum = 0;
    for (int i = 0; i < 9; ++i) sum += finds();
    // Nine rounds of at least 30 pets make 270 searches or more, well beyond the 150 that may pay
    // in a day, even if some of them find nothing.
    EXPECT_EQ(sum, 150);
    passDays(1);
    EXPECT_GT(finds(), 15);
}

TEST_F(EarnedThings, EachAdventurersPassIsPaidFor) {
    theirs.addCrystal({Platform::Character, {}, 100});
    // Looks the event up anew each time, because after 28 days another pass is running. With the
    // progress set far enough, a missing purchase is all that can stand between him and the paid
    // reward.
    const auto takes = [&] {
        const auto pass = event(EventDataType::BattlePass);
        BattlePass_Open open;
        open.eventId = pass->eventId;
        NetMsgExtension::Request(open, hero.client);
        TestHero::wait(0.2f);
        LiveEvents::rowOf(hero.there(), *pass)->setProgressByPos(0, 150, false);
        BattlePass_GetReward request;
        request.eventId = pass->eventId;
        request.isPremium = true;
        return hero.refused(request);
    };
    EXPECT_EQ(takes(), "event.needpass");
    EXPECT_EQ(buy("AdventurersPass"), "");
    // While he has the pass he cannot pay for it twice. The offer opens again with the next one.
    EXPECT_EQ(buy("AdventurersPass"), "store.restricted");
    EXPECT_EQ(takes(), "");
    passDays(28);
    EXPECT_EQ(takes(), "event.needpass");
    EXPECT_EQ(buy("AdventurersPass"), "") << "honest players pay again";
    EXPECT_EQ(takes(), "");
}

// Who buys the next one in the first moment of its day would have the last one's rewards, too. Real money may
// have been paid before.
TEST_F(EarnedThings, TheNextAdventurersPassDoesNotPayForTheLast) {
    theirs.addCrystal({Platform::Character, {}, 100});
    for (const bool isForMoney : {false, true}) {
        passDays(28); // without one
        const auto pass = event(EventDataType::BattlePass);
        LiveEvents::rowOf(hero.there(), *pass)->setProgressByPos(0, 150, false);
        // Emptied, so that the letters found later are those sent after the change of pass.
        mailboxes.of(hero.there()).mails.reset();
        BuyItemConfirm confirm;
        if (isForMoney) {
            BuyItemQuery query;
            query.storeId = "AdventurersPass";
            // Changes the loaded store entry itself from crystals to money, which is why the round
            // with crystals has to come first.
            changeable(*Data::StoreTable()->Get(query.storeId)).priceInfo.paymentType = RewardType::Cash;
            confirm.payload = hero.ask(query).purchase->payload;
            // The money is paid while the old pass is running, and the purchase is confirmed in
            // the time of the next. It must count for the new one.
            ASSERT_TRUE(platformPurchases.of(hero.there()).pay(confirm.payload.get(), "order"));
        }
        // No wait here, unlike passDays: the purchase has to arrive before the server has had time
        // to close the old pass.
        skipDays(28);
        EXPECT_EQ(isForMoney ? hero.refused(confirm) : buy("AdventurersPass"), "");
        TestHero::wait(0.5f);
        bool isAny = false;
        for (const auto& mail : mailboxes.of(hero.there()).mails) {
            // Letters for the ended pass carry its title as their text. The shared pointer keeps
            // that event readable after the next one has begun.
            if (mail->msg != pass->title) continue;
            isAny = true;
            // A pet among the rewards would show that the paid row was handed out for a pass he
            // did not buy.
            EXPECT_TRUE(mail->ParseReward(theirs)->pets.empty()) << isForMoney;
        }
        EXPECT_TRUE(isAny) << "what is free is his";
    }
}

TEST_F(EarnedThings, NobodyPaysForAPassThatHasEnded) {
    theirs.addCrystal({Platform::Character, {}, 100});
    const auto pass = event(EventDataType::BattlePass);
    // Moves the end to just before now and remembers the old value. Once that is put back the same
    // purchase succeeds, so the end alone was the reason for the refusal.
    const uint32_t end = std::exchange(pass->endTime, TimeUtil::GetCurrentUSec() - 1);
    EXPECT_EQ(buy("AdventurersPass"), "store.nooffer");
    pass->endTime = end;
    EXPECT_EQ(buy("AdventurersPass"), "");
}

TEST_F(EarnedThings, ThePedlarKeepsHisGoodsForWhoeverComesBack) {
    // Brings the hero to a channel, makes sure that a pedlar stands there, and lists his goods in
    // the order shown. An unchanged list therefore means the same goods in the same places.
    const auto goodsIn = [&](int32_t channel) {
        ChangeFieldChannel change;
        change.newChannelNumber = channel;
        if (hero.there().room != static_cast<uint64_t>(channel)) {
            hero.wait(2); // nobody changes it all the time
            hero.ask(change);
            hero.ask(EnterBattleState());
        }
        // Opened by hand if none is there, so the test does not depend on when a pedlar would come
        // by himself.
        if (!pedlarNear(hero.there())) EventShops::open(*hero.there().battle);
        EventShop_Enter enter;
        enter.shopID = *pedlarNear(hero.there())->ID();
        // Puts him next to the pedlar before he asks, wherever the change of channel has left him.
        hero.there().unit()->setPos({30.5f, 0, 15.5f});
        std::vector<std::string> goods;
        for (const auto& each : hero.ask(enter).shopItems) goods.push_back(each.storeId);
        return goods;
    };
    const auto home = static_cast<int32_t>(hero.there().room), next = home == 1 ? 2 : 1;
    const auto first = goodsIn(home);
    ASSERT_FALSE(first.empty());
    // Three trips there and back. If the goods were drawn anew at each visit, leaving and
    // returning would be a way to pick them.
    for (int i = 0; i < 3; ++i) {
        goodsIn(next);
        EXPECT_EQ(goodsIn(home), first);
    }
}

TEST_F(EarnedThings, LettersNameNoThings) {
    TestHero friendly(game, "Friendly", "Crusader");
    Mail_SendMsg letter;
    letter.receiverName = "Trickster";
    letter.title = "T/King Arthur";
    letter.msg = "P/S I miss you";
    EXPECT_EQ(friendly.refused(letter), "");
    Mail_GetList list;
    // Slightly in the future, so that the letter sent a moment ago falls within the list.
    list.startTime = TimeUtil::GetCurrentUSec() + 10;
    list.count = 10;
    GameClient::Instance = &hero.client;
    const auto mails = hero.ask(list).mails;
    // The slash has been replaced by U+2215, which looks much the same. The server does this to
    // title and text alike, so nothing a player writes contains the real sign.
    const auto his =
        std::ranges::find(mails, "T\u2215King Arthur", [](const auto& each) { return *each->title; });
    ASSERT_NE(his, mails.end());
    // The server adds a semicolon and more after the player's words, so only the beginning is
    // compared.
    EXPECT_TRUE((*his)->msg->starts_with("P\u2215S I miss you;"));
}

TEST_F(EarnedThings, OneSmithDoesNotFillAllScreens) {
    const Heard<SystemMsgNotify> news(hero.client);
    // Fifty announcements in the same moment, of which three may reach the screens.
    for (int i = 0; i < 50; ++i) announce(hero.there(), std::make_shared<GetItem>());
    TestHero::wait(0.3f);
    EXPECT_EQ(news.all.size(), 3u);
}

TEST_F(EarnedThings, NobodyRidesWhatHeHasSold) {
    for (const auto& [id, type] : {std::pair(31, "Pony"), {32, "Horse"}})
        theirs.addVehicle(std::make_shared<VehicleSchema>(id, hero.team->Id(), type));
    ChangeVehicle choose;
    choose.vehicleId = 31;
    hero.ask(choose);
    // Asks to ride and then reads the mount from the server's unit, as the reply is not looked at.
    // The result is empty if he is still on foot.
    const auto rides = [&](uint64_t id) {
        RideVehicle ride;
        ride.vehicleId = id;
        NetMsgExtension::Request(ride, hero.client);
        TestHero::wait(0.2f);
        const VehicleData* const vehicle = hero.there().unit()->vehicle;
        return vehicle ? vehicle->id : "";
    };
    // He owns the horse but has chosen the pony, and owning alone is not enough to ride.
    EXPECT_EQ(rides(32), "");
    EXPECT_EQ(rides(31), "Pony");
    choose.vehicleId = 32;
    hero.ask(choose);
    // Choosing another one while he rides changes the mount under him at once.
    EXPECT_EQ(hero.there().unit()->vehicle->id, "Horse");
    SellVehicle sale;
    sale.vehicleId = {32};
    // The chosen one cannot be sold, so he cannot end up on something that is no longer his.
    EXPECT_EQ(hero.refused(sale), "companion.cannotsell");
}

TEST_F(EarnedThings, LessonsBringPresentsToThoseForWhomTheyAre) {
    ChangeTutorialState lesson;
    lesson.tutorialInfoType = TutorialInfoType::Info_E_Vehicle;
    theirs.team.level = 5;
    EXPECT_EQ(hero.refused(lesson), "contents.notyet");
    theirs.team.level = 6;
    EXPECT_TRUE(hero.ask(lesson).reward);
    // Repeating a lesson is no error: the request is accepted and the reply simply has no reward.
    EXPECT_FALSE(hero.ask(lesson).reward) << "once";
    TestHero beginner(game, "Beginner", "Crusader");
    for (const auto each : {TutorialInfoType::Info_E_Skill, TutorialInfoType::Info_E_Pet}) {
        lesson.tutorialInfoType = each;
        EXPECT_EQ(beginner.refused(lesson), "contents.notyet");
    }
}

// An item is in one place, whatever is asked for in the same moment.
TEST_F(EarnedThings, NothingGoesTwoWays) {
    theirs.team.gold = 100'000;
    theirs.inventory.addItem(makeItem("FineSword_A", 901));
    Exchange_Register offer;
    offer.itemUid = 901;
    offer.price = 100;
    SellItems sale;
    // One sword named twice in a single sale. The whole request is refused, and the sword is not
    // sold even once.
    sale.items = {901, 901};
    EXPECT_EQ(hero.refused(sale), "item.cannotsell");
    sale.items = {901};
    WarehouseItem store;
    store.item_id = 901;
    AutoDestroyItem destroy;
    destroy.targetItemUId = 901;
    // The offer goes first and the others follow without waiting for its reply, each of them
    // twice. The sword must end up in the exchange and nowhere else.
    NetMsgExtension::Request(offer, hero.client);
    for (int i = 0; i < 2; ++i) {
        NetMsgExtension::Request(sale, hero.client);
        NetMsgExtension::Request(store, hero.client);
        NetMsgExtension::Request(destroy, hero.client);
    }
    TestHero::wait(0.5f);
    EXPECT_EQ(hero.ask(Exchange_MyStatus()).exchanges.size(), 1u);
    EXPECT_FALSE(theirs.findItem(901));
    EXPECT_FALSE(theirs.findWarehouseItem(901));
    // He has paid something for the offer, and no price for a sale has come in to cover it.
    EXPECT_LT(theirs.team.gold, 100'000);
    destroy.targetItemUId = theirs.inventory.equips->front()->Id;
    EXPECT_EQ(hero.refused(destroy), "item.cannotsell") << "he wears it";
}

// More would not fit into the reply, and nobody would see what he has there.
TEST_F(EarnedThings, TheStorageTakesAsManyCostumesAsItCanShow) {
    const auto most = static_cast<std::size_t>(Data::LoadedTable<GameParameters>().MaxCostumeCount);
    // Fills the storage directly to the limit from the game's parameters, each lantern with an id
    // of its own. The next one, sent by request, has to be refused.
    while (theirs.warehouse.costumes.size() < most)
        theirs.warehouse.addItem(makeItem("Lantern", Uid::genUnique()));
    theirs.inventory.addItem(makeItem("Lantern", 901));
    WarehouseItem store;
    store.item_id = 901;
    EXPECT_EQ(hero.refused(store), "storage.full");
    EXPECT_EQ(hero.ask(LoadWarehouse()).items.size(), most);
}

TEST_F(EarnedThings, MileageComesWithCrystalsAndBuysThings) {
    const StoreData& pack = *Data::LoadedTable<StoreTable>().Get("Wings");
    changeable(pack).mileageBack = 0.5f;
    theirs.addCrystal({Platform::Character, {}, 60});
    EXPECT_EQ(buy("MileageBells"), "");
    // The purchase is not refused although he has no mileage yet, so the count of bells is what
    // shows that he got nothing.
    EXPECT_EQ(theirs.inventory.countMaterial(itemNumber("SilverBell")), 0);
    EXPECT_EQ(buy("Wings"), "");
    // He spent 60 crystals, and half of them came back: 60 x 0.5 = 30. The three packs bought next
    // cost 10 each, which leaves 0, and bring 3 bells each, 9 in all.
    EXPECT_EQ(theirs.userPoints.mileage, 30);
    EXPECT_EQ(buy("MileageBells", 3), "");
    EXPECT_EQ(theirs.userPoints.mileage, 0);
    EXPECT_EQ(theirs.inventory.countMaterial(itemNumber("SilverBell")), 9);
}

// Which is when they fish, as their clients say.
TEST_F(EarnedThings, PlayersWaitOnceForNewTables) {
    // Selects the team under the given tables and returns the gold it brought. The client names
    // the points itself, so the server has to remember for which tables it has already paid.
    const auto land = [&](const char* tables) {
        tablesInForce.of(game.server).hash = tables;
        SelectTeam request;
        request.teamId = theirs.Id();
        request.fishingPoint = 300;
        const int64_t before = theirs.team.gold;
        hero.ask(request);
        return theirs.team.gold - before;
    };
    EXPECT_EQ(land("spring"), 300);
    EXPECT_EQ(land("spring"), 0);
    // Other tables mean another wait, so the same 300 is paid again.
    EXPECT_EQ(land("summer"), 300);
}

TEST_F(EarnedThings, WhoeverWantsNobodyHearsNobody) {
    TestHero pest(game, "Pest", "Crusader", 30);
    const Heard<ChatWhisper::Result> whispers(hero.client);
    const Heard<PartyInvite::Notify> invitations(hero.client);
    ChatWhisper whisper;
    whisper.receiver = hero.team->Id();
    whisper.msg = "Hey";
    PartyInvite invite;
    invite.targetId = hero.team->Id();
    // Returns the answer to the whisper alone. Whether the invitation got through is judged by
    // what the hero hears.
    const auto tries = [&] {
        const std::string refusal = pest.refused(whisper);
        NetMsgExtension::Request(invite, pest.client);
        TestHero::wait(0.2f);
        return refusal;
    };
    // Two separate barriers: the option turns whispers away, and the list of blocked players has
    // to keep the invitation out.
    theirs.options.allowWhisper = false;
    theirs.blockUserInfo.Add(pest.team->Id(), "Pest");
    EXPECT_EQ(tries(), "chat.nowhispers");
    EXPECT_TRUE(whispers.all.empty() && invitations.all.empty());
    theirs.options.allowWhisper = true;
    theirs.blockUserInfo.Remove(pest.team->Id());
    EXPECT_EQ(tries(), "");
    // One and not two: what was refused before is not delivered later, once he listens again.
    EXPECT_EQ(whispers.all.size(), 1u);
    EXPECT_EQ(invitations.all.size(), 1u);
    const Heard<PartyInviteCancel::Notify> withdrawn(hero.client);
    NetMsgExtension::Request(PartyLeave(), pest.client);
    TestHero::wait(0.2f);
    EXPECT_EQ(withdrawn.all.size(), 1u) << "the party has gone with him";
}

} // namespace
} // namespace game
