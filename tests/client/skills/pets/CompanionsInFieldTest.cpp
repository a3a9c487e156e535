// A hero who goes through the menu to his pets and vehicles, and what the others see of them then.
#include "client/app/modules/ModuleManager.h"
#include "client/battle/view/PetProxy.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/skills/pets/PetBtn.h"
#include "client/skills/pets/PetSummonWindow.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/ui/windows/Modal.h"
#include "client/upgrade/combining/ItemCombineWindow.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/states/MonsterStateType.h"
#include "messages/login/Teams.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Click.h"
#include "tests/support/client/Neighbour.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/TakeName.h"

namespace game {
namespace {

// Puts one hero on a field with his client and his server both running. The helpers write the same
// belongings to both sides, the test then acts through the client's windows, and most tests end by
// expecting difference() to be empty. In the tests hero() is what the client shows and there() is
// the hero on the server.
class CompanionsInField : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};

    void SetUp() override { play.keepPeace(); }
    // Adds the records directly, without a message, so each side needs its own copy with the same
    // ids. The tests rely on these numbers: pet 21, vehicle 31 for the pony and 32 for the horse.
    void bringSome() {
        for (TeamInfo* each : bothSides(play.player)) {
            each->addPet(std::make_shared<PetSchema>(21, 0, "Owl"));
            each->addVehicle(std::make_shared<VehicleSchema>(31, 0, "Pony"));
            each->addVehicle(std::make_shared<VehicleSchema>(32, 0, "Horse"));
        }
    }
    // Both inventories have to grow together, or the two sides would disagree before the test has
    // done anything.
    void giveBoth(const char* thing, int32_t num) {
        for (TeamInfo* each : bothSides(play.player)) {
            each->inventory.addMaterial(itemNumber(thing), num);
        }
    }
    // The button is passed as a pointer to a member of MenuWindow, so one helper serves each
    // window of the menu. The tab is clicked only if the main menu is not already active. A window
    // that fails to open is reported, but the test goes on with whatever get returns.
    template <class Window>
    Window* openFromMenu(Ref<Button> MenuWindow::*button) {
        MainMenuWindow& menu = *play.ui().mainMenuWindow();
        if (!menu.mainMenu.isActive()) click(menu.tabMainMenu);
        click(menu.mainMenu.get()->*button);
        EXPECT_TRUE(WindowManager::isOpened<Window>(false));
        return WindowManager::get<Window>(true);
    }
};

// Whoever has none is led on to where they come from.
TEST_F(CompanionsInField, CallsHisFirstPetAndPony) {
    giveBoth("SilverBell", 3);
    giveBoth("Horseshoe", 3);
    // Takes the base class so that pets and vehicles share the same steps. An ASSERT in here
    // leaves only the lambda, and the test body continues after it.
    const auto call = [&](const CompanionSummonWindowBase* window) {
        ASSERT_TRUE(window && window->isActive());
        click(window->grid->getFirst()->get<PetSummonBtn>()->Btn_Summon);
        auto* const arrival = WindowManager::get<StoreResultWindow>(false);
        ASSERT_TRUE(arrival && arrival->isActive()) << "players see who has come";
        arrival->Close();
        CloseBtn::DoClick();
    };
    // The hero owns no pet yet, so opening this window has to bring up the summon window by
    // itself. The next line merely fetches it, and call fails if it is null or inactive.
    auto* const pets = openFromMenu<PetWindow>(&MenuWindow::Btn_Pet);
    call(WindowManager::get<PetSummonWindow>(false));
    click(pets->desc->Btn_Equip);
    EXPECT_TRUE(play.client.until([&] { return play.world().heroPet() != nullptr; }, 5));
    pets->Close();
    auto* const vehicles = openFromMenu<VehicleWindow>(&MenuWindow::Btn_Vehicle);
    call(WindowManager::get<VehicleSummonWindow>(false));
    click(vehicles->desc->Btn_Equip);
    vehicles->Close();
    // Mounting is refused in a fight, so the vehicle button is clicked only after the client's
    // hero is in the Peace state.
    EXPECT_TRUE(play.client.until([&] { return play.hero().checkState(MonsterStateType::Peace); }, 30));
    click(play.control().vehicle);
    EXPECT_TRUE(play.client.until([&] { return play.there().isRiding(); }, 5));
    EXPECT_EQ(play.difference(), "");
}

TEST_F(CompanionsInField, RidesTheOneThatHeHasChosen) {
    bringSome();
    auto* const window = openFromMenu<VehicleWindow>(&MenuWindow::Btn_Vehicle);
    // Nothing has been chosen yet, so the window offers the pony, which bringSome added before the
    // horse.
    EXPECT_EQ(window->selected()->Id, 31u);
    click(window->desc->Btn_Equip);
    window->Close();
    play.control().rideVehicle(true);
    EXPECT_TRUE(play.client.until([&] { return play.there().isRiding(); }, 5));

    // The result is dropped because the pointer from the first opening is used again below. That
    // relies on the window object outliving its Close.
    openFromMenu<VehicleWindow>(&MenuWindow::Btn_Vehicle);
    window->Select(play.player.team->findVehicle(32));
    click(window->desc->Btn_Equip);
    // Checked directly after the click, with no frames between: changing from 31 to 32 must not
    // leave the hero on foot on his own client.
    EXPECT_TRUE(play.hero().isRiding()) << "he changes horses";
    EXPECT_EQ(play.difference(), "");
    click(window->desc->Btn_Unequip);
    EXPECT_FALSE(play.hero().isRiding());
    EXPECT_EQ(play.difference(), "");
}

// The choice and the ride are separate things here: the tired horse becomes the selected vehicle,
// but the hero ends up on foot.
TEST_F(CompanionsInField, NobodyChangesToATiredHorse) {
    bringSome();
    for (TeamInfo* each : bothSides(play.player)) {
        each->team.selectedVehicleId = 31;
        const auto horse = each->findVehicle(32);
        // Taken from the vehicle's own maximum, so it stays just short of exhausted whatever that
        // maximum is: with 100 it would be 95.
        horse->fatigue = horse->maxFatigue() * 0.95f;
    }
    play.control().rideVehicle(true);
    EXPECT_TRUE(play.client.until([&] { return play.there().isRiding(); }, 5));
    auto* const window = openFromMenu<VehicleWindow>(&MenuWindow::Btn_Vehicle);
    window->Select(play.player.team->findVehicle(32));
    click(window->desc->Btn_Equip);
    EXPECT_EQ(toast(), "Your mount is tired. Let it rest a little.");
    // The toast does not undo the choice, and the server has stored 32 as well.
    EXPECT_EQ(play.player.theirs().team.selectedVehicleId, 32u);
    EXPECT_TRUE(play.client.until([&] { return !play.there().isRiding(); }, 1));
    EXPECT_EQ(play.difference(), "");
}

// To his client the hours away would be a ride, and the pony tired.
TEST_F(CompanionsInField, WhoLeavesOnHisMountFindsItRested) {
    bringSome();
    for (TeamInfo* each : bothSides(play.player)) each->team.selectedVehicleId = 31;
    play.control().rideVehicle(true);
    EXPECT_TRUE(play.client.until([&] { return play.there().isRiding(); }, 5));
    // Read before he leaves, since the same id is needed afterwards to select him again.
    const uint64_t id = play.player.team->Id();
    play.player.ask(NetMsg::GoToSelectChr());
    skipSeconds(3600);
    play.player.select(id);
    play.arrive("WolfMeadow");
    EXPECT_TRUE(play.hero().isRiding());
    // This is the client's record. After an hour away a low value shows that the absence was not
    // counted as riding.
    EXPECT_LT(play.player.team->findVehicle(31)->fatigue, 10);
}

TEST_F(CompanionsInField, HisPetRunsAlongByItsName) {
    bringSome();
    auto* const window = openFromMenu<PetWindow>(&MenuWindow::Btn_Pet);
    click(window->desc->Btn_Equip);
    window->Close();
    // An ASSERT, because heroPet() is dereferenced further down, and the new name can only be seen
    // on a pet that is already in the world.
    ASSERT_TRUE(play.client.until([&] { return play.world().heroPet() != nullptr; }, 5));
    // The item is handed out before the window is opened again, so the window already finds it
    // when the rename button is clicked.
    giveBoth("Pet_Rename", 1);
    openFromMenu<PetWindow>(&MenuWindow::Btn_Pet);
    click(window->desc->Btn_rename);
    window->desc->nameChangeWidget->input->setText("Luna");
    click(window->desc->nameChangeWidget->Btn_Confirm);
    EXPECT_EQ(play.world().heroPet()->getName(), "Luna");
    EXPECT_EQ(play.difference(), "");
}

// Whoever comes later reads the owner's new name, too.
TEST(Companions, ANamelessPetIsCalledAfterItsOwner) {
    PlayedField play("Village");
    Neighbour ann(play, "Ann");
    ann.hero.bringPet("Owl");
    play.client.wait(1);
    // The pet as the server knows it, in Ann's battle. The pointer is kept across the renaming, so
    // the last two checks are about the same pet and not about a new one.
    const Monster* const there = ann.hero.there().battle->world().findMyPet(ann.id());
    ASSERT_TRUE(there);
    takeName(ann.hero, "Bella");
    play.client.wait(3);
    // The watching client finds its own proxy by the uid. It shows the owner's name with the
    // ending added, while the server's monster holds the bare "Bella".
    EXPECT_EQ(play.world().findPetProxyByUid(there->getUid())->getName(), "Bella's pet");
    EXPECT_EQ(there->teamName(), "Bella");
}

TEST(Companions, TheHerosNamelessPetFollowsEachOfHisNames) {
    PlayedField play("Village");
    play.player.bringPet("Owl");
    play.client.wait(1);
    // Two names in a row, because one round would also pass if the pet kept the first name it was
    // given.
    for (const char* const name : {"Robin", "Max"}) {
        // Written straight into the client's info, so no message announces the change and the
        // refresh has to be called by hand. "Robin" must give "Robin's pet", then "Max" gives
        // "Max's pet".
        play.hero().getInfo()->teamName = name;
        ASSERT_TRUE(play.ui().refreshPetTeamName());
        EXPECT_EQ(play.world().heroPet()->getName(), format("{0}'s pet", name));
    }
}

// The client has lost sight of the pet. Calling it does not heal it.
TEST_F(CompanionsInField, ACallBringsTheSamePetBack) {
    bringSome();
    for (TeamInfo* each : bothSides(play.player)) each->team.selectedPetId = 21;
    ASSERT_TRUE(play.client.until([&] { return play.world().heroPet() != nullptr; }, 8));
    // Looks the pet up on the server anew at each call, so a pet that had been replaced would show
    // another uid or other hit points.
    const auto pet = [&] { return play.player.there().battle->world().findMyPet(play.player.team->Id()); };
    // An odd value as a mark: if the call healed the pet or made a new one, 10 would not survive.
    pet()->setCurHp(10);
    const uint64_t uid = pet()->getUid();
    // Removes it from the client's world only. The server still has the pet and is not told.
    play.world().world().removeEntity(uid);
    // Its absence must be seen first. Otherwise the next wait could be met by the pet that had
    // never gone.
    ASSERT_TRUE(play.client.until([&] { return play.world().heroPet() == nullptr; }, 2));
    EXPECT_TRUE(play.client.until([&] { return play.world().heroPet() != nullptr; }, 8));
    EXPECT_EQ(pet()->getUid(), uid);
    EXPECT_EQ(pet()->getCurHp(), 10);
    EXPECT_EQ(play.difference(), "");
}

TEST_F(CompanionsInField, NobodyMountsInAFightOrWhereItIsForbidden) {
    bringSome();
    for (TeamInfo* each : bothSides(play.player)) each->team.selectedVehicleId = 31;
    // Asks the server and mounts the client's hero at once, then gives the answer four frames to
    // arrive. If the server refuses, the client has to take him down again, hence the comparison.
    // The result is the server's view.
    const auto mounts = [&] {
        NetMsg::RideVehicle ride;
        ride.vehicleId = 31;
        NetMsgExtension::Request(ride);
        play.hero().rideOn("Pony"); // his client does not wait
        play.client.frames(4);
        EXPECT_EQ(play.hero().isRiding(), play.there().isRiding()) << "he hears whether he may";
        return play.there().isRiding();
    };
    // The counterpart to the refusals below: the same request succeeds in peace on this field, so
    // vehicle and message are not what fails later.
    EXPECT_TRUE(mounts());
    play.fight();
    ASSERT_TRUE(play.client.until([&] { return play.there().isInBattle(); }, 60));
    EXPECT_FALSE(mounts());
    play.there().unselectSkill();
    // Only the field's name is changed on the server's hero, and he is not moved. It is set back
    // at the end.
    play.player.there().fieldId = "Rift";
    // If the table ever allowed riding there, the refusal below would prove nothing, so the test
    // stops here instead.
    ASSERT_FALSE(Data::FieldTable()->Get("Rift")->isVehicleRidable());
    EXPECT_FALSE(mounts());
    play.player.there().fieldId = "WolfMeadow";
}

TEST_F(CompanionsInField, CombinesMaterialsFromTheMenu) {
    giveBoth("PetCookie", 2);
    // Combining costs 20 here, so 1000 becomes 980, and the client must arrive at the same sum as
    // the server.
    for (TeamInfo* each : bothSides(play.player)) each->team.gold = 1000;
    auto* const window = openFromMenu<ItemCombineWindow>(&MenuWindow::Btn_Combine);
    // Index 1 is the second tab. The selection has to be made on it before anything can be
    // confirmed.
    window->tabs->SetSelected(window->tabs->GetDatas()[1]);
    click(window->Btn_AutoSelect);
    click(window->btnConfirm);
    EXPECT_TRUE(play.client.until([] { return Modal::instance()->isModalActive(); }, 6));
    EXPECT_EQ(play.player.team->team.gold, 980);
    EXPECT_EQ(play.player.theirs().team.gold, 980);
}

TEST_F(CompanionsInField, BeginnersAreShownTheirFriend) {
    bringSome();
    // The bits are added with an or, so lessons already recorded in the client's state stay as
    // they are.
    for (const auto lesson :
         {TutorialInfoType::Info_17, TutorialInfoType::Info_18, TutorialInfoType::Info_19})
        play.player.team->team.tutorialState |=
            TutorialInfoTypeUtil::ConvertToBits(lesson); // the window's own
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    play.client.frames(2);
    TutorialMgr::ableCheckTutorialType();
    auto& offer = play.ui().popups->beginnerTutorialPopUp;
    offer->Show(TutorialInfoType::Info_E_Pet, nullptr);
    click(offer->btnOpenTutorial);
    // The lesson has four pages, and each goes on only after a click on its own point. The frames
    // in between let a page settle before its point is looked up. After the fourth click no
    // tutorial may be left.
    for (int page = 0; page < 4; ++page) {
        ASSERT_TRUE(TutorialMgr::isShowTutorial()) << page;
        play.client.frames(15);
        click(Scenes::find<TutorialMainWindow>()->dataElement->page()->point);
    }
    EXPECT_FALSE(TutorialMgr::isShowTutorial());
    const TeamInfo& theirs = play.player.theirs();
    // One is the owl from bringSome, the other comes from the lesson.
    ASSERT_EQ(theirs.petList.size(), 2u) << "the lesson brings one, which is listed at once";
    // The pet at the top of the client's list must be the one that the server has as selected,
    // which ties the window's order to the equipped pet.
    const auto* const first = WindowManager::get<PetWindow>(false)->list->getFirst()->get<PetBtn>();
    EXPECT_EQ(theirs.team.selectedPetId, first->info()->Id);
}

} // namespace
} // namespace game
