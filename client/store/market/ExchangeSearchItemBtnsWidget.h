#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/store/market/ItemNameSearch.h"
#include "client/ui/windows/Parts.h"
#include "core/text/LanguageType.h"
#include "data/items/ItemType.h"

namespace game {

// One item that can be searched for.
class ExchangeSearchItemBtn : public WidgetBase {
public:
    using Callback = std::function<void(const ItemData&)>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name;

    void Set(const ItemData& item, Callback chosen);
    void onCreate() override;
    COMPONENT

private:
    const ItemData* itemData_ = nullptr;
    Callback callback_;
};

// The player types a part of an item's name, and taps the one that he means.
class ExchangeSearchItemBtnsWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<TextInput> input;
    Ref<SmartGrid> grid;
    Ref<SceneObject> typeMore; // shown while the text is too short
    std::function<void(ItemType)> callback;

    void showPanel();
    bool typeEnough() const;

    void OnInputChanged();
    void RefreshList();
    void FilterName();

    void DoInvalidate() override;
    int32_t count() const override { return static_cast<int32_t>(filteredList_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onFrame() override;
    COMPONENT

private:
    // What the player sees in the field, with the syllable that an input method has not finished yet.
    const std::string& typed() const { return input->label->text; }

    // All that can be traded, by level, as they are called in that language.
    std::optional<ItemNameSearch> list_;
    LanguageType language_ = LanguageType::None;
    std::vector<const ItemData*> filteredList_;
    std::string filter_; // what they were found by
};

} // namespace game
