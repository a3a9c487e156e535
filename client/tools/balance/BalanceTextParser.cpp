/*
 * Turns the text of a script into a list of units. ReadFile evens out the line ends, strips the
 * spaces of each line and splits it at its commas; readLine then looks at the first field and
 * writes to the last unit of the list. Items and skills are made of "key=value" fields, which
 * forSettings takes apart. A value that can't be read ends the whole reading with an exception
 * that names the file and line.
 */
#include "client/tools/balance/BalanceTextParser.h"

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/items/ItemType.h"
#include "engine/device/Folders.h"

namespace game {

namespace {

using Unit = BalanceMonsterSpawn::SpawnUnit;
using Fields = std::vector<std::string_view>;

// Takes a number or the name of a grade: "2" becomes OptionSlotNum{2}, while "Num2" is no number
// and goes to the enum's parser.
OptionSlotNum readGrade(std::string_view text) {
    int32_t number = 0;
    if (!tryParse(text, number)) return EnumUtil<OptionSlotNum>::Parse(text, false);
    if (number < 0 || number > static_cast<int32_t>(OptionSlotNum::Num4))
        throw FormatException("No grade " + toText(number));
    return OptionSlotNum{number};
}
// None for a name that no item has.
ItemType readType(std::string_view text) {
    ItemType type{};
    return EnumUtil<ItemType>::TryParse(text, true, type) ? type : ItemType{};
}

// Calls action with each "key=value". A value that is missing throws once it is asked for.
template <class Action>
void forSettings(const Fields& fields, Action action) {
    // The first field, such as "item", comes through here too and has no "=". That does no harm,
    // because its value is never asked for; reading values at once would throw on each line.
    for (const std::string_view field : fields) {
        const auto parts = split(field, '=');
        const std::string key = toLower(parts[0]);
        action(key,
               [&] { return parts.size() > 1 ? parts[1] : throw FormatException(key + " has no value"); });
    }
}

BalanceMonsterSpawn::Item readItem(const Fields& fields) {
    BalanceMonsterSpawn::Item item;
    forSettings(fields, [&](const std::string& key, const auto& value) {
        if (key == "type") item.type = readType(value());
        if (key == "strengthen") item.strengthen = parse<uint8_t>(value());
        if (key == "grade") item.optionSlotNum = readGrade(value());
    });
    return item;
}
BalanceMonsterSpawn::Skill readSkill(const Fields& fields) {
    BalanceMonsterSpawn::Skill skill;
    forSettings(fields, [&](const std::string& key, const auto& value) {
        if (key == "type") skill.type = parse<int32_t>(value());
        if (key == "level") skill.level = parse<int32_t>(value());
    });
    return skill;
}

void readLine(const Fields& fields, std::vector<Unit>& units) {
    // A script may start without "//", and its first setting then opens the first unit. Two "//"
    // in a row leave a unit with its default values.
    if (units.empty()) units.emplace_back();
    Unit& unit = units.back();
    // ReadFile lets no line with fewer than two fields through, so fields[1] exists. An unknown
    // key changes nothing.
    const std::string key = toLower(fields[0]);
    if (key == "race") unit.racestr = fields[1];
    if (key == "count") unit.count = parse<int32_t>(fields[1]);
    if (key == "level") unit.level = parse<int32_t>(fields[1]);
    if (key == "item") unit.itemlist.push_back(readItem(fields));
    if (key == "skill") unit.skilllist.push_back(readSkill(fields));
}

} // namespace

std::filesystem::path BalanceTextParser::dataFolder() {
    // The result has no slash at its end. ReadFile appends its path as plain text, so that path
    // must begin with one.
    return Folders::program / "sampledata";
}

std::string BalanceTextParser::DeleteSpacing(std::string_view line) {
    return replaceAll(line, " ", "");
}

std::vector<Unit> BalanceTextParser::ReadFile(const std::string& filepath) {
    // The pair "\r\n" has to go first. Were "\r" replaced before it, one line end would become two
    // and the line numbers in errors would be wrong.
    const std::string text = replaceAll(
        replaceAll(FileUtil::readText(dataFolder().string() + filepath), "\r\n", "\n"), "\r", "\n");
    std::vector<Unit> units;
    int32_t number = 0;
    for (const std::string_view line : split(text, '\n')) {
        ++number;
        // Compared before the spaces are stripped, so "break" must stand alone on its line, while
        // "//" may have spaces around it.
        if (line == "break") break;
        const std::string dense = DeleteSpacing(line);
        if (dense == "//") {
            units.emplace_back();
            continue;
        }
        // The fields are views into dense, which therefore has to live until readLine is done.
        const Fields fields = split(dense, ',');
        if (fields.size() < 2) continue;
        try {
            readLine(fields, units);
        } catch (const std::exception& e) {
            throw FormatException(format("{0}, line {1}: {2}", filepath, number, std::string(e.what())));
        }
    }
    return units;
}

} // namespace game
