// Whoever sells something, and what changes a character.
#include "client/hud/PopUps.h"
#include "client/hud/quests/QuestPopUp.h"
#include "client/news/events/EventDataManager.h"
#include "client/store/changes/StoreChangeClassWindow.h"
#include "client/store/changes/StoreChangeNameWindow.h"
#include "client/store/rules/StoreHelper.h"
#include "client/store/starterpacks/StarterPackMainWindow.h"
#include "client/store/traders/CollectorShopWindow.h"
#include "client/store/traders/EventShopWindow.h"
#include "client/store/traders/NpcShopWindow.h"
#include "client/ui/windows/Ways.h"
#include "data/events/EventRewardItemUnit.h"
#include "messages/store/BuyItem.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/store/EventShops.h"
#include "sync/SynchronizerMem.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/client/TraderVisit.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

// Gives the visiting hero money and a dozen each of three trophies, so that buying, selling and
// collecting have something to show.
class TraderScreens : public TraderVisit {
protected:
    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        giveGold(12'345);
        giveCrystals(450);
        for (const char* const thing : {"WolfPelt", "GoblinEar", "OgreTusk"}) give(thing, 12);
        rest(4); // the name of the field has been told
    }
    void look(const char* name) {
        rest();
        window.lookUprightToo(name);
    }
    // Visits a trader, checks that the expected window came and looks at it. It returns nothing
    // because ASSERT_TRUE needs a void function, so the tests fetch the window from the
    // WindowManager afterwards.
    template <class Window>
    void show(const char* id, const char* words, const char* picture) {
        auto* const shop = visit<Window>(id, words);
        ASSERT_TRUE(shop) << id;
        look(picture);
    }

    // The client lives in the base class and is therefore ready when this display is built from
    // it.
    TestWindow window{play.client};
};

TEST_F(TraderScreens, ShowTheSmithsGoods) {
    visit<NpcShopWindow>("Village.Blacksmith", "SmithShop"); // for a quest
    // The first visit may bring up a quest. It is taken here so that it does not lie over the menu
    // when the second visit is looked at.
    if (play.ui().popups->quest.isActive()) click(play.ui().popups->quest->Btn_Receive);
    show<NpcShopWindow>("Village.Blacksmith", "SmithShop", "trader-menu");
    auto* const shop = WindowManager::get<NpcShopWindow>(false);
    click(shop->Btn_Buy);
    look("trader-goods");
    click(tile(*shop->grid, "HealingPotion"));
    look("trader-potion");
    click(tile(*shop->grid, "RecipeCopperRing"));
    look("trader-recipe");
    // The buying part is closed before the selling part is opened, so the cart is seen without the
    // goods.
    click(shop->Btn_CloseBuy);
    click(shop->Btn_Sell);
    look("trader-cart");
}

TEST_F(TraderScreens, ShowTheTrappersGoods) {
    show<CollectorShopWindow>("Village.Trapper", "TrapperShop", "trader-trapper");
    auto* const shop = WindowManager::get<CollectorShopWindow>(false);
    click(tile(*shop->grid, "TrapperBell"));
    look("trader-bell");
}

TEST_F(TraderScreens, ShowThePedlarsGoods) {
    // The shops are opened in the server's battle, and the pedlar reaches the client's world some
    // time later. That is why the test waits for him instead of looking him up once.
    EventShops::open(*play.player.there().battle);
    LobbyNpc* pedlar = nullptr;
    play.client.until(
        [&] {
            // Entries without an npc are skipped. The search runs through all of them, so with
            // several event shops the last one found is kept.
            for (const auto& [id, npc] : play.world().npcs().all())
                if (npc && npc->npcPoint->npcType == NpcType::EventShop) pedlar = npc;
            return pedlar != nullptr;
        },
        10);
    ASSERT_TRUE(pedlar);
    pedlar->onClick();
    // A click does not open the shop at once, so the test waits for the window before it reaches
    // for the grid.
    ASSERT_TRUE(play.client.until([] { return WindowManager::isOpened<EventShopWindow>(); }, 30));
    look("trader-pedlar");
    auto* const shop = WindowManager::get<EventShopWindow>(false);
    click(shop->grid->getFirst()->get<StoreListItem>());
    look("trader-pedlar-thing");
}

TEST_F(TraderScreens, ShowChangesOfTheHero) {
    const auto& table = Data::LoadedTable<StoreTable>();
    leadTo({"StoreChangeNameWindow"}, table.Get("NewName"));
    look("change-name");
    WindowManager::get<StoreChangeNameWindow>(false)->Close();
    // The ids count up from 900 by the size of the bag. The sword gets 900 only because the bag is
    // empty at that point, and findItem(900) below relies on it; anything put in earlier would
    // shift the ids.
    for (const char* const thing : {"FineSword_B", "FineShield_A", "FinePlateGloves"})
        mine().inventory.addItem(makeItem(thing, 900 + mine().inventory.items.size()));
    leadTo({"StoreChangeClassWindow"}, table.Get("NewClass"));
    look("change-class-first");
    auto& change = *WindowManager::get<StoreChangeClassWindow>(false);
    change.dropdown->setLoudly(2);
    change.onSelected(mine().findItem(900));
    look("change-class");
}

TEST_F(TraderScreens, ShowAStarterPack) {
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
    // The list of events has to be asked for and received before the purchase, because the starter
    // pack is later looked up in it.
    EventDataManager::Instance->reqEventDataList();
    rest();
    // The reply is handed to the same StoreHelper function that deals with purchases, and the
    // starter pack window is expected to open from there.
    ask(&play.ui(), buyOne("FirstWeek"),
        [](const NetMsg::BuyItem::Result& reply) { StoreHelper::onBuyResult(reply); });
    rest();
    ASSERT_TRUE(WindowManager::isOpened<StarterPackMainWindow>());
    look("starterpack");
    const auto pack =
        EventDataManager::Instance->getEventData(EventDataManager::Instance->getAbleStarterPackIds().front());
    // The pack is stretched on a clone and written back in one go, so the window never works with
    // a half-filled list.
    const auto longer = SynchronizerMem::Clone(*pack);
    // Adds days 8 to 28 by copying from the first seven rewards. The remainder stays between 0 and
    // 6, so the growing list does not change what is copied: day 8 copies index 1 and gets
    // position 7, day 28 copies index 0 and gets position 27. At least seven rewards must be there
    // to begin with.
    for (int32_t day = 8; day <= 28; ++day) {
        // A new unit is made for each day, because changing the position on a shared one would
        // move the original reward as well.
        const auto more = std::make_shared<EventRewardItemUnit>(*longer->rewards.get()[day % 7]);
        more->pos = day - 1;
        longer->rewards.edit().push_back(more);
    }
    *pack = *longer;
    // The pack was changed behind the window's back, so the windows are told to draw themselves
    // again.
    WindowManager::Invalidate();
    look("starterpack-month");
}

} // namespace
} // namespace game
