/*
 * Looks up what players read of fields: names and descriptions share the field's id as their key,
 * while warp points have their own ids.
 */
#include "client/widgets/texts/FieldDescTool.h"

#include "client/ui/windows/Window.h"

namespace game {

std::string FieldDescTool::buildFieldName(std::string_view fieldId) {
    return textOf("fieldnames", fieldId);
}
std::string FieldDescTool::buildFieldWarpPointName(std::string_view fieldWarpId) {
    return textOf("fieldwarppointnames", fieldWarpId);
}
std::string FieldDescTool::buildFieldDesc(std::string_view fieldId) {
    return textOf("fielddescs", fieldId);
}

} // namespace game
