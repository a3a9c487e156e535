/*
 * Runs the buttons for one chosen pet or vehicle: taking it along, leaving it, locking it, drawing
 * it again and showing its details. The logic is written once as a template, and Companions<Row>
 * supplies the requests, the table and the id in use. Set stores the companion and redraws; the
 * handlers for use and lock send requests without touching it, so buttons and lock follow its
 * state at the next redraw.
 */
#include "client/skills/pets/CompanionDescPanel.h"

#include "client/skills/pets/Companions.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(CompanionDescPanelBase, WidgetBase, Btn_Equip, Btn_Unequip, Btn_Rebuy, optional(Tab_lock),
         Btn_detail, within(detailPanel, Btn_close))

using EngineHelper::setActive;

void CompanionDescPanelBase::OnShowDetail() {
    // The first test keeps a missing panel from being asked whether it is active.
    setActive(detailPanel, detailPanel && !detailPanel->activeSelf());
}

template <class Row>
void CompanionDescPanel<Row>::onCreate() {
    onClick(Btn_Equip, [this] { OnEquip(); });
    onClick(Btn_Unequip, [this] { OnUnequip(); });
    onClick(Btn_detail, [this] { OnShowDetail(); });
    onClick(Btn_close, [this] { setActive(detailPanel, false); });
    if (detailPanel) InnerPanel::on(*detailPanel, [this] { setActive(detailPanel, false); });
    leads(Btn_Rebuy, {"RebuyWindow", ContentLockType::Rebuy}, [this] { OnRebuy(); });
    // The lock tab is optional and this returns without it, so handlers for other buttons belong
    // above this line.
    if (!Tab_lock) return;
    Tab_lock->callback = [this](TabMenu&) {
        // Asks for the opposite of the companion's flag and leaves the tab as it is; DoInvalidate
        // sets the tab from the flag.
        if (companion_) ReqLock(*companion_, !companion_->GetFlag(PetVehicleFlag::Locked));
    };
}

template <class Row>
void CompanionDescPanel<Row>::Set(const std::shared_ptr<Row>& companion) {
    companion_ = companion;
    InvalidateNow();
}

template <class Row>
bool CompanionDescPanel<Row>::isUsed() const {
    // Reads companion_ without a test, so callers have to make sure that there is one, as
    // DoInvalidate does.
    return companion_->Id == Companions<Row>::usedId();
}

template <class Row>
void CompanionDescPanel<Row>::DoInvalidate() {
    if (!companion_) return;
    setActive(Btn_Equip, !isUsed());
    setActive(Btn_Unequip, isUsed());
    GUIHelper::SetInteractable(Btn_Equip, equipCheckers());
    if (Tab_lock) Tab_lock->setSelected(companion_->GetFlag(PetVehicleFlag::Locked));
    showRebuy();
}

// --- What is done with it. The server's reply changes it, and all windows show that ---

template <class Row>
void CompanionDescPanel<Row>::OnEquip() {
    if (companion_) ask(this, Companions<Row>::useRequest(companion_->Id));
}
template <class Row>
void CompanionDescPanel<Row>::OnUnequip() {
    // Id 0 stands for using none, which is why no companion is needed here.
    ask(this, Companions<Row>::useRequest(0));
}

template <class Row>
void CompanionDescPanel<Row>::ReqLock(const Row& companion, bool islocked) {
    typename Companions<Row>::LockRequest request;
    request.id = companion.Id;
    request.islocked = islocked;
    ask(this, request);
}

template <class Row>
void CompanionDescPanel<Row>::showRebuy() {
    const auto* const table = Data::GetTable<typename Companions<Row>::Table>();
    const bool isOffered =
        companion_->IsRebuyable() && !ContentLocks::get().isLock(ContentLockType::Rebuy, false);
    // Both conditions are handed over with the text key that belongs to each. A missing table
    // counts as not reboughtable.
    offer(Btn_Rebuy, isOffered, need(table && table->IsReboughtable(*companion_), "rebuy.notreboughtable"),
          need(!companion_->IsRebought(), "rebuy.alreadyrebought"));
}
template <class Row>
void CompanionDescPanel<Row>::OnRebuy() {
    leadTo({"RebuyWindow", ContentLockType::Rebuy}, companion_);
}

// The member functions are defined in this source file, so each Row in use has to be instantiated
// here for other files to link.
template class CompanionDescPanel<PetSchema>;
template class CompanionDescPanel<VehicleSchema>;

} // namespace game
