#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/net/stores/PurchaseRules.h"
#include "engine/objects/Ref.h"
#include "messages/store/BuyItem.h"

namespace game {

class Button;
class Label;
class PriceWidget;

// What every window that sells entries of the store needs, beside the rules of PurchaseRules.h and `DoBuy` of
// Purchase.h.
namespace StoreHelper {

// --- How a purchase ends. The character has paid and has what he bought by then: PurchaseReplies.cpp ---

// Tells the player: with all that he got where the entry has an effect, else in a line.
void onBuyResult(const NetMsg::BuyItem::Result& result, bool skipResultEff = false);
// In a line, whatever the entry has. Packages show what was in them, and what they open.
void showResultMsg(const NetMsg::BuyItem::Result& result, bool skipResultEff = false);
std::string buildResultMsg(const NetMsg::BuyItem::Result& result); // that line
// Why there was no purchase. Who lacks gold or crystals is led to the store. The price may be null.
void onError(BuyItemResultType err, const StorePriceInfo* priceInfo = nullptr);

// --- What a list shows ---

using Entries = std::vector<const StoreData*>;
// Leaves out what the platform's own store does not sell.
Entries checkIapAble(Entries entries);
// Leaves out what is for other races and levels. Of entries that follow each other only the first that can be
// bought stays; these come last.
Entries checkStoreGroup(Entries entries);
bool FilterRaceType(const StoreData& data); // it is for others
bool FilterLevel(const StoreData& data);

// --- Windows that sell ---

struct BuyButton {
    Ref<PriceWidget> price;
    Ref<Button> button;
};
// Shows those buttons that the entry needs, each with its price for so many: one or two to buy it, or one to
// give it away. A click says what the player lacks.
void SetBuyConfirmButtonAndPrices(const BuyButton& first, const BuyButton& second, const BuyButton& gift,
                                  const StoreData& data, int32_t amount);
void SetTitle(Label* label, const StoreData& data); // the first line of its name

// Opens the store there, unless the operators have closed it.
void ShowStoreWindowForPoint(StoreMenuCategory menu);

} // namespace StoreHelper
} // namespace game
