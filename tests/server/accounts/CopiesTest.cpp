/*
 * Checks how a character, or the accounts as a whole, come back from an earlier copy of
 * accounts.db. A test typically plays in a TestGame, lets that game end, copies the file aside,
 * plays on so that the two files differ, and then either calls Copies::bringBack for one name or
 * leaves a restore.db for the next start. A new TestGame on the same folder then shows the
 * outcome, so the steps are joined by the files on the disk and not by objects in memory. Many
 * cases weigh what has changed hands since the copy: things, crystals and purchases must neither
 * be lost nor be there twice.
 */
#include "server/accounts/Copies.h"

#include <gmock/gmock.h>

#include "client/platform/PlatformUtil.h"
#include "core/generic/Exception.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/friends/Friends.h"
#include "messages/inventory/OpenBox.h"
#include "messages/inventory/Warehouse.h"
#include "messages/store/PlatformPurchases.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Database.h"
#include "server/running/Opening.h"
#include "server/subjects/SentThings.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::ThrowsMessage;

// Shared ground of the tests: one temporary folder with accounts.db, and helpers that open a game
// on it for just as long as they need it. bringBack refuses to work while a game runs there, so a
// test closes its own game, by a scope or by a helper, before it goes on.
class CopiesTest : public testing::Test {
protected:
    // Gives both players so much gold and so many letters.
    void play(int32_t gold, std::size_t letters) const {
        TestGame game(folder.path);
        for (const char* const name : {"Ann", "Bob"}) {
            // The first letter serves as the number the player logs in with, so Ann has 'A' and
            // Bob has 'B'. Tests that call play() must log in with the same letters to reach the
            // same accounts.
            const TestPlayer player(game, name, "Crusader", 1, *name);
            player.theirs().team.gold = gold;
            auto& mails = mailboxes.of(player.there()).mails.edit();
            // Emptied first, so that a second play() sets the number of letters instead of adding
            // to it: play(4711, 3) and then play(5, 1) leaves one letter, not four.
            mails.clear();
            while (mails.size() < letters)
                mails.push_back(Mailbox::write(player.team->Id(), MailType::EventReward));
        }
    }
    // copy_file throws if the target is there already, so a test that makes the same copy twice
    // has to remove the old one before.
    void copy(const std::string& to) const { fs::copy_file(folder.path / "accounts.db", folder.path / to); }
    // Looks the character up by name on the server without logging in, so it also works for a
    // character whose account is in doubt. ASSERT_TRUE leaves only this helper, and the calling
    // test goes on.
    void expect(GameServer& server, const char* name, int32_t gold, std::size_t letters) const {
        const auto team = server.accounts.character(Text(name));
        ASSERT_TRUE(team) << name;
        EXPECT_EQ(team->team.gold, gold) << name;
        EXPECT_EQ(mailboxes.of(server, team->Id()).mails->size(), letters) << name;
    }

    // Buys an entry for real money. Gives what the payment is known by.
    static NetMsg::BuyItemConfirm buy(TestPlayer& player, const char* entry) {
        // Goes through the whole purchase: the query yields a payload, the server is told that it
        // is paid, and the confirmation hands the goods over. The same confirmation can be sent
        // again later: it is refused with "purchase.received" if the accounts know that the goods
        // were handed over, and gives them once more if they do not.
        NetMsg::BuyItemQuery request;
        request.storeId = entry;
        NetMsg::BuyItemConfirm confirm;
        confirm.payload = player.ask(request).purchase->payload;
        EXPECT_TRUE(platformPurchases.of(player.there()).pay(*confirm.payload, entry));
        EXPECT_EQ(player.ask(confirm).result, BuyItemResultType::Ok);
        return confirm;
    }

    // Two who may use the market.
    template <class How>
    void trade(const How& how) const {
        // The game ends when how returns, so whatever how did is over before the test copies the
        // file or brings somebody back. Both players log in with the same numbers on each call, 1
        // for Ann and 2 for Bob, and so meet their earlier characters again.
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 12, 1), bob(game, "Bob", "Crusader", 12, 2);
        how(ann, bob);
    }
    static NetMsg::Exchange_Register fourOf(const char* material) {
        NetMsg::Exchange_Register offer;
        offer.itemType = itemType(material);
        offer.count = 4;
        // The seller does not get the whole price: of 100 crystals 90 reach him, which is where
        // the sums in the market tests come from.
        offer.price = 100;
        return offer;
    }
    static void sell(const TestPlayer& seller, TestPlayer& buyer, uint64_t offer) {
        // Makes the offer an hour older, so that the buyer need not wait for it. The offer must
        // still be on the market, because the result of find() is used without a check.
        Market::of(seller.server).find(offer)->row->saleStartTime -= 3600;
        NetMsg::Exchange_Buy deal;
        deal.exchangeUid = offer;
        // An empty text means that nothing was refused, so the purchase went through.
        EXPECT_EQ(buyer.refused(deal), "");
    }

    // Declared before the folder, so the engine is there first and goes last.
    TestEngine engine;
    const TempFolder folder;
};

// Ann comes back from the copy while Bob keeps what he has now; then Bob is deleted and comes
// back, too. The sums tell the two states apart: 4711 gold and 3 letters are from the copy, 5 gold
// and 1 letter are from later.
TEST_F(CopiesTest, BringBackOneCharacter) {
    play(4711, 3);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    play(5, 1);
    // Written in small letters on purpose: the name is found without regard to case.
    Copies::bringBack(folder.path, "ann", "2026-01-30");
    {
        TestGame game(folder.path);
        expect(game.server, "Ann", 4711, 3);
        expect(game.server, "Bob", 5, 1);
        const auto bob = game.server.accounts.character(Text("Bob"));
        // Deletes Bob while the game runs. The end of this scope closes the game, and only then
        // can he be brought back.
        game.server.accounts.remove(*game.server.accounts.ownerOf(bob->Id()), bob->Id());
        // The game still holds the accounts here, so bringBack has to refuse instead of changing
        // the file beneath it.
        EXPECT_THAT([&] { Copies::bringBack(folder.path, "Ann", "2026-01-30"); },
                    ThrowsMessage<Exception>(HasSubstr("End it first")));
    }
    Copies::bringBack(folder.path, "Bob", "2026-01-30");
    TestGame game(folder.path);
    expect(game.server, "Bob", 4711, 3);
    // Logs in with the number that play() gave him. A Bob who had come back into some other
    // account would not show his 4711 gold here.
    const TestPlayer player(game, "Bob", "Crusader", 1, 'B');
    EXPECT_EQ(player.team->team.gold, 4711) << "in his own account";
}

// The disk has damaged him, and the log says to bring him back.
TEST_F(CopiesTest, BringBackWhomNobodyCanRead) {
    play(4711, 3);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        Database accounts(folder.path / "accounts.db");
        // Takes away what the row could be found by, its account and its name, and leaves one byte
        // of its content. Bringing her back therefore cannot rely on the current row and has to
        // work from the copy.
        accounts.run("UPDATE characters SET account = 0, name = NULL, row = x'00' WHERE name = 'Ann'");
        accounts.commit();
    }
    {
        TestGame game(folder.path);
        // With the damaged row out of the way the name is free, and a new character on the same
        // account takes it. That is what blocks the first attempt to bring the old one back.
        const TestPlayer newcomer(game, "Ann", "Crusader", 1, 'A');
    }
    EXPECT_THAT([&] { Copies::bringBack(folder.path, "Ann", "2026-01-30"); },
                ThrowsMessage<Exception>(HasSubstr("has to take another name in the store")));
    {
        TestGame game(folder.path);
        TestPlayer newcomer(game, "Ann", "Crusader", 1, 'A');
        // Gold for the new name, which the newcomer buys in the store as the message of the
        // exception demands.
        newcomer.theirs().team.gold = 3000;
        newcomer.ask(buyOne("NewName", "Annie"));
    }
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    expect(game.server, "Ann", 4711, 3);
    // Number 'A' now leads to an account with both Annie and the old Ann. The gold shows that the
    // name picks the old one.
    EXPECT_EQ(TestPlayer(game, "Ann", "Crusader", 1, 'A').team->team.gold, 4711) << "with her own key";
}

// A new machine makes a new key, and nobody finds his account by that.
TEST_F(CopiesTest, LeadToTheAccountWhoseKeyIsLost) {
    play(4711, 0);
    // Logs in as a device would, by its id and a number, and gives the name of the first character
    // in the account that this leads to. Each call opens a game of its own, so it reads what
    // exchangeKeys has left on the disk.
    const auto firstOf = [&](uint64_t number) {
        TestGame game(folder.path);
        return *game.server.accounts.guest(PlatformUtil::deviceId(), number)->teams.at(0)->Name();
    };
    // The exchange undoes itself when it is done twice: after the first round 'A' leads to Bob,
    // after the second to Ann again.
    for (const char* const other : {"Bob", "Ann"}) {
        Copies::exchangeKeys(folder.path, "ann", "Bob");
        EXPECT_EQ(firstOf('A'), other);
    }
    EXPECT_EQ(firstOf('B'), "Bob");
    // A plain text in ThrowsMessage has to match the whole message, whereas HasSubstr accepts a
    // part of it.
    EXPECT_THAT([&] { Copies::exchangeKeys(folder.path, "Ann", "Nobody"); },
                ThrowsMessage<Exception>("Nobody is called Nobody"));
}

// Otherwise whoever deletes a character and asks for him back has his crystals twice.
TEST_F(CopiesTest, BringBackNoCrystalsThatHisAccountHas) {
    // Logs in to account 1 under the given name, which creates the character if there is none yet,
    // and selects it explicitly because the account may hold two.
    const auto crystalsOf = [&](const char* name) {
        TestGame game(folder.path);
        TestPlayer player(game, name, "Crusader", 12, 1);
        player.select(game.server.accounts.character(Text(name))->Id());
        return player.theirs().GetTotalCrystal();
    };
    {
        TestGame game(folder.path);
        const TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        // Crystals of a platform belong to the account and not to the character. That is why a new
        // Heir on the same account sees these 330 as well.
        ann.theirs().addCrystal({Platform::Android, {}, 330});
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    EXPECT_EQ(crystalsOf("Heir"), 330);
    // The copy has 330 crystals and so has the account now. Adding them up would give 660; both
    // characters must still see 330.
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    EXPECT_EQ(crystalsOf("Ann"), 330);
    EXPECT_EQ(crystalsOf("Heir"), 330);
}

// They have paid for its gifts, and nobody sends it again.
TEST_F(CopiesTest, LeaveWhatOthersHaveSentSince) {
    play(5, 0);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        TestGame game(folder.path);
        const uint64_t ann = game.server.accounts.character(Text("Ann"))->Id();
        // Two kinds that come from other players and two that do not. Bringing Ann back keeps Gift
        // and OpenSendMailBox and drops EventReward and OperationTool, as the copy does not have
        // those.
        for (const MailType type :
             {MailType::Gift, MailType::EventReward, MailType::OpenSendMailBox, MailType::OperationTool})
            Mailbox::send(game.server, Mailbox::write(ann, type));
    }
    // Done twice, because the second run finds the letters that the first one kept and must not
    // double them.
    for (int i = 0; i < 2; ++i) Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    std::vector<MailType> types;
    for (const auto& mail :
         mailboxes.of(game.server, game.server.accounts.character(Text("Ann"))->Id()).mails)
        types.push_back(MailType{mail->type});
    // ElementsAre also checks order and number, so a lost, doubled or moved letter fails here. The
    // copy had no letters of its own, since play(5, 0) left none.
    EXPECT_THAT(types, testing::ElementsAre(MailType::Gift, MailType::OpenSendMailBox));
}

// Both sides have an entry.
TEST_F(CopiesTest, LeaveHimTheFriendsWhoHaveHim) {
    play(5, 0);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    const auto areFriends = [](GameServer& server, const char* one, const char* other) {
        const auto idOf = [&](const char* name) { return server.accounts.character(Text(name))->Id(); };
        // Looks only into the list of the first one. A friendship is whole only if the question
        // holds both ways round, which is why the end of the test asks twice.
        return friends.of(server, idOf(one)).has(idOf(other));
    };
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A'), bob(game, "Bob", "Crusader", 1, 'B');
        NetMsg::FriendListAddRequest wish;
        wish.friendId = bob.team->Id();
        NetMsgExtension::Request(wish, ann.client);
        wish.friendId = ann.team->Id();
        // Gives the first wish time to arrive before Bob answers with his own. Friends they become
        // only through both wishes.
        TestEngine::frames(9);
        NetMsgExtension::Request(wish, bob.client);
        // The requests are sent without waiting for an answer, so the test waits until the
        // friendship is there before it closes the game.
        ASSERT_TRUE(TestPlayer::soon([&] { return areFriends(game.server, "Ann", "Bob"); }));
    }
    // The Ann of the copy has no friends, but Bob's list still names her. Her own entry has to be
    // kept from the current accounts, or the two lists would contradict each other.
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    const TestGame game(folder.path);
    EXPECT_TRUE(areFriends(game.server, "Bob", "Ann"));
    EXPECT_TRUE(areFriends(game.server, "Ann", "Bob"));
}

// What it was spent for is gone, too: the operators see what to send him.
TEST_F(CopiesTest, TellWhatStaysSpent) {
    trade([](TestPlayer& ann, TestPlayer&) { ann.theirs().addCrystal({Platform::Android, {}, 330}); });
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    trade([](TestPlayer& ann, TestPlayer&) {
        EXPECT_EQ(ann.ask(buyOne("CompanionKit")).result, BuyItemResultType::Ok);
    });
    // Has to exist before bringBack is called, as the warning is written during that call.
    const LogCapture log(Logger::levelWarning);
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    // The crystals belong to the account and are not brought back: 330 on the day of the copy, 310
    // after the kit for 20, so the log tells of 20 less.
    EXPECT_THAT(log.lines(), testing::Contains(HasSubstr("Ann has 20 Crystal less than on that day")));
}

// The player has offered one of his swords since the copy was made, and taken the other one back from the
// market.
TEST_F(CopiesTest, BringBackWhatHeOffersOnTheMarket) {
    constexpr uint64_t first = 901, second = 902;
    const auto offer = [](const TestPlayer& player, uint64_t id) {
        auto& bag = player.theirs().inventory;
        // The item is held before it leaves the bag, so that it lives on until the market has it.
        const auto item = bag.findItem(id);
        bag.removeItem(id);
        Market::of(player.server).add(std::make_shared<ExchangeSchema>(0, player.team->Id()), item);
    };
    {
        TestGame game(folder.path);
        const TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        // The copy will show the first sword in the bag and the second on the market. Afterwards
        // the first is on the market and the second is nowhere.
        for (const uint64_t id : {first, second}) ann.theirs().inventory.addItem(makeItem("FineSword_A", id));
        offer(ann, second);
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        TestGame game(folder.path);
        const TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        auto& offers = Market::of(game.server).offers.edit();
        // Takes her offers off the market without putting the sword into her bag. The second sword
        // can therefore come only from the copy.
        std::erase_if(offers, [&](const auto& each) { return each->row->teamId == ann.team->Id(); });
        offer(ann, first);
    }
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    const TestPlayer ann(game, "Ann", "Crusader", 12, 1);
    EXPECT_TRUE(ann.theirs().inventory.findItem(first));
    std::vector<uint64_t> offered;
    for (const auto& each : *Market::of(game.server).offers) {
        if (each->row->teamId == ann.team->Id()) offered.push_back(each->item->Id);
    }
    // Her current offer of the first sword has to go, because that sword is back in her bag;
    // otherwise she would have it twice. The second is offered again, once.
    EXPECT_THAT(offered, testing::ElementsAre(second));
}

// When the copy was made, the player had one of the swords and his pelts on the market, the second sword and
// all tusks in his bag, and the third sword in his storage. He has taken the pelts back since, and offered
// them anew.
TEST_F(CopiesTest, BringBackNothingThatHeHasSoldSince) {
    // Three swords in three places, so that a sale since then has to be noticed wherever the copy
    // has the thing: on the market, in the bag or in the storage. Tusks and pelts do the same for
    // things that are only counted.
    constexpr uint64_t first = 901, second = 902, third = 903;
    NetMsg::Exchange_Register sword, tusks, pelts;
    sword.price = 100;
    NetMsg::Exchange_Cancel back;
    uint64_t offered = 0;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        ann.theirs().team.gold = 100'000;
        for (const uint64_t id : {first, second}) ann.theirs().inventory.addItem(makeItem("FineSword_A", id));
        ann.theirs().warehouse.addItem(makeItem("FineSword_A", third));
        tusks = fourOf("OgreTusk");
        pelts = fourOf("WolfPelt");
        ann.theirs().inventory.addMaterial(itemNumber("OgreTusk"), 10);
        ann.theirs().inventory.addMaterial(itemNumber("WolfPelt"), 4);
        back.exchangeUid = ann.ask(pelts).exchange->Id;
        sword.itemUid = first;
        offered = ann.ask(sword).exchange->Id;
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 12, 1), bob(game, "Bob", "Crusader", 12, 2);
        // Enough for five purchases at 100 each.
        bob.theirs().addCrystal({Platform::Character, {}, 1000});
        sell(ann, bob, offered);
        // Moves the third sword from the storage to the bag, from where it is sold. The copy still
        // has it in the storage, so it must be recognised by its id and not by its place.
        ann.theirs().warehouse.removeItem(third);
        ann.theirs().inventory.addItem(makeItem("FineSword_A", third));
        for (const uint64_t id : {second, third}) {
            sword.itemUid = id;
            sell(ann, bob, ann.ask(sword).exchange->Id);
        }
        sell(ann, bob, ann.ask(tusks).exchange->Id);
        // Takes the pelts back from the offer that the copy knows and offers them under a new id.
        // The old offer must not return, although it was never sold itself.
        ann.ask(back);
        sell(ann, bob, ann.ask(pelts).exchange->Id);
        NetMsg::Exchange_Withdraw money;
        money.exchangeUid = offered;
        // The price of one sale is fetched before she is brought back, the other four still wait.
        // Both kinds have to survive.
        ann.ask(money);
    }
    // The second run must not take the sold things away again: the tusks would go from 10 to 6 and
    // then to 2.
    for (int i = 0; i < 2; ++i) Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 12, 1);
    EXPECT_FALSE(ann.theirs().inventory.findItem(second));
    EXPECT_FALSE(ann.theirs().findWarehouseItem(third));
    EXPECT_EQ(ann.theirs().inventory.countMaterial(itemNumber("OgreTusk")), 6);
    EXPECT_EQ(ann.theirs().inventory.countMaterial(itemNumber("WolfPelt")), 0);
    // Fetches whatever still waits for her on the market, so that the sum below covers fetched and
    // waiting prices alike.
    for (const auto& each : ann.ask(NetMsg::Exchange_MyStatus()).exchanges) {
        NetMsg::Exchange_Withdraw money;
        money.exchangeUid = each->Id;
        EXPECT_EQ(ann.refused(money), "");
    }
    // Three swords, the tusks and the pelts are five sales, each with 90 left of a price of 100.
    EXPECT_EQ(ann.theirs().GetTotalCrystal(), 5 * 90);
}

// Otherwise he has his crystals twice: again, and with a friend who has sold him anything for them. He has
// also paid with what he has earned on the market since, and sold one of the swords again.
TEST_F(CopiesTest, BringBackNoCrystalsThatHeHasPaidOthersSince) {
    // Ann keeps the one sword she buys and sells the other again. Only the kept one may wait for
    // her after she is brought back.
    constexpr uint64_t kept = 901, soldAgain = 902;
    NetMsg::Exchange_Register tusks, pelts, sword;
    sword.price = 30;
    std::vector<uint64_t> bought;
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        for (const TestPlayer* const each : {&ann, &bob}) {
            each->theirs().team.gold = 100'000;
            each->theirs().team.characterCrystal = each == &ann ? 100 : 200;
        }
        ann.theirs().inventory.addMaterial(itemNumber("OgreTusk"), 4);
        bob.theirs().inventory.addMaterial(itemNumber("WolfPelt"), 4);
        for (const uint64_t id : {kept, soldAgain})
            bob.theirs().inventory.addItem(makeItem("FineSword_A", id));
        tusks = fourOf("OgreTusk");
        pelts = fourOf("WolfPelt");
    });
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        NetMsg::Exchange_Withdraw money;
        money.exchangeUid = ann.ask(tusks).exchange->Id;
        sell(ann, bob, money.exchangeUid);
        ann.ask(money);
        bought.push_back(bob.ask(pelts).exchange->Id);
        for (const uint64_t id : {kept, soldAgain}) {
            // The message keeps the id of its last round, soldAgain, and offers that sword again
            // further down.
            sword.itemUid = id;
            bought.push_back(bob.ask(sword).exchange->Id);
        }
        for (const uint64_t id : bought) sell(bob, ann, id);
        // She had 100 and got 90 for the tusks. The pelts for 100 and two swords for 30 each cost
        // 160, so 30 are left.
        EXPECT_EQ(ann.theirs().GetTotalCrystal(), 100 + 90 - 160);
        // Makes her purchases two hours older before she offers one of the swords anew.
        for (const auto& each : boughtThings.of(ann.there()).all) each->row->saleEndTime -= 7200;
        sell(ann, bob, ann.ask(sword).exchange->Id);
    });
    for (int i = 0; i < 2; ++i) Copies::bringBack(folder.path, "Ann", "2026-01-30");
    trade([&](TestPlayer& ann, TestPlayer&) {
        // The copy has 100 crystals, but she has paid 160 to Bob since. The 100 are used up, and
        // the missing 60 are taken from the price of the tusks that waits for her.
        EXPECT_EQ(ann.theirs().GetTotalCrystal(), 0);
        for (const uint64_t id : bought) {
            NetMsg::Exchange_Cancel fetch;
            fetch.exchangeUid = id;
            // The things she has paid for can be fetched, except the last one in the list: that is
            // soldAgain, which Bob has now.
            EXPECT_EQ(ann.refused(fetch), id == bought.back() ? "exchange.notthere" : "");
        }
        EXPECT_TRUE(ann.theirs().inventory.findItem(kept));
        EXPECT_EQ(ann.theirs().inventory.countMaterial(itemNumber("WolfPelt")), 4);
        for (const auto& each : ann.ask(NetMsg::Exchange_MyStatus()).exchanges) {
            NetMsg::Exchange_Withdraw money;
            money.exchangeUid = each->Id;
            EXPECT_EQ(ann.refused(money), "");
        }
        // Of the tusks' price of 100, 60 have gone to Bob, and 40 less a tenth are 36. The sword
        // sold again for 30 brings 27.
        EXPECT_EQ(ann.theirs().GetTotalCrystal(), 36 + 27) << "40 are left of the tusks' price";
    });
}

// It waited for him on the market when the copy was made.
TEST_F(CopiesTest, BringBackNoPriceThatHeHasPaidOthersSince) {
    NetMsg::Exchange_Withdraw money;
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        for (const TestPlayer* const each : {&ann, &bob}) {
            each->theirs().team.gold = 100'000;
            each->theirs().team.characterCrystal = each == &bob ? 100 : 0;
            each->theirs().inventory.addMaterial(itemNumber("OgreTusk"), 4);
        }
        // Kept outside the two games, because the same sale is asked for its price before and
        // after she is brought back.
        money.exchangeUid = ann.ask(fourOf("OgreTusk")).exchange->Id;
        sell(ann, bob, money.exchangeUid);
    });
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        ann.ask(money);
        auto tusks = fourOf("OgreTusk");
        // Exactly what she gets for her own tusks, so she has spent the whole price by the end.
        tusks.price = 90;
        sell(bob, ann, bob.ask(tusks).exchange->Id);
    });
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    trade([&](TestPlayer& ann, TestPlayer&) {
        ann.ask(money);
        // The copy has the price of 100 still waiting. She has paid 90 of it to Bob, so 10 are
        // left, and a tenth less makes 9. Without this she would get the full 90 a second time.
        EXPECT_EQ(ann.theirs().GetTotalCrystal(), 9);
    });
}

// Nobody had bought it when the copy was made, and its time on the market was over.
TEST_F(CopiesTest, BringBackNothingThatHeHasTakenBackAndSoldSince) {
    NetMsg::Exchange_Cancel back;
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        ann.theirs().team.gold = 100'000;
        ann.theirs().inventory.addMaterial(itemNumber("OgreTusk"), 4);
        bob.theirs().team.characterCrystal = 100;
        back.exchangeUid = ann.ask(fourOf("OgreTusk")).exchange->Id;
        Market& market = Market::of(ann.server);
        // Hands over a pointer of its own, so that the offer stays alive whatever end() does to
        // the list it comes from.
        market.end(ann.server, std::shared_ptr(market.offers->back()));
    });
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    trade([&](TestPlayer& ann, TestPlayer& bob) {
        // Fetches the unsold tusks, which the copy still has waiting for her, and then sells the
        // same four to Bob under a new offer.
        ann.ask(back);
        sell(ann, bob, ann.ask(fourOf("OgreTusk")).exchange->Id);
    });
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    // The old offer must be gone, or she could fetch four tusks that Bob already has.
    trade([&](TestPlayer& ann, TestPlayer&) { EXPECT_EQ(ann.refused(back), "exchange.notthere"); });
}

// Presents bought since the copy have reached Bob, so their price stays paid. The one bought
// before the copy is already missing from the sums there and must not be taken off again.
TEST_F(CopiesTest, BringBackNothingThatHeHasPaidForPresentsSince) {
    const auto give = [&](const char* entry) {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 12, 1);
        const TestPlayer bob(game, "Bob", "Crusader", 12, 2);
        auto present = buyOne(entry);
        present.targetId = bob.team->Id();
        // Fills her purse up before each present, so that a later one does not fail for want of
        // money. This money comes after the copy and has no part in the result.
        ann.theirs().team.gold = std::max<int64_t>(ann.theirs().team.gold, 1000);
        ann.theirs().team.characterCrystal = std::max<int64_t>(ann.theirs().team.characterCrystal, 100);
        EXPECT_EQ(ann.ask(present).result, BuyItemResultType::Ok);
    };
    give("GiftPotions");
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    for (const char* const entry : {"GiftCookies", "GiftWings"}) give(entry);
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    const auto ann = game.server.accounts.character(Text("Ann"));
    // The copy has 600 gold and 100 crystals. The two later presents have cost 220 gold and 60
    // crystals together, which leaves 380 and 40.
    EXPECT_EQ(ann->team.gold, 600 - 220);
    EXPECT_EQ(ann->team.characterCrystal, 100 - 60);
}

// Otherwise a player has his equipment twice whenever he asks for it, or deletes the character before.
TEST_F(CopiesTest, BringBackNothingThatHisHeirHas) {
    fs::create_directories(folder.path / "backups");
    for (const bool isDeleted : {false, true}) {
        // Both rounds use the same folder, and the Heir still has the sword of the first one. A
        // second id keeps the rounds apart.
        const uint64_t sword = isDeleted ? 902 : 901;
        {
            TestGame game(folder.path);
            for (const char* const name : {"Ann", "Heir"})
                const TestPlayer player(game, name, "Crusader", 30, 1);
            const auto ann = game.server.accounts.character(Text("Ann"));
            ann->warehouse.addItem(makeItem("FineSword_A", sword));
            ann->inventory.addMaterial(itemNumber("WrappingPaper"), 1);
        }
        // Makes room for the copy of this round. In the first round there is nothing to remove,
        // which is no error.
        fs::remove(folder.path / "backups/2026-01-30.db");
        copy("backups/2026-01-30.db");
        {
            TestGame game(folder.path);
            TestPlayer ann(game, "Ann", "Crusader", 30, 1);
            NetMsg::WarehouseSendItem parcel;
            parcel.charNid = game.server.accounts.character(Text("Heir"))->Id();
            parcel.itemId = sword;
            ann.ask(parcel);
            // Writes the sending to the disk while Ann still exists, so that it is known even
            // after she is deleted.
            game.server.accounts.save();
            if (isDeleted) game.server.accounts.remove(*game.server.accounts.find(1), ann.team->Id());
        }
        Copies::bringBack(folder.path, "Ann", "2026-01-30");
        TestGame game(folder.path);
        const auto has = [&](const char* name) {
            return game.server.accounts.character(Text(name))->findWarehouseItem(sword) != nullptr;
        };
        EXPECT_FALSE(has("Ann")) << isDeleted;
        EXPECT_TRUE(has("Heir")) << isDeleted;
    }
}

// The heir has it no longer.
TEST_F(CopiesTest, LeaveWhatHisHeirHasSentSince) {
    constexpr uint64_t stored = 901, offered = 902;
    {
        TestGame game(folder.path);
        for (const char* const name : {"Ann", "Heir"}) const TestPlayer player(game, name, "Crusader", 30, 1);
        const auto heir = game.server.accounts.character(Text("Heir"));
        // Both swords belong to the Heir when the copy is made, so the Ann of the copy knows
        // nothing of them.
        for (const uint64_t id : {stored, offered}) heir->warehouse.addItem(makeItem("FineSword_A", id));
        heir->inventory.addMaterial(itemNumber("WrappingPaper"), 2);
        heir->team.level = 30;
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        TestGame game(folder.path);
        const auto ann = game.server.accounts.character(Text("Ann"));
        TestPlayer heir(game, "Heir", "Crusader", 30, 1);
        for (const uint64_t id : {stored, offered}) {
            NetMsg::WarehouseSendItem parcel;
            parcel.charNid = ann->Id();
            parcel.itemId = id;
            heir.ask(parcel);
        }
        // Ann puts one of the two on the market. Her offers since the copy are undone, but this
        // sword was never hers in the copy, so without special care it would vanish with the
        // offer.
        const auto item = ann->findWarehouseItem(offered);
        ann->warehouse.removeItem(offered);
        Market::of(game.server).add(std::make_shared<ExchangeSchema>(0, ann->Id()), item);
    }
    for (int i = 0; i < 2; ++i) {
        const SampleData tables;
        Copies::bringBack(folder.path, "Ann", "2026-01-30");
    }
    TestGame game(folder.path);
    const auto ann = game.server.accounts.character(Text("Ann"));
    // The sword from the offer is in the storage now, next to the other one. The exact number
    // shows that the second run has added nothing.
    EXPECT_EQ(ann->warehouse.items.size(), 2u);
    for (const uint64_t id : {stored, offered}) EXPECT_TRUE(ann->findWarehouseItem(id)) << id;
}

// Parcels have no ids, only a number per kind, so what was sent since has to be told from a
// difference of counts.
TEST_F(CopiesTest, BringBackNoParcelThatHisHeirHas) {
    {
        TestGame game(folder.path);
        for (const char* const name : {"Ann", "Heir"}) const TestPlayer player(game, name, "Crusader", 30, 1);
        const auto ann = game.server.accounts.character(Text("Ann"));
        ann->inventory.addMaterial(itemNumber("Parcel"), 3);
        // She has sent five before the copy is made. Only the increase since then may count: it
        // goes from 5 to 6, so one parcel is taken from the 3 and 2 remain. Taking off the whole
        // count would leave her none.
        sentParcels.of(game.server, ann->Id()).counts[itemNumber("Parcel")] = 5;
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 30, 1);
        NetMsg::OpenSendMailBox sending;
        sending.itemType = itemType("Parcel");
        sending.receiverId = game.server.accounts.character(Text("Heir"))->Id();
        ann.ask(sending);
    }
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    const auto ann = game.server.accounts.character(Text("Ann"));
    EXPECT_EQ(ann->inventory.countMaterial(itemNumber("Parcel")), 2);
}

// When the copy was made, the thing was on the market, or it was back from there and waited for its owner.
TEST_F(CopiesTest, BringBackNoOfferOfWhatHisHeirHas) {
    constexpr uint64_t sword = 901;
    fs::create_directories(folder.path / "backups");
    for (const bool isOver : {false, true}) {
        {
            TestGame game(folder.path);
            for (const char* const name : {"Ann", "Heir"})
                const TestPlayer player(game, name, "Crusader", 30, 1);
            const uint64_t ann = game.server.accounts.character(Text("Ann"))->Id();
            const auto offer = std::make_shared<Market::Offer>();
            offer->row = std::make_shared<ExchangeSchema>(0, ann);
            offer->item = makeItem("FineSword_A", sword);
            // Puts the same offer into one of two places: among those that are over and wait for
            // their owner, or on the market.
            isOver ? offersOver.of(game.server, ann).offers.edit().push_back(offer)
                   : Market::of(game.server).add(offer->row, offer->item);
            // This copy is made by the running game, so the offer must be saved first. The get()
            // waits until the copy is complete before the offer is taken away again below.
            game.server.accounts.save();
            fs::remove(folder.path / "backups/2026-01-30.db");
            game.server.accounts.database().copyTo(folder.path / "backups/2026-01-30.db").get();
            Market::of(game.server).forget(ann);
            offersOver.of(game.server, ann).offers = {};
            // The Heir gets no sword here. The note that Ann has sent it is enough to keep the
            // offer in the copy from coming back.
            sentThings.of(game.server, ann).add(sword);
        }
        Copies::bringBack(folder.path, "Ann", "2026-01-30");
        TestGame game(folder.path);
        const uint64_t ann = game.server.accounts.character(Text("Ann"))->Id();
        EXPECT_TRUE(offersOver.of(game.server, ann).offers->empty()) << isOver;
        for (const auto& offer : Market::of(game.server).offers) EXPECT_NE(offer->row->teamId, ann) << isOver;
    }
}

// The heir has sold the thing to him.
TEST_F(CopiesTest, BringBackWhatHeHadAgainByThen) {
    constexpr uint64_t sword = 901;
    {
        TestGame game(folder.path);
        for (const char* const name : {"Ann", "Heir"}) const TestPlayer player(game, name, "Crusader", 30, 1);
        const uint64_t heir = game.server.accounts.character(Text("Heir"))->Id();
        TestPlayer ann(game, "Ann", "Crusader", 30, 1);
        // Just enough for the price of 100 at which she buys the sword back.
        ann.theirs().addCrystal({Platform::Character, {}, 100});
        ann.theirs().warehouse.addItem(makeItem("FineSword_A", sword));
        ann.theirs().inventory.addMaterial(itemNumber("WrappingPaper"), 1);
        NetMsg::WarehouseSendItem parcel;
        parcel.charNid = heir;
        parcel.itemId = sword;
        ann.ask(parcel);
        const auto item = game.server.accounts.character(heir)->findWarehouseItem(sword);
        game.server.accounts.character(heir)->warehouse.removeItem(sword);
        const auto row = std::make_shared<ExchangeSchema>(0, heir);
        row->price = 100;
        Market::of(game.server).add(row, item);
        // The row is shared with the offer on the market, so a change made after add() still
        // counts there.
        row->saleStartTime -= 3600;
        NetMsg::Exchange_Buy buy;
        buy.exchangeUid = row->Id;
        ann.ask(buy);
    }
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    // Nothing has happened since the copy was made. She did send the sword once, but before that
    // day, and had it again by then; a check that only asks whether she ever sent it would take it
    // from her.
    Copies::bringBack(folder.path, "Ann", "2026-01-30");
    TestGame game(folder.path);
    EXPECT_TRUE(game.server.accounts.character(Text("Ann"))->findItem(sword));
}

// What she has bought for real money since the copy must be obtainable again if it went with the
// character, and must not be if the account still has it.
TEST_F(CopiesTest, BringBackWhatHeHasPaidForSince) {
    play(1, 1);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    std::vector<Text> paid;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
        for (const char* const entry : {"StarterPack", "Crystals60", "AdventurerPack"})
            paid.push_back(buy(ann, entry).payload);
        auto& purchases = platformPurchases.of(ann.there()); // he had his money back, and has paid again
        PurchaseInfoSchema& first = *purchases.find(*paid[2]);
        // Taken before the first purchase is marked, so the second is an unmarked one. It names
        // the payload of the first as the one it replaces.
        PurchaseInfoSchema second = first;
        first.voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_REPURCHASE);
        second.voidedPayload = paid[2];
        paid.push_back(purchases.begin(second)->payload);
    }
    {
        const SampleData data;
        Copies::bringBack(folder.path, "Ann", "2026-01-30");
    }
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
    const auto& purchases = platformPurchases.of(ann.there());
    // The pack was lost with the later character, so it can be confirmed anew. The crystals are
    // still in the account, so their purchase stays confirmed and the sum below is 60, not 120.
    EXPECT_EQ(purchases.find(*paid[0])->GetState(), PurchaseState::ReadyForConfirm);
    EXPECT_EQ(purchases.find(*paid[1])->GetState(), PurchaseState::Confirmed);
    // Both purchases stand for the same pack, paid again after the money went back. Only one of
    // the two may be ready, or she would get it twice.
    EXPECT_EQ(purchases.find(*paid[2])->GetState(), PurchaseState::ReadyForConfirm);
    EXPECT_EQ(purchases.find(*paid[3])->GetState(), PurchaseState::Confirmed);
    EXPECT_EQ(ann.theirs().GetTotalCrystal(), 60);
}

// Here the accounts as a whole give way to an older copy. A purchase that the copy knows stays
// received, and one made later can be confirmed again.
TEST_F(CopiesTest, TakeNobodyWhatHeHasPaidForSince) {
    NetMsg::BuyItemConfirm early, late;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
        early = buy(ann, "StarterPack");
    }
    copy("early.db");
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
        late = buy(ann, "Crystals60");
        // The older copy has no such character. The purchase must still be found for the account,
        // and Ann can receive it.
        platformPurchases.of(ann.there()).find(*late.payload)->teamId = 5; // a character of the last days
    }
    // A file of this name is what the next start puts in the place of accounts.db.
    fs::rename(folder.path / "early.db", folder.path / "restore.db");
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
    const int64_t before = ann.theirs().GetTotalCrystal();
    EXPECT_EQ(ann.refused(early), "purchase.received");
    EXPECT_EQ(ann.ask(late).result, BuyItemResultType::Ok);
    EXPECT_EQ(ann.theirs().GetTotalCrystal(), before + 60);
}

// He has had a new machine since the copy was made.
TEST_F(CopiesTest, TakeNobodyWhatHeHasPaidForWithAnotherKey) {
    play(1, 1);
    copy("early.db");
    Copies::exchangeKeys(folder.path, "Ann", "Bob");
    NetMsg::BuyItemConfirm bought;
    {
        TestGame game(folder.path);
        // After the exchange 'B' leads to Ann's account, while the copy still has her under 'A'.
        // The purchase must follow the account and not the key.
        TestPlayer ann(game, "Ann", "Crusader", 1, 'B');
        bought = buy(ann, "Crystals60");
    }
    fs::rename(folder.path / "early.db", folder.path / "restore.db");
    {
        TestGame game(folder.path);
        // Lets the copy take its place before the keys are exchanged again. Otherwise the exchange
        // would change the accounts that are about to be replaced, and would be lost with them.
        openAtOnce(game.server);
    }
    Copies::exchangeKeys(folder.path, "Ann", "Bob");
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 1, 'B');
    EXPECT_EQ(ann.ask(bought).result, BuyItemResultType::Ok);
}

// Damaged accounts are mostly why a copy takes their place.
TEST_F(CopiesTest, TakeNobodyWhatDamagedAccountsKnowThatHeHasPaidFor) {
    play(1, 1);
    copy("early.db");
    NetMsg::BuyItemConfirm bought;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A'), bob(game, "Bob", "Crusader", 1, 'B');
        bought = buy(ann, "Crystals60");
        buy(bob, "Crystals60");
    }
    std::size_t page = 0;
    {
        Database accounts(folder.path / "accounts.db");
        // SQLite keeps in this table the page at which each table begins. The test needs it to hit
        // the table of the accounts and nothing else.
        const char* const query = "SELECT rootpage FROM sqlite_master WHERE name = 'accounts'";
        std::tie(page) = accounts.select<std::size_t>(query).at(0);
        // Bob's purchases become unreadable as well. One bad row must not keep Ann's from being
        // carried over.
        accounts.run(
            "UPDATE states SET row = x'00' WHERE subject = 'platformpurchases' AND account ="
            " (SELECT account FROM characters WHERE name = 'Bob')");
        accounts.commit();
    }
    std::string damaged = folder.read("accounts.db");
    // Pages are counted from 1 and have 4096 bytes here, so page 3 begins at 8192. The new text
    // has 13 characters like the piece it replaces, so the pages behind it stay where they are.
    folder.write("accounts.db", damaged.replace((page - 1) * 4096, 13, "What is this?"));
    fs::rename(folder.path / "early.db", folder.path / "restore.db");
    const LogCapture log;
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
    EXPECT_EQ(ann.refused(bought), "");
    // Nothing of this name may be left in the folder once the accounts have been taken over.
    EXPECT_FALSE(fs::exists(folder.path / "readable.db"));
}

// The operator has taken a wrong copy, and puts the accounts back that were set aside.
TEST_F(CopiesTest, BringNothingTwiceThatHeHasPaidForOnce) {
    play(1, 1);
    copy("wrong.db");
    NetMsg::BuyItemConfirm bought;
    int64_t crystals = 0;
    {
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
        bought = buy(ann, "Crystals60");
        crystals = ann.theirs().GetTotalCrystal();
    }
    // The first start puts the wrong copy in place and sets the current accounts aside as
    // accounts.db.replaced1. The second start puts those back, and they know that the purchase was
    // received.
    for (const char* const file : {"wrong.db", "accounts.db.replaced1"}) {
        fs::rename(folder.path / file, folder.path / "restore.db");
        TestGame game(folder.path);
        openAtOnce(game.server);
    }
    TestGame game(folder.path);
    TestPlayer ann(game, "Ann", "Crusader", 1, 'A');
    EXPECT_EQ(ann.refused(bought), "purchase.received");
    // The crystals are neither lost nor there twice after both changes.
    EXPECT_EQ(ann.theirs().GetTotalCrystal(), crystals);
}

// An operator who has misspelt the folder, or forgets the restart, would hear of it from his players.
TEST_F(CopiesTest, ShowThatAllAreAboutToBeginAnew) {
    const auto told = [&](const char* copied) {
        // Made before the game, so that it also catches what is written during the start.
        const LogCapture log(Logger::levelWarning);
        TestGame game(folder.path);
        openAtOnce(game.server);
        // Copied while the game runs, as an operator might do who forgets the restart. The wait
        // after it gives the game time to notice the file.
        if (copied) copy(copied);
        TestEngine::wait(2);
        return log.lines();
    };
    const auto isNew = testing::Contains(HasSubstr("Nobody has a character in"));
    const auto isForNextStart = testing::Contains(HasSubstr("restore.db waits for the next start"));
    // The order of the three checks matters: the folder is still empty here, and play() then adds
    // characters. The restore.db of the last check would take effect at any further start.
    EXPECT_THAT(told(nullptr), isNew);
    play(1, 1);
    EXPECT_THAT(told("copy.db"), testing::Not(testing::AnyOf(isNew, isForNextStart)));
    EXPECT_THAT(told("restore.db"), isForNextStart);
}

// Both messages are compared in full, because the operator has to act on them: one lists the days
// there are copies of, the other says that the name is not in the copy.
TEST_F(CopiesTest, SayWhatStandsInTheWay) {
    play(1, 1);
    fs::create_directories(folder.path / "backups");
    copy("backups/2026-01-30.db");
    EXPECT_THAT([&] { Copies::bringBack(folder.path, "Ann", "2026-01-29"); },
                ThrowsMessage<Exception>("There is no copy of 2026-01-29, but of: 2026-01-30"));
    EXPECT_THAT([&] { Copies::bringBack(folder.path, "Eve", "2026-01-30"); },
                ThrowsMessage<Exception>("Nobody was called Eve on 2026-01-30"));
}

// Otherwise all players would begin anew.
TEST_F(CopiesTest, TakeThePlaceOfTheAccountsOnlyWhenTheyCanBeRead) {
    play(4711, 1);
    const auto start = [&] {
        TestGame game(folder.path);
        openAtOnce(game.server);
    };
    // Not a database at all. The start has to fail and leave accounts.db as it is.
    folder.write("restore.db", "of something else");
    EXPECT_THAT(start, ThrowsMessage<Exception>(HasSubstr("restore.db has no accounts")));
    fs::remove(folder.path / "restore.db");
    copy("restore.db");
    {
        Database old(folder.path / "restore.db");
        // A proper database, but marked with another version of its records. This is refused as
        // well.
        old.run("UPDATE version SET records = 'old'");
        old.commit();
    }
    EXPECT_THAT(start, ThrowsMessage<Exception>(HasSubstr("restore.db is of version old")));
    fs::remove(folder.path / "restore.db");
    TestGame game(folder.path);
    // After both failed starts the accounts still have what play() gave them.
    expect(game.server, "Ann", 4711, 1);
}

// The disk that has damaged the accounts may have damaged the copies. Operators would read that the accounts
// are damaged, and at each start have those again that they want to replace.
TEST_F(CopiesTest, TakeThePlaceOfTheAccountsAlsoWithADamagedPage) {
    play(1, 1);
    // Read before the second play(), so this state has 1 gold for Ann while the current accounts
    // have 4711. The sum at the end therefore shows which file is in use.
    std::string damaged = folder.read("accounts.db"), guild;
    play(4711, 1);
    {
        TestGame game(folder.path);
        guild = guilds.of(game.server).all[0]->info.guildName.get();
    }
    // The division drops the remainder and so finds the start of the page with the guild's name:
    // 10000 / 4096 * 4096 is 8192. If the name were not in the file, replace() would throw instead
    // of damaging some other place.
    damaged.replace(damaged.find(guild) / 4096 * 4096, 13, "What is this?");
    folder.write("restore.db", damaged);
    const LogCapture log;
    TestGame game(folder.path);
    openAtOnce(game.server);
    // Ann can be read although the page with the guild is damaged, so the copy was taken over in
    // spite of it.
    expect(game.server, "Ann", 1, 1);
    EXPECT_FALSE(fs::exists(folder.path / "restore.db"));
}

} // namespace
} // namespace game
