/*
 * Runs the server's exchange inside the test process and checks what players, market and database
 * hold afterwards. The fixture's seller has goods and gold for fees, its buyer crystals to pay
 * with; requests go through their clients, and a refusal comes back as a text to compare. Tests
 * that need a special state reach past the requests and change the market's rows directly. Time
 * moves by skipping it, and what the server does by itself afterwards needs a few frames to run.
 * Tests about saving start further servers on a copy of the folder, so that the running server's
 * files are left alone.
 */
#include "server/subjects/store/Market.h"

#include <gmock/gmock.h>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/framework/TableHolder.h"
#include "data/growth/ItemRegradeTable.h"
#include "data/items/ItemTable.h"
#include "data/loading/ILoader.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "data/store/StoreTable.h"
#include "messages/chat/Mailbox.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/login/Teams.h"
#include "records/mail/MailSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/social/Mailbox.h"
#include "state/market/Trading.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BadDisk.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using namespace NetMsg;

// Inventories and market rows take this plain number, while requests are filled with the result of
// itemType.
int32_t typeOf(const char* name) {
    return itemNumber(name);
}

class MarketTest : public testing::Test {
protected:
    TestEngine engine;
    // Stands before the game because members are built in this order and destroyed in reverse: the
    // path must exist when the server starts, and the folder has to outlive it.
    const TempFolder folder;
    TestGame game{folder.path};
    TestPlayer seller{game, "Hunter", "Crusader", 5}, buyer{game, "Baker", "Crusader", 5};

    MarketTest() {
        // Offering costs a fee in gold, while trades are paid in crystals. This sum covers the
        // offers made here, but not the fee for a price of 50,001.
        seller.theirs().team.gold = 1'000'000;
        buyer.theirs().addCrystal({Platform::Character, {}, 1000});
        seller.theirs().inventory.addItem(makeItem("FineSword_A", 901));
        seller.theirs().inventory.addMaterial(typeOf("OgreTusk"), 10);
    }
    // A single item is named by its uid, without type or count; materials, as in tusks below, are
    // named by type and count instead.
    static Exchange_Register sword(int32_t price) {
        Exchange_Register request;
        request.itemUid = 901;
        request.price = price;
        return request;
    }
    static Exchange_Register tusks(int32_t count, int32_t price) {
        Exchange_Register request;
        request.itemType = itemType("OgreTusk");
        request.count = count;
        request.price = price;
        return request;
    }
    // Fits any request with an exchangeUid field, which here are buying, cancelling and
    // withdrawing.
    template <class Request>
    static Request about(uint64_t id) {
        Request request;
        request.exchangeUid = id;
        return request;
    }
    // Offers a thing, which is on sale at once.
    uint64_t offer(const Exchange_Register& what) {
        const uint64_t id = seller.ask(what).exchange->Id;
        // A new offer cannot be bought at once, so its start is moved back an hour in the market's
        // own row. These times count seconds, in spite of names such as GetCurrentUSec.
        Market::of(game.server).find(id)->row->saleStartTime -= 3600;
        return id;
    }
};

// All that there is, as the server's next start finds it after an end at this moment.
struct World {
    int swords = 0;
    int64_t tusks = 0, crystals = 0;

    // Copies the save folder and starts a second server on the copy, so that looking does not
    // change what is looked at. It then adds up what the two characters own and what their offers
    // still stand for.
    explicit World(const std::filesystem::path& folder) {
        const TempFolder copy;
        std::filesystem::copy(folder, copy.path, std::filesystem::copy_options::recursive);
        GameServer next(0, copy.path);
        for (const char* const name : {"Hunter", "Baker"}) {
            const auto team = next.accounts.character(Text(name));
            // The sword keeps its uid when it changes hands, so a doubled one would be found with
            // both characters and make the sum 2.
            swords += team->findItem(901) ? 1 : 0;
            tusks += team->inventory.countMaterial(typeOf("OgreTusk"));
            crystals += team->GetTotalCrystal();
        }
        auto offers = *Market::of(next).offers;
        const uint64_t seller = next.accounts.character(Text("Hunter"))->Id();
        // Offers that have ended and left the market are kept with their seller. Without them,
        // goods waiting there would seem lost.
        std::ranges::copy(*offersOver.of(next, seller).offers, std::back_inserter(offers));
        for (const auto& offer : offers) {
            if (offer->row->teamId < 1000) continue; // the market's own traders
            const bool isSold = offer->row->state == static_cast<uint8_t>(ExchangeState::SOLD_OUT);
            // What was sold is already counted with the buyer, so the offer stands for the
            // seller's share alone, which is nine tenths: 500 crystals leave 450 to withdraw.
            if (isSold) crystals += offer->row->price * 9 / 10;
            // Unsold goods are in no inventory and count here. An offer with an item is taken for
            // one sword, whatever the item is, and one without for tusks.
            if (!isSold && offer->item) ++swords;
            if (!isSold && !offer->item) tusks += offer->row->count;
        }
    }
};

TEST_F(MarketTest, NobodyGainsByWhatTheClientNeverAsks) {
    const ExchangeParameters& rules = Data::LoadedTable<GameParameters>().exchange;
    // Prices just outside both limits, counts of zero and below, and one tusk more than the ten he
    // has. The last row asks for a fee that his 1,000,000 gold cannot cover.
    const std::pair<Exchange_Register, const char*> offers[] = {
        {sword(rules.minPrice - 1), "exchange.price"},
        {sword(rules.maxPrice + 1), "exchange.price"},
        {sword(-5), "exchange.price"},
        {tusks(0, 100), "exchange.notradable"},
        {tusks(-1, 100), "exchange.notradable"},
        {tusks(11, 100), "exchange.notradable"},
        {sword(50'001), "exchange.fee"},
    };
    for (const auto& [request, why] : offers) EXPECT_EQ(seller.refused(request), why) << request.price;
    EXPECT_EQ(buyer.refused(sword(100)), "exchange.notradable") << "it is not his";
    const auto item = seller.theirs().findItem(901);
    seller.theirs().inventory.equip(item, item->data()->slot);
    EXPECT_EQ(seller.refused(sword(100)), "exchange.notradable") << "he wears it";
    // The sword has to come off again, or the offer that follows would be refused as well.
    seller.theirs().inventory.takeOff(item);

    // Asked directly and not through offer, because this test needs an offer whose sale has not
    // begun yet.
    const uint64_t fresh = seller.ask(sword(500)).exchange->Id;
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(fresh)), "exchange.notonsale");
    Market::of(game.server).find(fresh)->row->saleStartTime -= 3600;
    EXPECT_EQ(seller.refused(about<Exchange_Buy>(fresh)), "exchange.notselfbuy");
    EXPECT_EQ(seller.refused(about<Exchange_Withdraw>(fresh)), "exchange.notsold");
    EXPECT_EQ(buyer.refused(about<Exchange_Cancel>(fresh)), "exchange.notthere");
    // One crystal more than the buyer's 1000. Nothing may be taken from him here, as the sums at
    // the end show.
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(offer(tusks(10, 1001)))), "exchange.nocrystals");

    // A reference to the live list, so that its size can be read again after the purchase.
    const auto& letters = mailboxes.of(seller.there()).mails;
    const std::size_t before = letters.size();
    buyer.ask(about<Exchange_Buy>(fresh));
    EXPECT_EQ(letters.size(), before + 1) << "the seller hears of it";
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(fresh)), "eWRAP_QUERY_RESULT_FAIL_EXCHANGE_SOLD_ITEM");
    // Once sold, the offer can no longer be taken back: the seller would have the sword again as
    // well as the crystals.
    EXPECT_EQ(seller.refused(about<Exchange_Cancel>(fresh)), "exchange.sold");
    EXPECT_EQ(buyer.refused(about<Exchange_Withdraw>(fresh)), "exchange.notthere");
    seller.ask(about<Exchange_Withdraw>(fresh));
    EXPECT_EQ(seller.refused(about<Exchange_Withdraw>(fresh)), "exchange.notthere");
    // The price was 500. The seller withdraws 500 * 9 / 10 = 450, and once only, since the second
    // attempt was refused; the buyer keeps 1000 - 500 = 500.
    EXPECT_EQ(seller.theirs().GetTotalCrystal(), 450);
    EXPECT_EQ(buyer.theirs().GetTotalCrystal(), 500);
}

// A pin, and that a costume is not shown.
TEST_F(MarketTest, WhatIsBoughtHasNoMarksOfItsSeller) {
    const auto item = seller.theirs().findItem(901);
    item->SetFixed(true);
    item->SetFlag(ItemFlag::HideCostume);
    buyer.ask(about<Exchange_Buy>(offer(sword(500))));
    // The sword has the same uid with its new owner, so it is the very item whose flags were set
    // above.
    const auto bought = buyer.theirs().findItem(901);
    ASSERT_TRUE(bought);
    EXPECT_FALSE(bought->isFixed() || bought->GetFlag(ItemFlag::HideCostume, true));
}

TEST_F(MarketTest, TellsThePriceOfAPieceAlsoOfCheapThings) {
    const auto price = [&] {
        Exchange_GetMarketPrice request;
        request.itemType = itemType("OgreTusk");
        return seller.ask(request).avgPrice;
    };
    EXPECT_EQ(price(), 0) << "none was sold";
    // Together with the fixture's ten he now has 100, enough for the 60 and the single one below.
    seller.theirs().inventory.addMaterial(typeOf("OgreTusk"), 90);
    buyer.ask(about<Exchange_Buy>(offer(tusks(60, 20))));
    // 20 crystals for 60 pieces are a third of a crystal each. Cut to a whole number that would be
    // 0, which is the answer for things never sold.
    EXPECT_EQ(price(), 1);
    skipDays(1);
    buyer.ask(about<Exchange_Buy>(offer(tusks(1, 100))));
    // Counted in full, 120 crystals for 61 pieces would give about 2. The expected sum lets the
    // older sale stand for only 10 pieces and 3 crystals; with 1 piece for 100 that is 103 / 11 =
    // 9.36, cut to 9.
    EXPECT_EQ(price(), 9) << "103 for 11";
}

// Whoever asks too much loses the fee, and whoever asks too little his thing.
TEST_F(MarketTest, TheUsualPriceIsThatOfPlainThingsInTheseWeeks) {
    // Books a sale in the market itself, without request, fee or buyer, and returns what the
    // market keeps on the prices of that type. All rows carry the tusk's type, even those with a
    // sword, so that plain and strengthened things meet in one record.
    const auto sell = [&](const std::shared_ptr<ItemSchema>& item, int32_t count, int32_t price) {
        Market& market = Market::of(game.server);
        const auto row = std::make_shared<ExchangeSchema>(0, seller.team->Id());
        row->itemType = typeOf("OgreTusk");
        row->count = count;
        row->price = price;
        market.add(row, item);
        // The row begins with id 0 and is looked up by the id that it has after add, so the two
        // calls cannot change places.
        market.sell(*market.find(row->Id));
        return market.salesOf(row->itemType);
    };
    const auto sword = makeItem("FineSword_B", 902), strong = makeItem("FineSword_B", 903);
    strong->strengthen = 10;
    sell(sword, 1, 40);
    // The strengthened sword went for 900, but the recorded sum has to stay at the 40 of the plain
    // one.
    EXPECT_EQ(sell(strong, 1, 900)->price, 40);

    for (int i = 0; i < 50; ++i) sell(nullptr, 10, 1000);
    for (int i = 0; i < 30; ++i) {
        skipDays(1);
        sell(nullptr, 10, 200);
    }
    const auto* const tusks = sell(nullptr, 10, 200);
    // Fifty sales at 100 a piece are followed by 31 at 20. An even average over all of them would
    // be 56,240 / 811, about 69, so staying below 40 needs the old sales to lose weight with time.
    EXPECT_LT(tusks->price / tusks->pieces, 40) << "they were worth 100 a month ago";
}

// They have the thousand again, and buy cheaply from all who believe that price.
TEST_F(MarketTest, TakesNoPriceFromTwoFriends) {
    buyer.ask(about<Exchange_Buy>(offer(tusks(10, 300))));
    TestPlayer friend_(game, "Friend", "Crusader", 5);
    friend_.theirs().team.gold = 1'000'000;
    // Enough for five offers of 99 pieces, which take 495.
    friend_.theirs().inventory.addMaterial(typeOf("OgreTusk"), 999);
    for (int i = 0; i < 5; ++i) {
        // The fixture's offer asks as the seller, so the friend's offers are registered and moved
        // back in time here.
        const uint64_t id = friend_.ask(tusks(99, 20)).exchange->Id;
        Market::of(game.server).find(id)->row->saleStartTime -= 3600;
        buyer.ask(about<Exchange_Buy>(id));
    }
    Exchange_GetMarketPrice request;
    request.itemType = itemType("OgreTusk");
    // Counted in full, 400 crystals for 505 pieces would be less than 1 each. The 15 is about 300
    // crystals over 20 pieces: the five sales between the friends weigh no more than some ten
    // pieces.
    EXPECT_EQ(seller.ask(request).avgPrice, 15);
}

TEST_F(MarketTest, FindsWhatIsWanted) {
    offer(tusks(2, 40));
    // 60 for four are 15 each, against 40 for two, which are 20 each. Sorting by price therefore
    // has to put the higher sum first.
    offer(tusks(4, 60)); // cheaper by the piece
    offer(sword(300));
    const auto find = [&](const std::function<void(Exchange_Search&)>& how) {
        Exchange_Search request;
        // The upper limits are opened wide, so that each case below narrows the search by its own
        // condition alone.
        request.strengthenMax = request.tierMax = 20;
        request.gradeMax = GradeType::U;
        how(request);
        const auto reply = buyer.ask(request);
        std::vector<int32_t> prices;
        for (const auto& each : reply.list) {
            // The market's own traders have offers as well, which would make the expected lists
            // depend on their stock.
            if (each->teamId == seller.team->Id()) prices.push_back(each->price);
        }
        return prices;
    };
    using testing::ElementsAre;
    EXPECT_THAT(find([](auto&) {}), ElementsAre(300, 60, 40)) << "the newest first";
    // Pages count from 0, and the three newest offers fit on that one. A negative page is answered
    // like the first.
    EXPECT_THAT(find([](auto& r) { r.page = 1; }), ElementsAre());
    EXPECT_THAT(find([](auto& r) { r.page = -1; }), ElementsAre(300, 60, 40));
    EXPECT_THAT(find([](auto& r) {
                    r.itemType = itemType("OgreTusk");
                    r.orderType = ExchangeOrderType::Price;
                }),
                ElementsAre(60, 40));
    EXPECT_THAT(find([](auto& r) { r.searchClass = 1; }), ElementsAre(300)) << "weapons";
    EXPECT_THAT(find([](auto& r) { r.gradeMin = GradeType::B; }), ElementsAre(300));
    // The sword is not for this class and falls out, while materials have no class and stay.
    EXPECT_THAT(find([](auto& r) { r.raceType = RaceType("DarkWizard"); }), ElementsAre(60, 40));
    EXPECT_THAT(find([](auto& r) { r.strengthenMin = 1; }), ElementsAre());
}

// With 20,000 offers one program could keep the server busy.
TEST_F(MarketTest, IsSearchedAsFastAsPlayersReadIt) {
    // No time passes between the searches, so all 31 fall into the same span: thirty are answered,
    // the next is refused.
    for (int i = 0; i < 30; ++i) ASSERT_EQ(buyer.refused(Exchange_Search()), "");
    EXPECT_EQ(buyer.refused(Exchange_Search()), "request.toooften");
}

TEST_F(MarketTest, WhatNobodyBuysComesBackAsItWas) {
    const auto item = seller.theirs().findItem(901);
    item->strengthen = 7;
    item->option1 = 3;
    item->SetFlag(ItemFlag::NoInherit);
    const uint64_t id = offer(sword(300));
    // An end at the present moment is already over, so the offer can no longer be bought, yet its
    // seller can still take it back.
    Market::of(game.server).find(id)->row->saleEndTime = TimeUtil::GetCurrentUSec();
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(id)), "exchange.notonsale");
    const auto back = seller.ask(about<Exchange_Cancel>(id)).item;
    ASSERT_TRUE(back);
    EXPECT_EQ(back->strengthen, 7);
    EXPECT_EQ(back->option1, 3);
    EXPECT_TRUE(back->noInherit());
    EXPECT_TRUE(seller.theirs().findItem(901));
}

// Operators may start the server with a wrong table, and mend it later.
TEST_F(MarketTest, KeepsWhatATableHasForgotten) {
    const uint64_t tusk = offer(tusks(3, 100)), sold = offer(tusks(2, 50));
    buyer.ask(about<Exchange_Buy>(sold));
    Mail_ReceiveReward open;
    // One letter with a single sword and one with two equal ones, so that both ways of enclosing
    // them meet the empty table.
    for (const int swords : {1, 2}) { // equal ones travel as a stack
        RewardInfo present;
        for (int i = 0; i < swords; ++i) present.items.edit().push_back(makeItem("FineSword_A"));
        const auto mail = Mailbox::write(seller.team->Id(), MailType::Gift);
        Mailbox::enclose(*mail, present);
        Mailbox::send(game.server, mail);
        open.mailUids.edit().push_back(mail->Id);
    }
    // Opens both letters with one request and gathers a result for each, in the order of the
    // reply.
    const auto opened = [&] {
        std::vector<ApplyRewardResult> results;
        for (const auto& each : seller.ask(open).results) results.push_back(each->result);
        return results;
    };
    // Puts another item table in place for the whole process. The holders are cleared after the
    // exchange, so that no lookup goes on with the table before.
    const auto use = [](std::unique_ptr<ITableBase> table) {
        Data::SetTable(typeid(ItemTable), std::move(table));
        ITableHolder::Clear();
    };
    // A new table without entries: from here on the server knows no item type at all, not even
    // those of its own traders' goods.
    use(Data::GetLoader<ItemTable>()->newTable());
    EXPECT_TRUE(buyer.ask(Exchange_Search()).list->empty());
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(tusk)), "eWRAP_QUERY_RESULT_FAIL_EXCHANGE_SOLD_ITEM");
    EXPECT_EQ(seller.refused(about<Exchange_Withdraw>(sold)), "exchange.notthere");
    EXPECT_EQ(opened(), std::vector(2, ApplyRewardResult::NotExist));
    // With the real table back, the same three requests have to succeed. They can only do so if
    // the refusals before have deleted neither offers nor letters.
    use(Data::GetLoader<ItemTable>()->loadFromRawFiles());
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(tusk)), "");
    EXPECT_EQ(seller.refused(about<Exchange_Withdraw>(sold)), "");
    EXPECT_EQ(opened(), std::vector(2, ApplyRewardResult::Success));
}

// Otherwise offers of players who have gone would fill the market one day. What is theirs waits for them.
TEST_F(MarketTest, WhatIsOverTakesNobodysPlace) {
    const auto isSellers = [&](const auto& each) { return each->row->teamId == seller.team->Id(); };
    const uint64_t unsold = offer(sword(300)), sold = offer(tusks(2, 100));
    buyer.ask(about<Exchange_Buy>(sold));
    skipDays(2);
    TestEngine::frames(2);
    // Two days on, both offers still stand in the market; after two more they must have left it,
    // though the seller's status goes on listing them.
    EXPECT_EQ(std::ranges::count_if(Market::of(game.server).offers, isSellers), 2);
    skipDays(2);
    TestEngine::frames(2);
    EXPECT_EQ(std::ranges::count_if(Market::of(game.server).offers, isSellers), 0);
    EXPECT_EQ(seller.ask(Exchange_MyStatus()).exchanges.size(), 2u);
    EXPECT_TRUE(
        mailboxes.of(game.server, seller.team->Id()).mails->back()->title->starts_with("<en>Not sold"));
    game.server.accounts.save();
    // The sword is neither in a bag nor in the market now, so it has to be found with the seller's
    // ended offers, and after a new start too.
    EXPECT_EQ(World(folder.path).swords, 1);

    EXPECT_EQ(buyer.refused(about<Exchange_Cancel>(unsold)), "exchange.notthere");
    seller.ask(about<Exchange_Cancel>(unsold));
    seller.ask(about<Exchange_Withdraw>(sold));
    EXPECT_TRUE(seller.theirs().findItem(901));
    // The two tusks went for 100, of which nine tenths are his. Both goods and money can be
    // fetched once, as the next two lines check.
    EXPECT_EQ(seller.theirs().GetTotalCrystal(), 90);
    EXPECT_EQ(seller.refused(about<Exchange_Cancel>(unsold)), "exchange.notthere");
    EXPECT_EQ(seller.refused(about<Exchange_Withdraw>(sold)), "exchange.notthere");
}

// Saving may fail for one seller alone, after another one whose offers go.
TEST_F(MarketTest, LosesNothingWhenTheDiskFails) {
    const LogCapture log;
    for (const uint64_t id : {seller.team->Id() - 1, buyer.team->Id()}) { // the first one is gone
        const auto pelt = std::make_shared<ExchangeSchema>(0, id);
        pelt->itemType = typeOf("WolfPelt");
        Market::of(game.server).add(pelt, nullptr);
    }
    const uint64_t unsold = offer(sword(300)), tusk = offer(tusks(3, 100));
    // Saved while the disk still works, so that what fails afterwards is the change and not the
    // first writing of these offers.
    game.server.accounts.save();
    {
        const BadDisk disk(game.server, seller.team->Id());
        EXPECT_THAT(buyer.refused(about<Exchange_Buy>(tusk)), testing::HasSubstr("overflow"));
        // The purchase was refused because it could not be saved, so the payment must have been
        // undone as well.
        EXPECT_EQ(buyer.theirs().GetTotalCrystal(), 1000);
        skipDays(1);
        TestEngine::frames(2);
        // This is the buyer's own pelt. The trouble with the seller's saving may neither lose nor
        // double it.
        EXPECT_EQ(buyer.ask(Exchange_MyStatus()).exchanges.size(), 1u);
        skipDays(4);
        TestEngine::frames(2);
    }
    // The disk works again from the closing brace on. A minute and two frames pass before the
    // seller asks for his goods.
    skipSeconds(60);
    TestEngine::frames(2);
    EXPECT_EQ(seller.refused(about<Exchange_Cancel>(unsold)), "");
    EXPECT_TRUE(seller.theirs().findItem(901));
    // The purchase of these tusks failed, so they still belong to the seller and count as unsold.
    EXPECT_EQ(seller.refused(about<Exchange_Cancel>(tusk)), "");
}

// A damaged page has taken it along, and left his characters.
TEST_F(MarketTest, WhoseAccountIsLostHoldsUpNobody) {
    const LogCapture log;
    const TestPlayer gone(game, "Gone", "Crusader", 5);
    const uint64_t lost = gone.team->Id();
    gone.there().setAccount(nullptr);
    const auto pelt = std::make_shared<ExchangeSchema>(0, lost);
    pelt->itemType = typeOf("WolfPelt");
    Market::of(game.server).add(pelt, nullptr);
    game.server.accounts.saveAndRest();
    // Deletes the account alone; the character's row stays and points to an account that no longer
    // exists.
    game.server.accounts.database().run(
        "DELETE FROM accounts WHERE id = (SELECT account FROM characters WHERE id = ?)", lost);
    ASSERT_FALSE(game.server.accounts.ownerOf(lost));
    const uint64_t unsold = offer(sword(300));
    skipDays(4);
    TestEngine::frames(2);
    // The offer without an owner must not stop the clearing: the seller's, made after it, has to
    // leave the market all the same.
    EXPECT_FALSE(Market::of(game.server).find(unsold));
}

// Who sells a hundred things a day has room for other letters.
TEST_F(MarketTest, OneLetterTellsOfAllSales) {
    for (int i = 0; i < 3; ++i) buyer.ask(about<Exchange_Buy>(offer(tusks(1, 100))));
    // The capital letter matters: a title with "Not sold" is not counted.
    const auto isOfSale = [](const auto& each) {
        return each->title.get().find("Sold") != std::string::npos;
    };
    EXPECT_EQ(std::ranges::count_if(mailboxes.of(game.server, seller.team->Id()).mails, isOfSale), 1);
}

TEST_F(MarketTest, ItsLettersNameTheTabAsPlayersReadIt) {
    // The sword stays unsold and the tusk is bought, so two letters of different kinds have to
    // name the tab.
    offer(sword(300));
    buyer.ask(about<Exchange_Buy>(offer(tusks(1, 100))));
    for (int i = 0; i < 2; ++i) { // a day's offers end, then they are cleared
        skipDays(2);
        TestEngine::frames(2);
    }
    const auto& mails = *mailboxes.of(game.server, seller.team->Id()).mails;
    for (const LanguageType language : {LanguageType::English, LanguageType::Korean}) {
        // The letters were written before the language is switched, so the same text has to
        // contain the tab's name in both languages.
        const TestTexts texts(language);
        const std::string tab = LocalStringMgr::getString("exchange", "sell");
        const auto namesTab = [&](const auto& each) { return each->msg->find(tab) != std::string::npos; };
        EXPECT_EQ(std::ranges::count_if(mails, namesTab), 2) << tab;
    }
}

// Somebody has started the server with the clock of another year, and again with the right one.
TEST_F(MarketTest, HasGoodsAfterAWrongYear) {
    const auto goOn = [](int64_t days) {
        skipDays(days);
        TestEngine::frames(2);
    };
    const auto isOnSale = [](const auto& offer) {
        return Trading::isOnSale(*offer->row, TimeUtil::GetCurrentUSec());
    };
    // A year ahead the traders' old offers are long over, so there must be new ones. Going back
    // then leaves times in the rows that lie 400 days in the future, and these must not keep the
    // market empty.
    goOn(400);
    ASSERT_TRUE(std::ranges::any_of(Market::of(game.server).offers, isOnSale));
    goOn(-400);
    EXPECT_TRUE(std::ranges::any_of(Market::of(game.server).offers, isOnSale));
    constexpr uint32_t twoWeeks = 14 * TimeUtil::Const_SecPerDay;
    // A time for bids set during the wrong year would be more than a year away after the return;
    // it has to come within two weeks.
    EXPECT_LE(castles.of(game.server).nextBids, TimeUtil::GetCurrentUSec() + twoWeeks)
        << "who has a castle lives on it";
}

TEST_F(MarketTest, ItsOwnTraderAsksNoMoreThanTheStore) {
    constexpr int64_t crystal = 100; // what it brings in gold, in the store
    for (const auto& offer : Market::of(game.server).offers) {
        for (const StoreData* const entry : Data::StoreTable()->GetAll()) {
            const StorePriceInfo& price = entry->priceInfo;
            // Compares only with entries that are sold for gold without a limit, since the others
            // are no price at which one can buy at will.
            if (entry->category != StoreCategory::Item || price.paymentType != RewardType::Gold ||
                entry->restrictType != StoreRestrictType::None ||
                static_cast<int32_t>(entry->itemType) != offer->row->itemType)
                continue;
            // Both prices by the piece, multiplied crosswise so that no division cuts them: 3
            // crystals for 10 pieces against 150 gold for 5 give 100 * 3 * 5 = 1500 and 150 * 10 =
            // 1500, which just passes. The 64-bit factors keep the products from overflowing.
            EXPECT_LE(crystal * offer->row->price * entry->count1, int64_t{price.price} * offer->row->count)
                << entry->id;
        }
    }
}

// Whoever has time finds such stones in boxes, and buys three a day.
TEST_F(MarketTest, ItsOwnTraderAsksForAGradeWhatItsStonesAreWorth) {
    constexpr float crystal = 100, plain = 25 * crystal; // in gold, as above; a weapon of grade C
    const auto stone = static_cast<float>(Data::StoreTable()->Get("GradeStone")->priceInfo.price);
    for (const auto& offer : Market::of(game.server).offers) {
        const ItemData& thing = *Data::GetItemData(offer->row->itemType);
        if (!thing.isEquip() || thing.grade <= GradeType::C) continue;
        const float chance = Data::ItemRegradeTable()->GetRate(thing.rank, thing.grade);
        // Dividing the stone's price by the chance gives what success costs on average. With
        // stones at 1000 gold and a chance of 0.25 that is 4000; with the 2500 for the plain
        // weapon, doubled, the trader may ask 13,000 gold or 130 crystals.
        EXPECT_LE(crystal * static_cast<float>(offer->row->price), 2 * (plain + stone / chance))
            << thing.strId.get();
    }
}

TEST_F(MarketTest, PlayersMaySellAsCheaplyAsItsOwnTrader) {
    // Requests below this price are refused, so a trader under it could not be matched by players.
    for (const auto& offer : Market::of(game.server).offers)
        EXPECT_GE(offer->row->price, Data::LoadedTable<GameParameters>().exchange.minPrice)
            << Data::GetItemData(offer->row->itemType)->strId.get();
}

TEST_F(MarketTest, ForgetsWhoWasDeleted) {
    // The id is initialised first, so the size already includes the new offer, and one less is
    // what the others come to.
    const uint64_t id = offer(sword(300)), others = Market::of(game.server).offers.size() - 1;
    DeleteTeam leave;
    leave.teamId = seller.team->Id();
    // Brings the character to the level from the parameters at which the server lets it be
    // deleted.
    seller.theirs().team.level = Data::LoadedTable<GameParameters>().chrDeletableLevel;
    seller.ask(leave);
    EXPECT_EQ(buyer.refused(about<Exchange_Buy>(id)), "eWRAP_QUERY_RESULT_FAIL_EXCHANGE_SOLD_ITEM");
    EXPECT_EQ(Market::of(game.server).offers.size(), others);
    EXPECT_EQ(seller.refused(Exchange_MyStatus()), "not_in_battlestate") << "nor does he play on";
}

// With 20,000 offers all players would wait for each trade.
TEST_F(MarketTest, ATradeWritesWhatItChanges) {
    // Measures how much the database's log grows by one offer. The frames before it let earlier
    // writing finish, those after it let the offer be written.
    const auto written = [&] {
        TestEngine::frames(2);
        const auto before = std::filesystem::file_size(folder.path / "accounts.db-wal");
        offer(tusks(1, 100));
        TestEngine::frames(2);
        return std::filesystem::file_size(folder.path / "accounts.db-wal") - before;
    };
    // The first round is not used, since it may contain writing that happens once.
    written();
    const auto first = written();
    Market& market = Market::of(game.server);
    for (int i = 0; i < 2000; ++i) {
        const auto pelt = std::make_shared<ExchangeSchema>(0, buyer.team->Id());
        pelt->itemType = typeOf("WolfPelt");
        market.add(pelt, nullptr);
    }
    // The 2000 new offers are written here, outside the measured span. If a trade wrote all offers
    // again, the next value would grow with their number.
    game.server.accounts.save();
    EXPECT_LT(written(), 2 * first);
}

// Earlier servers saved all offers in one row.
TEST_F(MarketTest, HasWhatStoodInOneRow) {
    struct OneRow {
        List<std::shared_ptr<Market::Offer>> offers;
        List<std::shared_ptr<Market::Sales>> sales;
        uint32_t tradersBack;
        void sync(ISynchronizer& s) {
            s.sync("offers", offers);
            s.sync("sales", sales);
            s.sync("tradersBack", tradersBack);
        }
    };
    const uint64_t first = offer(sword(300)), second = offer(tusks(4, 60));
    const Market& market = Market::of(game.server);
    // Filled from the running market, so that the expected offers and their order are known.
    OneRow old{market.offers, market.sales, market.tradersBack};
    Bytes row;
    Row::write(row, [&](ISynchronizer& s) { old.sync(s); });
    game.server.accounts.save();
    const TempFolder copy;
    std::filesystem::copy(folder.path, copy.path, std::filesystem::copy_options::recursive);
    {
        // The inner block closes this connection before a server opens the same file.
        Database database(copy.path / "accounts.db");
        // Takes away the rows kept under the newer names, so that the single one is all that a
        // server can read.
        database.run("DELETE FROM states WHERE subject GLOB 'market/*'");
        database.run("UPDATE states SET row = ? WHERE subject = 'market'", row);
        database.commit();
    }
    // The first start reads the single row, the second what the first one has left. Both must show
    // the same number of offers, with the two newest last and in order.
    for (int start = 0; start < 2; ++start) {
        GameServer next(0, copy.path);
        const auto& offers = *Market::of(next).offers;
        ASSERT_EQ(offers.size(), old.offers.size()) << start;
        EXPECT_EQ(offers[offers.size() - 2]->row->Id, first);
        EXPECT_EQ(offers.back()->row->Id, second);
    }
    {
        // An offer removed now must not return from the old row at the next start.
        GameServer next(0, copy.path);
        Market::of(next).remove(*Market::of(next).find(first));
    }
    GameServer next(0, copy.path);
    EXPECT_FALSE(Market::of(next).find(first));
    EXPECT_TRUE(Market::of(next).find(second));
}

TEST_F(MarketTest, NothingIsDoubledOrLostWhereverTheServerEnds) {
    game.server.accounts.save();
    uint64_t first = 0, second = 0;
    // The steps build on one another and share both ids by reference, so they have to run in this
    // order.
    const std::function<void()> steps[] = {
        [&] { first = offer(sword(500)); },
        [&] { second = offer(tusks(4, 100)); },
        [&] { buyer.ask(about<Exchange_Buy>(first)); },
        [&] { seller.ask(about<Exchange_Cancel>(second)); },
        [&] { seller.ask(about<Exchange_Withdraw>(first)); },
    };
    int number = 0;
    for (const auto& step : steps) {
        step();
        // Looks at the folder before and after saving, as if the server had ended at either
        // moment.
        for (const bool isSaved : {false, true}) {
            if (isSaved) game.server.accounts.save();
            const World world(folder.path);
            EXPECT_EQ(world.swords, 1) << number;
            EXPECT_EQ(world.tusks, 10) << number;
            const int64_t paid = world.crystals; // the market keeps a tenth of what was paid
            // Before the purchase there are the buyer's 1000. Afterwards he has 500 and the
            // seller's share is 450, whether withdrawn or still waiting, which makes 950; other
            // sums mean that crystals were doubled or lost.
            EXPECT_TRUE(paid == 1000 || paid == 950) << number << ": " << paid;
        }
        ++number;
    }
    EXPECT_TRUE(buyer.theirs().findItem(901));
    EXPECT_EQ(World(folder.path).crystals, 950);
}

} // namespace
} // namespace game
