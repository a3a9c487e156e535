// Requests that the client never sends: nobody gains by them.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/commands/PlayerCmds.h"
#include "core/time/TimeUtil.h"
#include "data/collections/FieldGuideTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "data/store/StoreTable.h"
#include "messages/achievements/Collections.h"
#include "messages/achievements/CrestComplete.h"
#include "messages/arena/Arena.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/Movement.h"
#include "messages/character/Shortcuts.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/family/FamilyMembers.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/OpenBox.h"
#include "messages/inventory/UseItem.h"
#include "messages/inventory/Warehouse.h"
#include "messages/login/Auth.h"
#include "messages/login/Teams.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/Pets.h"
#include "messages/quests/QuestTasks.h"
#include "messages/skills/SelectSkill.h"
#include "messages/store/BuyItem.h"
#include "messages/tickets/BrekStones.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/Warps.h"
#include "records/mail/MailSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/pets/PetSchema.h"
#include "server/GameServer.h"
#include "server/Work.h"
#include "server/accounts/Account.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Coupons.h"
#include "state/bag/Storing.h"
#include "tests/server/unfair/UnfairRequests.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/login/SignIn.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/StandBy.h"

namespace game {
namespace {

using namespace NetMsg;

TEST_F(UnfairRequests, BoxesCountTogether) {
    add("StarterBox", 3);
    OpenBox request;
    // Two entries name the same box. Each alone asks for 2 of the 3 in the bag and would pass, but
    // together they want 4, so a check of one entry at a time would not do.
    for (const int32_t number : {2, 2}) {
        request.itemBoxList.edit().push_back(std::make_shared<OpenBox::ItemBox>());
        request.itemBoxList.edit().back()->boxId = itemNumber("StarterBox");
        request.itemBoxList.edit().back()->count = number;
    }
    EXPECT_EQ(hero.refused(request), "item.cannotuse");
    (*request.itemBoxList)[1]->count = 1;
    // Now the entries want 2 + 1 = 3, just what the bag holds. The answer joins them into one
    // entry of 3.
    const auto opened = hero.ask(request).openItemBoxList;
    ASSERT_EQ(opened.size(), 1u);
    EXPECT_EQ(opened[0]->count, 3);
    EXPECT_EQ(count("StarterBox"), 0);
}

// The client walks to these people before it asks.
TEST_F(UnfairRequests, PeopleDealWithWhoStandsBeforeThem) {
    const auto buy = buyOne("SmallHealingPotion");
    VisitNpc visit;
    visit.questId = 1;
    visit.npcId = "Village.Blacksmith";
    const FamilyLeaveRequest divorce;
    // The wrong field comes first, then the right one: in the Village he arrives away from the
    // smith and the elder, so being in their field is not enough.
    for (const char* const field : {"WolfMeadow", "Village"}) {
        hero.travel(field);
        EXPECT_EQ(hero.refused(buy), "npc.toofar");
        EXPECT_EQ(hero.refused(visit), "npc.toofar");
        EXPECT_EQ(hero.refused(divorce), "npc.toofar");
    }
    standBy(hero, "Village.Blacksmith");
    EXPECT_EQ(hero.refused(buy), "");
    EXPECT_EQ(hero.refused(visit), "");
    standBy(hero, "Village.Elder");
    // The refusal has another reason now. Beside the elder the request passes the check of
    // distance and comes to the next one: he has no family to leave.
    EXPECT_EQ(hero.refused(divorce), "family.none");
}

// A list of thousands is as much work as many requests.
TEST_F(UnfairRequests, LongOnesTakeTheTurnsOfMany) {
    Mail_ReceiveReward flood;
    flood.mailUids = std::vector(6000, uint64_t{1} << 60);
    // This is a reference, so its size grows as the server takes in requests. The number before
    // the flood is kept apart, as the hero's login has already left some there.
    const auto& received = game.server.wire.received;
    const std::size_t before = received.size();
    for (int i = 0; i < 20; ++i) NetMsgExtension::Request(flood, hero.client);
    TestHero::wait(1);
    // Fewer than 5 of the 20 may be taken in at first. The second check makes sure that the others
    // are held back and not dropped: all 20 have to come in the end.
    EXPECT_LT(received.size() - before, 5u);
    EXPECT_TRUE(TestHero::play([&] { return received.size() >= before + 20; }, 30)) << "they only wait";
}

// Others would wait while the server works for one client.
TEST_F(UnfairRequests, SlowOnesTakeTheTurnsOfMany) {
    Work::isCounted = true;
    // The handler does not sleep but books 0.02 of waiting for each request, so the test does not
    // depend on how fast the machine is. Less than 20 answers mean less than 20 * 0.02 = 0.4 of
    // booked work, where all 60 would have made 1.2.
    game.server.wire.answer<GetMoveState>([](const GetMoveState& request) {
        Work::waited += 0.02;
        return std::make_shared<GetMoveState::Result>(&request);
    });
    for (int i = 0; i < 60; ++i) NetMsgExtension::Request(GetMoveState(), hero.client);
    TestHero::wait(1);
    EXPECT_LT(game.server.wire.all<GetMoveState>().size(), 20u);
}

// All others in the field have to read where somebody walks. Clients tell it some times in a second.
TEST_F(UnfairRequests, WhatAllHearTakesTheTurnsOfMany) {
    TestHero other(game, "Other", "Crusader");
    for (TestHero* const each : {&hero, &other}) each->travel("Village");
    const Heard<MoveState::Result> steps(other.client);
    MoveState step;
    step.monsterUid = hero.team->Id();
    for (int i = 0; i < 400; ++i) NetMsgExtension::Request(step, hero.client);
    TestHero::wait(5);
    // Of 400 steps sent at once between 50 and 125 may reach the other one, which is 10 to 25 for
    // each of the 5 that he waits. The lower bound matters as much as the upper one: a stricter
    // limit would make honest walkers jerk along.
    EXPECT_GT(steps.all.size(), 5u * 10);
    EXPECT_LT(steps.all.size(), 5u * 25);
}

// Opens 20 connections that do not sign in, and returns when they stand. They are begun together
// and awaited together. A failed wait is noted as a failure, but the list is returned all the
// same.
std::vector<GameClient*> connectPrograms(const GameServer& server) {
    std::vector<GameClient*> programs;
    for (int i = 0; i < 20; ++i) {
        programs.push_back(&GameClient::CreateTestGameClient());
        programs.back()->Connect(false, server.wire.address());
    }
    const auto isThere = [](const GameClient* each) { return each->IsConnected(false); };
    EXPECT_TRUE(TestEngine::soon([&] { return std::ranges::all_of(programs, isThere); }));
    return programs;
}

// Each new connection has its turns, so a program takes a new one again and again, or many at once.
TEST_F(UnfairRequests, ManyConnectionsKeepNobodyWaiting) {
    Work::isCounted = true;
    int answered = 0;
    // The handler captures the counter by reference and books 0.01 for each answer. The crowd
    // sends 20 * 4 = 80 requests, 4 for each connection, so a limit for one connection alone would
    // hardly slow them.
    game.server.wire.answer<GetMoveState>([&](const GetMoveState& request) {
        Work::waited += 0.01;
        ++answered;
        return std::make_shared<GetMoveState::Result>(&request);
    });
    for (GameClient* const each : connectPrograms(game.server)) {
        for (int i = 0; i < 4; ++i) NetMsgExtension::Request(GetMoveState(), *each);
    }
    // The busiest of five frames counts, not their sum. It has to be above 0, or a server that
    // answers nobody would pass, and below 5, although 20 connections have something waiting.
    int most = 0;
    for (int frame = 0; frame < 5; ++frame) {
        const int before = answered;
        TestEngine::frames(1);
        most = std::max(most, answered - before);
    }
    EXPECT_GT(most, 0);
    EXPECT_LT(most, 5) << "in a frame";
    // This returns once the hero has his answer. If by then less than half of the 80 are answered,
    // he has not stood at the end of the crowd's queue.
    hero.ask(GetTeamList());
    EXPECT_LT(answered, 40) << "he has played, and has asked for little";
    EXPECT_TRUE(TestEngine::soon([&] { return answered == 80; })) << "they only wait";
}

// Thousands of connections could each send one packet that says nothing, and halt the server for seconds.
TEST_F(UnfairRequests, WhatCannotBeReadIsWorkToo) {
    Work::isCounted = true;
    int heard = 0;
    // The work is booked and counted before the exception is thrown, so a request that fails has
    // cost as much as one that succeeds. The return type is written out because the lambda has no
    // return statement to derive it from.
    game.server.wire.answer<GetMoveState>([&](const GetMoveState&) -> std::shared_ptr<NetMsgResult> {
        Work::waited += 0.01;
        ++heard;
        throw FormatException("It is no request");
    });
    for (GameClient* const each : connectPrograms(game.server))
        NetMsgExtension::Request(GetMoveState(), *each);
    int before = 0, most = 0;
    EXPECT_TRUE(TestEngine::soon([&] {
        // The exchange puts the present count into before and gives back the last one, so the
        // difference is what has come since the last call: with 3 heard earlier and 7 now it is 4,
        // and 7 is kept for the next time.
        most = std::max(most, heard - std::exchange(before, heard));
        return heard == 20;
    }));
    EXPECT_LT(most, 5) << "in a frame";
}

// Each program only asks for one thing whenever it has been answered, but all together take all the time.
TEST_F(UnfairRequests, ACrowdOfProgramsLetsNewcomersHaveTheirTurn) {
    Work::isCounted = true;
    std::vector<GameClient*> idle;
    std::map<uint64_t, GameClient*> programs; // by connection
    // An answered program goes back into the idle list, and the loop below lets it ask again. So
    // the crowd has at most one request each under way, and no limit for one connection would stop
    // it. A round of 300 books 300 * 0.0005 = 0.15.
    game.server.wire.answer<GetMoveState>([&](const GetMoveState& request) {
        Work::waited += 0.0005;
        idle.push_back(programs[request.session->id()]);
        return std::make_shared<GetMoveState::Result>(&request);
    });
    for (int i = 0; i < 300; ++i) {
        idle.push_back(&connectTo(game));
        // The handler finds a program by the id of its session. This counts on ids that go up by
        // one in the order of connecting: the hero has 1, so the first program has 2. Another
        // connection opened in between would shift them.
        programs[static_cast<uint64_t>(i) + 2] = idle.back(); // behind the hero
    }
    GameClient& newcomer = connectTo(game);
    const Heard<Auth::Result> answer(newcomer);
    for (int frame = 0; frame < 60 && answer.all.empty(); ++frame) {
        // The list is swapped for an empty one before the sending, so programs that are answered
        // meanwhile gather for the next frame and do not change the list that is being walked
        // through.
        for (GameClient* const each : std::exchange(idle, {}))
            NetMsgExtension::Request(GetMoveState(), *each);
        // The newcomer asks only at frame 30, when the crowd is well under way, and has the other
        // 30 frames to be heard. Asking at once, he could come before the crowd has filled the
        // server's time.
        if (frame == 30) NetMsgExtension::Request(Auth(), newcomer);
        TestEngine::frames(1);
    }
    EXPECT_FALSE(answer.all.empty());
}

TEST_F(UnfairRequests, LimitsOfOffersHoldWithinOnePurchase) {
    standBy(hero, "Village.Blacksmith");
    hero.theirs().team.gold = 10'000;
    changeable(*Data::StoreTable()->Get("SmallManaPotion")).maxAmountPerBuy = 2;
    // The order of the cases matters, as purchases add up. Of the DailyPotion 4 at once are too
    // many and 3 pass, and after these even 1 more is refused. The SmallManaPotion has a limit for
    // one purchase, set to 2 above, and a breach of it has another refusal.
    const std::tuple<const char*, int32_t, std::string> cases[] = {{"DailyPotion", 4, "store.restricted"},
                                                                   {"DailyPotion", 3, ""},
                                                                   {"DailyPotion", 1, "store.restricted"},
                                                                   {"SmallManaPotion", 3, "store.nooffer"},
                                                                   {"SmallManaPotion", 2, ""},
                                                                   {"BagPlaces", 2, "store.nooffer"},
                                                                   {"BagPlaces", 1, ""}};
    for (const auto& [offer, amount, refusal] : cases) {
        BuyItem buy;
        buy.storeId = offer;
        buy.amount = amount;
        EXPECT_EQ(hero.refused(buy), refusal) << offer << ' ' << amount;
    }
    // Only the three accepted purchases are paid: 3 potions for 2, 2 for 10 and the bag places for
    // 500, together 526, which leaves 9474. A refused one that took gold would show here.
    EXPECT_EQ(hero.theirs().team.gold, 10'000 - 3 * 2 - 2 * 10 - 500);
}

TEST_F(UnfairRequests, StonesTakeTheirPrice) {
    constexpr int32_t wolves = 1000004;
    CollectionInfo& stones = hero.theirs().collection;
    const auto refusal = [&](int32_t stone, bool useGuard) {
        BrekStoneComplete fill;
        fill.brekStoneId = stone;
        fill.useGuard = useGuard;
        return hero.refused(fill);
    };
    // Each step below removes one reason for refusal, so the next one comes to light: first the
    // material is missing, then with 40 pelts in the bag the gold, as 49 is too little, and then
    // the keeper.
    hero.theirs().team.gold = 49;
    EXPECT_EQ(refusal(4, false), "stone.closed") << "that is a collection";
    EXPECT_EQ(refusal(wolves, false), "stone.nomaterial");
    add("WolfPelt", 40);
    EXPECT_EQ(refusal(wolves, false), "collection.nogold");
    hero.theirs().team.gold = 10'000;
    EXPECT_EQ(refusal(wolves, true), "stone.nokeeper");
    add("State_Keeper", 40);
    EXPECT_EQ(refusal(wolves, true), "stone.nokeeper") << "there is nothing to keep yet";
    // The level is set directly, as getting there by tries depends on luck. At 4 the stone is
    // complete, and the refusal comes before a pelt is taken. Then it is set back to 2, where
    // there is something to gain and something to keep.
    stones.AddCollected(wolves, 4, 0);
    EXPECT_EQ(refusal(wolves, false), "stone.perfect");
    EXPECT_EQ(count("WolfPelt"), 40);
    stones.AddCollected(wolves, 2, 0);
    int32_t level = 2;
    // A try may fail, so the loop goes on until level 4 or until the 40 pelts are used up. With
    // the keeper the level may stand still but not fall. Won or lost, each try takes one pelt and
    // one keeper: after the first, where tries is 0, 39 of both are left.
    for (int tries = 0; level < 4 && tries < 40; ++tries) {
        const int32_t before = level;
        ASSERT_EQ(refusal(wolves, true), "");
        stones.GetAbilityIdx(wolves, level);
        ASSERT_GE(level, before);
        EXPECT_EQ(count("State_Keeper"), 39 - tries);
        EXPECT_EQ(count("WolfPelt"), 39 - tries);
    }
}

TEST_F(UnfairRequests, PotionsTakeTheirTime) {
    add("SmallHealingPotion", 10);
    // Counted after adding, so potions that the hero had from the start do not disturb the sum at
    // the end.
    const int32_t potions = count("SmallHealingPotion");
    UseItem drink;
    drink.itemType = itemType("SmallHealingPotion");
    EXPECT_EQ(hero.refused(drink), "");
    EXPECT_EQ(hero.refused(drink), "item.cannotuse");
    hero.travel("WolfMeadow");
    EXPECT_EQ(hero.refused(drink), "item.cannotuse") << "nor does the way end the wait";
    hero.wait(11);
    EXPECT_EQ(hero.refused(drink), "");
    // A wait of 11 and then one of 9 both pass, since a request that was late on the line may be
    // followed by one that is not. A further wait of 8 is refused: the leeway is given once and
    // does not add up to ever faster drinking.
    hero.wait(9);
    EXPECT_EQ(hero.refused(drink), "") << "the line was slower before";
    hero.wait(8);
    EXPECT_EQ(hero.refused(drink), "item.cannotuse") << "it is not slower each time";
    // Three of the six requests were accepted, and a refused one takes no potion.
    EXPECT_EQ(count("SmallHealingPotion"), potions - 3);
}

// A packet has room for thousands of things, and each is looked for in the whole bag.
TEST_F(UnfairRequests, NobodyWearsThousandsAtOnce) {
    EquipItems request;
    // The thing is one that he already wears, and asking for it again is accepted. So the 5000
    // copies below are refused for the list that they make, not for the thing itself.
    request.ids = {hero.theirs().inventory.equips->front()->Id};
    EXPECT_EQ(hero.refused(request), "");
    request.ids = std::vector(5000, request.ids->front());
    EXPECT_EQ(hero.refused(request), "item.cannotequip");
}

// Of many things in one request each has to be in the bag, to come once, and to have its stone and its gold.
TEST_F(UnfairRequests, NothingIsImprovedForFree) {
    Inventory& bag = hero.theirs().inventory;
    for (const uint64_t id : {901, 902}) bag.addItem(makeItem("WornSword_C", id));
    const uint64_t worn = bag.equips->front()->Id;
    for (const char* each : {"ReidentifyStone", "RegradeStone", "SlotTicket", "StrengthenStone_Weapon_01"}) {
        // Set and not added, so there is exactly one stone of each kind, whatever the bag held
        // before. The refusal for two swords rests on that.
        bag.setMaterial(itemNumber(each), 1);
    }
    hero.theirs().team.gold = 900;
    // Sends the same ids in four kinds of request and returns the four refusals in the order of
    // the list at the end, which the expected ones below have to follow. Without a stone each
    // request gets the fitting one; a named stone goes into all four.
    const auto refused = [&](const List<uint64_t>& ids, const char* stone) {
        ReidentifyItem roll;
        RegradeItem regrade;
        ItemSlotAdds slots;
        StrengthenItemMulti strengthen;
        roll.itemUids = regrade.itemUids = slots.itemIds = strengthen.itemIds = ids;
        roll.stoneType = itemType(stone ? stone : "ReidentifyStone");
        regrade.stoneType = itemType(stone ? stone : "RegradeStone");
        slots.sloatAddMaterialType = itemNumber(stone ? stone : "SlotTicket");
        strengthen.stone = itemType(stone ? stone : "StrengthenStone_Weapon_01");
        strengthen.targetStrengthen = 1;
        return std::vector{hero.refused(strengthen), hero.refused(slots), hero.refused(roll),
                           hero.refused(regrade)};
    };
    const std::vector<std::string> all{"item.cannotstrengthen", "item.cannotaddslot", "item.cannotreidentify",
                                       "item.cannotregrade"};
    // In turn: no thing at all, one thing twice, two things for one stone, a thing that he wears,
    // an id that is not in the bag, and a stone that does not fit. If one of these had been
    // accepted, its stone would be missing for the success at the end.
    EXPECT_EQ(refused({}, nullptr), all);
    EXPECT_EQ(refused({901, 901}, nullptr), all);
    EXPECT_EQ(refused({901, 902}, nullptr), all) << "there is one stone of each";
    EXPECT_EQ(refused({worn}, nullptr), all);
    EXPECT_EQ(refused({77}, nullptr), all);
    EXPECT_EQ(refused({901}, "OakWood"), all);
    // A step to 1 with this sword and this stone is accepted further down, so it is the leap to 5
    // that is refused here.
    StrengthenItemMulti leap;
    leap.itemIds = {901};
    leap.stone = itemType("StrengthenStone_Weapon_01");
    leap.targetStrengthen = 5;
    EXPECT_EQ(hero.refused(leap), "item.cannotstrengthen");
    // With a second ticket there is one for each sword, and just the gold is short: two slots cost
    // 2 * 500 = 1000, and he has 900. Both tickets have to be there afterwards, so the gold is
    // checked before they are taken.
    add("SlotTicket", 1);
    ItemSlotAdds slots;
    slots.sloatAddMaterialType = itemNumber("SlotTicket");
    slots.itemIds = {901, 902};
    EXPECT_EQ(hero.refused(slots), "slotadd.notenoughgold");
    EXPECT_EQ(count("SlotTicket"), 2);
    // Four empty strings: all four requests pass for one sword with one stone each. The slot takes
    // 500 of the gold and the rest of the work 50, which leaves 350.
    EXPECT_EQ(refused({901}, nullptr), std::vector<std::string>(4));
    EXPECT_EQ(hero.theirs().team.gold, 900 - 500 - 50);
}

// The client offers no options for it.
TEST_F(UnfairRequests, FancyJewelleryTakesNoOptions) {
    hero.theirs().inventory.addItem(makeItem("AmberRing", 901));
    hero.theirs().inventory.addItem(makeItem("CopperRing", 902));
    add("PowerStone", 2);
    hero.theirs().team.gold = 10;
    AddOptionToItem request;
    request.itemId = 901;
    request.stone = itemType("PowerStone");
    // The refusal leaves both stones in the bag. The other ring is then accepted with the same
    // stone, so the stone and the gold were not the reason.
    EXPECT_EQ(hero.refused(request), "nooption_cashacc");
    EXPECT_EQ(count("PowerStone"), 2);
    request.itemId = 902;
    EXPECT_EQ(hero.refused(request), "");
}

TEST_F(UnfairRequests, NewCharactersAreLikeAllOthers) {
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    // Among these are an empty name and one of 13 characters, spaces at the ends or doubled, a
    // control character, markup, a byte that is not UTF-8, characters that nobody sees, and names
    // that sound like the staff. Ones that look like another name would let their owner pass for
    // someone else.
    for (const char* const name : {"", "Thirteen long", " Ann", "Ann ", "A\tn", "A<b>", "Ann\xff",
                                   "Ann\u200B", "\u3164", "GameMaster", "[System]", "Ann\uFE0E", "Ann  W",
                                   "\u1112\u1165\u11AB\u1110\u1165", // looks like "헌터"
                                   ";T/Ann", "T/Ann"}) {             // in letters Ann would stand there
        create.teamname = name;
        EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::InvalidName) << name;
    }
    create.teamname = "Ann of Wolf";
    // The name is a good one now, so the costumes alone are at fault: the same cape twice, and a
    // sword, which is no costume.
    const std::vector<ItemType> choices[] = {{itemType("RedCape"), itemType("RedCape")},
                                             {itemType("WornSword_C")}};
    for (const auto& costumes : choices) {
        create.initialCostumes = costumes;
        EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::CreateFailed);
    }
    create.initialCostumes = std::vector{itemType("RedCape"), itemType("Lantern")};
    // The same name is accepted here, so the two failed tries before have not left it taken.
    EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::None);
}

// Each time the server would look through the whole market, and the week until the end would begin anew.
TEST_F(UnfairRequests, CharactersAreDeletedOnce) {
    DeleteTeam deletion;
    deletion.teamId = hero.team->Id();
    // Each call sends the deletion again and reads the time from the answer. The wait between the
    // two calls is there so that a time set anew would differ from the first.
    const auto deletedTime = [&] { return hero.ask(deletion).teamlist[0]->deletedTime; };
    const uint32_t first = deletedTime();
    hero.wait(10);
    EXPECT_GT(first, 0u);
    EXPECT_EQ(deletedTime(), first);
}

TEST_F(UnfairRequests, TheDeadWaitForTheirRevival) {
    hero.travel("WolfMeadow");
    kill();
    WarpToField warp;
    warp.fieldId = "Village";
    ChangeFieldChannel channel;
    channel.newChannelNumber = 1;
    EXPECT_EQ(hero.refused(warp), "travel.dead");
    EXPECT_EQ(hero.refused(channel), "travel.dead");
    // Neither the warp nor the change of channel has begun a journey, so there is no field for him
    // to enter. Entering one would be another way to get up without a revival.
    EXPECT_EQ(hero.refused(EnterBattleState()), "field.notfound");
    EXPECT_TRUE(hero.there().unit()->IsDead());
}

// A dead character neither walks nor gets up in a battle where whoever falls has lost.
TEST_F(UnfairRequests, TheDeadLieWhereTheyFell) {
    hero.travel("WolfMeadow");
    kill();
    Monster& unit = *hero.there().unit();
    const Vector3 place = unit.getPos();
    // Two ways to move are tried, the report of a step and a command to warp, each to a place 3
    // away. A check in just one of them would leave the other open to the dead.
    MoveState move;
    move.pos = Vec3{place.x + 3, place.y, place.z};
    NetMsgExtension::Request(move, hero.client);
    WarpToTargetCmd warp;
    warp.monsterUid = unit.getUid();
    warp.target = {place.x + 3, place.y, place.z};
    order(warp);
    hero.wait(0.5f);
    EXPECT_EQ(unit.getPos(), place);
    EXPECT_EQ(hero.refused(Revive()), "");
    hero.wait(3);

    // The request that was accepted in the meadow is refused here, so it depends on the field
    // whether the fallen may get up.
    goInto("StormField");
    kill();
    EXPECT_EQ(hero.refused(Revive()), "revive.nothere");
}

TEST_F(UnfairRequests, WhoeverWatchesHurtsNobody) {
    hero.there().goTo("DuelRing");
    // This has to be set after the goal is chosen and before he enters, so that he comes in as one
    // who watches. goInto does these steps in one go and leaves no room for it.
    hero.there().visit.watches = true;
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    SelectSkill strike;
    strike.monsterUid = hero.team->Id();
    EXPECT_EQ(hero.refused(strike), "not_in_battlestate");
}

TEST_F(UnfairRequests, PetsComeBackAsTheyWent) {
    hero.bringPet("Owl");
    hero.theirs().addPet(std::make_shared<PetSchema>(502, hero.team->Id(), "Fox"));
    // Looked up anew each time, as another pet stands there after a change and a kept pointer
    // would be the old one.
    const auto pet = [&] { return hero.there().battle->world().findMyPet(hero.team->Id()); };
    ASSERT_TRUE(pet());
    pet()->setCurHp(pet()->getMaxHp() / 4);
    // The fox comes first and is in full health, so the owl's wounds do not pass to it. Then the
    // owl returns with the quarter that it had left with: a change of pets is no healing.
    for (const uint64_t id : {502, 501}) {
        ChangePet change;
        change.petId = id;
        hero.ask(change);
        ASSERT_EQ(pet()->getUid(), id);
        EXPECT_NEAR(pet()->getCurHpRatio(), id == 501 ? 0.25f : 1, 0.01f);
    }
    hero.travel("WolfMeadow");
    EXPECT_EQ(pet()->getCurHpRatio(), 1) << "the way is long enough";
}

TEST_F(UnfairRequests, PetsDoNoWork) {
    hero.travel("WolfMeadow");
    hero.bringPet("Owl");
    BattleWorld& world = hero.there().battle->world();
    const NpcPointData& herbs = *world.fieldData.findNpc(NpcType::Resource);
    // The hero stands on the herbs, so distance is no reason for a refusal when his own turn
    // comes.
    hero.there().unit()->setPos(herbs.pos);
    OperateCmd work;
    work.targetId = herbs.uid();
    // The pet is tried first, while nobody works at the herbs. The hero then gives the same order
    // with his own id and does harvest, which shows that the order was a good one and failed
    // because of the pet.
    for (Monster* const each : {world.findMyPet(hero.team->Id()), hero.there().unit()}) {
        work.monsterUid = each->getUid();
        order(work);
        hero.wait(0.5f);
        EXPECT_EQ(each->isHarvesting(), !each->isPet());
    }
}

// Who only knows a character's name uses neither its coupons nor the tries that its player has.
TEST_F(UnfairRequests, CouponsAreForWhoeverPlaysThere) {
    hero.there().account->guestDevice = "phone";
    const auto use = [&](const char* device, const char* code) {
        return Coupons::use(game.server, hero.team->Id(), device, code);
    };
    for (int i = 0; i < 10; ++i) EXPECT_EQ(use("other", "guess"), Coupons::Answer::BadRequest);
    // The right code gets the same answer as a wrong one, so a stranger does not learn which codes
    // exist. It is not used up either, as the player can still use it below.
    EXPECT_EQ(use("other", "WELCOME"), Coupons::Answer::BadRequest);
    // The ten guesses from the other device have not counted: the player's own wrong code is still
    // looked up and found unknown, and is not turned away for too many tries.
    EXPECT_EQ(use("phone", "guess"), Coupons::Answer::Unknown);
    EXPECT_EQ(use("phone", "WELCOME"), Coupons::Answer::Ok);
}

TEST_F(UnfairRequests, NobodyIsAskedWithoutEnd) {
    TestHero other(game, "Other", "Crusader");
    GameClient::Instance = &hero.client;
    const Heard<PartyInvite::Notify> invited(other.client);
    PartyInvite invite;
    invite.targetId = other.team->Id();
    for (int i = 0; i < 50; ++i) NetMsgExtension::Request(invite, hero.client);
    TestEngine::frames(60);
    // Of 50 invitations exactly 10 reach the other player within 60 frames. A changed limit for
    // invitations has to be changed here too.
    EXPECT_EQ(invited.all.size(), 10u);
}

TEST_F(UnfairRequests, NothingIsSentToDeletedCharacters) {
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    create.teamname = "Gone";
    WarehouseSendItem parcel;
    parcel.charNid = hero.ask(create).teamlist->back()->teamId;
    parcel.itemId = 901;
    // Marked as deleted on the server directly, after its id has been noted. The thing in the
    // warehouse and the wrapping paper are there so that nothing but the receiver is wrong with
    // the parcel.
    hero.there().account->teams.back()->team.deletedTime = TimeUtil::GetCurrentUSec();
    hero.theirs().warehouse.addItem(makeItem("FineSword_A", 901));
    hero.theirs().inventory.addMaterial(Storing::wrappingPaper, 1);
    EXPECT_EQ(hero.refused(parcel), "character.notfound");
    // The refused parcel has to stay with its sender, or it would be lost to both.
    EXPECT_TRUE(hero.theirs().findWarehouseItem(901));
}

TEST_F(UnfairRequests, NobodyFillsTheMailboxOfAnother) {
    TestHero guest(game, "Guest", "Crusader"), friendly(game, "Friendly", "Crusader");
    Mail_SendMsg letter;
    letter.receiverName = "Trickster";
    letter.title = letter.msg = "Hello";
    for (int i = 0; i < 20; ++i) {
        if (i == 10) TestHero::wait(60); // nobody writes more in a minute
        ASSERT_EQ(guest.refused(letter), "") << i;
    }
    // The guest has 20 letters there, and one more is refused. Another writer is still accepted,
    // but the number stays at 20: one of the guest's letters has made way, and the newest stands
    // in front.
    EXPECT_EQ(guest.refused(letter), "mail.full");
    EXPECT_EQ(friendly.refused(letter), "");
    const auto& mails = mailboxes.of(hero.there()).mails;
    EXPECT_EQ(std::ranges::count(mails, "Hello", &MailSchema::title), 20) << "of all beginners together";
    EXPECT_TRUE(mails->front()->msg->ends_with("Friendly"));
}

// Ten strangers have written nearly as much as each may. Others can still write, and letters of friends stay.
TEST_F(UnfairRequests, StrangersLeaveRoomInAMailbox) {
    const TestPlayer dear(game, "Dear", "Crusader", 30);
    TestPlayer next(game, "Next", "Crusader", 30);
    // The friendship is entered on the hero's side of the list, as it is his mailbox that has to
    // know whose letters to keep.
    auto& list = friends.of(hero.there()).list.edit();
    list.push_back(std::make_shared<FriendInfo>());
    list.back()->id = dear.team->Id();
    list.back()->type = FriendType::Friend;
    // The first 20 letters come from the friend and the other 180 from ten strangers, 18 from
    // each. They are the oldest in the box, so making room by age alone would throw out the
    // friend's letters first.
    for (int i = 0; i < 200; ++i) {
        const auto by = i < 20 ? std::string("Dear") : format("Pest{0}", i % 10);
        const std::string text = "Hello;—;T/" + by;
        // Written straight into the mailbox and not by requests. The writer's name is also given
        // as the title, and the counts at the end go by that.
        Mailbox::send(game.server, Mailbox::write(hero.team->Id(), MailType::Normal, by, text));
    }
    Mail_SendMsg letter;
    letter.receiverName = "Trickster";
    letter.title = letter.msg = "Next";
    for (int i = 0; i < 2; ++i) EXPECT_EQ(next.refused(letter), "");
    const auto& mails = mailboxes.of(hero.there()).mails;
    EXPECT_EQ(std::ranges::count(mails, "Next", &MailSchema::title), 2);
    EXPECT_EQ(std::ranges::count(mails, "Dear", &MailSchema::title), 20);
    // The 200 letters, the two new ones and the welcome would make 203. As the friend's 20 and the
    // two new ones are all there, letters of the strangers must have made way.
    EXPECT_LE(mails->size(), 201u) << "with the welcome";
}

TEST_F(UnfairRequests, WhomOthersKilledOftenPaysToComeBack) {
    TeamTable& team = hero.theirs().team;
    team.pkDeathTime = TimeUtil::GetCurrentUSec();
    team.gold = 1500;
    WarpToField warp;
    warp.fieldId = "GoblinCamp";
    // After one death the offer to pay does not help. After two the way is open, but just for one
    // who agrees to pay: without that flag the answer is the same refusal.
    const std::tuple<int32_t, bool, std::string> cases[] = {
        {1, true, "pkdeath.penatyactive"}, {2, false, "pkdeath.penatyactive"}, {2, true, ""}};
    for (const auto& [deaths, pays, refusal] : cases) {
        team.pkDeathCount = deaths;
        warp.forceEnterToPk = pays;
        EXPECT_EQ(hero.refused(warp), refusal) << deaths << pays;
    }
    EXPECT_EQ(hero.refused(warp), "") << "he has paid, and is on his way";
    // Of 1500 gold 1000 are gone, so the price was taken once, although the warp was asked for
    // twice with success. The refused ones have cost nothing.
    EXPECT_EQ(team.gold, 500);
    hero.ask(EnterBattleState());
    hero.travel("Village");
    team.warppoint = 10;
    warp.forceEnterToPk = false;
    // With this content locked the penalty does not apply, and a warp passes without the flag that
    // it needed above. He has to finish his journey and come back first, or the warp could pass as
    // one that is already paid.
    ClosedContents::set(game.server, ContentLockType::PkDeathPenalty, "0", ClosedContents::LockType::Lock);
    EXPECT_EQ(hero.refused(warp), "") << "clients do not ask for it then";
}

// Before a duel a character keeps its orders, and the server tells them to whoever arrives later: too many
// for a packet.
TEST_F(UnfairRequests, NobodyHidesBehindHisOrders) {
    TestHero rival(game, "Rival", "Crusader", 30);
    for (TestHero* const each : {&hero, &rival}) {
        each->travel("Village");
        each->ask(ArenaQueue_Enqueue());
    }
    ASSERT_TRUE(TestHero::play([&] { return rival.there().fieldId == "DuelRing"; }, 10));
    hero.ask(EnterBattleState());
    MoveToTargetCmd walk;
    walk.monsterUid = hero.team->Id();
    walk.target.type = SkillTarget::Type::Npc;
    // The name makes each order long: 200 orders with 100 letters each are 20000 bytes for the
    // names alone.
    walk.target.npcId = std::string(100, 'a');
    walk.target.pos = hero.there().unit()->getPos();
    for (int i = 0; i < 200; ++i) order(walk);
    TestHero::wait(5);
    // The rival enters after the orders were given, so he has to be told about the hero and what
    // he keeps. The last check asks the rival's own client: if the news of the hero were too long
    // to arrive, the hero would be missing there.
    rival.ask(EnterBattleState());
    EXPECT_TRUE(rival.battle->unit(hero.team->Id()));
}

TEST_F(UnfairRequests, SkillsAreNotChangedInAFight) {
    ChangeSkillPreset change;
    change.skillPresetNumber = 1;
    EXPECT_EQ(hero.refused(change), "");
    change.skillPresetNumber = 0;
    // The first change is free, and the next one has to wait, even when it leads back to the old
    // preset. After 181 it is accepted again.
    EXPECT_EQ(hero.refused(change), "skill.presetwait");
    hero.wait(181);
    EXPECT_EQ(hero.refused(change), "");
}

TEST_F(UnfairRequests, ThereAreOnlySoManyQuickSlots) {
    ChangeShortcut fill;
    // The number is put into the type by hand, since a packet can carry a value that has no name
    // there. QuickSlot17 is still accepted, 18 is not.
    fill.addSlot = ShortcutSlotIdx{18};
    EXPECT_EQ(hero.refused(fill), "skill.noslot");
    fill.addSlot = ShortcutSlotIdx::QuickSlot17;
    EXPECT_EQ(hero.refused(fill), "");
}

TEST_F(UnfairRequests, CrestsAreNeitherFreeNorLockedAtWill) {
    TeamInfo& theirs = hero.theirs();
    theirs.team.gold = 100000;
    CrestComplete request;
    // Four bytes of zeros lock nothing. With one bit for each slot 25 slots need four bytes, as
    // three hold just 24. This request is well formed, so it fails for want of jewels.
    request.lockedIdx = std::vector<uint8_t>(4);
    EXPECT_EQ(hero.refused(request), "crest.notenough");
    add("CrestJewel_01", 100);
    // Jewels and gold are there now, so the locks are the reason: no bytes, three bytes, and a
    // lock on a slot that has no crest to keep.
    for (const auto& locks :
         {std::vector<uint8_t>(), {0, 0, 0}, {1, 0, 0, 0}}) { // the last one of an empty slot
        request.lockedIdx = locks;
        EXPECT_EQ(hero.refused(request), "crest.notlocked");
    }
    for (int32_t slot = 0; slot < 25; ++slot) theirs.collection.SetCrestBuff(slot, 1);
    // All 25 slots are filled, so no lock is on an empty one. The bits are 8 + 8 + 5 = 21, and
    // that is one more than may be locked.
    request.lockedIdx = {0xff, 0xff, 0x1f, 0}; // one too many
    EXPECT_EQ(hero.refused(request), "crest.notlocked");
    EXPECT_EQ(count("CrestJewel_01"), 100);
}

TEST_F(UnfairRequests, TheFieldGuideGivesNothingTwiceOrTooEarly) {
    // Takes the entry of the hero's own present week, so that a refusal below is not about an
    // entry of another week.
    const auto entry = [&](FieldGuideType type, bool isSpecial) {
        const auto& guide = *Data::FieldGuideTable();
        const int32_t week = hero.theirs().getFieldGuideWeeks();
        return isSpecial ? guide.getSpecialReward(type, week) : guide.getByWeek(type, week).front();
    };
    FieldGuide_SubmitCompleted request;
    request.id = entry(FieldGuideType::Hunt, false)->id;
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    // Does the whole hunt by counting each target up to its number, without a fight. After this
    // the entry is fulfilled, and what is refused next has other reasons.
    for (const FieldGuideThumbnail& target : entry(FieldGuideType::Hunt, false)->thumbnails)
        FieldGuide::count(hero.there(), FieldGuideType::Hunt, target.tid.get(), target.count);
    // The id is that of the hunt just done, but the type is another, so the two have to fit
    // together. With the right type it is accepted once, and the second time refused.
    request.type = FieldGuideType::Acquisition;
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    request.type = FieldGuideType::Hunt;
    hero.ask(request);
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    // The special reward is tried in two ways, as if it were a common entry and by its own
    // request. One finished hunt does not earn it by either.
    request.id = entry(FieldGuideType::Hunt, true)->id;
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    FieldGuide_GetSpecialReward special;
    special.id = request.id;
    EXPECT_EQ(hero.refused(special), "fieldguide.notdone");
}

TEST_F(UnfairRequests, CollectionsTakeEachThingOnce) {
    TeamInfo& team = hero.theirs();
    team.team.gold = 1000;
    for (const uint64_t id : {901, 902}) team.inventory.addItem(makeItem("WornBow_C", id));
    const uint64_t worn = team.inventory.equips->front()->Id;
    add("WolfPelt", 40);
    // The place is counted from 0 within the collection. Things go by their ids, materials by
    // their number with an empty list of ids.
    const auto give = [&](int32_t collection, int32_t place, std::vector<uint64_t> ids, int32_t num) {
        CollectionImprint request;
        request.collectionId = collection;
        request.matIdx = place;
        request.itemIds = std::move(ids);
        request.matNum = num;
        return hero.refused(request);
    };
    CollectionComplete early;
    early.collectionId = 1;
    EXPECT_NE(hero.refused(early), "");
    EXPECT_NE(give(1, 1, {901, 901}, 0), "");
    EXPECT_NE(give(1, 1, {901, 902}, 0), "") << "it takes one";
    EXPECT_NE(give(1, 0, {901}, 0), "") << "there a sword belongs";
    EXPECT_NE(give(1, 0, {worn}, 0), "");
    EXPECT_NE(give(1, 7, {901}, 0), "");
    EXPECT_NE(give(99, 0, {901}, 0), "");
    // The bag holds 40 pelts, so 31 is not refused for want of them but for being more than the
    // place takes. A number below 1 would give progress for nothing or even add pelts.
    for (const int32_t num : {-1, 0, 31, INT32_MAX}) EXPECT_NE(give(2, 0, {}, num), "") << num;
    // The request is right in all else, as the bow belongs at place 1. One gold too few has to
    // stop it before the bow is taken.
    team.team.gold = 9;
    EXPECT_NE(give(1, 1, {901}, 0), "") << "it costs 10";
    // After all these refusals the pelts and the bow are still there, and no collection has been
    // begun.
    EXPECT_EQ(count("WolfPelt"), 40);
    EXPECT_TRUE(team.inventory.findItem(901) && team.collection.collectingCounts.empty());
}

} // namespace
} // namespace game
