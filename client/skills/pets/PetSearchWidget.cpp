/*
 * Gathers the pets that the player taps in the window around it and sends them out with one
 * request. AddSelected, RemoveSelected and OnClear change selecteds_, and onChanged then has both
 * this panel and the window's list drawn again. releaseUnfit drops pets that can no longer go.
 * OnSearch names what is left and closes the panel once the request has succeeded.
 */
#include "client/skills/pets/PetSearchWidget.h"

#include <algorithm>

#include "client/skills/pets/PetBtn.h"
#include "client/ui/windows/Window.h"
#include "messages/pets/PetSearches.h"
#include "records/team/pets/PetSchema.h"

namespace game {

AUTHORED(PetSearchWidget, WidgetWindow, Btn_Clear, Btn_Search, tmp_price, rows<PetBtn>(grid))

void PetSearchWidget::onCreate() {
    onClick(Btn_Clear, [this] { OnClear(); });
    onClick(Btn_Search, [this] { OnSearch(); });
}

void PetSearchWidget::Show(bool show) {
    // Only opening empties the choice. Hiding leaves it as it was until the next opening.
    if (show) selecteds_.clear();
    WidgetWindow::Show(show);
    WindowManager::Invalidate();
}

void PetSearchWidget::DoInvalidate() {
    grid->SetData<PetBtn>(selecteds_, [this](const std::shared_ptr<PetSchema>&, PetBtn& tile) {
        tile.callback = [this](const std::shared_ptr<PetSchema>& tapped) { RemoveSelected(tapped); };
    });
    GUIHelper::setInt(tmp_price, 0);
    for (Button* const each : {Btn_Clear.get(), Btn_Search.get()}) {
        GUIHelper::SetInteractable(each, !selecteds_.empty());
    }
}

// --- Who goes ---

bool PetSearchWidget::IsSelected(const IRebuyable& entry) const {
    return std::ranges::any_of(selecteds_, [&](const auto& each) { return each.get() == &entry; });
}

void PetSearchWidget::AddSelected(const std::shared_ptr<IRebuyable>& entry) {
    const auto pet = std::dynamic_pointer_cast<PetSchema>(entry);
    // The cast gives null for an entry that is no pet. Such an entry is passed over without a
    // toast, and so is a pet that is already chosen.
    if (!pet || IsSelected(*pet)) return;
    if (pet->isSearching()) return Toast::ShowMsg(Toast::Key("searchpet.searching"));
    if (pet->Id == mine().team.selectedPetId) return Toast::ShowMsg(Toast::Key("searchpet.equipped"));
    selecteds_.push_back(pet);
    onChanged();
}
// Repeats the checks of AddSelected for pets that were chosen before the data changed. One that is
// no longer owned, is out searching or now comes along is dropped without a toast.
void PetSearchWidget::releaseUnfit() {
    std::erase_if(selecteds_, [](const std::shared_ptr<PetSchema>& each) {
        return std::ranges::count(mine().petList, each) == 0 || each->isSearching() ||
               each->Id == mine().team.selectedPetId;
    });
    Invalidate();
}
void PetSearchWidget::RemoveSelected(const std::shared_ptr<PetSchema>& pet) {
    std::erase(selecteds_, pet);
    onChanged();
}
void PetSearchWidget::OnClear() {
    selecteds_.clear();
    onChanged();
}
void PetSearchWidget::onChanged() {
    Invalidate();
    WindowManager::Invalidate(); // the list around it marks them
}

void PetSearchWidget::OnSearch() {
    NetMsg::SendSearchPet request;
    for (const auto& each : selecteds_) request.petIds.edit().push_back(each->Id);
    ask(this, request, [this](const NetMsg::SendSearchPet::Result&) { Close(); });
}

} // namespace game
