#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>

#include "server/accounts/Account.h"

namespace game {

// All accounts of a server, and what belongs to none of them. They are kept in a folder, a file for each. A
// file that cannot be read is set aside, with a word in the log, and never overwritten.
class Accounts {
public:
    // Without a folder they are gone with this.
    explicit Accounts(std::filesystem::path folder = {}) : folder_(std::move(folder)) {}

    // By id. The files are read when this is first asked for: the data tables must be there.
    const std::map<uint64_t, std::shared_ptr<Account>>& all();
    bool isLoaded() const { return loaded_; }   // as soon as somebody has asked for one
    std::shared_ptr<Account> find(uint64_t id); // null for none
    std::shared_ptr<Account> get(uint64_t id);  // a new one when there is none
    // Of somebody whom no account platform knows: one of that device with which nobody plays; null for none.
    std::shared_ptr<Account> guest(const std::string& device, const std::function<bool(Account&)>& isHis);
    std::shared_ptr<Account> newGuest(const std::string& device);

    // Also those whom nobody plays now. Null for none.
    std::shared_ptr<Account> ownerOf(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(const Text& name);

    States& shared(); // see SharedState

    // Writes what has changed since it was read or written, all of it or nothing. What fails is logged, and
    // tried again the next time. Whom nobody plays or has asked for since then is taken to be as he was: so
    // nobody changes an account that he has from all().
    void save();
    // Asks for that before anybody hears of what happened in this frame: for what changes hands or is paid,
    // which nobody may lose or have twice once he was told of it.
    void saveBeforeReplies() { isUrgent_ = true; }
    bool isUrgent() const { return isUrgent_; }

private:
    using Test = std::function<bool(const TeamInfo&)>;
    std::shared_ptr<Account> ownerOf(const Test& test, std::shared_ptr<TeamInfo>& character);

    void load();
    void load(const std::filesystem::path& file);
    void addIfChanged(Parts& files, std::string name, Bytes bytes) const;

    const std::filesystem::path folder_;
    bool loaded_ = false;
    std::map<uint64_t, std::shared_ptr<Account>> accounts_;
    States shared_;
    std::map<std::string, Bytes> saved_; // what the files hold, by their names
    std::set<uint64_t> used_;            // accounts, since they were last written
    bool isUrgent_ = false;
};

} // namespace game
