/*
 * Checks the scheme in which one cells() method both reads a row and writes it back. Its calls
 * follow the order of the columns, and its result tells whether there is a value at all. A part
 * that turns out absent must still use up its cells, or everything after it would shift. The small
 * records here cover lists, optional parts, dates, JSON and lists that run over several lines.
 */
#include "data/csv/CSVCells.h"

#include "core/time/DateTimeOffset.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/csv/JsonCell.h"
#include "data/items/models/EquipInfo.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

GAME_ENUM(Colour, None, Red, Blue)

struct Price {
    Colour colour = Colour::None;
    int32_t count = 0;

    bool cells(CSVCells& c) {
        c(colour);
        c(count);
        // Both cells are taken before the answer, so a price without a colour still fills two
        // columns.
        return colour != Colour::None;
    }
};

struct Row : CSVTableData {
    std::string id;
    float scale = 0;
    std::vector<int32_t> levels;
    std::vector<Price> prices;
    List<Price> slots;
    std::vector<EquipInfo> equips;
    std::shared_ptr<Price> gift;
    Maybe<Vec3> pos;
    Text end;

    bool cells(CSVCells& c) override {
        c(id);
        // Stops before the other cells are parsed, so a line without an id may hold anything after
        // it.
        if (id.empty()) return false;
        c(scale, 1);
        c.skip(2);
        c.multi(levels, 3);
        c.multi(prices, 2);
        // This callback returns nothing, so there is no way to call a slot absent: both stay in
        // the list, and an empty count becomes 5.
        c.multi(slots, 2, [&](Price& price) { c(price.colour), c(price.count, 5); });
        c.multi(equips, 1);
        c(gift);
        // When x is not above 0 the position is absent, but y has been taken already.
        c.part(pos, [&](Vec3& part) {
            c(part.x);
            c(part.y);
            return part.x > 0;
        });
        c(end);
        return true;
    }
};

TEST(CSVCells, ReadAndWriteARowWithListsAndOptionalParts) {
    const auto row = csvRoundTrip<Row>(
        "a,2,,,1,2,3,Red,7,Blue,8,None,5,Red,6,FacialAni,smile,,TRUE,0;0;0,0;0;0,1;1;1,"
        "Blue,9,1,2,end");
    EXPECT_EQ(row->levels, (std::vector{1, 2, 3}));
    EXPECT_EQ(row->prices[1].count, 8);
    EXPECT_EQ(row->slots[1].count, 6);
    EXPECT_EQ(row->equips[0].facialAni, "smile");
    EXPECT_EQ(row->gift->count, 9);
    EXPECT_EQ(row->pos->y, 2);
    EXPECT_EQ(row->end, "end");
}

TEST(CSVCells, WhatARowLacksKeepsItsColumns) {
    // After the 8 come eleven empty cells, four for the two slots and seven for the equipment.
    // Then None,4 is the gift and 0,2 the position, both absent.
    CSVLine line("a,,x,y,,,,None,3,Blue,8,,,,,,,,,,,,None,4,0,2,end");
    Row row;
    ASSERT_TRUE(row.Set(line.reader));
    EXPECT_EQ(row.scale, 1);
    EXPECT_EQ(row.levels, (std::vector{0, 0, 0}));
    EXPECT_EQ(row.prices.size(), 1);
    EXPECT_EQ(row.slots[1].count, 5);
    EXPECT_TRUE(row.equips.empty() && !row.gift && row.pos.absent());
    EXPECT_EQ(row.end, "end");
    // Writing doesn't restore the line: Blue moves up into the place of the dropped price, the
    // skipped x and y are empty, and absent parts leave empty cells, so that end keeps its column.
    EXPECT_EQ(csvOf(row), "a,1,,,0,0,0,Blue,8,,,None,5,None,5,,,,,,,,,,,,end");

    CSVLine keyless("," + std::string("not a number"));
    EXPECT_FALSE(row.Set(keyless.reader));
}

// Texts of their own kind.
struct Event : CSVTableData {
    DateTimeOffset start, end;
    int32_t day = 0;
    Maybe<Duration> length;
    std::map<std::string, int32_t> counts;
    Text header;
    int32_t last = 0;

    bool cells(CSVCells& c) override {
        c.dateTime(start);
        // With true, a date without a time means the last second of that day.
        c.dateTime(end, true);
        c.gameDay(day);
        c(length);
        c.json(counts);
        // Reads the name of the column along with its value, here gold and 7.
        c.withHeader(header, last);
        return true;
    }
};

TEST(CSVCells, ReadAndWriteDatesAndJson) {
    CSVLine line("2024-03-05 09:30,2024-03-06,2024-03-05 09:30,90m,\"{'a':1}\",7", ",,,,,gold");
    Event event;
    event.Set(line.reader);
    EXPECT_EQ(event.counts["a"], 1);
    EXPECT_EQ(event.header, "gold");
    const std::string text = csvOf(event);
    // The text of the game day is compared no further than 2024-03-0; reading it back below shows
    // that the day is the same.
    EXPECT_TRUE(text.starts_with("2024-03-05 09:30:00,2024-03-06 23:59:59,2024-03-0")) << text;
    EXPECT_TRUE(text.ends_with(",90m,\"{'a':1}\",7")) << text;
    EXPECT_EQ(csvRoundTrip<Event>(text)->day, event.day);
    // The search starts inside the second date, so it finds the comma before the third cell. What
    // follows is read again behind two empty dates, which must stay empty when written.
    csvRoundTrip<Event>(",," + text.substr(text.find(",2024", 25) + 1));
}

// A list with an element on each line, from the first one or the next one on.
template <bool fromHere>
struct Curve : CSVTableDataMultiLine {
    int32_t id = 0;
    Text name;
    List<Price> prices;

    bool cells(CSVCells& c) override {
        c(id);
        c(name);
        if (id == 0) return false;
        // fromHere expects the first element on the row's own line, behind id and name. The other
        // form starts on the line below, in the second column, where the first line has the name.
        fromHere ? c.lines(prices) : c.nextLines(prices);
        return true;
    }
};

// Set takes the first line and Add each further one, in order; written out, the row must give the
// same lines again.
template <class Row>
void readsBack(const std::string& first, const std::vector<std::string>& more) {
    CSVLine line(first);
    Row row;
    ASSERT_TRUE(row.Set(line.reader));
    std::string text = first;
    for (const std::string& next : more) {
        CSVLine continuing(next);
        row.Add(continuing.reader);
        text += "\n" + next;
    }
    EXPECT_EQ(csvOf(row), text);
}

TEST(CSVCells, ReadAndWriteAListWithAnElementOnEachLine) {
    readsBack<Curve<true>>("7,x,Red,1", {",,Blue,2", ",,Red,3"});
    readsBack<Curve<false>>("7,x", {",Red,1", ",Blue,2"});
    // A row without elements writes no further lines and no trailing commas.
    readsBack<Curve<false>>("7", {});
}

} // namespace
} // namespace game
