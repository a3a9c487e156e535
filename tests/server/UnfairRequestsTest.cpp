// Requests that the client never sends: nobody gains by them.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/monsters/Monster.h"
#include "battle/world/NavPath.h"
#include "core/time/TimeUtil.h"
#include "data/collections/FieldGuideTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "data/quests/QuestTask.h"
#include "data/store/StoreTable.h"
#include "messages/achievements/Collections.h"
#include "messages/achievements/CrestComplete.h"
#include "messages/arena/Arena.h"
#include "messages/arena/ArenaInfo.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/Movement.h"
#include "messages/character/Shortcuts.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/dungeons/BossDungeon.h"
#include "messages/dungeons/ChaosDungeon.h"
#include "messages/dungeons/DailyDungeon.h"
#include "messages/dungeons/ExpDungeon.h"
#include "messages/dungeons/InfTower.h"
#include "messages/dungeons/NormalDungeon.h"
#include "messages/dungeons/QuestDungeon.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/family/FamilyMembers.h"
#include "messages/global/GlobalField.h"
#include "messages/growth/IdentifyItem.h"
#include "messages/growth/ItemOptions.h"
#include "messages/growth/StrengthenItem.h"
#include "messages/inventory/OpenBox.h"
#include "messages/inventory/UseItem.h"
#include "messages/inventory/Warehouse.h"
#include "messages/login/Teams.h"
#include "messages/moba/ResourceDungeon.h"
#include "messages/party/PartyInvitations.h"
#include "messages/pets/Pets.h"
#include "messages/quests/QuestTasks.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/showdown/ShowDownSingle.h"
#include "messages/skills/BattleCheats.h"
#include "messages/skills/BattleCommands.h"
#include "messages/skills/SelectSkill.h"
#include "messages/store/BuyItem.h"
#include "messages/tickets/BrekStones.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/FieldGuide.h"
#include "messages/travel/Warps.h"
#include "records/mail/MailSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "server/GameServer.h"
#include "server/Parties.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/ClosedContents.h"
#include "server/subjects/Coupons.h"
#include "server/subjects/DungeonRooms.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/Mailbox.h"
#include "server/subjects/SharedField.h"
#include "state/bag/Storing.h"
#include "state/quests/QuestInfo.h"
#include "tests/support/Heard.h"
#include "tests/support/StandBy.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using namespace NetMsg;

// One hero of level 30 sends what an honest client would not. Most tests look at the refusal,
// where an empty text means that the request was accepted, and then at whether anything was taken
// or given. The members are destroyed in reverse order: the hero goes before the game, and the
// game before the engine.
class UnfairRequests : public testing::Test {
protected:
    int32_t count(const char* thing) {
        return hero.theirs().inventory.countMaterial(static_cast<int32_t>(itemType(thing)));
    }
    void add(const char* thing, int32_t number) {
        hero.theirs().inventory.addMaterial(static_cast<int32_t>(itemType(thing)), number);
    }
    // Packs a battle command as the client does and sends it off. No answer is awaited, so a test
    // has to wait a little before it looks at the effect.
    void order(const Cmd& cmd) {
        NetMsg_CmdReq request;
        request.type = static_cast<int32_t>(cmd.type());
        request.buf = CmdSerializer::serialize(const_cast<Cmd&>(cmd));
        NetMsgExtension::Request(request, hero.client);
    }
    // The server itself sends him there, without the request that would check his level or take a
    // ticket.
    void goInto(const char* dungeon) {
        hero.there().goTo(dungeon);
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
    }
    // He deals the blow to himself, so the death counts for no other player. The damage is far
    // beyond any health he can have.
    void kill() {
        Monster& unit = *hero.there().unit();
        DamageInfo blow(AttributeType::System, 1e9f, false, false);
        unit.takeDamage(&unit, blow, false, true);
    }

    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Trickster", "Crusader", 30};
};

TEST_F(UnfairRequests, BoxesCountTogether) {
    add("StarterBox", 3);
    OpenBox request;
    // Each entry alone could be paid from the 3 boxes, but 2 + 2 = 4 could not. They have to be
    // added up before the first one is opened.
    for (const int32_t number : {2, 2}) {
        request.itemBoxList.edit().push_back(std::make_shared<OpenBox::ItemBox>());
        request.itemBoxList.edit().back()->boxId = static_cast<int32_t>(itemType("StarterBox"));
        request.itemBoxList.edit().back()->count = number;
    }
    EXPECT_EQ(hero.refused(request), "item.cannotuse");
    (*request.itemBoxList)[1]->count = 1;
    // Now 2 + 1 = 3. That this works also shows that the refusal before took nothing. The answer
    // joins both entries into one.
    const auto opened = hero.ask(request).openItemBoxList;
    ASSERT_EQ(opened.size(), 1u);
    EXPECT_EQ(opened[0]->count, 3);
    EXPECT_EQ(count("StarterBox"), 0);
}

// What begins with a walk to somebody in the client.
TEST_F(UnfairRequests, PeopleDealWithWhoStandsBeforeThem) {
    BuyItem buy;
    buy.storeId = "SmallHealingPotion";
    buy.amount = 1;
    VisitNpc visit;
    visit.questId = 1;
    visit.npcId = "Village.Blacksmith";
    const FamilyLeaveRequest divorce;
    // Once in a field where none of these people live, and once in the village but away from them:
    // both are too far.
    for (const char* const field : {"WolfMeadow", "Village"}) {
        hero.travel(field);
        EXPECT_EQ(hero.refused(buy), "npc.toofar");
        EXPECT_EQ(hero.refused(visit), "npc.toofar");
        EXPECT_EQ(hero.refused(divorce), "npc.toofar");
    }
    standBy(hero, "Village.Blacksmith");
    EXPECT_EQ(hero.refused(buy), "");
    EXPECT_EQ(hero.refused(visit), "");
    // The blacksmith cannot divorce anybody. Beside the elder the refusal changes to the next
    // reason, that the hero has no family, so the distance was accepted.
    standBy(hero, "Village.Elder");
    EXPECT_EQ(hero.refused(divorce), "family.none");
}

// A list of thousands is as much work as many requests.
TEST_F(UnfairRequests, LongOnesTakeTheTurnsOfMany) {
    Mail_ReceiveReward flood;
    // With 6000 entries each of the 20 requests is heavy. Fewer than 5 may be taken in the first
    // second, but none is thrown away.
    flood.mailUids = std::vector(6000, uint64_t{1} << 60);
    const auto& received = game.server.wire.received;
    const std::size_t before = received.size();
    for (int i = 0; i < 20; ++i) NetMsgExtension::Request(flood, hero.client);
    TestHero::wait(1);
    EXPECT_LT(received.size() - before, 5u);
    EXPECT_TRUE(TestHero::play([&] { return received.size() >= before + 20; }, 30)) << "they only wait";
}

TEST_F(UnfairRequests, LimitsOfOffersHoldWithinOnePurchase) {
    standBy(hero, "Village.Blacksmith");
    hero.theirs().team.gold = 10'000;
    // The test writes a limit into the row of the table that the game itself reads, since it needs
    // an offer with a limit for each single purchase.
    const_cast<StoreData*>(Data::StoreTable()->Get("SmallManaPotion"))->maxAmountPerBuy = 2;
    const std::tuple<const char*, int32_t, std::string> cases[] = {{"DailyPotion", 4, "store.restricted"},
                                                                   {"DailyPotion", 3, ""},
                                                                   {"DailyPotion", 1, "store.restricted"},
                                                                   {"SmallManaPotion", 3, "store.nooffer"},
                                                                   {"SmallManaPotion", 2, ""},
                                                                   {"BagPlaces", 2, "store.nooffer"},
                                                                   {"BagPlaces", 1, ""}};
    // The order matters. DailyPotion may be bought 3 times: 4 are refused without using anything
    // up, 3 are fine, and then not even one is left. Limits for a single purchase are refused with
    // another text than those that are used up.
    for (const auto& [offer, amount, refusal] : cases) {
        BuyItem buy;
        buy.storeId = offer;
        buy.amount = amount;
        EXPECT_EQ(hero.refused(buy), refusal) << offer << ' ' << amount;
    }
    // Only the accepted ones are paid: 3 * 2 + 2 * 10 + 500 = 526, which leaves 9474.
    EXPECT_EQ(hero.theirs().team.gold, 10'000 - 3 * 2 - 2 * 10 - 500);
}

// Goes through the reasons for a refusal one at a time, by giving the hero each time just the
// thing that was lacking before.
TEST_F(UnfairRequests, StonesTakeTheirPrice) {
    constexpr int32_t wolves = 1000004;
    CollectionInfo& stones = hero.theirs().collection;
    const auto refusal = [&](int32_t stone, bool useGuard) {
        BrekStoneComplete fill;
        fill.brekStoneId = stone;
        fill.useGuard = useGuard;
        return hero.refused(fill);
    };
    // One piece of gold less than is needed, for the check after the pelts have been added.
    hero.theirs().team.gold = 49;
    EXPECT_EQ(refusal(4, false), "stone.closed") << "that is a collection";
    EXPECT_EQ(refusal(wolves, false), "stone.nomaterial");
    add("WolfPelt", 40);
    EXPECT_EQ(refusal(wolves, false), "collection.nogold");
    hero.theirs().team.gold = 10'000;
    EXPECT_EQ(refusal(wolves, true), "stone.nokeeper");
    add("State_Keeper", 40);
    EXPECT_EQ(refusal(wolves, true), "stone.nokeeper") << "there is nothing to keep yet";
    // At level 4 the stone is full, so no further try may be paid for.
    stones.AddCollected(wolves, 4, 0);
    EXPECT_EQ(refusal(wolves, false), "stone.perfect");
    EXPECT_EQ(count("WolfPelt"), 40);
    // Sets the stone back to level 2, where a guard has something to keep.
    stones.AddCollected(wolves, 2, 0);
    int32_t level = 2;
    // A try may fail, so it is repeated until level 4 is reached, or 40 times, as there are 40 of
    // each material. With the guard the level must not fall, and each try takes one of both: after
    // the first one 39 are left.
    for (int tries = 0; level < 4 && tries < 40; ++tries) {
        const int32_t before = level;
        ASSERT_EQ(refusal(wolves, true), "");
        // Writes the level that the stone has now into the variable, which is what the loop goes
        // by.
        stones.GetAbilityIdx(wolves, level);
        ASSERT_GE(level, before);
        EXPECT_EQ(count("State_Keeper"), 39 - tries);
        EXPECT_EQ(count("WolfPelt"), 39 - tries);
    }
}

TEST_F(UnfairRequests, PotionsTakeTheirTime) {
    add("SmallHealingPotion", 10);
    const int32_t potions = count("SmallHealingPotion");
    UseItem drink;
    drink.itemType = itemType("SmallHealingPotion");
    EXPECT_EQ(hero.refused(drink), "");
    EXPECT_EQ(hero.refused(drink), "item.cannotuse");
    hero.travel("WolfMeadow");
    EXPECT_EQ(hero.refused(drink), "item.cannotuse") << "nor does the way end the wait";
    // The wait is over after this, and he may drink again. Of four requests two were accepted, so
    // two potions are gone.
    hero.wait(11);
    EXPECT_EQ(hero.refused(drink), "");
    EXPECT_EQ(count("SmallHealingPotion"), potions - 2);
}

// Many at once: each is asked for once, is in the bag, and has its stone and its gold.
TEST_F(UnfairRequests, NothingIsImprovedForFree) {
    Inventory& bag = hero.theirs().inventory;
    for (const uint64_t id : {901, 902}) bag.addItem(makeItem("WornSword_C", id));
    // Something that he wears. It is not in the bag, so none of the four requests may touch it.
    const uint64_t worn = bag.equips->front()->Id;
    for (const char* each : {"ReidentifyStone", "RegradeStone", "SlotTicket", "StrengthenStone_Weapon_01"}) {
        bag.setMaterial(static_cast<int32_t>(itemType(each)), 1);
    }
    hero.theirs().team.gold = 900;
    // Sends the same items to all four kinds of improvement and gives back the refusals, in the
    // same order as in the list below. Without a stone each request names the right one; otherwise
    // all of them name the given one.
    const auto refused = [&](const List<uint64_t>& ids, const char* stone) {
        ReidentifyItem roll;
        RegradeItem regrade;
        ItemSlotAdds slots;
        StrengthenItemMulti strengthen;
        roll.itemUids = regrade.itemUids = slots.itemIds = strengthen.itemIds = ids;
        roll.stoneType = itemType(stone ? stone : "ReidentifyStone");
        regrade.stoneType = itemType(stone ? stone : "RegradeStone");
        slots.sloatAddMaterialType = static_cast<int32_t>(itemType(stone ? stone : "SlotTicket"));
        strengthen.stone = itemType(stone ? stone : "StrengthenStone_Weapon_01");
        strengthen.targetStrengthen = 1;
        return std::vector{hero.refused(strengthen), hero.refused(slots), hero.refused(roll),
                           hero.refused(regrade)};
    };
    const std::vector<std::string> all{"item.cannotstrengthen", "item.cannotaddslot", "item.cannotreidentify",
                                       "item.cannotregrade"};
    // Nothing at all, one item named twice, two items for one stone, a worn item, an item that
    // does not exist, and a wrong material: each has to be refused by all four.
    EXPECT_EQ(refused({}, nullptr), all);
    EXPECT_EQ(refused({901, 901}, nullptr), all);
    EXPECT_EQ(refused({901, 902}, nullptr), all) << "there is one stone of each";
    EXPECT_EQ(refused({worn}, nullptr), all);
    EXPECT_EQ(refused({77}, nullptr), all);
    EXPECT_EQ(refused({901}, "OakWood"), all);
    StrengthenItemMulti leap;
    leap.itemIds = {901};
    leap.stone = itemType("StrengthenStone_Weapon_01");
    // The sword is new, and one stone is there: it cannot be taken to 5 in a single request.
    leap.targetStrengthen = 5;
    EXPECT_EQ(hero.refused(leap), "item.cannotstrengthen");
    // With a second ticket only the gold is lacking: a slot costs 500, so two need 1000, and he
    // has 900. Both tickets must still be there afterwards.
    add("SlotTicket", 1);
    ItemSlotAdds slots;
    slots.sloatAddMaterialType = static_cast<int32_t>(itemType("SlotTicket"));
    slots.itemIds = {901, 902};
    EXPECT_EQ(hero.refused(slots), "slotadd.notenoughgold");
    EXPECT_EQ(count("SlotTicket"), 2);
    // Four empty texts: with one item and one stone of each kind all four go through, which shows
    // that the refusals before have used up nothing.
    EXPECT_EQ(refused({901}, nullptr), std::vector<std::string>(4));
    EXPECT_EQ(hero.theirs().team.gold, 900 - 500 - 50);
}

TEST_F(UnfairRequests, NewCharactersAreLikeAllOthers) {
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    // Too short, too long with 13 characters, spaces at the ends, a control character, markup, a
    // byte that is no UTF-8, a space without width, a letter that looks blank, and a name that
    // sounds like the staff.
    for (const char* const name : {"", "Thirteen long", " Ann", "Ann ", "A\tn", "A<b>", "Ann\xff",
                                   "Ann\u200B", "\u3164", "GameMaster"}) {
        create.teamname = name;
        EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::InvalidName) << name;
    }
    create.teamname = "Ann of Wolf";
    // The same cape twice, and a sword, which is no costume. Two different costumes are accepted
    // below.
    const std::vector<ItemType> choices[] = {{itemType("RedCape"), itemType("RedCape")},
                                             {itemType("WornSword_C")}};
    for (const auto& costumes : choices) {
        create.initialCostumes = costumes;
        EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::CreateFailed);
    }
    create.initialCostumes = std::vector{itemType("RedCape"), itemType("Lantern")};
    EXPECT_EQ(hero.ask(create).error, CreateTeam::Error::None);
}

// Neither travelling, nor another channel, nor entering once more may serve instead of a revival.
TEST_F(UnfairRequests, TheDeadWaitForTheirRevival) {
    hero.travel("WolfMeadow");
    kill();
    WarpToField warp;
    warp.fieldId = "Village";
    ChangeFieldChannel channel;
    channel.newChannelNumber = 1;
    EXPECT_EQ(hero.refused(warp), "travel.dead");
    EXPECT_EQ(hero.refused(channel), "travel.dead");
    // He is already in his battle and no other one waits for him, so there is nothing to enter.
    EXPECT_EQ(hero.refused(EnterBattleState()), "field.notfound");
    EXPECT_TRUE(hero.there().unit()->IsDead());
}

// Neither by his own orders, nor where who falls has lost.
TEST_F(UnfairRequests, TheDeadLieWhereTheyFell) {
    hero.travel("WolfMeadow");
    kill();
    Monster& unit = *hero.there().unit();
    const Vector3 place = unit.getPos();
    // Tries both ways in which a client can change its place, a message of movement and a command,
    // each to a point 3 aside. Neither may move the body.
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

    // The same request that was accepted in the meadow is refused here.
    goInto("StormField");
    kill();
    EXPECT_EQ(hero.refused(Revive()), "revive.nothere");
}

TEST_F(UnfairRequests, WhoeverWatchesHurtsNobody) {
    hero.there().goTo("DuelRing");
    // Must be set before he goes in, since it belongs to the visit that goTo has prepared.
    hero.there().visit.watches = true;
    hero.there().pushWaiting();
    hero.ask(EnterBattleState());
    SelectSkill strike;
    // The order is for his own character, so it is refused because he only watches, and not
    // because the unit is another's.
    strike.monsterUid = hero.team->Id();
    EXPECT_EQ(hero.refused(strike), "not_in_battlestate");
}

TEST_F(UnfairRequests, TheWayOutOfTheTowerEndsNoOtherBattle) {
    goInto("OgreHall");
    // The request to leave the tower has no answer that could be awaited. It is enough that no
    // result of the boss dungeon arrives within the wait.
    const Heard<BossDungeon_Result> ends(hero.client);
    NetMsgExtension::Request(InfTower_Exit(), hero.client);
    hero.wait(0.5f);
    EXPECT_TRUE(ends.all.empty());
}

TEST_F(UnfairRequests, PetsComeBackAsTheyWent) {
    hero.bringPet("Owl");
    hero.theirs().addPet(std::make_shared<PetSchema>(502, hero.team->Id(), "Fox"));
    // Asks for the pet anew each time, because after a change another monster stands there.
    const auto pet = [&] { return hero.there().battle->world().findMyPet(hero.team->Id()); };
    ASSERT_TRUE(pet());
    pet()->setCurHp(pet()->getMaxHp() / 4);
    // The Fox, who was never hurt, comes at full health. Then the Owl, pet 501, comes back with
    // the quarter it had when it left.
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
    // The hero is put right at the herbs, so that the distance cannot be the reason for a refusal.
    hero.there().unit()->setPos(herbs.pos);
    OperateCmd work;
    work.targetId = herbs.uid();
    // The pet goes first. The hero then gives the same order for himself, which shows that the
    // place and the order are good and only the pet is excluded.
    for (Monster* const each : {world.findMyPet(hero.team->Id()), hero.there().unit()}) {
        work.monsterUid = each->getUid();
        order(work);
        hero.wait(0.5f);
        EXPECT_EQ(each->isHarvesting(), !each->isPet());
    }
}

TEST_F(UnfairRequests, BossesOfTheWorldAskForWhatTheirRowSays) {
    // The hero has level 30, one less than the row now asks for. In spite of the name of the field
    // it is his own level that counts, as the change to 31 below shows.
    const_cast<FieldInfoData*>(Data::FieldInfoTable()->Get("StoneCircle"))->reqGuildLevel = 31;
    WorldBoss_Enter request;
    request.dungeonId = "StoneCircle";
    EXPECT_EQ(hero.refused(request), "dungeon.toolow");
    hero.theirs().team.level = 31;
    EXPECT_EQ(hero.ask(request).resultCode, WorldBoss_Enter::ResultCode::Success);
}

// Whoever only knows his name spoils his tries no more than he uses his coupons.
TEST_F(UnfairRequests, CouponsAreForWhoeverPlaysThere) {
    hero.there().account->guestDevice = "phone";
    const auto use = [&](const char* device, const char* code) {
        return Coupons::use(game.server, hero.team->Id(), device, code);
    };
    // From a device that is not the account's the code is not even looked at. These ten guesses
    // must not count against the owner, who afterwards still may guess wrong once and then use his
    // coupon.
    for (int i = 0; i < 10; ++i) EXPECT_EQ(use("other", "guess"), Coupons::Answer::BadRequest);
    EXPECT_EQ(use("other", "WELCOME"), Coupons::Answer::BadRequest);
    EXPECT_EQ(use("phone", "guess"), Coupons::Answer::Unknown);
    EXPECT_EQ(use("phone", "WELCOME"), Coupons::Answer::Ok);
}

TEST_F(UnfairRequests, NobodyIsAskedWithoutEnd) {
    TestHero other(game, "Other", "Crusader");
    GameClient::Instance = &hero.client;
    const Heard<PartyInvite::Notify> invited(other.client);
    PartyInvite invite;
    invite.targetId = other.team->Id();
    // Of these 50 only 10 may reach the other player; they are counted after the lists below.
    for (int i = 0; i < 50; ++i) NetMsgExtension::Request(invite, hero.client);
    Competition::CompetitionGetRoomList list;
    list.contentType = ContentType::Battle_Arena;
    // Thirty requests for the list are answered, the next one is refused, and after a bit more
    // than a minute it works again.
    for (int i = 0; i < 30; ++i) ASSERT_EQ(hero.refused(list), "") << i;
    EXPECT_EQ(hero.refused(list), "request.toooften");
    EXPECT_EQ(invited.all.size(), 10u);
    hero.wait(61);
    EXPECT_EQ(hero.refused(list), "");
}

TEST_F(UnfairRequests, NothingIsSentToDeletedCharacters) {
    CreateTeam create;
    create.raceType = RaceType("Crusader");
    create.teamname = "Gone";
    WarehouseSendItem parcel;
    // The new character stands last in the answer, and so he does among the teams of the account
    // below.
    parcel.charNid = hero.ask(create).teamlist->back()->teamId;
    parcel.itemId = 901;
    // Marks him as deleted directly, so that his number still exists but must not be found as a
    // receiver.
    hero.there().account->teams.back()->team.deletedTime = TimeUtil::GetCurrentUSec();
    hero.theirs().warehouse.addItem(makeItem("FineSword_A", 901));
    // The wrapping paper is there, so that the missing receiver is the only reason for the
    // refusal. The sword has to stay in the warehouse.
    hero.theirs().inventory.addMaterial(Storing::wrappingPaper, 1);
    EXPECT_EQ(hero.refused(parcel), "character.notfound");
    EXPECT_TRUE(hero.theirs().findWarehouseItem(901));
}

TEST_F(UnfairRequests, AGateTakesATicket) {
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "dungeon.noticket");
    add("Ticket_ChaosDungeon", 1);
    // The request alone only prepares the way. The ticket is looked at once he has entered, and
    // then it is gone.
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "");
    hero.ask(EnterBattleState());
    EXPECT_EQ(count("Ticket_ChaosDungeon"), 0);
    EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), "dungeon.noticket") << "he is in there alone";
    add("Ticket_ChaosDungeon", 3);
    // He has been in once today. With 3 tickets he may go twice more, and the third time is
    // refused although one ticket is left.
    for (const char* const refusal : {"", "", "dungeon.noticket"}) {
        EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), refusal) << "three times a day";
        // After a refusal he is still in his battle. Only when he has been sent on does he have to
        // enter the next one.
        if (!hero.there().battle) hero.ask(EnterBattleState());
    }
    EXPECT_EQ(count("Ticket_ChaosDungeon"), 1);
}

// For a party it is open as long as its battle lasts, not until the last one has come.
TEST_F(UnfairRequests, AGateStaysOpenForNobodyWhoNeverComes) {
    TestPlayer lazy(game, "Lazy", "Crusader", 30);
    // He can only join a party to which he has been invited, so both steps are needed.
    game.server.parties.invite(lazy.there(), hero.there());
    game.server.parties.join(hero.there(), game.server.parties.idFor(lazy.there()));
    lazy.ask(EnterBattleState());
    // Only the opener has a ticket. The hero has none, so whatever lets him in is the open gate of
    // the party.
    lazy.theirs().inventory.addMaterial(static_cast<int32_t>(itemType("Ticket_ChaosDungeon")), 1);
    lazy.ask(ChaosDungeon_StartBattle());
    // The first time he goes in free of charge, though the opener never came. Once that battle has
    // ended the gate is closed, and he would need a ticket of his own.
    for (const char* const refusal : {"", "dungeon.noticket"}) {
        EXPECT_EQ(hero.refused(ChaosDungeon_StartBattle()), refusal);
        if (*refusal) break;
        hero.ask(EnterBattleState());
        hero.there().battle->course->end(0);
        hero.travel("Village");
    }
}

// He would have it for himself, without a ticket.
TEST_F(UnfairRequests, AGateClosesBeforeWhoComesTooLate) {
    TestPlayer opener(game, "Opener", "Crusader", 30);
    game.server.parties.invite(opener.there(), hero.there());
    game.server.parties.join(hero.there(), game.server.parties.idFor(opener.there()));
    opener.ask(EnterBattleState());
    opener.theirs().inventory.addMaterial(static_cast<int32_t>(itemType("Ticket_ChaosDungeon")), 1);
    opener.ask(ChaosDungeon_StartBattle());
    opener.ask(EnterBattleState());
    // The battle still lasts, so he is let through and is on his way to the Rift, but he has not
    // entered yet.
    hero.ask(ChaosDungeon_StartBattle());
    ASSERT_EQ(hero.there().fieldId, "Rift");
    // The battle ends between his request and his entering. Instead of starting a new one he is
    // taken to the village.
    opener.there().battle->course->end(0);
    hero.ask(EnterBattleState());
    EXPECT_EQ(hero.there().fieldId, "Village");
}

// Whoever has asked twice on a slow line pays once.
TEST_F(UnfairRequests, AnEntranceIsPaidOnce) {
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    const auto left = [&] {
        return hero.theirs().GetTicketRemain(ContentType::Battle_ExpDungeon, TimeUtil::getGameDay());
    };
    const int32_t before = left();
    // Both requests are accepted, as the second may only repeat the first on a slow line. The
    // tickets left have to fall by one, not by two.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(hero.refused(start), "");
    EXPECT_EQ(left(), before - 1);
}

// Whoever changes his class leaves the dungeon, and comes back with another ticket.
TEST_F(UnfairRequests, ANewClassIsNoTicket) {
    ExpDungeon_StartBattle start;
    start.dungeonId = "TrainingGround";
    hero.ask(start);
    hero.ask(EnterBattleState());
    // The new class is paid with this, so it has to be there before the purchase.
    hero.theirs().cashInfo.Add(Platform::Free, 100);
    BuyItem request;
    request.storeId = "NewClass";
    request.amount = 1;
    request.nameToChange = "DarkWizard";
    EXPECT_EQ(hero.ask(request).result, BuyItemResultType::Ok);
    // The purchase has taken him out of the dungeon, so nothing waits for him to enter. Choosing
    // his character again leads into the open field.
    EXPECT_EQ(hero.refused(EnterBattleState()), "field.notfound");
    hero.select(hero.team->Id());
    EXPECT_TRUE(hero.there().inOpenField());
}

// Each day has its dungeon and its boss.
TEST_F(UnfairRequests, DungeonsOfOtherDaysAreClosed) {
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    int32_t open = 0;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type != BattleType::DailyDungeon) continue;
        DailyDungeon_StartBattle start;
        start.dungeonId = field->id;
        const bool isOfToday = dynamic_cast<const DailyDungeonData*>(field)->day == today;
        if (isOfToday) continue; // last, for it leads there
        // Counts the dungeons of other days that let him in. Yesterday's may still be open during
        // the first 600 seconds of a day, so one is allowed then and none later.
        open += hero.refused(start).empty() ? 1 : 0;
    }
    EXPECT_LE(open, seconds < 600 ? 1 : 0) << "but for some minutes after midnight";
}

TEST_F(UnfairRequests, NobodyFillsTheMailboxOfAnother) {
    // Two beginners besides the receiver: one to fill the mailbox, and one to show that others can
    // still write.
    TestHero guest(game, "Guest", "Crusader"), friendly(game, "Friendly", "Crusader");
    Mail_SendMsg letter;
    letter.receiverName = "Trickster";
    letter.title = letter.msg = "Hello";
    // Ten letters are accepted in a minute, so after the tenth a minute has to pass. After twenty,
    // the refusal is about the full mailbox and no longer about the haste.
    for (int i = 0; i < 20; ++i) {
        if (i == 10) TestHero::wait(60); // nobody writes more in a minute
        ASSERT_EQ(guest.refused(letter), "") << i;
    }
    EXPECT_EQ(guest.refused(letter), "mail.full");
    EXPECT_EQ(friendly.refused(letter), "");
    const auto& mails = mailboxes.of(hero.there()).mails;
    // Twenty-one letters were accepted, but there are only 20: the one from Friendly has pushed
    // out another. New ones stand in front, so his is the first.
    EXPECT_EQ(std::ranges::count(mails, "Hello", &MailSchema::title), 20) << "of all beginners together";
    EXPECT_TRUE(mails->front()->msg->ends_with("Friendly"));
}

TEST_F(UnfairRequests, AMatchIsNoWayAroundOtherEntrances) {
    CheatServerCommand create;
    create.cmd = "moba.create";
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        create.arg0 = field->id;
        // Tries each field of the table that is not meant for matches. None of them may be opened
        // with this command, or it would lead into dungeons without their tickets.
        const bool isMatch = field->type == BattleType::Moba || field->type == BattleType::GlobalMoba;
        if (!isMatch) EXPECT_EQ(hero.refused(create), "command.unknown") << field->id.get();
    }
}

// Only gates and the way back are free, whatever the request says.
TEST_F(UnfairRequests, TheServerSaysWhatTheWayCosts) {
    TeamTable& team = hero.theirs().team;
    // Asks for the way and, if it is granted, also goes, so that the next call starts from the new
    // place.
    const auto go = [&](const char* field, bool pays = false) {
        WarpToField warp;
        warp.fieldId = field;
        warp.useWarpPoint = pays;
        const std::string refusal = hero.refused(warp);
        if (refusal.empty()) hero.ask(EnterBattleState());
        return refusal;
    };
    // The balance is followed through the whole test: 3 - 2 = 1 for two gates, nothing for the
    // refused way, nothing at the gate and on the way back, and 1 - 1 = 0 at the end.
    team.warppoint = 3;
    EXPECT_EQ(go("GoblinCamp"), ""); // two gates away
    EXPECT_EQ(team.warppoint, 1);
    EXPECT_EQ(go("Village"), "field.nowarppoints");
    // Standing at the gate to the field makes the way free. From elsewhere it would have to be
    // paid with points.
    hero.there().unit()->setPos(hero.there().unit()->world.fieldData.findWarpPointIn("WolfMeadow")->pos);
    EXPECT_EQ(go("WolfMeadow"), "");
    EXPECT_EQ(go(""), "");
    EXPECT_EQ(team.warppoint, 1);
    // He asks to pay although he could go for nothing, and that is taken as his wish: the last
    // point goes.
    EXPECT_EQ(go("GoblinCamp", true), "") << "he arrives at the other gate, and pays all the same";
    EXPECT_EQ(team.warppoint, 0);
}

TEST_F(UnfairRequests, WhomOthersKilledOftenPaysToComeBack) {
    TeamTable& team = hero.theirs().team;
    // The deaths have just happened, so they count for the penalty.
    team.pkDeathTime = TimeUtil::GetCurrentUSec();
    team.gold = 1500;
    WarpToField warp;
    warp.fieldId = "GoblinCamp";
    // The request has to agree with what the server knows. Paying after one death is refused as
    // well as not paying after two; only two deaths and the consent to pay lead there.
    const std::tuple<int32_t, bool, std::string> cases[] = {
        {1, true, "pkdeath.penatyactive"}, {2, false, "pkdeath.penatyactive"}, {2, true, ""}};
    for (const auto& [deaths, pays, refusal] : cases) {
        team.pkDeathCount = deaths;
        warp.forceEnterToPk = pays;
        EXPECT_EQ(hero.refused(warp), refusal) << deaths << pays;
    }
    // Only the accepted request has cost anything: 1500 - 1000 = 500.
    EXPECT_EQ(team.gold, 500);
    hero.ask(EnterBattleState());
    hero.travel("Village");
    // Enough points for the way, so that a refusal could only come from the penalty.
    team.warppoint = 10;
    warp.forceEnterToPk = false;
    // With the penalty locked the two deaths no longer matter, and the way is open without the
    // consent.
    ClosedContents::set(game.server, ContentLockType::PkDeathPenalty, "0", ClosedContents::LockType::Lock);
    EXPECT_EQ(hero.refused(warp), "") << "clients do not ask for it then";
}

TEST_F(UnfairRequests, SkillsAreNotChangedInAFight) {
    ChangeSkillPreset change;
    // The first change is free. What follows tests the wait between two changes: the way back is
    // refused at once and accepted after 181 seconds.
    change.skillPresetNumber = 1;
    EXPECT_EQ(hero.refused(change), "");
    change.skillPresetNumber = 0;
    EXPECT_EQ(hero.refused(change), "skill.presetwait");
    hero.wait(181);
    EXPECT_EQ(hero.refused(change), "");
}

TEST_F(UnfairRequests, DungeonsAreForThoseWhoMayGoThere) {
    TestHero beginner(game, "Beginner", "Crusader");
    // The village is no dungeon for rooms, and OgreHall has neither a difficulty 3 nor a negative
    // one. Difficulty 2 exists, so there the refusal is about the beginner's level.
    const std::tuple<const char*, int32_t, std::string> rooms[] = {{"Village", 0, "field.notfound"},
                                                                   {"OgreHall", 3, "field.notfound"},
                                                                   {"OgreHall", -1, "field.notfound"},
                                                                   {"OgreHall", 2, "dungeon.toolow"}};
    for (const auto& [dungeon, difficulty, refusal] : rooms) {
        DungeonRoomCreate request;
        request.dungeonId = dungeon;
        request.difficulty = difficulty;
        EXPECT_EQ(beginner.refused(request), refusal) << dungeon << difficulty;
    }
    NormalDungeon_StartBattle mine;
    mine.dungeonId = "DeepMine";
    EXPECT_EQ(beginner.refused(mine), "dungeon.toolow");
    ResourceDungeon_StartBattle cave;
    cave.dungeonId = "CrystalCave";
    // Uses up all the time that the day allows for this kind of dungeon. The refusal then names
    // the ticket and not his level.
    beginner.theirs().UseSimpleTicket(ContentType::Battle_ResourceDungeon, TimeUtil::getGameDay(), 1800);
    EXPECT_EQ(beginner.refused(cave), "dungeon.noticket");
}

TEST_F(UnfairRequests, QuestsLeadIntoTheirDungeons) {
    const auto fields = Data::FieldTable()->GetAll();
    const auto isForQuests = [](const FieldData* each) { return each->type == BattleType::QuestDungeon; };
    // Takes the first quest dungeon of the table, whichever it is, and makes sure that there is
    // one before using it.
    const auto dungeon = std::ranges::find_if(fields, isForQuests);
    ASSERT_NE(dungeon, fields.end());
    const auto quest = hero.theirs().quest.mainQuest();
    QuestDungeon_StartBattle request;
    request.dungeonId = (*dungeon)->id;
    request.questId = quest->questId;
    // The quest is really his, but its task does not lead into this dungeon. Naming a quest of
    // one's own is not enough.
    EXPECT_EQ(hero.refused(request), "quest.notavailable");
    // Writes the dungeon into the task itself, after which the very same request is accepted.
    const_cast<QuestTask*>(quest->task())->dungeonId = (*dungeon)->id;
    EXPECT_EQ(hero.refused(request), "");
}

TEST_F(UnfairRequests, NobodyLeavesTheWorld) {
    const Monster& unit = *hero.there().unit();
    const Vector3 place = unit.getPos();
    // One place is not a number, the others are finite but far outside. A NaN is neither greater
    // nor less than a border, so plain comparisons would let it through.
    for (const Vector3 nowhere :
         {Vector3(place.x, NAN, place.z), Vector3(1e30f, 0, 0), Vector3(0, 1e30f, 0)}) {
        MoveState move;
        move.pos = Vec3{nowhere.x, nowhere.y, nowhere.z};
        move.dirIdx = -1;
        NetMsgExtension::Request(move, hero.client);
        WarpToTargetCmd warp;
        warp.monsterUid = unit.getUid();
        warp.target = nowhere;
        order(warp);
        ResetPosCmd stop;
        stop.monsterUid = unit.getUid();
        stop.pos = nowhere;
        order(stop);
        MoveToTargetCmd walk;
        walk.monsterUid = unit.getUid();
        // The target is good and only the path leads nowhere: each point of the path has to be
        // looked at, not just the end.
        walk.target = SkillTarget(place);
        walk.path = std::make_shared<NavPath>();
        walk.path->paths = {nowhere};
        order(walk);
        // Now the other way round: the target itself is bad, and there is no path at all.
        walk.target = SkillTarget(nowhere);
        walk.path = nullptr;
        order(walk);
        SelectSkill strike;
        strike.monsterUid = unit.getUid();
        // Here the hero's own place is right, and only the target of the strike is not.
        strike.pos = place;
        strike.target = SkillTargetInfo(nowhere);
        EXPECT_EQ(hero.refused(strike), "field.notfound");
        hero.wait(0.5f);
        // He must be exactly where he was, after all of these messages together, as none of them
        // may have moved him even a little.
        EXPECT_EQ(unit.getPos(), place) << toText(nowhere);
    }
}

TEST_F(UnfairRequests, ThereAreOnlySoManyQuickSlots) {
    ChangeShortcut fill;
    // The cast makes a slot of a number that the client has no name for. Nothing but the server's
    // check keeps it out.
    fill.addSlot = ShortcutSlotIdx{18};
    EXPECT_EQ(hero.refused(fill), "skill.noslot");
    fill.addSlot = ShortcutSlotIdx::QuickSlot17;
    EXPECT_EQ(hero.refused(fill), "");
}

TEST_F(UnfairRequests, CrestsAreNeitherFreeNorLockedAtWill) {
    TeamInfo& theirs = hero.theirs();
    theirs.team.gold = 100000;
    CrestComplete request;
    // Four bytes of zeros lock nothing, which is a proper request. What is missing is the jewels.
    request.lockedIdx = std::vector<uint8_t>(4);
    EXPECT_EQ(hero.refused(request), "crest.notenough");
    add("CrestJewel_01", 100);
    // Each byte holds the locks of eight slots, so 25 slots need four bytes. No bytes and three
    // bytes are refused for their length.
    for (const auto& locks :
         {std::vector<uint8_t>(), {0, 0, 0}, {1, 0, 0, 0}}) { // the last one of an empty slot
        request.lockedIdx = locks;
        EXPECT_EQ(hero.refused(request), "crest.notlocked");
    }
    // Fills all 25 slots, so that the next refusal cannot come from an empty one.
    for (int32_t slot = 0; slot < 25; ++slot) theirs.collection.SetCrestBuff(slot, 1);
    // Eight bits in the first byte and three in the second are 11 locks, so no more than 10 are
    // allowed. None of the refused requests may have taken a jewel.
    request.lockedIdx = {0xff, 0x07, 0, 0}; // one too many
    EXPECT_EQ(hero.refused(request), "crest.notlocked");
    EXPECT_EQ(count("CrestJewel_01"), 100);
}

TEST_F(UnfairRequests, TheFieldGuideGivesNothingTwiceOrTooEarly) {
    // Finds the entry of the hero's present week: either the special reward, or the first of the
    // ordinary ones for this type.
    const auto entry = [&](FieldGuideType type, bool isSpecial) {
        const auto& guide = *Data::FieldGuideTable();
        const int32_t week = hero.theirs().getFieldGuideWeeks();
        return isSpecial ? guide.getSpecialReward(type, week) : guide.getByWeek(type, week).front();
    };
    FieldGuide_SubmitCompleted request;
    request.id = entry(FieldGuideType::Hunt, false)->id;
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    // Reports to the server all that the entry asks for, each target as often as it is wanted,
    // without a hunt.
    for (const FieldGuideThumbnail& target : entry(FieldGuideType::Hunt, false)->thumbnails)
        FieldGuide::count(hero.there(), FieldGuideType::Hunt, target.tid.get(), target.count);
    // The hunt is done, but the request calls it by another type. It must be refused rather than
    // answered for either of the two.
    request.type = FieldGuideType::Acquisition;
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    request.type = FieldGuideType::Hunt;
    // This one takes the reward, so that the same request is refused the second time.
    hero.ask(request);
    EXPECT_EQ(hero.refused(request), "fieldguide.notdone");
    // The special reward cannot be had through the ordinary request, nor through its own as long
    // as the rest of the week is not done.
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
    // He wears this one, so it must not be given away, whatever the collection would take.
    const uint64_t worn = team.inventory.equips->front()->Id;
    add("WolfPelt", 40);
    // Gives items or a number of materials to one place of a collection and returns the refusal.
    // Here any refusal will do, so the tests only ask that it is not empty.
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
    // Place 1 takes one bow. The same bow twice, two bows, a bow at the sword's place, a worn
    // thing, a place and a collection that do not exist are all refused.
    EXPECT_NE(give(1, 1, {901, 901}, 0), "");
    EXPECT_NE(give(1, 1, {901, 902}, 0), "") << "it takes one";
    EXPECT_NE(give(1, 0, {901}, 0), "") << "there a sword belongs";
    EXPECT_NE(give(1, 0, {worn}, 0), "");
    EXPECT_NE(give(1, 7, {901}, 0), "");
    EXPECT_NE(give(99, 0, {901}, 0), "");
    // Less than one, and more than the place takes. For 31 the bag would have enough pelts, so it
    // is not their lack that decides.
    for (const int32_t num : {-1, 0, 31, INT32_MAX}) EXPECT_NE(give(2, 0, {}, num), "") << num;
    // Now the right bow is given at the right place, and one piece of gold is lacking.
    team.team.gold = 9;
    EXPECT_NE(give(1, 1, {901}, 0), "") << "it costs 10";
    EXPECT_EQ(count("WolfPelt"), 40);
    // After all these refusals the bow is still in the bag, and no collection has been begun.
    EXPECT_TRUE(team.inventory.findItem(901) && team.collection.collectingCounts.empty());
}

TEST_F(UnfairRequests, RoomsObeyTheirLeader) {
    DungeonRoomCreate create;
    // Boss dungeons belong to a day, so today's is taken, whatever day the test runs on.
    create.dungeonId = Data::FieldTable()->GetBossDungeonOfDayOfWeek(TimeUtil::GetCurrentDayOfWeek())->id;
    DungeonQueue_Enqueue join;
    join.dungeonId = create.dungeonId;
    join.roomId = hero.ask(create).roomId;
    const auto& room = *dungeonRooms.of(game.server).find(join.roomId);
    TestHero guest(game, "Guest", "Crusader", 30), stranger(game, "Stranger", "Crusader", 30);
    guest.ask(join);
    DungeonRoomBan ban;
    ban.teamId = hero.team->Id();
    // The guest tries to throw out the leader, to change the room and to start it. None of the
    // three has an answer to wait for, so the room itself is looked at after a moment.
    NetMsgExtension::Request(ban, guest.client);
    NetMsgExtension::Request(DungeonRoomChangeOption(), guest.client);
    NetMsgExtension::Request(DungeonRoomStart(), guest.client);
    TestHero::wait(0.5f);
    EXPECT_TRUE(room.isPublic && room.members.size() == 2 && room.startsAt == 0);
    // The same request without any settings, now from the leader, does count: the room is no
    // longer public, and for a stranger it does not exist.
    NetMsgExtension::Request(DungeonRoomChangeOption(), hero.client);
    TestHero::wait(0.5f);
    EXPECT_EQ(stranger.ask(join).result, DungeonQueue_Enqueue::ResultCode::RoomIsNotExists);
    DungeonRoomInvite invite;
    invite.roomId = join.roomId;
    // The stranger is in no room, so he cannot invite anybody into this one, though he knows its
    // number.
    invite.invitee = guest.team->Id();
    EXPECT_EQ(stranger.refused(invite), "dungeon.noroom");
}

TEST_F(UnfairRequests, EachHasItsWayIn) {
    GlobalField_Enter gate;
    gate.dungeonId = "Borderland";
    add("BorderTicket", 1);
    // He has a ticket, but he has not stood in the line, so the gate does not open yet.
    EXPECT_EQ(hero.ask(gate).resultCode, GlobalField_Enter::ResultCode::NotPermission) << "there is a line";
    GlobalField_EnterWaitingLine place;
    place.dungeonId = gate.dungeonId;
    hero.ask(place);
    // His turn in the line does not replace the ticket: it is looked at again when he goes in.
    hero.theirs().inventory.removeMaterial(static_cast<int32_t>(itemType("BorderTicket")), 1);
    EXPECT_EQ(hero.refused(gate), "dungeon.noticket");
    // With this score no floor of the tower is left for him to climb.
    hero.theirs().setInfTowerScore(6);
    EXPECT_EQ(hero.refused(InfTower_StartBattle()), "tower.allcleared");
}

// Somebody stands in line, and never goes in.
TEST_F(UnfairRequests, NobodyHoldsUpTheLineBehindHim) {
    TestHero idler(game, "Idler", "Crusader", 30);
    GlobalField_EnterWaitingLine place;
    place.dungeonId = "Borderland";
    GlobalField_Enter gate;
    gate.dungeonId = place.dungeonId;
    add("BorderTicket", 1);
    EXPECT_EQ(idler.ask(place).waitingNum, 0);
    EXPECT_EQ(hero.ask(place).waitingNum, 0) << "there is room for both";
    // The hero really goes in, while the idler has been called and does not. Both take up room.
    EXPECT_EQ(hero.ask(gate).resultCode, GlobalField_Enter::ResultCode::Success);

    // Nor while it is full: he is called, and his time passes.
    auto& border = const_cast<FieldData&>(SharedField::data());
    // With room for two, the hero inside and the idler who was called make it full, so the next
    // one has to wait behind one.
    border.SetMaxUser(2);
    TestHero next(game, "Next", "Crusader", 30);
    EXPECT_EQ(next.ask(place).waitingNum, 1);
    // Four times 3 seconds. Both ask again each time, as waiting clients do, and asking must not
    // prolong the time in which the idler may go in. When it is over his room goes to the next.
    for (int i = 0; i < 4; ++i) {
        TestHero::wait(3);
        for (TestHero* const each : {&idler, &next}) each->ask(place);
    }
    EXPECT_EQ(next.ask(place).waitingNum, 0);
    // The row belongs to the table and not to this game, so the limit that the test has set is
    // taken back.
    border.SetMaxUser(0);
}

TEST_F(UnfairRequests, ArenasAreForThoseWhoMayGoThere) {
    TestHero beginner(game, "Beginner", "Crusader");
    DungeonQueue_Enqueue showDown;
    showDown.dungeonId = "StormField";
    EXPECT_EQ(beginner.refused(ArenaQueue_Enqueue()), "dungeon.toolow");
    EXPECT_EQ(beginner.refused(showDown), "dungeon.toolow");
    // The difficulty is checked before the level: one that this field does not have is refused as
    // not found, even for a beginner.
    showDown.difficulty = 1;
    EXPECT_EQ(beginner.refused(showDown), "field.notfound");
    DungeonRoomCreate ownRoom;
    // This field is entered through the queue, so nobody can open a room of his own for it.
    ownRoom.dungeonId = "StormField";
    EXPECT_EQ(beginner.refused(ownRoom), "field.notfound");
    // He has fought in neither competition, so there is no reward to claim, and each says so with
    // its own reason.
    EXPECT_EQ(beginner.refused(ShowDownSingle_ClaimReward()), "competition.goeson");
    EXPECT_EQ(beginner.refused(ArenaInfo_ClaimReward()), "competition.noreward");
}

} // namespace
} // namespace game
