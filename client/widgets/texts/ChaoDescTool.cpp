/*
 * Wraps a name in a rich-text color tag, with the color that ChaoTable gives for its grade. If the
 * table, the row or its color is missing, the caller's default takes its place.
 */
#include "client/widgets/texts/ChaoDescTool.h"

#include "core/text/Format.h"
#include "data/characters/ChaoTable.h"
#include "data/framework/Data.h"

namespace game {

std::string ChaoDescTool::GetCalcChaoNameHexColor(ChaoGrade step, std::string_view defaultColor) {
    const auto* const table = Data::GetTable<ChaoTable>();
    const ChaoData* const row = table ? table->Get(static_cast<int32_t>(step)) : nullptr;
    return row && row->color.present() ? row->color.get() : std::string(defaultColor);
}

std::string ChaoDescTool::ConvertTextToColorText(const std::string& name, ChaoGrade step, bool tempClose,
                                                 std::string_view defaultColor) {
    if (tempClose) return name;
    // The # is added here, so the table and the default must hold the bare digits.
    return format("<color=#{0}>{1}</color>", GetCalcChaoNameHexColor(step, defaultColor), name);
}

} // namespace game
