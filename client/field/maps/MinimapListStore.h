#pragma once

#include <functional>
#include <vector>

#include "core/generic/Event.h"

namespace game {

class Entity;

// Who and what is in the present battle, for all who show it on a minimap. BattleScene has it.
class MinimapListStore {
public:
    using List = std::vector<Entity*>; // none of them is null
    using Predicate = std::function<bool(const Entity&)>;

    const List& list() const { return list_; }

    static Event<> changed; // or may have, as after Remove

    // --- With notify all hear of it ---

    void Add(Entity* entity, bool notify); // null changes nothing
    // Removes an entity. False when it was not in the list; with `notify` listeners are told all the same.
    bool Remove(const Entity* entity, bool notify);
    // Removes the first entry that matches. Without one it gives false, and tells nobody.
    bool Remove(const Predicate& match, bool notify);
    bool Apply(const Predicate& match, const std::function<void(Entity&)>& onApply, bool notify);
    void Clear(); // the battle is over: all hear of it

private:
    List list_;
};

} // namespace game
