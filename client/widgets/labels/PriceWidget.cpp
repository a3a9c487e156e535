/*
 * Turns a price into pictures and a number, or into words if the widget has neither icon nor
 * number label. The overloads of Set share the same path: begin hides the additional icons of the
 * previous price, a picture is chosen by reward type or by item, and showNumber writes how much.
 * Pictures of items are looked up through ImgTable, which is told which one could be loaded. The
 * icon's first place and scale are kept, because a price in items moves the icon and a later one
 * in points has to put it back.
 */
#include "client/widgets/labels/PriceWidget.h"

#include <algorithm>
#include <array>

#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/WithComma.h"
#include "client/net/stores/IMarket.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "client/widgets/labels/PriceSettingData.h"
#include "data/items/ItemTable.h"
#include "data/presentation/ImgTable.h"
#include "data/store/StoreData.h"
#include "data/store/StoreTable_Market.h"

namespace game {

AUTHORED(PriceWidget, PriceLabel, optional(icon), iconAdditionals, optional(tmp_num), setIconNativeSize)

using EngineHelper::setActive;

// --- Pictures ---

const TexturePath& PriceWidget::priceIconPath(RewardType type) {
    static const std::pair<RewardType, TexturePath> paths[] = {
        {RewardType::Gold, TexturePath("Icon/Point_sprite/coin_nobg.png")},
        {RewardType::Crystal, TexturePath("Icon/Point_sprite/crystal_nobg.png")},
        {RewardType::Mileage, TexturePath("Icon/Point_sprite/mileage_nobg.png")},
        {RewardType::Topaz, TexturePath("Icon/Point_sprite/topaz_nobg.png")},
        {RewardType::WarpPoint, TexturePath("Icon/Point_sprite/warppoint_nobg.png")},
        {RewardType::ArenaPoint, TexturePath("Icon/Point_sprite/arena_nobg.png")},
        {RewardType::SkyLight, TexturePath("Icon/Point_sprite/skylight_nobg.png")},
        {RewardType::Cash, TexturePath("Shop/currency_etc.png")}};
    static const TexturePath none;
    // A type that is not listed gives the empty path. Both results are static, so the reference
    // stays valid.
    const auto* const found = std::ranges::find(paths, type, &std::pair<RewardType, TexturePath>::first);
    return found == std::end(paths) ? none : found->second;
}

void PriceWidget::SetNativeSize(Image* icon, bool setIconNativeSize) {
    if (icon && setIconNativeSize) icon->setNativeSize();
}

// Some items have a picture of their own as a price: that of their row, which may come later, or one at
// places that are only tried once.
static bool findPriceImg(const ImgTable& images, ItemType type, TexturePath& picture) {
    const auto [known, cached] = images.findPriceImg(type);
    if (known && cached) {
        picture = cached->img;
        return true;
    }
    const ImgData* const row = images.Get("price_" + toText(type));
    const CachedPriceImgData places = cached ? *cached : CachedPriceImgData();
    // The row's picture goes first, then the two places from the cache. The first that loads is
    // reported to the table, so that later calls can take it from there.
    for (const TexturePath& each : {row ? row->img : TexturePath(), places.img, places.imgLower}) {
        if (!AssetLoader::LoadSprite(each, true)) continue;
        picture = each;
        images.loadSuccessPriceImg(type, each);
        return true;
    }
    return false;
}

void PriceWidget::DoSetIconByItemType(Image* icon, bool setIconNativeSize, ItemType ticketType) {
    if (!icon) return;
    TexturePath picture;
    // Tries the item's own price picture, then its usual icon. If both fail an empty path is set,
    // so the icon isn't simply left as it was.
    if (findPriceImg(Data::LoadedTable<ImgTable>(), ticketType, picture)) {
        GUIHelper::setSprite(icon, picture);
    } else if (!IconManager::setIcon(icon, Data::GetItemData(ticketType), true)) {
        GUIHelper::setSprite(icon, TexturePath());
    }
    SetNativeSize(icon, setIconNativeSize);
}

void PriceWidget::showIcon(const TexturePath& picture) {
    if (!setActive(icon, true)) return;
    GUIHelper::setSprite(icon, picture);
    SetNativeSize(icon, setIconNativeSize);
}

void PriceWidget::SetIconByItemTypes(const List<ItemType>& itemTypes) {
    begin();
    // The first item is read only behind this condition, which has to fail for an empty list.
    if (setActive(icon, !itemTypes.empty())) DoSetIconByItemType(icon, setIconNativeSize, itemTypes[0]);
    // The main icon has item 0, so additional icon i gets item i + 1. With two additional icons
    // and four items, the last item is not shown.
    for (std::size_t i = 0; i < iconAdditionals.size() && i + 1 < itemTypes.size(); ++i) {
        if (setActive(iconAdditionals[i], true))
            DoSetIconByItemType(iconAdditionals[i], setIconNativeSize, itemTypes[i + 1]);
    }
}

// --- Where the picture is ---

bool PriceWidget::placesIcon() const {
    // Under a parent with a Layout, the position belongs to that layout and is not set by hand.
    return icon && !(icon->object()->parent() && icon->object()->parent()->get<Layout>());
}
void PriceWidget::SaveInitValue() {
    // Saved only once: a later call could find the height that a price in items has set and take
    // it for the original one.
    if (isPosScaleInit_ || !icon) return;
    iconPosInit_ = icon->object()->localPosition();
    iconScaleInit_ = icon->object()->localScale();
    isPosScaleInit_ = true;
}
void PriceWidget::SetIconLocalPosY(float y) {
    if (!placesIcon()) return;
    Vector3 place = icon->object()->localPosition();
    place.y = y;
    icon->object()->setLocalPosition(place);
}

// --- Prices ---

void PriceWidget::begin() {
    for (const Ref<Image>& each : iconAdditionals) setActive(each, false);
}

void PriceWidget::showNumber(int64_t number) {
    if (setActive(tmp_num, true)) GUIHelper::setLong(tmp_num, number, true);
}

void PriceWidget::Set(const PriceInfo* price, int32_t amount) {
    begin();
    if (price) return Set(price->type, price->point * amount);
    if (!icon) return;
    setActive(icon, false);
    GUIHelper::setText(tmp_num, textOf("points", "freecharge"));
}

void PriceWidget::Set(RewardType priceType, int64_t price) {
    begin();
    // With no part to fill, the base class writes the price in words.
    if (!icon && !tmp_num) return show(priceType, price);
    showIcon(priceIconPath(priceType));
    showNumber(price);
}

void PriceWidget::Set(const StorePriceInfo& price, int32_t amount) {
    SaveInitValue();
    const bool isInItems = price.paymentType == RewardType::Material && !price.materialItemTypes.empty();
    // Has to come before the branch for pictures, which would have nothing to show in a widget
    // without parts.
    if (!icon && !tmp_num && isInItems) return writeItems(price, amount);
    if (isInItems) {
        SetIconByItemTypes(price.materialItemTypes);
        SetIconLocalPosY(0);
        return showNumber(int64_t{price.price} * amount);
    }
    // Undoes the height that an earlier price in items may have set.
    if (placesIcon()) {
        SetIconLocalPosY(iconPosInit_.y);
        icon->object()->setLocalScale(iconScaleInit_);
    }
    Set(price.paymentType, int64_t{price.price} * amount);
}

void PriceWidget::writeItems(const StorePriceInfo& price, int32_t amount) {
    std::string text;
    for (const StorePriceMaterialElem& each : price.GetPaymentMaterials()) {
        const std::string count = WithComma::Convert(int64_t{each.reqNum} * amount);
        // The separator goes before each entry but the first.
        text += text.empty() ? "" : ", ";
        text += textOf("itemnametext", "count", {ItemDescTool::BuildName(each.itemType), count});
    }
    write(std::move(text));
}

void PriceWidget::Set(ItemType ticketType, int32_t price, bool disableNumBelowOne) {
    begin();
    if (setActive(icon, true)) DoSetIconByItemType(icon, setIconNativeSize, ticketType);
    // With the flag set, a price of 1 hides the label and 2 shows it again through showNumber.
    if (disableNumBelowOne && price <= 1) {
        setActive(tmp_num, false);
    } else {
        showNumber(price);
    }
}

void PriceWidget::SetHas(ItemType ticketType, int32_t price) {
    begin();
    if (setActive(icon, true)) DoSetIconByItemType(icon, setIconNativeSize, ticketType);
    if (!setActive(tmp_num, true)) return;
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team nothing is owned, so a price above 0 counts as not met.
    const int32_t owned = team ? team->inventory.countMaterial(static_cast<int32_t>(ticketType)) : 0;
    // Owning 3 of 5 gives "3/5" with the 3 in red; 5 of 5 has no colour tag.
    tmp_num->setText(format(owned >= price ? "{0}/{1}" : "<color=#cc3300>{0}</color>/{1}", owned, price));
}

void PriceWidget::SetStorePrice(const StoreData& data, int32_t priceIdx, int32_t amount) {
    // The market table is asked only for index 0; any other index takes the entry's price with the
    // amount.
    const bool isMoney = priceIdx == 0 && Data::LoadedTable<StoreTable_Market>().isIap(data.id);
    isMoney ? SetIAPPrice(data) : Set(data.GetPrice(priceIdx), amount);
}

void PriceWidget::SetIAPPrice(const StoreData& data) {
    begin();
    // The market gives the price as finished text, which goes to the label unchanged. The currency
    // only chooses the picture.
    const auto [price, currency] = IMarket::get().getProductCost(data);
    if (setActive(icon, true)) GUIHelper::setSprite(icon, PriceSettingData::Instance().getPriceImg(currency));
    if (setActive(tmp_num, true)) tmp_num->setText(price);
}

bool PriceWidget::cashUnUseDecimal(std::string_view currency) {
    // The code has to be in capitals, as it is compared exactly.
    return currency == "KRW" || currency == "IDR";
}

} // namespace game
