#pragma once

#include <memory>
#include <span>

#include "server/accounts/Parts.h"

namespace game {

class Account;
class States;

// What the files of accounts and of the server's own states hold. Reading throws for what is damaged as a
// whole or of another version; the flag becomes true when a subject is lost, and the others are there.
namespace AccountFile {

Bytes of(const Account& account);
std::shared_ptr<Account> read(std::span<const uint8_t> bytes, bool& isDamaged);

Bytes of(const States& states);
States readStates(std::span<const uint8_t> bytes, bool& isDamaged);

} // namespace AccountFile
} // namespace game
