#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/collections/sets/CollectionDetailWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "state/collections/CollectionStock.h"

namespace game {

class CollectionMaterial;

// Gives things for one place of a collection. The player chooses them from a list; of a stack he types how
// many, where the place takes several.
class CollectionImprintWidget : public WidgetBase,
                                public ItemSelectGrid::Handler<ItemSchema>,
                                public ItemSelectGrid::Handler<MaterialSchema>,
                                public ItemSelectGrid::Handler<PetSchema>,
                                public ItemSelectGrid::Handler<VehicleSchema> {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_count, tmp_price, tmp_name;
    Ref<Button> Btn_Confirm;
    Ref<ItemSelectGrid> itemSelectGrid;
    Ref<OptionSlider> imprintSlider; // how many of a stack, beside the keys
    Ref<SceneObject> fxImprint;
    Ref<NumPad> numPad; // may be absent: then he chooses from the list
    Ref<Label> tmp_amount;

    // Opens for a place that is not full. Nothing is chosen at first.
    void Set(const CollectionData& data, int32_t matIdx);
    int32_t GetImprintingCount() const; // what is chosen
    void OnConfirm();

    // Asks the server. What the character gives has gone before the action runs.
    static void DoImprint(Component* who, const CollectionData& data, int32_t matIdx,
                          const CollectionStock::Units& units,
                          CollectionDetailWidget::OnCompleted onCompleted);

    // --- For the list ---
    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override;
    void RefreshItems(std::vector<std::shared_ptr<MaterialSchema>>& items) override;
    void RefreshItems(std::vector<std::shared_ptr<PetSchema>>& items) override;
    void RefreshItems(std::vector<std::shared_ptr<VehicleSchema>>& items) override;
    using ItemSelectGrid::Handler<ItemSchema>::GetCheckers;
    using ItemSelectGrid::Handler<VehicleSchema>::GetCheckers;
    ButtonHandler::Checkers GetCheckers(const MaterialSchema& stack) override;
    ButtonHandler::Checkers GetCheckers(const PetSchema& pet) override;
    bool CheckToAdd(const ItemSchema&) override { return missing() > GetImprintingCount(); }
    bool CheckToAdd(const MaterialSchema&) override { return missing() > GetImprintingCount(); }
    bool CheckToAdd(const PetSchema&) override { return missing() > GetImprintingCount(); }
    bool CheckToAdd(const VehicleSchema&) override { return missing() > GetImprintingCount(); }
    using ItemSelectGrid::Handler<ItemSchema>::CountToAdd;
    using ItemSelectGrid::Handler<PetSchema>::CountToAdd;
    using ItemSelectGrid::Handler<VehicleSchema>::CountToAdd;
    int32_t CountToAdd(const MaterialSchema& stack, int32_t left) override;
    void onChanged() override { Invalidate(); }

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const CollectionMaterial& mat() const;
    int32_t missing() const;       // so many the place still takes
    bool RequiresMultiple() const; // the place takes several
    bool IsUsingNumPad() const;
    void UpdateValue(int32_t chosen); // wherever it is shown how many
    void OnValChanged(int64_t val);   // exactly so many of the stack
    Routine imprinting();

    const CollectionData* data_ = nullptr;
    int32_t matIdx_ = 0;
};

} // namespace game
