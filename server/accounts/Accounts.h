#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "server/accounts/Account.h"

namespace game {

// All accounts of a server, and what belongs to no account, in a database. An account is read when it is
// asked for. It is written in the same frame, since it may have been changed, before any client gets a reply.
class Accounts {
public:
    // Without a folder the accounts are in memory only.
    explicit Accounts(std::filesystem::path folder = {}) : folder_(std::move(folder)) {}

    bool isOpen() const { return database_ != nullptr; } // since something was asked for
    std::shared_ptr<Account> find(uint64_t id);          // null for none
    std::shared_ptr<Account> get(uint64_t id);           // a new one when there is none
    // The account of a guest, whom no account platform knows: the one of this device and number, or a new
    // one. Without a number, 0, it is any of the device that nobody is using.
    std::shared_ptr<Account> guest(const std::string& device, uint64_t number);
    // Call it when a player signs out: an account that never had a character is forgotten. Null does nothing.
    void leave(std::shared_ptr<Account> account);

    // These also find characters whom nobody plays now. Null for none.
    std::shared_ptr<Account> ownerOf(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(const Text& name); // capitals do not matter
    std::shared_ptr<TeamInfo> lookalike(const Text& name); // whose name looks the same, as "Ian" and "lan"
    bool isThere(uint64_t teamId); // there is such a character, not deleted. Does not read its account
    void remove(Account& account, uint64_t teamId);

    States& shared(); // see SharedState

    // --- Saving ---
    // All changes of a frame get into the database, or none. A failure is logged, and tried again.

    // Once a frame: saves the accounts that were asked for or have Account::hasChanged. All others in use are
    // saved within ten seconds.
    void update();
    // Makes this frame's update wait until the changes would also outlive a loss of power. Ask for it when
    // something is paid or changes hands: nobody may lose it, or have it twice, once he was told of it.
    void saveBeforeReplies() { isUrgent_ = true; }
    void saveChanges(); // does that at once, when the news do not wait for the end of the frame
    void save();        // the same for all accounts in use
    void saveAndRest(); // and then releases those that nobody uses
    bool canSave() const { return !hasFailed_; } // the last attempt was a success
    // True once when saving begins to fail.
    bool beginsToFail() { return std::exchange(couldSave_, canSave()) && !canSave(); }

    // For subjects with tables of their own, which AccountsFile.cpp lists.
    Database& database();
    // Changes such a table. The function is called at once, and again when it could not be saved: so it has
    // copies of all that it needs.
    using Change = std::function<void(Database&)>;
    void change(const Change& change);

private:
    void open();
    void openFile();
    void readShared();
    void mend(const std::string& reason, bool opens);
    void read(Account& account);
    using IsName = std::function<bool(const std::string& name)>;
    std::shared_ptr<TeamInfo> named(const IsName& isIt, const char* saved,
                                    const std::vector<std::string>& names);
    void readStates(uint64_t account, const std::function<States&(uint64_t teamId)>& statesOf);
    using Test = std::function<bool(const Account&)>;
    void write(const Test& isDue, bool waits);
    void rest(const Test& isDue);
    void forgetLongGone();
    void write(Account& account, bool all);
    void write(States& states, uint64_t account, uint64_t teamId, bool all);

    const std::filesystem::path folder_;
    std::unique_ptr<Database> database_;
    std::map<uint64_t, std::shared_ptr<Account>> used_;
    std::map<uint64_t, Bytes> rows_; // of the characters of used accounts, as they are in the database
    // Accounts that nobody uses, with those states that live only as long as the server: for a day.
    struct Rested {
        std::shared_ptr<Account> account;
        double since = 0; // FrameLoop::realTime
    };
    std::map<uint64_t, Rested> rested_;
    double lookedAtRested_ = 0; // FrameLoop::realTime when they were last searched for old ones
    States shared_;
    std::vector<Change> unsaved_;
    bool hasFailed_ = false; // the last attempt to save
    bool couldSave_ = true;  // when beginsToFail was called last
    bool isUrgent_ = false;  // see saveBeforeReplies
    uint64_t frame_ = 0;
};

} // namespace game
