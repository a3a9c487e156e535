#pragma once

#include <string_view>
#include <vector>

#include "data/field/FieldData.h"
#include "data/framework/Data.h"

namespace game {

// A field to walk on, drawn with a text for each row of its grid: '0' is free. The cell in column x and row y
// covers the metre from (x, y) on, unless the field is turned about its middle. Its files are there while it
// lives.
class DrawnField {
public:
    explicit DrawnField(const std::vector<std::string_view>& rows, float rot = 0);
    ~DrawnField();

    FieldData data;

private:
    const Data::BinaryProvider binaryProvider_;
};

} // namespace game
