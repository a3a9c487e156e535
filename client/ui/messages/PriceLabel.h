#pragma once

#include <cstdint>
#include <string>

#include "data/rewards/PriceInfo.h"
#include "data/store/StorePriceInfo.h"
#include "engine/objects/Component.h"

namespace game {

// Shows a price as a text, "1,500 Gold". PriceWidget also has its picture: a template that names that one
// gives it to windows that only know this.
class PriceLabel : public Component {
public:
    virtual void Set(const PriceInfo& price, int32_t amount) { show(price.type, price.point * amount); }
    virtual void Set(const StorePriceInfo& price, int32_t amount) {
        show(price.paymentType, int64_t{price.price} * amount);
    }

    void bare() override;
    COMPONENT

protected:
    void show(RewardType type, int64_t price);
    void write(std::string text); // on the first label that it has
};

} // namespace game
