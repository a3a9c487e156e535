#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/items/ItemSlotType.h"

namespace game {

class MonsterInfo;

// A place on a character, with what he wears there. A tap hands it to its owner.
class ItemSlotWidget : public WidgetBase {
public:
    using Callback = std::function<void(ItemSlotWidget& slot)>;

    ItemSlotType slotType = ItemSlotType::None;
    Ref<ItemIconWidget> icon;          // hidden while nothing is worn
    Ref<Image> sign;                   // shows what belongs there
    Ref<SceneObject> locked;           // the character's class has no use for it
    Ref<SceneObject> appearanceCopied; // another costume is shown in place of this one

    // Other players may keep to themselves what their things are like: `allowCheckStat`. A wedding ring is
    // no item of the character, only a type or 0.
    void SetMonster(const MonsterInfo& monster, int32_t weddingRing, bool allowCheckStat, Callback onTapped);
    void SetInteractable(bool on);
    const std::shared_ptr<ItemSchema>& item() const { return item_; } // null for none
    void OnClick();

    // Whether he shows another costume in place of this one.
    static bool IsHaveAppearance(const ItemSchema* item, const MonsterInfo& monster);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<ItemSchema> item_;
    int32_t weddingRing_ = 0;
    bool isHaveAppearanceItem_ = false;
    bool allowCheckStat_ = true;
    Callback callback_;
};

// All places of one kind: of equipment, of costumes.
class SlotPanelWidget : public WidgetBase {
public:
    std::vector<Ref<ItemSlotWidget>> slots;

    void Set(const MonsterInfo& monster, int32_t weddingRing, bool allowCheckStat,
             const ItemSlotWidget::Callback& onTapped);
    ItemSlotWidget* slotOf(ItemSlotType slotType) const; // or none

    void DoInvalidate() override;
    COMPONENT
};

class EquipPanelWidget : public SlotPanelWidget {
public:
    Ref<Button> autoEquip; // may be absent: other players' things

    void OnAutoEquip(); // puts on the best that the player's character has

    void onCreate() override;
    COMPONENT
};

// What a character wears for its effect, or what he only shows.
class CostumePanelWidget : public SlotPanelWidget {
public:
    COMPONENT
};

class RuneSlotWidget : public ItemSlotWidget {
public:
    void setLocked(bool isLocked); // where it can be
    COMPONENT
};

// The runes of a character.
class RunePanelWidget : public SlotPanelWidget {
public:
    COMPONENT
};

} // namespace game
