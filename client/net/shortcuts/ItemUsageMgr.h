#pragma once

#include <cstdint>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "data/items/ItemType.h"

namespace game {

// The cooldowns of things that characters have used. Each character has its own, which go on while another
// one is played. They end by the game's clock, in whole seconds.
class ItemUsageMgr : public ModuleBase<ItemUsageMgr> {
public:
    struct ItemUsageData {
        uint64_t teamId = 0;
        ItemType etype = ItemType::None;
        uint32_t endCoolTime = 0; // USec; the second in which it ends still counts
        float remaintime = 0;     // seconds, as of this frame
        float totaltime = 0;

        float getRate() const { return totaltime > 0 ? remaintime / totaltime : 0; } // from 1 to 0
        float getRemainTime() const { return remaintime; }
    };

    // --- Of the character that plays; without one nothing is found ---

    // False when there is one already: it stays as it is.
    bool insertCoolTime(ItemType eType, float cooltime); // seconds
    void removeCoolTime(ItemType eType);
    const ItemUsageData* getItemUsageData(ItemType eType) const; // or null; until the next change
    bool hasItemUsageData(ItemType eType) const { return getItemUsageData(eType); }

    Routine DoInit(TaskToken) override {
        itemCooltimes_.clear();
        co_return;
    }
    void DoRelease() override { itemCooltimes_.clear(); }
    void onFrame() override;

private:
    std::vector<ItemUsageData> itemCooltimes_; // of all characters: never more than a few
};

} // namespace game
