#pragma once

#include <atomic>

#include "data/loading/ILoader.h"
#include "sync/BitComposedBinaryReader.h"

namespace game {

// Takes a binary pack apart: its hash, then the segments of the tables in the registry's order.
class PackReader {
public:
    // The bytes must outlive the reader. Throws when they hold no hash.
    PackReader(std::span<const uint8_t> pack, std::string_view name, bool fileShield,
               const Data::OnHash& onHash);

    // Of the tables that the pack holds.
    std::vector<Data::ILoader*> loaders;
    std::span<const uint8_t> nextSegment() { return readSegment(reader_); }
    static std::span<const uint8_t> readSegment(BitComposedBinaryReader& reader);

    // Does a part of what loads a table. What it throws is logged and leaves the table out. Threads may do
    // several at once.
    void attempt(const Data::ILoader& loader, const std::function<void()>& part);
    void registerTable(const Data::ILoader& loader, std::unique_ptr<ITableBase> table);
    // Both for the next segment.
    void load(const Data::ILoader& loader);

    // The hash, absent when a table was left out.
    Text result() const { return complete_ ? hash_ : Text(); }

private:
    BitComposedBinaryReader reader_;
    Text hash_;
    std::atomic<bool> complete_ = true;
};

} // namespace game
