/*
 * Turns a kill count or a grade into a nickname and a name colour. The overloads that take a count
 * get the grade from gradeOf and hand it to those that take a grade, so both ways give the same
 * text.
 */
#include "client/texts/ChaoDescTool.h"

#include "client/ui/windows/Window.h"
#include "data/characters/ChaoTable.h"

namespace game {

static ChaoGrade gradeOf(int32_t killCount) {
    const auto* const table = Data::GetTable<ChaoTable>();
    // Without the table everyone counts as ChaoGrade::None, which has no nickname.
    return table ? table->GetCalcChaoStep(killCount) : ChaoGrade::None;
}

std::string ChaoDescTool::buildGradeName(std::string_view step) {
    return textOf("chao_name", step);
}
std::string ChaoDescTool::GetCalcChaoNickName(ChaoGrade step) {
    // The number of the grade becomes part of the key, so the values of Step_1 to Step_5 must
    // agree with the keys in the texts.
    const bool isGrade = step >= ChaoGrade::Step_1 && step <= ChaoGrade::Step_5;
    return isGrade ? buildGradeName(format("grade_{0}", static_cast<int32_t>(step))) : "";
}
std::string ChaoDescTool::GetCalcChaoNickName(int32_t killCount) {
    return GetCalcChaoNickName(gradeOf(killCount));
}

std::string ChaoDescTool::GetCalcChaoNameHexColor(ChaoGrade step, std::string_view defaultColor) {
    const auto* const table = Data::GetTable<ChaoTable>();
    const ChaoData* const row = table ? table->Get(static_cast<int32_t>(step)) : nullptr;
    // The default stands in for a missing table, a missing row and a row without a colour alike.
    return row && row->color.present() ? row->color.get() : std::string(defaultColor);
}
std::string ChaoDescTool::GetCalcChaoNameHexColor(int32_t killCount, std::string_view defaultColor) {
    return GetCalcChaoNameHexColor(gradeOf(killCount), defaultColor);
}

std::string ChaoDescTool::ConvertTextToColorText(const std::string& name, ChaoGrade step, bool tempClose,
                                                 std::string_view defaultColor) {
    // tempClose leaves the name without any tag, so defaultColor isn't applied either.
    if (tempClose) return name;
    return format("<color=#{0}>{1}</color>", GetCalcChaoNameHexColor(step, defaultColor), name);
}

} // namespace game
