#pragma once

#include "client/store/payment/IAPSystemBase.h"

namespace game {

// A desktop's client takes no money.
class IAPSystem_Standalone : public IAPSystemBase {
public:
    IAPSystem_Standalone() { initState = IAPInitState::FAIL_PurchasingUnavailable; }

    Platform MarketPlatform() const override { return Platform::Standalone; }
};

} // namespace game
