#pragma once

#include <functional>
#include <string>

#include "client/inventory/details/ItemAvailableClassesWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/store/pictures/StoreImagePresetLoader.h"
#include "client/ui/lists/IView.h"
#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/labels/PriceWidget.h"
#include "data/store/StoreTable.h"

namespace game {

// An entry of the store or of a shop, as a tile in a list: what it is, what it costs, how many are left. A
// tap on one that can be bought calls the window.
//
//     grid->SetData<StoreListItem>(entries, [this](const StoreData*, StoreListItem& cell) {
//         cell.callback = [this](const StoreData& entry) { choose(entry); };
//     });
//
// Two templates are ready: Ui/Widgets/StoreListItem shows things as icons, StorePackageItem a picture.
class StoreListItem : public WidgetBase, public IView<const StoreData*> {
public:
    // --- Its template; all may be absent ---
    Ref<Label> tmp_name, tmp_desc, tmp_amount;
    Ref<Label> tmp_extraDesc;      // for the window
    Ref<SceneObject> purchasedObj; // over an entry with a limit,
    Ref<Label> tmp_purchase;       // and what there is to say about that
    Ref<Label> tmp_resetRemain;    // until it can be bought again
    Ref<SceneObject> periodRemain; // with the next one
    Ref<Label> tmp_periodRemain;   // until its sale ends
    Ref<PriceWidget> price, price2;
    Ref<Image> img; // either of these
    Ref<ItemIconWidget> itemIcon;
    Ref<SceneObject> selected;
    Ref<SceneObject> iconPeriod; // it lasts for some time only
    Ref<SceneObject> craftAlreadyLearned, iconCraftRecipe;
    Ref<ItemAvailableClassesWidget> availableClass; // for what a recipe makes
    Ref<Image> tagImage;
    Color colorConsumtionCraftRecipe{1, 0.4f, 0.6f, 1}, colorDefault{0.4f, 0.4f, 0.4f, 1}; // of its name

    std::function<void(const StoreData& pressed)> callback;

    // The same entry again needs `force`.
    void Set(const StoreData& data, bool isselected, bool force);
    void Set(const StoreData* const& data, bool force) override { Set(*data, false, force); }
    const StoreData* data() const { return data_; } // null before the first
    static void showAsIcon(const StoreData& entry, ItemIconWidget& icon);

    void ClearStoreImagePreset();

    void DoInvalidate() override;
    void onCreate() override;
    void onMessage(std::string_view name, const std::any& argument) override; // "onSelectedMsg"
    COMPONENT

private:
    void showPicture();
    void showImage();
    void showPreset();
    void updateEffect();
    void showTexts();
    void showPrices();
    void showPeriod();
    void showRecipe();
    void showLimit();
    void refuse(const std::string& why);
    void allow(bool pressable);
    void OnClick();

    const StoreData* data_ = nullptr;
    StoreImagePresetLoader::Picture storeImageTemplate_;
    ResourcePath effectPath_;
    Ref<SceneObject> effect_;
    bool pressable_ = true;
};

} // namespace game
