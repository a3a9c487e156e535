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

// All accounts of a server, and what belongs to none of them, in a database. Accounts are read when somebody
// asks for them, and written when he may have changed them: in the same frame, before anybody hears of it.
class Accounts {
public:
    // Without a folder they are gone with this.
    explicit Accounts(std::filesystem::path folder = {}) : folder_(std::move(folder)) {}

    bool isOpen() const { return database_ != nullptr; } // as soon as somebody has asked for anything
    std::shared_ptr<Account> find(uint64_t id);          // null for none
    std::shared_ptr<Account> get(uint64_t id);           // a new one when there is none
    // Of somebody whom no account platform knows: the one of that device and number, or a new one. Those who
    // bring no number, 0, get one with which nobody plays.
    std::shared_ptr<Account> guest(const std::string& device, uint64_t number);
    // Somebody lets go of it, null for none. One that never had a character is forgotten.
    void leave(std::shared_ptr<Account> account);

    // Also those whom nobody plays now. Null for none.
    std::shared_ptr<Account> ownerOf(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(uint64_t teamId);
    std::shared_ptr<TeamInfo> character(const Text& name); // in capitals or not
    std::shared_ptr<TeamInfo> lookalike(const Text& name); // whose name is drawn like this one
    bool isThere(uint64_t teamId);                         // and was not deleted; reads nothing else of it
    void remove(Account& account, uint64_t teamId);

    States& shared(); // see SharedState

    // What is written is there together, or not at all. What fails is logged, and tried again.
    //
    // Once a frame: the accounts that somebody has asked for here, or that say it (Account::hasChanged). All
    // others that are used have their turn within ten seconds.
    void update();
    // Asks that it also outlives a loss of power: for what changes hands or is paid, which nobody may lose or
    // have twice once he was told of it.
    void saveBeforeReplies() { isUrgent_ = true; }
    void saveChanges();                          // the same at once, for who hears of it otherwise
    void save();                                 // at once, of all that are used
    bool canSave() const { return !hasFailed_; } // as the last time has shown
    bool beginsToFail() { return std::exchange(couldSave_, canSave()) && !canSave(); } // since it was asked
    void saveAndRest(); // and lets go of those that nobody uses

    // For subjects with tables of their own, which AccountsFile.cpp lists.
    Database& database();
    // What they change there is saved with all else. On a full disk it is done again until it is saved, so it
    // has copies of what it needs.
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
    std::map<uint64_t, Bytes> rows_; // of their characters, as they are saved
    // Of others, what is not saved. Whoever has not come back for a day has none of that either.
    struct Rested {
        std::shared_ptr<Account> account;
        double since = 0; // FrameLoop::realTime
    };
    std::map<uint64_t, Rested> rested_;
    double lookedAtRested_ = 0; // the same
    States shared_;
    std::vector<Change> unsaved_;
    bool hasFailed_ = false; // to save
    bool couldSave_ = true;  // when beginsToFail was asked
    bool isUrgent_ = false;
    uint64_t frame_ = 0;
};

} // namespace game
