/*
 * Adds searches to the window of pets, with one panel to send pets out and one for what they bring
 * home. While the search panel is active, filter names it and the list is marked by its choice;
 * otherwise the base class decides. OnSell and OnSearch each close the other's panel before they
 * open their own, so that one choice at a time is made from the list. A tap on a returned pet asks
 * the server for its find.
 */
#include "client/skills/pets/PetWindow.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/news/PeriodItemManager.h"
#include "client/skills/pets/PetSearchResultWidget.h"
#include "client/skills/pets/PetSearchWidget.h"
#include "client/ui/windows/Window.h"
#include "messages/pets/PetSearches.h"
#include "records/team/pets/PetSchema.h"

namespace game {

AUTHORED(PetWindow, CompanionWindowBase, desc, Btn_Search, search, searchResult)

void PetWindow::onCreate() {
    CompanionWindow::onCreate();
    onClick(Btn_Search, [this] { OnSearch(); });
}
void PetWindow::onEnable() {
    listen(PeriodItemManager::processEndPeriod_Pet, [this] { processEndPeriodCheck(); });
}

void PetWindow::offerTutorials() {
    CompanionWindow::offerTutorials();
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_17);
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_18);
}

// --- What lies over the list ---

void PetWindow::closeModes() {
    CompanionWindow::closeModes();
    // Without the test, hiding a search panel that is already hidden would still invalidate the
    // windows.
    if (search->isActive()) search->Show(false);
    if (searchResult->isActive()) searchResult->Show(false);
}

bool PetWindow::Close() {
    for (WidgetWindow* const over : {static_cast<WidgetWindow*>(sale()), static_cast<WidgetWindow*>(search),
                                     static_cast<WidgetWindow*>(searchResult)}) {
        // One call closes one panel, in the order sale, search, result, and returns false because
        // the window itself stays. With a search and a result open it takes three calls to leave.
        // There may be no sale panel at all, hence the test for null.
        if (!over || !over->isActive()) continue;
        over->Close();
        return false;
    }
    return CompanionWindow::Close();
}

auto PetWindow::filter() const -> ISelectedFilter* {
    return search->IsActive() ? search.get() : CompanionWindow::filter();
}
bool PetWindow::isMarked(const Companion& each) const {
    const ISelectedFilter* const over = filter();
    return over ? over->IsSelected(*each) : CompanionWindow::isMarked(each);
}

void PetWindow::OnSell() {
    if (search->isActive()) search->Close();
    CompanionWindow::OnSell();
}

// --- Searches ---

void PetWindow::OnSearch() {
    if (auto* const selling = sale(); selling && selling->isActive()) selling->Close();
    closeOverlays();
    search->Show(true);
    Invalidate();
}

// A tap on a pet that is back from its search takes what it has found. Other taps do what they always do.
void PetWindow::onClicked(const Companion& tapped) {
    // This is asked before the tap reaches the base class, so a returned pet hands over its find
    // even while a sale or a search is being put together.
    tapped->isSearchingFinished() ? RecvSearchingResult(tapped) : CompanionWindow::onClicked(tapped);
}

void PetWindow::RecvSearchingResult(const Companion& pet) {
    NetMsg::RecvSearchPet request;
    request.petId = pet->Id;
    // The callback keeps its own shared pointer, so the pet's record is still there for the reply
    // even if the list has dropped it meanwhile.
    ask(this, request, [this, pet](const NetMsg::RecvSearchPet::Result& reply) {
        if (!reply.reward) return Toast::ShowMsg(Toast::Key("petsearch.noreward"));
        searchResult->Set(reply.reward, *pet);
    });
}

} // namespace game
