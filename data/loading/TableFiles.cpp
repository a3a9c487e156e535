/*
 * Turns tables into files and bytes and back. Both CSV exports first build all rows as one text,
 * then leave it to writeChanged to put the header above and to compare the result with the file on
 * disk, so an export that changes nothing writes nothing. The other functions stand alone: hashing
 * asset files, passing segments and data files through their codecs, and writing JSON.
 */
#include "data/loading/TableFiles.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "core/generic/Exception.h"
#include "core/text/Base64.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "core/values/RaceType.h"
#include "data/csv/CSVLineReaderSync.h"
#include "data/csv/CSVTableData.h"
#include "data/csv/CSVWriter.h"
#include "data/framework/Data.h"
#include "data/framework/IDataTable.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"

namespace game::TableFiles {

namespace fs = std::filesystem;

namespace {

std::vector<IData<>*> byRace(const std::vector<IData<>*>& rows) {
    // A multimap, as several rows may share a race and none may be lost. Keys are in lower case,
    // so "Wolf" and "wolf" count as equal, and rows with equal keys stay in the order of the
    // table.
    std::multimap<std::string, IData<>*> sorted;
    for (IData<>* row : rows) {
        const auto* const withRace = dynamic_cast<const IData<RaceType>*>(row);
        if (!withRace) throw InvalidCastException("The table is not SeqTable.");
        sorted.emplace(toLower(withRace->GetId().rtype()), row);
    }
    std::vector<IData<>*> result;
    for (const auto& [race, row] : sorted) result.push_back(row);
    return result;
}

void requireFileName(const std::string& name) {
    // A slash or ".." would lead out of the folder, and "." means the folder itself. Both kinds of
    // slash are refused on each platform.
    if (name.empty() || name == "." || name == ".." || name.find_first_of("/\\") != std::string::npos) {
        throw ArgumentException(format("\"{0}\" is no file name.", name));
    }
}

// Writes the rows below the header. Absent when that would change nothing.
Text writeChanged(const std::string& tableName, const std::string& rows,
                  const HeaderWriter& writeHeader = &WriteHeader) {
    const std::string path = format("CustomAssetBundles/table/{0}.csv", tableName);
    CSVWriter writer;
    // Has to come before the file is written, as WriteHeader takes the header from the old one.
    writeHeader(writer, path);
    writer.ParseRaw(rows);
    if (fs::exists(path) && FileUtil::readText(path) == writer.Build()) return {};
    FileUtil::writeText(path, writer.Build());
    return path;
}

} // namespace

std::string calcHash(std::vector<std::string> files, std::string_view bundleName) {
    // The digests are joined in this order, so another order would give another hash. Case is
    // ignored, and names that differ in case alone keep the order they came in.
    std::ranges::stable_sort(files, {}, toLower);
    Hash::MD5 md5;
    std::vector<uint8_t> digests;
    for (const std::string& file : files) {
        if (file.ends_with(".meta") || file.ends_with(".xlsx")) continue;
        const std::vector<uint8_t> bytes = FileSystemDataProvider::loadBinary(bundleName, file, true);
        const Hash::Digest digest = md5.Calc(bytes, 0, static_cast<int32_t>(bytes.size()));
        // Each file adds the 16 bytes of its MD5, so two files give 32 before Base64. Names do not
        // enter: renaming a file changes the result only if it moves in the order.
        digests.insert(digests.end(), digest.bytes.begin(), digest.bytes.end());
    }
    return toBase64(digests);
}

void readSegment(std::span<const uint8_t> segment, ITableBase& table) {
    SynchronizerMem s(segment);
    table.sync(s);
}

std::vector<uint8_t> writeSegment(const ITableBase& table) {
    return SynchronizerMem::Save(table);
}

std::vector<uint8_t> seal(std::vector<uint8_t> file, std::string_view name, bool fileShield) {
    if (!fileShield) return file;
    return SerializerHelper::fileShield().Encode(name, file, &SerializerHelper::OnErrorFileShield,
                                                 &SerializerHelper::OnExceptionFileShield);
}

std::span<const uint8_t> open(std::span<const uint8_t> file, std::string_view name, bool fileShield) {
    // The view that was passed in goes back as it is, so the caller's bytes must outlive the
    // result.
    if (!fileShield) return file;
    return SerializerHelper::fileShield().Decode(name, file, &SerializerHelper::OnErrorFileShield,
                                                 &SerializerHelper::OnExceptionFileShield);
}

std::shared_ptr<ISyncObjectNullable> readField(const std::string& path) {
    const std::vector<uint8_t> bytes = Data::binaryProvider("cab_table", path);
    int32_t offset = 0;
    auto object = SerializerHelper::decodeData(path, SerializerIdx::FieldData, bytes, offset,
                                               static_cast<int32_t>(bytes.size()));
    if (!object) throw FormatException("DECODE ERROR! - HACKING!");
    return object;
}

void WriteHeader(CSVWriter& writer, const std::string& path) {
    if (fs::exists(path)) {
        const std::string text = FileUtil::readText(path);
        // A file of one line without a break has no match, and substr then takes all of it.
        // Without a file the line stays empty, so rows begin on the second line either way.
        writer.ParseRaw(text.substr(0, text.find_first_of("\r\n")));
    }
    writer.NextLine();
}

Text WriteCsv(const IDataTable& table, const std::string& tableName, const HeaderWriter& writeHeader) {
    std::vector<IData<>*> rows = table.GetAll();
    if (tableName.find("SeqTable") != std::string::npos) rows = byRace(rows);
    CSVWriter writer;
    for (const IData<>* row : rows) {
        // The cast is to a reference, so a row that is no CSVTableData throws instead of giving
        // null.
        dynamic_cast<const CSVTableData&>(*row).Write(writer);
        writer.NextLine();
    }
    // Rows that write nothing leave only line breaks, as three rows give three. A table without
    // rows is let through, and its file keeps just the header.
    const bool hasForm = rows.empty() || writer.Build().find_first_not_of('\n') != std::string::npos;
    if (!hasForm) throw NotImplementedException(); // the file would lose its rows
    return writeChanged(tableName, writer.Build(), writeHeader);
}

Text WriteCsvSync(const IDataTable& table, const std::string& tableName) {
    CSVLineReaderSync writer;
    for (IData<>* row : table.GetAll()) {
        row->sync(writer);
        writer.NextLine();
    }
    return writeChanged(tableName, writer.Build());
}

void writeJson(const std::string& tableName, const std::string& text) {
    const fs::path folder = "CustomAssetBundles/table";
    const fs::path own = folder / FileSystemDataProvider::overrideDir / (tableName + ".txt");
    // An override is replaced but never begun here: without one, the text goes to the file of the
    // same name in the folder above.
    FileUtil::writeText(fs::exists(own) ? own : folder / own.filename(), text);
}

void writeJsonRows(const std::string& folder, const std::string& subFolderName,
                   const std::vector<std::pair<std::string, std::string>>& rows) {
    // All names are checked before the first folder is touched, so a bad one among many leaves the
    // disk unchanged.
    requireFileName(subFolderName);
    for (const auto& [key, text] : rows) requireFileName(key);

    // All files are written beside the folder, which then changes as a whole.
    const fs::path live = fs::path(folder) / subFolderName;
    const fs::path written = live.string() + ".new", old = live.string() + ".old";
    // What an interrupted run left here would otherwise end up in the live folder.
    fs::remove_all(written);
    fs::create_directories(written);
    for (const auto& [key, text] : rows) FileUtil::writeText(written / (key + ".json"), text);
    // A folder cannot be renamed onto one that holds files, so the old name must be free first.
    fs::remove_all(old);
    if (fs::exists(live)) fs::rename(live, old);
    fs::rename(written, live);
    fs::remove_all(old);
}

} // namespace game::TableFiles
