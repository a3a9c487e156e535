/*
 * Holds the entities that a minimap lists and announces changes through one event for all
 * listeners. Callers that change several entities can pass notify as false and announce only the
 * last change. The event carries nothing, so listeners have to read the list anew.
 */
#include "client/field/maps/MinimapListStore.h"

#include <algorithm>

#include "battle/entities/Entity.h"

namespace game {

constinit Event<> MinimapListStore::changed;

void MinimapListStore::Add(Entity* entity, bool notify) {
    if (!entity) return;
    list_.push_back(entity);
    if (notify) changed();
}

// Removes only the first match, and notifies even if there was none. The overload with a predicate
// notifies only after a match.
bool MinimapListStore::Remove(const Entity* entity, bool notify) {
    const auto found = std::ranges::find(list_, entity);
    const bool isThere = found != list_.end();
    if (isThere) list_.erase(found);
    if (notify) changed();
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
    if (notify) changed();
    return true;
}
void MinimapListStore::Clear() {
    list_.clear();
    changed();
}

} // namespace game
