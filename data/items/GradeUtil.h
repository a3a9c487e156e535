#pragma once

#include <array>
#include <utility>

#include "core/containers/ContainerExtention.h"
#include "data/items/GradeType.h"

// Lists that hold one value for each grade.
namespace game::GradeUtil {

// The grades of pets and vehicles.
inline constexpr std::array SupportedPVGrades = {GradeType::C,  GradeType::B, GradeType::A, GradeType::S,
                                                 GradeType::RS, GradeType::U, GradeType::UR};
inline constexpr int32_t SupportedPVGradeCount = SupportedPVGrades.size();

inline constexpr std::array SupportedItemGrades = {GradeType::C, GradeType::B,  GradeType::A,
                                                   GradeType::S, GradeType::RS, GradeType::U};
inline constexpr int32_t SupportedItemGradeCount = SupportedItemGrades.size();

// The value of a grade in a list that begins with that of grade C. A grade outside the list takes the value
// at that end.
template <class L>
decltype(auto) GetValue(L&& values, GradeType grade) {
    return ContainerExtention::GetClamp(std::forward<L>(values), static_cast<int32_t>(grade) - 1);
}

} // namespace game::GradeUtil
