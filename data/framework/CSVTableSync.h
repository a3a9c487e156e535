#pragma once

#include <vector>

#include "data/framework/CSVRecords.h"

namespace game {

// Reads a CSV text of one line for each row. The row takes its cells through its `sync`, in the order of its
// fields whatever the header says, and `isValid` tells whether it is kept. A row that cannot be read is
// reported and ends the reading, and the rows before it stay. Notes in a line without a key are no row.
template <class T>
class CSVTableSync {
public:
    CSVTableSync(std::string csvText, const OnTableException& onException)
        : CSVTableSync(std::move(csvText), true, onException) {}
    CSVTableSync(std::string csvText, bool withHeaders, const OnTableException& onException) {
        internal::CSVRecords{typeid(T), {}, withHeaders}.read(
            std::move(csvText), onException, [&](const CsvParser::Record&, CSVLineReader& reader) {
                auto row = std::make_unique<T>();
                internal::beginRow(*row);
                try {
                    internal::readCells(reader, *row);
                } catch (const std::exception&) {
                    if (!reader.lineData.getAt(0).empty() || row->isValid()) throw;
                }
                if (row->isValid()) Datas.push_back(std::move(row));
            });
    }

    std::vector<std::unique_ptr<T>> Datas;
    const T& Get(int32_t line) const { return *Datas.at(line); }
};

} // namespace game
