#pragma once

#include <cstdint>

// The kinds of buffs that items give. A character has one of each kind at a time.
namespace game::BuffItemSlotType {

constexpr int32_t Cook_Atk = 1;
constexpr int32_t Cook_Def = 2;
constexpr int32_t Alchemy_Atk = 3;
constexpr int32_t Alchemy_Def = 4;
constexpr int32_t GuildBuff = 5;
constexpr int32_t Alchemy_Immune = 6;
constexpr int32_t HpPotion = 10;
constexpr int32_t MpPotion = 11;

} // namespace game::BuffItemSlotType
