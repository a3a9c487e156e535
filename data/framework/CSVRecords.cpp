#include "data/framework/CSVRecords.h"

#include <algorithm>
#include <optional>

#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/csv/CSVLineData.h"
#include "data/csv/CSVLineReaderSync.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/csv/MisreadCells.h"

namespace game::internal {

namespace {

// Whether a line that could not be read is a note instead of a row: it has no first cell, and what stands
// before the cell that failed makes no row.
bool isNote(const CsvParser::Record& record, const CSVLineReader& reader, CSVRecords::NewRow newRow) {
    if (!reader.lineData.getAt(0).empty()) return false;
    const int32_t failed = std::max(reader.lineData.column() - 1, 0);
    const CsvParser::Record cells(record.begin(), record.begin() + failed);
    CSVLineData line({}, cells, reader.Line());
    CSVLineReader before(reader.header, line);
    return !newRow()->Set(before);
}

// What authors write where nothing stands, and so end a list before the line ends.
bool isBlank(std::string_view cell) {
    constexpr std::string_view blanks[] = {"0", "-1", "-999", "None", "FALSE"};
    return cell.empty() ||
           std::ranges::any_of(blanks, [&](std::string_view each) { return equalsIgnoreCase(cell, each); });
}

// Why a text has no columns, as its first line shows. Spreadsheets write such files, too.
std::string_view faultOfForm(const CsvParser::Record& header) {
    if (header.empty()) return {};
    const std::string_view first = header[0];
    const auto goesOnBehind = [](std::string_view cell, char end) { // blanks at its end do no harm
        const std::size_t at = cell.find(end);
        return at != std::string_view::npos &&
               cell.find_first_not_of("\r\n\t ", at) != std::string_view::npos;
    };
    const auto endsLines = [&](std::string_view cell) {
        return cell.find('\n') == std::string_view::npos && goesOnBehind(cell, '\r');
    };
    if (first.starts_with("\xFF\xFE") || first.starts_with("\xFE\xFF"))
        return "Its letters are those of UTF-16, where UTF-8 has to be";
    if (std::ranges::any_of(header, endsLines)) return "Its lines end as on old machines, by CR without LF";
    if (header.size() > 1) return {};
    if (first.find(';') != std::string_view::npos) return "Semicolons divide its cells, where commas have to";
    if (goesOnBehind(first, '\t')) return "Tabs divide its cells, where commas have to";
    return {};
}

// The first line counts for nothing, so a row that stands there is lost.
void tellRowAsHeader(std::string_view path, const CsvParser::Record& header) {
    const auto isEmpty = [](std::string_view cell) { return cell.empty(); };
    const auto gap = std::ranges::find_if(header, isEmpty);
    if (MisreadCells::areTold && !std::all_of(gap, header.end(), isEmpty))
        Logger::Warning(
            format("[{0}] line 1 counts for nothing: the names of the columns belong there", path));
}

// What stands in a wrong column counts for nothing, as does all behind it. Columns that no line reads are
// their author's notes, and so is what follows the mark that ends a list.
class UnreadCells {
public:
    // After a row has read what it knows of the line.
    void lookAt(CSVLineReader& reader) {
        if (!MisreadCells::areTold) return;
        columns_ = std::max(columns_, reader.lineData.column());
        if (!reader.LastValue().empty() && isBlank(reader.LastValue())) return;
        while (reader.lineData.getAt(reader.lineData.column()).present()) {
            if (isBlank(reader.Next())) continue;
            found_.push_back(
                {reader.lineData.column(), reader.ResrcPosition(), std::string(reader.LastValue())});
            return;
        }
    }
    // A line may well be right all the same, so this closes no game. A table from elsewhere may have
    // thousands, which would leave the log no room for anything else.
    void tell(const CSVRecords& records) const {
        constexpr int32_t most = 10;
        int32_t count = 0;
        for (const auto& [column, position, value] : found_) {
            if (column <= columns_ && ++count <= most)
                Logger::Warning(format("[{0}] {1}: this line has nothing in the column of \"{2}\"",
                                       records.path, position, value));
        }
        if (count > most)
            Logger::Warning(format("[{0}] and so in {1} more lines", records.path, count - most));
    }

private:
    struct Cell {
        int32_t column; // from 1
        std::string position, value;
    };
    int32_t columns_ = 0; // that any line reads
    std::vector<Cell> found_;
};

// A spreadsheet that sorts lines leaves all that go on without a first cell behind the last row: the others
// lose theirs to it.
class SortedLines {
public:
    void beginRow() {
        ++rows_;
        ofRow_ = 0;
    }
    void goOn() {
        ++all_;
        ++ofRow_;
    }
    // A few may well belong there, so this closes no game.
    void tell(std::string_view path) const {
        if (MisreadCells::areTold && rows_ > 2 && ofRow_ == all_ && all_ >= rows_)
            Logger::Warning(
                format("[{0}] All {1} lines without a first cell belong to the last row. If the "
                       "lines have been sorted, the other rows have lost theirs",
                       path, all_));
    }

private:
    int32_t rows_ = 0, all_ = 0, ofRow_ = 0;
};

} // namespace

void CSVRecords::read(std::string csvText, const OnTableException& onException,
                      const OnRecord& onRecord) const {
    const std::string table = Type::named(rowType).name;
    if (MisreadCells::areTold) MisreadCells::file = path;
    const bool isQuoteLeft = std::ranges::count(csvText, '"') % 2 != 0;
    CsvParser parser(std::move(csvText), ",", '"', useBraceAsQualifier);
    CsvParser::Record headerCells;
    std::optional<CSVLineData> header;
    int32_t line = 0;
    int32_t goesOn = 0; // the first record that does so over further lines
    for (const CsvParser::Record* record; (record = parser.ParseLine()); ++line) {
        const auto isLong = [](std::string_view cell) { return cell.find('\n') != std::string_view::npos; };
        if (isQuoteLeft && goesOn == 0 && std::ranges::any_of(*record, isLong)) goesOn = line + 1;
        if (withHeaders && line == 0) {
            headerCells = *record;
            header.emplace(table, headerCells, line);
            if (const std::string_view fault = faultOfForm(headerCells); !fault.empty()) {
                onException({table, std::string(path), format("{0} 1,A", table),
                             replaceAll(headerCells[0], std::string_view("\0", 1), ""), // of UTF-16
                             std::string(fault)});
                return;
            }
            tellRowAsHeader(path, headerCells);
            continue;
        }
        // Spreadsheets write lines of mere commas for rows that were deleted. Some rows would take them for a
        // key of 0.
        if (FileSystemDataProvider::areEdited && std::ranges::all_of(*record, &std::string_view::empty))
            continue;
        CSVLineData lineData(table, *record, line);
        CSVLineReader reader(header ? &*header : nullptr, lineData);
        try {
            onRecord(*record, reader);
        } catch (const std::exception& e) {
            onException({table, std::string(path), reader.ResrcPosition(), std::string(reader.LastValue()),
                         e.what()});
            return;
        }
    }
    if (isQuoteLeft && goesOn != 0) { // the lines up to the next quote are lost
        const std::string place = format("{0} {1}", table, goesOn);
        onException({table, std::string(path), place, "\"", "A quote is never closed"});
    }
}

CSVRecords::Rows CSVRecords::readLines(std::string csvText, const OnTableException& onException,
                                       NewRow newRow) const {
    Rows rows;
    UnreadCells unread;
    const bool areTold = MisreadCells::areTold;
    if (areTold) MisreadCells::linesOfRows.clear();
    read(std::move(csvText), onException, [&](const CsvParser::Record& record, CSVLineReader& reader) {
        // A line without a key is mostly a note, of which nothing is told.
        MisreadCells::areTold = areTold && !reader.lineData.getAt(0).empty();
        auto row = newRow();
        beginRow(*row);
        try {
            if (!row->Set(reader)) return;
            rows.push_back(std::move(row));
            if (areTold) MisreadCells::linesOfRows.push_back(reader.Line() + 1);
            unread.lookAt(reader);
        } catch (const std::exception&) {
            if (!isNote(record, reader, newRow)) throw;
        }
    });
    MisreadCells::areTold = areTold;
    unread.tell(*this);
    return rows;
}

CSVRecords::Rows CSVRecords::readMultiLine(std::string csvText, const OnTableException& onException,
                                           NewRow newRow) const {
    Rows rows;
    UnreadCells unread;
    SortedLines sorted;
    if (MisreadCells::areTold) MisreadCells::linesOfRows.clear();
    std::unique_ptr<CSVTableData> current;
    int32_t begin = 0;
    const auto endRow = [&] {
        if (!current) return;
        rows.push_back(std::move(current));
        if (MisreadCells::areTold) MisreadCells::linesOfRows.push_back(begin);
    };
    read(std::move(csvText), onException, [&](const CsvParser::Record& record, CSVLineReader& reader) {
        if (record.empty() || record[0].starts_with('#')) return;
        if (record[0].empty() || record[0] == "0") {
            sorted.goOn();
            if (current) dynamic_cast<CSVTableDataMultiLine&>(*current).Add(reader);
        } else {
            sorted.beginRow();
            endRow();
            begin = reader.Line() + 1;
            current = newRow();
            beginRow(*current);
            if (!current->Set(reader)) current = nullptr;
        }
        if (current) unread.lookAt(reader);
    });
    endRow();
    unread.tell(*this);
    sorted.tell(path);
    return rows;
}

void readCells(CSVLineReader& reader, ISyncObject& row) {
    CSVLineReaderSync s(reader);
    row.sync(s);
}

} // namespace game::internal
