// Purchases, chances and special offers, as players see them.
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/store/InAppMgr.h"
#include "client/store/chances/StoreProbabilityWindow.h"
#include "client/store/history/OpenJPPurchaseInfo.h"
#include "client/store/history/PurchaseInfoWindow.h"
#include "client/store/offers/SpecialOfferWindow.h"
#include "client/store/rebuy/RebuyWindow.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/BothSides.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// The setup for the offer tests. It gives both copies of the team the same gold, and clears
// afterwards what the tests leave in static places.
class StoreOffers : public PlayedScreen {
protected:
    void prepare() override { play.player.team->team.gold = play.player.theirs().team.gold = 12345; }
    // The purchases and the path of the status file are static and would outlive the test.
    // Emptying them keeps the sample purchases and the sample server status out of whatever runs
    // next.
    void TearDown() override {
        InAppMgr::purchases.init({});
        VersionCheckModule::statusFile.clear();
    }
    void tap(Component* control) {
        play.client.frames(2);
        play.client.click(control);
    }
};

TEST_F(StoreOffers, ShowTheirChances) {
    addMaterial("SilverBell", 12);
    WindowManager::open("PetSummonWindow", false);
    look("chances-summon");
    WindowManager::close();
    StoreProbabilityWindow::ShowEntry(*Data::LoadedTable<StoreTable>().Get("SummonPet"));
    look("chances");
    // The cast gives null if the box led to some other window, and the assertion below then ends
    // the test before the pointer is used.
    auto* const chances = dynamic_cast<StoreProbabilityWindow*>(
        leadTo({"StoreProbabilityWindow"}, Data::GetItemData(itemType("HuntersBox"))));
    ASSERT_TRUE(chances);
    look("chances-box");
    // The open window is used again for another box. Setting param alone draws nothing, so
    // InvalidateNow has to follow before the look.
    chances->param = Data::GetItemData(itemType("StarterBox"));
    chances->InvalidateNow();
    look("chances-group");
    tap(chances->selectedPanel->grid->Objs()[3]->get<StoreProbabilityListItem>());
    look("chances-in-group");
}

TEST_F(StoreOffers, ShowWhatWasBought) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    InappPurchaseMgr::Purchases all;
    // Appends one purchase and fills it in. The payload is the count after appending, so the first
    // purchase gets "1". The creation times rise with the count, from now - 4999 for the first to
    // now - 4995 for the fifth, which gives the list a definite order. A purchase still waiting
    // for its receipt keeps its purchase time unset; the others get one 20 later than their
    // creation.
    const auto add = [&](const char* storeId, ePurchaseProgress progress, int32_t voided) {
        auto& each = *all.emplace_back(std::make_shared<PurchaseInfoSchema>());
        each.payload = toText(all.size());
        each.storeId = storeId;
        each.teamId = Session::teamId();
        each.progress = static_cast<int32_t>(progress);
        each.voidedType = voided;
        each.createTime = now - 5000 + static_cast<uint32_t>(all.size());
        if (progress != ePurchaseProgress::WaitingForReceipt) each.purchaseTime = each.createTime + 20;
    };
    add("StarterPack", ePurchaseProgress::Confirmed, 0);
    add("AdventurerPack", ePurchaseProgress::WaitingForReceipt, 0);
    add("Crystals330", ePurchaseProgress::ReadyForConfirm, 0);
    // Crystals60 comes twice: once confirmed but voided, and once failed, so that the two cases
    // can be compared in one list.
    add("Crystals60", ePurchaseProgress::Confirmed, 1);
    add("Crystals60", ePurchaseProgress::Error, 0);
    InAppMgr::purchases.init(all);
    PurchaseInfoWindow::ShowWnd(false);
    look("purchases");
    auto* const purchases = WindowManager::get<PurchaseInfoWindow>(false);
    tap(purchases->tabReceiveOnly);
    look("purchases-all");
    purchases->ShowHistory(all[0]);
    look("purchase");
    // The list is emptied and the window closed before it is shown again, so the next look is at a
    // window opened without purchases.
    InAppMgr::purchases.init({});
    purchases->Close();
    PurchaseInfoWindow::ShowWnd(false);
    look("purchases-none");
    purchases->Close();
    PurchaseInfoWindow::showProcessing(true);
    look("purchase-processing");
    PurchaseInfoWindow::showProcessing(false);
    OpenJPPurchaseInfo::ShowJPPurchase();
    look("purchase-age");
}

TEST_F(StoreOffers, ComeUp) {
    // The path is set before the version module starts, so that the module finds the sample status
    // instead of an empty path.
    VersionCheckModule::statusFile = sampleDataDir() / "ServerStatus.json";
    auto* const starter = SceneObject::create("starter")->add<Component>();
    starter->start(ModuleManager::AddModule<VersionCheckModule>());
    starter->start(ModuleManager::AddModule<SpecialOfferManager>());
    // The offer check below depends on the server status, so the test first waits until the loaded
    // status says that offers are in use.
    play.client.soon([] { return VersionCheckModule::serverstatus().SpOfferSetting.useOffer; });
    SpecialOfferManager::Instance->checkSpecialOffer(SpecialOfferManager::OfferType::Level, 12);
    // Gives the offer window only while it exists and is active, otherwise null. It serves both as
    // the condition to wait for and as the way to reach the window afterwards.
    const auto shown = [] {
        auto* const offer = WindowManager::get<SpecialOfferWindow>(false);
        return offer && offer->isActive() ? offer : nullptr;
    };
    ASSERT_TRUE(play.client.until([&] { return shown(); }, 60));
    look("offer");
    // Closing the offer leads to the look at its button; ShowOffer then brings the window back for
    // the last look.
    tap(shown()->panel1->Btn_Close);
    play.client.wait(2);
    look("offer-button");
    SpecialOfferWindow::ShowOffer(true);
    look("offer-runs");
}

TEST_F(StoreOffers, ComeOnceMore) {
    // Both sides get the same points and the same horse with id 5, because the rebuy is asked for
    // on one side and answered on the other.
    for (TeamInfo* each : bothSides(play.player)) {
        each->setPoint(RewardType::Topaz, 100);
        each->addVehicle(std::make_shared<VehicleSchema>(5, 0, "Horse"));
    }
    auto* const rebuy = WindowManager::open<RebuyWindow>(false, play.player.team->findVehicle(5));
    look("rebuy");
    tap(rebuy->Btn_Rebuy);
    play.client.wait(4);
    look("rebuy-done");
    rebuy->Close();
    // The travel offer is bought straight from its table entry, without a shop window, and the
    // wait leaves time for the answer and what it shows.
    DoBuy(nullptr, {*Data::LoadedTable<StoreTable>().Get("TravelOffer")});
    play.client.wait(6);
    look("rebuy-purchase");
}

} // namespace
} // namespace game
