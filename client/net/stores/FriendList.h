#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "messages/friends/FriendInfo.h"

namespace game {

// How the player's character is related to others, and whom it has met lately. All are known by team id.
class FriendList {
public:
    using FriendInfo = NetMsg::FriendInfo;
    using Infos = std::vector<std::shared_ptr<FriendInfo>>;

    // From what the server lists: friends, requests and the family.
    explicit FriendList(const List<std::shared_ptr<FriendInfo>>& friends = {});

    // --- What the server lists ---

    FriendType IsFriend(uint64_t id) const; // None for a stranger, and the kind of an open request
    bool isUnknown(uint64_t id) const { return IsFriend(id) == FriendType::None; }
    bool isFamily(uint64_t id) const;
    std::shared_ptr<FriendInfo> GetFriendInfo(uint64_t id) const; // null for none

    Infos Friends() const;
    Infos Families() const;
    Infos Request() const; // open ones, of both sides

    void Add(const std::shared_ptr<FriendInfo>& info); // in place of the one with that id
    void Remove(uint64_t friendId);

    // Raised when this list or the recent ones change, and when another character plays.
    static Event<> changed;
    // The callback gets the whole list now and after each change of it. The number is for Unsubscribe.
    int32_t Subscribe(std::function<void(const Infos& friends)> callback);
    void Unsubscribe(int32_t number) { friendListChanged_.remove(number); }

    // --- Whom the player has looked at or seen: 20 each, the last one in front ---

    void AddRecents(uint64_t teamId);
    void AddNearBy(uint64_t teamId) { meet(nearBys_, teamId); }
    const Infos& Recents() const { return recents_; } // without their relation
    const Infos& NearBys();
    void forgetMet(uint64_t teamId); // in both lists

private:
    void OnFriendListChanged();
    Infos select(FriendType first, FriendType last) const;
    static void meet(Infos& list, uint64_t teamId);

    Infos friends_; // one for each id
    Infos recents_;
    Infos nearBys_;
    Event<const Infos&> friendListChanged_;
};

} // namespace game
