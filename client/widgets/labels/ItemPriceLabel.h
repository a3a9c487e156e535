#pragma once

#include "client/ui/messages/PriceLabel.h"

namespace game {

// A price that may be in items, too: "1 Scroll of oblivion".
class ItemPriceLabel : public PriceLabel {
public:
    using PriceLabel::Set;
    void Set(const StorePriceInfo& price, int32_t amount) override;
    COMPONENT
};

} // namespace game
