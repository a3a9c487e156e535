#pragma once

#include <cstdint>
#include <utility>

#include "core/containers/Dictionary.h"
#include "sync/ISynchronizer.h"

namespace game {

// Visits the entries of a dictionary one by one, as a key and a value each. Their number, `count`, has
// travelled before.
template <class Value>
void syncPairs(ISynchronizer& s, const char* keyKey, const char* valueKey, int32_t count,
               Dictionary<int32_t, Value>& entries) {
    if (!s.reading()) {
        for (auto& [id, value] : entries) {
            int32_t key = id;
            s.sync(keyKey, key);
            s.sync(valueKey, value);
        }
        return;
    }
    entries.clear();
    for (; count > 0; --count) {
        int32_t key = 0;
        Value value{};
        s.sync(keyKey, key);
        s.sync(valueKey, value);
        entries[key] = std::move(value);
    }
}

} // namespace game
