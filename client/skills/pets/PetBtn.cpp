/*
 * Fills the list tiles for pets and vehicles. Set stores the companion and draws the marks that
 * both kinds share through CompanionBtn::show, then adds what is particular to the kind: the
 * search state or the fatigue. These particular parts are also refreshed in onFrame, while the
 * shared marks change only with another Set. A tap goes from the button handler through the
 * virtual OnClick to the callback, which receives the stored companion.
 */
#include "client/skills/pets/PetBtn.h"

#include "client/ui/time/UITimeUpdater.h"
#include "client/ui/windows/Window.h"
#include "data/pets/PetData.h"
#include "data/pets/VehicleData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(CompanionBtn, UIPooledObject, icon, grade, optional(expiredAlert), optional(riding),
         optional(locked), optional(rebuyable), optional(selected), optional(news))
AUTHORED(PetBtn, CompanionBtn, optional(searching), optional(searchFinishMark), optional(tmp_searchingRemain))
AUTHORED(VehicleBtn, CompanionBtn, optional(fatigueGauge), optional(tmp_fatigueLabel))

using EngineHelper::setActive;

void CompanionBtn::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void CompanionBtn::SetSelected(bool on) {
    setActive(selected, on);
}

void CompanionBtn::SetNews(bool on) {
    setActive(news, on);
}

// Defined in this source file because only the two Set methods below use it. Without a kind the
// icon gets an empty path and the grade is hidden, so grade->Set never reads a null row.
template <class Kind>
void CompanionBtn::show(const IRebuyable& info, uint64_t inUse, const Kind* kind) {
    GUIHelper::setSprite(icon, kind ? kind->icon : TexturePath());
    if (setActive(grade, kind)) grade->Set(kind->grade, false);
    ExpiredAlertWidgetUtil::SetSafe(expiredAlert, info, true);
    setActive(riding, info.Id == inUse);
    setActive(locked, info.GetFlag(PetVehicleFlag::Locked));
    setActive(rebuyable, info.IsRebuyable() && !info.IsRebought());
}

// --- Pets ---

void PetBtn::Set(const std::shared_ptr<PetSchema>& pet, bool force) {
    // Compares pointers, not contents: a pet that was changed in place is still the same one, and
    // its tile is redrawn only with force. Past this check the pet must not be null.
    if (pet == info_ && !force) return;
    info_ = pet;
    show(*pet, mine().team.selectedPetId, pet->data());
    UITimeUpdater::SetRemainTime(tmp_searchingRemain, pet->searchEndTime, true, false);
    // Sets the search marks at once, so that a reused tile does not keep those of its former pet
    // until the next frame.
    onFrame();
}

void PetBtn::onFrame() {
    if (!info_) return;
    const bool isBack = info_->isSearchingFinished();
    // The two marks exclude each other: a finished search shows only the finish mark, even if
    // isSearching() still holds.
    setActive(searching, info_->isSearching() && !isBack);
    setActive(searchFinishMark, isBack);
}

void PetBtn::OnClick() {
    if (callback) callback(info_);
}

// --- Vehicles ---

void VehicleBtn::Set(const std::shared_ptr<VehicleSchema>& vehicle, bool force) {
    if (vehicle == info_ && !force) return;
    info_ = vehicle;
    show(*vehicle, mine().team.selectedVehicleId, vehicle->data());
    refreshFatigue();
}

void VehicleBtn::refreshFatigue() {
    if (!info_ || !fatigueGauge) return;
    // The stored value is fatigue used up, while the gauge shows what is left. With a maximum of
    // 100 and a fatigue of 30, left is 70, the gauge stands at 0.7 and the label gets 70 and 100.
    // A maximum of 0 gives an empty gauge instead of a division by zero.
    const float most = info_->maxFatigue(), left = most - info_->fatigue;
    GUIHelper::setValue(fatigueGauge, most > 0 ? left / most : 0);
    GUIHelper::setRate(tmp_fatigueLabel, static_cast<int64_t>(left), static_cast<int64_t>(most));
}

void VehicleBtn::OnClick() {
    if (callback) callback(info_);
}

} // namespace game
