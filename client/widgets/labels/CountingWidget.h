#pragma once

#include <cstdint>
#include <limits>

#include "engine/objects/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

// A number that runs up or down to its new value.
class CountingWidget : public Component {
public:
    Ref<Label> tmp_labelNumber;
    bool useSign = true;          // "+5"
    float poppingEffectScale = 1; // of the label after each change
    float delay = 0.5f;           // seconds before it runs
    float interval = 0;           // seconds between its steps; 0: in each frame

    void BeginCounting(int32_t start, int32_t end, float duration); // in place of what runs already
    void Set(int32_t val, bool playEffect);
    bool IsDone() const { return isDone_; }

    void onCreate() override { initialScale_ = tmp_labelNumber->object()->localScale(); }
    COMPONENT

private:
    Routine count(int32_t start, int32_t end, float duration);
    Routine countInSteps(int32_t start, int32_t end, float duration);

    int32_t curNumber_ = -1;
    bool isDone_ = false;
    Vector3 initialScale_ = Vector3::one;
    Running counting_;
};

} // namespace game
