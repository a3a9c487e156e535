/*
 * Holds a named set of texts, each with a key and one string per supported nation, and moves it
 * from and to CSV. Set takes the line that carries the name, Add takes each further line, and both
 * pass the rest of it to addLine. Write puts the name on a line of its own and the units below it.
 * The columns follow NationUtil::SupportedNations in reading and writing alike, so changing its
 * order changes the meaning of existing files.
 */
#include "data/texts/LocalStringRawData.h"

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"

namespace game {

StringDataUnit::StringDataUnit(std::string key, std::string value) : curStringKey(std::move(key)) {
    for (const LanguageType lang : NationUtil::SupportedNations) setString(lang, {});
    // After the loop, which could otherwise empty it again.
    setString(LanguageType::Korean, std::move(value));
}

bool StringDataUnit::read(CSVLineReader& reader) {
    // Keys are lowered, so "Title" and "title" are the same one. An empty key ends the reading
    // before the texts.
    curStringKey = toLower(reader.Next());
    if (curStringKey.empty()) return false;
    for (const LanguageType lang : NationUtil::SupportedNations) {
        // A backslash followed by n in the cell stands for a line break.
        setString(lang, replaceAll(reader.Next(), "\\n", "\n"));
    }
    return true;
}

void StringDataUnit::write(CSVWriter& writer) const {
    if (curStringKey.empty()) return;
    writer.ParseString(toLower(curStringKey));
    for (const LanguageType lang : NationUtil::SupportedNations) writer.ParseString(getString(lang));
}

std::string StringDataUnit::getString(LanguageType lang) const {
    // Looked up without inserting: a language without an entry gives an empty string.
    const auto found = stringDataByNation.find(lang);
    return found == stringDataByNation.end() ? std::string() : found->second;
}

void LocalStringRawData::add(const std::string& key, StringDataUnit unit) {
    // The first unit of a key stays, and a later one is dropped with a warning.
    if (units.contains(key)) {
        Logger::Warning(format("[{0}] {1}  key duplicated", name, key));
    } else {
        units.add(key, std::move(unit));
    }
}

std::vector<const StringDataUnit*> LocalStringRawData::getAll() const {
    std::vector<const StringDataUnit*> all;
    // The pointers lead into this object's units and are valid only as long as those stay in
    // place.
    for (const auto& [key, unit] : units) all.push_back(&unit);
    return all;
}

bool LocalStringRawData::Set(CSVLineReader& reader) {
    name = reader.Next();
    if (name.empty()) return false;
    // A line with a name but no key adds no unit and still succeeds, which suits the name line
    // that Write makes.
    addLine(reader);
    return true;
}

void LocalStringRawData::Add(CSVLineReader& reader) {
    // Skips the cell of the name, which only Set takes.
    reader.Next();
    addLine(reader);
}

void LocalStringRawData::addLine(CSVLineReader& reader) {
    StringDataUnit unit;
    if (!unit.read(reader)) return;
    // A copy, since the unit that holds the key is moved away in the same call.
    const std::string key = unit.curStringKey;
    add(key, std::move(unit));
}

void LocalStringRawData::Write(CSVWriter& writer) const {
    if (name.empty()) return;
    writer.ParseString(name);
    writer.AddComma(4);
    for (const auto& [key, unit] : units) {
        writer.NextLine();
        writer.AddComma(1);
        unit.write(writer);
    }
}

} // namespace game
