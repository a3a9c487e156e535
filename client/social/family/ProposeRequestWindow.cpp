/*
 * Lets the player pick a ring and a role and sends his marriage proposal. Set() fixes whom it goes
 * to, choose() changes chosen_ and asks for a redraw, and DoInvalidate() derives the grid, the
 * buff texts and the button from it. sellBtn leads through tryToPropose() to the confirmation,
 * whose btn_yes is bound by the window and calls propose(). The price is checked at both steps.
 * The window closes before the server answers, and success appears in ProposeResponseWidget.
 */
#include "client/social/family/ProposeRequestWindow.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/social/family/FamilyTreeIcon.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/items/ItemData.h"
#include "data/parameters/SettingsTable.h"
#include "data/social/FamilyTable.h"
#include "messages/family/FamilyProposals.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

AUTHORED(ConfirmProposeWidget, WidgetBase, title_msg, role_msg, several(3, lines), btn_yes, btn_no, pointIcon,
         itemIcon)
AUTHORED(ProposeRequestWindow, WidgetWindow, tmp_target, rows<ItemIconWidget>(grid), Tab_SortDesc, ringIcon,
         dropdownRole, txt_weddingring_buff_val, txt_spouse_buff_val, price, sellBtn, confirmProposeWidget)

// --- What he agrees to ---

void ConfirmProposeWidget::onCreate() {
    onClick(btn_no, [this] { Show(false); });
    InnerPanel::on(this, [this] { Show(false); });
    // A tick recounts at once, so btn_yes follows the notes without a redraw of the whole window.
    for (const auto& note : lines) listen(note->changed, [this](bool) { DoInvalidate(); });
}

int32_t ConfirmProposeWidget::SelectedCnt() const {
    return static_cast<int32_t>(std::ranges::count_if(lines, [](const auto& note) { return note->isOn(); }));
}

void ConfirmProposeWidget::Show(bool show) {
    if (show) {
        // Ticks from an earlier opening must not count, or btn_yes could be ready before the notes
        // are read again.
        for (const auto& note : lines) note->setOn(false);
    }
    WidgetBase::Show(show);
}

void ConfirmProposeWidget::DoInvalidate() {
    constexpr int32_t least = 3;
    // Two ticked notes leave btn_yes off, the third turns it on. A layout with fewer than three
    // lines could not be confirmed.
    GUIHelper::SetInteractable(btn_yes, SelectedCnt() >= least, hint("family.readnotes"));
}

// --- The window ---

static const PriceInfo& priceOfProposal() {
    return Data::LoadedTable<SettingsTable>().priceTypeToFamilyPropose;
}

void ProposeRequestWindow::onCreate() {
    dropdownRole->clearOptions();
    // The order is fixed: propose() takes value 0 as mother and another value as father.
    dropdownRole->addOptions({textOf("proposerequestwindow", "Dropdown_Mother"),
                              textOf("proposerequestwindow", "Dropdown_Father")});
    grid->SetEmptyChecker(this);
    Tab_SortDesc->callback = [this](TabMenu& tab) {
        TabMenu::Toggle(tab);
        Invalidate();
    };
    ringIcon->callback = [this](ItemIconWidget&) { choose(0); };
    onClick(sellBtn, [this] { tryToPropose(); });
    onClick(confirmProposeWidget->btn_yes, [this] { propose(); });
}

void ProposeRequestWindow::Set(uint64_t teamId, const Text& teamName) {
    targetTeamId_ = teamId;
    targetName_ = teamName;
    tmp_target->setText(textOf("proposerequestwindow", "target", {teamName}));
    price->Set(priceOfProposal(), 1);
    confirmProposeWidget->Show(false);
    Invalidate();
}

void ProposeRequestWindow::Show(bool show) {
    if (show) chosen_ = 0;
    WidgetWindow::Show(show);
}

// Whether it is one of the rings "Wedding_Ring01", "Wedding_Ring02" and so on.
static bool isWeddingRing(const MaterialSchema& each) {
    constexpr std::string_view name = "Wedding_Ring";
    const std::string type = toText(ItemType{each.type()});
    // The length shuts out longer names that begin alike: the prefix has 12 characters, so a name
    // of 14 passes and Wedding_RingBox with 15 does not.
    return each.data() && type.size() == name.size() + 2 && type.starts_with(name);
}

std::vector<ProposeRequestWindow::Ring> ProposeRequestWindow::rings() const {
    auto found = mine().inventory.FindAllMaterials(isWeddingRing);
    std::ranges::sort(found, {}, [](const Ring& ring) { return ring->type(); });
    if (Tab_SortDesc->selected()) std::ranges::reverse(found);
    return found;
}

void ProposeRequestWindow::DoInvalidate() {
    // The ring may have left the inventory since it was chosen, and a stale choice must not keep
    // the button on.
    if (!mine().inventory.hasMaterial(chosen_, 1)) chosen_ = 0;
    std::vector<Ring> left = rings(); // without the chosen one
    // A single ring moves out of the grid when chosen; of three equal ones the cell stays and
    // shows 2.
    std::erase_if(left, [this](const Ring& ring) { return ring->type() == chosen_ && ring->num < 2; });
    constexpr std::size_t line = 5; // cells. The last one is filled up; without rings there is one cell
    // Seven kinds of ring give (7 + 4) / 5 * 5 = 10 cells, the last three of them null pointers
    // that are drawn as empty.
    left.resize(left.empty() ? 1 : (left.size() + line - 1) / line * line);
    grid->SetData2<ItemIconWidget>(left, [this](const Ring& ring, ItemIconWidget& icon, bool) {
        // Cleared first, so an empty cell doesn't keep the tap of a ring it showed before.
        icon.callback = {};
        if (!ring) return icon.Clear(ItemIconWidget::State::Empty2);
        icon.Set(ring, ring->num - (ring->type() == chosen_), true);
        icon.callback = [this](ItemIconWidget& tapped) { choose(static_cast<int32_t>(tapped.ID())); };
    });
    showChosen();
}

void ProposeRequestWindow::choose(int32_t ring) {
    chosen_ = ring;
    Invalidate();
}

void ProposeRequestWindow::showChosen() {
    using enum FamilyTreeIcon::RelationType;
    const auto& family = Data::LoadedTable<FamilyTable>();
    const auto give = [&](Label& label, int32_t row) {
        // Without a ring both labels get no row, the spouse's too, so the bonuses appear together
        // with the choice. A ring's item type serves as its row number.
        label.setText(FamilyTreeIcon::BuildFamilyBufText(chosen_ != 0 ? family.Get(row) : nullptr));
    };
    give(*txt_weddingring_buff_val, chosen_);
    give(*txt_spouse_buff_val, static_cast<int32_t>(Spouse));
    if (chosen_ != 0) {
        ringIcon->Set(ItemType{chosen_}, 1, false);
    } else {
        ringIcon->Clear(ItemIconWidget::State::Empty2);
    }
    GUIHelper::SetInteractable(sellBtn, chosen_ != 0, hint("family.choosering"));
}

// --- The proposal ---

bool ProposeRequestWindow::canPay() const {
    const PriceInfo& price = priceOfProposal();
    if (mine().hasPoint(price)) return true;
    const bool isMoney = price.type == RewardType::Crystal || price.type == RewardType::Gold;
    // The key ends in the currency's name for Crystal and Gold; other prices share the one for
    // material.
    Toast::ShowMsg(Toast::Key("insufficient" + (isMoney ? toLower(toText(price.type)) : "material")));
    return false;
}

void ProposeRequestWindow::tryToPropose() {
    if (!canPay() || chosen_ == 0) return;
    PelandroMgr::EventCheck(PelandroMgr::AddEventType::FamilyPropose);
    ConfirmProposeWidget& confirm = *confirmProposeWidget;
    const PriceInfo& price = priceOfProposal();
    const std::string role = dropdownRole->options().at(dropdownRole->value()).text;
    confirm.pointIcon->SetPoint(price.type, price.point);
    confirm.itemIcon->Set(ItemType{chosen_}, 1, false);
    confirm.title_msg->setText(textOf("proposerequestwindow", "propose.title.msg", {targetName_}));
    confirm.role_msg->setText(textOf("proposerequestwindow", "propose.role.msg", {role}));
    confirm.Show(true);
}

void ProposeRequestWindow::propose() {
    // If mustWait() holds the request back, the window stays open with its choice intact.
    if (mustWait<NetMsg::FamilyProposeRequest>()) return;
    const int32_t ring = chosen_;
    Close();
    // Checked anew because the player's means may have changed while the confirmation was open.
    if (ring == 0 || !canPay()) return;
    NetMsg::FamilyProposeRequest request;
    request.targetId = targetTeamId_;
    request.ringType = ring;
    request.memberType = dropdownRole->value() == 0 ? FamilyMemberType::MOTHER : FamilyMemberType::FATHER;
    const auto proposed = [name = targetName_](const NetMsg::FamilyProposeRequest::Result&) {
        ProposeResponseWidget::Show(ProposeResponseWidget::WindowType::Completed, name, Session::teamId());
    };
    // The request is tied to WindowManager instead of this window, which is already closed, and
    // the handlers hold a copy of the name for the same reason.
    ask(WindowManager::instance(), request, proposed, [name = targetName_](const ReqError& error) {
        if (error.errType == ReqError::Type::TimeOut) // the window has closed as if it was done
            tellUnanswered(Toast::KeyWithParam("family.unanswered", {name}));
    });
}

} // namespace game
