/*
 * Opens a pack, reads its hash, and then turns segment after segment into a registered table.
 * Callers must go through the loaders in their listed order, since a segment does not say whose it
 * is. Failures are kept to their table, but one is enough to withhold the hash at the end.
 */
#include "data/loading/PackReader.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/loading/TableFiles.h"
#include "sync/SynchronizerMem.h"

namespace game {

PackReader::PackReader(std::span<const uint8_t> pack, std::string_view name, bool fileShield,
                       const Data::OnHash& onHash)
    : reader_(TableFiles::open(pack, name, fileShield)) {
    // Leaves the loaders empty, so nothing is loaded, onHash is not called and there is no hash to
    // give.
    if (fileShield && reader_.remaining() == 0) return;
    hash_ = std::string(reader_.ReadString());
    for (const auto& loader : Data::loaders) loaders.push_back(loader.get());
    if (onHash) onHash(hash_);
}

std::span<const uint8_t> PackReader::readSegment(BitComposedBinaryReader& reader) {
    return reader.ReadBytes(BinaryReaderUtil::ReadCount(reader, INT32_MAX));
}

void PackReader::attempt(const Data::ILoader& loader, const std::function<void()>& part) {
    try {
        part();
    } catch (const std::exception& e) {
        Logger::Error(format("[{0}] {1}", loader.name(), e.what()));
        Logger::Error(stackTraceOf(e));
        complete_ = false;
    }
}

void PackReader::registerTable(const Data::ILoader& loader, std::unique_ptr<ITableBase> table) {
    // Done before registering, so a table that throws here never replaces the one in the registry.
    table->OnPostLoadData(false);
    Data::SetTable(loader.tableType(), std::move(table));
}

void PackReader::load(const Data::ILoader& loader) {
    // The reader moves past the whole segment before decoding starts, so a table that fails to
    // decode does not shift the next.
    attempt(loader, [&] { registerTable(loader, loader.loadBinary(nextSegment())); });
}

} // namespace game
