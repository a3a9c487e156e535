// Marriages and adoptions: who asks for them, who agrees, and how they end.
#include <algorithm>
#include <functional>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/parameters/SettingsTable.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/family/FamilyAdoptions.h"
#include "messages/family/FamilyMembers.h"
#include "messages/family/FamilyProposals.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/AmongEnemies.h"
#include "server/battle/Beside.h"
#include "server/subjects/LongRest.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Mailbox.h"

namespace game {
namespace {

using namespace NetMsg;
using enum FamilyState;
using Relation = Families::Relation;
using Ids = std::vector<uint64_t>;

// Counts from last_update_time. needRequest() applies the same limit when somebody answers, so a
// request that has run out is refused even before the chore at the end has closed it.
constexpr double daysToAnswer = 7;

// --- Who hears of what ---

void tell(GameServer& server, const Ids& whom, const NetMsgResult& news) {
    // Players who are offline are skipped here without a trace. What they must not miss goes to
    // them by mail, through writeToAbsent() or mailTo().
    std::vector<Player*> there;
    for (const uint64_t teamId : whom) {
        if (Player* const player = server.findPlayer(teamId)) there.push_back(player);
    }
    pushToAll(there, news);
}

// A mail about another player, whose name goes into it; null when one of them is gone.
std::shared_ptr<MailSchema> mailTo(GameServer& server, uint64_t whom, MailType type, const char* title,
                                   uint64_t about) {
    const auto other = server.accounts.character(about);
    if (!other || !server.accounts.isThere(whom)) return nullptr;
    return Mailbox::write(whom, type, title, "T/" + other->Name().get());
}
// Writes to those who are offline. The others read the same in the game at once.
void writeToAbsent(GameServer& server, const Ids& whom, const char* title, uint64_t about) {
    for (const uint64_t teamId : whom) {
        if (const auto mail = mailTo(server, teamId, MailType::Notice, title, about))
            Mailbox::sendToAbsent(server, mail);
    }
}

// Who hears of a request. A child is only told once both parents agree.
Ids askedBy(const FamilySchema& request) {
    // For an adoption the answer depends on the state: head and spouse while the parents still
    // decide, and the child as well from REQUESTED on. Whoever calls this has to think of whether
    // the state is still the one he means.
    if (request.IsCouple()) return {request.char_nid, request.family_nid};
    Ids parents{request.char_nid, request.spouseId};
    if (request.state == REQUESTED) parents.push_back(request.family_nid);
    return parents;
}

// The state is set before askedBy() reads it, so an adoption that moves on to REQUESTED is shown
// to the child in the same step. The time starts afresh too: if the second parent agrees on day
// six, the child still has seven full days.
void open(GameServer& server, const Relation& request, FamilyState state) {
    request->state = state;
    request->last_update_time = TimeUtil::GetCurrentUSec();
    FamilyAddRequestNotify news;
    news.request = request;
    tell(server, askedBy(*request), news);
}

// Tells everybody concerned that a request is closed. The state says how it has ended.
void close(GameServer& server, const FamilySchema& request, FamilyState how) {
    // Needs the request in its old state, or a child that was already asked would not hear of the
    // end. The ending goes into a copy, and the request itself stays as it was. Those who accept
    // one set ACCEPTED themselves after this call.
    const Ids whom = askedBy(request);
    FamilyDeleteRequestNotify news;
    news.family = std::make_shared<FamilySchema>(request);
    news.family->state = how;
    news.is_child = !request.IsCouple();
    tell(server, whom, news);
    const bool isInVain = request.IsCouple() && how != ACCEPTED; // his ring is gone
    const auto mail =
        isInVain ? mailTo(server, request.char_nid, MailType::ProposeRejected, "", request.family_nid)
                 : nullptr;
    if (mail) Mailbox::send(server, mail);
    // The old state and the ending together pick out this case. A parent's no ends as
    // DELETE_REQUESTED and a request that ran out as DELETE_REFUSED, so neither sends this mail.
    // It also goes out when the child joins another family, since answerAsChild() closes the rival
    // requests as REFUSED.
    if (!request.IsCouple() && request.state == REQUESTED && how == REFUSED) // by the child
        writeToAbsent(server, {request.char_nid, request.spouseId},
                      "<en>Your adoption was declined<ko>입양이 거절되었습니다", request.family_nid);
}

// Closes all open requests for which the test holds.
void closeAll(GameServer& server, const std::function<bool(const FamilySchema&)>& test, FamilyState how) {
    // Works in three steps: collect, erase, then tell. The collected pointers keep the requests
    // alive after they have left the list, and nobody is told of an ending while the request still
    // stands in it. Accepted relations are passed over whatever the test says.
    std::vector<Relation> closed;
    std::ranges::copy_if(families.seenBy(server).relations, std::back_inserter(closed),
                         [&](const Relation& each) { return !each->IsAccepted() && test(*each); });
    // Without a match the list is not opened for editing. The chore comes through here too, often
    // with nothing to do.
    if (closed.empty()) return;
    std::erase_if(families.of(server).relations.edit(),
                  [&](const Relation& each) { return std::ranges::count(closed, each) > 0; });
    for (const Relation& each : closed) close(server, *each, how);
}

// Compares pointers and not contents, so just this one relation goes. The caller must pass a
// pointer of his own and not a reference into the list, as erasing shifts the elements beneath it.
void remove(GameServer& server, const Relation& relation) {
    std::erase(families.of(server).relations.edit(), relation);
}

// For requests that come to nothing. An accepted one is not removed, because the same entry lives
// on in the list as the marriage or the adoption.
void turnDown(GameServer& server, const Relation& request, FamilyState how) {
    remove(server, request);
    close(server, *request, how);
}

// --- What all of them check ---

void needFamilyAge(const TeamInfo& team) {
    const auto* const row = Data::LoadedTable<ContentsUnlockTable>().Get(ContentType::Family);
    UnlockParamType reason = UnlockParamType::None;
    require(ContentsUnlockTable::checkState(team, nullptr, row, reason), "family.tooyoung");
}

// Somebody else, who may be away.
TeamInfo& needOther(Player& player, uint64_t teamId) {
    const auto whom = player.server.accounts.character(teamId);
    // An id without an account may belong to a character of the sample guilds. It gets the answer
    // of somebody who does not want to, rather than the one for an unknown id.
    require(whom || !SampleGuilds::character(player.server, teamId), "family.notwanted"); // those never play
    // The comparison of pointers keeps a player from asking himself.
    require(whom && whom != player.team && whom->team.deletedTime == 0, "character.notfound");
    return *whom;
}

// Refuses who accepts when the one who has asked him has blocked him since.
void needUnblocked(Player& player, uint64_t by) {
    // It is the list of the one who asked that counts here, not that of the player who answers.
    // needOther() also refuses when the asker has been deleted in the meantime.
    require(!needOther(player, by).blockUserInfo.isBlock(player.team->Id()), "family.notwanted");
}

// A request stands under its direction, so both have to be looked up: if b has already asked a,
// then a should answer instead of asking back. For adoptions a is the head, under whom the
// requests of both parents stand.
void needStrangers(const Families& all, uint64_t a, uint64_t b) {
    require(!all.areRelated(a, b), "family.related");
    require(!all.find(a, b) && !all.find(b, a), "family.asked");
}

// The direction matters: `from` is who asked and `to` who was asked. Proposals and adoptions are
// both found this way, so the callers still have to check which of the two they have got.
Relation needRequest(Player& player, uint64_t from, uint64_t to) {
    const Relation request = families.of(player).find(from, to);
    require(request && !request->IsAccepted() && !request->IsExpiredTime(daysToAnswer), "family.norequest");
    return request;
}

// Either partner finds the same marriage. Its char_nid is the head, who need not be the player, so
// callers take the head from here and not from the player's own id.
Relation needMarriage(Player& player) {
    const Relation marriage = families.of(player).marriageOf(player.team->Id());
    require(marriage != nullptr, "family.notmarried");
    return marriage;
}

void needRoom(const Families& all, const std::function<bool(const FamilySchema&)>& test, int32_t most) {
    const auto open = std::ranges::count_if(
        all.relations, [&](const auto& each) { return !each->IsAccepted() && test(*each); });
    // The new request is not in the list yet. With a limit of 3, two open ones leave room for a
    // third, and three refuse a fourth.
    require(open < most, "family.toomany");
}

// Goes to members who are online. The callers do this as their last step, when the relations
// already have their new form.
void strengthenAll(GameServer& server, const Ids& members) {
    for (const uint64_t teamId : members) {
        if (Player* const player = server.findPlayer(teamId)) player->changed();
    }
}

// --- Proposals ---

bool isWeddingRing(int32_t type) {
    // The type comes from the client. One that has no item data counts as no ring, and the
    // proposal is refused.
    const ItemData* const data = Data::GetItemData(type);
    return data && data->kindType == ItemKindType::WeddingRing;
}

// Strangers take no places but those of strangers: ten characters of a rival could keep two lovers apart for
// a week.
void needRoomToPropose(const Player& player, uint64_t whom) {
    constexpr int32_t most = FamilyStaticValue::ProposeRequestLimitCount;
    const uint64_t own = player.team->Id();
    const Families& all = families.seenBy(player);
    needRoom(
        all, [=](const auto& open) { return open.IsCouple() && open.char_nid == own; }, most);
    // Asks the friends of the one who is proposed to, so it is his list that decides. A friend
    // skips the second limit but not the first, and his proposal still counts when a stranger is
    // measured against it.
    if (friends.of(player.server, whom).has(own)) return;
    needRoom(
        all, [=](const auto& open) { return open.IsCouple() && open.family_nid == whom; }, most);
}

// Refuses to ask somebody among enemies. His client shows the question in the first pause of a fight. They
// would ask it then, and he might accept by the tap that was meant for a skill.
void needTimeToAnswer(const Player& player, uint64_t whom) {
    const Player* const other = player.server.findPlayer(whom);
    // Somebody who is offline is in no fight and may be asked.
    require(!other || !isAmongEnemies(*other), "family.busy");
}

// Everything that can refuse stands above the first change, so a refused proposal costs neither
// the ring nor the points. New checks belong above the removal of the ring.
void propose(Player& player, const FamilyProposeRequest& request, FamilyRequestResult& reply) {
    TeamInfo& team = *player.team;
    const TeamInfo& whom = needOther(player, request.targetId);
    const uint64_t own = team.Id(), his = whom.Id();
    Families& all = families.of(player);
    // The type is the client's word and is stored in the relation. CHILD is what adopt() gives to
    // its requests, so a proposal must not carry it.
    require(FamilyMemberTypeUtil::IsParent(request.memberType), "family.norequest");
    needFamilyAge(team);
    needFamilyAge(whom);
    require(!all.marriageOf(own), "family.married");
    require(!all.marriageOf(his), "family.hemarried");
    needStrangers(all, own, his);
    require(whom.options.allowPropose && !whom.blockUserInfo.isBlock(own), "family.notwanted");
    needTimeToAnswer(player, his);
    needRoomToPropose(player, his);
    // Both halves are needed: the first keeps other items from serving as a ring, the second asks
    // whether he owns it.
    require(isWeddingRing(request.ringType) && team.inventory.hasMaterial(request.ringType, 1),
            "family.noring");
    const PriceInfo& price = Data::LoadedTable<SettingsTable>().priceTypeToFamilyPropose;
    require(team.hasPoint(price), "family.cannotpay");

    team.inventory.removeMaterial(request.ringType, 1);
    team.reducePoint(price.type, price.point, reply.points.edit());
    const auto proposal =
        std::make_shared<FamilySchema>(own, his, REQUESTED, request.memberType, request.ringType, 0);
    // Requests share one list with marriages and adoptions. Accepting changes the state of this
    // entry and creates no second one.
    all.relations.edit().push_back(proposal);
    open(player.server, proposal, REQUESTED);
}

void marry(Player& player, const Relation& request) {
    GameServer& server = player.server;
    const uint64_t head = request->char_nid, spouse = request->family_nid;
    const Families& all = families.of(player);
    // Days may lie between question and answer, so what propose() checked is checked again: either
    // of them may have married somebody else, or they may have become related through an adoption.
    needUnblocked(player, head);
    require(!all.marriageOf(head), "family.hemarried");
    require(!all.marriageOf(spouse), "family.married");
    require(!all.areRelated(head, spouse), "family.related");
    close(server, *request, ACCEPTED);
    // Has to come before closeAll(), which passes over accepted relations. This request contains
    // both keys, so it would otherwise be closed and erased along with the rivals.
    request->state = ACCEPTED;
    request->last_update_time = TimeUtil::GetCurrentUSec();
    // Ends the other proposals from or to either of them. If A has asked B and C and B accepts,
    // the one to C closes as REFUSED, and A gets a mail about it. Requests to adopt one of the two
    // stay open.
    closeAll(
        server,
        [=](const auto& each) {
            return each.IsCouple() && (each.ContainKey(head) || each.ContainKey(spouse));
        },
        REFUSED);
    FamilyCreatedNotify news;
    news.family = std::make_shared<Family>(request.get(), all.childrenOf(head), [&](uint64_t teamId) {
        return server.findPlayer(teamId) != nullptr;
    });
    tell(server, {head, spouse}, news);
    // The spouse is the player who has just answered, so only the head can be away.
    writeToAbsent(server, {head}, "<en>You are married<ko>결혼했습니다", spouse);
    strengthenAll(server, {head, spouse});
}

void answerProposal(Player& player, const FamilyProposeAnswer& request, FamilyRequestResult& reply) {
    const Relation proposal = needRequest(player, request.proposerId, player.team->Id());
    // An adoption request between the same two would be found as well, and must not be answered as
    // a marriage.
    require(proposal->IsPropose(), "family.norequest");
    if (request.accepted) {
        marry(player, proposal);
    } else {
        turnDown(player.server, proposal, REFUSED);
    }
    // Comes after marry(), so an answer that fails one of its checks is not announced to the
    // proposer as a yes.
    FamilyProposeNotify news;
    using enum FamilyProposeNotify::MessageType;
    news.messageType = request.accepted ? Accept : Refuse;
    news.name = player.team->Name();
    tell(player.server, {request.proposerId}, news);
    reply.familyState = request.accepted ? ACCEPTED : REFUSED;
    reply.isApproved = request.accepted;
}

// --- Adoptions: both parents have to want it, then the child ---

// Nobody becomes the child of one whose parent or sibling he is, nor a sibling of his wife.
void needRoomForChild(const Families& all, const FamilySchema& marriage, uint64_t child) {
    // Checked when the child is asked and again when it accepts. Open requests are not counted
    // here, so a family may ask more children than it has room for, and the first to accept take
    // the places.
    require(all.childrenOf(marriage.char_nid).size() < FamilyStaticValue::ChildLimitCount, "family.full");
    require(!all.adoptionOf(child), "family.hasparents");
    for (const uint64_t member : all.membersOf(marriage.char_nid))
        require(!all.areRelated(member, child), "family.related");
}

// Whoever has blocked one parent hears of it from neither.
void needWish(const FamilySchema& marriage, const TeamInfo& child) {
    // Runs when one parent asks and again when the other agrees, since the child may have blocked
    // one of them or changed its options in between.
    const bool refuses = child.blockUserInfo.isBlock(marriage.char_nid) ||
                         child.blockUserInfo.isBlock(marriage.family_nid) || !child.options.allowAdopt;
    require(!refuses, "family.notwanted");
}

const CharacterState<Pace> adoptionPace("adoptionpace"); // whoever refuses may be asked again

void adopt(Player& player, const FamilyAdoptRequestToSpouse& request, FamilyRequestResult& reply) {
    const Relation marriage = needMarriage(player);
    const uint64_t head = marriage->char_nid, own = player.team->Id();
    const TeamInfo& whom = needOther(player, request.targetId);
    Families& all = families.of(player);
    needRoomForChild(all, *marriage, whom.Id());
    needStrangers(all, head, whom.Id());
    needWish(*marriage, whom);
    // Both parents share this limit, as their requests stand under the head. Proposals do not mix
    // in: marry() has closed the head's open ones, and propose() refuses the married.
    needRoom(
        all, [=](const auto& open) { return open.char_nid == head; },
        FamilyStaticValue::AdoptRequestLimitCount);
    keepPace(player, adoptionPace);
    const auto adoption =
        std::make_shared<FamilySchema>(head, whom.Id(), REQUESTED, FamilyMemberType::CHILD, 0, 0);
    // Must be set before open(), which reads it to find the second parent. Otherwise the one who
    // has to agree would not hear of the request.
    adoption->spouseId = marriage->family_nid;
    all.relations.edit().push_back(adoption);
    // The state remembers which parent has asked. answerAsSpouse() relies on it to keep him from
    // agreeing with himself.
    open(player.server, adoption, own == head ? ADOPTREQUEST_HEAD : ADOPTREQUEST_SPOUSE);
    reply.familyState = adoption->state;
}

// Tells a child that is away. When it comes, its client shows the question for a moment only.
void writeToChild(GameServer& server, const FamilySchema& adoption) {
    const auto mail = mailTo(server, adoption.family_nid, MailType::Notice,
                             "<en>A family for you<ko>입양 제안", adoption.char_nid);
    if (!mail) return;
    // Puts the hint on where to answer in front of the text that mailTo() has written.
    mail->msg =
        "<en>Answer in the chat, under Players.<ko>채팅 창의 플레이어에서 답해 주세요.;—;" + mail->msg.get();
    Mailbox::sendToAbsent(server, mail);
}

// The other parent accepts or refuses the adoption. Who has asked for it may only withdraw it.
void answerAsSpouse(Player& player, const FamilyAdoptAnswerToSpouse& request) {
    const Relation marriage = needMarriage(player);
    const uint64_t head = marriage->char_nid;
    const Relation adoption = needRequest(player, head, request.targetId);
    // Once both have agreed the state is REQUESTED and the matter lies with the child. Neither
    // parent can take it back here any more.
    require(adoption->state == ADOPTREQUEST_HEAD || adoption->state == ADOPTREQUEST_SPOUSE,
            "family.norequest");
    if (request.accepted) {
        // If the head has asked, the state is ADOPTREQUEST_HEAD, and a yes from the head is
        // refused while one from the spouse passes. A no gets by without this check, because from
        // the asker it means that he withdraws.
        require(!FamilySchema::IsRequestedBy(adoption->state, player.team->Id() == head), "family.notyou");
        needWish(*marriage, needOther(player, request.targetId));
        open(player.server, adoption, REQUESTED);
        return writeToChild(player.server, *adoption);
    }
    // The child has not been asked yet in these states, so just the parents are told.
    turnDown(player.server, adoption, DELETE_REQUESTED);
}

void answerAsChild(Player& player, const FamilyAdoptAnswerToParent& request) {
    GameServer& server = player.server;
    const uint64_t own = player.team->Id(), head = request.familyId;
    const Relation adoption = needRequest(player, head, own);
    // Checked by hand, because this answer is registered without the content lock that the others
    // carry.
    require(!ClosedContents::isClosed(player, ContentLockType::Family), "contents.closed");
    // Proposals use REQUESTED too, so the state alone would not do. While the parents still
    // decide, the child cannot answer.
    require(!adoption->IsCouple() && adoption->state == REQUESTED, "family.norequest");
    if (!request.accepted) return turnDown(server, adoption, REFUSED);
    for (const uint64_t parent : {head, adoption->spouseId}) needUnblocked(player, parent);
    const Families& all = families.of(player);
    // The marriage is there as long as the request is: divorce() closes the open adoptions of the
    // head before it removes the marriage. Whoever changes that order has to check for null here.
    needRoomForChild(all, *all.marriageOf(head), own);
    close(server, *adoption, ACCEPTED);
    // Taken while the adoption is still open, so these are the members without the new child. They
    // are told who has joined, and the child itself hears of it through close().
    const Ids family = all.membersOf(head);
    // Sits between two calls that need it there. close() has to see REQUESTED to reach the child,
    // and closeAll() has to see ACCEPTED, or it would close this adoption with those of the other
    // families.
    adoption->state = ACCEPTED;
    closeAll(
        server, [=](const auto& each) { return !each.IsCouple() && each.family_nid == own; }, REFUSED);
    FamilyListAddNotify news;
    news.familyId = head;
    news.member = std::make_shared<FamilyMemberInfo>(own, FamilyMemberType::CHILD, ACCEPTED, true);
    tell(server, family, news);
    writeToAbsent(server, {head, adoption->spouseId}, "<en>Your family has grown<ko>새 가족이 생겼습니다",
                  own);
    FamilyLife::begin(player);
    strengthenAll(server, all.membersOf(head));
}

// --- How they end ---

// Ends an adoption. `by` is who has asked for it: the child that leaves, or a parent who sends it away.
void endAdoption(GameServer& server, const Relation& adoption, uint64_t by) {
    const uint64_t head = adoption->char_nid, child = adoption->family_nid;
    // Removed first, so that membersOf() gives the family without the child. This is why the child
    // is told and strengthened separately below.
    remove(server, adoption);
    const Ids family = families.of(server).membersOf(head);
    FamilyListRemoveNotify news;
    news.familyId = head;
    news.memberId = child;
    tell(server, family, news);
    FamilyDestroyedNotify end;
    end.familyId = head;
    end.requestorId = by;
    tell(server, {child}, end);
    if (by != child)
        writeToAbsent(server, {child}, "<en>Your family has sent you away<ko>가족에서 나오게 되었습니다",
                      head);
    Ids others = family;
    // Whoever caused it needs no mail. When the child leaves by itself it is not among them
    // anyway, so both parents and the siblings remain; when a parent sends it away, the other
    // parent and the siblings do.
    std::erase(others, by);
    writeToAbsent(server, others, "<en>Your family is smaller now<ko>가족이 떠났습니다", child);
    strengthenAll(server, family);
    strengthenAll(server, {child});
}

Relation needChild(Player& player, uint64_t child) {
    const uint64_t head = needMarriage(player)->char_nid;
    const Relation adoption = families.of(player).adoptionOf(child);
    // Keeps a parent from reaching into another family. The adoption may already be one that a
    // parent wants to end, so callers look at the state too.
    require(adoption && adoption->char_nid == head, "family.notchild");
    return adoption;
}

void setState(GameServer& server, FamilySchema& adoption, FamilyState state) {
    adoption.state = state;
    FamilyMemberUpdateNotify news;
    news.familyId = adoption.char_nid;
    news.memberInfo = std::make_shared<FamilyMemberInfo>(adoption.family_nid, adoption.memberType, state,
                                                         server.findPlayer(adoption.family_nid) != nullptr);
    // Goes to the parents alone. The child learns nothing of the plan until endAdoption() carries
    // it out.
    tell(server, {adoption.char_nid, adoption.spouseId}, news);
}

void sendAway(Player& player, const FamilyDeleteChildRequestToSpouse& request) {
    const Relation adoption = needChild(player, request.targetId);
    // A second request would overwrite who asked first, and then the first could agree to his own
    // wish. The other parent has to answer instead.
    require(adoption->state == ACCEPTED, "family.asked");
    const bool isHead = player.team->Id() == adoption->char_nid;
    setState(player.server, *adoption, isHead ? DELETE_CHILD_REQUEST_HEAD : DELETE_CHILD_REQUEST_SPOUSE);
}

void answerSendingAway(Player& player, const FamilyDeleteChildAnswerToSpouse& request) {
    const Relation adoption = needChild(player, request.targetId);
    require(adoption->state != ACCEPTED, "family.norequest");
    // Either parent may say no. From the one who asked it withdraws the wish, from the other it
    // refuses; both ways the adoption is back at ACCEPTED.
    if (!request.accepted) return setState(player.server, *adoption, ACCEPTED);
    const bool isHead = player.team->Id() == adoption->char_nid;
    require(!FamilySchema::IsRequestedBy(adoption->state, isHead), "family.notyou");
    endAdoption(player.server, adoption, player.team->Id());
}

void divorce(GameServer& server, const Relation& marriage, uint64_t by) {
    const uint64_t head = marriage->char_nid;
    const Families& all = families.of(server);
    // Collected before anything is removed, since afterwards nobody would be found to tell or
    // strengthen.
    const Ids family = all.membersOf(head);
    closeAll(
        server, [=](const auto& each) { return !each.IsCouple() && each.char_nid == head; }, DELETE_REFUSED);
    // The adoptions end with the marriage. They do not go through endAdoption(), so the family
    // hears of one divorce and not of each child leaving.
    for (const Relation& child : all.childrenOf(head)) {
        writeToAbsent(server, {child->family_nid}, "<en>Your parents have divorced<ko>부모님이 이혼했습니다",
                      by);
        remove(server, child);
    }
    // Picks the other partner. With head 5 and spouse 8, a divorce by 5 writes to 8, and one by 8
    // writes to 5.
    writeToAbsent(server, {by == head ? marriage->family_nid : head},
                  "<en>Your spouse has left you<ko>배우자가 이혼했습니다", by);
    remove(server, marriage);
    FamilyDestroyedNotify news;
    news.familyId = head;
    news.isDivorce = true;
    news.requestorId = by;
    tell(server, family, news);
    strengthenAll(server, family);
}

void leave(Player& player, const FamilyLeaveRequest& request, FamilyLeaveRequest::Result& reply) {
    require(isBeside(player, [](const auto& point) { return point.npcType == NpcType::FamilyShop; }),
            "npc.toofar");
    const Families& all = families.of(player);
    const uint64_t own = player.team->Id();
    const Relation relation = request.isDivorce ? all.marriageOf(own) : all.adoptionOf(own);
    // The client names the family it means to leave. If that is no longer the one he belongs to,
    // nothing ends and nothing is paid.
    require(relation && relation->char_nid == request.familyId, "family.none");
    const auto& prices = Data::LoadedTable<SettingsTable>();
    const PriceInfo& price = request.isDivorce ? prices.crystalToFamilyDivorce : prices.crystalToFamilyLeave;
    require(player.team->hasPoint(price), "family.cannotpay");
    // Paid after the last check. The two endings below have no checks of their own that could
    // still refuse.
    player.team->reducePoint(price.type, price.point, reply.points.edit());
    request.isDivorce ? divorce(player.server, relation, own) : endAdoption(player.server, relation, own);
}

// Game masters go for free.
void cheatDivorce(Player& player, const CheatDivorce&, CheatDivorce::Result&) {
    needCheats(player);
    divorce(player.server, needMarriage(player), player.team->Id());
}
void cheatLeave(Player& player, const CheatLeaveFamily&, CheatLeaveFamily::Result&) {
    needCheats(player);
    const Relation adoption = families.of(player).adoptionOf(player.team->Id());
    require(adoption != nullptr, "family.none");
    endAdoption(player.server, adoption, player.team->Id());
}

const Answers relations(ContentLockType::Family, propose, answerProposal, adopt, answerAsSpouse, sendAway,
                        answerSendingAway);
const Answers children(answerAsChild); // who may be too young for a family of their own
// No content lock here either, and leave() does not ask for one, so whoever is in a family can get
// out regardless of it.
const Answers waysOut(leave, cheatDivorce, cheatLeave);

// --- What nobody answers ---

// Those from before a long time off begin their days anew: nobody could answer, and a ring would be lost.
void renewOldRequests(GameServer& server) {
    // With back at 1000, a request from 400 is moved to 1000 and one from 1200 keeps its time. The
    // comparison is strict, so the next run leaves the moved ones alone and their seven days
    // really pass.
    const uint32_t back = endOfLongRest(server);
    const auto isOlder = [=](const Relation& each) {
        return !each->IsAccepted() && each->last_update_time < back;
    };
    if (std::ranges::none_of(families.seenBy(server).relations, isOlder)) return;
    for (const Relation& each : families.of(server).relations) {
        if (isOlder(each)) each->last_update_time = back;
    }
}

void forgetOldRequests(GameServer& server) {
    // Has to come first. The other way round, requests would be closed as too old before the long
    // rest was taken into account.
    renewOldRequests(server);
    closeAll(
        server, [](const auto& each) { return each.IsExpiredTime(daysToAnswer); }, DELETE_REFUSED);
}
const Chore forgetting(forgetOldRequests);

} // namespace

// Has to run while the accounts still know him: mailTo() needs his name and gives null without it,
// so the others would get no mail. Open requests go first, including those where he is the second
// parent. He may be married and also somebody's child, so both are looked up. Passing him as the
// one who ends it sends the mails to the others.
void FamilyLife::forget(GameServer& server, uint64_t teamId) {
    closeAll(
        server, [=](const auto& each) { return each.ContainKey(teamId) || each.spouseId == teamId; },
        DELETE_REFUSED);
    const Families& all = families.of(server);
    if (const Families::Relation marriage = all.marriageOf(teamId)) divorce(server, marriage, teamId);
    if (const Families::Relation adoption = all.adoptionOf(teamId)) endAdoption(server, adoption, teamId);
}

} // namespace game
