#pragma once

#include <memory>
#include <vector>

#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Parts.h"
#include "client/upgrade/batches/ItemBatchListItem.h"
#include "data/growth/ItemStrengthenResult.h"
#include "data/items/ItemType.h"

namespace game {

// Raises items to one strengthen level, step by step: each time those that are lowest, for as long as the
// player confirms it. What loses a level, is damaged or destroyed takes no further part.
class ItemMultiStrengthenResultWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    struct Elem {
        std::shared_ptr<ItemSchema> item;                        // the player's own
        ItemStrengthenResult result = ItemStrengthenResult::Max; // the last one; Max for none in this step
        bool playEff = false;                                    // its row has not shown that yet

        bool disabled() const;
        bool IsAvailable(int32_t strengthen) const; // it takes part in the step to that level
    };

    Ref<PriceLabel> priceGold; // of the next step, as the stones
    Ref<ItemIconWidget> priceStone;
    Ref<Label> stones, status; // status has the level of the next step in its text
    Ref<Label> risk;           // what a failure of that step can do
    Ref<SmartGrid> grid;       // ItemMultiStrengthenResultListItem
    Ref<Button> Btn_Confirm, Btn_Close;
    std::string notenough1 = "ff3366", notenough2 = "cc6600"; // of the stones, when there are too few

    static void ShowWnd(const std::vector<std::shared_ptr<ItemSchema>>& items, ItemType stone,
                        int32_t targetStrengthen);

    int32_t count() const override { return static_cast<int32_t>(elems_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void begin(const std::vector<std::shared_ptr<ItemSchema>>& items, ItemType stone,
               int32_t targetStrengthen);
    int32_t GetCurTargetStrengthen() const; // above all levels when nothing remains
    bool isOver() const { return GetCurTargetStrengthen() > targetStrengthen; }
    std::vector<std::shared_ptr<ItemSchema>> GetItems(int32_t strengthen) const;
    void leaveOutWhatIsGone();
    void tellIfOver();
    void offerStep();
    void warn(const std::vector<std::shared_ptr<ItemSchema>>& items, int32_t next);
    void OnConfirm();
    void SendRequest();

    std::vector<Elem> elems_;
    ItemType selectedStone = ItemType::None;
    int32_t targetStrengthen = 0;
    bool isCompleted = false; // the player knows
};

// One of these items, with its last result.
class ItemMultiStrengthenResultListItem : public ItemBatchListItem {
public:
    Ref<SceneObject> selected, disabled; // it takes part in the next step; in none any more
    Ref<SceneObject> destroyEff, damagedEff, downEff, failed;
    float hideIconDelay = 3; // seconds until a destroyed item vanishes

    void Set(ItemMultiStrengthenResultWindow::Elem& elem);
    COMPONENT

protected:
    void ClearEffect() override;

private:
    SceneObject* effectOf(ItemStrengthenResult result) const;

    std::shared_ptr<ItemSchema> shown_;
};

} // namespace game
