/*
 * Switches between the list of rooms and the room of the player, and passes on to that room what
 * is told about it. currentContentType_ decides which widget WaitingWidget gives; these are made
 * on first use and kept in waitings_, one for each kind. SetRoomInfo sets the kind, fills the
 * widget and only then shows it.
 */
#include "client/modes/matches/CompetitionWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(CompetitionWindow, WidgetWindow, roomList, objWaitings, tabsRoomType)

using Tab = std::shared_ptr<BattleTypeTabData>;

static bool IsValidPredicate(const BattleTypeTabData& mode) {
    return !ContentLocks::get().isLock(mode.lockType, false);
}

// The kind that was chosen last, unless it is closed by now.
void CompetitionWindow::initTabs() {
    std::vector<Tab> tabs;
    for (const BattleTypeTabData& mode : BattleTypeTabData::Datas) {
        const bool isBounty = mode.contentType == ContentType::Battle_ShowDownSingleBounty;
        // A closed bounty mode gets no tab at all, while other closed modes stay in the list.
        if (!isBounty || IsValidPredicate(mode)) tabs.push_back(std::make_shared<BattleTypeTabData>(mode));
    }
    // Null unless param holds exactly an int32_t; then no tab matches.
    const auto* const wanted = std::any_cast<int32_t>(&param);
    const auto found = std::ranges::find_if(
        tabs, [=](const Tab& tab) { return wanted && static_cast<int32_t>(tab->contentType) == *wanted; });
    // Counted in tabs, not in Datas: if a bounty mode at 1 was left out, the kind at 2 has number
    // 1 here.
    const auto number = found == tabs.end() ? 0 : static_cast<int32_t>(found - tabs.begin());
    tabsRoomType->init<BattleTypeTabData>([this](const Tab& tab) { OnBattleTypeTabChanged(*tab); }, number,
                                          tabs, IsValidPredicate);
    if (found != tabs.end() && IsValidPredicate(**found)) tabsRoomType->SetSelected(*found);
}
void CompetitionWindow::OnBattleTypeTabChanged(const BattleTypeTabData& mode) {
    roomList->SetContentType(mode.contentType);
}

void CompetitionWindow::Show(bool show) {
    if (show) {
        initTabs();
        SetWidgetPage(WidgetPage::RoomList);
    }
    WidgetWindow::Show(show);
    // Has to follow the showing, as a hidden list does not refresh.
    if (show) roomList->Refresh();
}

// False means that the window stays. Even when the room has closed, only the page changes, and it
// takes another call to close the window from the list.
bool CompetitionWindow::Close() {
    CompetitionWaitingWidget* const room = WaitingWidget();
    if (room && room->isActive()) {
        if (room->Close()) SetWidgetPage(WidgetPage::RoomList);
        return false;
    }
    return (!roomList->isActive() || roomList->Close()) && WidgetWindow::Close();
}

void CompetitionWindow::Invalidate() {
    roomList->Invalidate();
    CompetitionWaitingWidget* const room = WaitingWidget();
    if (room && room->isActive()) room->Invalidate();
    WidgetWindow::Invalidate();
}

// --- Its pages ---

CompetitionWaitingWidget* CompetitionWindow::WaitingWidget() {
    const BattleTypeTabData* const mode = BattleTypeTabData::find(currentContentType_);
    if (!mode) return nullptr;
    auto& room = waitings_[currentContentType_];
    if (!room) {
        room = Templates::make<CompetitionWaitingWidget>(
            format("Ui/Windows/CompetitionWaitingWidget_{0}", std::string(mode->waitingRoom)), objWaitings);
        // Stays hidden until SetWidgetPage shows it, when its data is in.
        room->object()->setActive(false);
    }
    return room;
}

void CompetitionWindow::SetWidgetPage(WidgetPage page) {
    const bool isList = page == WidgetPage::RoomList;
    if (roomList->isActive() != isList) roomList->Show(isList);
    for (const auto& [type, room] : waitings_) {
        // Rooms of other kinds are hidden too, so a change of kind leaves just one visible.
        const bool isShown = !isList && type == currentContentType_;
        if (room && room->isActive() != isShown) room->Show(isShown);
    }
    tabsRoomType->object()->setActive(isList);
}

void CompetitionWindow::SetRoomInfo(const std::shared_ptr<CompetitionRoomInfo>& room) {
    // Comes first, because WaitingWidget and SetWidgetPage both choose by it.
    currentContentType_ = room->contentType;
    if (!WaitingWidget()) return;
    WaitingWidget()->SetRoomInfo(room);
    SetWidgetPage(WidgetPage::UserInfos);
}
void CompetitionWindow::UpdateUserInfo(const std::shared_ptr<UserInfo>& member) {
    if (WaitingWidget()) WaitingWidget()->UpdateUserInfo(member);
}
void CompetitionWindow::Leave(uint64_t teamId) {
    if (WaitingWidget()) WaitingWidget()->Leave(teamId);
    // When somebody else leaves, the page stays.
    if (teamId == Session::teamId()) SetWidgetPage(WidgetPage::RoomList);
}

} // namespace game
