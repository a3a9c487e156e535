#pragma once

#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// How much there is of something: a bar and a text.
class Progress : public Component {
public:
    // The colour of the bar up to a share, 0 to 1. The first one that fits counts.
    struct ColorSetting {
        float rate = 0;
        Color color{1, 0, 0, 1};
        void authored(Authored& fields);
    };

    Ref<Label> labelText; // may be absent, as the gauge may
    Ref<Slider> gauge;
    std::vector<ColorSetting> colorSettings;

    void Set(int64_t cur, int64_t max); // "1,500 / 20,000"; a full bar when max is 0
    void SetLabel(int64_t cur, int64_t max);
    void SetPercent(int64_t cur, int64_t max); // "7.5%"
    void bare() override;
    COMPONENT

private:
    void show(float rate);
};

} // namespace game
