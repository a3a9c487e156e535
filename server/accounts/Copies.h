#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace game {

class Database;

// Copies of the accounts, which a server makes each day (server/subjects/operators/Backups.h), for
// operators who put them back.
namespace Copies {

// The form of the records in accounts. Replace it when one of them changes what it writes, by what a test
// says: then no account from before can be read. Messages may change without it, by SerializerList::version
// alone.
constexpr std::string_view version = "Te7jYu0iBdAte1hRZej6yQ==";

// That of these accounts, empty when they do not say.
std::string versionOf(Database& accounts);
// The subjects of states that these accounts have in another form than this program, as " mails market". One
// row of another form is not enough, as an earlier fault may have left it. Empty without the data tables.
std::string otherForms(Database& accounts);
// Refuses a file that this server cannot read: with it in force all players would begin anew.
void needReadable(const std::filesystem::path& copy);
// Before the copy takes the place of these accounts: what players have paid for since it was made waits for
// them there. Whoever has no account in it gets nothing.
void takePurchases(const std::filesystem::path& copy, const std::filesystem::path& from);

// Makes one character what it was on that day, "2026-01-30", with its offers on the market. What belongs to
// its account, its guild and others stays as it is now. No server may use the folder meanwhile. Throws what
// stands in the way. Needs the data tables.
void bringBack(const std::filesystem::path& folder, const std::string& name, const std::string& day);

// For who has lost the key of his account, or the machine with it, and has begun anew as `newcomer`. His
// sign-in leads to the account of `name` from now on, and that account's former one to the newcomer's: a
// second call takes it back. No server may use the folder meanwhile. Throws what stands in the way.
void exchangeKeys(const std::filesystem::path& folder, const std::string& name, const std::string& newcomer);

} // namespace Copies
} // namespace game
