#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "client/ui/messages/PriceLabel.h"
#include "core/assets/AssetPath.h"
#include "core/math/Vector3.h"
#include "engine/ui/Label.h"

namespace game {

class StoreData;

// What something costs: the picture of what is paid, and how much of it. Without any part it says all in
// words, "Scroll of oblivion x2". Ui/Widgets/PriceWidget is the usual one; its `alignment` says where in its
// room it stands.
class PriceWidget : public PriceLabel {
public:
    // --- From the template; all may be absent ---
    Ref<Image> icon;
    std::vector<Ref<Image>> iconAdditionals; // for prices in several items
    Ref<Label> tmp_num;
    bool setIconNativeSize = true; // pictures keep their own size

    // --- Prices, so many times ---
    void Set(const PriceInfo& price, int32_t amount) override { Set(&price, amount); }
    void Set(const PriceInfo* price, int32_t amount); // none: "Free"
    void Set(const StorePriceInfo& price, int32_t amount) override;
    // Of a store's entry, its second price for an index other than 0. The first one may be in real money:
    // that does not depend on the amount.
    void SetStorePrice(const StoreData& data, int32_t priceIdx, int32_t amount);
    void SetIAPPrice(const StoreData& data);

    // --- Anything that is paid ---
    void Set(RewardType priceType, int64_t price);
    void Set(ItemType ticketType, int32_t price, bool disableNumBelowOne); // 1 may go without saying
    void SetHas(ItemType ticketType, int32_t price); // "3/5": how many the character has of what it needs
    void SetIconByItemTypes(const List<ItemType>& itemTypes); // only the pictures, as far as there is room

    void SetIconLocalPosY(float y); // unless a layout places it

    // --- For other images ---
    static const TexturePath& priceIconPath(RewardType type); // none for what is no money
    static void DoSetIconByItemType(Image* icon, bool setIconNativeSize, ItemType ticketType);
    static void SetNativeSize(Image* icon, bool setIconNativeSize);

    // Prices of that currency have no decimals: "KRW".
    static bool cashUnUseDecimal(std::string_view currency);

    void bare() override {}
    void onCreate() override { SaveInitValue(); }
    COMPONENT

private:
    void begin();
    void SaveInitValue();
    bool placesIcon() const;
    void showIcon(const TexturePath& picture);
    void showNumber(int64_t number);
    void writeItems(const StorePriceInfo& price, int32_t amount);

    Vector3 iconPosInit_, iconScaleInit_; // as first seen
    bool isPosScaleInit_ = false;
};

} // namespace game
