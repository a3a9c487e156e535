#pragma once

#include "engine/look/Block.h"
#include "engine/look/Parts.h"

namespace game {

// Where a window's facts, texts, pictures, marks, fields and groups belong.
namespace FactsPlan {

inline constexpr std::initializer_list<Role> roles{Role::Picture, Role::Mark,  Role::Fact,
                                                   Role::Text,    Role::Field, Role::Group};
// The parts one below the other, the first facts beside the pictures.
Block column(const Parts& parts, float width);

// Whether there is nothing but a few facts, which have room in a line; how wide that is at least.
bool isLine(const Parts& parts, float width);
float lineWidth(const Parts& parts);
Block line(const Parts& parts, float width);

} // namespace FactsPlan

} // namespace game
