/*
 * Applies family messages from the server to the session's FamilyList and tells the player by
 * notices, toasts and windows, mostly once AvatarManager has given the name for an id. Open
 * requests take a second path: FamilyList::changed and FriendList::changed run tellNews(), which
 * compares what awaits the player's answer with a text saved for each character. It tells what is
 * new and removes the notices of what is settled. Handlers that need the old state of the list
 * read it before they change it.
 */
#include "client/net/session/FamilyMessages.h"

#include <string>

#include "client/app/storage/HeroDependency.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

using namespace NetMsg;

namespace {

// Needs a session. Its constructor makes the list, and Session::init() sets the instance before it
// adds this component.
FamilyList& families() {
    return *Session::instance()->familyList;
}

void InvalidateUI() {
    WindowManager::Invalidate();
    if (IMainUI::instance) IMainUI::instance->InvalidateChatWindow();
}

} // namespace

void FamilyMessages::onStart() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &FamilyMessages::OnFamilyInfoLoadNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyAddRequestNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyDeleteRequestNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyCreatedNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyDestroyedNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyListAddNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyListRemoveNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyProposeNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyMemberUpdateNotify, true);
    client->SubscribePacket(this, &FamilyMessages::OnFamilyInfoNotify, true);
    listen(FamilyList::changed, [this] { tellNews(); });
    listen(FriendList::changed, [this] { tellNews(); }); // the server sends his families before he plays
}

// --- Families ---

void FamilyMessages::OnFamilyCreatedNotify(const FamilyCreatedNotify& notify) {
    families().Create(notify.family);
    InvalidateUI();
}

// Chooses the notice by which family has ended, then by why. Example: family 7 ends and the
// player's marriage is 7, so it is Family_Destroy if he asked for it, else
// Family_MyMarriageFamily_Broken. If his marriage is 9, family 7 counts as that of his parents: a
// divorce is then told as such whoever asked, and only without one does it matter whether he left
// or was expelled.
static PushType endOf(const FamilyDestroyedNotify& notify, uint64_t marriage) {
    const bool byPlayer = notify.requestorId == Session::teamId();
    if (notify.familyId == marriage) {
        return byPlayer ? PushType::Family_Destroy : PushType::Family_MyMarriageFamily_Broken;
    }
    if (notify.isDivorce) return PushType::Family_ParentFamily_Divorced;
    return byPlayer ? PushType::Family_Leave : PushType::Family_ParentFamily_Expelled;
}

void FamilyMessages::OnFamilyDestroyedNotify(const FamilyDestroyedNotify& notify) {
    // Has to come before Destroy(): the choice needs the id of the marriage, which the list may no
    // longer have afterwards.
    const PushType type = endOf(notify, families().MyFamilyId());
    families().Destroy(notify.familyId);
    IngamePushManager::Push(type);
    InvalidateUI();
}

void FamilyMessages::OnFamilyListAddNotify(const FamilyListAddNotify& notify) {
    const auto member = notify.member;
    if (!member) return;
    families().Add(notify.familyId, member);
    AvatarManager::withName(member->memberId, this, [member](const Text& name) {
        // Only an adopted child that has been accepted is announced. Other members enter the list
        // without a notice.
        if (member->memberType != FamilyMemberType::CHILD || member->state != FamilyState::ACCEPTED) return;
        IngamePushManager::PushFamilyMemberNotifyRequest(PushType::Adopt_Child_Accepted, *member, name);
    });
    InvalidateUI();
}

void FamilyMessages::OnFamilyListRemoveNotify(const FamilyListRemoveNotify& notify) {
    // Looked up before Remove() below. The lambda shares ownership of the member, so it can still
    // be read when the name comes after it has left the list.
    if (const auto member = families().FindMember(notify.memberId)) {
        AvatarManager::withName(notify.memberId, this, [member](const Text& name) {
            IngamePushManager::PushFamilyMemberNotifyRequest(PushType::Family_Leave_Member, *member, name);
        });
    }
    families().Remove(notify.familyId, notify.memberId);
    InvalidateUI();
}

void FamilyMessages::OnFamilyMemberUpdateNotify(const FamilyMemberUpdateNotify& notify) {
    Logger::Debug("OnFamilyMemberUpdateNotify");
    if (notify.memberInfo) families().UpdateMember(notify.familyId, *notify.memberInfo);
    InvalidateUI();
}

// --- Proposals and adoptions ---

// Somebody asks the player.
static void tellProposer(const FamilySchema& request, const Text& name) {
    // Concerns the player only if he is family_nid, the one who is asked. The name is that of
    // char_nid, the one who asks, as tell() has looked it up.
    if (request.family_nid != Session::teamId()) return;
    if (!request.IsCouple() && request.state == FamilyState::REQUESTED)
        askWhenFree([name] { Toast::ShowMsg(hint(Toast::KeyWithParam("adoption.asked", {name}))); });
    if (!request.IsPropose()) return;
    FamilyMessages::proposed(name, request.char_nid);
    IngamePushManager::PushFamilyRequest(PushType::Propose_Requested, request, name);
}

// Somebody is asked by the player or by its family.
static void tellAsked(const FamilySchema& request, const Text& name) {
    using enum FamilyState;
    // Here the name is that of family_nid, the one who is asked. The lambda refers to the
    // parameters, so it must not outlive this call.
    const auto push = [&](PushType type) { IngamePushManager::PushFamilyRequest(type, request, name); };
    if (request.IsPropose()) {
        // If the player is the one who is asked, tellProposer() has the notice for him. This one
        // is for the side that has proposed.
        if (request.family_nid != Session::teamId()) push(PushType::Propose_RequestSent);
        return;
    }
    // The rest is about adopting a child and is told to parents only.
    if (request.memberType != FamilyMemberType::CHILD || !families().IsParent(Session::teamId())) return;
    if (request.state == REQUESTED) push(PushType::Adopt_Spouse_Accepted);
    if (request.state == ADOPTREQUEST_HEAD || request.state == ADOPTREQUEST_SPOUSE) {
        push(PushType::Adopt_Spouse_Requested);
    }
}

void FamilyMessages::tell(const std::shared_ptr<FamilySchema>& request) {
    // Looks up both names and leaves it to each function whether its side concerns the player. If
    // 8 proposes to 5, the player 5 gets his notice from tellProposer() and the player 8 from
    // tellAsked().
    AvatarManager::withName(request->char_nid, this,
                            [request](const Text& name) { tellProposer(*request, name); });
    AvatarManager::withName(request->family_nid, this,
                            [request](const Text& name) { tellAsked(*request, name); });
}

// Whether the player has to answer it: as the one who is asked or, before a child is, as the other parent.
static bool awaitsPlayer(const FamilySchema& request) {
    // Example: 8 asks 5, and the state is REQUESTED. That gives true for the player 5 and false
    // for 8. In other states a parent has to answer, unless IsRequestedBy() finds that the request
    // came from his own side; whether he is char_nid tells it which side that is.
    const uint64_t hero = Session::teamId();
    if (request.state == FamilyState::REQUESTED) return request.family_nid == hero;
    return families().IsParent(hero) && !FamilySchema::IsRequestedBy(request.state, request.char_nid == hero);
}

// Removes the notices of a request that is settled.
static void settleRequest(const Text& name) {
    // The notices are found by the name, so without one there is nothing to look for. Both types
    // are tried because the saved text does not tell a proposal from an adoption.
    if (name.empty()) return;
    for (const PushType each : {PushType::Propose_Requested, PushType::Adopt_Spouse_Requested})
        IngamePushManager::RemoveByData(each, name.get());
}

// Tells what the player has to answer, and removes the notices of what is settled. What he was told is saved:
// he may have been away, or the line was lost with the message.
void FamilyMessages::tellNews() {
    // Without a character teamId() is 0, and there is nobody whose saved text could be compared.
    if (!Session::getTeamInfo()) return;
    const uint64_t hero = Session::teamId();
    const std::string told = ClientSaveData::HeroDependency::Get<FamilyMessages>(hero);
    std::string now;
    std::vector<std::shared_ptr<FamilySchema>> news;
    for (const auto* const list : {&families().ProposeRequest(), &families().ChildRequest()}) {
        for (const auto& each : *list) {
            if (!awaitsPlayer(*each)) continue;
            // If 8 asks 5 and the time is 1700, the entry is "8:5:1700;". The time is a part of it
            // so that a request that is made again, or has changed, counts as new.
            const std::string saved =
                format("{0}:{1}:{2};", each->char_nid, each->family_nid, each->last_update_time);
            if (told.find(saved) == told.npos) news.push_back(each);
            now += saved;
        }
    }
    // Saved before anything is told, so that a further run with the same requests finds them known
    // and does not repeat the notices. If nothing differs, nothing is written.
    if (now != told) ClientSaveData::HeroDependency::Set<FamilyMessages>(hero, now);
    for (const std::string_view each : split(told, ';')) {
        const auto ids = split(each, ':'); // whose notice it is: who proposes, or who shall be adopted
        // Passes over what is still open, and pieces without exactly three parts, such as an empty
        // one.
        if (now.find(each) != now.npos || ids.size() != 3) continue;
        // For "8:5:1700" and the player 5 only the name of 8 is looked up. If he is the other
        // parent, neither id is his own and both names are tried. An id that cannot be read is
        // left out.
        for (const std::string_view id : {ids[0], ids[1]}) {
            uint64_t about = 0;
            if (tryParse(id, about) && about != hero) AvatarManager::withName(about, this, settleRequest);
        }
    }
    // Comes after the removals. A request with a new time is settled under its old entry and news
    // under its new one; in the other order, the removal by name could take away the notice that
    // was just pushed.
    for (const auto& each : news) tell(each);
}

void FamilyMessages::OnFamilyInfoLoadNotify(const FamilyInfoLoadNotify& notify) {
    Logger::Debug("FamilyInfoLoad.Result");
    families().SetFamily(notify.myMarriageFamily, notify.parentFamily, notify.requests);
    InvalidateUI();
}

void FamilyMessages::OnFamilyAddRequestNotify(const FamilyAddRequestNotify& notify) {
    const auto request = notify.request;
    if (!request) return;
    families().AddRequest(request);
    // What the player has to answer is left to tellNews(), which also saves that he was told.
    // Telling it here as well would give him the notice twice. It is asked after AddRequest(), so
    // that the list is up to date.
    if (!awaitsPlayer(*request)) tell(request);
}

void FamilyMessages::OnFamilyDeleteRequestNotify(const FamilyDeleteRequestNotify& notify) {
    const auto request = notify.family;
    if (!request) return;
    // A request is identified by both ids together: who asks and who is asked.
    families().DeleteRequest(request->char_nid, request->family_nid);
    AvatarManager::withName(request->family_nid, this, [request](const Text& name) {
        const auto push = [&](PushType type) { IngamePushManager::PushFamilyRequest(type, *request, name); };
        // The answer to a proposal is told by OnFamilyProposeNotify(), so only adoptions go on
        // from here.
        if (request->IsCouple()) return;
        const bool refused = request->state == FamilyState::REFUSED;
        if (refused && families().IsParent(Session::teamId())) push(PushType::Adopt_Child_Refuse);
        if (request->state == FamilyState::DELETE_REQUESTED) push(PushType::Adopt_Child_Request_Refuse);
    });
    InvalidateUI();
}

void FamilyMessages::OnFamilyProposeNotify(const FamilyProposeNotify& notify) {
    Logger::Debug("OnFamilyProposeNotify");
    // The message brings only a name, but the notice wants a request. This one is made up for it,
    // with the player as family_nid and the rest left at its defaults.
    FamilySchema mine;
    mine.family_nid = Session::teamId();
    if (notify.messageType == FamilyProposeNotify::MessageType::Accept) {
        askWhenFree([] { MessageWindow::ShowOk("propose.success"); });
        IngamePushManager::PushFamilyRequest(PushType::Propose_Accepted, mine, notify.name);
        // An accepted proposal ends all the others, so the whole list goes. After a refusal it
        // stays as it is.
        families().DeleteProposeList();
    } else if (notify.messageType == FamilyProposeNotify::MessageType::Refuse) {
        // The name is copied into the lambda, because the window may have to wait until long after
        // this message is gone.
        askWhenFree([name = notify.name] { MessageWindow::ShowOk("propose.refuse", {}, {name}); });
        IngamePushManager::PushFamilyRequest(PushType::Propose_Refuse, mine, notify.name);
    }
    InvalidateUI();
}

// Only tells of the adoption and redraws: the family list is not changed here.
void FamilyMessages::OnFamilyInfoNotify(const FamilyInfoNotify& notify) {
    if (const auto family = notify.family) {
        AvatarManager::withName(family->family_nid, this, [family](const Text& name) {
            IngamePushManager::PushFamilyRequest(PushType::Adopt_Child_Accepted, *family, name);
        });
    }
    InvalidateUI();
}

} // namespace game
