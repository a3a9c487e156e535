#pragma once

#include "core/json/JsonSerialize.h"
#include "data/csv/CSVWriter.h"

namespace game {

template <class T>
void CSVWriter::ParseJson(const T& obj) {
    ParseJsonText(JsonSerialize::serializeToJson(obj, false, true, true));
}

} // namespace game
