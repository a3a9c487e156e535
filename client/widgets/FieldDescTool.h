#pragma once

#include <string>
#include <string_view>

#include "client/assets/text/LocalStringMgr.h"

namespace game {

// What players read of fields.
namespace FieldDescTool {

inline std::string buildFieldName(std::string_view fieldId) {
    return LocalStringMgr::getString("fieldnames", fieldId);
}
// Of a gate that leads to a place of its own.
inline std::string buildFieldWarpPointName(std::string_view fieldWarpId) {
    return LocalStringMgr::getString("fieldwarppointnames", fieldWarpId);
}

} // namespace FieldDescTool
} // namespace game
