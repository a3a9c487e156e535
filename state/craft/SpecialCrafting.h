#pragma once

#include <cstdint>
#include <memory>

namespace game {

class ItemSchema;
class MersenneTwister;
class SpecialCraftData;

// Remaking an item by a recipe. The item and the materials are spent, also when it fails.
class SpecialCrafting {
public:
    const SpecialCraftData& recipe;

    // Whether an item has the levels and slots that the recipe asks for. Its type is another question.
    bool isGoodEnough(const ItemSchema& item) const;

    // The server's part: what becomes of an item, none when it fails. It has no id yet.
    std::shared_ptr<ItemSchema> draw(MersenneTwister& random, const ItemSchema& item) const;
};

} // namespace game
