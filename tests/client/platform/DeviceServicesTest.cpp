// Links, reviews and keys: what the game tells the device and hears from it.
#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/stores/IStore.h"
#include "client/platform/AppReviewMgr.h"
#include "client/platform/InputBridgeManager.h"
#include "client/widgets/links/DeepLinkModule.h"
#include "core/text/Format.h"
#include "data/store/StoreData.h"
#include "engine/device/ServiceKits.h"
#include "tests/support/Finish.h"
#include "tests/support/PlayedField.h"
#include "tests/support/login/TestEdition.h"

namespace game {
namespace {

// A link is kept until the next time the player enters a field, then opened once. Being in a field
// already when it arrives is not enough.
TEST(DeviceServices, ALinkLeadsToTheStoreOnceThePlayerIsInAField) {
    // The store is handed to nobody: that it exists is enough for the module to find it.
    struct Store : IStore {
        std::string opened;
        bool open(StoreMenuCategory menu, const StoreData* entry) override {
            opened += toText(menu) + "/" + entry->id + " ";
            return true;
        }
    } store;
    PlayedField play("WolfMeadow");
    finish(play.client, ModuleManager::AddModule<DeepLinkModule>());
    // Only the third link names something to open. The malformed one after it must not displace
    // what the third has left waiting.
    for (const char* link : {"", "vexa://store", "vexa://store?HealingPotion", "vexa://a?b?c"}) {
        Application::linkOpened(link);
    }
    EXPECT_EQ(store.opened, "");
    play.travel("WolfMeadow");
    EXPECT_TRUE(play.client.soon([&] { return !store.opened.empty(); }));
    // Entering a field again opens nothing more, because the link has been used up.
    play.travel("WolfMeadow");
    play.client.frames(30);
    EXPECT_EQ(store.opened, "NpcShopBegin/HealingPotion ");
}

TEST(DeviceServices, TheLinkThatStartedTheGameCountsOnce) {
    TestEngine engine;
    // The start link stays set for the whole test, so the second round shows that the module
    // itself knows it has been read.
    Application::startLink = "vexa://store?HealingPotion";
    for (const char* const wanted : {"HealingPotion", ""}) { // new content has all modules begin anew
        finish(engine, ModuleManager::AddModule<DeepLinkModule>());
        EXPECT_EQ(ClientSaveData::DeepLinkItemID.get(), wanted);
        // Emptied by hand, as if the store had used it; if the second start read the link again,
        // the id would be back.
        ClientSaveData::DeepLinkItemID.set("");
        ModuleManager::ReleaseModule<DeepLinkModule>();
    }
}

TEST(DeviceServices, AsksForAReviewOnce) {
    struct Prompt : ReviewPrompt {
        int prepared = 0, shown = 0;
        bool works = true;
        Task<bool> prepare() override {
            ++prepared;
            co_return works;
        }
        Task<> show() override {
            ++shown;
            co_return;
        }
    } prompt;
    TestEngine engine;
    ModuleManager::ClearError();
    finish(engine, ModuleManager::AddModule<AppReviewMgr>());
    AppReviewMgr::callAppReview();
    // The second call neither prepares nor shows anything, even though no frame has passed since
    // the first.
    AppReviewMgr::callAppReview();
    engine.frames(3);
    EXPECT_TRUE(prompt.prepared == 1 && prompt.shown == 1);
}

// The keys are announced when the module starts, and only for a fitting build stage: nothing for
// the edition as it comes, both groups for CEDAR.
TEST(DeviceServices, TellsTheKeysWhereAPhonesProgramRunsAtADesktop) {
    struct Keys : InputMapping {
        std::string told;
        void announce(const std::vector<Group>& groups) override {
            for (const Group& group : groups) {
                told += group.name + ":";
                for (const Action& each : group.actions) {
                    // Writes name, id and key code, as in "Map=4/41". The ids run on across the
                    // groups: Moving ends with 3 and MenuOpen begins with 4.
                    told += format(" {0}={1}/{2}", each.name, each.id, each.keyCode);
                }
                told += "\n";
            }
        }
    } keys;
    TestEngine engine;
    TestEdition edition;
    ModuleManager::ClearError();
    finish(engine, ModuleManager::AddModule<InputBridgeManager>());
    EXPECT_EQ(keys.told, "");
    // The module has to start anew to see the changed build stage, so the running one is released
    // first.
    ModuleManager::Release();
    edition.settings.buildStage = BuildStage::CEDAR;
    finish(engine, ModuleManager::AddModule<InputBridgeManager>());
    EXPECT_EQ(keys.told,
              "Moving: UP=0/51 Down=1/47 Left=2/29 Right=3/32\n"
              "MenuOpen: Map=4/41 Store=5/49 Inven=6/37 Battle=7/43 Menu=8/44\n");
}

} // namespace
} // namespace game
