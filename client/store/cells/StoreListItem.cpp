/*
 * Fills a tile of the store's list from one entry and decides whether it can be pressed. Set keeps
 * a pointer to the entry, drops the picture and effect of the former one and asks for the redraw
 * that DoInvalidate does part by part. Parts of the template may be absent, so each step checks
 * its own. The entry has to outlive its use here, since the countdowns read it later too.
 */
#include "client/store/cells/StoreListItem.h"

#include "client/assets/loading/AssetLoader.h"
#include "client/net/stores/IMarket.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/news/events/EventDataManager.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreItemTagData.h"
#include "client/store/cells/StoreTexts.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/helpers/UIUtil.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/IconManager.h"
#include "data/craft/CraftTable.h"
#include "data/items/ItemTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable_Market.h"
#include "records/cash/InappPurchaseMgr.h"

namespace game {

// Where setActive guards a dereference below, it has to return true just when the part exists and
// is now shown.
AUTHORED(StoreListItem, WidgetBase, optional(tmp_name), optional(tmp_desc), optional(tmp_amount),
         optional(tmp_extraDesc), optional(purchasedObj), optional(tmp_purchase), optional(tmp_resetRemain),
         optional(periodRemain), optional(tmp_periodRemain), optional(price), optional(price2), optional(img),
         optional(itemIcon), optional(selected), optional(iconPeriod), optional(craftAlreadyLearned),
         optional(iconCraftRecipe), optional(availableClass), optional(tagImage), colorConsumtionCraftRecipe,
         colorDefault)

using EngineHelper::setActive;

void StoreListItem::onCreate() {
    // The callback is read at the tap, so it can be set after the tile is created.
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

void StoreListItem::onMessage(std::string_view name, const std::any& argument) {
    if (name != "onSelectedMsg") return;
    // This cast gives null unless the argument holds exactly a const StoreData*, and then the mark
    // goes off. Entries are compared by address, so the sender has to use the same row as the
    // list.
    const auto* const chosen = std::any_cast<const StoreData*>(&argument);
    setActive(selected, chosen && *chosen == data_);
}

void StoreListItem::Set(const StoreData& data, bool isselected, bool force) {
    // Without force the same entry returns here, so its mark of selection stays as it was too.
    if (data_ == &data && !force) return;
    // The exchange gives the former entry. A forced repeat of the same one redraws the tile but
    // keeps its preset and effect.
    const bool isOther = std::exchange(data_, &data) != &data;
    setActive(selected, isselected);
    if (isOther) {
        allow(true); // as long as all that is dark is still shown
        ClearStoreImagePreset();
        updateEffect();
    }
    InvalidateNow();
}

void StoreListItem::OnClick() {
    // A learned recipe ignores taps. The mark that showRecipe switches is itself the state that is
    // read here.
    if (craftAlreadyLearned && craftAlreadyLearned->activeSelf()) return;
    if (callback && data_) callback(*data_);
}

void StoreListItem::DoInvalidate() {
    // Without an entry or team info the tile keeps what it had, as the steps below read the entry
    // and the player's own state.
    if (!data_ || !Session::getTeamInfo()) return;
    showPicture();
    showPrices();
    showTexts();
    showPeriod();
    showRecipe();
    // Last, because a change in allow colours what is already shown, the picture included.
    showLimit();
}

// --- Its picture ---

void StoreListItem::ClearStoreImagePreset() {
    // Presets go back to the pool instead of being destroyed. Clearing the handle lets showImage
    // load one for the next entry.
    if (storeImageTemplate_) UITemplatePool::releasePoolObject(storeImageTemplate_->object());
    storeImageTemplate_ = {};
}

void StoreListItem::updateEffect() {
    // Entries with the same effect share the running one, so it does not start again.
    if (data_->effect == effectPath_) return;
    // Kept even if loading fails, so a path without an asset is not tried again until the effect
    // changes.
    effectPath_ = data_->effect;
    if (effect_) effect_->destroy();
    const ObjectAsset* const asset = AssetLoader::LoadSceneObject(effectPath_, true, true);
    effect_ = asset ? asset->make(object()) : nullptr;
    if (effect_) effect_->setLocalPosition({});
}

void StoreListItem::showPicture() {
    // A template with both gets the icon, and its img is left alone.
    if (itemIcon) {
        showAsIcon(*data_, *itemIcon);
    } else if (img) {
        showImage();
    }
    const TexturePath* const tag = tagImage ? StoreItemTagData::Instance().GetTagImage(data_->id) : nullptr;
    if (setActive(tagImage, tag)) GUIHelper::setSprite(tagImage, *tag);
}

// The picture of entries that are neither a single thing nor points, such as packages.
static const TexturePath& pictureOfMany() {
    static const TexturePath picture("Shop/package.png");
    return picture;
}

void StoreListItem::showAsIcon(const StoreData& entry, ItemIconWidget& icon) {
    // A single piece is passed as 0 instead of 1: counts of 1 and 0 give 0, while 3 and 2 give 5.
    // The entry's own picture goes first, then the item, then the points.
    const int32_t pieces = entry.count1 + entry.count2, count = pieces == 1 ? 0 : pieces;
    if (!entry.img.isEmpty()) {
        icon.SetWithVarient(entry.img, Session::instance()->raceTypeVarient, count);
    } else if (entry.itemType != ItemType::None) {
        icon.Set(entry.itemType, count, true);
    } else if (entry.pointType != RewardType::None) {
        icon.SetPoint(entry.pointType, entry.pointCount);
    } else {
        icon.Set(pictureOfMany(), count);
    }
}

void StoreListItem::showImage() {
    if (!data_->img.isEmpty()) {
        GUIHelper::setSpriteWithVarient(img, data_->img, Session::instance()->raceTypeVarient);
    } else if (!data_->imgPresetId.empty() && !storeImageTemplate_) {
        showPreset();
    }
    // Also reached when the preset could not be loaded, so the tile falls back to the item, the
    // points or the package picture.
    if (data_->img.isEmpty() && !storeImageTemplate_) {
        const bool isThing = IconManager::setIcon(img, Data::GetItemData(data_->itemType));
        if (!isThing && data_->pointType != RewardType::None) {
            ItemIconWidget::SetPoint(data_->pointType, img);
        } else if (!isThing) {
            GUIHelper::setSprite(img, pictureOfMany());
        }
    }
    GUIHelper::setNativeSizeWithScale(img, true);
    // The image is hidden while a preset stands in for it.
    setActive(img, !storeImageTemplate_);
}

void StoreListItem::showPreset() {
    SceneObject* const place = img->object();
    storeImageTemplate_ = StoreImagePresetLoader::Load(data_->imgPresetId.get(), place->parent());
    // Takes the image's index among its siblings, so that whatever overlaps the image overlaps the
    // preset in the same way.
    if (storeImageTemplate_) storeImageTemplate_->object()->setIndex(place->index());
}

// --- What it says ---

void StoreListItem::showPrices() {
    if (price) price->SetStorePrice(*data_, 0, 1);
    // An entry sold for money shows one price, even if its second price is filled in.
    const bool isForMoney = Data::LoadedTable<StoreTable_Market>().isIap(data_->id);
    const bool hasAnother = !isForMoney && data_->priceInfo2.paymentType != RewardType::None;
    if (setActive(price2, hasAnother)) price2->SetStorePrice(*data_, 1, 1);
}

void StoreListItem::showTexts() {
    if (tmp_name) {
        // Just recipes look up their item here; those that make something consumable or a material
        // get the other colour.
        const ItemData* const item =
            data_->category == StoreCategory::CraftRecipe ? Data::GetItemData(data_->itemType) : nullptr;
        const bool isUsedUp = item && (item->isConsumption() || item->isMaterial());
        const std::string color = UIUtil::ColorToHex(isUsedUp ? colorConsumtionCraftRecipe : colorDefault);
        tmp_name->setText(format("<color=#{0}>{1}", color, StoreDescTool::BuildName(*data_)));
    }
    if (tmp_desc) tmp_desc->setText(StoreDescTool::BuildDesc(*data_).get());
    // Widened before adding, so that two large counts cannot overflow. Counts of 2 and 1 without
    // points show 3; a total of 1 or less shows nothing.
    const int64_t amount = int64_t{data_->count1} + data_->count2 + data_->pointCount;
    if (tmp_amount) tmp_amount->setText(amount > 1 ? toText(amount) : "");
    if (iconPeriod) {
        const auto& rewards = Data::LoadedTable<RewardTable>();
        setActive(iconPeriod,
                  rewards.IsPeriodReward(data_->rewardId1) || rewards.IsPeriodReward(data_->rewardId2));
    }
}

void StoreListItem::showPeriod() {
    setActive(periodRemain, data_->periodEnd.present());
    if (!tmp_periodRemain) return;
    // Tiles are reused, so the countdown of the former entry has to be stopped or it would go on
    // writing here.
    if (data_->periodEnd.absent()) return UITimeUpdater::Clear(tmp_periodRemain);
    UITimeUpdater::SetCustomUpdater(tmp_periodRemain, [label = tmp_periodRemain, entry = data_] {
        const DateTimeOffset now = TimeUtil::Now().toLocal();
        // Worked out anew at each update, since the end is derived from the current time.
        const DateTimeOffset end = PeriodDateTime::GetAbsDate(entry->periodEnd, now, false);
        label->setText(StoreTexts::getPeriodTimeString(end));
    });
}

void StoreListItem::showRecipe() {
    const bool isRecipe = data_->category == StoreCategory::CraftRecipe;
    // Null for other categories and for recipes without a row; then neither the learned mark nor
    // the classes are shown.
    const CraftData* const recipe = isRecipe ? Data::LoadedTable<CraftTable>().Get(data_->itemType) : nullptr;
    setActive(iconCraftRecipe, isRecipe);
    setActive(craftAlreadyLearned, recipe && recipe->IsAvailable(&mine()));
    const ItemData* const item = recipe ? Data::GetItemData(data_->itemType) : nullptr;
    if (setActive(availableClass, item)) availableClass->Show(*item);
}

// --- Whether it can be bought ---

void StoreListItem::showLimit() {
    const StoreTable::PurchasedCount count = StoreHelper::purchasedCount(*data_);
    // Purchases still being paid for use up the limit too: with a limit of 5, 3 bought and 2 under
    // way are sold out.
    const bool isSoldOut = count.restricted && count.bought + count.purchasing >= data_->restrictLimit;
    setActive(purchasedObj, count.restricted);
    if (setActive(tmp_purchase, count.restricted))
        tmp_purchase->setText(StoreTexts::getBuyableString(*data_, count, true));
    // Before the refusals below, which can only take the permission away again. Called after them,
    // it would open a refused tile.
    allow(!isSoldOut);

    const auto reset = isSoldOut ? StoreTexts::nextReset(data_->restrictResetType) : Maybe<DateTimeOffset>();
    if (setActive(tmp_resetRemain, reset.present())) {
        UITimeUpdater::SetCustomUpdater(tmp_resetRemain, [label = tmp_resetRemain, end = reset.get()] {
            label->setText(StoreTexts::getResetTimeString(end));
        });
    }
    // Draws the tile again at the reset, when the count begins anew. This does not depend on the
    // label being in the template.
    if (reset.present()) InvalidateAt(TimeUtil::ToUSec(reset.get()));

    if (data_->category == StoreCategory::ContentOpen) {
        // Without the event manager the content counts as not open and the entry is refused.
        const EventDataManager* const events = EventDataManager::Instance;
        const bool isOpen = events && events->isAbleContentOpen(*data_);
        if (!isOpen || IMarket::get().purchases().CountPurchasing(data_->id, 0) > 0)
            refuse(textOf("store", "alreadybuywait"));
    }
    // Checked last, so that its text replaces that of a limit or an event.
    if (StoreLockManager::isDisable(data_->id)) refuse(StoreTexts::getBuyableString(true));
}

void StoreListItem::refuse(const std::string& why) {
    // Shown even for an entry without a limit, for which showLimit has just hidden it.
    setActive(purchasedObj, true);
    if (setActive(tmp_purchase, true)) tmp_purchase->setText(why);
    allow(false);
}

// Lets the tile be pressed or not. That colours all that it shows, so it only happens when it changes.
void StoreListItem::allow(bool pressable) {
    // The flag starts as true, so a new tile is taken to be pressable and its first allow(true)
    // does nothing.
    if (std::exchange(pressable_, pressable) == pressable) return;
    GUIHelper::SetInteractable(object(), ButtonHandler::Checker(pressable, Toast::Key("store.restricted")));
}

} // namespace game
