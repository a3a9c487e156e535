#pragma once

#include <functional>
#include <map>

#include "engine/device/Input.h"

namespace game {

class Combatant;
class Monster;

// What developers' keys do in a battle. TestController has them.
class TestKeyHandler {
public:
    using Action = std::function<void(Key key)>;

    virtual ~TestKeyHandler() = default;

    // Says what a key does, in place of what it did before. Each gives back the handler.
    TestKeyHandler& AddKeyHandler(Key key, Action action);
    TestKeyHandler& AddKeyHandler(Key from, Key to, const Action& action); // with both

    virtual void Update();                                   // once a frame while keys count
    virtual bool OnKey(Key key);                             // whether it does anything
    virtual bool OnMonsterPicked(Monster&) { return false; } // whether it has dealt with the tap

protected:
    // Calls the function for each unit of the battle that is shown, if there is one.
    static void foreachCombatants(const std::function<void(Combatant&)>& f);

private:
    std::map<Key, Action> keyHandlers_;
};

} // namespace game
