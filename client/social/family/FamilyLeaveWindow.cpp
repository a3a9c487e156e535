/*
 * Lets the player end his marriage or leave his parents, each through its own popup with notes to
 * tick and a price. Choosing one hides both popups, checks that he is married or a child, and
 * opens the right one. The popup keeps its apply button in step with the notes and his points,
 * while the window handles the tap on it. Family state and price are checked again then, and only
 * afterwards is the request sent. The window closes when the result arrives.
 */
#include "client/social/family/FamilyLeaveWindow.h"

#include <algorithm>

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/parameters/SettingsTable.h"
#include "messages/family/FamilyMembers.h"

namespace game {

AUTHORED(FamilyLeavePopupWidget, WidgetBase, title_msg, several(2, lines), pointIcon, btn_apply, btn_cancel)
AUTHORED(FamilyLeaveWindow, ShopWindow, btn_applyDivorce, btn_applyLeaveFamily, btn_cancel,
         divorcePopupWidget, familyLeavePopupWidget)

// --- What he agrees to ---

void FamilyLeavePopupWidget::onCreate() {
    onClick(btn_cancel, [this] { Show(false); });
    InnerPanel::on(this, [this] { Show(false); });
    // Each tick changes whether apply can be pressed, so the button is worked out again at once.
    for (const auto& note : lines) listen(note->changed, [this](bool) { DoInvalidate(); });
}

bool FamilyLeavePopupWidget::AllChecked() const {
    // Without any notes this is true, and only the price counts.
    return std::ranges::all_of(lines, [](const auto& note) { return note->isOn(); });
}

void FamilyLeavePopupWidget::open(const PriceInfo& price) {
    // Stored before the notes are cleared, because a change of a note runs DoInvalidate, which
    // reads the price.
    price_ = price;
    for (const auto& note : lines) note->setOn(false);
    pointIcon->SetPoint(price.type, price.point);
    Show(true);
}

void FamilyLeavePopupWidget::DoInvalidate() {
    // Copies the type, so the way to the shop still fits this price if the popup is later opened
    // with another one.
    const auto toStore = [type = price_.type] {
        return ButtonHandler::OnGoToShop_Point("notenough_point", type);
    };
    // Two separate conditions: unticked notes give a hint to read them, while missing points come
    // with the way to the shop.
    GUIHelper::SetInteractable(btn_apply, ButtonHandler::Checker(AllChecked(), hint("family.readnotes")),
                               ButtonHandler::Checker(mine().hasPoint(price_), {}, toStore));
}

// --- Who offers it ---

void FamilyLeaveWindow::onCreate() {
    ShopWindow::onCreate();
    onClick(btn_applyDivorce, [this] { SelectDivorce(); });
    onClick(btn_applyLeaveFamily, [this] { SelectLeaveFamily(); });
    onClick(btn_cancel, [this] { Close(); });
    // The apply buttons belong to the popups, but are wired here because the request needs the
    // family's id and closes this window.
    onClick(divorcePopupWidget->btn_apply, [this] { ApplyDivorceLeave(); });
    onClick(familyLeavePopupWidget->btn_apply, [this] { ApplyFamilyLeave(); });
}

bool FamilyLeaveWindow::FilterError(const LobbyNpc& seller) const {
    // True for any seller other than one of the type FamilyShop.
    return seller.npcPoint->npcType != NpcType::FamilyShop;
}

void FamilyLeaveWindow::Show(bool show) {
    // Both when opening and when closing, so no popup with old ticks is left over from the last
    // visit.
    divorcePopupWidget->Show(false);
    familyLeavePopupWidget->Show(false);
    ShopWindow::Show(show);
}

// The others may have ended it while he reads what that means.
void FamilyLeaveWindow::DoInvalidate() {
    const FamilyList& family = *Session::instance()->familyList;
    if (!family.isMarried(Session::teamId())) divorcePopupWidget->Show(false);
    if (!family.IsChild(Session::teamId())) familyLeavePopupWidget->Show(false);
    // Comes after the hiding above, so that only a popup that still applies is refreshed.
    for (const auto& popup : {divorcePopupWidget, familyLeavePopupWidget}) {
        if (popup->isActive()) popup->DoInvalidate();
    }
}

// --- What he chooses ---

void FamilyLeaveWindow::OpenWidget(FamilyLeaveType type) {
    Logger::Log(format("OpenWidget, leaveType is {0}", type));
    // Hidden before any check, so at most one popup is open, and none if a check below fails.
    divorcePopupWidget->Show(false);
    familyLeavePopupWidget->Show(false);
    if (!Session::getTeamInfo()) return;
    const FamilyList& family = *Session::instance()->familyList;
    const auto& prices = Data::LoadedTable<SettingsTable>();
    if (type == FamilyLeaveType::FamilyLeave) {
        if (!family.IsChild(Session::teamId())) return Toast::ShowMsg(Toast::Key("not.child"));
        return familyLeavePopupWidget->open(prices.crystalToFamilyLeave);
    }
    if (!family.isMarried(Session::teamId())) return Toast::ShowMsg(Toast::Key("not.married"));
    divorcePopupWidget->open(prices.crystalToFamilyDivorce);
    // Only the divorce popup names somebody, so only this branch fills in the title.
    showSpouse();
}

void FamilyLeaveWindow::showSpouse() {
    const auto tell = [this](const Text& name) {
        if (!name.empty()) {
            divorcePopupWidget->title_msg->setText(textOf("familywindow", "divorcewithname.txt", {name}));
        }
    };
    // Must come before the lookup, or it could overwrite a name that is already known. Without a
    // spouse, or with an empty name, the placeholder stays.
    tell("xxx"); // until the name is known
    const auto spouse = Session::instance()->familyList->GetSpouse(Session::teamId());
    if (spouse) AvatarManager::withName(spouse->memberId, this, tell);
}

// The other one may have left him meanwhile.
void FamilyLeaveWindow::ApplyDivorceLeave() {
    const FamilyList& family = *Session::instance()->familyList;
    if (!family.isMarried(Session::teamId())) return;
    // The price is read from the table again, not taken from the popup. A divorce concerns the
    // family that the player has founded, leaving concerns that of his parents, hence the
    // different ids.
    apply(*divorcePopupWidget, Data::LoadedTable<SettingsTable>().crystalToFamilyDivorce, family.MyFamilyId(),
          true);
}
void FamilyLeaveWindow::ApplyFamilyLeave() {
    const FamilyList& family = *Session::instance()->familyList;
    if (!family.IsChild(Session::teamId())) return;
    apply(*familyLeavePopupWidget, Data::LoadedTable<SettingsTable>().crystalToFamilyLeave,
          family.ParentFamilyId(), false);
}

void FamilyLeaveWindow::apply(FamilyLeavePopupWidget& agreed, const PriceInfo& price, uint64_t familyId,
                              bool isDivorce) {
    // The points may have been spent since the button was enabled. Then the popup closes and
    // nothing is sent.
    if (!mine().hasPoint(price)) {
        agreed.Show(false);
        return Toast::ShowMsg(Toast::Key("insufficientcrystal"));
    }
    NetMsg::FamilyLeaveRequest request;
    request.familyId = familyId;
    request.isDivorce = isDivorce;
    // The flag is copied because the answer comes after this method has returned. The window stays
    // open until then.
    ask(this, request, [this, isDivorce](const NetMsg::FamilyLeaveRequest::Result&) {
        Toast::ShowMsg(Toast::Key(isDivorce ? "divorce.success" : "leavefamily.success"));
        Close();
    });
}

} // namespace game
