#pragma once

#include <cstdint>
#include <string>

namespace game {

class Account;
class GameServer;

// Accounts that their players have given up. They can be taken back for as long as a deleted character stays,
// and nobody signs in with them meanwhile. Then their characters are gone.
namespace GivenUpAccounts {

bool contains(GameServer& server, const Account& account);
// Gives it up, or takes it back. One that is only on trial is gone at once. Whoever asks names what opens it
// at each sign-in: see Accounts::guest. False when that is no account with characters, or somebody plays with
// it.
bool change(GameServer& server, const std::string& device, uint64_t number, bool isGivenUp);

// Takes a deleted character from what others see: its offers, family, guild and rank.
void leaveOthers(GameServer& server, uint64_t teamId);

} // namespace GivenUpAccounts
} // namespace game
