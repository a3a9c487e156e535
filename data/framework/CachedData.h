#pragma once

#include <atomic>
#include <cstdint>

#include "data/framework/LoadStamp.h"

namespace game {

// The table row that a record refers to, looked up on first use and again once the tables were loaded anew:
//
//     const PetData* PetSchema::data() const { return data_.Get(type, Data::GetTable<PetTable>()); }
//
// It serves a single key and does not notice another. All threads may ask. A copy looks the row up itself.
template <class KeyType, class T>
class CachedData {
public:
    CachedData() = default;
    CachedData(const CachedData&) {}
    CachedData& operator=(const CachedData&) {
        data_ = nullptr;
        return *this;
    }

    // The handler is a table or anything else with IsValid(row) and LoadData(key). Null without one, as for a
    // row that is missing.
    template <class K, class Handler>
    const T* Get(const K& key, const Handler* handler) const {
        if (!handler) return nullptr;
        const uint64_t loadStamp = LoadStamp::dataloadedUid;
        if (dataLoadedUid_ == loadStamp) {
            const T* const data = data_;
            if (handler->IsValid(data)) return data;
        }
        const T* const data = handler->LoadData(key);
        data_ = data;
        dataLoadedUid_ = loadStamp; // after the row, which it vouches for
        return data;
    }

private:
    mutable std::atomic<const T*> data_ = nullptr;
    mutable std::atomic<uint64_t> dataLoadedUid_ = 0;
};

} // namespace game
