/*
 * Checks the window of pets and, where they behave alike, that of vehicles: the order of the list,
 * who is chosen, names, locks, searches, summons and companions whose time is up. Most tests bring
 * companions to both sides, act through taps and clicks, and then look at the client's record as
 * well as the server's. Requests sent with player.refused() go past the window and test the
 * server's own rules. Where chance or time plays a part, end times are set into the past and the
 * step is repeated a limited number of times.
 */
#include "client/skills/pets/PetWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/stores/IStore.h"
#include "client/news/CollectionNotifierCache.h"
#include "client/news/NotifierManager.h"
#include "client/news/PeriodItemManager.h"
#include "client/skills/pets/PetBtn.h"
#include "client/skills/pets/PetSearchResultWidget.h"
#include "client/skills/pets/PetSearchWidget.h"
#include "client/skills/pets/PetSummonWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/StoreLockManager.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ExpiredAlertWidget.h"
#include "core/time/TimeUtil.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/PetUpgradeTable.h"
#include "data/pets/VehicleTable.h"
#include "data/pets/VehicleUpgradeTable.h"
#include "engine/device/Input.h"
#include "messages/pets/PetSearches.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "messages/store/BuyItem.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/client/PlayedCompanions.h"

namespace game {
namespace {

using testing::ElementsAre;

// Adds nothing of its own. The name makes these tests a suite, and the helpers come from
// PlayedCompanions.
class PetWindowTest : public PlayedCompanions {};

// --- The list ---

TEST_F(PetWindowTest, TheBestComeFirstAndUnknownOnesLast) {
    // Brought in a mixed order of kinds and ids, so that the expected order cannot come about by
    // itself. Nobody is a kind without a row in the table.
    for (const auto& [kind, id] :
         {std::pair("Owl", 14), {"Nobody", 11}, {"Owl", 12}, {"Fox", 15}, {"Fox", 13}}) {
        bringPet(kind, id);
    }
    // Written in lower case on purpose: sorted by plain character codes it would come after every
    // capital letter.
    addRow(changeable(*Data::PetTable()), "bear").grade = GradeType::B;
    bringPet("bear", 16);
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    EXPECT_THAT(idsOf<PetBtn>(*window->list), ElementsAre(13, 15, 16, 12, 14, 11));
    EXPECT_FALSE(rowsOf<PetBtn>(*window->list).back()->grade->object()->activeSelf());
    // Turns the kinds round but not the rest: within a kind the ids still rise, and the unknown
    // pet stays at the end instead of coming first.
    click(window->Tab_SortDesc);
    EXPECT_THAT(idsOf<PetBtn>(*window->list), ElementsAre(12, 14, 16, 13, 15, 11))
        << "the letter case of their kinds does not count";
    tap(*window->list, 11);
    EXPECT_EQ(window->selected()->Id, 11u) << "nobody knows it, but it can be looked at";
}

TEST_F(PetWindowTest, AVehicleWithoutStrengthHasAnEmptyGauge) {
    // With a maximum of 0 the share of strength would be 0 divided by 0. The gauge has to show 0
    // instead.
    addRow(changeable(*Data::VehicleTable()), "Ghost").maxFatigue = 0;
    auto* const tile = Templates::make<VehicleBtn>("Ui/Widgets/VehicleBtn", client.canvas());
    tile->Set(bringVehicle("Ghost", 31), true);
    EXPECT_EQ(tile->fatigueGauge->value(), 0);
}

TEST_F(PetWindowTest, ATileTellsWhoIsTiredLeavesOrCanBeExchanged) {
    const auto horse = bringVehicle("Horse", 16);
    // Fatigue is strength already spent: 140 - 40 leaves the 100 on the label.
    horse->fatigue = 40;
    auto* const tile = Templates::make<VehicleBtn>("Ui/Widgets/VehicleBtn", client.canvas());
    tile->Set(horse, true);
    EXPECT_EQ(tile->tmp_fatigueLabel->text, "100 / 140");
    EXPECT_TRUE(tile->rebuyable->activeSelf());
    EXPECT_FALSE(tile->expiredAlert->object()->activeSelf());
    // One flag takes away the mark for an exchange, and an end time in the near future brings the
    // alert. The tile shows both after another Set().
    horse->SetFlag(PetVehicleFlag::Rebought);
    horse->periodEndTime = TimeUtil::GetCurrentUSec() + 7200;
    tile->Set(horse, true);
    EXPECT_FALSE(tile->rebuyable->activeSelf());
    EXPECT_TRUE(tile->expiredAlert->object()->activeSelf());
}

// --- Who is chosen ---

TEST_F(PetWindowTest, APetComesAlongAndRestsAgain) {
    bringPet("Owl", 21);
    bringPet("Fox", 22);
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    EXPECT_EQ(window->selected()->Id, 21u) << "the first one that he has got";
    tap(*window->list, 22);
    click(window->desc->Btn_Equip);
    EXPECT_EQ(mine().team.selectedPetId, 22u);
    EXPECT_EQ(player.theirs().team.selectedPetId, 22u);
    // One button takes the place of the other, depending on whether the pet shown is with the
    // player.
    EXPECT_FALSE(window->desc->Btn_Equip->object()->activeSelf());
    click(window->desc->Btn_Unequip);
    // An id of 0 means that no pet is with him.
    EXPECT_EQ(player.theirs().team.selectedPetId, 0u);
}

// The second tap falls on the other button, which is there as soon as the server has answered.
TEST_F(PetWindowTest, WhoTapsTwiceTakesItAlongAsWell) {
    bringPet("Owl", 21);
    auto* const window = WindowManager::open<PetWindow>();
    client.wait(1);
    // Taken once, before the first tap. Both taps go to this spot as raw touches, whatever button
    // is there by then, which click() on a given button could not show.
    const Vector2 place = Rect::of(*window->desc->Btn_Equip->object()).center();
    for (int i = 0; i < 2; ++i) {
        Input::touch(1, place);
        client.frames(1);
        Input::lift(1);
        client.frames(1);
        // Waits for the server's answer after the first tap, so that the second meets the button
        // for sending the pet away. It must have no effect there.
        client.until([] { return mine().team.selectedPetId != 0; }, 1);
    }
    client.wait(1);
    EXPECT_EQ(player.theirs().team.selectedPetId, 21u);
}

TEST_F(PetWindowTest, ALockIsForWhomThePlayerHadChosen) {
    bringPet("Owl", 21);
    bringPet("Fox", 22);
    auto* const window = WindowManager::open<PetWindow>();
    // Slows the answer down so much that the player can choose another pet before it arrives.
    game.server.wire.lag = 400;
    click(window->Tab_Lock);
    client.wait(5.2f); // the interface does not wait any longer
    tap(*window->list, 22);
    client.until([] { return mine().findPet(21)->GetFlag(PetVehicleFlag::Locked); }, 10);
    client.frames(2);
    game.server.wire.lag = 0;
    // The lock belongs to the pet that was shown at the click, not to the one shown when the
    // answer comes.
    for (const TeamInfo* each : bothSides(player)) {
        EXPECT_TRUE(each->findPet(21)->GetFlag(PetVehicleFlag::Locked));
        EXPECT_FALSE(each->findPet(22)->GetFlag(PetVehicleFlag::Locked));
    }
    // The button shows the state of the pet now chosen, and that one is not locked.
    EXPECT_FALSE(window->Tab_Lock->selected());

    tap(*window->list, 21);
    // Locking goes through at once, while unlocking asks first. After no, the server still has the
    // lock.
    click(window->Tab_Lock);
    answerBox(&MessageWindow::Btn_No);
    EXPECT_TRUE(player.theirs().findPet(21)->GetFlag(PetVehicleFlag::Locked));
    click(window->Tab_Lock);
    answerBox(&MessageWindow::Btn_Yes);
    EXPECT_FALSE(player.theirs().findPet(21)->GetFlag(PetVehicleFlag::Locked));
}

TEST_F(PetWindowTest, WithoutPetsThereIsNothingToLock) {
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    int asked = 0;
    // Replaces the server's answer by one that counts, so that a request sent in vain would be
    // noticed.
    game.server.wire.answer<NetMsg::LockPet>([&](const NetMsg::LockPet& ask) {
        ++asked;
        return refusal(&ask, "pet.notfound");
    });
    // Called directly, so that the method itself is tested with nobody chosen and not merely the
    // button.
    window->OnLockToggle();
    client.wait(0.5f);
    EXPECT_EQ(asked, 0);
    EXPECT_FALSE(window->desc->object()->activeSelf());
    // With no row to point at, FindFirst() falls back to the window's own rectangle.
    EXPECT_EQ(&window->FindFirst(), &Rect::of(*window->object()));
}

TEST_F(PetWindowTest, APetGetsANameForATicket) {
    const struct : IStore {
    } nobodySells;
    const auto owl = bringPet("Owl", 21);
    auto* const window = WindowManager::open<PetWindow>();
    InputBoxWidget& box = *window->desc->nameChangeWidget;
    click(window->desc->Btn_rename);
    EXPECT_FALSE(box.object()->activeSelf()) << "without a ticket";
    // One ticket pays for Luna. The second has to survive the attempts that fail, as it is needed
    // for the server's checks below.
    giveStack("Pet_Rename", 2);
    const auto name = [&](const char* text) {
        click(window->desc->Btn_rename);
        box.input->setText(text);
        click(box.Btn_Confirm);
    };
    name("Luna & Co");
    EXPECT_EQ(toast(), textOf("toasts", "includespchar.checkname"));
    // The blank at the end is cut off before the name is sent. For the same reason the second
    // attempt counts as the name she already has and costs no ticket.
    name("Luna ");
    EXPECT_EQ(owl->customName, "Luna");
    EXPECT_EQ(player.theirs().findPet(21)->customName, "Luna");
    EXPECT_THAT(window->desc->desc->tmp_name->text, testing::HasSubstr("Luna"));
    name("Luna ");
    EXPECT_EQ(toast(), textOf("toasts", "name.equals"));
    EXPECT_TRUE(agrees());

    NetMsg::ChangePetName unfair;
    unfair.petId = 21;
    // Empty, unchanged, too long, and with markup. A ticket is still there, so the refusal is
    // about the name.
    for (const char* each : {"", "Luna", "A much longer name", "<b>"}) {
        unfair.nameToChange = each;
        EXPECT_EQ(player.refused(unfair), "pet.badname") << each;
    }
    // Taken from the server alone, hence after agrees(). The name that follows is a good one, so
    // what is missing now is the ticket.
    player.theirs().inventory.removeMaterial(4247, 1);
    unfair.nameToChange = "Sol";
    EXPECT_EQ(player.refused(unfair), "pet.noticket");
}

TEST_F(PetWindowTest, ANameIsForThePetThatIsShown) {
    bringPet("Owl", 21);
    bringPet("Owl", 22);
    giveStack("Pet_Rename", 1);
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    const SceneObject& box = *window->desc->nameChangeWidget->object();
    click(window->desc->Btn_rename);
    // A refresh of the windows must not close the box while the player is typing. Choosing another
    // pet must, or the name would go to the wrong one.
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_TRUE(box.active());
    tap(*window->list, 22);
    EXPECT_FALSE(box.active()) << "they look alike";
}

TEST_F(PetWindowTest, TheBackKeyClosesWhatLiesOverIt) {
    bringPet("Owl", 21);
    giveStack("Pet_Rename", 1);
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    PetDescPanel& desc = *window->desc;
    // Each button with the panel it opens. The back key has to close the panel first and leave the
    // window, which takes one more press.
    const std::pair<Component*, SceneObject*> panels[] = {{desc.Btn_rename, desc.nameChangeWidget->object()},
                                                          {desc.Btn_detail, desc.detailPanel}};
    for (const auto& [button, panel] : panels) {
        click(button);
        EXPECT_TRUE(panel->active());
        CloseBtn::DoClick();
        EXPECT_TRUE(window->isActive() && !panel->active()) << panel->name;
    }
    CloseBtn::DoClick();
    EXPECT_FALSE(window->isActive());
}

TEST_F(PetWindowTest, TheBackKeyClosesMealsAndFusions) {
    bringPet("Owl", 21);
    bringVehicle("Pony", 31);
    // Generic, as the two windows are different types. The buttons are held as plain Component
    // pointers so that one loop can take both.
    const auto check = [&](auto& window) {
        for (Component* const button : {window.Btn_Feed.get(), window.Btn_Combine.get()}) {
            click(button);
            CloseBtn::DoClick();
            client.frames(2);
            // The first press ends the meal or the fusion and leads back to the window. Not until
            // the next one does the window close.
            EXPECT_TRUE(window.isActive());
        }
        CloseBtn::DoClick();
        EXPECT_FALSE(window.isActive());
    };
    check(*WindowManager::open<PetWindow>());
    check(*WindowManager::open<VehicleWindow>());
}

// --- Searches ---

TEST_F(PetWindowTest, PetsSearchForThingsAndBringThem) {
    for (uint64_t id = 21; id <= 23; ++id) bringPet("Fox", id);
    // Number 23 is with the player, so it cannot be sent away and answers with a message.
    mine().team.selectedPetId = player.theirs().team.selectedPetId = 23;
    auto* const window = WindowManager::open<PetWindow>();
    client.frames(2);
    click(window->Btn_Search);
    tap(*window->list, 23);
    EXPECT_EQ(toast(), textOf("toasts", "searchpet.equipped"));
    // Two are chosen and one is taken back by a tap in the search's own grid, so a single pet sets
    // out.
    tap(*window->list, 21);
    tap(*window->list, 22);
    tap(*window->search->grid, 22);
    EXPECT_THAT(idsOf<PetBtn>(*window->search->grid), ElementsAre(21));
    EXPECT_THAT(idsOf<PetBtn>(*window->list), ElementsAre(21, 22, 23)) << "they stay in the list";
    click(window->search->Btn_Search);
    EXPECT_FALSE(window->search->isActive());
    const auto fox = mine().findPet(21);
    EXPECT_TRUE(fox->isSearching());
    // The end time has to be the same on both sides, since each of them judges by its own copy
    // whether the pet is back.
    EXPECT_EQ(player.theirs().findPet(21)->searchEndTime, fox->searchEndTime);
    EXPECT_FALSE(mine().findPet(22)->isSearching());

    // The window refuses this with a message. The request below shows that the server would not
    // allow it either.
    tap(*window->list, 21);
    click(window->desc->Btn_Equip);
    EXPECT_EQ(toast(), textOf("toasts", "equippet.searching"));
    NetMsg::ChangePet take;
    take.petId = 21;
    EXPECT_EQ(player.refused(take), "pet.searching");
    NetMsg::RecvSearchPet tooEarly;
    tooEarly.petId = 21;
    EXPECT_EQ(player.refused(tooEarly), "pet.busy");

    // Some find nothing. It goes until one does.
    for (int i = 0; i < 20 && !window->searchResult->isActive(); ++i) {
        // An end time of 1 lies long in the past, so the search counts as finished on both sides
        // without any waiting. Setting it again in later rounds makes up another search.
        player.theirs().findPet(21)->searchEndTime = fox->searchEndTime = 1;
        client.frames(2);
        EXPECT_TRUE(rowsOf<PetBtn>(*window->list)[0]->searchFinishMark->activeSelf());
        // A tap on a pet that is back fetches what it brought. The search is over after that, even
        // if nothing was found.
        tap(*window->list, 21);
        EXPECT_FALSE(fox->isSearching());
    }
    EXPECT_TRUE(window->searchResult->isActive());
    EXPECT_TRUE(agrees());
    EXPECT_EQ(mine().team.gold, player.theirs().team.gold);
    client.click(window->searchResult->object());
    EXPECT_FALSE(window->searchResult->isActive());
}

// The player reads that some things had no room.
TEST_F(PetWindowTest, WhatASearchBringsToFullBagsComesByMail) {
    // No temporary places and a negative number of ordinary ones: whatever the pet brings, there
    // is no room for it.
    changeable(*Data::GameParameters()).MaxTempInventory = 0;
    for (TeamInfo* const each : bothSides(player)) each->team.maxInventory = -1000;
    bringPet("Fox", 21);
    auto* const window = WindowManager::open<PetWindow>();
    const auto& mails = mailboxes.of(player.there()).mails;
    // Remembered because the loop ends with the first new mail, whatever the mailbox held before.
    const std::size_t before = mails.size();
    for (int i = 0; i < 50 && mails.size() == before; ++i) { // some find nothing
        // The result of the round before is closed first, so that the one seen after the loop
        // belongs to the last tap.
        if (window->searchResult->isActive()) window->searchResult->Close();
        for (TeamInfo* const each : bothSides(player)) each->findPet(21)->searchEndTime = 1;
        client.frames(2);
        tap(*window->list, 21);
    }
    EXPECT_TRUE(window->searchResult->isActive());
    EXPECT_EQ(toast(), "You have no room for that. It comes by mail.");
}

// Else he would send them out all evening.
TEST_F(PetWindowTest, WhoHasFoundAllOfTodayReadsSo) {
    while (rewardsOfDay.of(player.there()).take("petsearch", 150)) continue;
    bringPet("Fox", 21);
    auto* const window = WindowManager::open<PetWindow>();
    const std::string spent = textOf("errormsgs", "reward.spent");
    // Ends with the message or after 20 trips, so a message that does not come fails the test
    // instead of hanging it.
    for (int i = 0; i < 20 && toast() != spent; ++i) { // some find nothing anyway
        for (TeamInfo* const each : bothSides(player)) each->findPet(21)->searchEndTime = 1;
        client.frames(2);
        tap(*window->list, 21);
    }
    EXPECT_EQ(toast(), spent);
}

TEST_F(PetWindowTest, OnlyThoseWhoStillCanGoOnASearch) {
    for (uint64_t id = 1; id <= 3; ++id) bringPet("Owl", id);
    auto* const window = WindowManager::open<PetWindow>();
    click(window->Btn_Search);
    for (const uint64_t id : {1, 2, 3}) tap(*window->list, id);
    // Changes after all three were chosen: the first is taken along and the second is gone. The
    // request must leave both out, or the third could not set out either.
    for (TeamInfo* each : bothSides(player)) {
        each->team.selectedPetId = 1;
        each->removePet(2);
    }
    WindowManager::Invalidate();
    client.frames(2);
    click(window->search->Btn_Search);
    EXPECT_TRUE(player.team->findPet(3)->isSearching());
    EXPECT_FALSE(player.team->findPet(1)->isSearching());
}

TEST_F(PetWindowTest, TheServerSendsNobodyTwice) {
    bringPet("Owl", 21);
    NetMsg::SendSearchPet request;
    // Nobody, the same one twice, and one he does not have. In the second list the owl exists and
    // is free, so it is the repetition that is refused.
    for (const List<uint64_t>& ids : {List<uint64_t>{}, {21, 21}, {99}}) {
        request.petIds = ids;
        EXPECT_EQ(player.refused(request), "pet.notfound");
    }
    request.petIds = {21};
    // The first request is a good one. Repeating it finds the pet on its way and is refused for
    // another reason.
    player.ask(request);
    EXPECT_EQ(player.refused(request), "pet.busy");
}

TEST_F(PetWindowTest, OnlyAPetThatIsThereCanGoToACollection) {
    const auto waits = [] {
        NotifierManager::Update();
        return NotifierManager::check({NotifyType::Collection}) > 0;
    };
    // Brings a pet and sets up the notifier's cache again from the client's team, so that the new
    // pet is counted.
    const auto bring = [&](uint64_t id) {
        bringPet("Owl", id);
        CollectionNotifierCache::OnInit(mine());
        NotifierManager::CheckAll();
    };
    bring(20);
    EXPECT_TRUE(waits());
    NetMsg::SellPet sell;
    sell.petIds = {20};
    // From here on the cache is not set up by hand until the next bring(). The answers to the
    // sale, the search and the return have to keep it right.
    player.ask(sell);
    EXPECT_FALSE(waits());
    bring(21);
    EXPECT_TRUE(waits());
    NetMsg::SendSearchPet search;
    search.petIds = {21};
    player.ask(search);
    EXPECT_FALSE(waits());
    // Set on the server alone, which decides whether the pet is back. The client learns of it
    // through the answer to RecvSearchPet.
    player.theirs().findPet(21)->searchEndTime = 1;
    NetMsg::RecvSearchPet back;
    back.petId = 21;
    player.ask(back);
    EXPECT_TRUE(waits());
}

// --- New ones ---

TEST_F(PetWindowTest, StonesCallAPetAndAPony) {
    giveStack("SilverBell", 4);
    giveStack("Horseshoe", 13);
    WindowManager::open<PetWindow>();
    client.frames(2);
    click(WindowManager::get<PetWindow>(false)->Btn_SummonStone);
    auto* const pets = WindowManager::get<PetSummonWindow>(false);
    const auto cards = rowsOf<PetSummonBtn>(*pets->grid);
    ASSERT_EQ(cards.size(), 2u);
    // Both cards are shown, but the stones suffice for the first and not for the second, which
    // answers with a message and takes nothing.
    click(cards[1]->Btn_Summon);
    EXPECT_EQ(toast(), textOf("toasts", "summonpet.needmorestone"));
    click(cards[0]->Btn_Summon);
    ASSERT_EQ(mine().petList.size(), 1u);
    // The server gives out the id, and the client has to take over the same one.
    EXPECT_EQ(player.theirs().petList[0]->Id, mine().petList[0]->Id);
    pets->Close();
    EXPECT_TRUE(WindowManager::isOpened<PetWindow>(false)) << "it comes back";

    auto* const vehicles = WindowManager::open<VehicleSummonWindow>();
    client.frames(2);
    click(rowsOf<PetSummonBtn>(*vehicles->grid)[0]->Btn_Summon);
    EXPECT_EQ(player.theirs().vehicleList.size(), 1u);
    EXPECT_TRUE(agrees());
}

TEST_F(PetWindowTest, WhatTheStoreLacksIsNotOffered) {
    // Three entries of which one can be shown as a card. The other two must be left out without
    // disturbing it.
    changeable(*Data::PetUpgradeTable()).summonPetStoreIds = {"Nothing", "SmallHealingPotion", "SummonPet"};
    giveStack("SilverBell", 9);
    auto* const window = WindowManager::open<PetSummonWindow>();
    client.frames(2);
    EXPECT_EQ(rowsOf<PetSummonBtn>(*window->grid).size(), 1u);
    // With 30 pets there is no place for another. The stones would be enough, so the message has
    // to name the lack of room.
    for (uint64_t id = 1; id <= 30; ++id) bringPet("Owl", id);
    click(rowsOf<PetSummonBtn>(*window->grid)[0]->Btn_Summon);
    EXPECT_EQ(toast(), textOf("errormsgs", "store.petfull"));
}

TEST_F(PetWindowTest, WithoutAPetBothWindowsClose) {
    WindowManager::open<PetWindow>();
    auto* const summons = WindowManager::open<PetSummonWindow>();
    client.frames(2);
    // No pet was called, so the window beneath has nothing to show and closes too. In the test
    // with the stones a pet had come, and there it stays open.
    summons->Close();
    client.frames(2);
    EXPECT_FALSE(WindowManager::isOpened<PetWindow>(false));
}

TEST_F(PetWindowTest, ASummonsThatFailsSaysNoMoreThanThat) {
    giveStack("SilverBell", 9);
    auto* const window = WindowManager::open<PetSummonWindow>();
    client.frames(2);
    // Puts a made-up failure in place of the server's answer. The client has to show the general
    // error, not a message about the bag that names a cause the player cannot act on.
    game.server.wire.answer<NetMsg::BuyItem>([](const NetMsg::BuyItem& ask) {
        auto reply = std::make_unique<NetMsg::BuyItem::Result>(&ask);
        reply->storeId = ask.storeId;
        reply->result = BuyItemResultType::MaxInventorySize;
        return reply;
    });
    click(rowsOf<PetSummonBtn>(*window->grid)[0]->Btn_Summon);
    EXPECT_EQ(toast(), textOf("errormsgs", "UnknownError"));
}

TEST_F(PetWindowTest, NobodyMakesRoomForWhatIsClosed) {
    // The module takes in the lock that the server pushes below, so it has to run before that.
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<StoreLockManager>());
    giveStack("SilverBell", 9);
    // As many as he can have, so two reasons stand against the summons. The lock of the store has
    // to be looked at first, or he would be asked to make room in vain.
    for (uint64_t id = 1; id <= 30; ++id) bringPet("Owl", id);
    auto* const window = WindowManager::open<PetSummonWindow>();
    client.frames(2);
    NetMsg::StoreLockInfo lock;
    lock.storeLockInfo = std::make_shared<StoreLockInfoScheme>();
    lock.storeLockInfo->storeId = Data::PetUpgradeTable()->summonPetStoreIds.at(0);
    lock.storeLockInfo->lockType = 1;
    player.there().push(lock);
    // The push takes time to arrive. A click before that would still find the store open.
    client.until([&] { return StoreLockManager::isLock(*lock.storeLockInfo->storeId); }, 1);
    click(rowsOf<PetSummonBtn>(*window->grid)[0]->Btn_Summon);
    answerBox(&MessageWindow::Btn_Ok);
}

// --- Those that leave ---

TEST_F(PetWindowTest, WhatWasLentGoesBack) {
    client.canvas()->need<Canvas>().start(ModuleManager::AddModule<PeriodItemManager>());
    bringPet("Owl", 21);
    bringPet("Fox", 22);
    bringVehicle("Pony", 31);
    // Sends the server's notice that the time is up. Type 0 is used for an item, 1 for a pet and 2
    // for a vehicle, and the pause lets the client deal with it.
    const auto expire = [&](int32_t type, uint64_t id) {
        NetMsg::PeriodExpireInfoNotify message;
        message.expireType = type;
        message.expiredId = id;
        player.there().push(message);
        client.wait(0.5f);
    };
    auto* const pets = WindowManager::open<PetWindow>();
    client.frames(2);
    expire(1, 21);
    // The chosen pet is gone, so the choice passes to the one that is left.
    EXPECT_EQ(pets->selected()->Id, 22u);
    EXPECT_THAT(idsOf<PetBtn>(*pets->list), ElementsAre(22));
    expire(1, 22);
    // The pets' window stays open even without a pet, unlike the vehicles' window below, which
    // closes with the last one.
    EXPECT_TRUE(pets->isActive());
    auto* const vehicles = WindowManager::open<VehicleWindow>();
    client.frames(2);
    expire(2, 31);
    EXPECT_FALSE(vehicles->isActive()) << "there is nothing to see";
    // The sword lies in the warehouse and not in the bag, so the notice has to be followed there
    // too.
    mine().warehouse.addItem(makeItem("WornSword_C", 41));
    expire(0, 41);
    EXPECT_FALSE(mine().warehouse.findItem(41));
}

} // namespace
} // namespace game
