// New names and classes that the store sells.
#include "client/news/PeriodItemManager.h"
#include "client/store/changes/StoreChangeClassWindow.h"
#include "client/store/changes/StoreChangeNameWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/windows/Ways.h"
#include "data/characters/ChrData.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/ItemSlotType.h"
#include "messages/inventory/TempInventory.h"
#include "messages/login/Teams.h"
#include "records/team/skills/ShortcutSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "tests/support/BothSides.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"
#include "tests/support/client/TraderVisit.h"
#include "tests/support/steps/BuyOne.h"

namespace game {
namespace {

// Opens the windows for a new name and a new class as the store does and goes through their
// refusals up to the purchase. Results are checked on the client's and on the server's copy of the
// hero.
class StoreChange : public TraderVisit {
protected:
    // As the store does when the player taps that entry.
    template <class Window>
    Window& open(const char* window, const char* entry) {
        // The window is opened by its name, and the cast to a reference throws if another type
        // answers to that name. The rest before it gives the window time to open.
        leadTo({window}, Data::LoadedTable<StoreTable>().Get(entry));
        rest();
        return dynamic_cast<Window&>(*WindowManager::get(window, false));
    }
    void choose(const StoreChangeClassWindow& window, std::string_view race) {
        // Looks for the class by the text that the player sees, so the tests do not depend on the
        // order of the options. The failed assertion leaves only this helper, not the test that
        // called it.
        const auto& options = window.dropdown->options();
        const auto found = std::ranges::find(options, race, &Dropdown::Option::text);
        ASSERT_NE(found, options.end());
        window.dropdown->setLoudly(static_cast<int32_t>(found - options.begin()));
        rest();
    }
};

TEST_F(StoreChange, LeadsBackToTheStoreByTheBackKey) {
    auto* const store = WindowManager::open<StoreWindow>(true);
    for (const char* const each : {"StoreChangeNameWindow", "StoreChangeClassWindow"}) {
        const WidgetWindow& window = open<WidgetWindow>(each, "NewName");
        pressKey(Key::escape);
        rest();
        EXPECT_FALSE(window.isActive());
        // The back key closes just the upper window, so the store must be there for the second
        // round, too.
        EXPECT_TRUE(store->isActive()) << each;
    }
}

TEST_F(StoreChange, GivesANewNameThatIsFree) {
    const Neighbour mira{play, "Mira", 10};
    auto& window = open<StoreChangeNameWindow>("StoreChangeNameWindow", "NewName");
    // Ten gold is far below the price of 3000, and the name is still empty. The message about the
    // price has to come before any complaint about the name.
    giveGold(10);
    click(window.Btn_Confirm);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive()) << "the price comes first";
    click(MessageWindow::GetMessageWindow()->Btn_No);
    giveGold(6000);
    // The first two names are refused with the window still open, so the player can correct them.
    // The taken one closes it. An empty name has no text to compare, so only the window is
    // checked.
    const std::tuple<const char*, const char*, bool> refused[] = {
        {"", "", true},
        {"Hun<ter", "A name needs plain letters: none like ä or é, and no special signs.", true},
        {"Mira", "Somebody has that name already.", false}};
    for (const auto& [name, why, staysOpen] : refused) {
        window.inputName->setText(name);
        click(window.Btn_Confirm);
        if (*why) EXPECT_EQ(toast(), why);
        EXPECT_EQ(window.isOpened(), staysOpen) << name;
    }
    // None of the refusals has cost anything.
    EXPECT_EQ(theirs().team.gold, 6000);
    // The taken name has closed the window, so it is opened again, and the same reference serves
    // for it.
    open<StoreChangeNameWindow>("StoreChangeNameWindow", "NewName");
    window.inputName->setText("A name that is far too long");
    // The field cuts the text at 12 characters, which leaves "A name that " with its last space.
    EXPECT_EQ(window.inputName->text().size(), 12U);
    // The spaces around the name are dropped before it is asked for.
    window.inputName->setText(" Robin ");
    click(window.Btn_Confirm);
    EXPECT_FALSE(window.isOpened());
    // The 6000 gold less the price of 3000, on the client as well as on the server.
    for (const TeamInfo* const each : bothSides(play.player)) {
        EXPECT_EQ(each->Name(), "Robin");
        EXPECT_EQ(each->team.gold, 3000);
    }
    EXPECT_EQ(play.hero().teamName(), "Robin");
    EXPECT_EQ(play.there().teamName(), "Robin");
    EXPECT_EQ(play.difference(), "");
}

TEST_F(StoreChange, MakesAnotherClassOfTheHero) {
    giveCrystals(2000);
    const int64_t crystals = theirs().GetTotalCrystal();
    // Both sides get the sword under the same number, so that the server finds the one chosen in
    // the client's window.
    for (TeamInfo* const each : bothSides(play.player)) each->inventory.addItem(makeItem("FineSword_C", 77));
    auto& window = open<StoreChangeClassWindow>("StoreChangeClassWindow", "NewClass");
    click(window.Btn_Confirm);
    EXPECT_EQ(toast(), "Choose a class first.");
    // As long as no class is chosen there is nothing that could be changed along with it.
    EXPECT_TRUE(window.itemSelectWidget->getFullResItems().empty());
    choose(window, "Dark wizard");
    click(window.Btn_Confirm);
    EXPECT_EQ(toast(), "Please tick both notes first.");
    for (const auto& each : window.agrees) play.client.click(each);
    // The sword is not changed by itself: the player picks it, and pays for it besides the class.
    window.onSelected(mine().findItem(77));
    rest();
    click(window.Btn_Confirm);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    // The hero is read from the accounts, since he is no longer in the field when the change is
    // done.
    const TeamInfo& changed = *play.game.server.accounts.character(play.player.team->Id());
    EXPECT_EQ(changed.raceType(), "DarkWizard");
    EXPECT_EQ(changed.chrData()->GetId(), changed.raceType());
    EXPECT_EQ(changed.level(), 12);
    EXPECT_LT(changed.GetTotalCrystal(), crystals - 100) << "the sword has its own price";
    // The thing keeps its number 77 and becomes the matching weapon of the new class.
    EXPECT_EQ(changed.findItem(77)->data()->strId, "FineStaff_C");
    changed.inventory.foreachEquipItems([&](const std::shared_ptr<ItemSchema>& item) {
        EXPECT_EQ(item->data()->canApplyByRace(changed.raceType()), ApplyResult::Success)
            << item->data()->strId.get();
    });
    // The loop above would also pass with nothing worn, so the weapon is asked for by itself.
    EXPECT_TRUE(changed.inventory.getEquipItem(ItemSlotType::Equip_Weapon));

    // He has left his field: there is no way but to the characters.
    const auto& wire = play.game.server.wire;
    MessageWindow::ShowOk("purchase.success"); // in its place
    play.client.frames(3);
    // The message alone sends nothing. Only closing it, here by the escape key, asks for the
    // characters, and that once.
    EXPECT_TRUE(wire.all<NetMsg::GoToSelectChr>().empty());
    pressKey(Key::escape);
    EXPECT_TRUE(play.client.soon([&] { return wire.all<NetMsg::GoToSelectChr>().size() == 1; }));
}

// In the second set, which may be in use, the new class has no skill at all.
TEST(NewClass, BeginsWithItsSkillInUseAndKeepsThePotions) {
    const TestClient client;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader", 30);
    player.theirs().cashInfo.Add(Platform::Free, 100);
    // The second set is in use before the change, counted from 0, and the first one has to be in
    // use after it.
    player.theirs().team.skillPresetNumber = 1;
    player.theirs().addShortcutSlot(ShortcutSlotIdx::QuickSlot0, itemNumber("HealingPotion"), true);
    // Asks the server directly, without the window, so only its side of the change is tested.
    player.ask(buyOne("NewClass", "DarkWizard"));
    const TeamInfo& changed = *game.server.accounts.character(player.team->Id());
    std::map<ShortcutSlotIdx, int32_t> slots;
    for (const auto& each : changed.shortcuts) slots[each->slot()] = each->value;
    EXPECT_EQ(changed.skillPresetIndex(), 0);
    EXPECT_TRUE(slots.contains(ShortcutSlotIdx::SkillSlot_1_0));
    // A slot that is not there reads as 0 here, which fails the comparison just as a wrong item
    // would.
    EXPECT_EQ(slots[ShortcutSlotIdx::QuickSlot0], itemNumber("HealingPotion"));
}

// The time of a thing is over while the player still thinks about the change.
TEST_F(StoreChange, WhatIsGoneDoesNotChangeWithHim) {
    // This module takes in the notice below, so it has to run before that is pushed.
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<PeriodItemManager>());
    mine().inventory.addItem(makeItem("FineSword_C", 77));
    auto& window = open<StoreChangeClassWindow>("StoreChangeClassWindow", "NewClass");
    choose(window, "Dark wizard");
    window.onSelected(mine().findItem(77));
    // This is the price for the sword alone; it goes to 0 once the sword drops out of the choice.
    EXPECT_EQ(window.priceItemChange->tmp_num->text, "40");
    NetMsg::PeriodExpireInfoNotify news;
    news.expiredId = 77;
    play.player.there().push(news);
    rest();
    EXPECT_EQ(window.priceItemChange->tmp_num->text, "0");
}

} // namespace
} // namespace game
