#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/text/LanguageType.h"
#include "server/Connection.h"
#include "server/battle/ways/Condition.h"
#include "state/TeamInfo.h"
#include "state/quests/QuestProgress.h"

namespace game {

class Account;
class FieldBattle;
class GameServer;
class MonsterInfo;
class PresetInfo;

// Somebody who is connected.
class Player {
public:
    Player(GameServer& server, Connection& connection) : server(server), connection(connection) {}
    ~Player();

    GameServer& server;
    Connection& connection;

    // --- Who he is ---

    std::shared_ptr<Account> account; // none until signed in
    // Signs him in with another account, or out with null. He leaves his character, and its battle, before.
    void setAccount(std::shared_ptr<Account> next);
    bool isPlaying = false;                     // signed in to the game server, not only to the login server
    LanguageType language = LanguageType::None; // that he reads; known since he is at the game server
    std::shared_ptr<TeamInfo> team;             // his character, none until chosen
    void choose(std::shared_ptr<TeamInfo> character);
    void leaveCharacter();

    // --- Where his character is ---

    std::string fieldId;           // where it is or goes
    uint64_t room = 0;             // the channel in open fields: see GameServer::battle
    FieldBattle* battle = nullptr; // none until it has entered
    bool inOpenField() const;
    Monster* unit() const;     // null outside battles
    Monster& needUnit() const; // refuses the request instead
    // Sends it to a field, which its client enters as soon as it has loaded. It arrives at the point or,
    // without one, at the gate to the field where it was. Without a room it shares one with its party.
    // Refuses the request when it may not leave now (server/battle/ways/WaysOut.h).
    void goTo(std::string field, std::string point = {}, uint64_t itsRoom = 0);
    void goHome(); // sends it back to the open field from which it came

    // How he is in the present field. goTo resets this, so set it after the call.
    struct Visit {
        std::string entry;         // the point where it arrives: its id, or the field to which its gate leads
        bool staysInPlace = false; // it arrives where it stood, as in another channel
        bool watches = false;      // he looks on and does not fight
        std::shared_ptr<PresetInfo> preset; // the ready-made character that he plays; null for his own
        // How many things of each type this visit lends him, in place of those in his bag. None where he uses
        // his own.
        std::optional<std::map<ItemType, int32_t>> supplies;
    };
    Visit visit;
    std::shared_ptr<MonsterInfo> createHero() const; // the unit that fights for him in this field

    Condition condition; // of the character when it left its last battle

    // --- What his client hears ---

    void push(const NetMsgResult& message) { connection.Send(message); }
    // Sends a message after the reply to the present request, or at the end of the frame.
    template <class Message>
    void pushLater(Message message) {
        later_.push_back(std::make_shared<Message>(std::move(message)));
    }
    void pushWaiting(); // sends what pushLater keeps; the server calls it after each answer
    void dropWaiting() { later_.clear(); }

    // --- What the character gets ---

    // Gives it a reward, null for none. The client does the same when a message brings the reward.
    void reward(const RewardInfo* reward);
    // Call it when its equipment, skills or level have changed. Its unit in the battle follows at the end of
    // the frame, here and at all clients. With `recovers`, as for a new level, that also gets all HP and MP.
    void changed(bool recovers = false);
    void showChange(); // what the battle calls then
    // Tells its quests what has happened. Those that end by it bring their rewards. What also counts
    // elsewhere, as in achievements, is a Deed (server/subjects/events/Deeds.h), which calls this by itself.
    void progress(QuestTaskType type, const QuestProgress::Test& counts, int32_t times = 1);

private:
    std::vector<std::shared_ptr<NetMsgResult>> later_;
    bool hasChanged_ = false, recovers_ = false;
    // It has joined a party or guild whose members it fights just now: its unit joins them after that.
    bool awaitsPeace_ = false;
};

// Sends a message to all of them but one. It is written only once, however many they are.
void pushToAll(const std::vector<Player*>& players, const NetMsgResult& message,
               const Player* except = nullptr);

} // namespace game
