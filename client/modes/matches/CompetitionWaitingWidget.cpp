/*
 * Keeps the members of a match room, draws them on their sides and sends the player's wishes to
 * the server. A change of his own goes through change(), which queues the request in asked_.
 * members_ itself follows only what is told from outside, through SetRoomInfo, UpdateUserInfo and
 * Leave, and these three end in Invalidate, so that DoInvalidate draws the room anew. Until an
 * answer comes, me() gives the confirmed record and wish() the newest one asked for, so that a
 * second change builds on the first. SetRoomInfo drops the members and requests of the room
 * before.
 */
#include "client/modes/matches/CompetitionWaitingWidget.h"

#include <algorithm>

#include "client/app/storage/ClientSaveData.h"
#include "client/modes/matches/BattleTypeTabData.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/matches/SkillPresetSelectWidget.h"
#include "client/modes/rooms/DungeonWaitingSlot.h"
#include "client/net/stores/AvatarManager.h"
#include "client/social/users/InviteWindow.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "messages/competition/CompetitionMembers.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

using namespace NetMsg::Competition;

AUTHORED(CompetitionSideWidget, WidgetBase, title, rows<DungeonWaitingSlot>(grid), Btn_Join, selected,
         optional(guildMark))
AUTHORED(CompetitionWaitingWidgetSub_Bounty, WidgetBase, minPlayerCount, playCost, several(3, rewardTexts))
AUTHORED(CompetitionWaitingWidget, WidgetBase,
         within(panel, tmpRoomName, tmpContentName, fieldName, red, blue, showdown, observers, btnStart,
                btnInvite, btnReady, tmpReady, btnSelectSkillPreset, objSelectSkillWarning),
         skillPresetSelectWidget, optional(tmpGameTime), optional(tmpScoreSuddenDeath))

// --- Who is there ---

static CompetitionManager& manager() {
    return *CompetitionManager::Instance;
}
bool CompetitionWaitingWidget::IsRoomMaster() const {
    return manager().IsRoomMaster(Session::teamId());
}
// Null when the player is not among members_, so each caller has to check it.
CompetitionWaitingWidget::Member CompetitionWaitingWidget::me() const {
    const auto found = std::ranges::find(members_, Session::teamId(), &UserInfo::teamId);
    return found == members_.end() ? nullptr : *found;
}
// Goes by the confirmed record: a request to be ready that is still unanswered does not count.
bool CompetitionWaitingWidget::isReady() const {
    return me() && me()->state == WaitingState::Ready;
}
// The newest request holds the whole record, with the earlier wishes in it. If he asked for the
// blue side and then for other skills, the last entry has both. Null while me() is null, even with
// requests waiting.
CompetitionWaitingWidget::Member CompetitionWaitingWidget::wish() const {
    return me() && !asked_.empty() ? asked_.back()->userInfo : me();
}
// The result is a list of its own, in the order of members_. showSide may therefore lengthen it
// without adding anybody to the room.
std::vector<CompetitionWaitingWidget::Member> CompetitionWaitingWidget::membersOf(UserType type) const {
    std::vector<Member> found;
    std::ranges::copy_if(members_, std::back_inserter(found),
                         [=](const Member& each) { return each->type == type; });
    return found;
}

// Keeps the card of a member for a day. Cards of players from another server come only when they enter, and
// cannot be asked for.
static void keepCard(const UserInfo& member) {
    constexpr uint32_t day = 24 * 60 * 60; // seconds
    if (member.clientInfo) AvatarManager::UpdateAvatar(member.clientInfo->avt, day);
}

void CompetitionWaitingWidget::AddCompetitionUserInfo(const Member& userInfo) {
    keepCard(*userInfo);
    // One record for each teamId: a known member is replaced where he stands, so that nobody
    // changes his place in the list. The new record has to be complete, since nothing is taken
    // over from the old one.
    const auto known = std::ranges::find(members_, userInfo->teamId, &UserInfo::teamId);
    if (known == members_.end()) {
        members_.push_back(userInfo);
    } else {
        *known = userInfo;
    }
}
void CompetitionWaitingWidget::SetRoomInfo(const std::shared_ptr<CompetitionRoomInfo>& room) {
    // The choice of skills belongs to the room before, so it is hidden without going through its
    // OnClose.
    if (skillPresetSelectWidget->isActive()) skillPresetSelectWidget->Show(false);
    roomInfo_ = room;
    members_.clear();
    for (const Member& each : room->members) {
        if (each) AddCompetitionUserInfo(each);
    }
    broughtSkills_ = {}; // who comes back has none there
    // Has to come before bringSavedSkills, which may put a new request into asked_ and reads the
    // last one through wish().
    asked_.clear();
    bringSavedSkills();
    Invalidate();
}
void CompetitionWaitingWidget::UpdateUserInfo(const std::shared_ptr<UserInfo>& member) {
    AddCompetitionUserInfo(member);
    if (member->teamId == Session::teamId()) {
        // Answers are matched by order alone: the oldest request counts as answered. With a change
        // of side and then one of skills waiting, the first record removes the change of side, and
        // wish() still gives the one with the skills. The list may be empty, as his record can
        // also come unasked.
        if (!asked_.empty()) asked_.erase(asked_.begin());
        // Only after the new record is in members_, because the saved skills are looked up by the
        // presetId in it.
        bringSavedSkills();
    }
    Invalidate();
}
void CompetitionWaitingWidget::Leave(uint64_t teamId) {
    std::erase_if(members_, [=](const Member& each) { return each->teamId == teamId; });
    Invalidate();
}

// --- What the player asks for ---

void CompetitionWaitingWidget::onCreate() {
    onClick(btnStart, [] {
        CompetitionStart request;
        request.roomId = manager().GetRoomId();
        NetMsgExtension::Request(request);
    });
    onClick(btnInvite, [this] { InviteWindow::Show(*this); });
    onClick(btnReady, [this] { OnReady(); });
    onClick(btnSelectSkillPreset, [this] { ShowSkillPresetSelectWidget(); });
    // Red and showdown share UserType::Member, since without two sides all fighters are of that
    // type. DoInvalidate shows one or the other, never both.
    const std::pair<CompetitionSideWidget*, UserType> sides[] = {{red, UserType::Member},
                                                                 {blue, UserType::Member2},
                                                                 {showdown, UserType::Member},
                                                                 {observers, UserType::Observer}};
    for (const auto& [side, type] : sides)
        onClick(side->Btn_Join, [this, type] { SendChangeUserInfo(type); });
}

// Tells the server a change of the player. It may not be his own server, so the message says who he is. All
// members are told of the change, him too; to the request itself comes only a refusal.
void CompetitionWaitingWidget::change(WaitingState state, UserType type,
                                      const std::shared_ptr<PresetInfo>& preset) {
    // Without a client nothing is queued either; an entry that nobody answers would stay in asked_
    // and mislead wish().
    if (!GameClient::Instance) return;
    const Member own = me();
    const auto request = std::make_shared<CompetitionChangeUserInfo>();
    request->roomId = manager().GetRoomId();
    // A new record, not the one in members_: that one must keep the confirmed state until the
    // server tells the change.
    request->userInfo = std::make_shared<UserInfo>();
    request->userInfo->teamId = Session::teamId();
    request->userInfo->state = state;
    request->userInfo->type = type;
    request->userInfo->presetInfo = preset;
    if (own && own->clientInfo)
        request->userInfo->clientInfo = std::make_shared<NetClientInfo>(*own->clientInfo, nullptr);
    asked_.push_back(request);
    // The answer may come after the widget is gone, hence the check of self. If SetRoomInfo has
    // emptied asked_ meanwhile, the erase finds nothing and does no harm. It removes this very
    // request, wherever it stands in the queue.
    const auto refused = [self = Ref(this), request](const ReqError&) {
        if (!self) return;
        std::erase(self->asked_, request);
        self->Invalidate(); // his list of classes shows what he has asked for
    };
    GameClient::Instance->Request(
        request, &typeid(CompetitionUserInfo::Notify), [](const NetMsgResult&) {}, refused, answerTimeout);
}

void CompetitionWaitingWidget::SendChangeUserInfo(UserType type) {
    // Compared with the wish, not with the confirmed side: a second click on the same side sends
    // nothing, and a click back to the old side is sent even before the first answer.
    const Member own = wish();
    if (!own || own->type == type) return;
    if (own->state == WaitingState::Ready) return Toast::ShowMsg(Toast::Key("competition.notchange"));
    change(own->state, type, own->presetInfo);
}
void CompetitionWaitingWidget::OnReady() {
    const Member own = me();
    if (!own || IsRoomMaster()) return;
    // The state is turned from the confirmed one, so two quick clicks ask for the same thing
    // twice. Side and skills come from wish(), or this request would take back a change that is
    // still on its way. Any state other than Wait leads to Wait.
    change(own->state == WaitingState::Wait ? WaitingState::Ready : WaitingState::Wait, wish()->type,
           wish()->presetInfo);
}
void CompetitionWaitingWidget::OnBan(uint64_t teamId) {
    // Only the leader can remove somebody, and never himself.
    if (!IsRoomMaster() || manager().IsRoomMaster(teamId)) return;
    CompetitionLeave request;
    request.roomId = manager().GetRoomId();
    request.teamId = teamId;
    request.leaveType = LeaveType::Ban;
    NetMsgExtension::Request(request);
}
bool CompetitionWaitingWidget::isThere(uint64_t teamId) const {
    return std::ranges::count(members_, teamId, &UserInfo::teamId) > 0;
}
void CompetitionWaitingWidget::onInvite(uint64_t teamId) {
    if (isThere(teamId)) return;
    CompetitionInvite request;
    request.targetId = teamId;
    NetMsgExtension::Request(request);
    Toast::ShowMsg(hint("partyinvite.sent"));
}

// --- His skills ---

void CompetitionWaitingWidget::OnPresetChanged(const PresetInfo& preset) {
    const Member own = wish();
    // Skips a choice that equals the last one asked for. The state and side of the wish go along
    // unchanged.
    if (own && (!own->presetInfo || *own->presetInfo != preset))
        change(own->state, own->type, std::make_shared<PresetInfo>(preset));
}

// Brings the skills that the player chose for this class the last time. Each choice is sent only once, since
// the server may answer with another form of it. Somebody who joins another room is told his own record
// before the room.
void CompetitionWaitingWidget::bringSavedSkills() {
    // A record that comes before its room would otherwise be treated with the old roomInfo_.
    // SetRoomInfo calls this again once the ids agree.
    if (manager().GetRoomId() != roomInfo_->roomId) return;
    const Member own = me();
    if (!own || !own->presetInfo || own->presetInfo->presetId.empty()) return;
    const PresetInfo saved{own->presetInfo->presetId,
                           ClientSaveData::GetSkillPresetSelected(own->presetInfo->presetId.get())};
    if (saved.skillTypes.get() == own->presetInfo->skillTypes.get() || saved == broughtSkills_) return;
    // Noted before sending. If the server answers with other skills, UpdateUserInfo leads back
    // here, and without this note the same choice would be sent again and again.
    broughtSkills_ = saved;
    OnPresetChanged(saved);
}

void CompetitionWaitingWidget::ShowSkillPresetSelectWidget() {
    const Member own = me();
    if (!own || !own->presetInfo || own->presetInfo->presetId.empty())
        return Toast::ShowMsg(Toast::Key("competition.preset_not_selected"));
    if (isReady()) return Toast::ShowMsg(Toast::Key("competition.notchange"));
    const auto applied = [self = Ref(this)](const PresetInfo& preset) {
        if (!self) return; // he was asked whether to keep them, and has left meanwhile
        // Noted here too, so that the answer does not make bringSavedSkills send the same choice
        // once more.
        self->broughtSkills_ = preset;
        self->OnPresetChanged(preset);
    };
    skillPresetSelectWidget->Show(own->presetInfo->presetId.get(), applied, [this] { Invalidate(); });
    // DoInvalidate hides the panel while the choice of skills is open; the callback above brings
    // it back afterwards.
    Invalidate();
}

// --- What is shown ---

bool CompetitionWaitingWidget::Close() {
    // Takes one step at a time: false tells the window that the room stays open.
    if (skillPresetSelectWidget->isActive()) {
        skillPresetSelectWidget->OnClose();
        return false;
    }
    if (!CompetitionManager::IsBattleTypeCurrentField()) manager().LeaveCompetition(manager().GetRoomId());
    return WidgetBase::Close();
}

// The card of a member comes with him, or later.
void CompetitionWaitingWidget::fillSlot(const Member& member, DungeonWaitingSlot& slot) {
    // Whoever stays there may have his list of classes open.
    if (!member || slot.teamId() != member->teamId) slot.leave();
    if (!member) return;
    // Fills the slot once the card is there, and does nothing without one. It is run on each
    // redraw, so ready marks and rights follow the current record.
    const auto enter = [this, member, slot = Ref(&slot)](const std::shared_ptr<AvatarGuildSchema>& card) {
        if (!slot || !card) return;
        const bool isMine = member->teamId == Session::teamId(), fights = member->type != UserType::Observer;
        slot->enter(fights ? roomInfo_->contentType : ContentType::None, card, member->presetInfo,
                    [this](uint64_t teamId) { OnBan(teamId); });
        slot->Refresh(IsRoomMaster(), manager().IsRoomMaster(member->teamId) ? member->teamId : 0);
        slot->ActivePresetIcon(isMine && fights);
        EngineHelper::setActive(slot->selectPreset, fights && member->presetInfo);
        slot->OnPresetChangedCallback = [this](uint64_t, const PresetInfo& preset) {
            OnPresetChanged(preset);
        };
        slot->SetInviteLoading(member->state == WaitingState::Invite);
        slot->SetReady(member->state == WaitingState::Ready);
    };
    // The callback below stores the card in clientInfo, so there has to be one.
    if (!member->clientInfo) member->clientInfo = std::make_shared<NetClientInfo>();
    if (!member->clientInfo->avt) {
        AvatarManager::Get(member->teamId, &slot, [this, member](uint64_t, const auto& card) {
            if (!card) return;
            member->clientInfo->avt = card;
            Invalidate(); // the slot may be another's by now
        });
    }
    enter(member->clientInfo->avt); // it may be known already
}

void CompetitionWaitingWidget::showSide(CompetitionSideWidget& side, UserType type, const std::string& name,
                                        int32_t places) {
    // Title and button need the real number of members, so they are set before the list is
    // lengthened. With 1 member and 3 places the title ends in "1 / 3", the button is shown unless
    // the player is there, and the grid gets two null entries, which fillSlot leaves empty.
    std::vector<Member> members = membersOf(type);
    const bool isMine = me() && me()->type == type;
    side.title->setText(format("{0}  {1} / {2}", name, members.size(), places));
    side.Btn_Join->object()->setActive(!isMine && std::ssize(members) < places);
    constexpr int32_t mostPlaces = 100; // the server may name any number, also none
    const auto shown = static_cast<std::size_t>(std::clamp(places, 0, mostPlaces));
    // Never shortens the list: 4 members with 3 places are all shown. A count of -1 gives no free
    // places, one of 500 gives 100.
    members.resize(std::max(members.size(), shown)); // also what is free
    side.selected->setActive(isMine);
    side.grid->SetData<DungeonWaitingSlot>(
        members, [this](const Member& member, DungeonWaitingSlot& slot) { fillSlot(member, slot); });
}

// Works before any room has come as well, since roomInfo_ starts as an empty record and not as
// null.
void CompetitionWaitingWidget::DoInvalidate() {
    const ContentType content = roomInfo_->contentType;
    const BattleTypeTabData* const mode = BattleTypeTabData::find(content);
    const bool hasSides = mode && mode->vsMode;
    panel->setActive(!skillPresetSelectWidget->isActive());
    btnStart->object()->setActive(IsRoomMaster());
    btnInvite->object()->setActive(IsRoomMaster());
    btnReady->object()->setActive(!IsRoomMaster());
    tmpReady->setText(textOf("CompetitionWindow", isReady() ? "notready" : "ready"));
    tmpRoomName->setText(roomInfo_->title);
    tmpContentName->setText(BattleTypeTabData::GetContentTypeText(content));
    fieldName->setText(FieldDescTool::buildFieldName(roomInfo_->fieldId.get()));

    red->object()->setActive(hasSides);
    blue->object()->setActive(hasSides);
    showdown->object()->setActive(!hasSides);
    const auto nameOf = [](const auto& guild, int32_t team) {
        return guild ? guild->guildName.get() : textOf("Moba", "team", {team});
    };
    // maxMemberCount is the limit of one side; without sides all fighters share the total.
    if (hasSides) {
        showSide(*red, UserType::Member, nameOf(roomInfo_->guildData, 1), roomInfo_->maxMemberCount);
        showSide(*blue, UserType::Member2, nameOf(roomInfo_->guildData2, 2), roomInfo_->maxMemberCount);
    } else {
        showSide(*showdown, UserType::Member, textOf("CompetitionWindow", "fighters"),
                 roomInfo_->totalMaxMemberCount());
    }
    showSide(*observers, UserType::Observer, textOf("CompetitionWindow", "observers"),
             roomInfo_->maxObserverCount);
    for (const auto& [side, guild] :
         {std::pair(red.get(), roomInfo_->guildData), {blue.get(), roomInfo_->guildData2}}) {
        EngineHelper::setActive(side->guildMark, guild.get());
        if (guild && side->guildMark) side->guildMark->Set(guild->guildId, guild->markIndex);
    }
    showSkills();
    showRules();
}

void CompetitionWaitingWidget::showSkills() {
    const Member own = me();
    const bool chooses = own && own->type != UserType::Observer && own->presetInfo;
    const auto isChosen = [](int32_t type) { return type != 0; };
    // A 0 in skillTypes is an empty place. With {4, 0, 7} the count is 2, so the warning shows if
    // the preset allows 3. Observers get neither button nor warning.
    const auto count = chooses ? std::ranges::count_if(own->presetInfo->skillTypes, isChosen) : 0;
    btnSelectSkillPreset->object()->setActive(chooses);
    objSelectSkillWarning->setActive(
        chooses && count < skillPresetSelectWidget->mostSkills(own->presetInfo->presetId.get()));
}

void CompetitionWaitingWidget::showRules() {
    EngineHelper::setActive(tmpGameTime, roomInfo_->contentType == ContentType::Battle_Moba);
    EngineHelper::setActive(tmpScoreSuddenDeath, roomInfo_->isScore);
    if (tmpGameTime) tmpGameTime->setText(textOf("Moba", "min", {roomInfo_->time}));
    if (tmpScoreSuddenDeath)
        tmpScoreSuddenDeath->setText(textOf("CompetitionWindow", "score", {roomInfo_->scoreSuddenDeath}));
}

void CompetitionWaitingWidgetSub_Bounty::DoInvalidate() {
    const auto& bounty = Data::LoadedTable<ShowDownSingleBountyTable>();
    minPlayerCount->setText(textOf("CompetitionWindow", "minplayers", {bounty.playerCountMin}));
    playCost->Set(bounty.startReqPrice, 1);
    // Places count from 1, indexes from 0. A place without a reward in the table gets an empty
    // text, which also clears what stood there before.
    for (std::size_t i = 0; i < rewardTexts.size(); ++i) {
        const auto place = static_cast<int32_t>(i) + 1;
        const ShowDownSingleBountyReward* const share = bounty.getRewardInfo(place);
        const std::string percent = share ? GUIHelper::buildPercent(share->rewardRate, 0) : "";
        rewardTexts[i]->setText(share ? textOf("CompetitionWindow", "share", {place, percent}) : "");
    }
}

} // namespace game
