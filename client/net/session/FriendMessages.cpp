/*
 * Brings messages about friends to the session's friend list and social group, and keeps the
 * names, photos and online marks in AvatarManager in step. FriendList::changed runs tellNews(),
 * which compares the open requests with a text saved for each character, and so finds new
 * requests, accepted ones and settled ones. Removals are told by their own handler, as only the
 * message says who ended a request. The social group may be null, and then messages about places
 * reach AvatarManager alone.
 */
#include "client/net/session/FriendMessages.h"

#include <algorithm>
#include <string>
#include <utility>

#include "client/app/storage/HeroDependency.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Toast.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"

namespace game {

using namespace NetMsg;
namespace HeroDependency = ClientSaveData::HeroDependency;

void FriendMessages::onStart() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &FriendMessages::OnFriendListAddNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnFriendListRemoveNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberEnterNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberLeaveNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberBattleStateNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSetPhotoNotify, true);
    listen(FriendList::changed, [this] { tellNews(); });
}

// --- Friends and requests ---

// An open request as it is saved.
static std::string savedAs(uint64_t id, FriendType type) {
    return format("{0}:{1};", id, type);
}

// Tells who wants to be the player's friend, and who has agreed to it, and removes the notices of what is
// settled. What he was told is saved: he may have been away, or the line was lost with the message.
void FriendMessages::tellNews() {
    if (!Session::getTeamInfo()) return;
    const uint64_t hero = Session::teamId();
    const FriendList& friends = *Session::instance()->friendList;
    const std::string told = HeroDependency::Get<FriendMessages>(hero);
    std::string now;
    // Holds requests in both directions, the player's own as well, so that it can be seen later
    // that one of his has been accepted.
    for (const auto& each : friends.Request()) now += savedAs(each->id, each->type);
    // An accepted or withdrawn request leaves the list, so the text differs and the run goes on.
    // Friends without an open request play no part in it.
    if (now == told) return;
    // Saved before the notices, so that a further run with the same requests returns above and
    // repeats nothing.
    HeroDependency::Set<FriendMessages>(hero, now);
    const auto push = [this](PushType type, uint64_t id) {
        AvatarManager::withName(id, this, [=](const Text& name) {
            IngamePushManager::Push(type, IngamePushManager::Person{id, name});
        });
    };
    for (const auto& each : friends.Request()) {
        // The ';' in front makes the search match whole entries only. Without it the entry of 8
        // would be found at the end of the one of 18, and a new request would be taken for a known
        // one.
        const bool isKnown = (";" + told).find(";" + savedAs(each->id, each->type)) != told.npos;
        if (each->type == FriendType::Requested && !isKnown) push(PushType::Friend_Requested, each->id);
    }
    for (const std::string_view each : split(told, ';')) {
        uint64_t id = 0;
        // Skips pieces that do not begin with an id, such as an empty one after the last ';'.
        if (!tryParse(each.substr(0, each.find(':')), id)) continue;
        // The split has taken the ';' away, so the entry is compared without it. If it is not a
        // request to the player, it was his own.
        const bool wasAsked = each == format("{0}:{1}", id, FriendType::Requested);
        const FriendType type = friends.IsFriend(id);
        // His own request was open the last time and the other is a friend now, so the other has
        // agreed.
        if (!wasAsked && type == FriendType::Friend) push(PushType::Friend_Accepted, id);
        // What passes this was a request to the player that is no longer open, whether accepted,
        // refused or withdrawn. Its notice has nothing left to ask.
        if (!wasAsked || type == FriendType::Requested) continue;
        AvatarManager::withName(id, this, [](const Text& name) {
            if (!name.empty()) IngamePushManager::RemoveByData(PushType::Friend_Requested, name.get());
        });
    }
}

void FriendMessages::OnFriendListAddNotify(const FriendListAddNotify& notify) {
    const auto added = notify.friend_;
    if (!added) return;
    Session::instance()->friendList->Add(added);
    AvatarManager::withName(added->id, this, [type = added->type](const Text& name) {
        // Confirms the player's own request only. A request from somebody else is told by
        // tellNews(), which remembers that it was told.
        if (type == FriendType::Requesting) Toast::ShowMsg(Toast::KeyWithParam("friend.request", {name}));
    });
}

static void tellRemoved(const FriendListRemoveNotify& removed, bool wasListed, const Text& name) {
    const auto push = [&](PushType type) {
        IngamePushManager::Push(type, IngamePushManager::Person{removed.friendId, name});
    };
    if (wasListed) push(PushType::Friend_Broken); // or who only wanted to be his friend
    // A friendship that ends stops here. For a request that was still open, the event type chooses
    // a further notice.
    if (removed.type != FriendType::Requesting && removed.type != FriendType::Requested) return;
    if (removed.eventType == FriendEventType::Me) push(PushType::Friend_Request_Refused);
    if (removed.eventType == FriendEventType::Other) push(PushType::Friend_Request_Refuse);
    if (removed.eventType == FriendEventType::Cancel) push(PushType::Friend_Request_Cancel);
}

void FriendMessages::OnFriendListRemoveNotify(const FriendListRemoveNotify& notify) {
    FriendList& friends = *Session::instance()->friendList;
    // Has to be read before Remove(), after which nobody could tell whether he was listed.
    const bool wasListed = friends.GetFriendInfo(notify.friendId) != nullptr;
    friends.Remove(notify.friendId);
    if (const auto group = Session::instance()->socialGroup) group->onLeave(notify.friendId);
    // The message is captured as a copy, since the name may come when the original is gone.
    AvatarManager::withName(notify.friendId, this,
                            [notify, wasListed](const Text& name) { tellRemoved(notify, wasListed, name); });
}

// --- Where they are ---

void FriendMessages::OnSocialMemberEnterNotify(const SocialMemberEnterNotify& notify) {
    if (!notify.member) return;
    if (const auto group = Session::instance()->socialGroup) group->onEnter(notify.member);
    // Set even without a group, because AvatarManager is used apart from it.
    AvatarManager::SetOnline(notify.member->teamId, true);
}

void FriendMessages::OnSocialMemberLeaveNotify(const SocialMemberLeaveNotify& notify) {
    if (const auto group = Session::instance()->socialGroup) group->onLeave(notify.teamId);
    AvatarManager::SetOnline(notify.teamId, false);
}

// Who has only taken another name is where he was: nobody announces him.
static void follow(SocialGroupInfo& group, const std::shared_ptr<SocialMember>& now) {
    const auto known = std::ranges::find_if(
        *group.members, [&](const auto& each) { return each && each->teamId == now->teamId; });
    // Somebody the group does not know yet cannot have been renamed, so he is passed on as he is.
    if (known == group.members->end()) return group.onStateChange(now);
    // Stores the new name and compares the old one with it in one step. If "A" becomes "B" at the
    // same place, the name is taken over and nothing is announced. If the field or battle differs
    // as well, or the name is the same, onStateChange() is called.
    const bool isRenamed = std::exchange((*known)->teamName, now->teamName) != now->teamName;
    if (!isRenamed || (*known)->fieldId != now->fieldId || (*known)->battleStateId != now->battleStateId)
        group.onStateChange(now);
}

void FriendMessages::OnSocialMemberBattleStateNotify(const SocialMemberBattleStateNotify& notify) {
    if (!notify.member) return;
    if (const auto group = Session::instance()->socialGroup) follow(*group, notify.member);
    // Names are also shown where the group plays no part, so AvatarManager gets the new one in
    // either case.
    AvatarManager::followName(notify.member->teamId, notify.member->teamName);
}

void FriendMessages::OnSetPhotoNotify(const SetPhoto::Notify& notify) {
    AvatarManager::OnUpdatePhotoUrl(notify.teamId, notify.photoUid);
}

} // namespace game
