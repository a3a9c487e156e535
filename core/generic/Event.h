#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <utility>

namespace game {

// Handlers of something that happens, called in the order in which they were added. While they run, a
// handler may leave, its own or another's, and one that joins is called from the next time on.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    // The number that removes the handler again.
    int add(Handler handler) {
        entries_.push_back({++lastId_, std::move(handler)});
        return lastId_;
    }

    void remove(int id) {
        for (Entry& entry : entries_) {
            if (entry.id == id) entry.id = 0;
        }
        if (running_ == 0) dropRemoved();
    }

    void operator()(Args... args) {
        const Running running(*this);
        for (std::size_t i = 0, count = entries_.size(); i < count; ++i) {
            if (entries_[i].id != 0) entries_[i].handler(args...);
        }
    }

    bool empty() const { return entries_.empty(); }

private:
    struct Entry {
        int id; // 0 once removed
        Handler handler;
    };

    struct Running {
        explicit Running(Event& event) : event(event) { ++event.running_; }
        ~Running() {
            if (--event.running_ == 0) event.dropRemoved();
        }
        Event& event;
    };

    void dropRemoved() {
        std::erase_if(entries_, [](const Entry& entry) { return entry.id == 0; });
    }

    std::deque<Entry> entries_; // stays in place while a handler adds others
    int lastId_ = 0;
    int running_ = 0;
};

} // namespace game
