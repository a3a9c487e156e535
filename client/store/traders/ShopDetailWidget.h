#pragma once

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/labels/PriceWidget.h"
#include "data/store/BuyItemResultType.h"

namespace game {

class ShopWindow;
class StoreData;

// One of the goods of somebody in the field, beside his list: what it is, and how many the player wants.
class ShopDetailWidget : public WidgetBase {
public:
    Ref<ItemIconWidget> itemIcon;
    Ref<Label> itemname;
    Ref<Label> itemdesc; // the same where a template wants it twice; may be absent
    Ref<OptionSlider> countSlider;
    Ref<PriceWidget> priceWidget; // of all of them
    Ref<Button> btnBuy, btnCancel;

    void Set(ShopWindow& shopWin, const StoreData& data); // Show comes after it
    const StoreData* data() const { return storeData_; }  // null before the first

    // Ok, or why he can buy none. `available` gets the most that he can buy at once.
    virtual BuyItemResultType buyableCount(const StoreData& data, int32_t& available) const;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    virtual void OnBuy() = 0;
    int32_t amount() const { return static_cast<int32_t>(countSlider->value()); }
    ShopWindow& shop() const { return *shopWin_; }

private:
    void showIcon() const;
    void onSliderChange(int64_t value) const;

    Ref<ShopWindow> shopWin_;
    const StoreData* storeData_ = nullptr;
};

} // namespace game
