/*
 * Follows the unfinished search that ends first and counts those that are finished but still
 * marked as searching. Update rebuilds both from the character's pets, and the getters only read
 * what the last Update left.
 */
#include "client/news/PetSearching.h"

#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "records/team/pets/PetSchema.h"

namespace game {

NotificationState PetSearching::GetState() const {
    return searchingPet_ ? NotificationState::Show : NotificationState::Waiting;
}
std::string PetSearching::GetTitle() const {
    return textOf("toasts", "petsearch.finished");
}
std::string PetSearching::GetDesc() const {
    return "Finished: " + toText(finishedCount_);
}
uint32_t PetSearching::GetEndTime() const {
    return searchingPet_ ? searchingPet_->searchEndTime : 0;
}

void PetSearching::Update() {
    // Must come before the reset below. The pet kept from the last Update was not finished then,
    // so if it is now, it finished in between and is announced once.
    if (searchingPet_ && searchingPet_->isSearchingFinished())
        Toast::ShowMsg(Toast::Key("petsearch.finished"));
    searchingPet_ = nullptr;
    finishedCount_ = 0;
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return;
    for (const auto& pet : mine->petList) {
        if (!pet->isSearching()) continue;
        if (pet->isSearchingFinished()) {
            // End times of 500, 300 and 900 leave the pet with 300; on a tie the first in the list
            // stays.
            ++finishedCount_;
        } else if (!searchingPet_ || pet->searchEndTime < searchingPet_->searchEndTime) {
            searchingPet_ = pet;
        }
    }
}

void PetSearching::OnClick() {
    leadTo({"PetWindow"});
}

} // namespace game
