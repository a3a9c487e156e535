#include "engine/device/SimulatedStore.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <array>

#include "core/json/JsonSerialize.h"
#include "core/text/Base64.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Device.h"

namespace game {

namespace {

// A receipt, from its shell to its core. The numbers are those of Android's store.
struct Order {
    std::string orderId, productId, developerPayload;
    int32_t purchaseState = 0; // 4 while nobody has paid
    JSON_MEMBERS(orderId, productId, developerPayload, purchaseState)
};
struct SignedOrder {
    std::string json, signature;
    JSON_MEMBERS(json, signature)
};
struct Receipt {
    std::string Payload, Store = "GooglePlay", TransactionID;
    JSON_MEMBERS(Payload, Store, TransactionID)
};

} // namespace

SimulatedStore::SimulatedStore(std::filesystem::path file) : file_(std::move(file)) {
    if (!file_.empty() && exists(file_)) {
        if (const auto kept = JsonSerialize::deserializeFromJson<Kept>(FileUtil::readText(file_)))
            kept_ = *kept;
    }
    if (kept_.key.empty()) kept_.key = Device::newSecret();
}

std::string SimulatedStore::sign(const std::string& key, const std::string& text) {
    std::array<uint8_t, 32> digest{};
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data(), nullptr);
    return toBase64(digest);
}

void SimulatedStore::start(Listener& listener, const Configuration& configuration) {
    listener_ = &listener;
    products_ = configuration.products;
    const auto reason = isConnected ? failure : StoreFailure::NoProductsAvailable;
    if (reason) return tell([reason](Listener& each) { each.onFailed(*reason, "simulated"); });
    tell([](Listener& each) { each.onReady(); });
    fetch();
}

void SimulatedStore::fetch() {
    for (const Purchase& each : kept_.open) offer(each.id);
}

void SimulatedStore::buy(const std::string& id, const std::string& payload) {
    const Product wanted = product(id);
    if (wanted.id.empty() || !wanted.transactionId.empty()) return end(id, payload, PaymentAnswer::Failed);
    if (!ask) return end(id, payload, PaymentAnswer::Paid);
    const auto isAnswered = std::make_shared<bool>(false);
    ask(wanted, [=, self = std::weak_ptr(self_)](PaymentAnswer answer) {
        const auto store = self.lock();
        if (store && !std::exchange(*isAnswered, true)) (*store)->end(id, payload, answer);
    });
}

void SimulatedStore::end(const std::string& id, const std::string& payload, PaymentAnswer answer) {
    if (answer == PaymentAnswer::Never) return;
    if (answer == PaymentAnswer::Failed || answer == PaymentAnswer::Canceled) {
        return say([failed = product(id), isCanceled = answer == PaymentAnswer::Canceled](Listener& each) {
            each.onPaymentFailed(failed, isCanceled);
        });
    }
    kept_.open.push_back({id, "GPA." + Device::newSecret(), payload, answer == PaymentAnswer::Paid});
    save();
    if (answer == PaymentAnswer::Paid) return offer(id);
    say([postponed = product(id)](Listener& each) { each.onPaymentPostponed(postponed); });
}

void SimulatedStore::offer(const std::string& id) {
    const Product bought = product(id);
    if (!bought.id.empty()) say([bought](Listener& each) { each.onPaid(bought); });
}

void SimulatedStore::settle(const std::string& id, bool isPaid) {
    const auto found = std::ranges::find(kept_.open, id, &Purchase::id);
    if (found == kept_.open.end()) return;
    if (isPaid) {
        found->isPaid = true;
    } else {
        kept_.open.erase(found);
    }
    save();
}

void SimulatedStore::confirm(const std::string& id) {
    if (!isConnected) return;
    std::erase_if(kept_.open, [&](const Purchase& each) { return each.id == id; });
    save();
}

std::vector<OutsideStore::Product> SimulatedStore::products() {
    std::vector<Product> all;
    for (const Product& each : products_) all.push_back(product(each.id));
    return all;
}

OutsideStore::Product SimulatedStore::product(const std::string& id) const {
    const auto known = std::ranges::find(products_, id, &Product::id);
    if (known == products_.end()) return {};
    Product found = *known;
    if (setPrice) setPrice(found);
    const auto purchase = std::ranges::find(kept_.open, id, &Purchase::id);
    if (purchase == kept_.open.end()) return found;
    found.transactionId = purchase->orderId;
    found.receipt = receiptOf(*purchase, found);
    return found;
}

std::string SimulatedStore::receiptOf(const Purchase& purchase, const Product& product) const {
    const std::string order = JsonSerialize::serializeToJson(
        Order{purchase.orderId, product.storeId, purchase.payload, purchase.isPaid ? 0 : 4});
    Receipt receipt{.TransactionID = purchase.orderId};
    receipt.Payload = JsonSerialize::serializeToJson(SignedOrder{order, sign(kept_.key, order)});
    return JsonSerialize::serializeToJson(receipt);
}

void SimulatedStore::save() const {
    if (!file_.empty()) FileUtil::writePrivateText(file_, JsonSerialize::serializeToJson(kept_));
}

void SimulatedStore::say(std::function<void(Listener&)> what) {
    if (isConnected) tell(std::move(what));
}

} // namespace game
