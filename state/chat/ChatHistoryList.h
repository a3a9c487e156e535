#pragma once

#include <algorithm>
#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

namespace game {

// The latest entries of a stream, such as a chat. At most 200 are held: the oldest 20 go at once when there
// is no room for another.
template <class T>
class ChatHistoryList {
public:
    using Entry = std::shared_ptr<T>;

    static constexpr int32_t LatestChatCount = 20;
    static constexpr int32_t MaxChatOnHold = 200;

    int32_t Count() const { return static_cast<int32_t>(entries_.size()); }

    void Add(Entry chat) {
        if (Count() == MaxChatOnHold) entries_.erase(entries_.begin(), entries_.begin() + LatestChatCount);
        entries_.push_back(std::move(chat));
    }
    void Clear() { entries_.clear(); }

    // Counted from the latest entry, and from the oldest. Null for none.
    Entry GetAt(int32_t idx) const { return GetAt02(Count() - 1 - idx); }
    Entry GetAt02(int32_t idx) const { return idx >= 0 && idx < Count() ? entries_[idx] : nullptr; }

    // The latest 21 to 40 entries, the oldest of them first: a window that shows them moves on by 20 at a
    // time.
    std::vector<Entry> GetLatestChats() const {
        const int32_t newest = Count() == 0 ? 0 : (Count() - 1) % LatestChatCount + 1;
        const int32_t shown = std::min(Count(), newest + LatestChatCount);
        return {entries_.end() - shown, entries_.end()};
    }

private:
    std::deque<Entry> entries_;
};

} // namespace game
