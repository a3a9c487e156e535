/*
 * Keeps the names and numbers of item types that enumTable() hands out, and replaces them as a
 * whole when a list is loaded. loadItemTypes() gathers the complete list on its own, beginning
 * with the points, and publishes it only at the end, so an exception on the way leaves the table
 * in force as it was. Readers fetch the current table through an atomic pointer and take no lock.
 */
#include "data/items/ItemType.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <mutex>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "data/csv/CsvParser.h"

namespace game {

namespace {

std::vector<EnumMember> pointTypes() {
    return {{"None", 0},       {"Gold", -1},     {"Crystal", -2}, {"Topaz", -3},
            {"Warppoint", -4}, {"SkyLight", -5}, {"Mileage", -6}};
}

// Every table that was ever in force: whoever still reads an old one is not disturbed.
class ItemTypeTables {
public:
    // With the points added here, current() has a table to return even before any list was loaded.
    ItemTypeTables() { add(pointTypes()); }

    const EnumTable& current() const { return *current_.load(std::memory_order_acquire); }

    void add(std::vector<EnumMember> members) {
        auto table = std::make_unique<const EnumTable>(std::move(members), typeid(ItemType));
        // The lock is for writers among themselves. The release store pairs with the acquire load
        // in current(), so a reader that sees the new pointer also sees a finished table.
        const std::lock_guard guard(lock_);
        current_.store(table.get(), std::memory_order_release);
        tables_.push_back(std::move(table));
    }

private:
    std::atomic<const EnumTable*> current_;
    std::mutex lock_;
    std::vector<std::unique_ptr<const EnumTable>> tables_;
};

ItemTypeTables& tables() {
    static ItemTypeTables tables;
    return tables;
}

} // namespace

const EnumTable& enumTable(ItemType) {
    return tables().current();
}

void loadItemTypes(std::string list) {
    std::vector<EnumMember> members = pointTypes();
    CsvParser parser(std::move(list));
    for (int line = 1; const CsvParser::Record* record = parser.ParseLine(); ++line) {
        const auto isEmpty = [](std::string_view cell) { return cell.empty(); };
        if (std::ranges::all_of(*record, isEmpty)) continue; // spreadsheets write lines of mere commas
        int32_t number = 0;
        // The size is tested first because begin() + 2 needs at least two cells. Further cells may
        // exist if they are empty: "Sword,12,," passes, "Sword,12,x" does not.
        const bool isPair = record->size() > 1 && std::all_of(record->begin() + 2, record->end(), isEmpty);
        // Numbers up to 0 are refused because None and the points own them.
        if (!isPair || !tryParse(record->at(1), number) || number <= 0) {
            throw FormatException(
                format("ItemTypes.csv has no item type in line {0}: {1}", line, record->front()));
        }
        const auto known = std::ranges::find(members, number, &EnumMember::value);
        if (known != members.end()) { // players would have one for the other
            throw FormatException(format("ItemTypes.csv gives {0} the number of {1} in line {2}",
                                         record->front(), known->name, line));
        }
        members.push_back({std::string(record->front()), number});
    }
    tables().add(std::move(members));
}

} // namespace game
