/*
 * Turns requirements on items, points, prices and purchase limits into a yes or no with a matching
 * refusal message. The constructors of Checker do the asking and store the result in val, so Check
 * only reads it back and a later change of the inventory goes unnoticed. ContentLockChecker stores
 * just the content and asks ContentsUnlockStore on each call. When a click is refused,
 * ButtonHandler::onClick calls OnFailed, which picks between the store offer and the toast.
 */
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreData.h"

namespace game {

static ToastKey lacksItem(ItemType type) {
    return Toast::KeyWithParam("insufficientmaterial_automsg", {ItemDescTool::BuildName(type, true)});
}

static ToastKey lacksPoints(RewardType type) {
    const std::string name = StoreDescTool::BuildPointName(type);
    return Toast::KeyWithParam("insufficientpoint_automsg", {name});
}

// Without team info nothing is owned, so this refuses even when reqNum is 0.
static bool hasMaterial(ItemType type, int32_t reqNum) {
    const TeamInfo* team = Session::getTeamInfo();
    return team && team->inventory.hasMaterial(int32_t(type), reqNum);
}

// Without team info the count is 0, which still satisfies a requirement of 0, unlike hasMaterial.
static int32_t countMaterial(const std::vector<ItemType>& types) {
    const TeamInfo* team = Session::getTeamInfo();
    std::vector<int32_t> numbers;
    for (const ItemType type : types) numbers.push_back(int32_t(type));
    return team ? team->inventory.countMaterial(numbers) : 0;
}

static bool hasPoint(RewardType type, int64_t reqVal) {
    const TeamInfo* team = Session::getTeamInfo();
    return team && team->hasPoint(type, reqVal);
}

// The team info is tested first, so StoreHelper::check is not called before there is any.
static bool canPay(const StorePriceInfo& price, int32_t amount) {
    return Session::getTeamInfo() && StoreHelper::check(price, amount) == BuyItemResultType::Ok;
}

ButtonHandler::Checker::Checker(bool val, ToastKey toast, GoToShop onGoToShop)
    : val(val), disableToast(std::move(toast)), onGoToShop(std::move(onGoToShop)) {}

// An item of type None passes for any number. The toast is built even when the check succeeds,
// because arguments are evaluated before the delegated constructor runs.
ButtonHandler::Checker::Checker(ItemType itemType, int32_t reqNum, GoToShop onGoToShop)
    : Checker(itemType == ItemType::None || hasMaterial(itemType, reqNum), lacksItem(itemType),
              std::move(onGoToShop)) {}

ButtonHandler::Checker::Checker(ItemType itemType, int32_t reqNum, ToastKey toast, GoToShop onGoToShop)
    : Checker(hasMaterial(itemType, reqNum), std::move(toast), std::move(onGoToShop)) {}

ButtonHandler::Checker::Checker(const std::vector<ItemType>& itemTypes, int32_t reqNum, GoToShop onGoToShop)
    : Checker(false) {
    // An empty list leaves val false with neither toast nor store offer.
    if (itemTypes.empty()) return;
    // The types share one requirement: holding 3 of one and 4 of another meets a reqNum of 7. The
    // toast names only the first type, so put the one to advertise in front.
    val = countMaterial(itemTypes) >= reqNum;
    disableToast = lacksItem(itemTypes[0]);
    this->onGoToShop = std::move(onGoToShop);
}

ButtonHandler::Checker::Checker(RewardType pointType, int64_t reqVal, GoToShop onGoToShop)
    : Checker(pointType, reqVal, lacksPoints(pointType), std::move(onGoToShop)) {}

ButtonHandler::Checker::Checker(RewardType pointType, int64_t reqVal, ToastKey toast, GoToShop onGoToShop)
    : Checker(hasPoint(pointType, reqVal), std::move(toast), std::move(onGoToShop)) {}

ButtonHandler::Checker::Checker(const StorePriceInfo& priceInfo, int32_t amount)
    : Checker(canPay(priceInfo, amount)) {
    // The toast stays empty when the price can be paid, and also without team info, where a
    // shortage would be the wrong reason to give.
    if (val || !Session::getTeamInfo()) return;
    // A price in Material gets a general message, the other payment types one with the name of the
    // points.
    disableToast = priceInfo.paymentType == RewardType::Material ? Toast::Key("InsufficientMaterial")
                                                                 : lacksPoints(priceInfo.paymentType);
}

ButtonHandler::Checker::Checker(const StorePriceInfo& priceInfo, int32_t amount, ToastKey toast,
                                GoToShop onGoToShop)
    : Checker(canPay(priceInfo, amount), std::move(toast), std::move(onGoToShop)) {}

// The null test comes first, so the id is read only from an existing entry.
ButtonHandler::Checker::Checker(const StoreData* storeData)
    : Checker(storeData && StoreHelper::isAbleCheckPurchasedCount(storeData->id),
              Toast::Key("store.restricted")) {}

void ButtonHandler::Checker::OnFailed() {
    // A store offer that returns true replaces the toast; one that returns false lets it follow.
    if (onGoToShop && onGoToShop()) return;
    Toast::ShowMsg(disableToast);
}

bool ButtonHandler::ContentLockChecker::Check() {
    return ContentsUnlockStore::lockedBy(contentType).absent();
}

void ButtonHandler::ContentLockChecker::OnFailed() {
    // The reason is asked again here and may have gone since Check, in which case no message
    // appears.
    const Maybe<UnlockParamType> reason = ContentsUnlockStore::lockedBy(contentType);
    if (reason.present()) ContentLocks::ShowLockedMsg(contentType, reason);
}

} // namespace game
