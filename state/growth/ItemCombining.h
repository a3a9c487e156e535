#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"

namespace game {

class ItemCombineData;
class MaterialSchema;
class TeamInfo;

// Tries to make something of materials by a recipe: see ItemCombineData. Each try takes two of them, gold or
// another price, and with a boost one of the items that make it likelier.
struct ItemCombining {
    static constexpr int32_t materialsPerTry = 2;
    static constexpr int32_t mostTries = 50; // at once
    static constexpr int32_t mostTypes = 10; // of materials

    const ItemCombineData& recipe;
    const List<std::shared_ptr<MaterialSchema>>& materials; // an odd last one is left over
    bool useBoost = false;

    static int32_t triesOf(const List<std::shared_ptr<MaterialSchema>>& materials);
    int32_t tries() const { return triesOf(materials); }
    int64_t price() const;
    bool isPossible(const TeamInfo& team) const; // it has all that, and the recipe takes it
    List<std::shared_ptr<MaterialSchema>> spent() const;
    static int32_t boostItem();
};

} // namespace game
