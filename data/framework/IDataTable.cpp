/*
 * Moves the rows of a table in and out without knowing their type, through the virtual functions
 * that the typed table supplies. sync writes the rows or has readRows replace them, while Load
 * builds them from source lines and hands each to Add once it is complete.
 */
#include "data/framework/IDataTable.h"

#include "core/generic/Exception.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/loading/ITableSource.h"
#include "sync/ISynchronizer.h"

namespace game {

std::unique_ptr<IData<>> IDataTable::ReadData(ISynchronizer& s) const {
    takeMemory(s, 1);
    std::unique_ptr<IData<>> row = createRow();
    row->sync(s);
    return row;
}

void IDataTable::sync(ISynchronizer& s) {
    const std::vector<IData<>*> rows = allRows();
    bool exist = true;
    int32_t count = static_cast<int32_t>(rows.size());
    s.sync("exist", exist);
    if (exist) s.sync("count", count);
    if (!s.reading()) {
        for (IData<>* row : rows) row->sync(s);
    } else if (count < 0) {
        throw FormatException("Invalid Count");
    } else {
        // Without "exist" no count was read, and `count` still holds the old number of rows, hence
        // the 0.
        readRows(s, exist ? count : 0);
    }
}

void IDataTable::Load(ITableSource& source) {
    std::unique_ptr<IData<>> row; // the one that further lines may continue
    std::exception_ptr refused;   // why the last row was not added
    const auto endRow = [&] {
        try {
            // Moving leaves `row` null, so the last endRow cannot add it twice.
            if (row) Add(std::move(row));
        } catch (...) {
            refused = std::current_exception();
            throw;
        }
    };
    // The sample row is gone after this statement, but its type_info lives as long as the program.
    const std::type_info& rowType = typeid(*createRow());
    source.readLines(rowType, [&](CSVLineReader& reader) {
        if (!reader.lineData.getAt(0).empty()) {
            endRow();
            row = createRow();
            // With no current row, the continuation lines of a skipped line are skipped too.
            if (!setRow(*row, reader)) row = nullptr;
        } else if (row) {
            auto* const multiLine = dynamic_cast<CSVTableDataMultiLine*>(row.get());
            if (!multiLine) throw InvalidCastException("The row is a single line.");
            multiLine->Add(reader);
        }
    });
    // The reading ends at a failed line without passing the error on, so a refused row is thrown
    // again here and OnPostLoadData does not run.
    if (refused) std::rethrow_exception(refused);
    endRow();
    OnPostLoadData(true);
}

bool IDataTable::CheckTableError() const {
    bool correct = true;
    for (const IData<>* row : allRows()) correct &= row->checkError();
    return correct;
}

void IDataTable::takeMemory(ISynchronizer& s, int32_t rows) const {
    s.takeMemory(static_cast<std::size_t>(rows) * rowSize());
}

void IDataTable::throwWrongRow() {
    throw InvalidCastException("The row is none of this table's.");
}

} // namespace game
