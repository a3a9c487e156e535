#pragma once

#include <memory>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/inventory/filter/EquipChoice.h"

namespace game {

class ItemSchema;

// Dismantles equipment that the hero finds, as the player has chosen for auto battle.
class AutoDestoryManager : public ModuleBase<AutoDestoryManager> {
public:
    // Throws away finds by the filter's armour, weapons and accessories; their strengthen levels do not
    // matter. It begins by itself with the player's own filter when he sends his hero off to fight.
    void StartAutoDestroy(const ItemFilter& filter) { choices_ = EquipChoices(filter); }
    void StopAutoDestroy() { StartAutoDestroy({}); }

    // Whether the item goes: then it must not get into the bag. If the server refuses to take it, it gets
    // there later.
    bool checkAutoDestory(const std::shared_ptr<ItemSchema>& targetItem);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { StopAutoDestroy(); }
    void OnLogIn(TeamInfo& team) override;
    void OnLogOut() override;
    void onEnable() override;
    void onFrame() override;

private:
    EquipChoices choices_;
    std::vector<std::shared_ptr<ItemSchema>> reserveAutoDeleteItemList_; // the server is still to be asked
};

} // namespace game
