#pragma once

#include <cstddef>
#include <functional>
#include <list>
#include <memory>
#include <utility>

namespace game {

// Where an event keeps its handlers. It may outlive the event, so whoever leaves needs not know whether that
// still exists.
class EventHandlers {
public:
    virtual void remove(int id) = 0;

protected:
    ~EventHandlers() = default;
};

// Handlers of something that happens, called in the order in which they were added. While they run, a
// handler may leave, its own or another's, and one that joins is called from the next time on. It may also
// destroy the event: then no other is called.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() {
        if (handlers_) handlers_->clear();
    }

    // The number that removes the handler again.
    int add(Handler handler) {
        if (!handlers_) handlers_ = std::make_shared<Handlers>();
        return handlers_->add(std::move(handler));
    }
    void remove(int id) {
        if (handlers_) handlers_->remove(id);
    }
    void operator()(Args... args) {
        if (const auto handlers = handlers_) handlers->call(args...);
    }
    bool empty() const { return !handlers_ || handlers_->empty(); }

    // None until the first one was added.
    std::weak_ptr<EventHandlers> handlers() const { return handlers_; }

private:
    class Handlers final : public EventHandlers {
    public:
        int add(Handler handler) {
            entries_.push_back({++lastId_, std::move(handler)});
            return lastId_;
        }
        void remove(int id) override {
            for (Entry& entry : entries_) {
                if (entry.id == id) entry.id = 0;
            }
            if (running_ == 0) dropRemoved();
        }
        void clear() {
            for (Entry& entry : entries_) entry.id = 0;
            if (running_ == 0) dropRemoved();
        }
        void call(Args&... args) {
            const Running running(*this);
            std::size_t count = entries_.size();
            for (auto entry = entries_.begin(); count > 0; ++entry, --count) {
                if (entry->id != 0) entry->handler(args...);
            }
        }
        bool empty() const { return entries_.empty(); }

    private:
        struct Entry {
            int id; // 0 once removed
            Handler handler;
        };
        struct Running {
            explicit Running(Handlers& handlers) : handlers(handlers) { ++handlers.running_; }
            ~Running() {
                if (--handlers.running_ == 0) handlers.dropRemoved();
            }
            Handlers& handlers;
        };

        void dropRemoved() {
            std::erase_if(entries_, [](const Entry& entry) { return entry.id == 0; });
        }

        std::list<Entry> entries_; // stay in place while a handler adds others
        int lastId_ = 0;
        int running_ = 0;
    };

    std::shared_ptr<Handlers> handlers_; // an event that nobody handles takes no more than this
};

} // namespace game
