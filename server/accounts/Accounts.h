#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "server/accounts/Account.h"

namespace game {

// All accounts of a server. They are kept in a folder, a file for each. A file that cannot be read is set
// aside, with a word in the log, and never overwritten.
class Accounts {
public:
    // Without a folder they are gone with this.
    explicit Accounts(std::filesystem::path folder = {}) : folder_(std::move(folder)) {}

    // By id. The files are read when this is first asked for: the data tables must be there.
    const std::map<uint64_t, std::shared_ptr<Account>>& all();
    std::shared_ptr<Account> find(uint64_t id); // null for none
    std::shared_ptr<Account> get(uint64_t id);  // a new one when there is none
    // Of somebody whom no account platform knows: one of that device with which nobody plays, or a new one.
    std::shared_ptr<Account> guest(const std::string& device);

    // Writes those that have changed since they were read or written. What fails is logged, and tried again
    // the next time. Whom nobody plays or has asked for since then is taken to be as he was.
    void save();

private:
    using Bytes = std::vector<uint8_t>;

    void load();
    bool write(Account& account); // false when that fails
    std::shared_ptr<Account> read(const std::filesystem::path& file);

    const std::filesystem::path folder_;
    bool loaded_ = false;
    std::map<uint64_t, std::shared_ptr<Account>> accounts_;
    std::map<uint64_t, Bytes> saved_; // what the files hold
    std::set<uint64_t> used_;         // since they were last written
};

} // namespace game
