/*
 * Builds the lookups by group and by job from the loaded recipes, so that later queries need no
 * search.
 */
#include "data/craft/CraftTable.h"

#include <algorithm>

namespace game {

void CraftTable::OnPostLoadData(bool) {
    // Without clearing, a second load would add every recipe again and keep pointers from the load
    // before.
    list_.clear();
    listByGroup_.clear();
    categoriesByJob_.clear();
    for (const CraftData* recipe : GetAll()) {
        // Skipped before the categories are gathered, so a job whose recipes are all disabled gets
        // no entry.
        if (recipe->disabled) continue;
        list_.push_back(recipe);
        for (const int32_t group : recipe->craftGroup) listByGroup_[group].push_back(recipe);
        std::vector<std::string>& categories = categoriesByJob_[recipe->job];
        if (std::ranges::find(categories, recipe->category.get()) == categories.end()) {
            categories.push_back(recipe->category);
        }
    }
}

} // namespace game
