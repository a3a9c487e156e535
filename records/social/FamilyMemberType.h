#pragma once

#include <string_view>

#include "core/generic/Enum.h"

namespace game {

// What a character is in a family.
GAME_ENUM(FamilyMemberType, NONE, FATHER, MOTHER, CHILD)

namespace FamilyMemberTypeUtil {

constexpr bool IsParent(FamilyMemberType type) {
    return type == FamilyMemberType::FATHER || type == FamilyMemberType::MOTHER;
}

constexpr FamilyMemberType GetOppositionSpouseType(FamilyMemberType type) {
    return type == FamilyMemberType::MOTHER ? FamilyMemberType::FATHER : FamilyMemberType::MOTHER;
}

// What the one who made a request of that type becomes for the other: "PARENT" when it is no proposal.
constexpr std::string_view GetOppositionRequestType(FamilyMemberType type) {
    if (!IsParent(type)) return "PARENT";
    return type == FamilyMemberType::FATHER ? "MOTHER" : "FATHER";
}

} // namespace FamilyMemberTypeUtil

} // namespace game
