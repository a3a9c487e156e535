#pragma once

#include <cstdint>

// ItemData::shortcutType: 0 for items that go into no quick slot, else their group. Of the items of a group
// only one can be used automatically.
namespace game::ShortcutType {

constexpr int32_t NotAutoGroup = 1; // belongs to no group

} // namespace game::ShortcutType
