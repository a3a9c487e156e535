/*
 * Holds the player's relations as the server lists them, and apart from these two short lists of
 * characters met lately. Add and Remove change friends_ and tell both the subscribers of this
 * object and the static event; AddRecents raises only the static one, and near-by characters
 * change in silence. The kinds of relation are picked out as ranges of FriendType.
 */
#include "client/net/stores/FriendList.h"

#include <algorithm>

namespace game {

constinit Event<> FriendList::changed;

namespace {

constexpr std::size_t mostMet = 20;

// Both ends are included, so the callers depend on the order of the enumerators in FriendType.
bool isOneOf(FriendType type, FriendType first, FriendType last) {
    return type >= first && type <= last;
}

} // namespace

FriendList::FriendList(const List<std::shared_ptr<FriendInfo>>& friends)
    : friends_(friends.begin(), friends.end()) {
    // Every search reads the id through the pointer, so no null may stay.
    std::erase(friends_, nullptr);
}

std::shared_ptr<FriendList::FriendInfo> FriendList::GetFriendInfo(uint64_t id) const {
    const auto found = std::ranges::find(friends_, id, &FriendInfo::id);
    return found == friends_.end() ? nullptr : *found;
}

FriendType FriendList::IsFriend(uint64_t id) const {
    const auto info = GetFriendInfo(id);
    return info ? info->type : FriendType::None;
}

bool FriendList::isFamily(uint64_t id) const {
    return isOneOf(IsFriend(id), FriendType::Lover, FriendType::Child);
}

FriendList::Infos FriendList::select(FriendType first, FriendType last) const {
    Infos selected;
    for (const auto& info : friends_) {
        if (isOneOf(info->type, first, last)) selected.push_back(info);
    }
    return selected;
}

FriendList::Infos FriendList::Friends() const {
    return select(FriendType::Friend, FriendType::Friend);
}

FriendList::Infos FriendList::Families() const {
    return select(FriendType::Lover, FriendType::Child);
}

FriendList::Infos FriendList::Request() const {
    return select(FriendType::Requesting, FriendType::Requested);
}

void FriendList::Add(const std::shared_ptr<FriendInfo>& info) {
    if (!info) return;
    // A known id keeps its place in the list but gets the new object; pointers handed out before
    // still show the old one.
    const auto known = std::ranges::find(friends_, info->id, &FriendInfo::id);
    if (known == friends_.end()) {
        friends_.push_back(info);
    } else {
        *known = info;
    }
    OnFriendListChanged();
}

void FriendList::Remove(uint64_t friendId) {
    if (std::erase_if(friends_, [&](const auto& info) { return info->id == friendId; })) {
        OnFriendListChanged();
    }
}

int32_t FriendList::Subscribe(std::function<void(const Infos& friends)> callback) {
    // The first call comes before the number is returned, so the callback cannot use it yet to
    // unsubscribe.
    const int32_t number = friendListChanged_.add(callback);
    callback(friends_);
    return number;
}
void FriendList::OnFriendListChanged() {
    friendListChanged_(friends_);
    changed();
}

void FriendList::AddRecents(uint64_t teamId) {
    meet(recents_, teamId);
    changed();
}

const FriendList::Infos& FriendList::NearBys() {
    // meet() stores no relation, and it may have changed since, so it is looked up again at each
    // call.
    for (const auto& info : nearBys_) info->type = IsFriend(info->id);
    return nearBys_;
}

void FriendList::forgetMet(uint64_t teamId) {
    for (Infos* const list : {&recents_, &nearBys_})
        std::erase_if(*list, [&](const auto& info) { return info->id == teamId; });
}

void FriendList::meet(Infos& list, uint64_t teamId) {
    std::erase_if(list, [&](const auto& info) { return info->id == teamId; });
    const auto met = std::make_shared<FriendInfo>();
    met->id = teamId;
    list.insert(list.begin(), met);
    // One entry is added at a time, so dropping one is enough: a new id makes 20 into 21 and the
    // oldest goes, while a known id was taken out first and pushes nobody off.
    if (list.size() > mostMet) list.pop_back();
}

} // namespace game
