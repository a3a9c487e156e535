/*
 * Checks how a player picks the one pet or vehicle that is fed by itself. A click on a tab opens
 * the picker, and its confirm button sends the choice to the widget and to ClientSaveData, from
 * where the next picker starts. The confirm window works apart from this and hands the agreed
 * setting to a callback.
 */
#include "client/inventory/feeding/AutoFeedingWidget.h"

#include "client/app/storage/ClientSaveData.h"
#include "client/inventory/feeding/AutoFeedingConfirmWidget.h"
#include "client/inventory/feeding/AutoFeedingOptionWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class AutoFeedingWidgetTest : public PlayedBag {
protected:
    AutoFeedingWidget& widget = *Templates::make<AutoFeedingWidget>(
        "Ui/Widgets/AutoFeedingWidget", WindowManager::instance()->root->object());

    AutoFeedingWidgetTest() {
        // The setting is reached through a static member, so a choice stored earlier is wiped
        // before the test begins.
        ClientSaveData::AutoFeed.set({});
        player.team->addPet(std::make_shared<PetSchema>(21, 1, "Owl"));
        player.team->addPet(std::make_shared<PetSchema>(22, 1, "Fox"));
        player.team->addVehicle(std::make_shared<VehicleSchema>(31, 1, "Pony"));
    }
    // Looked up anew at each call, as the picker comes and goes; null means that it has closed.
    static AutoFeedingOptionWidget* picker() { return Scenes::find<AutoFeedingOptionWidget>(); }
};

TEST_F(AutoFeedingWidgetTest, OnePetOrVehicleIsFed) {
    click(widget.tab_pet);
    EXPECT_FALSE(picker()->level->object()->activeSelf()) << "nobody is chosen";
    EXPECT_EQ(picker()->level->text, "");
    click(picker()->petGrid->Objs()[1]->get<PetBtn>());
    EXPECT_EQ(picker()->petName->text, "Fox");
    click(picker()->tab_strengthen);
    click(picker()->Btn_Confirm);
    EXPECT_FALSE(picker());
    const AutoFeedSetting fox{.petId = 22, .strengthen = true};
    EXPECT_EQ(widget.GetSetting(), fox);
    EXPECT_EQ(ClientSaveData::AutoFeed.get(), fox);

    click(widget.tab_vehicle);
    EXPECT_TRUE(picker()->tab_strengthen->selected()) << "it begins with what was saved";
    click(picker()->vehicleGrid->Objs()[0]->get<VehicleBtn>());
    click(picker()->Btn_Confirm);
    // petId is left at its default here: choosing Pony 31 drops Fox 22, while strengthen carries
    // over from the first choice.
    EXPECT_EQ(widget.GetSetting(), (AutoFeedSetting{.vehicleId = 31, .strengthen = true}));
    // A click on the chosen vehicle takes it out again and opens no picker.
    click(widget.vehicle);
    EXPECT_EQ(widget.GetSetting().vehicleId, 0u);
    EXPECT_FALSE(picker());
}

TEST_F(AutoFeedingWidgetTest, WhoIsGoneIsNotFed) {
    // The team has no pet 99, so the id falls back to 0 instead of being kept.
    widget.Set({.petId = 99});
    EXPECT_FALSE(widget.tab_pet->selected());
    EXPECT_EQ(widget.GetSetting().petId, 0u);
    // Without control the widget still shows what it is given, but the click on the pet must leave
    // 21 in place.
    widget.controlable = false;
    widget.Set({.petId = 21});
    EXPECT_FALSE(widget.tab_vehicle->object()->activeSelf());
    click(widget.pet);
    EXPECT_EQ(widget.GetSetting().petId, 21u);
}

TEST_F(AutoFeedingWidgetTest, ThePlayerAgreesToWhatItWouldFeed) {
    auto* const confirm = Templates::make<AutoFeedingConfirmWidget>(
        "AutoFeedingConfirmWidget", WindowManager::instance()->root->object());
    const auto sword = makeItem("WornSword_A", 5);
    AutoFeedSetting agreed;
    confirm->Show(true);
    confirm->Set({.petId = 21}, {sword}, [&](const AutoFeedSetting& setting) { agreed = setting; });
    client.frames(2);
    EXPECT_EQ(confirm->itemGrid->Objs().front()->get<ItemIconWidget>()->item(), sword);
    click(confirm->Btn_Confirm);
    EXPECT_EQ(agreed.petId, 21u);
    EXPECT_FALSE(confirm->isActive());
}

} // namespace
} // namespace game
