#include "client/field/maps/MinimapListStore.h"

#include <algorithm>

#include "battle/entities/Entity.h"

namespace game {

void MinimapListStore::Subscribe(const Object* owner, ListDelegate handler) {
    Unsubscribe(owner);
    handlers_[owner] = listEvent_.add(handler);
    handler(list_);
}
void MinimapListStore::Unsubscribe(const Object* owner) {
    const auto found = handlers_.find(owner);
    if (found == handlers_.end()) return;
    listEvent_.remove(found->second);
    handlers_.erase(found);
}

void MinimapListStore::Add(Entity* entity, bool notify) {
    if (!entity) return;
    list_.push_back(entity);
    if (notify) Notify();
}

bool MinimapListStore::Remove(const Entity* entity, bool notify) {
    const auto found = std::ranges::find(list_, entity);
    const bool isThere = found != list_.end();
    if (isThere) list_.erase(found);
    if (notify) Notify();
    return isThere;
}
bool MinimapListStore::Remove(const Predicate& match, bool notify) {
    const auto found = std::ranges::find_if(list_, [&](const Entity* each) { return match(*each); });
    return found != list_.end() && Remove(*found, notify);
}
bool MinimapListStore::Apply(const Predicate& match, const std::function<void(Entity&)>& onApply,
                             bool notify) {
    const auto found = std::ranges::find_if(list_, [&](const Entity* each) { return match(*each); });
    if (found == list_.end()) return false;
    onApply(**found);
    if (notify) Notify();
    return true;
}
void MinimapListStore::Clear() {
    list_.clear();
    Notify();
}

} // namespace game
