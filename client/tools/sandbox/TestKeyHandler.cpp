/*
 * Maps keys to actions and runs them when a key goes down. Update finds the pressed keys and hands
 * each to OnKey, which looks the action up again, so subclasses can step in at either place.
 */
#include "client/tools/sandbox/TestKeyHandler.h"

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"

namespace game {

TestKeyHandler& TestKeyHandler::AddKeyHandler(Key key, Action action) {
    keyHandlers_[key] = std::move(action);
    return *this;
}
TestKeyHandler& TestKeyHandler::AddKeyHandler(Key from, Key to, const Action& action) {
    // Both ends are included and each key gets its own copy of the action. It relies on the keys
    // having consecutive values.
    for (auto key = static_cast<int32_t>(from); key <= static_cast<int32_t>(to); ++key) {
        AddKeyHandler(static_cast<Key>(key), action);
    }
    return *this;
}

void TestKeyHandler::Update() {
    const auto handlers = keyHandlers_; // an action may add one
    for (const auto& [key, action] : handlers) {
        if (Input::wentDown(key)) OnKey(key);
    }
}
bool TestKeyHandler::OnKey(Key key) {
    const auto found = keyHandlers_.find(key);
    if (found == keyHandlers_.end()) return false;
    // Copied because the action may replace its own entry while it runs.
    const Action action = found->second;
    action(key);
    return true;
}

void TestKeyHandler::foreachCombatants(const std::function<void(Combatant&)>& f) {
    const WorldProxy* const world = WorldProxy::instance();
    if (!world) return;
    const auto combatants = world->combatants(); // they may leave meanwhile
    for (const auto& [uid, each] : combatants) {
        if (each) f(*each);
    }
}

} // namespace game
