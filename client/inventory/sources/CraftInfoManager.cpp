/*
 * Keeps an index from materials to the recipes that use them. It is built at log-in, with event
 * recipes in a map of their own, because those are filtered anew at each request. The list of all
 * recipes and the maps share the same entries, so when a reward teaches a recipe, one changed flag
 * shows in the index and in lists already handed out.
 */
#include "client/inventory/sources/CraftInfoManager.h"

#include <algorithm>
#include <limits>

#include "client/net/session/Session.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "state/rewards/RewardInfo.h"

namespace game {

static void tellLearned(ItemType recipe) {
    const ItemData* const item = Data::GetItemData(recipe);
    const auto& icon = ItemDescTool::getIcon(item);
    // Stays silent if the item is unknown, the main UI is not there or the text does not exist.
    if (item && IMainUI::instance && LocalStringMgr::hasString("toasts", "craft.learned"))
        IMainUI::instance->popUpMessage(
            icon.present() ? icon->first : TexturePath(),
            textOf("toasts", "craft.learned", {ItemDescTool::BuildName(recipe, true)}));
}

Routine CraftInfoManager::DoInit(TaskToken) {
    listen(Session::onApplyReward, [this](const RewardInfo& reward) {
        if (reward.craftRecipes.empty()) return;
        // Asks the team and not the reward, so the team must already hold the new recipes at this
        // point.
        onAvailableChanged();
        std::ranges::for_each(*reward.craftRecipes, tellLearned);
    });
    co_return;
}

void CraftInfoManager::OnLogIn(TeamInfo& team) {
    // buildInfo() only appends, so without this a second log-in would keep the entries of the one
    // before.
    craftables_.clear();
    craftableByMaterial_.clear();
    craftableByMaterial_Event_.clear();
    buildInfo(team);
}

static bool knows(const TeamInfo& team, ItemType recipe) {
    return team.craft.availables.contains(static_cast<int32_t>(recipe));
}

void CraftInfoManager::buildInfo(const TeamInfo& team) {
    for (const CraftData* const recipe : Data::LoadedTable<CraftTable>().GetAll()) {
        if (recipe->IsContentLocked()) continue;
        // A recipe that is not hidden is enabled from the start, whether the team knows it or not.
        const auto craftable =
            std::make_shared<CraftableData>(recipe->id, !recipe->hide || knows(team, recipe->id));
        craftables_.push_back(craftable);
        buildInfoSub(*recipe, craftable,
                     recipe->job == JobType::Event ? craftableByMaterial_Event_ : craftableByMaterial_);
    }
}

// Adds each material once, however often the recipe names it.
void CraftInfoManager::buildInfoSub(const CraftData& recipe, const std::shared_ptr<CraftableData>& craftable,
                                    ByMaterial& target) {
    for (const CraftMaterial& material : recipe.materials) {
        Craftables& made = target[material.type];
        // Recipes are added one after another, so this one can only be the last entry. With
        // materials A, B, A the second A finds it there and adds nothing.
        if (made.empty() || made.back() != craftable) made.push_back(craftable);
    }
}

void CraftInfoManager::onAvailableChanged() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Only switches on. A plain assignment would disable recipes that are open to all but not
    // among the known ones.
    for (const auto& each : craftables_) each->enable |= team && knows(*team, each->itemType);
}

CraftInfoManager::Craftables CraftInfoManager::GetCraftable(ItemType material) {
    if (!Instance) return {};
    Craftables made;
    const auto add = [&](const ByMaterial& from, const auto& isOpen) {
        const auto found = from.find(material);
        if (found != from.end()) std::ranges::copy_if(found->second, std::back_inserter(made), isOpen);
    };
    add(Instance->craftableByMaterial_, [](const auto&) { return true; });
    add(Instance->craftableByMaterial_Event_,
        [](const auto& each) { return SpecialInfoManager::isAbleSpecialCraft(each->itemType); });
    // Equal levels keep their order, so regular recipes stay before those of events. Items without
    // a row go to the end: levels 20, none, 5 become 5, 20, none.
    std::ranges::stable_sort(made, {}, [](const auto& each) {
        const ItemData* const row = Data::GetItemData(each->itemType);
        return row ? row->level : std::numeric_limits<int32_t>::max();
    });
    return made;
}

} // namespace game
