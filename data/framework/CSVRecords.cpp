#include "data/framework/CSVRecords.h"

#include <optional>

#include "core/generic/Type.h"
#include "data/csv/CSVLineData.h"
#include "data/csv/CSVLineReaderSync.h"

namespace game::internal {

void CSVRecords::read(std::string csvText, const OnTableException& onException,
                      const OnRecord& onRecord) const {
    const std::string table = Type::named(rowType).name;
    CsvParser parser(std::move(csvText), ",", '"', useBraceAsQualifier);
    CsvParser::Record headerCells;
    std::optional<CSVLineData> header;
    int32_t line = 0;
    for (const CsvParser::Record* record; (record = parser.ParseLine()); ++line) {
        if (withHeaders && line == 0) {
            headerCells = *record;
            header.emplace(table, headerCells, line);
            continue;
        }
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
}

void readCells(CSVLineReader& reader, ISyncObject& row) {
    CSVLineReaderSync s(reader);
    row.sync(s);
}

} // namespace game::internal
