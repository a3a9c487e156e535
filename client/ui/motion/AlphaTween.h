#pragma once

#include <functional>
#include <vector>

#include "core/math/EaseValue.h"
#include "engine/loop/FrameOrder.h"
#include "engine/ui/Graphic.h"

namespace game {

// Fades everything on and below its object, but what has a fade of its own. 1 is how opaque each graphic was
// when the first fade began.
class AlphaTween : public Component {
public:
    float s = 1, e = 0; // from, to
    float duration = 2; // seconds
    float startDelay = 0;
    EaseValue::Method easeType = EaseValue::Method::Linear;
    EaseValue::Style style = EaseValue::Style::Once;
    bool autoPlay = true;           // whenever it is shown
    bool deactivateObject = true;   // at the end
    std::function<void()> callback; // at the end
    bool updating = false;
    float elapsed = 0;

    void Play(std::function<void()> callback = nullptr);
    // Shows how it looks before a fade.
    void Reset();
    // Shows how it looks after so many seconds, and stays so. Past the end it ends.
    void setPauseAt(float time);
    // Shows how it looks now.
    void apply();

    void onEnable() override;
    void onFrame() override;
    int frameOrder() const override { return FrameOrder::tweens; }
    COMPONENT

private:
    struct Faded {
        Ref<Graphic> graphic;
        Color color;
    };

    void collect();
    void show(float alpha);

    std::vector<Faded> graphics_;
    bool collected_ = false;
};

} // namespace game
