#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "messages/craft/CraftItem.h"
#include "state/growth/ItemCombining.h"

namespace game {

class ItemCombineData;

// Makes other things of materials, by one of several recipes. Two materials make one try, and each try may
// fail. A tap skips the effect before the work.
class ItemCombineWindow : public WidgetWindow, public ItemSelectWidget::Handler<MaterialSchema> {
public:
    class TabData : public ITabData {
    public:
        const ItemCombineData& data;

        explicit TabData(const ItemCombineData& data) : data(data) {}
        std::string getText() const override;
    };

    int32_t MatCountForTry = ItemCombining::materialsPerTry;
    int32_t MaxTryCount = ItemCombining::mostTries;
    int32_t MaxMaterialType = ItemCombining::mostTypes;
    float combineEffDuration = 3.1f; // seconds

    Ref<TabMenuGroupWidget> tabs; // a recipe each
    Ref<ItemSelectWidget> itemSelect;
    Ref<SmartGrid> selectedMaterialGrid;
    Ref<Label> probability, combineCount;
    Ref<Label> boostItemNum; // how many there are, and how many it takes
    Ref<PriceLabel> priceWidget;
    Ref<ItemIconWidget> targetIcon, boostItem;
    Ref<Button> btnConfirm, Btn_AutoSelect;

    Ref<SceneObject> itemCombineEff, itemCombineTouchBlock; // while it works
    // How it went: nothing, one thing, or what several tries have brought.
    Ref<SceneObject> failedRoot, resultRoot, multiResultObj;
    Ref<ItemIconWidget> result;
    Ref<Label> resultName;
    Ref<Layout> multiResultGrid;
    Ref<Button> Btn_CloseFailed, Btn_CloseResult, Btn_CloseMultiResult;

    const std::vector<std::shared_ptr<MaterialSchema>>& GetMaterials() const { return selectedMaterials_; }
    int32_t GetMaterialCount() const; // of all types
    int32_t GetMaterialCount(int32_t type) const;
    int32_t MaxMatCount() const { return MatCountForTry * MaxTryCount; }
    int32_t tries() const { return GetMaterialCount() / MatCountForTry; }

    int32_t filter(const MaterialSchema& material) override;
    void onSelected(const std::shared_ptr<MaterialSchema>& material) override;
    bool isSelectedOnlyOne(const MaterialSchema& material) override;

    void OnTabSelected(const TabData& tab);
    void OnBoostClicked();
    void OnAutoSelect();
    void OnConfirm();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void Clear();
    bool add(int32_t type, int32_t count); // false when there are too many types
    bool ReduceSelectedMat();              // whether there was too much
    void removeSelected(const std::shared_ptr<MaterialSchema>& material);
    void leaveOutWhatIsGone();
    void showSelected();
    void showBoost();
    void offerButton();
    Routine CoOnConfirm(NetMsg::CombineItem request);
    void showResult(const RewardInfo* reward, bool multi);
    void showFirst(const RewardInfo& reward);

    const ItemCombineData* selected_ = nullptr;                      // none before it opens
    std::vector<std::shared_ptr<MaterialSchema>> selectedMaterials_; // each type once
    bool useBoost_ = false;
    bool works_ = false;
};

} // namespace game
