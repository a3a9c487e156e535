#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"
#include "data/csv/CSVTableData.h"

namespace game {

// Something that a server has logged about a player.
class CSLogData : public CSVTableData {
public:
    std::string servertype; // a line without one is no record
    int32_t serveridx = 0;
    Text type, subtype;
    uint64_t usernid = 0; // the account
    uint64_t charnid = 0; // the character, by number and by text
    Text charsid;
    Text subnid, subsid; // what else the event is about
    int64_t tick = 0;
    Text values; // as JSON
    Text logtime;

    bool cells(CSVCells& c) override;
};

// Reads what servers export of their logs: a line for each event, below a header. In the file's order, up to
// the first line that cannot be read; that one is logged. Throws for a file that cannot be read.
namespace CSLogAnalyzer {

std::vector<std::unique_ptr<CSLogData>> Parse(const std::filesystem::path& path);
// One after the other. To keep all of a large export takes several times as long.
void read(const std::filesystem::path& path, const std::function<void(CSLogData& event)>& onEvent);

} // namespace CSLogAnalyzer

} // namespace game
