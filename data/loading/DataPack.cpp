/*
 * Writes tables as binary and reads them back, either all registered tables in one pack or a
 * single table in a file of its own. A pack is the content hash followed by one segment per loader
 * in the order of Data::loaders, each with its length in front; a single file is one such segment
 * without a hash. PackReader takes a pack apart and puts its tables into the registry, while a
 * single table is handed to the caller and not registered.
 */
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Base64.h"
#include "data/framework/Data.h"
#include "data/loading/ILoader.h"
#include "data/loading/PackReader.h"
#include "data/loading/TableFiles.h"
#include "sync/BitComposedBinaryWriter.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"

// The registry's binary files.
namespace game {

namespace {

// 5,242,880 bytes, only reserved to spare the vector from growing step by step; a larger pack
// still fits.
constexpr std::size_t usualSize = 5 << 20;

void writeSegment(BitComposedBinaryWriter& writer, const Data::ILoader& loader, const ITableBase& table) {
    const std::vector<uint8_t> segment = loader.saveBinary(table);
    writer.Write(static_cast<int32_t>(segment.size()));
    writer.Write(std::span(segment));
}

} // namespace

// Feeds the files' content into one MD5, loader by loader, so the order of the loaders and of
// their files counts as well as the content.
std::string Data::calcHash() {
    Hash::MD5 md5;
    for (const auto& loader : loaders) {
        for (const std::string& path : loader->files()) md5.Add(binaryProvider("cab_table", path));
    }
    return toBase64(md5.Finish());
}

std::vector<uint8_t> Data::saveBinary(bool fileShield) {
    std::vector<uint8_t> pack;
    pack.reserve(usualSize);
    BitComposedBinaryWriter writer(pack);
    writer.Write(std::string_view(calcHash()));
    for (const auto& loader : loaders) {
        const ITableBase* const table = GetTable(loader->tableType());
        // A missing table cannot be skipped: segments carry no name and are matched to loaders by
        // position, so each later one would go to the wrong loader.
        if (!table) throw InvalidOperationException(loader->name() + " is not loaded.");
        writeSegment(writer, *loader, *table);
    }
    writer.Close();
    return TableFiles::seal(std::move(pack), format("npacket-{0}", loaders.size()), fileShield);
}

Text Data::loadBinary(std::span<const uint8_t> pack, std::string_view name, bool fileShield,
                      const OnHash& onHash) {
    PackReader reader(pack, name, fileShield, onHash);
    for (const ILoader* loader : reader.loaders) reader.load(*loader);
    return reader.result();
}

std::vector<uint8_t> Data::saveBinary(const ILoader& loader, const ITableBase& table, bool fileShield) {
    std::vector<uint8_t> file;
    file.reserve(usualSize);
    BitComposedBinaryWriter writer(file);
    writeSegment(writer, loader, table);
    writer.Close();
    return TableFiles::seal(std::move(file), loader.name(), fileShield);
}

std::unique_ptr<ITableBase> Data::loadBinary(std::span<const uint8_t> file, const ILoader& loader,
                                             bool fileShield) {
    const std::span<const uint8_t> bytes = TableFiles::open(file, loader.name(), fileShield);
    // Only with the shield does an empty result mean failure here; without it, the reader below
    // meets the empty bytes and what it throws is logged.
    if (fileShield && bytes.empty()) return nullptr;
    const auto describe = [&](const std::exception& e) {
        return format("[{0}] {1}", loader.name(), e.what());
    };
    try {
        BitComposedBinaryReader reader(bytes);
        std::unique_ptr<ITableBase> table = loader.loadBinary(PackReader::readSegment(reader));
        // Inside the try, so a table whose own follow-up work throws is dropped too and the caller
        // gets null.
        table->OnPostLoadData(false);
        return table;
    } catch (const CheckVersionErrorException& e) {
        Logger::Warning(describe(e));
        Logger::Warning(stackTraceOf(e));
    } catch (const std::exception& e) {
        Logger::Error(describe(e));
        Logger::Error(stackTraceOf(e));
    }
    return nullptr;
}

} // namespace game
