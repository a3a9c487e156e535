#pragma once

#include <functional>

#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"

namespace game {

class SystemOption;

// Chooses a whole number: with a slider, by steps, or typed. It can be bound to a saved option.
//
//     count->setRange(1, owned);
//     count->setValue(1);
class OptionSlider : public WidgetBase {
public:
    GAME_NESTED_ENUM(PointKind, none, piece, // both show a count
                     percent, donotupdatelabel)

    PointKind pointKind = PointKind::none;
    Ref<TextInput> input; // shows the number; each part but the slider may be absent
    Ref<Label> tmp_label; // shows it where there is no input field
    Ref<Slider> slider;
    Ref<Button> minus, plus, min, max;
    Ref<NumPad> numPad;
    int64_t step = 5;
    bool isSliderRectOnlyActive = false; // else the bar is hidden at 0
    std::function<void(int64_t)> onValueChanged;

    int64_t value() const { return curValue_; } // -1 until there is a range or a value
    // Within the range; the maximum where that is empty. A change is reported.
    void setValue(int64_t v);
    void setRange(int64_t min, int64_t max);
    int64_t minValue() const { return kept_.minValue; }
    int64_t maxValue() const { return kept_.maxValue; }

    // Shows a saved option of 0 to 100, and saves each change into it.
    void init(SystemOption& option);
    void SetInteractive(bool b);

    void DoInvalidate() override;
    void onCreate() override;
    void bare() override;
    COMPONENT

private:
    // What a template sets and a copy takes over.
    struct Kept {
        int64_t minValue = 0, maxValue = 100;
        void authored(Authored& fields);
    };
    int64_t limited(int64_t v) const;
    void report();
    void choose(int64_t v);
    void move(int64_t by);
    void OnPlus() { move(step); }
    void OnMinus() { move(-step); }
    void OnMin() { choose(minValue()); }
    void OnMax() { choose(maxValue()); }
    void OnNumPadChanged(int64_t v);
    void OnSliderChanged(float f);
    void OnInputChanged(const std::string& text);
    void OnValueChanged(int64_t v);
    void showNumPad(int64_t number);
    void moveSlider(float to);

    Kept kept_;
    int64_t curValue_ = -1;
    bool numpadCheckVoid_ = false; // the keys may go below the minimum
    bool moving_ = false;          // the slider, by code
    SystemOption* option_ = nullptr;
};

} // namespace game
