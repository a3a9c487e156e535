#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"

namespace game {

class ItemData;
class ItemSchema;

// Dismantles equipment that the hero finds, as the player has chosen for auto battle.
class AutoDestoryManager : public ModuleBase<AutoDestoryManager> {
public:
    using CheckList = std::vector<std::string>;

    // Each kind has its own list of grades ("C", or "Unidentified_C"), classes ("Knight") and counts of
    // option slots ("Option_3"). An item must have one of each; what any class may wear needs no class.
    void StartAutoDestroy(CheckList armor, CheckList weapon, CheckList accessory);
    void StopAutoDestroy() { StartAutoDestroy({}, {}, {}); }

    // Whether the item goes: then it must not get into the bag. If the server refuses to take it, it gets
    // there later.
    bool checkAutoDestory(const std::shared_ptr<ItemSchema>& targetItem);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { StopAutoDestroy(); }
    void OnLogOut() override;
    void onFrame() override;

private:
    const CheckList& listFor(const ItemData& data) const;

    CheckList armorCheckList_, weaponCheckList_, accessoryCheckList_;
    std::vector<std::shared_ptr<ItemSchema>> reserveAutoDeleteItemList_; // the server is still to be asked
};

} // namespace game
