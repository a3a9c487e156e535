#pragma once

#include <memory>
#include <vector>

#include "data/framework/IData.h"
#include "data/framework/ITableBase.h"

namespace game {

class CSVLineReader;

// A table of rows by key, whatever its rows are: what loaders, patches and tools work on.
class IDataTable : public ITableBase {
public:
    // In the table's order.
    std::vector<IData<>*> GetAll() const { return allRows(); }

    // The row whose key is that of `d2`, or null.
    virtual IData<>* FindSameId(const IData<>& d2) const = 0;

    // Whether the row has a key, as Add demands.
    virtual bool HasKey(const IData<>& row) const = 0;

    // A new row that reads itself. It is not added.
    std::unique_ptr<IData<>> ReadData(ISynchronizer& s) const;

    // Throws for a row of another table, for one without a key and for a key that is there already.
    virtual void Add(std::unique_ptr<IData<>> data) = 0;

    // The rows one after the other, as they are in the binary pack. Reading replaces all rows.
    void sync(ISynchronizer& s) override;

    // A line whose first cell is empty belongs to the row before it. A line that fails is logged and ends the
    // reading; the rows before it stay.
    void Load(ITableSource& source) override;

    // Asks every row, also after one that failed.
    bool CheckTableError() const override;

protected:
    [[noreturn]] static void throwWrongRow();
    // For so many rows that are about to be made: see ISynchronizer.
    void takeMemory(ISynchronizer& s, int32_t rows) const;

private:
    virtual std::vector<IData<>*> allRows() const = 0;
    virtual std::unique_ptr<IData<>> createRow() const = 0;
    virtual std::size_t rowSize() const = 0; // in memory
    // Fills a new row from a line. False when the line is no row.
    virtual bool setRow(IData<>& row, CSVLineReader& reader) const = 0;
    virtual void readRows(ISynchronizer& s, int32_t count) = 0;
};

} // namespace game
