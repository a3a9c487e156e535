/*
 * Makes purchases through a simulated store and then works on them in the purchase history window:
 * receiving, giving up, refunding and paying again. The fixture turns the rows into one line of
 * text, and states() gives a pair for each purchase, first the state in InAppMgr's list and then
 * the one in the records, or "none" where there is no record. The tests click, wait until these
 * pairs have the expected values and then compare rows, toasts and messages. Many steps build on
 * the purchases made before them, so their order matters.
 */
#include "client/store/history/PurchaseInfoWindow.h"

#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/history/OpenJPPurchaseInfo.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/TopPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "data/parameters/GameParameters.h"
#include "records/team/pets/PetSchema.h"
#include "server/subjects/operators/Managers.h"
#include "tests/support/client/PlayedPayments.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestEdition.h"

namespace game {
namespace {

class PurchaseHistory : public PlayedPayments {
protected:
    PurchaseInfoWindow& window() { return *WindowManager::get<PurchaseInfoWindow>(false); }
    void open() {
        MessageWindow::CloseWnd();
        leadTo({"PurchaseInfoWindow"});
        client.frames(2);
    }
    std::vector<PurchaseInfoListItem*> rows() { return rowsOf<PurchaseInfoListItem>(*window().purchaseGrid); }
    // "Starter's pack: Waits for you, "
    std::string listed() {
        std::string all;
        for (const auto* const each : rows()) all += each->storeName->text + ": " + each->status->text + ", ";
        return all;
    }
    void tap(Component* control) {
        // Two frames let rows that have just changed settle before the click. Result windows and
        // the toast of an earlier step are cleared away, so that what is read afterwards comes
        // from this click.
        client.frames(2);
        for (const char* result : {"StoreResultWindow", "PackageBuyResultWindow"}) {
            if (WidgetWindow* const opened = WindowManager::get(result, false)) opened->Close();
        }
        Toast::SkipToast();
        client.click(control);
        wait(0.3f);
    }
    void answer(Ref<Button> MessageWindow::*button) {
        // ASSERT_TRUE leaves just this helper. If no message is open, the failure is noted and the
        // test itself goes on.
        ASSERT_TRUE(MessageWindow::isMessageWindowActive());
        tap(MessageWindow::GetMessageWindow()->*button);
    }
    void pay(const char* id) {
        // The purchases made before stay in front of the new one. After one paid pack, the next
        // call waits for "ReadyForConfirm/ReadyForConfirm " twice, so no earlier purchase may
        // change its state meanwhile.
        const std::string before = states();
        InAppMgr::BuyQuery(row(id));
        EXPECT_TRUE(becomes(before + "ReadyForConfirm/ReadyForConfirm "));
        MessageWindow::CloseWnd();
    }
};

TEST_F(PurchaseHistory, GivesWhatWasPaid) {
    pay("StarterPack");
    // Counted after the payment but before the receipt, so the ten potions that are added come
    // from receiving the pack.
    const int32_t before = potions();
    open();
    EXPECT_EQ(listed(), "Starter's pack: Waits for you, ");
    tap(rows().at(0)->Btn_Receive);
    client.soon([&] { return states() == "Confirmed/Confirmed "; });
    EXPECT_EQ(potions(), before + 10);
    client.frames(2);
    EXPECT_EQ(listed(), "") << "nothing is left to do";
    // The filter is on when the window opens, which hides finished purchases. This tap turns it
    // off, and the pack is listed again.
    tap(window().tabReceiveOnly);
    EXPECT_EQ(listed(), "Starter's pack: You have it, ");
    tap(rows().at(0)->Btn_History);
    EXPECT_TRUE(window().historyTimes->text.starts_with("Begun: 20")) << window().historyTimes->text;
    TopPanel::shown()->goBack();
    EXPECT_TRUE(window().isActive() && !window().history->active()) << "the back key closes only this";
}

TEST_F(PurchaseHistory, IsHeardWhenItComes) {
    auto* const owner = SceneObject::create("sounds")->add<Component>();
    // The sound modules must run before open(), since the sound looked for below begins with the
    // window.
    owner->start(ModuleManager::AddModule<AudioListenerManager>());
    owner->start(ModuleManager::AddModule<SoundPlayer>());
    open();
    const auto sources = SoundPlayer::Instance->object()->allInTree<AudioSource>();
    EXPECT_TRUE(std::ranges::any_of(sources, [](const AudioSource* each) {
        return each->playing() && each->played()->name() == "message_box";
    }));
}

// Without this way nobody who gave up a payment could ever buy the pack.
TEST_F(PurchaseHistory, EndsAPaymentThatHoldsUpTheNext) {
    // This store never calls its answer, so the payment stays at WaitingForReceipt until it is
    // cancelled.
    store->ask = [](const auto&, const auto&) {};
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_TRUE(becomes("WaitingForReceipt/WaitingForReceipt "));
    payments().processPurchaseEnd();
    auto* const shelves = WindowManager::open<StoreWindow>(false, StoreMenuCategory::Package);
    client.frames(3);
    const auto tiles = shelves->object()->allInTree<StoreListItem>();
    EXPECT_EQ(std::ranges::count(tiles, row("StarterPack"), &StoreListItem::data), 0)
        << "the next pack has its place";
    shelves->Close();
    open();
    EXPECT_EQ(listed(), "Starter's pack: Not paid yet, ");
    tap(rows().at(0)->Btn_Cancel);
    answer(&MessageWindow::Btn_Yes);
    EXPECT_TRUE(becomes("Canceled/Canceled "));
    // An empty function brings back the store's usual answer, without which pay() below would wait
    // in vain.
    store->ask = {};
    window().Close();
    pay("StarterPack");
    Toast::SkipToast();
    // The cancelled payment did not count against the limit, as the pack could be paid just now.
    // This further attempt meets the limit.
    InAppMgr::BuyQuery(row("StarterPack"));
    EXPECT_EQ(toast(),
              "You cannot buy more of this. Payments that are not finished are listed under your purchases.");
}

TEST_F(PurchaseHistory, GivesUpNothingThatIsPaidByTheTimeOfTheAnswer) {
    // Hides the fixture's pay() in this test. It keeps the store's callback, so the test itself
    // decides when the payment succeeds.
    SimulatedStore::Answer pay;
    store->ask = [&](const auto&, const SimulatedStore::Answer& answer) { pay = answer; };
    std::string paid;
    // The question whether to give up an open payment can come from two places: the cancel button
    // of its row, or buying the same thing again. In both turns the payment succeeds while the
    // question is still open.
    for (const bool isInStore : {false, true}) {
        // Without this the second turn would find the answer of the first and not wait for its own
        // purchase.
        pay = nullptr;
        InAppMgr::BuyQuery(row("Crystals60"));
        ASSERT_TRUE(client.soon([&] { return pay != nullptr; }));
        payments().processPurchaseEnd(); // it takes him long
        open();
        isInStore ? InAppMgr::BuyQuery(row("Crystals60")) : tap(rows().back()->Btn_Cancel);
        pay(PaymentAnswer::Paid);
        // The purchase of the first turn is still there in the second, so the expected text grows
        // by one pair a turn.
        paid += "ReadyForConfirm/ReadyForConfirm ";
        ASSERT_TRUE(becomes(paid));
        answer(&MessageWindow::Btn_Yes);
        EXPECT_NE(toast(), "That is paid already.") << isInStore;
    }
}

// Nothing else is asked for: each refusal would mark a purchase as broken.
TEST_F(PurchaseHistory, ReceivesAllThatIsThisCharactersOwn) {
    pay("StarterPack");
    pay("Crystals60");
    pay("Crystals330");
    const auto& all = InAppMgr::purchases.purchaseInfos();
    const auto others = all[1];
    // The owner is changed in InAppMgr's purchase and in the record, so both agree that the 60
    // crystals belong to character 77.
    others->teamId = records().find(others->payload.get())->teamId = 77;
    // Copies of the purchase itself, not of the pointer, so the changes below leave the first pack
    // as it is. The copies are made while it is ReadyForConfirm, and paidAgain keeps that state.
    const auto voided = std::make_shared<PurchaseInfoSchema>(*all[0]),
               paidAgain = std::make_shared<PurchaseInfoSchema>(*all[0]);
    // The equal payloads tie the new payment to the refunded purchase. The window then shows the
    // two as one row, "Paid again".
    voided->payload = paidAgain->voidedPayload = "voided";
    paidAgain->payload = "again";
    voided->voidedType = static_cast<int32_t>(ePurchaseVoidedStatus::ePURCAHSE_VOIDED);
    voided->progress = static_cast<int32_t>(ePurchaseProgress::Confirmed);
    InAppMgr::purchases.insertNewData(voided);
    InAppMgr::purchases.insertNewData(paidAgain);
    open();
    int32_t asked = 0;
    const EventLink hearing(InAppMgr::processing, [&](bool begins) { asked += begins ? 1 : 0; });
    tap(window().Btn_ReceiveAll);
    EXPECT_TRUE(
        becomes("Confirmed/Confirmed ReadyForConfirm/ReadyForConfirm Confirmed/Confirmed "
                "Voided/none ReadyForConfirm/none "));
    // Five purchases are listed, but just the first pack and the 330 crystals are asked for. The
    // other character's crystals, the refunded pack and the payment for it are passed over.
    EXPECT_EQ(asked, 2);
    client.frames(3);
    EXPECT_FALSE(window().objReceiveAllProgress->activeSelf() || window().Btn_ReceiveAll->object()->active());
    MessageWindow::CloseWnd();
    ASSERT_EQ(listed(), "60 crystals: Waits for you, Starter's pack: Paid again, ");
    tap(rows().at(0)->Btn_Receive);
    EXPECT_EQ(messageText(), "Another character has bought this.");
}

TEST_F(PurchaseHistory, ReceivingAllEndsWithTheWindow) {
    for (const char* const each : {"StarterPack", "Crystals60", "Crystals330"}) pay(each);
    open();
    client.frames(2);
    client.click(window().Btn_ReceiveAll);
    // One frame is enough to begin but not to finish, so the window closes in the middle of the
    // run.
    client.frames(1);
    EXPECT_TRUE(window().objReceiveAllProgress->activeSelf());
    window().Close();
    wait(0.5f);
    // The last of the three is still unreceived half a second later, so closing has stopped the
    // run. Opening again does not resume it; that takes another tap.
    EXPECT_TRUE(states().ends_with("ReadyForConfirm/ReadyForConfirm ")) << states();
    open();
    EXPECT_FALSE(window().objReceiveAllProgress->activeSelf());
    tap(window().Btn_ReceiveAll);
    EXPECT_TRUE(becomes("Confirmed/Confirmed Confirmed/Confirmed Confirmed/Confirmed "));
}

// A refusal would mark the purchase as broken, and it could never be received.
TEST_F(PurchaseHistory, WhoHasNoRoomCanMakeSome) {
    pay("StarterPack");
    TeamInfo& theirs = player->theirs();
    const auto pets = theirs.petList;
    const int32_t most = Data::LoadedTable<GameParameters>().MaxPetCount;
    // As many pets as the limit allows are added to those already there, so there is no room
    // whatever the team began with.
    for (int32_t i = 0; i < most; ++i) theirs.addPet(std::make_shared<PetSchema>(9000 + i, 0, "Owl"));
    open();
    tap(rows().at(0)->Btn_Receive);
    EXPECT_EQ(toast(),
              "Make room for all of that in your bag, or among your pets and mounts, then collect it.");
    // The purchase keeps its state after the toast, which is why the same button works once the
    // old pets are back.
    EXPECT_EQ(states(), "ReadyForConfirm/ReadyForConfirm ");
    theirs.petList = pets;
    tap(rows().at(0)->Btn_Receive);
    EXPECT_TRUE(becomes("Confirmed/Confirmed "));
}

// The window also asks for a character that has no such record yet.
TEST_F(PurchaseHistory, AsksForTheAgeWhereTheLawDoes) {
    TestEdition edition;
    edition.settings.runtimeStage = BuildStage::MAPLE;
    player->team->jpTradeInfo = {};
    InAppMgr::BuyQuery(row("StarterPack"));
    client.frames(2);
    auto* const ages = Scenes::find<OpenJPPurchaseInfo>();
    ASSERT_TRUE(ages);
    // Choosing an age saves it and closes the question, after which the purchase below goes
    // through without being asked again.
    tap(ages->Btn_Age20Over);
    EXPECT_EQ(toast(), "Your age is saved.");
    EXPECT_FALSE(Scenes::find<OpenJPPurchaseInfo>());
    pay("StarterPack");
}

TEST_F(PurchaseHistory, TakesPaymentsForWhatWasRefunded) {
    Session::SetManager(true);
    pay("StarterPack");
    receive();
    MessageWindow::CloseWnd();
    // The session's flag and the server's list of managers are separate, and both are set before
    // the refund is tried.
    managers.of(player->there()) = true;
    open();
    tap(window().tabReceiveOnly);
    // Three clicks on the name bring up the question whether to refund, which is answered next.
    for (int i = 0; i < 3; ++i) client.click(rows().at(0)->storeName);
    answer(&MessageWindow::Btn_Yes);
    EXPECT_TRUE(becomes("Voided/Voided "));
    tap(window().tabReceiveOnly);
    EXPECT_EQ(window().nothing->text,
              "A purchase was refunded. Turn off \"Only what is left to do\" to buy it again.");
    tap(window().tabReceiveOnly);
    tap(rows().at(0)->Btn_Repurchase);
    answer(&MessageWindow::Btn_Yes);
    // Paying again adds a second purchase and leaves the refunded one Voided. Confirming the new
    // payment then turns both to Confirmed.
    EXPECT_TRUE(becomes("Voided/Voided ReadyForConfirm/ReadyForConfirm "));
    MessageWindow::CloseWnd();
    client.frames(2);
    EXPECT_EQ(listed(), "Starter's pack: Paid again, ");
    tap(rows().at(0)->Btn_RepurchaseConfirm);
    answer(&MessageWindow::Btn_Yes);
    EXPECT_TRUE(becomes("Confirmed/Confirmed Confirmed/Confirmed "));
    // The flag is static and would still hold in the tests that follow.
    Session::SetManager(false);
}

} // namespace
} // namespace game
