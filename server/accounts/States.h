#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

#include "server/accounts/Parts.h"

namespace game {

class ISynchronizer;

// What one account, one character or the whole server has of each subject, by the subject's name. Subjects
// come here by server/State.h. What was read and nobody has asked for since is saved as it was.
class States {
public:
    // How the state of a subject is made and saved.
    struct Form {
        std::shared_ptr<void> (*make)();
        void (*sync)(void* state, ISynchronizer& s); // null for what lives as long as the server
    };
    template <class T>
    static const Form& formOf();
    // Throws when two subjects have the same name.
    static void announce(const char* subject, const std::type_info& type);

    // A new one when there is none. One that cannot be read stays in the file under another name.
    void* get(std::string_view subject, const Form& form);

    Parts save() const;
    void load(Part part) { entries_[part.name].bytes = std::move(part.bytes); }
    // Whether somebody has asked for one, who may have changed it, since this was last called.
    bool takeAsked() { return std::exchange(asked_, false); }

private:
    struct Entry {
        Bytes bytes;                  // as read
        const Form* form = nullptr;   // null until somebody asks for it
        std::shared_ptr<void> object; // the same
    };
    void setAside(std::string_view subject, Bytes bytes);

    std::map<std::string, Entry, std::less<>> entries_;
    bool asked_ = false;
};

template <class T>
const States::Form& States::formOf() {
    static constexpr Form form = [] {
        Form made{[]() -> std::shared_ptr<void> { return std::make_shared<T>(); }, nullptr};
        if constexpr (requires(T state, ISynchronizer & s) { state.sync(s); }) {
            made.sync = [](void* state, ISynchronizer& s) { static_cast<T*>(state)->sync(s); };
        }
        return made;
    }();
    return form;
}

} // namespace game
