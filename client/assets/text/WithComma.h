#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// Whole numbers as players read them, with "," between thousands.
namespace WithComma {

std::string Convert(int64_t val);
std::string ConvertWithPrefix(std::string_view prefix, int64_t val, std::string_view postfix = {});
std::string Rate(int64_t aval, int64_t bval, bool withSpace);  // "1,500 / 20,000"
std::string Range(int64_t aval, int64_t bval, bool withSpace); // "10 - 20"

} // namespace WithComma

// Whether a number has a fraction within its first seven digits. A float has no more of them.
bool showsFraction(float number);

} // namespace game
