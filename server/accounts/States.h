#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "server/accounts/Row.h"

namespace game {

class ISyncObject;
class ISynchronizer;

// What one account, one character or the whole server has of each subject, by the subject's name. Subjects
// come here by server/State.h.
class States {
public:
    // How the state of a subject is made and saved.
    struct Form {
        std::shared_ptr<void> (*make)();
        void (*sync)(void* state, ISynchronizer& s); // null for a state that is not saved
        // For a state whose parts have rows of their own, as each guild has; else null.
        std::map<uint64_t, ISyncObject*> (*parts)(void* state);
        void (*readPart)(void* state, ISynchronizer& s);
        // The only parts that have to be compared with their rows. Null when that is all of them.
        std::map<uint64_t, ISyncObject*> (*changedParts)(void* state);
    };
    template <class T>
    static const Form& formOf();
    // Throws when two subjects have the same name.
    static void announce(const char* subject, const std::type_info& type, const Form& form);
    // Whether a saved row, also of a part, is of the form that its subject has in this program. True when it
    // is damaged or nobody knows the subject.
    static bool isOfItsForm(std::string_view subject, const Bytes& row);

    // The state of the subject, a new one when there is none. What cannot be read is kept under another name.
    // To change the state in a later frame, ask for it again: only what was asked for is compared and saved.
    void* get(std::string_view subject, const Form& form);
    // The same for reading alone, without that work.
    const void* look(std::string_view subject, const Form& form);

    void load(const std::string& subject, Bytes row) { entries_[subject].row = std::move(row); }
    // Takes a row to save; an empty one is to be deleted.
    using Write = std::function<void(const std::string& subject, const Bytes& row)>;
    // Writes into the accounts' database. Character 0 is for the whole account, account 0 for the server.
    static Write into(Database& accounts, uint64_t account, uint64_t character);
    void save(bool all, const Write& write); // the rows that have changed since the last time, or all of them
    // Call it between frames, when all is saved: a state counts as unchanged until it is asked for again.
    void rest();
    void forgetSaved(); // leaves only states that are not saved: the others can be loaded again
    bool empty() const { return entries_.empty(); }

private:
    struct Entry {
        Bytes row;                  // as it is saved, empty before the first time
        const Form* form = nullptr; // this and the object are null until the state is first asked for
        std::shared_ptr<void> object;
        bool isAsked = false;            // for since the last rest()
        std::map<uint64_t, Bytes> parts; // the rows of its parts
        bool hasDamagedParts = false;    // whose rows are still in the database
    };
    void setAside(std::string_view subject, const Bytes& row);
    void readParts(std::string_view subject, Entry& entry);
    static void saveParts(const std::string& subject, Entry& entry, bool all, const Write& write);

    std::map<std::string, Entry, std::less<>> entries_;
};

template <class T>
const States::Form& States::formOf() {
    static constexpr Form form = [] {
        Form made{};
        made.make = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        if constexpr (requires(T state, ISynchronizer & s) { state.sync(s); }) {
            made.sync = [](void* state, ISynchronizer& s) { static_cast<T*>(state)->sync(s); };
        }
        if constexpr (requires(T state, ISynchronizer & s) { state.readPart(s); }) {
            made.parts = [](void* state) { return static_cast<T*>(state)->parts(); };
            made.readPart = [](void* state, ISynchronizer& s) { static_cast<T*>(state)->readPart(s); };
        }
        if constexpr (requires(T state) { state.changedParts(); })
            made.changedParts = [](void* state) { return static_cast<T*>(state)->changedParts(); };
        return made;
    }();
    return form;
}

} // namespace game
