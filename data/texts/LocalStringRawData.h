#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/text/LanguageType.h"
#include "data/csv/CSVTableDataMultiLine.h"

namespace game {

// A text in all languages, as translators write it: a line with its key and a cell for each of
// NationUtil::SupportedNations. "\n" in a cell is a line break.
class StringDataUnit {
public:
    std::string filePath; // where it came from
    std::string curStringKey;
    std::map<LanguageType, std::string> stringDataByNation;

    StringDataUnit() = default;
    StringDataUnit(std::string key, std::string value); // in Korean, and empty in all other languages

    // False for a line without a key.
    bool read(CSVLineReader& reader);
    void write(CSVWriter& writer) const;

    // Empty for a language that it lacks.
    std::string getString(LanguageType lang) const;
    void setString(LanguageType lang, std::string value) { stringDataByNation[lang] = std::move(value); }
    const std::string& getKey() const { return curStringKey; }
    void setKey(std::string key) { curStringKey = std::move(key); }
    const std::string& getFilePath() const { return filePath; }
    void setFile(std::string curFilePath) { filePath = std::move(curFilePath); }
};

// The texts of a category in a source file, in all languages. The first line names the category:
//
//     ui,ok,확인,OK
//     ,cancel,취소,Cancel
class LocalStringRawData : public CSVTableDataMultiLine {
public:
    std::string name;
    Dictionary<std::string, StringDataUnit> units; // by their keys, which are in lower case

    // Of two texts with a key the first one stays, with a warning.
    void add(const std::string& key, StringDataUnit unit);
    void remove(std::string_view key) { units.remove(key); }
    std::vector<const StringDataUnit*> getAll() const;

    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter& writer) const override;

private:
    void addLine(CSVLineReader& reader);
};

} // namespace game
