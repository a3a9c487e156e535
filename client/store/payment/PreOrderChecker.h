#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/Component.h"

namespace game {

// Claims what Apple's customers get for ordering the game before it was there, once on each device. The
// reward comes by mail.
class PreOrderChecker : public Component {
public:
    static bool IsAblePreOrderCheck(); // the operators want it

    void startCheckPreOrderReward();
    bool isCheckEnded() const; // for good
    // The receipt of Apple's store, in Base64. A build for that store brings it, whenever it is asked to.
    void GetReceiptCallback(const std::string& receipt);

    void onFrame() override;

private:
    bool isCheckAble() const;
    void processPreorderCheck();
    static void ProcessPreOrderReward(const std::string& receipt);

    int32_t tryCount = 0;
    uint32_t nextCheckAbleTime = 0; // USec
    bool ableCheckProcess = false;
};

} // namespace game
