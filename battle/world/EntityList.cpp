/*
 * Keeps entities in a vector sorted by uid and finds them by binary search. Each change to it
 * raises version_, which tells a running walk to look up its place again by uid. What leaves moves
 * to removed_ and is held there until freeRemoved.
 */
#include "battle/world/EntityList.h"

#include <algorithm>

#include "battle/entities/Entity.h"

namespace game {

EntityList::EntityList() = default;
EntityList::~EntityList() = default;

std::size_t EntityList::findAbove(uint64_t uid) const {
    const auto found = std::upper_bound(entries_.begin(), entries_.end(), uid,
                                        [](uint64_t uid, const Entry& entry) { return uid < entry.uid; });
    return static_cast<std::size_t>(found - entries_.begin());
}

std::size_t EntityList::findFrom(uint64_t uid) const {
    // The first at least as high as uid is the first above uid - 1: among 3, 5 and 9, a 5 gives
    // index 1. For 0 the subtraction would wrap round and give the end.
    return uid == 0 ? 0 : findAbove(uid - 1);
}

Entity* EntityList::find(uint64_t uid) const {
    const std::size_t index = findFrom(uid);
    return index < entries_.size() && entries_[index].uid == uid ? entries_[index].entity.get() : nullptr;
}

void EntityList::add(std::shared_ptr<Entity> entity) {
    const uint64_t uid = entity->getUid();
    entries_.insert(entries_.begin() + static_cast<std::ptrdiff_t>(findFrom(uid)), {uid, std::move(entity)});
    ++version_;
}

std::shared_ptr<Entity> EntityList::remove(const Entity& entity) {
    const uint64_t uid = entity.getUid();
    // Compares the object too, so a newcomer under the same uid stays. A second removal finds the
    // entity in removed_ until that is emptied.
    if (find(uid) == &entity) {
        const auto entry = entries_.begin() + static_cast<std::ptrdiff_t>(findFrom(uid));
        removed_.push_back(std::move(entry->entity));
        entries_.erase(entry);
        ++version_;
    }
    const auto removed = std::ranges::find(removed_, &entity, &std::shared_ptr<Entity>::get);
    return removed == removed_.end() ? nullptr : *removed;
}

void EntityList::clear() {
    for (Entry& entry : entries_) removed_.push_back(std::move(entry.entity));
    entries_.clear();
    ++version_;
}

void EntityList::freeRemoved() {
    removed_.clear();
}

} // namespace game
