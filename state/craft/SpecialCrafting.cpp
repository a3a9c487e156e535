/*
 * Tests an item against the minimums of a recipe, and draws the item that it turns into. The old
 * item is only read; draw builds a new one from it and leaves spending to the caller.
 */
#include "state/craft/SpecialCrafting.h"

#include "core/random/MersenneTwister.h"
#include "data/craft/SpecialCraftTable.h"
#include "records/team/items/ItemSchema.h"

namespace game {

bool SpecialCrafting::isGoodEnough(const ItemSchema& item) const {
    // Reaching a minimum exactly is enough, but all three must be met.
    return item.strengthen >= recipe.reqMin_strengthen && item.tier >= recipe.reqMin_tier &&
           item.getOptionSlotCount() >= recipe.reqMin_slot;
}

std::shared_ptr<ItemSchema> SpecialCrafting::draw(MersenneTwister& random, const ItemSchema& item) const {
    if (!random.hits(recipe.successProb)) return nullptr;
    const auto result = recipe.GetResultValue(item);
    const auto made = std::make_shared<ItemSchema>();
    made->type = static_cast<int32_t>(recipe.resultItemType);
    made->flag = item.flag;
    made->periodEndTime = item.periodEndTime; // what was rented stays so
    made->strengthen = static_cast<uint8_t>(result.strengthen);
    made->tier = static_cast<uint8_t>(result.tier);
    made->optionSlotGrade = static_cast<uint8_t>(result.optionSlotGrade);
    // The slots are counted on the new item, so this comes after its fields are set. Options are
    // copied slot by slot, each to the same place.
    const int32_t kept = result.inheritOptions ? made->getOptionSlotCount() : 0;
    for (int32_t slot = 0; slot < kept; ++slot) made->setOption(slot, item.GetOption(slot));
    return made;
}

} // namespace game
