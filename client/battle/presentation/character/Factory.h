#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/battle/presentation/character/SkinnedMeshHolder.h"
#include "engine/loop/Task.h"

namespace game {

class Character;
class ChrData;
class ItemSchema;

// Turns the data of races and items into bodies that wear something.
namespace Factory {

using Items = std::vector<std::shared_ptr<ItemSchema>>;

// Sorts items by their slots. One that is missing counts as slot 0, with an error in the log.
bool compareItemSlot(const ItemSchema* l, const ItemSchema* r);

struct Outfit {
    std::vector<EquipInfo> parts;         // each kind once, in its order
    std::optional<WeaponData> weaponData; // of the last item that brings a weapon
};
// What somebody of that race looks like who wears these: the first item that has a kind of part counts, and
// where none has it the race's own.
Outfit BuildEquipInfos(const ChrData& chrData, const Items& items);

// Gives a character his body, if he has none yet, and dresses him, as soon as all bundles are there. Until
// then the effect stands in for him that the server status names.
Routine Dress(Ref<Character> chr, Items items);

} // namespace Factory
} // namespace game
