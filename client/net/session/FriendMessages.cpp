#include "client/net/session/FriendMessages.h"

#include <algorithm>
#include <utility>

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/toasts/Toast.h"

namespace game {

using namespace NetMsg;

void FriendMessages::onStart() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &FriendMessages::OnFriendListAddNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnFriendListRemoveNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberEnterNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberLeaveNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSocialMemberBattleStateNotify, true);
    client->SubscribePacket(this, &FriendMessages::OnSetPhotoNotify, true);
}

// --- Friends and requests ---

// Removes the notice of a request for friendship, which was answered or taken back.
static void settleRequest(const Text& name) {
    if (!name.empty()) IngamePushManager::RemoveByData(PushType::Friend_Requested, name.get());
}

// `before` is what he was until now: the name may come long after the list has changed.
static void tellAdded(uint64_t id, FriendType type, FriendType before, const Text& name) {
    const IngamePushManager::Person person{id, name};
    if (type == FriendType::Requested) {
        IngamePushManager::Push(PushType::Friend_Requested, person);
    } else if (type != FriendType::Friend) {
        Toast::ShowMsg(Toast::KeyWithParam("friend.request", {name}));
    } else if (before == FriendType::Requesting) {
        IngamePushManager::Push(PushType::Friend_Accepted, person);
    } else {
        settleRequest(name);
    }
}

void FriendMessages::OnFriendListAddNotify(const FriendListAddNotify& notify) {
    const auto added = notify.friend_;
    if (!added) return;
    FriendList& friends = *Session::instance()->friendList;
    const FriendType before = friends.IsFriend(added->id);
    friends.Add(added);
    AvatarManager::withName(added->id, this, [id = added->id, type = added->type, before](const Text& name) {
        tellAdded(id, type, before, name);
    });
}

static void tellRemoved(const FriendListRemoveNotify& removed, bool wasListed, const Text& name) {
    const auto push = [&](PushType type) {
        IngamePushManager::Push(type, IngamePushManager::Person{removed.friendId, name});
    };
    settleRequest(name);
    if (wasListed) push(PushType::Friend_Broken); // or who only wanted to be his friend
    if (removed.type != FriendType::Requesting && removed.type != FriendType::Requested) return;
    if (removed.eventType == FriendEventType::Me) push(PushType::Friend_Request_Refused);
    if (removed.eventType == FriendEventType::Other) push(PushType::Friend_Request_Refuse);
    if (removed.eventType == FriendEventType::Cancel) push(PushType::Friend_Request_Cancel);
}

void FriendMessages::OnFriendListRemoveNotify(const FriendListRemoveNotify& notify) {
    FriendList& friends = *Session::instance()->friendList;
    const bool wasListed = friends.GetFriendInfo(notify.friendId) != nullptr;
    friends.Remove(notify.friendId);
    if (const auto group = Session::instance()->socialGroup) group->onLeave(notify.friendId);
    AvatarManager::withName(notify.friendId, this,
                            [notify, wasListed](const Text& name) { tellRemoved(notify, wasListed, name); });
}

// --- Where they are ---

void FriendMessages::OnSocialMemberEnterNotify(const SocialMemberEnterNotify& notify) {
    if (!notify.member) return;
    if (const auto group = Session::instance()->socialGroup) group->onEnter(notify.member);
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
    if (known == group.members->end()) return group.onStateChange(now);
    const bool isRenamed = std::exchange((*known)->teamName, now->teamName) != now->teamName;
    if (!isRenamed || (*known)->fieldId != now->fieldId || (*known)->battleStateId != now->battleStateId)
        group.onStateChange(now);
}

void FriendMessages::OnSocialMemberBattleStateNotify(const SocialMemberBattleStateNotify& notify) {
    if (!notify.member) return;
    if (const auto group = Session::instance()->socialGroup) follow(*group, notify.member);
    AvatarManager::followName(notify.member->teamId, notify.member->teamName);
}

void FriendMessages::OnSetPhotoNotify(const SetPhoto::Notify& notify) {
    AvatarManager::OnUpdatePhotoUrl(notify.teamId, notify.photoUid);
}

} // namespace game
