#include "server/web/PlatformServer.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/Base64.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/store/StoreTable.h"
#include "data/store/StoreTable_Market.h"
#include "engine/device/SimulatedStore.h"
#include "records/cash/InappPurchaseMgr.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/GivenUpAccounts.h"
#include "server/subjects/store/Coupons.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "server/subjects/store/Purchases.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

constexpr std::size_t longestForm = 64 * 1024;

using Form = std::map<std::string, std::string, std::less<>>;

// What the client reads.
struct Charge {
    static constexpr int32_t accepted = 0, unknownPurchase = 2, badReceipt = 3, later = 99;

    int32_t resultCode = accepted;
    std::string payloadKey, itemId, orderId;
    int32_t progress = 0;
    JSON_MEMBERS(resultCode, payloadKey, itemId, orderId, progress)
};

// The core of a receipt.
struct PaidOrder {
    std::string orderId, productId, developerPayload;
    int32_t purchaseState = 4;
    JSON_MEMBERS(orderId, productId, developerPayload, purchaseState)

    bool isPending() const { return purchaseState == 4; }
};

std::string unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        uint8_t code = 0;
        const std::string_view digits = text.substr(i + 1, 2);
        const char* const end = digits.data() + digits.size();
        const bool isEscaped =
            text[i] == '%' && digits.size() == 2 && std::from_chars(digits.data(), end, code, 16).ptr == end;
        plain += isEscaped ? static_cast<char>(code) : text[i];
        if (isEscaped) i += 2;
    }
    return plain;
}

// Clients escape a value before they put it into the form, which escapes it again.
Form formOf(std::string_view body) {
    Form form;
    for (const std::string_view field : split(body, '&')) {
        const std::size_t end = std::min(field.find('='), field.size());
        const std::string_view value = field.substr(std::min(end + 1, field.size()));
        form[unescape(field.substr(0, end))] = unescape(unescape(value));
    }
    return form;
}

std::string bytesIn(const std::string& base64) {
    const auto bytes = fromBase64(base64);
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

// What the store has signed; none for anything else.
std::unique_ptr<PaidOrder> orderIn(Form& form, const std::string& storeKey) {
    const std::string receipt = bytesIn(form["receipt"]);
    const std::string signature = bytesIn(form["signature"]);
    if (storeKey.empty() || receipt.empty() || signature != SimulatedStore::sign(storeKey, receipt))
        return nullptr;
    return JsonSerialize::deserializeFromJson<PaidOrder>(receipt, false);
}

// Whether the product is what the purchase is about.
bool sells(const std::string& productId, const PurchaseInfoSchema& purchase) {
    const StoreData_Market* const row = Data::LoadedTable<StoreTable_Market>().findByMarketId(productId);
    return row && purchase.storeId == row->storeid;
}

// Whether it would go beyond the offer's limit by more than one. One may be an honest payment that came late,
// when he had begun anew: he gets what he has paid for. A changed client begins many, and pays for them then.
// The store keeps what is refused, and gives the money back.
bool isTooMany(Account& account, const PurchaseInfoSchema& purchase) {
    const StoreData* const offer = Data::StoreTable()->Get(purchase.storeId.get());
    const bool isPaid = purchase.purchaseTime != 0; // the store has not heard the answer
    if (!offer || isPaid || !purchase.voidedPayload.empty()) return false;
    const auto team = std::ranges::find(account.teams, purchase.teamId, &TeamInfo::Id);
    const bool isGone = team == account.teams.end(); // then another character of the account gets it
    const auto buyer = isGone ? std::make_shared<TeamInfo>() : *team;
    InappPurchaseMgr waiting;
    for (const auto& each : platformPurchases.of(account).list())
        if (each->GetState() == PurchaseState::ReadyForConfirm) waiting.insertNewData(each);
    return !StoreTable::CheckRestrict(*offer, *buyer, purchases.of(account), waiting, true,
                                      TimeUtil::GetCurrentUSec(), 0);
}

Charge charge(GameServer& server, const std::string& storeKey, Form form) {
    const auto order = orderIn(form, storeKey);
    if (!order || order->orderId != form["orderId"]) return {.resultCode = Charge::badReceipt};
    if (order->isPending()) return {.resultCode = Charge::later};
    // The account is found by the purchase, because somebody else may play on that device by now.
    const auto account = server.accounts.find(PlatformPurchases::ownerOf(order->developerPayload));
    if (!account) return {.resultCode = Charge::unknownPurchase};
    auto& begun = platformPurchases.of(*account);
    const PurchaseInfoSchema* const purchase = begun.find(order->developerPayload);
    const bool isKnown = purchase && purchase->purchaseTime != 0;
    if (!purchase || !sells(order->productId, *purchase) || isTooMany(*account, *purchase) ||
        !begun.pay(order->developerPayload, order->orderId)) {
        return {.resultCode = Charge::unknownPurchase};
    }
    if (!isKnown)
        Logger::Info(format("account {0} has paid real money for {1}, by the order {2}", account->id,
                            purchase->storeId, order->orderId));
    server.accounts.saveChanges(); // the store forgets the purchase next
    if (!server.accounts.canSave()) return {.resultCode = Charge::later};
    return {.payloadKey = order->developerPayload,
            .itemId = purchase->storeId.get(),
            .orderId = order->orderId,
            .progress = purchase->progress};
}

// What the client reads of a coupon.
struct CouponReply {
    int32_t result_code = 0;
    std::string message;
    JSON_MEMBERS(result_code, message)
};

CouponReply useCoupon(GameServer& server, Form form) {
    uint64_t team = 0;
    const auto answer = server.accounts.canSave() && tryParse(form["char_nid"], team)
                            ? Coupons::use(server, team, form["deviceId"], form["coupon_sid"])
                            : Coupons::Answer::BadRequest;
    if (answer == Coupons::Answer::Ok) server.accounts.saveChanges();
    return {.result_code = static_cast<int32_t>(answer)};
}

// What the client reads when it gives up its account, or takes it back.
struct WithdrawalReply {
    int32_t resultCode = 0;
    std::string userNid;
    JSON_MEMBERS(resultCode, userNid)
};

WithdrawalReply withdraw(GameServer& server, Form form) {
    constexpr int32_t refused = 1;
    uint64_t number = 0;
    const bool isDone = server.accounts.canSave() && tryParse(form["userNid"], number) &&
                        GivenUpAccounts::change(server, form["deviceId"], number, form["flag"] == "true");
    if (isDone) server.accounts.saveChanges();
    return {.resultCode = isDone && server.accounts.canSave() ? 0 : refused, .userNid = form["userNid"]};
}

} // namespace

void PlatformServer::open(GameServer& server, std::string storeKey, uint16_t port) {
    server_ = &server;
    storeKey_ = std::move(storeKey);
    web_.open(port, longestForm, [this](const WebServer::Request& request) { return answer(request); });
}

WebServer::Reply PlatformServer::answer(const WebServer::Request& request) const {
    const std::size_t end = std::min(request.path.find('?'), request.path.size());
    const std::string_view path = request.path.substr(0, end);
    if (request.isPost && path == "/BrekPlatform/Exe/CouponUseVer2") {
        const std::string_view values = request.path.substr(std::min(end + 1, request.path.size()));
        return {"application/json", JsonSerialize::serializeToJson(useCoupon(*server_, formOf(values)))};
    }
    if (request.isPost && path == "/BrekPlatform/Account/Withdrawal")
        return {"application/json", JsonSerialize::serializeToJson(withdraw(*server_, formOf(request.body)))};
    if (!request.isPost || path != "/BrekPlatform/Billing/Charge") throw FormatException("Unknown");
    const Charge reply = charge(*server_, storeKey_, formOf(request.body));
    return {"application/json", JsonSerialize::serializeToJson(reply)};
}

} // namespace game
