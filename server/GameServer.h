#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "server/LoopbackServer.h"

namespace game {

class Accounts;
class BadWordMain;
class Course;
class FieldBattle;
class Parties;
class Player;
class Queue;

// The sample game's server: it plays by the rules of the library, for all who connect. It works once a frame,
// before the client does, and both may be in one process. The data tables are loaded before the first client
// comes. Answers.h tells what it answers.
class GameServer {
public:
    // At a free port unless one is given. Characters are kept in the folder, or else gone with the server.
    explicit GameServer(uint16_t port = 0, std::filesystem::path folder = {});
    ~GameServer();

private: // tests and answers include what they use of these
    const std::unique_ptr<Accounts> accounts_;
    const std::unique_ptr<Parties> parties_;
    const std::unique_ptr<Queue> queue_;

public:
    const std::filesystem::path folder; // none when all is gone with the server
    LoopbackServer wire;
    Accounts& accounts;
    Parties& parties;
    Queue& queue;
    std::unordered_map<uint64_t, std::unique_ptr<Player>> players; // by connection
    std::unordered_map<uint64_t, Player*> byCharacter;             // those who play one: see Player::choose
    Player* findPlayer(uint64_t teamId) const;                     // who plays that character; null for none
    std::vector<Player*> playing() const;                          // all of them

    // The battle of a field, which begins when somebody first asks for it. Open fields have one for each
    // channel, all others one for each room, which ends with the last player. One that is decided takes
    // nobody: whoever comes then begins another.
    FieldBattle& battle(const std::string& fieldId, uint64_t room = 0);
    // Null when none has begun there, or it is decided.
    const FieldBattle* findBattle(const std::string& fieldId, uint64_t room) const;
    std::vector<Player*> playersOf(const std::string& fieldId, uint64_t room) const; // also who is on his way

    const BadWordMain& badWords(); // read when they are first asked for

private:
    bool answer(const NetMsgBase& request);
    void frame();
    void endBattles();
    void turnBack(const std::string& fieldId, uint64_t room, const Course& decided) const;

    std::map<std::pair<std::string, uint64_t>, std::unique_ptr<FieldBattle>> battles_;
    std::vector<std::unique_ptr<FieldBattle>> decided_;
    std::unique_ptr<BadWordMain> badWords_;
    int frameHandler_ = 0;
};

} // namespace game
