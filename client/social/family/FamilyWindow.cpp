/*
 * Shows the player's family tree with its count and turns a tap on a place into a profile, a hint
 * or an invitation. onPlaceChosen() notes in adopts_ what a free place is for and opens
 * InviteWindow with this window as its context; onInvite() then gets the chosen team and leads to
 * FamilyOffers. Tabs other than the basic one are refused with a toast.
 */
#include "client/social/family/FamilyWindow.h"

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/social/family/FamilyOffers.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(FamilyBasicWidget, WidgetBase, familyCount_text, panel)
AUTHORED(FamilyWindow, WidgetWindow, basic, Tab_Basic, Tab_Farm, Tab_House)

void FamilyBasicWidget::DoInvalidate() {
    const int32_t count = Session::instance()->familyList->getFamilyCount_ContainSelf();
    // The player counts himself, so an empty list still reads 1; the second number is the places
    // in the tree.
    familyCount_text->setText(textOf("family", "familymember", {std::max(count, 1), panel->icons.size()}));
    panel->DoInvalidate();
}

void FamilyWindow::onCreate() {
    tabs_.init({Tab_Basic, Tab_Farm, Tab_House});
    tabs_.setSelected(Tab_Basic);
    // Set after the first selection, so mayShow() has no say in that one.
    tabs_.OnTabCheck = [this](TabMenu& tab) { return mayShow(tab); };
    basic->panel->onSelectedCallback = [this](FamilyTreeIcon& place) { onPlaceChosen(place); };
}

bool FamilyWindow::mayShow(const TabMenu& tab) const {
    if (ContentLocks::get().isLock(ContentLockType::Family, false)) return false;
    if (&tab == Tab_Basic) return true;
    Toast::ShowMsg(Toast::Key("contents.locked.develop"));
    return false;
}

void FamilyWindow::DoInvalidate() {
    basic->DoInvalidate();
}

// --- New members ---

void FamilyWindow::onPlaceChosen(const FamilyTreeIcon& place) {
    using enum FamilyTreeIcon::RelationType;
    if (const uint64_t teamId = place.shownId()) return TextLinks::get().showOtherChrInfo(teamId);
    const bool married = Session::instance()->familyList->isMarried(Session::teamId());
    adopts_ = place.id >= Child1;
    // The order of RelationType matters: places below Me and the two siblings come through
    // parents, places from Child1 on mean adoption.
    if (place.id < Me || place.id == Sibling1 || place.id == Sibling2) {
        return Toast::ShowMsg(hint("family.byparents"));
    }
    if (adopts_ && !married) return Toast::ShowMsg(hint("family.marryfirst"));
    InviteWindow::Show(*this);
}

void FamilyWindow::onInvite(uint64_t teamId) {
    if (auto* const list = WindowManager::getOverlay<InviteWindow>(false)) list->Close();
    // adopts_ is copied, as another tap could change it before the name arrives.
    AvatarManager::withName(teamId, this, [teamId, adopts = adopts_](const Text& name) {
        adopts ? FamilyOffers::adopt(teamId, name) : FamilyOffers::propose(teamId, name);
    });
}

} // namespace game
