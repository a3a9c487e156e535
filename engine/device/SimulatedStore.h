#pragma once

#include <filesystem>
#include <memory>
#include <optional>

#include "core/json/JsonMembers.h"
#include "engine/device/OutsideStore.h"

namespace game {

// What becomes of a payment. Nobody hears of one that never ends.
GAME_ENUM(PaymentAnswer, Paid, Failed, Canceled, Postponed, Never)

// A store that works like Android's and takes no money, for tests and the sample game:
//
//     SimulatedStore store;
//     store.ask = [](const auto& product, auto answer) { answer(PaymentAnswer::Canceled); };
class SimulatedStore : public OutsideStore {
public:
    // Open purchases wait in the file for the next start. Without one they are gone with this.
    explicit SimulatedStore(std::filesystem::path file = {});

    // Asks who pays, and answers at once or later. Without it everything is paid at once.
    using Answer = std::function<void(PaymentAnswer)>;
    std::function<void(const Product& product, Answer answer)> ask;
    std::function<void(Product& product)> setPrice; // its text, currency and price; none without it
    std::optional<StoreFailure> failure;            // of each start

    // Without a connection payments are made, but nobody hears of them, and no purchase can be confirmed.
    bool isConnected = true;
    // Ends a purchase that was postponed. The store tells of it at the next fetch.
    void settle(const std::string& id, bool isPaid);

    // Who knows the key can tell which receipts are genuine.
    const std::string& key() const { return kept_.key; }
    static std::string sign(const std::string& key, const std::string& text);

    void start(Listener& listener, const Configuration& configuration) override;
    std::vector<Product> products() override;
    void buy(const std::string& id, const std::string& payload) override;
    void confirm(const std::string& id) override;
    void fetch() override;
    bool signsReceipts() const override { return true; }

private:
    struct Purchase {
        std::string id, orderId, payload;
        bool isPaid = true; // else postponed
        JSON_MEMBERS(id, orderId, payload, isPaid)
    };
    struct Kept {
        std::string key;
        std::vector<Purchase> open;
        JSON_MEMBERS(key, open)
    };

    void end(const std::string& id, const std::string& payload, PaymentAnswer answer);
    void offer(const std::string& id); // an open purchase
    Product product(const std::string& id) const;
    std::string receiptOf(const Purchase& purchase, const Product& product) const;
    void save() const;
    void say(std::function<void(Listener&)> what);

    const std::filesystem::path file_;
    Kept kept_;
    std::vector<Product> products_;
    const std::shared_ptr<SimulatedStore*> self_ = std::make_shared<SimulatedStore*>(this);
};

} // namespace game
