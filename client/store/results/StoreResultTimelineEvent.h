#pragma once

#include <functional>

#include "engine/objects/Component.h"

namespace game {

// Lies hidden in a timeline, which switches it on when its time has come. It calls back and goes off again.
class StoreResultTimelineEvent : public Component {
public:
    void SetObjectEnableCallback(std::function<void()> callback) { callback_ = std::move(callback); }

    void onEnable() override;
    COMPONENT

private:
    std::function<void()> callback_;
};

} // namespace game
