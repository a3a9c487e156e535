/*
 * Shows the chosen pet or vehicle in detail and lets the player rename a pet. Set hands the
 * companion to the description widget and then to the shared base panel. A rename runs from the
 * button through a ticket check to the input box, then to the name checks and at last to the
 * server. The name on the record is not changed here; that is left to the handling of the reply.
 */
#include "client/skills/pets/PetDescPanel.h"

#include "client/assets/text/BadWordChecker.h"
#include "client/net/stores/IStore.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/store/StoreData.h"
#include "messages/pets/Pets.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/companions/PetNaming.h"

namespace game {

AUTHORED(PetDescPanel, CompanionDescPanelBase, desc, Btn_rename, tmp_petrenameCount, nameChangeWidget)
AUTHORED(VehicleDescPanel, CompanionDescPanelBase, desc)

void VehicleDescPanel::Set(const std::shared_ptr<VehicleSchema>& vehicle) {
    desc->Set(vehicle);
    CompanionDescPanel::Set(vehicle);
}

// The base class sets itself up first, then the rename button is wired.
void PetDescPanel::onCreate() {
    CompanionDescPanel::onCreate();
    onClick(Btn_rename, [this] { OnRename(); });
}
void PetDescPanel::onDisable() {
    nameChangeWidget->Hide();
    EngineHelper::setActive(detailPanel, false);
}

// The comparison comes before the base Set, while companion() still gives the pet shown so far.
// Setting the same pet again leaves an open input box alone.
void PetDescPanel::Set(const std::shared_ptr<PetSchema>& pet) {
    if (pet != companion()) nameChangeWidget->Hide(); // the name would go to the other one
    desc->Set(pet);
    CompanionDescPanel::Set(pet);
}
void PetDescPanel::DoInvalidate() {
    CompanionDescPanel::DoInvalidate();
    GUIHelper::setFormat(tmp_petrenameCount, mine().inventory.countMaterial(PetNaming::ticket));
}

// Dereferences companion() without a test, so a pet must have been set.
ButtonHandler::Checkers PetDescPanel::equipCheckers() const {
    return {
        std::make_shared<ButtonHandler::Checker>(need(!companion()->isSearching(), "equippet.searching"))};
}

// --- Its name ---

void PetDescPanel::OnRename() {
    const auto pet = companion();
    if (!pet) return;
    if (!mine().inventory.hasMaterial(PetNaming::ticket, 1)) return offerTickets();
    // The callback holds the pet itself, so the name goes to the one the box was opened for.
    // Trimming comes before the checks: " Rex " counts as equal to "Rex".
    nameChangeWidget->Show(
        *pet, [this, pet](const std::string& name) { rename(pet, std::string(trim(name))); }, {});
}

void PetDescPanel::offerTickets() {
    const auto menu = IStore::get().FindMenuCategory(ItemType{PetNaming::ticket}, StoreMenuCategory::None);
    // Without a store menu that can be opened, the tap has no effect and no message appears.
    if (menu == StoreMenuCategory::None || !StoreData::IsAbleMenu(menu)) return;
    ButtonHandler::OnGoToShop("pet.notenoughrename", menu);
}

void PetDescPanel::rename(const std::shared_ptr<PetSchema>& pet, const std::string& name) {
    if (name == pet->customName) return Toast::ShowMsg(Toast::Key("name.equals"));
    Text badWord;
    // The checker may not exist yet; then the bad word test is skipped, while the static test for
    // special characters still runs.
    const BadWordChecker* const words = BadWordChecker::Instance;
    if (words && words->checkBadWordName(name, badWord)) {
        return Toast::ShowMsg(Toast::KeyWithParam("badwordname.checked", {badWord}));
    }
    if (BadWordChecker::checkSpcharWord(name)) return Toast::ShowMsg(Toast::Key("includespchar.checkname"));
    NetMsg::ChangePetName request;
    request.petId = pet->Id;
    request.nameToChange = name;
    ask(this, request);
}

} // namespace game
