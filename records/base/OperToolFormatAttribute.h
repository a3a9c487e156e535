#pragma once

#include <string>

#include "records/base/DbValue.h"

namespace game {

// How an operator tool shows the values of a column.
class OperToolFormatAttribute {
public:
    virtual ~OperToolFormatAttribute() = default;
    virtual std::string Build(const DbValue& value) const = 0;
};

// Times in USec, as this device's date: "2024-03-15". Throws InvalidCastException for all but uint32.
class UTimeAttribute : public OperToolFormatAttribute {
public:
    std::string Build(const DbValue& value) const override;
};

} // namespace game
