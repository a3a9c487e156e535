/*
 * Shows a room where players wait for a battle, and keeps the client's picture of it in step with
 * the server. Set names the room and Show(true) starts an empty member list and begins to listen;
 * from then on OnMsg takes in who comes and goes, the state of the start and the options, and
 * DoInvalidate draws the seats. What the master does is sent as a request, and most of its effects
 * show only when the server's message comes back. A roomId_ of 0 means no room, and messages about
 * members of other rooms are ignored, so the id must be set before the first of them arrives.
 * Closing gives up the room, except on the way to another field, after which comeBack uses the
 * kept id.
 */
#include "client/modes/rooms/DungeonWaitingRoom.h"

#include <algorithm>
#include <set>
#include <utility>

#include "client/hud/MainUI.h"
#include "client/modes/BattleMenu.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/modes/rooms/RoomAnswer.h"
#include "client/net/TellOnce.h"
#include "client/net/stores/DataStore.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/windows/Window.h"
#include "core/log/Logger.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/parameters/GameParameters.h"
#include "engine/animation/Tween.h"
#include "engine/objects/Scenes.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

using namespace NetMsg;

AUTHORED(DungeonWaitingWidget, WidgetBase, finding, matchedNotify, userNum)
AUTHORED(DungeonWaitingRoom, WidgetWindow, title, userNum, rows<DungeonWaitingSlot>(slots), state_NotStarting,
         state_FindingMatch, within(state_WillBeStarted, startCountdown), optional(full), optional(minimized),
         optional(bossName), optional(Tab_ChangeOption), optional(Tab_AutoStart), optional(Btn_Start),
         optional(Btn_Invite), optional(Btn_Minimize), optional(Btn_Maximize))
AUTHORED(DungeonWaitingRoom_ShowDownSingle, DungeonWaitingRoom, timeToStart, waitingUserNum)

static bool isClearing() {
    // Without a main UI nothing is being cleared, so a window that closes then does leave its
    // room.
    return IMainUI::instance && IMainUI::instance->isClearing();
}

void DungeonWaitingRoom::onCreate() {
    onClick(Btn_Start, [this] { OnStart(); });
    onClick(Btn_Invite, [this] { InviteWindow::Show(*this); });
    if (minimized) onClick(Btn_Minimize, [this] { ShowFull(false); }); // else whoever has the room folds it
    onClick(Btn_Maximize, [this] { ShowFull(true); });
    // The option goes in by reference, so that one method can flip either of the two members.
    if (Tab_ChangeOption) Tab_ChangeOption->callback = [this](TabMenu& tab) { changeOption(tab, isPublic_); };
    if (Tab_AutoStart) Tab_AutoStart->callback = [this](TabMenu& tab) { changeOption(tab, isAutoStart_); };
    listen(DataStore::GuildPvPStateChanged, [this](GuildPvPSeasonPhase phase) { OnStateChanged(phase); });
}

// Also runs when the server tells of new options, then with the same room and field. It leaves
// members and seats alone, which only Show(true) resets.
void DungeonWaitingRoom::Set(uint64_t room, const std::string& field, bool isOpenToAll, bool startsByItself) {
    for (auto* const other : Scenes::all<DungeonWaitingRoom>(true)) {
        if (other != this) other->roomId_ = 0; // he has left that: closing it, he would leave this one
    }
    roomId_ = room;
    fieldId_ = field;
    fieldData_ = Data::FieldTable()->Get(field);
    isPublic_ = isOpenToAll;
    isAutoStart_ = startsByItself;
    if (Tab_ChangeOption) Tab_ChangeOption->setSelected(isPublic_);
    if (Tab_AutoStart) Tab_AutoStart->setSelected(isAutoStart_);
    title->setText(FieldDescTool::buildFieldName(field));
    const SpawnPointData* const boss = fieldData_ ? fieldData_->getBoss() : nullptr;
    GUIHelper::setText(bossName, boss ? MonsterDescTool::BuildName(boss->race()) : "");
}

// --- Open and closed ---

void DungeonWaitingRoom::Show(bool show) {
    if (show) {
        isAway_ = false;
        members_.clear();
        seats_.assign(places(), nullptr);
        optionsAsked_ = 0;
        // This also unfolds the window, so whoever wants it minimized must fold it after showing
        // it.
        SetStartingState(StartingState::None);
        // Listening starts only after the lists are cleared, so that the first members land in
        // fresh seats.
        if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
    } else {
        // The player leaves the room, but not when all windows close on the way to another field. Who goes
        // there alone still hears who comes meanwhile.
        if (!isClearing() && std::exchange(roomId_, 0) != 0) NetMsgExtension::Request(DungeonQueue_Dequeue());
        // The id is still set only if the room was not left above. With one member the filter
        // stays on, so members_ is up to date when comeBack looks at it; with two or more it is
        // taken off.
        isAway_ = roomId_ != 0 && members_.size() == 1;
        if (!isAway_) stopHearing();
        if (auto* const invites = WindowManager::getOverlay<InviteWindow>(false)) invites->Close();
    }
    if (show != isActive()) Logger::Log(format("subscribeGuildPvPState {0}", show));
    WidgetWindow::Show(show);
    // Set before the event goes out, so that its listeners read the new value.
    Active = show;
    Session::fireDungeonWaitingRoomChanged();
}

// A guild battle's room gives way to the battle menu, but not while all windows are being cleared,
// when a new one would get in the way.
bool DungeonWaitingRoom::Close() {
    const bool isClosed = WidgetWindow::Close();
    if (fieldData_ && fieldData_->type == BattleType::GuildPvP && !isClearing())
        BattleMenu::Open(BattleType::GuildPvP, "");
    return isClosed;
}

// The main menu has it, and then shows again what it has covered.
void DungeonWaitingRoom::OnCloseClicked() {
    MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu) menu->CloseDungeonWaitingRoom(false);
}

void DungeonWaitingRoom::stopHearing() {
    if (GameClient::Instance) GameClient::Instance->removeReceiveFilter(this);
}

// Does nothing if the window is shown already or holds no room. Someone still alone in a room
// whose battle was about to begin leaves it; anyone else asks to enter the old room again by its
// id.
void DungeonWaitingRoom::comeBack() {
    auto* const room = WindowManager::get<DungeonWaitingRoom>(false);
    if (!room || room->isActive() || room->roomId_ == 0) return;
    room->stopHearing(); // until it is shown again
    if (room->members_.size() == 1 && room->startingState_ == StartingState::WillBeStarted) {
        room->roomId_ = 0;
        return NetMsgExtension::Request(DungeonQueue_Dequeue());
    }
    DungeonQueue_Enqueue request;
    request.dungeonId = room->fieldId_;
    // The id is 0 while the request is under way, so another call in the meantime returns early
    // instead of asking twice.
    request.roomId = std::exchange(room->roomId_, 0);
    // The window and the main UI may both be gone when the reply comes, so the window is held by a
    // Ref and checked again.
    const auto answered = [room = Ref(room)](const DungeonQueue_Enqueue::Result& reply) {
        if (!room || !MainUI::instance) return;
        if (reply.result != DungeonQueue_Enqueue::ResultCode::Success)
            return showRoom(reply, reply.dungeonId); // tells him why there is none
        MainUI::instance->showDungeonWaitingRoom_Normal(reply.roomId, reply.dungeonId, reply.isPublic,
                                                        reply.isAutoStart);
        // Has to come after showing, which unfolds the window.
        room->ShowFull(false);
    };
    const auto failed = [room = Ref(room), id = request.roomId](const ReqError& error) {
        const bool hasLostLine = !error.serverError;
        // Only a lost connection gives the id back, for a later try. A refusal by the server
        // leaves it at 0, and so does a room that was set meanwhile keep its own id.
        if (room && hasLostLine && room->roomId_ == 0) room->roomId_ = id; // for when he is back
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<DungeonQueue_Enqueue>(answered), failed);
}

void DungeonWaitingRoom::ShowFull(bool isFull) {
    EngineHelper::setActive(full, isFull);
    EngineHelper::setActive(minimized, !isFull);
}

// Lets the folded window grow for a moment, so that the player notices it.
void DungeonWaitingRoom::PlayNoticeAni() {
    if (!minimized || !minimized->isActive()) return;
    // A notice may come while the last one still plays. Without the stop and the reset the window
    // would start from a half-grown size and might not return to its own.
    Tween::stopAll(minimized->object());
    minimized->object()->setLocalScale(Vector3::one);
    Tween::scale(minimized->object(), Vector3::one * 1.2f, 0.3f, {.ease = Ease::InOutQuad, .back = true});
}

// --- Who is there ---

bool DungeonWaitingRoom::isMaster() const {
    return masterId_ == Session::teamId();
}
bool DungeonWaitingRoom::isInvitable() const {
    // Counts empty seats, not members, so a full room offers no invitation.
    return isActive() && isMaster() && std::ranges::count(seats_, nullptr) > 0;
}
std::size_t DungeonWaitingRoom::places() const {
    return static_cast<std::size_t>(Data::GameParameters()->dungeonMaxMember);
}

// The member must not be null. One who already has a seat is passed over, so a repeated message
// gives nobody two seats. When no seat is free he still enters members_ and is counted: with 4
// seats and 5 players, members_ holds 5.
void DungeonWaitingRoom::enter(const Member& member) {
    const auto isHis = [&](const Member& seat) { return seat && seat->teamId == member->teamId; };
    if (std::ranges::any_of(seats_, isHis)) return;
    const auto free = std::ranges::find(seats_, nullptr);
    if (free != seats_.end()) *free = member;
    members_[member->teamId] = member;
}

void DungeonWaitingRoom::onMembersChanged(uint64_t masterId) {
    // The pending answers belonged to choices made under the former master; if they still counted,
    // options told under the new one would be skipped.
    if (masterId_ != masterId) optionsAsked_ = 0;
    masterId_ = masterId;
    Invalidate();
    PlayNoticeAni();
    Session::fireDungeonWaitingRoomChanged();
}

// Only asks the server. The seat is emptied when the message about the leaving member arrives.
static void removeMember(uint64_t teamId) {
    DungeonRoomBan request;
    request.teamId = teamId;
    tellOnce(request);
}

// A battle of guilds takes two of them, and each may wait in a room of its own.
static void tellWhoIsMissing(SceneObject& state, const FieldData* field,
                             const std::map<uint64_t, std::shared_ptr<AvatarGuildSchema>>& members) {
    auto* const label = state.get<Label>();
    if (!label || !field || field->type == BattleType::ShowDown_Single) return;
    std::set<uint64_t> guilds;
    // A member without data counts as guild 0. Three players of guild 7 make one guild, so the
    // text asks for another; with a player of guild 9 there are two, and the leader's text
    // appears.
    for (const auto& [id, member] : members) guilds.insert(member ? member->guildId : 0);
    const bool isAlone = field->type == BattleType::GuildPvP && guilds.size() < 2;
    label->setText(isAlone ? textOf("rooms", "otherguild")
                           : textOf("captions", "The leader decides when it begins."));
}

void DungeonWaitingRoom::DoInvalidate() {
    EngineHelper::setActive(Btn_Start, isMaster());
    EngineHelper::setActive(Btn_Invite, isInvitable());
    // The number comes from members_ and so includes those without a seat. It is shown in the full
    // window and, where there is one, in the folded one.
    for (Label* const each : {userNum.get(), minimized ? minimized->userNum.get() : nullptr})
        GUIHelper::setInt(each, std::ssize(members_));
    const ContentType content = fieldData_ ? fieldData_->GetContentType() : ContentType::None;
    slots->SetData<DungeonWaitingSlot>(seats_, [=, this](const Member& member, DungeonWaitingSlot& slot) {
        slot.leave(); // who was there before
        if (member) slot.enter(content, member, nullptr, removeMember);
        slot.Refresh(Btn_Start && isMaster(), masterId_); // some rooms have no leader
    });
    tellWhoIsMissing(*state_NotStarting, fieldData_, members_);
}

// --- What the server tells ---

bool DungeonWaitingRoom::followMembers(const NetMsgResult& message) {
    if (const auto* const entering = dynamic_cast<const DungeonRoomEnterNotify*>(&message)) {
        if (entering->roomId != roomId_) return true;
        for (const auto& each : entering->enteringTeams) {
            if (each) enter(each);
        }
        // Called once after all have entered, so a message with several teams causes one redraw
        // and one notice.
        onMembersChanged(entering->masterId);
        return true;
    }
    const auto* const leaving = dynamic_cast<const DungeonRoomLeaveNotify*>(&message);
    if (!leaving) return false;
    if (leaving->roomId != roomId_) return true;
    // The seat is emptied and not taken out, so the others stay where they are: {A, B, C} without
    // B is {A, null, C}, and the next to enter sits in the middle.
    std::ranges::replace_if(
        seats_, [=](const Member& seat) { return seat && seat->teamId == leaving->leavingTeam; }, nullptr);
    members_.erase(leaving->leavingTeam);
    onMembersChanged(leaving->masterId);
    return true;
}

void DungeonWaitingRoom::OnMsg(const NetMsgResult& message) {
    // Someone away follows only who comes and goes. The other messages are skipped, so
    // startingState_ stays as it was when he left, which comeBack relies on.
    if (followMembers(message) || isAway_) return;
    if (const auto* const start = dynamic_cast<const DungeonRoomStart::WillBeStartedNotify*>(&message)) {
        SetStartingState(StartingState::WillBeStarted);
        // The ready answer goes out only when the message names a battle; with a battleId of 0
        // just the state changes.
        if (start->battleId != 0) NetMsgExtension::Request(DungeonRoomReady());
    } else if (dynamic_cast<const DungeonRoomStart::FindingMatchNotify*>(&message)) {
        SetStartingState(StartingState::FindingMatch);
    } else if (dynamic_cast<const DungeonRoomStart::CanceledNotify*>(&message)) {
        SetStartingState(StartingState::None);
        Toast::ShowMsg(Toast::Key("dungeonwaitingroom.canceled"));
    } else if (dynamic_cast<const DungeonRoomBan::Notify*>(&message)) {
        onRemoved();
    } else if (const auto* const option = dynamic_cast<const DungeonRoomChangeOption::Notify*>(&message)) {
        // Each own change raises the count and each answer lowers it, and only the last one is
        // applied. After two quick clicks it is 2: the first answer makes it 1 and is skipped, the
        // second makes it 0 and is taken. At 0 the message applies at once.
        if (optionsAsked_ > 0 && --optionsAsked_ > 0) return; // he has chosen again meanwhile
        // The field goes in as a copy, because Set assigns fieldId_ and reads its argument again
        // afterwards.
        Set(roomId_, std::string(fieldId_), option->isPublic, option->isAutoStart);
    }
}

// The server has ended the room: a showdown ends so when there are too few players.
void DungeonWaitingRoom::onRemoved() {
    // For other battles the room closes in the same way as by the player's own click, without a
    // message.
    if (!fieldData_ || fieldData_->type != BattleType::ShowDown_Single) return OnCloseClicked();
    askWhenFree([] { MessageWindow::ShowOk("showdownstart.notenough"); });
    Close();
    if (roomId_ != 0) Show(false); // its window is folded
}

// Keeps exactly one of the three state objects active. Each call also unfolds the window, so a
// change of state brings a minimized room back to full size.
void DungeonWaitingRoom::SetStartingState(StartingState state) {
    startingState_ = state;
    const bool begins = state == StartingState::WillBeStarted;
    state_NotStarting->setActive(state == StartingState::None);
    state_FindingMatch->setActive(state == StartingState::FindingMatch);
    state_WillBeStarted->setActive(begins);
    if (minimized) minimized->matchedNotify->setActive(begins);
    ShowFull(true);
    if (Btn_Start) Btn_Start->interactable = state == StartingState::None;
    // Guild battles show no countdown; a field that is not known gets one. Any other state stops
    // it, so a canceled start does not count on.
    const bool counts = begins && (!fieldData_ || fieldData_->type != BattleType::GuildPvP);
    counts ? startCountdown->SetStart(5) : startCountdown->SetStop();
}

// Closes a room for a battle of guilds when the season is over.
void DungeonWaitingRoom::OnStateChanged(GuildPvPSeasonPhase phase) {
    const bool isOver = phase != GuildPvPSeasonPhase::InBattle;
    // The event reaches closed windows too, so only an open room for a guild battle is closed.
    if (!isOver || !isActive() || !fieldData_ || fieldData_->type != BattleType::GuildPvP) return;
    askWhenFree([] { MessageWindow::ShowOk("guildpvp.notbattlephase"); });
    Close();
}

// --- What its master does ---

void DungeonWaitingRoom::OnStart() {
    // The state does not change here but when the server's message comes, so until then a further
    // click sends the request again.
    if (startingState_ != StartingState::None) return;
    const bool isChaos = fieldData_ && fieldData_->type == BattleType::ChaosDungeon;
    if (isChaos && !ContentLocks::mayEnter(ContentType::Battle_ChaosDungeon)) return;
    NetMsgExtension::Request(DungeonRoomStart());
}

// The new value shows at once, without waiting for the server. It is written through the reference
// before the request is filled, so isPublic_ and isAutoStart_ already hold it there. For anyone
// but the master the tab stays as it is.
void DungeonWaitingRoom::changeOption(TabMenu& tab, bool& option) {
    if (!isMaster()) return;
    option = !tab.selected();
    tab.setSelected(option);
    DungeonRoomChangeOption request;
    request.isPublic = isPublic_;
    request.isAutoStart = isAutoStart_;
    // Pairs with the countdown of answers in OnMsg; without it an answer to an earlier click would
    // undo a later one.
    ++optionsAsked_;
    NetMsgExtension::Request(request);
}

// --- Invitations ---

const std::vector<UserListTab>& DungeonWaitingRoom::tabs() const {
    const bool isForGuilds = fieldData_ && fieldData_->type == BattleType::GuildPvP;
    return isForGuilds ? InviteWindow::guildOnlyTabs : InviteWindow::defaultTabs;
}

int32_t DungeonWaitingRoom::GetLeftInviteCooltime(uint64_t invitee) const {
    const auto last = inviteCooltimeTicks_.find(invitee);
    if (last == inviteCooltimeTicks_.end()) return 0;
    const int64_t passed = (TimeUtil::NowTicks() - last->second) / TimeUtil::SecondsToTicks(1);
    // An invitation 12 seconds ago leaves 18, one 45 seconds ago gives 0 rather than -15. Capping
    // the time passed at 1000 keeps the cast to 32 bits from overflowing after a very long while.
    return std::max(0, INVITE_COOLTIME_SECONDS - static_cast<int32_t>(std::min<int64_t>(passed, 1000)));
}

void DungeonWaitingRoom::onInvite(uint64_t invitee) {
    if (const int32_t left = GetLeftInviteCooltime(invitee); left > 0)
        return Toast::ShowMsg(Toast::KeyWithParam("invite.req_cooltime", {INVITE_COOLTIME_SECONDS, left}));
    DungeonRoomInvite request;
    request.roomId = roomId_;
    request.invitee = invitee;
    ask(this, request, [this, invitee](const DungeonRoomInvite::Result& reply) {
        Toast::ShowMsg(Toast::Key("inviteresult", toText(reply.result)));
        // Only an invitation that succeeded starts the waiting time, so after a refusal the player
        // can be invited again at once.
        if (reply.result == DungeonRoomInvite::ResultCode::Success)
            inviteCooltimeTicks_[invitee] = TimeUtil::NowTicks();
    });
}

// --- All against all ---

std::size_t DungeonWaitingRoom_ShowDownSingle::places() const {
    // Show sizes seats_ by this, so the showdown gets its seats from its own table and not from
    // the general limit for dungeons.
    return static_cast<std::size_t>(Data::LoadedTable<ShowDownSingleTable>().PlayerCount);
}

void DungeonWaitingRoom_ShowDownSingle::DoInvalidate() {
    DungeonWaitingRoom::DoInvalidate();
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    // Null when the field is not set or has no period now; the time is hidden then.
    const PeriodOfDay* const period =
        fieldData() ? Data::FieldInfoTable()->GetAvailablePeriod(fieldData()->id, seconds, day) : nullptr;
    timeToStart->object()->setActive(period);
    if (period) { // it begins when that ends
        const int32_t left =
            FieldInfoDataExtension::CalcSecsTo(seconds, day, period->endSec, period->dayOfWeek);
        UITimeUpdater::SetRemainTimePlane(timeToStart, TimeUtil::GetCurrentUSec() + left, true, "!!!!!");
    }
    waitingUserNum->setText(textOf("showdown", "waiting", {memberCount()}));
}

} // namespace game
