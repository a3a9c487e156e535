#pragma once

#include <functional>
#include <vector>

#include "client/collections/crests/CrestSlotItem.h"
#include "client/ui/windows/Parts.h"
#include "records/collections/CollectionInfo.h"

namespace game {

class CrestBingoLines;
class ItemIconWidget;

// The crest board: the crests of its slots, and the buttons that draw them anew and lock some of them.
class CrestSlotsWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_AllComplete; // new crests for all slots that are not locked
    Ref<TabMenu> Tab_LockOn;     // while it is on, taps lock slots
    Ref<Button> Btn_LockRelease;
    Ref<Label> txt_LockAmount;
    Ref<ItemIconWidget> materialIcon;
    Ref<Label> tmp_price, tmp_amount;
    Ref<CrestBingoLines> lines;
    float reclickDelay = 1.5f; // seconds until new crests can be had again

    std::function<void()> onSlotClicked; // may be absent

    int32_t lockedCount() const;
    bool isLocked(int32_t slot) const { return lockedIdx_[static_cast<std::size_t>(slot)]; }
    void OnClicked(int32_t slot);
    void LockReleaseAll();
    void OnAllComplete();

    int32_t count() const override { return static_cast<int32_t>(slotList_.size()); }
    void Set(int32_t slot, SceneObject& cell, bool force) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override { clickable_ = true; }
    COMPONENT

private:
    using Flags = std::vector<bool>; // by slot

    void DoComplete();
    void showLocks();
    void showPrice();

    Flags lockedIdx_ = Flags(CollectionInfo::MaxCrestSlotIdx);
    Flags bingoSlotList_ = lockedIdx_;
    std::vector<const CrestBuffData*> slotList_; // null for an empty slot
    bool clickable_ = true;
    bool fxOn_ = false; // the crests are new
};

} // namespace game
