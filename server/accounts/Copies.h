#pragma once

#include <filesystem>
#include <string>

namespace game {

class Database;

// Copies of the accounts, which a server makes each day (server/subjects/operators/Backups.cpp), for
// operators who put them back.
namespace Copies {

// Of the records there, none when it does not say.
std::string versionOf(Database& accounts);
// Refuses a file that this server cannot read: with it in force all players would begin anew.
void needReadable(const std::filesystem::path& copy);

// One character becomes what he was on that day, "2026-01-30", while no server has the folder's accounts.
// What belongs to his account, to his guild and to others stays as it is now. Throws what stands in the way.
// It takes the tables.
void bringBack(const std::filesystem::path& folder, const std::string& name, const std::string& day);

} // namespace Copies
} // namespace game
