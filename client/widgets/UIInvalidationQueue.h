#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <unordered_map>

#include "engine/objects/Component.h"

namespace game {

class WidgetBase;

// Spreads the drawing of a long list over frames. The list hands over what it would draw at once:
//
//     UIInvalidationQueue::Enqueue(uiInvalidationQueue, icon, [this, &icon] { fill(icon); });
class UIInvalidationQueue : public Component {
public:
    int32_t allowableTimeInMs = 10; // in each frame; at least one part is drawn in any case

    // Draws the part in one of the next frames, or at once where the queue is absent or hidden. Of several
    // drawings of a part only the last one runs, and none once the part is gone.
    static void Enqueue(UIInvalidationQueue* queue, Component& part, std::function<void()> draw);
    // The widget refreshes itself, unless it is hidden by then.
    static void Enqueue(UIInvalidationQueue* queue, WidgetBase& widget);
    // Of the queue that was shown last.
    static void SetAllowableTime(int32_t allowableTimeInMs);

    void onEnable() override { instance_ = this; }
    void onDisable() override; // what still waits is dropped
    void onFrame() override;
    COMPONENT

private:
    struct Request {
        Ref<Component> part;
        const Component* key; // also once the part is gone
        uint64_t number;
        std::function<void()> draw;
    };
    void DoEnqueue(Component& part, std::function<void()> draw);
    void takeOut();

    std::deque<Request> requests_;
    std::unordered_map<const Component*, uint64_t> latest_; // number of the last request of each part
    uint64_t number_ = 0;
    inline static Ref<UIInvalidationQueue> instance_;
};

} // namespace game
