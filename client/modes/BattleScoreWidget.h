#pragma once

#include "client/ui/motion/Shake.h"
#include "client/widgets/labels/CountingWidget.h"

namespace game {

// The score of a side. A new one runs up and shakes.
class BattleScoreWidget : public Component {
public:
    Ref<CountingWidget> countingWidget;
    bool UseShake = true;
    float ShakeIntensity = 10, ShakeDecay = 0.02f;
    float Duration = 0.5f; // seconds

    void SetScore(int32_t score, bool force); // force: at once

    void onStart() override {
        if (score_ == -1) countingWidget->Set(0, false);
    }
    void onFrame() override;
    COMPONENT

private:
    int32_t score_ = -1; // none yet
    Ref<Shake> shake_;
    Vector3 place_; // of the number while nothing shakes it
};

// Which of several waves is fought.
class WaveWidget : public Component {
public:
    std::vector<Ref<SceneObject>> points;

    void SetWave(int32_t wave); // from 0; none for any other number
    COMPONENT
};

} // namespace game
