#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <string>

#include "client/app/modules/ModuleManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/store/InAppMgr.h"
#include "client/store/payment/IAPSystem_StoreIAP.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Group.h"
#include "engine/device/SimulatedStore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/web/PlatformServer.h"
#include "tests/support/Changeable.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestPlatform.h"

namespace game {

// A player who pays in a simulated store. The game may be killed at any time: restart() begins it again, with
// the same store, server and account.
class PlayedPayments : public testing::Test {
protected:
    TestClient client;
    const TempFolder folder;
    std::unique_ptr<SimulatedStore> store;
    TestGame game{folder.path / "accounts"};
    std::unique_ptr<TestPlayer> player;
    const Type* system = &typeOf<IAPSystem_StoreIAP>();

    PlayedPayments() {
        auto& second = changeable(*Data::LoadedTable<StoreTable_Group>().findGroupUnit("AdventurerPack"));
        second.parentStoreId = {}; // each pack may be bought at once
        start();
    }
    ~PlayedPayments() override {
        stop();
        InAppMgr::systemType = nullptr;
        InAppMgr::purchases.init({});
        IAPSystemBase::marketType = PlatformUtil::platform;
        IAPSystemBase::ownPlatformServer.clear();
        IAPSystemBase::longestCharge = 60;
    }

    void start() {
        store = std::make_unique<SimulatedStore>(folder.path / "store.json");
        IAPSystemBase::marketType = Platform::Android;
        IAPSystemBase::longestCharge = 1e9; // frames are faster than web requests
        InAppMgr::systemType = system;
        platformServer.of(game.server).open(game.server, store->key());
        IAPSystemBase::ownPlatformServer = platformServer.of(game.server).address();
        ModuleManager::ClearError();
        auto* const owner = SceneObject::create("start")->add<Component>();
        owner->start(ModuleManager::AddModule<WebPlatformClient>());
        owner->start(ModuleManager::AddModule<LoginModule>());
        signIn();
        connect();
    }
    void signIn() {
        player = std::make_unique<TestPlayer>(game, "Hunter", "Crusader");
        auto user = std::make_shared<LoginStep::User>();
        user->userNid = player->there().account->id;
        LoginModule::Instance->SetStep(user);
    }
    // Connects the client to the store that is in use now.
    void connect() {
        ModuleManager::ReleaseModule<InAppMgr>();
        SceneObject::create("start")->add<Component>()->start(ModuleManager::AddModule<InAppMgr>());
        InAppMgr::Instance->initStartIAP();
        const auto list = records().list();
        InAppMgr::SetPurchaseInfos({list.begin(), list.end()});
        client.until([] { return InAppMgr::IsAbleInAppSystem(); }, 1);
    }
    void stop() {
        ModuleManager::Release();
        player.reset();
        store.reset();
        game.server.wire.lag = 0;
        game.server.wire.hangUp();
        client.soon([&] { return game.server.players.empty(); });
    }
    void restart() {
        stop();
        start();
    }

    PlatformPurchases& records() { return platformPurchases.of(player->there()); }
    static IAPSystemBase& payments() { return *InAppMgr::GetIAPSystem(); }
    static const StoreData* row(const char* id) { return Data::LoadedTable<StoreTable>().Get(id); }

    // How the client and the server see all purchases: "ReadyForConfirm/ReadyForConfirm ".
    std::string states() {
        std::string all;
        for (const auto& each : InAppMgr::purchases.purchaseInfos()) {
            const auto* const there = records().find(each->payload.get());
            all += toText(each->GetState()) + "/" + (there ? toText(there->GetState()) : "none") + " ";
        }
        return all;
    }
    // Goes on until it is so, also over waits of some minutes.
    ::testing::AssertionResult becomes(const std::string& wanted) {
        if (client.soon([&] { return states() == wanted; })) return ::testing::AssertionSuccess();
        return ::testing::AssertionFailure() << states() << "in place of " << wanted;
    }
    // What that platform server is asked next, 5 seconds from now at the latest; empty for nothing.
    std::string askedOf(TestPlatform& platform) {
        std::vector<std::string> asked;
        client.soon([&] {
            if (asked.empty()) asked = platform.asked();
            return !asked.empty();
        });
        return asked.empty() ? "" : asked[0];
    }
    void wait(float time) { client.wait(time); }
    // Pays for each StarterPack at the store, one by one: the platform server accepts only the first ones.
    void payFor(const std::vector<std::string>& payloads, size_t accepted,
                const PlatformPurchases& purchases) {
        // The store sells the next one when it knows that the last one has arrived.
        const auto isSettled = [&] {
            const auto products = store->products();
            const auto pack = std::ranges::find(products, "StarterPack", &OutsideStore::Product::id);
            return pack->transactionId.empty();
        };
        for (size_t i = 0; i < payloads.size(); ++i) {
            store->buy("StarterPack", payloads[i]);
            if (i < accepted)
                client.soon(isSettled);
            else
                wait(10);
            EXPECT_EQ(purchases.find(payloads[i])->GetState() == PurchaseState::ReadyForConfirm, i < accepted)
                << i;
        }
    }
    void receive() {
        const auto ready = InAppMgr::purchases.GetMainPurchaseInfos_ReceiveAble();
        ASSERT_FALSE(ready.empty());
        int32_t result = 0;
        InAppMgr::ReceivePurchase(ready[0], [&](int32_t how) { result = how; });
        client.soon([&] { return result != 0; });
    }
    // How many potions he has, on both sides. Each StarterPack brings ten.
    int32_t potions() const {
        const auto potion = itemNumber("SmallHealingPotion");
        const int32_t count = player->theirs().inventory.countMaterial(potion);
        EXPECT_EQ(player->team->inventory.countMaterial(potion), count);
        return count;
    }
};

} // namespace game
