/*
 * Keeps the members of the player's field party and dungeon party as the server reports them, and
 * tells the interface of changes. Server messages arrive in the handlers that init subscribes,
 * which pass them to SetMembers, SetMemberState or RemovePartyMember; these change a list and then
 * call DoInvalidate. What the player asks for is only sent as a request, and the lists wait for
 * the server's word. The first member of the field party counts as its master, so the order of
 * that list matters. Questions to the player may be shown late, so their callbacks look up the
 * party again.
 */
#include "client/net/stores/PartyManager.h"

#include <algorithm>
#include <optional>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/travel/FieldChannels.h"

namespace game {

using NetMsg::PartyMember;

namespace {

// Follows the pointer without a test, which is why SetMembers takes null members out of a list.
auto isFor(uint64_t teamId) {
    return [teamId](const auto& member) { return member->teamId == teamId; };
}

// Somebody who is listed without a state does not count as a member here.
bool hasMember(const PartyManager::Members& members, uint64_t teamId) {
    return std::ranges::any_of(members,
                               [&](const auto& each) { return each->teamId == teamId && each->state; });
}

// The player himself is left out, so that MoveToChannel never picks him as his own guide.
auto isIn(int32_t channel) {
    return [channel](const auto& member) {
        return member->teamId != Session::teamId() && member->state &&
               member->state->channelNumber == channel;
    };
}

// From the player's channel to the master's.
struct WayBetweenChannels {
    int32_t from, to;
};

// The master may play in another channel. There is no way for a player who is still in none.
std::optional<WayBetweenChannels> wayToMaster(const PartyManager::Members& members) {
    if (!IMainUI::instance || IMainUI::instance->ChannelNumber() < 0) return {};
    if (members.empty() || !members[0]->state) return {};
    if (!PartyManager::channelsLeadTo(*members[0]->state)) return {};
    const WayBetweenChannels way{IMainUI::instance->ChannelNumber(), members[0]->state->channelNumber};
    // From 3 to 5 is a way; from 3 to 3 there is nothing to ask, so follow shows no question.
    return way.from == way.to ? std::nullopt : std::optional(way);
}

} // namespace

// Set up at compile time, so other static objects can use them before main starts.
constinit Event<> PartyManager::onPartyStateChanged, PartyManager::fieldPartyEnded;

PartyManager& PartyManager::instance() {
    // Made at the first call and kept until the program ends, so the pointer that init hands to
    // the client stays valid.
    static PartyManager instance;
    return instance;
}

void PartyManager::init() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    PartyManager* party = &instance();
    client->addReceiveFilter(party); // it ends with the connection
    client->SubscribePacket(party, &PartyManager::onParty, true);
    client->SubscribePacket(party, &PartyManager::onMemberState, true);
    client->SubscribePacket(party, &PartyManager::onMemberLeft, true);
    client->SubscribePacket(party, &PartyManager::onInvited, true);
    client->SubscribePacket(party, &PartyManager::onInviteCanceled, true);
    client->SubscribePacket(party, &PartyManager::onInviteRefused, true);
}

// --- The parties ---

const PartyManager::Members& PartyManager::GetMembers(PartyType partyType) const {
    return partyType == PartyType::Dungeon ? dungeonPartyMembers_ : fieldPartyMembers_;
}

// The writable twin of GetMembers. Both must choose alike: whatever is not Dungeon means the field
// party.
PartyManager::Members& PartyManager::listOf(PartyType partyType) {
    return partyType == PartyType::Dungeon ? dungeonPartyMembers_ : fieldPartyMembers_;
}

bool PartyManager::IsMember(uint64_t teamId) const {
    return hasMember(dungeonPartyMembers_, teamId) || hasMember(fieldPartyMembers_, teamId);
}

// When the first member is removed, the next in the list counts as master from then on.
// SetMemberState appends at the end, so a newcomer does not take that place from anybody.
bool PartyManager::IsMaster() const {
    return IsInFieldParty() && fieldPartyMembers_[0]->teamId == Session::teamId();
}

bool PartyManager::IsMaster(const PartyMember& member) const {
    return IsInFieldParty() && fieldPartyMembers_[0]->teamId == member.teamId;
}

// Looks in the field party only. Null means either that he is not in it or that his state is not
// known.
std::shared_ptr<NetMsg::PartyMemberState> PartyManager::GetState(uint64_t entityId) const {
    const auto member = std::ranges::find_if(fieldPartyMembers_, isFor(entityId));
    return member == fieldPartyMembers_.end() ? nullptr : (*member)->state;
}

bool PartyManager::channelsLeadTo(const PartyMemberState& member) {
    if (member.fieldId.empty()) return false; // he has just signed in, and names no channel yet
    const auto* const fields = Data::FieldTable();
    // A field that is not found passes as one with channels, so a missing table does not block the
    // way. Only a known field of another kind does.
    const auto hasChannels = [](const FieldData* field) { return !field || field->isField(); };
    return hasChannels(CurrentBattle::getFieldData()) &&
           hasChannels(fields ? fields->Get(member.fieldId) : nullptr);
}

float PartyManager::getPartyExpBonus() const {
    const auto* parameters = Data::GameParameters();
    if (!dungeonPartyMembers_.empty() || !IsInFieldParty() || !CurrentBattle::getFieldData() || !parameters)
        return 0;
    // The bonus counts members who are online in the player's own battle. In a party of four with
    // one offline and one elsewhere, GetExpBonusRate is given 2.
    const auto isHere = [battle = CurrentBattle::getBattleStateId()](const auto& member) {
        return member->state && member->state->online() && member->state->battleStateId == battle;
    };
    const auto count = std::ranges::count_if(fieldPartyMembers_, isHere);
    return parameters->party.GetExpBonusRate(static_cast<int32_t>(count));
}

// --- What the player asks for ---

void PartyManager::JoinParty(uint64_t partyId) {
    NetMsg::PartyJoin request;
    request.partyId = partyId;
    // The answer only serves to tell of an expired invitation. The members come separately,
    // through onParty.
    NetMsgExtension::Request(request, [](const NetMsg::PartyJoin::Result& result) {
        if (result.expired) Toast::ShowMsg(Toast::Key("partyinvite.expired"));
    });
}

// Also declines an invitation, when onInvited passes the id of a party that the player has not
// joined. LeaveFieldParty passes 0 instead of an id.
void PartyManager::LeaveParty(uint64_t partyId) {
    NetMsg::PartyLeave request;
    request.partyId = partyId;
    NetMsgExtension::Request(request);
}

void PartyManager::LeaveFieldParty() {
    if (!IsInFieldParty()) return;
    LeaveParty(0);
    // With the id gone, a question from follow that still waits finds another party and is
    // dropped.
    fieldPartyId_ = 0; // the members stay until the server has said so
}

// Asks whether to change the channel. By the time of the answer the member whom the player wants to join may
// be in yet another one.
void PartyManager::MoveToChannel(int32_t currentChannelNumber, int32_t newChannelNumber) {
    const Members& members = instance().fieldPartyMembers_;
    const auto guide = std::ranges::find_if(members, isIn(newChannelNumber));
    // Only the id is kept, as the guide's state may be replaced before the player answers.
    const uint64_t guideId = guide == members.end() ? 0 : (*guide)->teamId;
    const auto answered = [=](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        const auto led = instance().GetState(guideId);
        const bool isSomebodyThere =
            std::ranges::any_of(instance().fieldPartyMembers_, isIn(newChannelNumber));
        NetMsg::ChangeFieldChannel request;
        request.fieldId = CurrentBattle::getFieldId();
        request.currentChannelNumber = currentChannelNumber;
        // If the question was about channel 4 and the guide has since gone to 6, the request is
        // for 6, but only when no other member is left in 4. Without a known guide it stays 4.
        request.newChannelNumber = led && !isSomebodyThere ? led->channelNumber : newChannelNumber;
        request.kind = NetMsg::ChangeFieldChannel::Kind::Party;
        NetMsgExtension::Request(request, [](const NetMsg::ChangeFieldChannel::Result& result) {
            // Shows the channel that the server names, which need not be the one asked for. The
            // main UI may have gone by then, so it is tested here.
            if (IMainUI::instance) IMainUI::instance->setChannelNumber(result.channelNumber);
        });
    };
    MessageWindow::ShowYesNo("changechannel.confirm", answered);
}

// --- What the server says ---

void PartyManager::SetMembers(uint64_t partyId, PartyType partyType, const Members& members) {
    Members& list = listOf(partyType);
    list = members;
    // The other methods follow each member's pointer without a test, so null ones go before
    // anything reads the list. An absent list stays absent.
    if (list.present()) std::erase(list.edit(), nullptr);
    if (partyType == PartyType::Dungeon) {
        if (!list.empty() && IPartyWidget::instance) IPartyWidget::instance->SelectDungeonTab();
    } else if (std::exchange(fieldPartyId_, partyId) != partyId) {
        // Another member may have invited the player while he joined. Left without an answer, that would
        // decline the invitation after a while, and he would leave the party by it.
        if (IPartyWidget::instance) IPartyWidget::instance->RemoveInvitationNotify(partyId);
        // Reached only when the party's id has changed. Going from 0 to 12 asks the player, while
        // another list for 12 does not ask again. An end with id 0 comes here too, but an empty
        // list gives no way to follow.
        follow(list);
    }
    DoInvalidate();
}

// Offers to follow the master to his channel. The question may have to wait for another one, so the way is
// looked up when it is shown.
void PartyManager::follow(const Members& members) const {
    if (!wayToMaster(members)) return;
    askWhenFree([party = fieldPartyId_] {
        // The player may have left or changed his party while the question waited.
        if (party != instance().fieldPartyId_) return;
        if (const auto way = wayToMaster(instance().fieldPartyMembers_)) MoveToChannel(way->from, way->to);
    });
}

void PartyManager::SetMemberState(PartyType partyType, uint64_t teamId,
                                  std::shared_ptr<PartyMemberState> state) {
    Members& list = listOf(partyType);
    // A state alone does not start a party: for an absent list it is dropped. A list that is
    // present but empty does take the member in.
    if (list.absent()) return;
    const auto known = std::ranges::find_if(list, isFor(teamId));
    // The state is written into the shared PartyMember, so whoever holds the same pointer sees it
    // too.
    if (known != list.end()) {
        (*known)->state = std::move(state);
    } else {
        const auto member = std::make_shared<PartyMember>();
        member->teamId = teamId;
        member->state = std::move(state);
        list.edit().push_back(member);
    }
    DoInvalidate();
}

void PartyManager::RemovePartyMember(PartyType partyType, uint64_t teamId) {
    Members& list = listOf(partyType);
    // When another member leaves, only he is taken out. When it is the player, the whole party is
    // over for him and its list is dropped.
    if (teamId != Session::teamId()) {
        if (list.present()) std::erase_if(list.edit(), isFor(teamId));
    } else if (partyType == PartyType::Dungeon) {
        list = {};
    } else {
        leftFieldParty();
    }
    DoInvalidate();
}

void PartyManager::leftFieldParty() {
    // Has to be read before the list is emptied, since IsMaster looks at its first member.
    const bool wasMaster = IsMaster();
    fieldPartyMembers_ = {};
    fieldPartyId_ = 0;
    // Raised after list and id are cleared, so listeners already find no party.
    // onPartyStateChanged follows when RemovePartyMember calls DoInvalidate.
    fieldPartyEnded();
    if (wasMaster || !MessageWindow::isMessageWindowActive()) return;
    MessageWindow::CloseWnd(); // it may ask about this very party
    Toast::ShowMsg(Toast::Key("partyinvite.expired"));
}

void PartyManager::OnDisconnected(GameClient&, Network&) {
    // Empty but present lists. They take the usual way through SetMembers, which also sets the
    // field party's id to 0 and tells the interface.
    const Members nobody = std::vector<std::shared_ptr<PartyMember>>();
    SetMembers(0, PartyType::Dungeon, nobody);
    SetMembers(0, PartyType::Field, nobody);
}

// Brings the card of a member up to date. It is kept for minutes, and may know an older level, or that he was
// away.
static void updateCard(uint64_t teamId, const std::shared_ptr<NetMsg::PartyMemberState>& state) {
    // Without a state nothing is known, and the card stays as it is.
    if (!state) return;
    AvatarManager::UpdateLevel(teamId, state->level);
    AvatarManager::SetOnline(teamId, state->online());
}

void PartyManager::onParty(const NetMsg::PartyStateNotify& party) {
    // The cards come first, as SetMembers already notifies those who may show them. Null entries
    // are still in this list and are skipped.
    for (const auto& each : party.members) {
        if (each) updateCard(each->teamId, each->state);
    }
    SetMembers(party.partyId, party.partyType, party.members);
}

// Tells the player when a member has gone into a dungeon, as nobody is taken along there.
static void tellOfDungeon(const PartyMember& member, const NetMsg::PartyMemberState& now) {
    // Compares the state known so far with the new one. A repeated state in the same field tells
    // nothing, nor does the first state of a member or one that says he is offline.
    const bool hasGone = member.state && member.state->fieldId != now.fieldId && now.online();
    if (!hasGone || !CurrentBattle::isInField()) return;
    const FieldData* const field = Data::LoadedTable<FieldTable>().Get(now.fieldId.get());
    const bool isShared =
        field && (BattleTypeHelper::needParty(field->type) || field->type == BattleType::ExpDungeon ||
                  field->type == BattleType::DailyDungeon);
    if (!isShared) return;
    AvatarManager::withName(member.teamId, &PartyManager::instance(), [field](const Text& name) {
        const std::string where = FieldDescTool::buildFieldName(field->id);
        // Nobody comes into a boss's dungeon any more, and to the training he goes by the menu.
        const bool isFollowed =
            field->type != BattleType::BossDungeon && field->type != BattleType::ExpDungeon;
        // A daily dungeon gives "party.indungeon", while boss and exp dungeons both give
        // "party.inbossdungeon".
        const char* const news = isFollowed ? "party.indungeon" : "party.inbossdungeon";
        Toast::ShowMsg(hint(Toast::KeyWithParam(news, {name, where})));
    });
}

void PartyManager::onMemberState(const NetMsg::PartyMemberStateNotify& member) {
    const auto known = std::ranges::find_if(fieldPartyMembers_, isFor(member.teamId));
    const bool isOther = known != fieldPartyMembers_.end() && member.teamId != Session::teamId();
    // Must come before SetMemberState, which overwrites the old state that tellOfDungeon compares
    // with. The player's own moves are not announced.
    if (isOther && member.partyType == PartyType::Field && member.state)
        tellOfDungeon(**known, *member.state);
    updateCard(member.teamId, member.state);
    SetMemberState(member.partyType, member.teamId, member.state);
}

void PartyManager::onMemberLeft(const NetMsg::PartyMemberLeaveNotify& left) {
    RemovePartyMember(left.partyType, left.teamId);
}

void PartyManager::onInvited(const NetMsg::PartyInvite::Notify& notify) {
    // The widget takes the whole invitation and its answer. The window below is only for the time
    // when there is no widget.
    if (IPartyWidget::instance) return IPartyWidget::instance->AddInvitationNotify(notify);
    const auto answered = [partyId = notify.partyId](MessageWindowResultType answer) {
        answer == MessageWindowResultType::Yes ? JoinParty(partyId) : LeaveParty(partyId);
    };
    // Copies the name and, through answered, the party's id, as the window may open after the
    // message is gone.
    const auto ask = [=, name = notify.invitorName] {
        MessageWindow::ShowYesNo("partyinvite.confirm", answered, {name});
    };
    askWhenFree(ask, invitationLasts);
}

void PartyManager::onInviteCanceled(const NetMsg::PartyInviteCancel::Notify& canceled) {
    LeaveParty(canceled.partyId);
    if (IPartyWidget::instance) IPartyWidget::instance->RemoveInvitationNotify(canceled.partyId);
}

void PartyManager::onInviteRefused(const NetMsg::PartyInviteRejectUser::Notify& refused) {
    const char* key = refused.byOption ? "partyinvite.rejectnotify" : "partyinvite.rejectbyuser";
    Toast::ShowMsg(Toast::KeyWithParam2("messagewindow", key, {refused.targetName}));
}

// Has to run after list and id are both changed, because the widget is handed their values here.
// Widget and main UI may each be missing, but the listeners are told in any case.
void PartyManager::DoInvalidate() {
    if (IPartyWidget::instance) {
        IPartyWidget::instance->Set(fieldPartyId_, fieldPartyMembers_, dungeonPartyMembers_);
    }
    onPartyStateChanged();
    if (IMainUI::instance) {
        IMainUI::instance->invalidateHero();
        IMainUI::instance->InvalidateChatWindow();
    }
}

} // namespace game
