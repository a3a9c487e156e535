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
        void (*sync)(void* state, ISynchronizer& s); // null for what lives as long as the server
        // Of a state that has many of a kind, each with a row of its own. Null for all others.
        std::map<uint64_t, ISyncObject*> (*parts)(void* state);
        void (*readPart)(void* state, ISynchronizer& s);
        // Null where any part may have changed.
        std::map<uint64_t, ISyncObject*> (*changedParts)(void* state);
    };
    template <class T>
    static const Form& formOf();
    // Throws when two subjects have the same name.
    static void announce(const char* subject, const std::type_info& type);

    // A new one when there is none. One that cannot be read is saved under another name. Whoever changes it
    // in another frame asks for it anew.
    void* get(std::string_view subject, const Form& form);
    // The same for who changes nothing: it is not compared with what is saved.
    const void* look(std::string_view subject, const Form& form);

    void load(const std::string& subject, Bytes row) { entries_[subject].row = std::move(row); }
    // Gives the rows that have changed since the last time, or all of them. An empty one is gone.
    using Write = std::function<void(const std::string& subject, const Bytes& row)>;
    // To where the accounts keep them. Character 0 is for the whole account, account 0 for the server.
    static Write into(Database& accounts, uint64_t account, uint64_t character);
    void save(bool all, const Write& write);
    // Between frames, when all is saved: who is not asked for from here on has not changed.
    void rest();
    void forgetSaved(); // it can be loaded again
    bool empty() const { return entries_.empty(); }

private:
    struct Entry {
        Bytes row;                    // as it is saved, empty before the first time
        const Form* form = nullptr;   // null until somebody asks for it
        std::shared_ptr<void> object; // the same
        bool isAsked = false;         // for, since all had a rest
        std::map<uint64_t, Bytes> parts;
        bool hasDamagedParts = false; // their rows are still there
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
