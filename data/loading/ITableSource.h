#pragma once

#include <cstdint>
#include <functional>
#include <typeinfo>

namespace game {

class CSVLineReader;
class ITableLineData;

// Lines that a table reads itself from: see ITableBase::Load.
class ITableSource {
public:
    virtual ~ITableSource() = default;

    // Gives the header and the line. False ends the reading.
    using OnLineCallback =
        std::function<bool(ITableLineData& header, ITableLineData& lineData, int32_t line)>;
    // Calls back for each line in order. Line 0 is the header itself.
    virtual void DoLoad(const OnLineCallback& onLineCallback) = 0;

    // Hands on each line after the header. One that throws is logged under the type's name and ends the
    // reading.
    void readLines(const std::type_info& type, const std::function<void(CSVLineReader& reader)>& onLine);
};

} // namespace game
