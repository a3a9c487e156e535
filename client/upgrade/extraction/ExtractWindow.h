#pragma once

#include <vector>

#include "client/ui/messages/PriceLabel.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "data/craft/ExtractType.h"
#include "messages/craft/ExtractItem.h"

namespace game {

class Extraction;
class PetSchema;
class VehicleSchema;

// Takes things apart for the materials in them, several of a kind at once. It shows beforehand what they will
// bring.
class ExtractWindow : public WidgetWindow,
                      public ItemSelectGrid::Handler<ItemSchema>,
                      public ItemSelectGrid::Handler<PetSchema>,
                      public ItemSelectGrid::Handler<VehicleSchema>,
                      public ItemSelectGrid::Handler<MaterialSchema> {
public:
    Ref<TabMenuGroupWidget> tabs; // a kind each
    Ref<ItemSelectGrid> selectGrid;
    Ref<SmartGrid> extractRewards; // what will come
    Ref<PriceLabel> price;
    Ref<Button> Btn_Extract, Btn_Reset, Btn_AutoSelect;
    Ref<SceneObject> resultWindow; // lies over the window
    Ref<SmartGrid> resultGrid;     // what has come
    int32_t MaxExtractCount = 50;  // several of a stack are one

    ExtractType selectedTab() const; // Item when there is none

    void OnExtractButton();
    void OnAutoSelect();
    void OnReset();

    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override;
    void RefreshItems(std::vector<std::shared_ptr<PetSchema>>& pets) override;
    void RefreshItems(std::vector<std::shared_ptr<VehicleSchema>>& vehicles) override;
    void RefreshItems(std::vector<std::shared_ptr<MaterialSchema>>& stacks) override;
    void onChanged() override { Invalidate(); }
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override;
    ButtonHandler::Checkers GetCheckers(const PetSchema& pet) override;
    ButtonHandler::Checkers GetCheckers(const VehicleSchema& vehicle) override;
    ButtonHandler::Checkers GetCheckers(const MaterialSchema& stack) override;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    struct TabData;

    void buildList();
    ButtonHandler::Checkers needPlace(uint64_t id) const;
    Extraction preview() const;
    void extract();
    void showResult(const NetMsg::ExtractItem::Result& reply);

    std::vector<std::shared_ptr<TabData>> tabDatas_; // made once
};

} // namespace game
