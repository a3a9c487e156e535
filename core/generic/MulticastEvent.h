#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace game {

template <class Call>
class MulticastEvent;

// An Event whose handlers may join and leave from any thread, while one thread raises it:
// `MulticastEvent<void(Monster& monster, float dist)>`. A handler that joins meanwhile is called from the
// next time on, one that has left no more.
template <class... Args>
class MulticastEvent<void(Args...)> {
public:
    using Handler = std::function<void(Args...)>;

    // The number that removes the handler again.
    int add(Handler handler) {
        const std::lock_guard lock(mutex_);
        auto entries = entries_ ? std::make_shared<Entries>(*entries_) : std::make_shared<Entries>();
        entries->push_back(std::make_shared<Entry>(++lastId_, std::move(handler)));
        replace(std::move(entries));
        return lastId_;
    }

    // A number that was never given out changes nothing.
    void remove(int id) {
        const std::lock_guard lock(mutex_);
        if (!entries_) return;
        auto entries = std::make_shared<Entries>();
        for (const auto& entry : *entries_) {
            if (entry->id == id) {
                entry->removed = true;
            } else {
                entries->push_back(entry);
            }
        }
        replace(std::move(entries));
    }

    bool empty() const { return empty_; }

    void operator()(Args... args) const {
        if (empty_) return;
        const std::shared_ptr<const Entries> entries = current(); // stays while handlers join or leave
        for (const auto& entry : *entries) {
            if (!entry->removed) entry->handler(args...);
        }
    }

    // Also calls the handlers behind one that throws: `onFailure` gets each exception.
    template <class OnFailure>
    void callAll(const OnFailure& onFailure, Args... args) const {
        if (empty_) return;
        const std::shared_ptr<const Entries> entries = current(); // stays while handlers join or leave
        for (const auto& entry : *entries) {
            try {
                if (!entry->removed) entry->handler(args...);
            } catch (const std::exception& e) {
                onFailure(e);
            }
        }
    }

private:
    struct Entry {
        Entry(int id, Handler handler) : id(id), handler(std::move(handler)) {}
        const int id;
        const Handler handler;
        std::atomic<bool> removed = false;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    std::shared_ptr<const Entries> current() const {
        const std::lock_guard lock(mutex_);
        return entries_;
    }
    void replace(std::shared_ptr<const Entries> entries) {
        empty_ = entries->empty();
        entries_ = std::move(entries);
    }

    mutable std::mutex mutex_;
    std::shared_ptr<const Entries> entries_; // replaced, never changed; null until the first one joins
    std::atomic<bool> empty_ = true;
    int lastId_ = 0;
};

} // namespace game
