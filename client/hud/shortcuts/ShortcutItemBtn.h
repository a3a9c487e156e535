#pragma once

#include <optional>

#include "client/ui/drag/DropSlot.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class ItemData;

// A quick slot with a thing to use: a tap uses it, a long press leaves its use to the hero or takes it back.
// While the player arranges his slots a tap puts there what he has picked, or empties it.
class ShortcutItemBtn : public WidgetBase {
public:
    // --- From the template ---
    Ref<Image> icon;      // grey when there is none left
    Ref<Image> smallicon; // what it is good for
    Ref<Label> num;
    Ref<Slider> cooltimeSlider; // how much of the wait is left
    Ref<SceneObject> autoIcon;
    Ref<SceneObject> minus, plus; // while slots are arranged
    Ref<SceneObject> longTouchEff;

    void Set(ShortcutSlotIdx slot);
    void onTab();
    void use() const; // what is in it, whatever a tap would do now
    void onHold();
    void OnDrop(int32_t dropData); // the type of an item

    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    void SetSub(ShortcutSlotIdx slot);
    void updateCooltime();
    void tellSwitched(bool autoUse);
    Routine playEffShortcut();

    Ref<DropSlot> dropSlot_; // itself
    ShortcutSlotIdx curSlotNum_ = ShortcutSlotIdx::None;
    const ItemData* itemData_ = nullptr;
    int32_t buffItemSlotType_ = 0;
    std::optional<bool> asked_; // what a long press has asked the server for
    Running coPlayEffShortcut_;
};

} // namespace game
