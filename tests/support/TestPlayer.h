#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "client/net/NetMsgExtension.h"
#include "core/generic/Type.h"
#include "state/TeamInfo.h"
#include "tests/support/TestGame.h"

namespace game {

class Player;

// A player who has signed in, with a character of that name, which is new unless the account has it. What the
// server pushes is for the client's own managers; TestHero also fights.
class TestPlayer : public Object, public Network::IReceiveFilter {
public:
    // A higher level brings all skills of the race. Each player has his own account unless it is given.
    TestPlayer(TestGame& game, const std::string& name, const char* race, int32_t level = 1,
               uint64_t account = 0);
    ~TestPlayer();

    GameServer& server;
    GameClient& client;             // GameClient::Instance until the next player comes
    std::shared_ptr<TeamInfo> team; // the client's copy
    Player& there() const;          // the player as the server has it: see server/Player.h
    TeamInfo& theirs() const;       // his character there
    std::string fieldId;            // where the server has put the character
    // Chooses a character of the account.
    virtual void select(uint64_t teamId);

    // A new pet, its id is 501, which comes along.
    void bringPet(const char* race);

    // The reply. Without one the test fails.
    template <class Message>
    typename Message::Result ask(const Message& request) {
        std::string error;
        const auto reply = tryAsk(request, error);
        EXPECT_TRUE(reply) << Type::named(typeid(Message)).name << ": " << error;
        return reply.value_or(typename Message::Result());
    }
    // Why the server refuses it, empty when it does not.
    template <class Message>
    std::string refused(const Message& request) {
        std::string error;
        tryAsk(request, error);
        return error;
    }
    // See TestEngine.
    static bool soon(const std::function<bool()>& condition);

    void OnMsg(const NetMsgResult& message) override;

private:
    template <class Message>
    std::optional<typename Message::Result> tryAsk(const Message& request, std::string& error) {
        std::optional<typename Message::Result> reply;
        const auto answered = [&](const typename Message::Result& result) { reply = result; };
        const auto failed = [&](const ReqError& e) { error = textOf(e); };
        NetMsgExtension::Request(request, client, NetMsgExtension::OnResult<Message>(answered), failed);
        soon([&] { return reply || !error.empty(); });
        return reply;
    }
    static std::string textOf(const ReqError& error);

    void signIn(uint64_t account);
    void create(const std::string& name, const char* race, int32_t level);

    std::vector<std::vector<uint8_t>> pieces_; // of the character, as they come
};

} // namespace game
