#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "server/LoopbackServer.h"
#include "server/Player.h"

namespace game {

class FieldBattle;

// The sample game's server: it plays by the rules of the library, for all who connect. It works once a frame,
// before the client does, and both may be in one process. The data tables are loaded before the first client
// comes. Answers.h tells what it answers.
class GameServer {
public:
    // At a free port unless one is given.
    explicit GameServer(uint16_t port = 0);
    ~GameServer();

    LoopbackServer wire;
    std::unordered_map<uint64_t, std::unique_ptr<Player>> players; // by connection

    // --- Accounts. The last two make one when there is none. ---

    std::map<uint64_t, std::shared_ptr<Account>> accounts;   // by id
    std::shared_ptr<Account> findAccount(uint64_t id) const; // null for none
    std::shared_ptr<Account> account(uint64_t id);
    // Of somebody whom no account platform knows. Several may play on one device.
    std::shared_ptr<Account> guest(const std::string& device);
    // Whoever plays with it has to go.
    void throwOut(const Account& account);

    // --- Battles ---

    // The battle of a field, which begins when somebody first asks for it.
    FieldBattle& battle(const std::string& fieldId);

private:
    bool answer(const NetMsgBase& request);
    void frame();

    std::map<std::string, std::unique_ptr<FieldBattle>> battles_;
    int frameHandler_ = 0;
};

} // namespace game
