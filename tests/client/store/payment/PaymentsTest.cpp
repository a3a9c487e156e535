// Purchases from the wish to the goods, with all that may end in the middle.
#include <gmock/gmock.h>

#include "client/store/payment/IAPReceiptStoreIAP.h"
#include "core/generic/EventLink.h"
#include "messages/login/Ping.h"
#include "messages/store/PlatformPurchases.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/store/Purchases.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/PlayedPayments.h"
#include "tests/support/login/TestEdition.h"

namespace game {
namespace {

using Answer = SimulatedStore::Answer;

// Requests to this address find no server, which is how the tests below cut the client off from
// the platform.
constexpr const char* nowhere = "http://127.0.0.1:1/";

TEST_F(PlayedPayments, BringWhatWasPaidOnce) {
    const LogCapture log;
    const int32_t before = potions();
    std::vector<std::string> drawn;
    const EventLink hearing(InAppMgr::offerChanged, [&](const std::string& id) { drawn.push_back(id); });
    InAppMgr::BuyQuery(row("StarterPack"));
    // states() writes one pair for each purchase, first as the client has it and then as the
    // server has it. ReadyForConfirm means paid but not yet received, so the potions have not
    // changed.
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_EQ(potions(), before);
    receive();
    EXPECT_EQ(states(), "Confirmed/Confirmed ");
    EXPECT_EQ(potions(), before + 10);
    // The offer is announced three times on the way from the wish to the goods, each time with the
    // id of the pack.
    EXPECT_EQ(drawn, std::vector<std::string>(3, "StarterPack"));

    // Clears the earlier message, so the text read below belongs to the second attempt.
    Toast::SkipToast();
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_EQ(toast(),
              "You cannot buy more of this. Payments that are not finished are listed under your purchases.");
    // A new start asks the store again. If it still had the purchase, a second delivery would show
    // up within this wait.
    restart();
    wait(30);
    EXPECT_EQ(states(), "Confirmed/Confirmed ");
    EXPECT_EQ(potions(), before + 10);
    // The operators can tell whoever says that he has paid twice.
    for (const char* const told : {"account 1 has paid real money for StarterPack, by the order ",
                                   "Hunter has got StarterPack for real money"})
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr(told)).Times(1));
}

// Each of these loses a connection, or the game, at another step.
TEST_F(PlayedPayments, GoOnWhereverTheyHaveEnded) {
    const auto buy = [] { InAppMgr::BuyQuery(row("AdventurerPack")); };
    const auto hasReceipt = [] { return payments().HasReceiptByMarketItemId("adventurer_pack"); };
    // A purchaseTime in the server's record shows that the receipt is accepted, which the client
    // may not know yet. The list is empty until the purchase has begun, hence the first check.
    const auto isCharged = [&] {
        const auto all = records().list();
        return !all.empty() && all[0]->purchaseTime != 0;
    };
    // Each entry buys the same pack and breaks off at its own step. The loop below then expects
    // the same end from all five.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the store takes the money and cannot say so",
         [&] {
             // The connection goes before the answer is given, so the store has the money and the
             // client does not hear of it.
             store->ask = [&](const auto&, const Answer& answer) {
                 store->isConnected = false;
                 answer(PaymentAnswer::Paid);
             };
             buy();
             client.soon([&] { return !store->isConnected; });
             restart();
         }},
        {"the game ends before the receipt is charged",
         [&] {
             IAPSystemBase::ownPlatformServer = nowhere;
             buy();
             client.soon(hasReceipt);
             restart();
         }},
        {"the game ends before it hears that the receipt is accepted",
         [&] {
             buy();
             // Stops as soon as the server has charged the receipt, before the client has to know
             // it.
             client.soon(isCharged);
             restart();
         }},
        {"the store does not hear that it may forget the purchase",
         [&] {
             buy();
             client.soon(hasReceipt);
             // The receipt is in the line but not yet settled. The server can still accept it,
             // while the store keeps the purchase and may deliver it again after the restart.
             store->isConnected = false;
             becomes("ReadyForConfirm/ReadyForConfirm ");
             restart();
         }},
        {"the platform server cannot be reached for a while", [&] {
             const std::string address = std::exchange(IAPSystemBase::ownPlatformServer, nowhere);
             buy();
             client.soon(hasReceipt);
             // Longer than the 60 seconds that a receipt waits after its first failures, so a
             // repeated attempt can fail as well.
             wait(70);
             IAPSystemBase::ownPlatformServer = address;
         }}};
    const LogCapture errors;
    for (const auto& [what, happen] : ends) {
        SCOPED_TRACE(what);
        // Taken anew in each round, since the potions of earlier rounds stay in the bag.
        const int32_t before = potions();
        happen();
        EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
        receive();
        EXPECT_EQ(potions(), before + 50);
        // Whatever the store or the server still holds must not bring the goods a second time: the
        // gain stays at 50.
        restart();
        wait(20);
        EXPECT_EQ(states(), "Confirmed/Confirmed ");
        EXPECT_EQ(potions(), before + 50);
        // Both the payments and the limits of the pack are cleared on the server. The restart then
        // makes the client drop its own list, so that states() begins empty in the next round.
        records() = {};
        purchases.of(player->there()) = {}; // he may buy it again
        restart();
    }
}

// What he has paid for does not count as failed when his bag is full.
TEST_F(PlayedPayments, WaitUntilThereIsRoomForTheGoods) {
    using NetMsg::BuyItemConfirm;
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    const int32_t before = potions();
    // The server answers in place of its usual handler that the bag is full. The purchase has to
    // stay ReadyForConfirm on both sides, so the player can try again.
    game.server.wire.answer<BuyItemConfirm>([](const BuyItemConfirm& ask) {
        auto reply = std::make_shared<BuyItemConfirm::Result>(&ask);
        reply->result = BuyItemResultType::MaxInventorySize;
        return reply;
    });
    receive();
    EXPECT_EQ(states(), "ReadyForConfirm/ReadyForConfirm ");
    // An empty handler gives the request back to the server's own code.
    game.server.wire.answer<BuyItemConfirm>({});
    receive();
    EXPECT_EQ(potions(), before + 10);
}

// After a lost line neither side knows what the other has heard.
TEST_F(PlayedPayments, BringTheGoodsOnceWhenTheAnswerIsLost) {
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    const int32_t before = potions();
    // So many frames that the answer does not come during this test. The request itself still
    // reaches the server.
    game.server.wire.lag = 1'000'000;
    InAppMgr::ReceivePurchase(InAppMgr::purchases.purchaseInfos()[0]);
    // The server has handed out the goods and the client does not know it. After the restart the
    // client takes over the server's state, and the potions have come once.
    EXPECT_TRUE(becomes("ReadyForConfirm/Confirmed "));
    restart();
    EXPECT_EQ(states(), "Confirmed/Confirmed ");
    EXPECT_EQ(potions(), before + 10);
}

// The player has cancelled what was just being paid, and an answer about the payment comes when he has the
// goods.
TEST_F(PlayedPayments, GoOnAfterAnswersThatComeLate) {
    using enum ePurchaseProgress;
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    // Kept as a text of its own, because the late answers are reported by payload.
    const std::string payload = InAppMgr::purchases.purchaseInfos()[0]->payload;
    // A paid purchase cannot be cancelled any more, and further down a received one does not go
    // back to ReadyForConfirm. Late answers may not turn a state back.
    payments().updatePurchaseInfo(payload, Canceled);
    EXPECT_EQ(states(), "ReadyForConfirm/ReadyForConfirm ");
    receive();
    payments().updatePurchaseInfo(payload, ReadyForConfirm);
    EXPECT_EQ(states(), "Confirmed/Confirmed ");
}

TEST_F(PlayedPayments, OutliveTheServer) {
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    // Copied while the first server is still running, so nothing that it would write on its way
    // out can help. The second server must find the payment in these files.
    const std::filesystem::path killed = folder.path / "killed"; // as it would find it
    copy(folder.path / "accounts", killed, std::filesystem::copy_options::recursive);
    GameServer next(0, killed);
    const auto account = next.accounts.find(player->there().account->id);
    ASSERT_TRUE(account);
    EXPECT_EQ(toText(platformPurchases.of(*account).list()[0]->GetState()), "ReadyForConfirm");
}

TEST_F(PlayedPayments, BeginOnceHoweverOftenAPlayerOnASlowLinePresses) {
    game.server.wire.lag = 200; // frames: he can press again before the answer
    InAppMgr::BuyQuery(row("Crystals60"));
    // At 30 frames a second 200 frames are about 6.7 seconds. The second press comes after 5.5, so
    // the first question is still open.
    wait(5.5f);
    InAppMgr::BuyQuery(row("Crystals60"));
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    wait(10);
    game.server.wire.lag = 0;
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    InAppMgr::BuyQuery(row("Crystals60"));
    // Two purchases after three presses: the one in the middle has begun nothing, while the one
    // after the answer counts as a new wish.
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm ReadyForConfirm/ReadyForConfirm "));
}

// The server stands still for so long that players see nothing of it any more, but not for a lost line.
TEST_F(PlayedPayments, BeginOnceAfterAStandstill) {
    LoopbackServer& server = game.server.wire;
    // Old pings are dropped so that the wait ends with a fresh one. That fixes where in its rhythm
    // of ten seconds the client is when the standstill begins.
    server.received.clear();
    ASSERT_TRUE(client.until([&] { return !server.all<NetMsg::Ping>().empty(); }, 15)); // the next in 10 s
    wait(1);
    server.lag = 1050; // frames: 35 seconds
    InAppMgr::BuyQuery(row("Crystals60"));
    // Three seconds before the first answer can come. The second press must not begin another
    // purchase, even though the wait is much longer than on an ordinary slow line.
    wait(32);
    InAppMgr::BuyQuery(row("Crystals60"));
    wait(5);
    server.lag = 0;
    // Time enough for a second purchase to show up, if one had begun.
    wait(60);
    EXPECT_EQ(states(), "ReadyForConfirm/ReadyForConfirm ");
}

TEST_F(PlayedPayments, CancelThePurchaseThatHasFailed) {
    // Keeps the answers by product instead of giving them, so two payments are open at once and
    // can end in the order the test wants.
    std::map<std::string, Answer> asked;
    store->ask = [&](const auto& product, const Answer& answer) { asked[product.id] = answer; };
    for (const char* id : {"StarterPack", "AdventurerPack"}) {
        InAppMgr::BuyQuery(row(id));
        EXPECT_TRUE(client.soon([&] { return asked.contains(id); }));
    }
    // The second purchase was begun last. The failure must still reach the first one and leave the
    // other waiting.
    asked["StarterPack"](PaymentAnswer::Failed);
    EXPECT_TRUE(becomes("Canceled/Canceled WaitingForReceipt/WaitingForReceipt "));
    EXPECT_TRUE(Session::instance()->SwitchingApp) << "the player still pays for the other";
    asked["AdventurerPack"](PaymentAnswer::Paid);
    EXPECT_TRUE(becomes("Canceled/Canceled ReadyForConfirm/ReadyForConfirm "));
    // The mark goes when the last open payment has been answered.
    EXPECT_FALSE(Session::instance()->SwitchingApp);
}

TEST_F(PlayedPayments, FailWithoutTheServersRecord) {
    using NetMsg::BuyItemQuery;
    // The result comes without a purchase. With no payload to pay for, the client must give up and
    // neither side may keep a record.
    game.server.wire.answer<BuyItemQuery>(
        [](const BuyItemQuery& ask) { return std::make_shared<BuyItemQuery::Result>(&ask); });
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(client.soon([] { return toast() == "The payment has failed."; }));
    EXPECT_EQ(states(), "");
}

TEST_F(PlayedPayments, DoNotHoldThePlayerForEver) {
    store->ask = [](const auto&, const Answer& answer) { answer(PaymentAnswer::Never); };
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(client.soon([] { return Session::instance()->SwitchingApp; }));
    // After a minute without an answer the player is let go, but the purchase stays open on both
    // sides, as the store may still bring the money.
    wait(61);
    EXPECT_FALSE(Session::instance()->SwitchingApp);
    EXPECT_EQ(states(), "WaitingForReceipt/WaitingForReceipt ");
}

TEST_F(PlayedPayments, AreChargedWhenTheStoreConnectsLate) {
    store->ask = [&](const auto&, const Answer& answer) {
        store->isConnected = false;
        answer(PaymentAnswer::Paid);
    };
    InAppMgr::BuyQuery(row("StarterPack"));
    client.soon([&] { return !store->isConnected; });
    // The line is back, but the store now says that it has no products. The receipt cannot be
    // charged until a later start succeeds.
    store->isConnected = true;
    store->failure = StoreFailure::NoProductsAvailable;
    connect();
    wait(5);
    EXPECT_EQ(InAppMgr::getInitFailMsg_Short(), "Nothing for sale");
    // With the failure gone, a new start of the store is enough. The paid purchase comes in
    // without another payment.
    store->failure = {};
    InAppMgr::Instance->initStartIAP();
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

// --- Receipts that make trouble ---

// It names another transaction as soon as it is in the line.
class WrongReceipt : public IAPReceiptStoreIAP {
public:
    // With true the counter begins at 1, so the first question for the id already throws. With
    // false the first call still gives GPA.1, enough to get into the line, and the second call
    // throws.
    explicit WrongReceipt(bool atOnce)
        : IAPReceiptStoreIAP({.id = "AdventurerPack",
                              .storeId = "adventurer_pack",
                              .transactionId = "GPA.1",
                              .receipt = R"({"TransactionID":"GPA.1"})"}),
          calls_(atOnce ? 1 : 0) {}
    std::string GetTransactionId() const override {
        if (calls_++ > 0) throw InvalidOperationException("GPA.2 GPA.1");
        return IAPReceiptStoreIAP::GetTransactionId();
    }

private:
    // Mutable because the question for the id is const and has to count its calls.
    mutable int32_t calls_;
};

TEST_F(PlayedPayments, AreChargedAfterAWrongReceipt) {
    const LogCapture errors;
    // This receipt throws before it is in the line. The player gets a message and nothing is kept
    // of it.
    payments().completePayment(std::make_shared<WrongReceipt>(true));
    EXPECT_EQ(toast(), "Your payment could not be checked. The game will try again.");
    EXPECT_FALSE(payments().HasReceiptByMarketItemId("adventurer_pack"));
    store->ask = [&](const auto&, const Answer& answer) {
        // Puts the bad receipt into the line just before the real one. When its turn comes it
        // throws, and the line must go on to the receipt behind it.
        payments().completePayment(std::make_shared<WrongReceipt>(false));
        EXPECT_TRUE(payments().HasReceiptByMarketItemId("adventurer_pack"));
        answer(PaymentAnswer::Paid);
    };
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

TEST_F(PlayedPayments, AreChargedAfterOneThatNobodyAnswers) {
    const LogCapture errors;
    // Optional, so that it can be taken away in the middle of the test.
    std::optional<TestPlatform> silent(std::in_place);
    silent->answer("Billing/Charge", {.isMissing = true});
    // A charge without an answer is given up after 60 seconds. The wait of 70 below goes past
    // that, and the receipt must be back in the line instead of lost.
    IAPSystemBase::longestCharge = 60;
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(client.soon([&] { return payments().HasReceiptByMarketItemId("starter_pack"); }));
    wait(70);
    EXPECT_TRUE(payments().HasReceiptByMarketItemId("starter_pack")) << "it is back in the line";
    silent.reset();
    // Raised far beyond the length of the test, so the next charge is not given up on.
    IAPSystemBase::longestCharge = 1e9;
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

TEST_F(PlayedPayments, AreNotChargedAgainOnceRefused) {
    TestPlatform platform;
    // A code other than 0 is a clear refusal, unlike silence or an answer that cannot be
    // understood. The receipt is not sent again.
    platform.answer("Billing/Charge", R"({"resultCode": 3, "payloadKey": null})");
    InAppMgr::BuyQuery(row("StarterPack"));
    const std::string asked = askedOf(platform);
    // Cut off before the order, whose id is not known beforehand. The fields in front of it can be
    // compared word for word.
    const std::string form = asked.substr(0, asked.find("&orderId"));
    const std::string device = PlatformUtil::deviceId(), package = IAPSystemBase::PackageName();
    EXPECT_EQ(form, "Billing/Charge marketType=100&packageName=" + package + "&deviceId=" + device +
                        "&gameItemId=StarterPack&marketItemId=starter_pack");
    EXPECT_NE(asked.find("&price=1100&product_name=StarterPack&cash=0&real_charge=0&bonus_charge=0&receipt="),
              std::string::npos);
    // An equals sign becomes %3D, and escaping that once more turns its percent sign into %25,
    // which gives %253D.
    EXPECT_NE(asked.find("%253D"), std::string::npos) << "values are escaped twice";
    payments().startAutoRefresh(true);
    wait(30); // the store delivers it again
    // askedOf() has taken the first charge out of the list, so an empty list means that no second
    // one was sent.
    EXPECT_TRUE(platform.asked().empty());
    EXPECT_EQ(states(), "WaitingForReceipt/WaitingForReceipt ");
}

// Nobody begins the game anew because the store had no line for a moment.
TEST_F(PlayedPayments, ComeWithTheNextSignInWhenTheStoreCouldNotTell) {
    wait(10); // the client has asked the store once
    store->ask = [&](const auto&, const Answer& answer) {
        store->isConnected = false;
        answer(PaymentAnswer::Paid);
    };
    InAppMgr::BuyQuery(row("StarterPack"));
    wait(10);
    store->isConnected = true;
    // The connection alone changes nothing, because the client has already asked the store and
    // does not do so again by itself.
    EXPECT_EQ(states(), "WaitingForReceipt/WaitingForReceipt ");
    const auto list = records().list();
    // Hands over the server's list as a sign-in would. It holds a purchase that still waits for
    // its receipt, which gives the refresh below a reason to ask the store.
    InAppMgr::SetPurchaseInfos({list.begin(), list.end()});
    InAppMgr::startAutoRefresh(); // he is in his field, or looks into the store
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

TEST_F(PlayedPayments, WaitForTheMoney) {
    PaymentAnswer next = PaymentAnswer::Postponed;
    store->ask = [&](const auto&, const Answer& answer) { answer(next); };
    InAppMgr::BuyQuery(row("AdventurerPack"));
    // A postponed payment has a receipt although no money has come. It stays in the line as
    // pending and is not charged.
    EXPECT_TRUE(client.soon([] { return payments().HasReceiptByMarketItemId("adventurer_pack"); }));
    EXPECT_TRUE(InAppMgr::isPending(*InAppMgr::purchases.purchaseInfos()[0]));
    // Several checks fall into this time. None of them may take the open payment for a paid or a
    // failed one.
    wait(400);
    EXPECT_EQ(states(), "WaitingForReceipt/WaitingForReceipt ");
    Toast::SkipToast();
    // Another pack is refused too while a payment is pending. Once the store has settled the
    // first, the same purchase goes through further down.
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_EQ(toast(), "Another payment is still being checked.");
    store->settle("AdventurerPack", true);
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));

    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(client.soon([] { return payments().HasReceiptByMarketItemId("starter_pack"); }));
    store->settle("StarterPack", false);
    // The client learns at one of its next checks that the money will not come, and then drops the
    // receipt.
    wait(700);
    EXPECT_FALSE(payments().HasReceiptByMarketItemId("starter_pack")) << "the buyer has given up";
}

TEST_F(PlayedPayments, StayInTheStoreWhileTheServerCannotSave) {
    store->ask = [](const auto&, const Answer& answer) { answer(PaymentAnswer::Postponed); };
    InAppMgr::BuyQuery(row("AdventurerPack"));
    EXPECT_TRUE(client.soon([] { return payments().HasReceiptByMarketItemId("adventurer_pack"); }));
    store->settle("AdventurerPack", true);
    {
        // The server has marked the purchase in its memory but cannot save it, so it does not tell
        // the client that it was accepted. The states differ as long as the disk is full.
        const FullDisk disk;
        wait(400);
        EXPECT_EQ(states(), "WaitingForReceipt/ReadyForConfirm ");
    }
    // Now the server can save, and the repeated charge of the same receipt is accepted.
    wait(400); // the client asks again within five minutes
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

// Such as the network of a hotel. The store would forget a purchase that nobody has charged.
TEST_F(PlayedPayments, StayInTheStoreWhenSomethingElseAnswersForTheServer) {
    {
        TestPlatform other;
        // Readable JSON, but without a resultCode. It must count as no answer at all, so the
        // receipt stays in the line until the block ends and the real server is reached again.
        other.answer("Billing/Charge", R"({"message": "Welcome"})");
        InAppMgr::BuyQuery(row("AdventurerPack"));
        // Makes sure that the charge went to this platform before its effect is judged.
        EXPECT_NE(askedOf(other), "");
        wait(5);
        EXPECT_TRUE(payments().HasReceiptByMarketItemId("adventurer_pack"));
    }
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
}

// It need not name the purchase that it has charged.
TEST_F(PlayedPayments, AreChargedWhenThePlatformSaysNoMoreThanThat) {
    TestPlatform other;
    // Code 0 without a payloadKey. The client has to take the receipt out of the line by what it
    // knows itself.
    other.answer("Billing/Charge", R"({"resultCode": 0})");
    InAppMgr::BuyQuery(row("AdventurerPack"));
    EXPECT_NE(askedOf(other), "");
    wait(5);
    EXPECT_FALSE(payments().HasReceiptByMarketItemId("adventurer_pack")) << "he has paid";
}

// --- What the servers refuse ---

TEST_F(PlayedPayments, AreBelievedFromNobody) {
    using namespace NetMsg;
    // Fits different messages, as each of those used here has a payload.
    const auto naming = [](auto message, const std::string& payload) {
        message.payload = payload;
        return message;
    };
    // Opened anew with a key that does not fit the store's signatures, so genuine receipts are
    // refused. The address is read again because the server has been reopened.
    platformServer.of(game.server).open(game.server, "another key");
    IAPSystemBase::ownPlatformServer = platformServer.of(game.server).address();
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(client.soon([] { return toast().starts_with("Your payment could not be checked"); }));
    EXPECT_EQ(states(), "WaitingForReceipt/WaitingForReceipt ") << "a receipt that the store has not signed";
    const std::string payload = InAppMgr::purchases.purchaseInfos()[0]->payload.get();
    // The client cannot get the goods by asking for them before the payment is accepted.
    EXPECT_EQ(player->refused(naming(BuyItemConfirm(), payload)), "purchase.notpaid");

    restart();
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    // From here on the purchase is paid. It can be neither cancelled, nor paid by a second order,
    // nor claimed as a repurchase, since it was not taken back.
    EXPECT_EQ(player->refused(naming(BuyItemCancel(), payload)), "purchase.paid");
    EXPECT_FALSE(records().pay(payload, "GPA.other")) << "a second order for the same";
    EXPECT_EQ(player->ask(naming(RebuyItemConfirm(), payload)).result,
              BuyItemResultType::InvalidRepurchasePayload);
    receive();
    EXPECT_EQ(player->refused(naming(BuyItemConfirm(), payload)), "purchase.received");

    TestPlayer other(game, "Robin", "ShadowArrow");
    // To another player the purchase does not exist, although its payload is real.
    EXPECT_EQ(other.refused(naming(BuyItemConfirm(), payload)), "purchase.notfound");
}

// A changed client begins many before it pays for any. The second one may be honest: the money for the first
// came late.
TEST_F(PlayedPayments, PassTheLimitOfAPackByOneAtMost) {
    std::vector<std::string> begun;
    // The server lets all three begin although the pack can be bought once, since nothing has been
    // paid yet. The limit has to hold when the money comes.
    for (int i = 0; i < 3; ++i) {
        NetMsg::BuyItemQuery request;
        request.storeId = "StarterPack";
        request.platform = static_cast<int32_t>(Platform::Android);
        begun.push_back(player->ask(request).purchase->payload.get());
    }
    // Two is the limit of one and the single payment beyond it that is still accepted.
    payFor(begun, 2, records());
}

TEST_F(PlayedPayments, AreMadeAgainWhenTheyWereTakenBack) {
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    receive();
    const int32_t before = potions();
    const auto first = InAppMgr::purchases.purchaseInfos()[0];
    // Client and server have separate records of the purchase, so both are marked as taken back by
    // hand.
    for (PurchaseInfoSchema* each : {first.get(), records().find(first->payload.get())}) each->voidedType = 1;
    // Begins a new payment for the old purchase. The old record stays in the list as Voided beside
    // the new one.
    InAppMgr::RebuyQuery(first);
    EXPECT_TRUE(becomes("Voided/Voided ReadyForConfirm/ReadyForConfirm "));
    // Takes the old purchase, not the new one, and closes both. No potions are added, because
    // paying again settles goods already received.
    InAppMgr::RebuyConfirmPurchase(first);
    EXPECT_TRUE(becomes("Confirmed/Confirmed Confirmed/Confirmed "));
    EXPECT_EQ(potions(), before) << "he had kept the goods";
}

// --- Limits ---

// Each day of the event has a pass of its own. This one is paid before midnight and received after it.
TEST_F(PlayedPayments, BringAPassOnItsDay) {
    // The second of waiting lets the client notice the new day.
    const auto nextDay = [this] {
        skipDays(1);
        wait(1);
    };
    // Two passes take turns: an even day gives pass 1 and an odd day pass 2. The day after belongs
    // to the other pass, and the one after that to this pass again.
    const std::string pass = format("PremiumPass{0}", TimeUtil::getGameDay() % 2 + 1);
    InAppMgr::BuyQuery(row(pass.c_str()));
    ASSERT_TRUE(MessageWindow::isMessageWindowActive()) << toast();
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    nextDay();
    receive();
    // The purchase is not lost on the wrong day. It stays paid and can be received one day later.
    EXPECT_EQ(toast(), "You can receive this pass when its day comes again.");
    nextDay();
    receive();
    EXPECT_EQ(states(), "Confirmed/Confirmed ");
}

TEST_F(PlayedPayments, KeepToTheLimitsForYoungPlayers) {
    TestEdition edition;
    // Without the stage set below no age is needed and 0 lets the purchase through.
    EXPECT_EQ(payments().CheckJpTradeInfo(*row("StarterPack")), 0);
    edition.settings.runtimeStage = BuildStage::MAPLE;
    EXPECT_EQ(payments().CheckJpTradeInfo(*row("StarterPack")), 1) << "nobody has asked for the age";
    NetMsg::JpTradeAgeConfirm age;
    age.ageType = 1;
    player->ask(age);
    EXPECT_EQ(payments().CheckJpTradeInfo(*row("StarterPack")), 0);
    // This is the client's copy, which CheckJpTradeInfo goes by, so the cases can be written
    // straight into it.
    JpTradeInfoSchema& spent = player->team->jpTradeInfo.edit();
    const uint32_t now = TimeUtil::GetCurrentUSec();
    struct {
        int32_t age;
        int64_t spent;
        uint32_t since;
        // The pack costs 1100. At age type 1, 3900 makes exactly 5000 and passes, while 3901 makes
        // 5001 and gives 2. At type 2, 18,901 makes 20,001, also too much. Type 3 passes even with
        // a million. What was spent 40 days ago no longer counts.
        int32_t answer;
    } const cases[] = {{0, 0, now, 1},      {1, 3900, now, 0},      {1, 3901, now, 2},
                       {2, 18'901, now, 2}, {3, 1'000'000, now, 0}, {1, 5000, now - 40 * 86400, 0}};
    for (const auto& each : cases) {
        spent.selectAgeType = each.age;
        spent.accumulatedCash = each.spent;
        spent.prevUpdateTime = each.since;
        EXPECT_EQ(payments().CheckJpTradeInfo(*row("StarterPack")), each.answer)
            << each.age << " " << each.spent;
    }
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("ReadyForConfirm/ReadyForConfirm "));
    // The last case left 5000 from 40 days ago. The sum begins anew with this purchase, or it
    // would be 6100.
    EXPECT_EQ(spent.accumulatedCash, 1100);
}

} // namespace
} // namespace game
