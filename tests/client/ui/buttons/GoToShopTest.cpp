/*
 * Checks the way from something the player lacks to the menu of the store that sells it.
 * ButtonHandler chooses a menu, asks in a message window and opens the store on a yes; where there
 * is no way it returns false, in some cases with a toast. The store of the fixture only notes what
 * was opened, so that each case comes down to one text. Guild stores and the lock are tested
 * through DoGoToShop, which opens without asking first.
 */
#include <gtest/gtest.h>

#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/IStore.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EnumUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/store/StoreData.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using Menu = StoreMenuCategory;

struct GoToShop : testing::Test {
    TestEngine engine;
    TestTexts texts;
    struct Store : IStore {
        std::string opened;
        Menu found = Menu::None;
        bool sellsGold = true;

        bool sells(Menu) override { return sellsGold; }
        // While nothing is set as found, the caller's own choice comes back, so a test sees which
        // menu ButtonHandler would fall back on.
        Menu FindMenuCategory(RewardType, Menu otherwise) override {
            return found == Menu::None ? otherwise : found;
        }
        bool open(Menu menu, const StoreData* entry) override {
            // The entry may be null; then the menu stands alone, without a slash.
            opened = toText(menu) + (entry ? "/" + entry->id : "");
            return true;
        }
        bool openGuild(const StoreData*) override {
            opened = "guild";
            return true;
        }
    } store;

    GoToShop() {
        // Each text is its own key, so the message tells which one was looked up.
        for (const char* key : {"gotoshop_gold", "gotoshop_crystal", "gotoshop_topaz",
                                "gotoshop_consumption_2", "gotoshop_material", "more"}) {
            texts.set("messagewindow", key, key);
        }
    }
    // The old window is closed first, so that it cannot be taken for the answer to this offer. The
    // result is "no", or the question and the opened menu, as in "gotoshop_gold Gold".
    std::string opens(const std::function<bool()>& offer) {
        store.opened.clear();
        MessageWindow::CloseWnd();
        if (!offer()) return "no";
        const std::string text = messageText();
        MessageWindow::GetMessageWindow()->OnYes();
        return text + " " + store.opened;
    }
};

TEST_F(GoToShop, AsksForTheMenuThatSellsWhatIsMissing) {
    // Warp points have no menu of their own and lead to Consumption; Mileage is sold nowhere.
    // OnGoToShop_Point puts the caller's text in place of the usual question and picks its menu
    // differently: for Topaz it is Gold.
    const std::pair<std::function<bool()>, const char*> cases[] = {
        {[] { return ButtonHandler::OnGoToShop(RewardType::Gold); }, "gotoshop_gold Gold"},
        {[] { return ButtonHandler::OnGoToShop(RewardType::Crystal); }, "gotoshop_crystal Crystal"},
        {[] { return ButtonHandler::OnGoToShop(RewardType::Topaz); }, "gotoshop_topaz Topaz"},
        {[] { return ButtonHandler::OnGoToShop(RewardType::WarpPoint); },
         "gotoshop_consumption_2 Consumption"},
        {[] { return ButtonHandler::OnGoToShop(RewardType::Mileage); }, "no"},
        {[] { return ButtonHandler::OnGoToShop_Package(); }, "gotoshop_material Package"},
        {[] { return ButtonHandler::OnGoToShop_Point("more", RewardType::Topaz); }, "more Gold"},
        {[] { return ButtonHandler::OnGoToShop_Point("more", RewardType::ArenaPoint); }, "more Consumption"},
    };
    for (const auto& [offer, expected] : cases) EXPECT_EQ(opens(offer), expected);

    store.sellsGold = false;
    EXPECT_EQ(opens(ButtonHandler::OnGoToShop_Gold), "no");
    EXPECT_EQ(toast(), "The store does not have that.");
    // A menu that is found counts even though sells still says no. The question stays the one for
    // gold, but the way leads to Package.
    store.found = Menu::Package;
    EXPECT_EQ(opens(ButtonHandler::OnGoToShop_Gold), "gotoshop_gold Package");
}

TEST_F(GoToShop, GuildStoresAskForAGuild) {
    StoreData castle, high;
    castle.guildLevel = -1;
    high.guildLevel = 5;
    // One text for both outcomes: what the store opened, or the toast that explains the refusal.
    const auto go = [&](const StoreData* entry) {
        store.opened.clear();
        return ButtonHandler::DoGoToShop(Menu::Guild, entry) ? store.opened : toast();
    };
    EXPECT_EQ(go(nullptr), "Only members of a guild may buy here.");

    const SampleData data;
    DataStore::init();
    GuildSchema row;
    row.Id = 3;
    // He is a member now, but nothing has told the guild's level. A menu without an entry opens
    // all the same, while an entry that needs level 5 is refused until it is known.
    Session::init().guildJoinState = std::make_shared<GuildJoinStateSchema>(row, 1, GuildMemberType::Member);
    EXPECT_EQ(go(nullptr), "guild") << "its level is not known yet";
    EXPECT_EQ(go(&high), "Your guild needs a higher level.");
    NetMsg::GuildGetBasicInfo::Result info;
    info.guildInfo = std::make_shared<GuildSchema>(row);
    DataStore::instance().onGuildInfo(info);
    EXPECT_EQ(go(nullptr), "guild");
    EXPECT_EQ(go(&castle), "Only the guild that holds a castle may buy here.");
    EXPECT_EQ(go(&high), "Your guild needs a higher level.");

    // The experience for everything up to level 4 is enough for the level 5 that the second entry
    // needs. The same info object is changed and has to be handed over again before the store
    // learns of it.
    info.guildInfo->exp = static_cast<int32_t>(Data::LevelTable()->GetTotalExp("guild", 4, GradeType::None));
    info.castleOwned = "castle";
    DataStore::instance().onGuildInfo(info);
    EXPECT_EQ(go(&castle), "guild");
    EXPECT_EQ(go(&high), "guild");
    // Both the data and the session are shared, so they are emptied for the tests that follow.
    DataStore::init();
    Session::release();
}

TEST_F(GoToShop, ALockedStoreStaysClosed) {
    // Locks the store alone. Neither a menu nor the id of an entry gets as far as opening anything
    // then.
    struct Locks : ContentLocks {
        bool isLock(ContentLockType type, bool) override { return type == ContentLockType::Store; }
    } locks;
    EXPECT_FALSE(ButtonHandler::DoGoToShop(Menu::Gold, nullptr));
    EXPECT_FALSE(ButtonHandler::OnGoToShop("no such entry"));
    EXPECT_EQ(store.opened, "");
}

} // namespace
} // namespace game
