// What the sample game's server sells to whom.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/settings/Platform.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "data/field/CollisionData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/parameters/TeamParameter.h"
#include "data/rewards/RewardTable.h"
#include "data/store/SpecialOfferPopupTable.h"
#include "data/store/StoreTable.h"
#include "messages/events/EventRewards.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/store/BuyItem.h"
#include "messages/store/PlatformPurchases.h"
#include "records/mail/MailSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/Purchases.h"
#include "server/subjects/store/StoreLocks.h"
#include "state/purse/OfferRules.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/StoreRewardInfoCreator.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/OpenMatch.h"
#include "tests/support/steps/Pedlar.h"

namespace game {
namespace {

using namespace NetMsg;

// Gives the tests a server with one player of level 12, a number that many cases lean on: a filter
// that begins at 13 just shuts him out. Tests change entries of the loaded tables and then buy as
// a client would, either with buy for prices in gold or with requests of their own.
class ServerStore : public testing::Test {
protected:
    TestEngine engine;
    TestGame game;
    TestPlayer player{game, "Buyer", "Crusader", 12};

    // Returns the loaded entry itself and no copy, so that a change made by a test is what the
    // server reads.
    static StoreData& offer(const char* id) { return changeable(*Data::LoadedTable<StoreTable>().Get(id)); }
    // Ok, or why not.
    std::string buy(const char* id, int32_t amount = 1, int32_t priceIdx = 0) {
        BuyItem request;
        request.storeId = id;
        request.amount = amount;
        request.priceIdx = priceIdx;
        // Remembered to tell a real sale from one that cost nothing. Only gold is watched, so a
        // purchase paid in crystals would come back as "unpaid" too.
        const auto before = player.theirs().team.gold;
        const std::string refusal = player.refused(request);
        if (!refusal.empty()) return refusal;
        return player.theirs().team.gold == before ? "unpaid" : "Ok";
    }
};

TEST_F(ServerStore, SellsOnlyWhatIsOffered) {
    player.theirs().team.gold = 100'000;
    // Each of these changes gives one entry its own reason to be refused: the level, the class, a
    // period that is over, the menu, a lock.
    offer("PetCookies").levelFilterMin = 13;
    offer("PetCookies").levelFilterMax = 20;
    offer("PetRoasts").racetypeFilters = {RaceType("DarkWizard")};
    offer("HerbTeas").periodEnd = PeriodDateTime::Parse("2020-01-01", true);
    offer("Horns").menu = {StoreMenuCategory::UnAbleStore};
    offer("NameTag").menu = {StoreMenuCategory::Guild};
    lockInStore(game.server, "Candle", 2);
    const auto& popups = Data::LoadedTable<SpecialOfferPopupTable>();
    // One level above the player's. Without this change he could buy TravelOffer, as a later test
    // does.
    changeable(*popups.Get("Adventurer")).checkLevel = 13;
    // The order counts for TravelKit: two at once are too many, one is sold, and after that the
    // limit is reached. The refused pair must not have used up anything.
    const std::tuple<const char*, int32_t, int32_t, const char*> cases[] = {
        {"TravelOffer", 1, 0, "store.nooffer"},     {"WeekendTreat", 1, 0, "Ok"},
        {"Nothing", 1, 0, "store.nooffer"},         {"HealingPotions", 0, 0, "store.nooffer"},
        {"HealingPotions", -1, 0, "store.nooffer"}, {"HealingPotions", 1, 1, "store.nooffer"},
        {"PetCookies", 1, 0, "store.nooffer"},      {"PetRoasts", 1, 0, "store.nooffer"},
        {"HerbTeas", 1, 0, "store.nooffer"},        {"Horns", 1, 0, "store.nooffer"},
        {"NameTag", 1, 0, "store.nooffer"},         {"Candle", 1, 0, "store.nooffer"},
        {"StarterPack", 1, 0, "store.nooffer"},     {"AdventurerPack", 1, 0, "store.restricted"},
        {"TravelKit", 2, 0, "store.restricted"},    {"TravelKit", 1, 0, "Ok"},
        {"TravelKit", 1, 0, "store.restricted"},    {"HealingPotions", 2, 0, "Ok"}};
    for (const auto& [id, amount, priceIdx, result] : cases)
        EXPECT_EQ(buy(id, amount, priceIdx), result) << id;
    // The same call with 0 opens the entry again, which shows that the lock alone had closed it.
    lockInStore(game.server, "Candle", 0);
    EXPECT_EQ(buy("Candle"), "Ok");
}

// Pets and mounts take no place in the bag: he would look there, and find room.
TEST_F(ServerStore, SaysOfWhatHeHasTooMuch) {
    TeamInfo& team = player.theirs();
    // Plenty of both currencies, so that no refusal below can come from the price.
    team.team.gold = team.team.characterCrystal = 10'000;
    for (uint64_t id = 1; id <= 30; ++id) {
        if (id <= 21) team.addPet(std::make_shared<PetSchema>(id, 0, "Owl")); // ten more are too many
        team.addVehicle(std::make_shared<VehicleSchema>(id, 0, "Pony"));
        // Fills the bag to its last place, within the thirty rounds that also bring the mounts.
        if (team.getEmptyInventoryCount() > 0) team.inventory.addItem(makeItem("WornSword_C", id));
    }
    EXPECT_EQ(buy("CallPets"), "store.petfull");
    EXPECT_EQ(buy("CallVehicle"), "store.vehiclefull");
    // Pets and mounts have their own refusals above; goods that go into the bag are the ones
    // refused for want of room.
    EXPECT_EQ(buy("HerbTeas"), "store.noroom");
}

// Who pays for potions drinks them today, not in ten levels. Newcomers come there on their first evening.
TEST_F(ServerStore, SellsThingsThatTheirBuyerCanUse) {
    for (const int32_t level : {1, 12}) {
        // The level tried here goes into this check and the level filter; the player himself stays
        // at 12.
        const auto canUse = [=](int32_t type) { return Data::GetItemData(type)->reqLvMin <= level; };
        for (const StoreData* const each : Data::StoreTable()->GetAll()) {
            if (each->category == StoreCategory::ContentOpen || !OfferRules::isForLevel(*each, level))
                continue;
            // Makes the contents without a purchase, so that neither money nor limits keep an
            // entry from being looked at.
            const auto goods = StoreRewardInfoCreator::Create(player.theirs(), *each, 1, Platform::Free);
            for (const auto& thing : goods->materials) EXPECT_TRUE(canUse(thing->type())) << each->id;
            for (const auto& thing : goods->items) EXPECT_TRUE(canUse(thing->type)) << each->id;
        }
    }
}

TEST_F(ServerStore, ThePedlarComesToWhereverHeroesBegin) {
    // Has to be set before the hero is created, since that is when his field is chosen.
    changeable(Data::LoadedTable<TeamParameter>()).initialFieldId = "WolfMeadow";
    TestHero hero(game, "Hunter", "Crusader");
    ASSERT_EQ(hero.there().fieldId, "WolfMeadow");
    hero.wait(1); // he is on his way
    skipSeconds(400);
    // Plays on until the pedlar is near or the given span is over, because he needs time to walk
    // there.
    ASSERT_TRUE(TestHero::play([&] { return pedlarNear(hero.there()); }, 10));
    const Vector3 place = pedlarNear(hero.there())->getPos();
    const auto ground = Data::FieldTable()->Get("WolfMeadow")->GetSharedCollisionData();
    // Being near is not enough: the spot must be one where the field's collision data lets
    // somebody stand. It is asked with whole coordinates, so the fraction is cut off.
    EXPECT_TRUE(ground->isMovable(static_cast<int32_t>(place.x), static_cast<int32_t>(place.z)));
}

TEST_F(ServerStore, WelcomesBackAlsoPastMidnight) {
    player.theirs().team.gold = 10'000;
    offer("HomecomingOffer").restrictLimit = 2;
    // He has not been away, so the offer is not for him yet.
    EXPECT_EQ(buy("HomecomingOffer"), "store.nooffer");
    // Stops ten seconds before the next game day, so that the return and what follows fall on
    // different days.
    skipSeconds(TimeUtil::getNextGameDayUsec() - TimeUtil::GetCurrentUSec() - 10);
    player.theirs().team.lastLoginTime = TimeUtil::GetCurrentUSec();
    // Makes the account look as if it had last been checked eight game days earlier; the refresh
    // after it then finds somebody who has come back.
    LiveEvents::ofAccount(player.there()).info->checkedGameDay -= 8;
    LiveEvents::refresh(player.there());
    skipDays(1);
    EXPECT_EQ(buy("HomecomingOffer"), "Ok");
    // Another day and a new login later the offer must still be open, because it began with his
    // return. The purchase after that exceeds the limit of two set above.
    skipDays(1);
    player.theirs().team.lastLoginTime = TimeUtil::GetCurrentUSec();
    EXPECT_EQ(buy("HomecomingOffer"), "Ok") << "it has begun";
    EXPECT_EQ(buy("HomecomingOffer"), "store.restricted");
}

// The gold of a box comes once with each purchase, however many of it that brings.
TEST_F(ServerStore, SeveralPacksBringTheGoldOfEach) {
    player.theirs().team.gold = 1000;
    EXPECT_EQ(buy("TravelOffer"), "Ok");
    // The purchase costs 600 and brings three boxes with 100 gold and two teas each: 1000 - 600 +
    // 300 = 700 gold and six teas.
    EXPECT_EQ(player.theirs().team.gold, 1000 - 600 + 3 * 100);
    EXPECT_EQ(player.theirs().inventory.countMaterial(itemNumber("HerbTea")), 3 * 2);
    offer("AdventurerPack").priceInfo = offer("TravelKit").priceInfo;
    // Only for level 13 now, so that this pack does not have to be bought before AdventurerPack.
    offer("StarterPack").levelFilterMin = offer("StarterPack").levelFilterMax = 13;
    const int64_t before = player.theirs().team.gold;
    EXPECT_EQ(buy("AdventurerPack"), "Ok");
    // Pays 400 and receives 33,000 and five times 100, so his 700 gold become 33,800.
    EXPECT_EQ(player.theirs().team.gold, before - 400 + 33000 + 5 * 100);
    EXPECT_EQ(player.theirs().petList.size(), 5u);
}

// The client offers the next entry then.
TEST_F(ServerStore, NobodyHasToBuyFirstWhatIsNotForHim) {
    player.theirs().team.gold = 100'000;
    // Both get a price in gold, since that is the payment which buy can see.
    for (const char* const id : {"StarterPack", "AdventurerPack"})
        offer(id).priceInfo = offer("TravelKit").priceInfo;
    EXPECT_EQ(buy("AdventurerPack"), "store.restricted");
    // Nothing was bought in between: what changes the answer is that a player of level 12 can no
    // longer have StarterPack, so it is not asked of him first.
    offer("StarterPack").levelFilterMin = 13;
    offer("StarterPack").levelFilterMax = 20;
    EXPECT_EQ(buy("AdventurerPack"), "Ok");
}

TEST_F(ServerStore, OnlyPresentsGoToOthers) {
    player.theirs().team.gold = 100'000;
    TestPlayer other(game, "Mira", "DarkWizard");
    const auto give = [&](const char* id, uint64_t receiver) {
        auto request = buyOne(id);
        request.targetId = receiver;
        // The current client is one for the whole process, and creating another player may have
        // changed it. The buyer's has to be in place before he asks.
        GameClient::Instance = &player.client;
        return player.refused(request);
    };
    EXPECT_EQ(give("HealingPotions", other.team->Id()), "store.nooffer");
    EXPECT_EQ(give("GiftPotions", 0), "store.nooffer") << "not for oneself";
    EXPECT_EQ(give("GiftPotions", player.team->Id()), "store.nooffer");
    EXPECT_EQ(give("GiftPotions", 12345), "character.notfound");
    // The receiver has blocked the buyer, which has to count as much as any rule of the store.
    other.theirs().blockUserInfo.Add(player.team->Id(), "Hunter");
    EXPECT_EQ(give("GiftPotions", other.team->Id()), "store.notwanted");
    other.theirs().blockUserInfo.Remove(player.team->Id());
    // Compared after all the refusals, so that a single one which took gold would show.
    EXPECT_EQ(player.theirs().team.gold, 100'000);
    EXPECT_EQ(give("GiftPotions", other.team->Id()), "");

    // The present just given was paid for, so the sum is set anew for the comparison at the end.
    player.theirs().team.gold = 100'000;
    const uint64_t id = other.team->Id();
    // Fills the receiver's mailbox up to 200 letters, counting the present already in it. The next
    // present has to be refused before it is paid for.
    while (std::ssize(*mailboxes.of(game.server, id).mails) < 200)
        Mailbox::send(game.server, Mailbox::write(id, MailType::Normal));
    EXPECT_EQ(give("GiftPotions", id), "mail.full");
    EXPECT_EQ(player.theirs().team.gold, 100'000);
}

TEST_F(ServerStore, APresentIsMadeForItsReceiver) {
    auto& contents = changeable(*Data::RewardTable()->Get("Box_Starter"));
    // Cuts the box down to a single entry, which is then turned into one from the group of
    // weapons, so that its contents depend on the class they are made for.
    contents.items.resize(1);
    contents.items[0].type = RewardItem::Type::ItemGroupStore;
    contents.items[0].group = "weapons";
    offer("GiftPotions").category = StoreCategory::Reward;
    offer("GiftPotions").rewardId1 = "Box_Starter";
    player.theirs().team.gold = 100'000;
    TestPlayer other(game, "Mira", "DarkWizard");
    BuyItem request;
    request.storeId = "GiftPotions";
    // Ten pieces give a weapon for the buyer's class more chances to show.
    request.amount = 10;
    request.targetId = other.team->Id();
    GameClient::Instance = &player.client;
    player.ask(request);
    const auto reward = mailboxes.of(other.there()).mails->back()->ParseReward(other.theirs());
    // Without this the loop below would also pass if the letter were empty.
    ASSERT_FALSE(reward->items.empty());
    for (const auto& item : reward->items)
        EXPECT_EQ(item->data()->canApplyByRace(RaceType("DarkWizard")), ApplyResult::Success) << item->type;
}

// The event would be for the buyer's character, and may be over when the letter is opened.
TEST_F(ServerStore, GivesNoEventsAsPresents) {
    // Turns the present into an entry that opens an event, with the contents of a real pass, so
    // that what is refused is the kind of goods.
    offer("GiftPotions").category = StoreCategory::ContentOpen;
    offer("GiftPotions").rewardId1 = offer("PremiumPass1").rewardId1;
    player.theirs().team.gold = 100'000;
    TestPlayer other(game, "Mira", "DarkWizard");
    auto request = buyOne("GiftPotions");
    request.targetId = other.team->Id();
    GameClient::Instance = &player.client;
    EXPECT_EQ(player.refused(request), "store.nooffer");
}

// What counts is what the account has paid with all of its characters, whatever its clients have counted.
TEST_F(ServerStore, KeepsToWhatTheYoungMaySpend) {
    TestEdition edition;
    // The rules on age are tried at this stage, which the test's own edition sets.
    edition.settings.runtimeStage = BuildStage::MAPLE;
    const auto buys = [&](const char* id, Platform platform = Platform::Android) {
        BuyItemQuery request;
        request.storeId = id;
        request.platform = static_cast<int32_t>(platform);
        const auto reply = player.ask(request);
        // The payload also serves as the order's name. No confirmation is sent, so the payment
        // alone has to count towards what was spent.
        return reply.result == BuyItemResultType::Ok &&
               platformPurchases.of(player.there()).pay(*reply.purchase->payload, *reply.purchase->payload);
    };
    EXPECT_FALSE(buys("Crystals60")) << "nobody has asked for the age";
    JpTradeAgeConfirm age;
    age.ageType = static_cast<int32_t>(OpenJPPurchaseInfoAgeType::Age15Under);
    player.ask(age);
    EXPECT_FALSE(buys("Crystals330")) << "more than a month's money";
    EXPECT_FALSE(buys("Crystals330", Platform::Standalone)) << "a store that has no price";
    // Four payments are allowed and come to 4400, as checked below, which makes 1100 each. The
    // fifth would bring the sum to 5500 and is refused.
    for (const bool isAllowed : {true, true, true, true, false}) EXPECT_EQ(buys("Crystals60"), isAllowed);
    player.select(player.team->Id());
    EXPECT_EQ(player.team->jpTradeInfo->accumulatedCash, 4400) << "his client knows, too";
    // 31 days reach the next month from any day of the year, and the sum begins anew there.
    skipDays(31);
    EXPECT_TRUE(buys("Crystals60"));
}

TEST_F(ServerStore, ListsWhatIsClosedInPartsThatFitAPacket) {
    // The live list of the server, which grows from one round to the next: the second adds one
    // entry, the third 1999 more.
    auto& locks = storeLocks.of(game.server).locks.edit();
    for (const std::size_t closed : {0, 1, 2000}) {
        while (locks.size() < closed) {
            locks.push_back(std::make_shared<StoreLockInfoScheme>());
            // The entry is already in the list, so its size is the entry's own number and the
            // first is called Entry1.
            locks.back()->storeId = format("Entry{0}", locks.size());
        }
        // Made anew in each round, so that it holds the parts of this answer alone.
        const Heard<GetStoreLockList::Result_StoreLock> parts(player.client);
        EXPECT_EQ(player.ask(GetStoreLockList()).totalCount, static_cast<int32_t>(closed));
        // Even an empty list comes as two parts, a first and a last one, while 2000 entries take
        // four.
        ASSERT_EQ(parts.all.size(), closed < 2000 ? 2u : 4u);
        std::vector<std::string> listed;
        for (const auto& part : parts.all) {
            // The first part says 0, the last 2 and those between 1. Comparing addresses works
            // because the loop takes its parts by reference.
            EXPECT_EQ(part.listState, &part == &parts.all.front() ? 0 : &part == &parts.all.back() ? 2 : 1);
            for (const auto& each : part.infolist) listed.push_back(each->storeId.get());
        }
        ASSERT_EQ(listed.size(), closed);
        // The parts joined in the order of their arrival must give the list without gaps, doubles
        // or changes of place.
        for (std::size_t i = 0; i < closed; ++i) EXPECT_EQ(listed[i], format("Entry{0}", i + 1));
    }
}

TEST_F(ServerStore, SellsForRealMoneyOnlyWhatIsOffered) {
    // Level 13 alone may buy it, so the player of level 12 is refused before any question of the
    // right order.
    offer("AdventurerPack").levelFilterMin = offer("AdventurerPack").levelFilterMax = 13;
    lockInStore(game.server, "Crystals60", 2);
    for (const auto& [id, refusal] : {std::pair("AdventurerPack", "store.nooffer"),
                                      {"Crystals60", "store.nooffer"},
                                      {"HealingPotions", "store.nooffer"},
                                      {"Crystals330", ""}}) {
        BuyItemQuery request;
        request.storeId = id;
        EXPECT_EQ(player.refused(request), refusal) << id;
    }
}

// Each is there on one of two days, and once. What is paid all the same waits for its next turn.
TEST_F(ServerStore, TakesNoMoneyForAPassThatWouldHaveToWait) {
    BuyItemQuery today, tomorrow;
    today.storeId = "PremiumPass1";
    tomorrow.storeId = "PremiumPass2";
    // Which of the two passes has its turn depends on the date of the run, so they are swapped if
    // the guess was wrong.
    if (player.refused(today) == "event.otherday") std::swap(today, tomorrow);
    EXPECT_EQ(player.refused(tomorrow), "event.otherday");
    BuyItemConfirm confirm;
    confirm.payload = player.ask(today).purchase->payload;
    // The server has to know of the payment before the client confirms it, as in the other tests
    // with real money.
    ASSERT_TRUE(platformPurchases.of(player.there()).pay(confirm.payload.get(), "order"));
    player.ask(confirm);
    EXPECT_EQ(player.refused(today), "event.joined") << "he has not heard that it is his";
}

TEST_F(ServerStore, SellsPacksInTheirOrderAlsoForRealMoney) {
    BuyItemQuery second;
    second.storeId = "AdventurerPack";
    EXPECT_EQ(player.ask(second).result, BuyItemResultType::Restricted);
    // Writes down one purchase of StarterPack without paying for it, which is all that the order
    // of the packs looks at.
    StoreTable::UpdateRestrict(offer("StarterPack"), 1, TimeUtil::GetCurrentUSec(), player.theirs(),
                               purchases.of(player.there()), {}, {});
    EXPECT_EQ(player.ask(second).result, BuyItemResultType::Ok);
}

TEST_F(ServerStore, LosesNoCrystalsThatArePaid) {
    // The platform is a plain number from the client. Whatever it says, a payment that has arrived
    // must bring its 60 crystals.
    for (const int32_t platform : {static_cast<int32_t>(Platform::Android), 0, 77}) {
        const int64_t before = player.theirs().GetTotalCrystal();
        BuyItemQuery request;
        request.storeId = "Crystals60";
        request.platform = platform;
        BuyItemConfirm confirm;
        confirm.payload = player.ask(request).purchase->payload;
        // The number serves as the order's name, so the three payments do not share one.
        ASSERT_TRUE(platformPurchases.of(player.there()).pay(confirm.payload.get(), toText(platform)));
        player.ask(confirm);
        EXPECT_EQ(player.theirs().GetTotalCrystal(), before + 60) << platform;
    }
}

// The buyer may have had no room for it, and has made up his mind to play another character.
TEST_F(ServerStore, LosesNothingThatADeletedCharacterHasPaidFor) {
    BuyItemQuery request;
    request.storeId = "Crystals60";
    BuyItemConfirm confirm;
    confirm.payload = player.ask(request).purchase->payload;
    // Paid but not confirmed: from here on the account has a claim that its first character never
    // collects.
    ASSERT_TRUE(platformPurchases.of(player.there()).pay(confirm.payload.get(), "order"));
    CreateTeam creation;
    creation.teamname = "Heir";
    creation.raceType = RaceType("Crusader");
    player.ask(creation);
    // Marks the first character as deleted by hand, without the request and its conditions.
    player.theirs().team.deletedTime = TimeUtil::GetCurrentUSec();
    // Enters with the same account and the character created above. The payload must be good for
    // whichever character of the account confirms it.
    TestPlayer heir(game, "Heir", "Crusader", 1, player.there().account->id);
    heir.ask(confirm);
    EXPECT_EQ(heir.theirs().GetTotalCrystal(), 60);
}

// Operators may take an offer away while somebody pays for it.
TEST_F(ServerStore, TellsWhoWaitsForWhatTheTablesHaveLost) {
    BuyItemQuery request;
    request.storeId = "Crystals60";
    BuyItemConfirm confirm;
    confirm.payload = player.ask(request).purchase->payload;
    auto& purchases = platformPurchases.of(player.there());
    ASSERT_TRUE(purchases.pay(confirm.payload.get(), "order"));
    // Stands for an entry that has left the table after the payment: no offer has this name.
    purchases.find(confirm.payload.get())->storeId = "OldPack";
    // Listens from here on and to errors alone. The refusal tells the player nothing of his money,
    // so the log has to name what he paid for.
    const LogCapture log(Logger::levelError);
    EXPECT_EQ(player.refused(confirm), "store.nooffer");
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("has paid for OldPack")));
}

// The client says so as well, but may be a changed one.
TEST_F(ServerStore, KeepsWhoHasHadHisMoneyBackWaitingUntilHePaysAgain) {
    // Pays with an order named after the payload, so that the second purchase has an order of its
    // own, and hands the payload on for the confirmation.
    const auto pay = [&](const Text& payload) {
        EXPECT_TRUE(platformPurchases.of(player.there()).pay(payload.get(), "order " + payload.get()));
        return payload;
    };
    BuyItemQuery request;
    request.storeId = "Crystals60";
    BuyItemConfirm confirm;
    confirm.payload = pay(player.ask(request).purchase->payload);
    player.ask(confirm);
    SelectTeam playing;
    playing.teamId = player.team->Id();
    // Shows that he may play before the money goes back, so that the refusal below comes from the
    // mark alone.
    EXPECT_EQ(player.refused(playing), "");
    platformPurchases.of(player.there()).find(confirm.payload.get())->voidedType =
        static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    EXPECT_EQ(player.refused(playing), "has_voided_purchase");
    Exchange_Buy deal;
    // Nobody has offered anything here, so the first offer is one of the market's own traders.
    deal.exchangeUid = Market::of(game.server).offers->front()->row->Id;
    EXPECT_EQ(player.refused(deal), "has_voided_purchase") << "a friend's offer would take his crystals";
    const auto match = openMatch(ContentType::Battle_ShowDownSingleBounty, "BountyField");
    EXPECT_EQ(player.refused(match), "has_voided_purchase") << "and a friend would win what he has bought";
    RebuyItemQuery again;
    // Names the purchase whose money went back. The answer carries a new payload, and that one is
    // paid and confirmed.
    again.payload = confirm.payload;
    again.storeId = "Crystals60";
    RebuyItemConfirm paid;
    paid.payload = pay(player.ask(again).purchase->payload);
    player.ask(paid);
    EXPECT_EQ(player.refused(playing), "");
    // 60 came with the first purchase and none with the second, which only settles what was owed.
    EXPECT_EQ(player.theirs().GetTotalCrystal(), 60) << "he has them already";
}

// It brings more crystals than its price would buy, and these buy more gold than it costs.
TEST_F(ServerStore, SellsTheFirstWeekOnce) {
    skipDays(365); // ten years of game days are soon over, which ends none of its gifts
    TestEngine::frames(2);
    player.theirs().team.gold = 3000;
    EXPECT_EQ(buy("FirstWeek"), "Ok");
    EventDataRewardRequest gift;
    // Compares by the event's type, which the projection reads from each one. The event has to
    // exist, since the result is used without a check.
    gift.eventId = std::ranges::find(LiveEvents::all(game.server), EventDataType::StarterPack,
                                     [](const auto& event) { return event->eventType; })
                       ->get()
                       ->eventId;
    // Counts in the request's own field, so each round asks for its day's gift. The day passes
    // after the request, so that day 1 is asked for on the day of purchase.
    for (gift.day = 1; gift.day <= 7; ++gift.day) {
        EXPECT_EQ(player.refused(gift), "") << "on day " << int{gift.day};
        skipDays(1);
        TestEngine::frames(2);
    }
    // Asked after the seventh gift: an event that is used up does not open the offer again.
    EXPECT_EQ(buy("FirstWeek"), "store.restricted");
}

TEST_F(ServerStore, LooksForEventsOfWhoBuysOnly) {
    player.theirs().team.gold = 3000;
    // The part after the slash is no number. Such an entry must not end as a paid sale.
    offer("FirstWeek").rewardId1 = "starter/one";
    EXPECT_NE(buy("FirstWeek"), "Ok");
    offer("FirstWeek").rewardId1 = "starter/1";
    // Well formed this time, and made without buying. The result still has a part for events, but
    // an empty one.
    const auto later = StoreRewardInfoCreator::Create(player.theirs(), offer("FirstWeek"), 1, Platform::Exe);
    EXPECT_FALSE(later->contentOpen->hasContents());
}

// 2,000,000,000 times 3 are no 1,705,032,704.
TEST_F(ServerStore, TakesTheWholePrice) {
    offer("HealingPotions").priceInfo.price = 2'000'000'000;
    // One gold less than the 6,000,000,000 that three cost. A price cut to 32 bits would seem
    // affordable, and the sale would go through.
    player.theirs().team.gold = 5'999'999'999;
    BuyItem request;
    request.storeId = "HealingPotions";
    request.amount = 3;
    EXPECT_EQ(player.ask(request).result, BuyItemResultType::InsufficientGold);
    EXPECT_EQ(player.theirs().team.gold, 5'999'999'999);
    // One more than the price, so that the 1 left over proves that the whole sum was taken.
    player.theirs().team.gold = 6'000'000'001;
    EXPECT_EQ(player.ask(request).result, BuyItemResultType::Ok);
    EXPECT_EQ(player.theirs().team.gold, 1);
}

TEST_F(ServerStore, SellsNamesThatAreFree) {
    const TestPlayer other(game, "Somebody", "Crusader");
    player.theirs().team.gold = 10'000;
    using enum BuyItemResultType;
    // The cases run in order on one player. The second Robin is refused because he has that very
    // name by then; RoBin differs only in its capitals and is allowed, as the name it resembles is
    // his own.
    const std::pair<const char*, BuyItemResultType> cases[] = {{"", InvalidName},
                                                               {" Robin", InvalidName},
                                                               {"Robin of the wood", InvalidName},
                                                               {"Somebody", NameDuplicated},
                                                               {"Robin", Ok},
                                                               {"Robin", NameDuplicated},
                                                               {"RoBin", Ok}}; // his own
    for (const auto& [name, result] : cases) {
        EXPECT_EQ(player.ask(buyOne("NewName", name)).result, result) << name;
    }
    EXPECT_EQ(player.theirs().Name(), "RoBin");
    // Two of the seven changes succeed and take 6000 together, so each costs 3000 and the refusals
    // cost nothing.
    EXPECT_EQ(player.theirs().team.gold, 4000) << "only those were paid for";
}

TEST_F(ServerStore, ChangesOnlyWhatAnotherClassCanHave) {
    TeamInfo& team = player.theirs();
    team.cashInfo.Add(Platform::Free, 100);
    // The things get their uids in order: the sword 900, the shield 901, the cape 902 and the worn
    // sword 903.
    uint64_t id = 900;
    for (const char* const thing : {"FineSword_C", "FineShield_C", "RedCape", "WornSword_C"})
        team.inventory.addItem(makeItem(thing, id++));
    using enum BuyItemResultType;
    // The successful change stands last, because the others need him to be a Crusader still. An
    // unknown class and his present one are refused, and so are a uid that he does not have and
    // one that is named twice.
    const std::tuple<const char*, std::vector<uint64_t>, BuyItemResultType> cases[] = {
        {"Wolf", {}, InvalidClass},
        {"Crusader", {}, InvalidClass},
        {"DarkWizard", {901}, InvalidClassItem}, // it has no shield
        {"DarkWizard", {902}, InvalidClassItem},
        {"DarkWizard", {12345}, InvalidClassItem},
        {"DarkWizard", {900, 900}, InvalidClassItem},
        {"DarkWizard", {900}, InsufficientCrystal}, // which has a price of its own
        {"DarkWizard", {}, Ok}};
    for (const auto& [race, items, result] : cases) {
        auto request = buyOne("NewClass", race);
        request.itemsToChange = items;
        EXPECT_EQ(player.ask(request).result, result) << race << items.size();
    }
    EXPECT_EQ(player.theirs().raceType(), "DarkWizard");
    // The change alone costs all of his 100 crystals, which is why adding the sword was too much
    // before.
    EXPECT_EQ(player.theirs().GetTotalCrystal(), 0);
}

// Else a wizard who has chosen fire would be a weak warrior.
TEST_F(ServerStore, ANewClassStrikesInItsOwnWay) {
    player.theirs().cashInfo.Add(Platform::Free, 100);
    player.theirs().team.defaultAttackAttrType = AttributeType::Fire;
    EXPECT_EQ(player.ask(buyOne("NewClass", "ShadowArrow")).result, BuyItemResultType::Ok);
    // Fire was chosen for the old class; the change has to clear it, so that the new one does not
    // begin with it.
    EXPECT_EQ(player.theirs().team.defaultAttackAttrType, AttributeType::None);
}

} // namespace
} // namespace game
