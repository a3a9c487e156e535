/*
 * Reads limits from a table and writes them into the fields they are meant for. The constructor
 * parses the file into rows_, giveTo then applies the matching rows to one field at a time and
 * marks them as used, and needFields, called after the last field, looks for rows that name
 * nothing known. A row that is refused throws an Exception with the file and the line, which is
 * why rows keep their line.
 */
#pragma once

#include <algorithm>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CsvParser.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/items/ItemType.h"

namespace game {

// How long dungeons last and what else they set: sampledata/DungeonLimits.csv. Each row is for a type of
// battle or for one field; of several the last one counts.
class DungeonLimits {
public:
    explicit DungeonLimits(const std::filesystem::path& file) : file_(file.string()) {
        CsvParser rows(FileUtil::readText(file));
        needHeader(rows.ParseLine());
        int32_t line = 2;
        for (const CsvParser::Record* row; (row = rows.ParseLine()); ++line) {
            // Also true for a row with no cells at all, so it has to stand before the check of the
            // size.
            if (std::ranges::all_of(*row, [](std::string_view cell) { return cell.empty(); })) continue;
            if (row->size() < 3) refuse({line, "", "", ""}, "it has too few cells");
            rows_.push_back(
                {line, std::string(row->at(0)), std::string(row->at(1)), std::string(row->at(2))});
        }
    }

    // Gives the limits to a field that has all its areas. Throws for a limit that it cannot have.
    void giveTo(FieldData& field) {
        // Goes in the order of the file, and a later row overwrites. With "ExpDungeon,seconds,600"
        // above a row that gives one such field 300, that field gets 300; the other way round it
        // would get 600.
        for (Row& row : rows_) {
            if (row.to != field.id.get() && row.to != EnumUtil<BattleType>::ToString(field.type)) continue;
            row.isUsed = true;
            bool isSet = false;
            // A value that cannot be read leaves isSet false, so it is refused below with its
            // line, like other wrong values.
            try {
                isSet = set(field, row);
            } catch (const FormatException&) { // no number
            } catch (const OverflowException&) {
            }
            if (!isSet) refuse(row, format("{0} has no {1} like {2}", row.to, row.limit, row.value));
        }
    }

    // Throws for a row whose field nobody has.
    void needFields() const {
        for (const Row& row : rows_) {
            BattleType type{};
            // A type of battle may be without fields: its row stays unused and is still accepted.
            if (!row.isUsed && !EnumUtil<BattleType>::TryParse(row.to, false, type))
                refuse(row, "no field or type of battle is called " + row.to);
        }
    }

private:
    struct Row {
        int32_t line = 0;
        std::string to, limit, value;
        bool isUsed = false;
    };

    // Reads only the line of the row, so a caller without a whole row can pass one with just that.
    [[noreturn]] void refuse(const Row& row, const std::string& why) const {
        throw Exception(format("{0}, line {1}: {2}", file_, row.line, why));
    }

    // The first line counts for nothing, so limits that stand there would be lost.
    void needHeader(const CsvParser::Record* names) const {
        // An empty file sets no limits and is accepted. A carriage return inside a cell means that
        // the parser did not end the line there; a single cell, as from "to;limit;value", means
        // that something other than commas divides them.
        if (!names || names->empty()) return;
        const auto goesOn = [](std::string_view cell) { return cell.find('\r') != std::string_view::npos; };
        if (std::ranges::any_of(*names, goesOn)) refuse({1, "", "", ""}, "its lines end as on old machines");
        if (names->size() == 1) refuse({1, "", "", ""}, "commas have to divide its cells");
        BattleType type{};
        if (EnumUtil<BattleType>::TryParse(names->front(), false, type))
            refuse({1, "", "", ""}, "the names of the columns belong there");
    }

    // False when the field has no such limit, or the value cannot be one.
    static bool set(FieldData& field, const Row& row) {
        // Several kinds have this limit, so it is asked before the kind. Values are written before
        // they are checked: false means that the field may have changed already, and giveTo then
        // throws.
        if (row.limit == "seconds") return setSeconds(field, parse<int32_t>(row.value));
        if (auto* const boss = dynamic_cast<QuestDungeonSingleBossData*>(&field)) {
            boss->clearBossHpRate = parse<float>(row.value);
            return row.limit == "bossHpLeft" && boss->clearBossHpRate >= 0 && boss->clearBossHpRate < 1;
        }
        if (auto* const boss = dynamic_cast<BossDungeonData*>(&field)) {
            boss->limitLevels = numbersOf<int32_t>(row);
            return row.limit == "levels";
        }
        if (auto* const chaos = dynamic_cast<ChaosDungeonData*>(&field))
            return row.limit == "ticket" && EnumUtil<ItemType>::TryParse(row.value, false, chaos->ticketType);
        auto* const arena = dynamic_cast<GlobalMobaData*>(&field);
        return arena && setLevels(arena->turretUpgradeInfo.edit(), row);
    }

    static bool setSeconds(FieldData& field, int32_t seconds) {
        if (auto* const defense = dynamic_cast<QuestDungeonDefenseData*>(&field)) {
            defense->totalTime = static_cast<float>(seconds);
        } else if (auto* const tower = dynamic_cast<InfTowerDungeonData*>(&field)) {
            tower->limitTime = seconds;
        } else if (field.type == BattleType::ExpDungeon) {
            // Here the time belongs to the areas, so they have to be in the field before giveTo.
            for (const auto& area : field.areas) area->limittime = seconds;
        } else {
            return false;
        }
        return seconds > 0;
    }

    static bool setLevels(std::vector<LvUpgradeInfo>& levels, const Row& row) {
        const std::vector<float> values = numbersOf<float>(row);
        // Does not shrink, since rows for "teamExp" and "towerHp" fill the same levels: 3 values
        // on 2 levels make 3, and 1 value leaves the second level as it was.
        levels.resize(std::max(levels.size(), values.size()));
        for (std::size_t i = 0; i < values.size(); ++i) {
            if (row.limit == "teamExp") levels[i].exp = values[i];
            if (row.limit == "towerHp") levels[i].towerHPBuffAmount = Amount::Rate(values[i]);
        }
        return row.limit == "teamExp" || row.limit == "towerHp";
    }

    template <class T>
    static std::vector<T> numbersOf(const Row& row) { // "1;20;24"
        std::vector<T> numbers;
        for (const std::string_view each : split(row.value, ';')) numbers.push_back(parse<T>(each));
        return numbers;
    }

    const std::string file_;
    std::vector<Row> rows_;
};

} // namespace game
