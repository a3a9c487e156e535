/*
 * Answers whether a character may craft a recipe from two sources: the recipe table, which opens
 * recipes to everybody unless they are hidden, and the character's own set of unlocked ids. The
 * set comes from stored rows or from a message, while the table is looked up again for each
 * question.
 */
#include "records/craft/CraftInfo.h"

#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "records/craft/CraftAvailableSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The recipe if everybody knows it, or null.
const CraftData* basicRecipe(ItemType craftId) {
    const CraftTable* const recipes = Data::GetTable<CraftTable>();
    const CraftData* const recipe = recipes ? recipes->Get(craftId) : nullptr;
    return recipe && !recipe->hide ? recipe : nullptr;
}

} // namespace

CraftInfo::CraftInfo(const std::vector<std::shared_ptr<CraftAvailableSchema>>& rows) {
    for (const auto& row : rows) availables.add(row->subId);
}

bool CraftInfo::IsBasisLearned(ItemType craftId) {
    return basicRecipe(craftId) != nullptr;
}

bool CraftInfo::IsAvailable(ItemType craftId) const {
    const CraftData* const recipe = basicRecipe(craftId);
    // The content lock counts only for recipes open to everybody: an unlocked id is available even
    // if its recipe is locked, hidden or absent from the table.
    return (recipe && !recipe->IsContentLocked()) || availables.contains(static_cast<int32_t>(craftId));
}

void CraftInfo::sync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(availables.size());
    s.sync("count", count);
    if (!s.reading()) {
        for (int32_t id : availables) s.sync("k", id);
        return;
    }
    // Reading replaces the old set, so a count of 0 leaves it empty.
    availables.clear();
    for (; count > 0; --count) {
        int32_t id = 0;
        s.sync("k", id);
        availables.add(id);
    }
}

} // namespace game
