#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "data/items/ItemType.h"

namespace game {

class CraftData;

// What can be crafted from a material.
class CraftInfoManager : public ModuleBase<CraftInfoManager> {
public:
    struct CraftableData {
        ItemType itemType = ItemType::None; // that the recipe makes
        bool enable = false;                // the character knows the recipe. It may learn it later.
    };
    using Craftables = std::vector<std::shared_ptr<const CraftableData>>;

    // By the level of what is made, and recipes of events only while they are open.
    static Craftables GetCraftable(ItemType material);
    void onAvailableChanged(); // the character has learned recipes

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo& team) override;

private:
    using ByMaterial = std::unordered_map<ItemType, Craftables>;

    void buildInfo(const TeamInfo& team);
    static void buildInfoSub(const CraftData& recipe, const std::shared_ptr<CraftableData>& craftable,
                             ByMaterial& target);

    std::vector<std::shared_ptr<CraftableData>> craftables_;
    ByMaterial craftableByMaterial_, craftableByMaterial_Event_;
};

} // namespace game
