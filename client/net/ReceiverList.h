#pragma once

#include <cstddef>
#include <utility>
#include <vector>

namespace game {

// Receivers, held by a pointer of some kind, in the order in which they joined. While they are called each
// may leave, its neighbours too, and others may join: nobody is passed over or called twice.
template <class Entry>
class ReceiverList {
public:
    void add(Entry entry) { entries_.push_back(std::move(entry)); }
    template <class Match>
    bool has(const Match& match) const {
        for (const Entry& entry : entries_) {
            if (entry && match(*entry)) return true;
        }
        return false;
    }
    template <class Match>
    void remove(const Match& match) {
        for (Entry& entry : entries_) {
            if (entry && match(*entry)) entry = nullptr;
        }
        if (calls_ == 0) dropRemoved();
    }
    template <class Call>
    void each(const Call& call) {
        const Running running(*this);
        for (std::size_t i = 0; i < entries_.size(); ++i) {
            const Entry entry = entries_[i]; // the list may move while it runs
            if (entry) call(*entry);
        }
    }

private:
    struct Running {
        explicit Running(ReceiverList& list) : list(list) { ++list.calls_; }
        ~Running() {
            if (--list.calls_ == 0) list.dropRemoved();
        }
        ReceiverList& list;
    };
    void dropRemoved() {
        std::erase_if(entries_, [](const Entry& entry) { return !entry; });
    }

    std::vector<Entry> entries_;
    int calls_ = 0;
};

} // namespace game
