/*
 * Wraps each data line of a source, together with the header, in a CSVLineReader for the table to
 * read its row from.
 */
#include "data/loading/ITableSource.h"

#include "core/generic/Type.h"
#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/framework/LogFailure.h"

namespace game {

void ITableSource::readLines(const std::type_info& type,
                             const std::function<void(CSVLineReader& reader)>& onLine) {
    DoLoad([&](ITableLineData& header, ITableLineData& lineData, int32_t line) {
        if (line == 0) return true;
        CSVLineReader reader(&header, lineData);
        // Caught per line so that the log can name the last value read and its position; lines
        // handed on earlier keep their effect.
        try {
            onLine(reader);
            return true;
        } catch (const std::exception& e) {
            logFailure(format("{0} errorValue:{1} at {2})", Type::named(type).name, reader.LastValue(),
                              lineData.lastPosition()),
                       e);
            return false;
        }
    });
}

} // namespace game
