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
    // Another one or none: he leaves what he had by the last one.
    void setAccount(std::shared_ptr<Account> next);
    bool isPlaying = false;                     // signed in to the game server, not only to the login server
    LanguageType language = LanguageType::None; // in which he reads, since he came to the game server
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
    // Its client enters there as soon as it is ready. Without a point it comes from where it was. Without a
    // room it meets its party there, and nobody else. Refuses the request of one who may not leave now
    // (server/battle/ways/WaysOut.h).
    void goTo(std::string field, std::string point = {}, uint64_t itsRoom = 0);
    void goHome(); // the server leads it back to the open field from which it came

    // What holds for that field alone. goTo begins it anew, and who asks for more says so behind that.
    struct Visit {
        std::string entry;                  // the point where it arrives, by its id or the field behind it
        bool staysInPlace = false;          // or where it stood, in another channel
        bool watches = false;               // he does not fight
        std::shared_ptr<PresetInfo> preset; // the ready-made character that he plays; null for his own
        std::optional<std::map<ItemType, int32_t>> supplies; // that it has to use; none where he uses his own
    };
    Visit visit;
    std::shared_ptr<MonsterInfo> createHero() const; // as he fights there

    Condition condition; // when it left its last battle

    // --- What his client hears ---

    void push(const NetMsgResult& message) { connection.Send(message); }
    // Behind the reply to the request at hand.
    template <class Message>
    void pushLater(Message message) {
        later_.push_back(std::make_shared<Message>(std::move(message)));
    }
    void pushWaiting(); // those: after each answer
    void dropWaiting() { later_.clear(); }

    // --- What the character gets ---

    // Gives it a reward, null for none. The client does the same when a message brings it.
    void reward(const RewardInfo* reward);
    // What it wears, knows or has reached has changed: at the end of the frame the battle's unit follows,
    // here and at all clients. A new level also gives it back all HP and MP.
    void changed(bool recovers = false);
    void showChange(); // for the battle, which does that
    // Something happened that may count in its quests, which bring their rewards when they end. What others
    // count as well is a Deed (server/subjects/events/Deeds.h), and comes here by itself.
    void progress(QuestTaskType type, const QuestProgress::Test& counts, int32_t times = 1);

private:
    std::vector<std::shared_ptr<NetMsgResult>> later_;
    bool hasChanged_ = false, recovers_ = false;
    bool awaitsPeace_ = false; // before it belongs to the party or guild that has taken it in
};

// Written once, however many hear it.
void pushToAll(const std::vector<Player*>& players, const NetMsgResult& message,
               const Player* except = nullptr);

} // namespace game
