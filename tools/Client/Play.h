#pragma once

#include <string>
#include <vector>

#include "client/net/GameClient.h"

namespace game {

// Brings a signed-in player into the game: with the first character of his account, or a new one, in the
// field where it is. A new one goes to the wolves at once.
class Play : public Component, public Network::IReceiveFilter {
public:
    Routine run(); // ends when the field is there

    void OnMsg(const NetMsgResult& message) override;

private:
    Task<uint64_t> findCharacter(Ref<GameClient> client);
    Routine select(Ref<GameClient> client, uint64_t teamId);

    std::vector<std::vector<uint8_t>> pieces_; // of the character, as they come
    std::string fieldId_;                      // where the server has put it
};

} // namespace game
