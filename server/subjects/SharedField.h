#pragma once

#include <cstdint>
#include <memory>

#include "battle/params/GlobalFieldBattleParam.h"

namespace game {

class FieldData;

// The field that several servers share, of which the sample game has one.
namespace SharedField {

inline constexpr int32_t ownServer = 1;
inline constexpr uint64_t room = 1; // all meet there

const FieldData& data();
int32_t secondsLeft(); // until it closes, a day at most; 0 while it is closed
std::shared_ptr<GlobalFieldBattleParam> paramOf(int32_t players); // with so many of this server

} // namespace SharedField
} // namespace game
