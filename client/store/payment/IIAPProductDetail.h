#pragma once

#include <string>

namespace game {

// A product as an outside store offers it.
class IIAPProductDetail {
public:
    virtual ~IIAPProductDetail() = default;

    // What players read, and the currency's code. Both are empty when the store gave none.
    virtual void getProductCost(std::string& price, std::string& currencyCode) const = 0;
    virtual std::string GetMarketProductId() const = 0; // its name at the store
};

} // namespace game
