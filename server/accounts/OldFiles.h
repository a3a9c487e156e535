#pragma once

#include <filesystem>
#include <functional>

namespace game {

class Account;
class Database;
class States;

// The form in which accounts were kept before there was a database: a file for each, and one for what belongs
// to nobody. What is damaged of them is named in the log.
namespace OldFiles {

// Pictures go into the database.
void read(const std::filesystem::path& folder, const std::function<void(Account&)>& take, States& shared,
          Database& database);
// Into a folder of their own, where they stay.
void putAway(const std::filesystem::path& folder);

} // namespace OldFiles
} // namespace game
