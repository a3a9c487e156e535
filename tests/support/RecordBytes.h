#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "sync/SynchronizerMem.h"

namespace game {

// A record made of whatever one test visits.
struct Visit {
    std::function<void(ISynchronizer&)> fields;
    void sync(ISynchronizer& s) { fields(s); }
};

// Bytes as a text to compare with: "05 2C 01".
std::string toHex(std::span<const uint8_t> bytes);

// The record's binary form as such a text.
template <SyncObject T>
std::string bytesOf(const T& record) {
    return toHex(SynchronizerMem::Save(record));
}

// Reads what the record writes into a new one, expects that to use all the bytes and to write the same again,
// and gives it for a look at its fields.
template <SyncObject T>
std::shared_ptr<T> roundTrip(const T& record) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(record);
    SynchronizerMem s(bytes);
    auto copy = std::make_shared<T>();
    copy->sync(s);
    EXPECT_EQ(s.position(), bytes.size());
    EXPECT_EQ(bytesOf(*copy), toHex(bytes));
    return copy;
}

} // namespace game
