#include "client/modes/rooms/DungeonWaitingRoom.h"

#include <algorithm>
#include <cmath>

#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/FieldDescTool.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"

namespace game {

using namespace NetMsg;

AUTHORED(DungeonWaitingRoom, WidgetWindow, title, userNum, rows<DungeonWaitingSlot>(slots), state_NotStarting,
         state_FindingMatch, within(state_WillBeStarted, startCountdown), Btn_Minimize)
AUTHORED(DungeonWaitingRoom_ShowDownSingle, DungeonWaitingRoom, timeToStart, waitingUserNum)

void DungeonWaitingRoom::Set(uint64_t itsRoomId, const std::string& itsFieldId) {
    roomId_ = itsRoomId;
    fieldData_ = Data::FieldTable()->Get(itsFieldId);
    title->setText(FieldDescTool::buildFieldName(itsFieldId));
}

void DungeonWaitingRoom::Show(bool show) {
    GameClient* const client = GameClient::Instance;
    if (show) {
        members_.clear();
        SetStartingState(StartingState::None);
        if (client) client->addReceiveFilter(this);
    } else {
        if (client) client->removeReceiveFilter(this);
        // On the way to the battle nobody leaves the room any more.
        const bool stays = IMainUI::instance && IMainUI::instance->isClearing();
        if (const uint64_t left = std::exchange(roomId_, 0); left != 0 && !stays)
            NetMsgExtension::Request(DungeonQueue_Dequeue());
    }
    WidgetWindow::Show(show);
}

// --- What the server tells ---

void DungeonWaitingRoom::OnMsg(const NetMsgResult& message) {
    const auto isThere = [this](uint64_t teamId) {
        return std::ranges::any_of(members_, [=](const auto& member) { return member->teamId == teamId; });
    };
    if (const auto* const entered = dynamic_cast<const DungeonRoomEnterNotify*>(&message)) {
        if (entered->roomId != roomId_) return;
        masterId_ = entered->masterId;
        for (const auto& team : entered->enteringTeams) {
            if (team && !isThere(team->teamId)) members_.push_back(team);
        }
        Invalidate();
    } else if (const auto* const left = dynamic_cast<const DungeonRoomLeaveNotify*>(&message)) {
        if (left->roomId != roomId_) return;
        masterId_ = left->masterId;
        std::erase_if(members_, [=](const auto& member) { return member->teamId == left->leavingTeam; });
        Invalidate();
    } else if (const auto* const begins =
                   dynamic_cast<const DungeonRoomStart::WillBeStartedNotify*>(&message)) {
        SetStartingState(StartingState::WillBeStarted);
        if (begins->battleId != 0) NetMsgExtension::Request(DungeonRoomReady());
    } else if (dynamic_cast<const DungeonRoomStart::FindingMatchNotify*>(&message)) {
        SetStartingState(StartingState::FindingMatch);
    } else if (dynamic_cast<const DungeonRoomStart::CanceledNotify*>(&message)) {
        SetStartingState(StartingState::None);
        Toast::ShowMsg(Toast::Key("dungeonwaitingroom.canceled"));
    } else if (dynamic_cast<const DungeonRoomBan::Notify*>(&message)) {
        OnBanned();
    }
}

void DungeonWaitingRoom::SetStartingState(StartingState state) {
    constexpr double countdown = 5; // seconds
    startingState_ = state;
    startsAt_ = FrameLoop::time() + countdown;
    Invalidate();
}

// --- What it shows ---

void DungeonWaitingRoom::DoInvalidate() {
    state_NotStarting->setActive(startingState_ == StartingState::None);
    state_FindingMatch->setActive(startingState_ == StartingState::FindingMatch);
    state_WillBeStarted->setActive(startingState_ == StartingState::WillBeStarted);
    GUIHelper::setRate(userNum, std::ssize(members_), static_cast<int64_t>(places()));
    auto shown = members_;
    shown.resize(std::max(shown.size(), places()));
    slots->SetData<DungeonWaitingSlot>(shown, [this](const auto& member, DungeonWaitingSlot& slot) {
        slot.leave(); // whoever was there before
        if (member)
            slot.enter(fieldData_ ? fieldData_->GetContentType() : ContentType::None, member, nullptr, {});
        slot.Refresh(false, masterId_);
    });
}

void DungeonWaitingRoom::onFrame() {
    WidgetWindow::onFrame();
    if (startingState_ != StartingState::WillBeStarted) return;
    const double left = std::max(0.0, startsAt_ - FrameLoop::time());
    startCountdown->setText(toText(static_cast<int32_t>(std::ceil(left))));
}

// --- A showdown ---

std::size_t DungeonWaitingRoom_ShowDownSingle::places() const {
    return static_cast<std::size_t>(Data::LoadedTable<ShowDownSingleTable>().PlayerCount);
}

void DungeonWaitingRoom_ShowDownSingle::DoInvalidate() {
    DungeonWaitingRoom::DoInvalidate();
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const PeriodOfDay* const period =
        fieldData() ? Data::FieldInfoTable()->GetAvailablePeriod(fieldData()->id, seconds, day) : nullptr;
    timeToStart->object()->setActive(period);
    if (period)
        UITimeUpdater::SetRemainTimePlane(
            timeToStart,
            TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(std::max(0, period->endSec - seconds)), true,
            "!!!!!");
    waitingUserNum->setText(textOf("showdown", "waiting", {memberCount()}));
}

void DungeonWaitingRoom_ShowDownSingle::OnBanned() {
    MessageWindow::ShowOk("showdownstart.notenough");
    Close();
}

} // namespace game
