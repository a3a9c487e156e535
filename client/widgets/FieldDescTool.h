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

} // namespace FieldDescTool
} // namespace game
