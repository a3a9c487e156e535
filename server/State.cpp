/*
 * Finds the States in which a character, an account or the whole server keeps its data, for the
 * State templates to look up their subject in.
 */
#include "server/State.h"

#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"

namespace game {

States& statesOfCharacter(const Player& player) {
    return player.account->ofCharacters[player.team->Id()];
}

States& statesOfCharacter(GameServer& server, uint64_t teamId) {
    if (const Player* const player = server.findPlayer(teamId)) { // whatever the disk does
        // The caller gets a reference and may write through it later, so the account is marked as
        // changed beforehand.
        player->account->hasChanged = true;
        return statesOfCharacter(*player);
    }
    const auto owner = server.accounts.ownerOf(teamId);
    require(owner != nullptr, "character.notfound");
    // A character without an entry in the map gets a new one here.
    return owner->ofCharacters[teamId];
}

States& statesOfAccount(const Player& player) {
    return player.account->states;
}

States& statesOfAccount(Account& account) {
    return account.states;
}

States& sharedStates(const Player& player) {
    return sharedStates(player.server);
}

States& sharedStates(GameServer& server) {
    return server.accounts.shared();
}

} // namespace game
