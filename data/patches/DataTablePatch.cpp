/*
 * Turns table rows into patch bytes and merges such bytes into a live table. The constructor
 * writes a row count and then each row. Apply reads that layout twice, first into spare rows to
 * find errors, then into the rows that the table keeps.
 */
#include "data/patches/DataTablePatch.h"

#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "data/framework/IDataTable.h"
#include "sync/SynchronizerMem.h"

namespace game {

namespace {

std::vector<uint8_t> write(const std::vector<IData<>*>& rows) {
    SynchronizerMem s(1 << 20);
    int32_t count = static_cast<int32_t>(rows.size());
    s.sync("cnt", count);
    for (IData<>* row : rows) row->sync(s);
    return s.getBuffer();
}

} // namespace

DataTablePatch::DataTablePatch(const std::type_info& tableType, const std::vector<IData<>*>& rows)
    : ITablePatch(Type::named(tableType).name, write(rows)) {}

void DataTablePatch::Apply(ITableBase& table) const {
    auto& dataTable = dynamic_cast<IDataTable&>(table);
    SynchronizerMem check(Buf);
    int32_t count = 0;
    check.sync("cnt", count);
    std::vector<std::unique_ptr<IData<>>> rows;
    for (; count > 0; --count) {
        rows.push_back(dataTable.ReadData(check));
        if (!dataTable.HasKey(*rows.back())) throw FormatException("A row of the patch has no key");
    }

    SynchronizerMem s(Buf);
    s.clearsAbsent = true;
    // Moves s past the count, to the first row.
    s.sync("cnt", count);
    for (auto& row : rows) {
        IData<>* target = dataTable.FindSameId(*row);
        if (!target) {
            // A new row is the spare one of the first pass. Its pointer is taken before the move,
            // since row is null afterwards.
            target = row.get();
            dataTable.Add(std::move(row));
        }
        target->sync(s);
    }
}

} // namespace game
