/*
 * Makes localized tables, either from a binary file of one language or from source texts that hold
 * all of them. On the source path nation_ is set first, then a new table takes the rows of each
 * file in turn and gets a hash of language and sources, by which LocalData can tell whether it is
 * still current. The binary path leaves nation_ alone and marks only the table with its language.
 */
#include "client/assets/text/LocalDataLoader.h"

#include <filesystem>

#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CSVWriter.h"

namespace game {

namespace {

// The cast to a reference throws std::bad_cast for a table that is not a localized one, so callers
// need no null check.
ILocalTableBase& local(ITableBase& table) {
    return dynamic_cast<ILocalTableBase&>(table);
}

// Whatever text stands over the first cell, then the languages.
void writeLanguages(CSVWriter& writer, const std::string& path) {
    if (std::filesystem::exists(path)) {
        const std::string text = FileUtil::readText(path);
        // An empty file ends the method before NextLine, so nothing is written; a file that does
        // not exist still gets its line end.
        if (text.empty()) return;
        // With no line break the search gives npos, and substr then takes the whole text.
        writer.ParseString(text.substr(0, text.find_first_of("\r\n")));
        for (const LanguageType each : NationUtil::SupportedNations) writer.ParseEnum(each);
    }
    writer.NextLine();
}

} // namespace

std::string ILocalDataLoader::MakeBinFileName(LanguageType flag) const {
    return format("{0}_{1}.bin", name(), toLower(EnumUtil<LanguageType>::ToString(flag)));
}

std::unique_ptr<ITableBase> ILocalDataLoader::LoadDataFromAssetBundle(LanguageType flag,
                                                                      std::span<const uint8_t> buf) const {
    std::unique_ptr<ITableBase> table = Data::loadBinary(buf, *this, false);
    if (!table) throw FormatException(MakeBinFileName(flag) + " cannot be read");
    local(*table).nation = flag;
    return table;
}

std::unique_ptr<ITableBase> ILocalDataLoader::LoadFromRawFiles(LanguageType flag) {
    // Must come before loadFromRawFiles, which stamps nation_ on the table and, through calcHash,
    // into its hash.
    nation_ = flag;
    std::unique_ptr<ITableBase> table = loadFromRawFiles();
    table->OnPostLoadData(true);
    return table;
}

std::map<LanguageType, std::unique_ptr<ITableBase>> ILocalDataLoader::LoadFromRawFiles(
    std::span<const LanguageType> flags) {
    const std::string hash = calcHash();
    std::map<LanguageType, std::unique_ptr<ITableBase>> tables;
    for (const LanguageType flag : flags) {
        // Each pass sets nation_, so afterwards nation() is the last of the flags.
        tables[flag] = LoadFromRawFiles(flag);
        tables[flag]->hash = hash;
    }
    return tables;
}

std::unique_ptr<ITableBase> ILocalDataLoader::loadFromRawFiles() {
    std::unique_ptr<ITableBase> table = newTable();
    local(*table).nation = nation_;
    for (const std::string& file : files()) {
        UpdateFromRawText(*table, file, Data::textProvider(srcFolder(), file));
    }
    table->hash = calcHash();
    return table;
}

ITableBase& ILocalDataLoader::UpdateFromRawText(ITableBase& tbl, const std::string& csvPath,
                                                std::string csvText) const {
    ILocalTableBase& table = local(tbl);
    // All rows are read before the table hears of the new text, so an exception from reading
    // leaves it untouched.
    Rows rows = readRows(csvPath, std::move(csvText));
    table.OnStartSetFromRawData(csvPath);
    for (auto& row : rows) table.SetFromRawData(std::move(row));
    return tbl;
}

// The language's name goes in front because the source files are the same for all languages;
// without it, tables in two languages would have equal hashes.
std::string ILocalDataLoader::calcHash() const {
    return std::string(EnumUtil<LanguageType>::ToString(nation_)) +
           TableFiles::calcHash(files(), srcFolder());
}

Text ILocalDataLoader::saveRawData(const ITableBase& table, const std::string& tableName) const {
    return TableFiles::WriteCsv(
        dynamic_cast<const IDataTable&>(table), tableName, [this](CSVWriter& writer, const std::string&) {
            // The heading is taken from the file named after the loader, not after tableName.
            writeLanguages(writer, format("CustomAssetBundles/table/{0}.csv", name()));
        });
}

} // namespace game
