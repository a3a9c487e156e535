#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/device/Kit.h"

namespace game {

GAME_ENUM(StoreFailure, PurchasingUnavailable, NoProductsAvailable, AppNotKnown)

// A store of others that takes real money for the program's goods. Where there is none, it answers so.
class OutsideStore : public Kit<OutsideStore> {
public:
    struct Product {
        std::string id;      // as the program knows it
        std::string storeId; // as the store does
        std::string priceText, currency;
        double price = 0;
        std::string transactionId; // both of an open purchase, else empty
        std::string receipt;
    };
    struct Configuration {
        std::vector<Product> products; // their ids only
        std::string account;           // by which the store can tell players apart
    };
    // Each call comes in a later frame, as long as the listener lives.
    class Listener {
    public:
        virtual ~Listener();
        // One of the first two, once for each start.
        virtual void onReady() = 0;
        virtual void onFailed(StoreFailure reason, const std::string& message) = 0;
        // The purchase stays open, and comes again after each fetch and each start, until it is confirmed.
        virtual void onPaid(const Product& product) = 0;
        virtual void onPaymentFailed(const Product& product, bool isCanceledByPlayer) = 0;
        virtual void onPaymentPostponed(const Product& product) = 0; // somebody else has to agree or pay
    };

    virtual void start(Listener& listener, const Configuration& configuration);
    virtual std::vector<Product> products() { return {}; } // as they are now
    // The receipt bears the payload, by which its buyer knows what was paid.
    virtual void buy(const std::string& /*id*/, const std::string& /*payload*/) {}
    virtual void confirm(const std::string& /*id*/) {}
    virtual void fetch() {}
    // Whether the store signs its receipts, as Android's does. The game takes money nowhere else.
    virtual bool signsReceipts() const { return false; }

protected:
    // Calls the listener in the next frame.
    void tell(std::function<void(Listener&)> what);

    Listener* listener_ = nullptr;
};

} // namespace game
