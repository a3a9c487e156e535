#pragma once

#include <cstdint>
#include <string>

namespace game {

class EnumTable;

// A kind of item by its number, or one of the points that count as items. Messages and stored data carry the
// number, tables and logs the name. The names come with the game's data, the same for client and servers.
enum class ItemType : int32_t {
    None = 0,
    Gold = -1,
    Crystal = -2,
    Topaz = -3,
    Warppoint = -4,
    SkyLight = -5,
    Mileage = -6,
};

// The names in force, for EnumUtil<ItemType>. A table stays valid when others take its place.
const EnumTable& enumTable(ItemType);

// Replaces the names of all items by those of a list, a line "name,number" for each. Other threads may look
// names up meanwhile. A list that cannot be read throws FormatException and changes nothing.
void loadItemTypes(std::string list);

} // namespace game
