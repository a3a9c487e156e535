/*
 * Tells the player how a purchase ended and sets up the buttons and titles of windows that sell.
 * onBuyResult sends a refusal to onError and a success either to the window with the cards or to
 * showResultMsg, which chooses between a package window, an event window and a toast. That toast
 * comes from buildResultMsg, which names the first kind of thing it finds in the reward.
 */
#include "client/store/rules/StoreHelper.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/news/events/EventDataManager.h"
#include "client/store/results/PackageBuyResultWindow.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/labels/PriceWidget.h"
#include "core/log/Logger.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

using NetMsg::BuyItem;

static bool isIn(const StoreData& entry, StoreMenuCategory menu) {
    return std::ranges::count(entry.menu, menu) > 0;
}

// --- Why not ---

static void offerMore(BuyItemResultType lacking, StoreMenuCategory menu) {
    // The answer comes later, so the menu is captured by value. Any answer but Yes leaves the
    // player where he is.
    MessageWindow::ShowYesNo(toText(lacking), [menu](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) StoreHelper::ShowStoreWindowForPoint(menu);
    });
}

// Goes from the special to the general: missing gold or crystals lead to an offer to get more,
// other errors to a toast. priceInfo may be null, as it is from onBuyResult; a missing costume
// ticket is then not told apart from other materials.
void StoreHelper::onError(BuyItemResultType err, const StorePriceInfo* priceInfo) {
    using enum BuyItemResultType;
    constexpr ItemType costumeTicket{5601};
    if (err == InsufficientGold) return offerMore(err, StoreMenuCategory::Gold);
    if (err == InsufficientCrystal) return offerMore(err, StoreMenuCategory::Crystal);
    const std::string why = format("store.{0}", err);
    const auto code = static_cast<int32_t>(err);
    // A text for this very error wins over the cases below, so adding one to the table changes
    // what the player reads without a change here.
    if (LocalStringMgr::hasString("toasts", why)) {
        Toast::ShowMsg(Toast::Key(why));
    } else if (priceInfo && err == InsufficientMaterial &&
               std::ranges::count(priceInfo->materialItemTypes, costumeTicket)) {
        Toast::ShowMsg(Toast::KeyWithParam("store.InsufficientMaterial.TicketCostumeSet", {code}));
    } else if (err == MaxInventorySize) {
        Toast::ShowMsg(Toast::Key("errormsgs", "inventory.expandmax"));
    } else {
        Toast::ShowMsg(Toast::KeyWithParam("store.usefail", {code}));
    }
}

void StoreHelper::ShowStoreWindowForPoint(StoreMenuCategory menu) {
    ButtonHandler::DoGoToShop(menu, nullptr);
}

// --- What he got ---

void StoreHelper::onBuyResult(const BuyItem::Result& result, bool skipResultEff) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(result.storeId.get());
    // The entry is needed on every path to a success, so an unknown id ends here with a log entry,
    // before the result is looked at.
    if (!entry) return Logger::Error("invalid_storeid " + result.storeId.get());
    if (result.result != BuyItemResultType::Ok) return onError(result.result);
    if (entry->resultEff && !skipResultEff) {
        auto* const window = StoreResultWindow::showResultEff(result.reward, result.mailSentTarget);
        // Must follow showResultEff, which hides the rebuy panel while it sets up the window. The
        // window is null if it could not be opened.
        if (window) window->SetRebuy(*entry);
    } else {
        showResultMsg(result, skipResultEff);
        SoundPlayer::PlaySfx("store_buy_single");
    }
}

// The window of the first event that the purchase has opened.
static void showEvents(const RewardInfo* reward) {
    if (!reward) return;
    const EventDataManager* const events = EventDataManager::Instance;
    for (const auto& schema : reward->contentOpen.get().eventSchemas) {
        // Stays null without an event manager, for an empty schema or for an event the manager
        // does not find; the search then goes on with the next one.
        const auto event = events && schema ? events->getEventData(schema->eventId()) : nullptr;
        if (!event) continue;
        const bool isAchievement = event->eventType == EventDataType::Achievement;
        // An achievement counts only when it is of the special type, and of all other events only
        // a starter pack does.
        if (isAchievement ? event->isSpecialType() : event->eventType != EventDataType::StarterPack) continue;
        return void(leadTo({isAchievement ? "EventAchievementWindow" : "StarterPackMainWindow"}));
    }
}

void StoreHelper::showResultMsg(const BuyItem::Result& result, bool skipResultEff) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(result.storeId.get());
    if (!entry) return;
    if (entry->showPackageResultEff() && !skipResultEff) {
        return void(WindowManager::open<PackageBuyResultWindow>(false, result.reward));
    }
    // Ends without a toast, even when showEvents finds no window to open.
    if (isIn(*entry, StoreMenuCategory::Package) && entry->category == StoreCategory::ContentOpen) {
        return showEvents(result.reward.get());
    }
    std::string text = buildResultMsg(result);
    // Target 0 means that no mail was sent. Only the player's own mailbox earns the remark, so a
    // present for somebody else gets the plain text.
    const bool isInOwnMailbox = result.mailSentTarget != 0 && result.mailSentTarget == Session::teamId();
    if (isInOwnMailbox) text += "\n(" + textOf("toasts", "store.mailsent") + ")";
    Toast::ShowMsg(text);
}

// The points of a reward as a text. All bought crystals are added up, and mileage is left out.
static std::string pointsOf(const RewardInfo& reward) {
    std::string list;
    const auto add = [&](RewardType type, int64_t val) {
        list += (list.empty() ? "" : ", ") + StoreDescTool::BuildPointText(type, val);
    };
    int64_t crystals = 0;
    for (const CashPurchaseInfo& each : reward.cashPurchaseds) crystals += each.crystal;
    // Asks whether there are purchases, not whether the sum is above 0. Purchases of 100 and 50
    // crystals become one entry of 150, which comes before the other points.
    if (!reward.cashPurchaseds.empty()) add(RewardType::Crystal, crystals);
    for (const PointElem& each : *reward.points->vals) {
        if (each.type != RewardType::Mileage) add(each.type, each.point);
    }
    return list;
}

std::string StoreHelper::buildResultMsg(const BuyItem::Result& result) {
    static const RewardInfo nothing;
    const RewardInfo& reward = result.reward ? *result.reward : nothing;
    const auto isThere = [](const auto& each) { return each != nullptr; };
    // Items go before materials, and materials before points; the first that is there makes the
    // whole message. A reward of two items and some points names only the first item.
    const auto item = std::ranges::find_if(reward.items, isThere);
    if (item != reward.items.end()) {
        return textOf("toasts", "store.buyitem_success", {ItemDescTool::BuildName((*item)->type, true)});
    }
    const auto material = std::ranges::find_if(reward.materials, isThere);
    if (material != reward.materials.end()) {
        const std::string name = ItemDescTool::BuildName((*material)->type(), true);
        return textOf("toasts", "store.buymaterial_success", {name, (*material)->num});
    }
    const std::string points = pointsOf(reward);
    return points.empty() ? textOf("toasts", "store.buy_success")
                          : textOf("toasts", "store.buypoint_success", {points});
}

// --- Windows that sell ---

void StoreHelper::SetBuyConfirmButtonAndPrices(const BuyButton& first, const BuyButton& second,
                                               const BuyButton& gift, const StoreData& data, int32_t amount) {
    using Checker = ButtonHandler::Checker;
    const auto show = [&](const BuyButton& each, int32_t priceIdx, bool shown, auto... checks) {
        // A hidden button gets neither checks nor a price, so its old ones may remain until it is
        // shown again.
        if (!EngineHelper::setActive(each.button, shown)) return;
        offer(each.button, true, Checker(data.GetPrice(priceIdx), amount), checks...);
        if (each.price) each.price->SetStorePrice(data, priceIdx, amount);
    };
    // A gift shows its own button alone, at price 0. Anything else shows the first button, and the
    // second only if the entry has a second price. Those two also check the entry itself, while
    // the gift button checks just price and amount.
    const bool isGift = isIn(data, StoreMenuCategory::Gift);
    show(gift, 0, isGift);
    show(first, 0, !isGift, Checker(&data));
    show(second, 1, !isGift && data.priceInfo2.paymentType != RewardType::None, Checker(&data));
}

void StoreHelper::SetTitle(Label* label, const StoreData& data) {
    const std::string name = StoreDescTool::BuildName(data);
    // Keeps the first line of the name. Without a line break find gives npos, and substr then
    // keeps the whole name.
    GUIHelper::setText(label, name.substr(0, name.find('\n')));
}

} // namespace game
