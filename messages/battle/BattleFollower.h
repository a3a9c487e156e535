#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "messages/base/NetMsgDispatcher.h"
#include "messages/inventory/UseItem.h"

namespace game {

class BattleSimulation;
class BattleWorld;
class EntitySnapshot;
class ItemSkillData;
class Monster;

// Applies what the server tells of a battle to the one that a client runs by the same rules: who comes,
// moves, acts, is hit and dies. Units that are not there are passed over, and a message that lacks what it
// should tell changes nothing.
class BattleFollower {
public:
    // heroId: the player's own character, whose skills the client has begun by itself; 0 for a spectator.
    BattleFollower(BattleSimulation& simulation, uint64_t heroId);
    void take(const NetMsgResult& message) { dispatcher_.HandleMsg(message); }
    // One that cannot be added is logged. With spawned they appear now, and were not there before.
    void addEntities(const List<std::shared_ptr<EntitySnapshot>>& entities, bool spawned);

    // The server reports a unit dead that still lives here; it falls after that.
    Event<Monster&> dying;

    // What the item has done to the fighter, or null when he stays as he is.
    static const ItemSkillData* skillOf(const NetMsg::UseItem::Result& used);

private:
    void hearOfUnits();
    void hearOfMoves();
    void hearOfSkills();
    void hearOfStates();
    void hearOfDeaths();

    template <class Message, class Action>
    void on(Action action) {
        dispatcher_.SetHandler<Message>([this, action](const Message& message) {
            if (Monster* const found = unit(message.monsterUid)) action(*found, message);
        });
    }
    BattleWorld& world() const;
    Monster* unit(uint64_t uid) const;

    BattleSimulation& simulation_;
    const uint64_t heroId_;
    NetMsgDispatcher dispatcher_;
};

} // namespace game
