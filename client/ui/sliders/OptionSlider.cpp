/*
 * Keeps one whole number in step between a slider, buttons, a text field and a number pad.
 * curValue_ is what counts, and the parts show it. Buttons and pad go through choose and typed
 * text through setValue, which limits the number, while a drag comes in through OnSliderChanged.
 * The flag moving_ tells moves by code from those of the player.
 */
#include "client/ui/sliders/OptionSlider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/app/options/SystemOption.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/assets/text/WithComma.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "engine/look/PartName.h"
#include "engine/templates/Authored.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(OptionSlider, WidgetBase, pointKind, optional(input), optional(tmp_label), slider, optional(minus),
         optional(plus), optional(min), optional(max), optional(numPad), step, isSliderRectOnlyActive, kept_)
AUTHORED_RECORD(OptionSlider::Kept, minValue, maxValue)

void OptionSlider::onCreate() {
    if (input) {
        input->kind = TextInput::Kind::WholeNumber;
        listen(input->editEnded, [this](const std::string& text, TextInput::End) { OnInputChanged(text); });
    }
    const auto handle = [](Button* button, const std::function<void()>& action) {
        if (button) GUIHelper::AddButtonHandler(button, action);
    };
    // Set before the listener is added, so nothing the slider does with its value here is taken
    // for a drag.
    slider->setRange(static_cast<float>(minValue()), static_cast<float>(maxValue()));
    listen(slider->changed, [this](float f) { OnSliderChanged(f); });
    handle(minus, [this] { OnMinus(); });
    handle(plus, [this] { OnPlus(); });
    handle(min, [this] { OnMin(); });
    handle(max, [this] { OnMax(); });
    showNumPad(1);
}

void OptionSlider::showNumPad(int64_t number) {
    // There is no function for confirming, because each key already hands on its number.
    if (numPad) numPad->Show([this](int64_t v) { OnNumPadChanged(v); }, nullptr, number, maxValue());
}

// --- The value ---

int64_t OptionSlider::limited(int64_t v) const {
    // A range from 5 to 3 gives 3, whatever is asked for.
    if (minValue() >= maxValue()) return maxValue();
    // In a range from 10 to 50, the 2 of a typed 25 would otherwise become 10, and the 5 after it
    // would make 105, cut to 50.
    if (!numpadCheckVoid_) v = std::max(v, minValue());
    return std::min(v, maxValue());
}

void OptionSlider::moveSlider(float to) {
    // The former state is put back afterwards, not false, so a nested call does not lift the mark
    // of the outer one.
    const bool before = std::exchange(moving_, true);
    if (isSliderRectOnlyActive) {
        slider->setValue(to);
    } else {
        GUIHelper::setValue(slider, to);
    }
    moving_ = before;
}

// The slider keeps a float, which is exact up to 16 million. So it only tells whether anything moved.
void OptionSlider::setValue(int64_t v) {
    const int64_t before = std::exchange(curValue_, limited(v));
    // The leave to go below the minimum holds for one call only.
    numpadCheckVoid_ = false;
    const auto place = static_cast<float>(curValue_);
    const float placeBefore = slider->value();
    moveSlider(place);
    Invalidate();
    // From 16777216 to 16777217 the slider stays put, as both are the same float. The second test
    // lets such a change count all the same.
    const bool moved = slider->value() != placeBefore || place == static_cast<float>(before);
    if (curValue_ != before && moved) report();
}

void OptionSlider::setRange(int64_t min, int64_t max) {
    // Stored before the value is checked, since setValue limits by it. The initial -1 lies below a
    // minimum of 0, so the first range moves the value to its minimum.
    kept_ = {min, max};
    slider->setRange(static_cast<float>(min), static_cast<float>(max));
    if (curValue_ < min) setValue(min);
    if (curValue_ > max) setValue(max);
    // Comes last, because the pad takes over the new maximum and the value that is left.
    showNumPad(curValue_);
}

void OptionSlider::report() {
    DoInvalidate();
    const auto changed = onValueChanged; // it may be replaced meanwhile
    if (changed) changed(curValue_);
}

// --- What the player does ---

void OptionSlider::choose(int64_t v) {
    setValue(v);
    // Runs also when the value stayed the same, so a pad that went past a limit shows the right
    // number again. Listeners must bear hearing one number repeatedly.
    report();
}

void OptionSlider::move(int64_t by) {
    int64_t to = 0;
    const bool isBeyond = __builtin_add_overflow(curValue_, by, &to);
    // Only a sum beyond 64 bits is caught here. An ordinary one, such as 98 + 5 with a maximum of
    // 100, is cut by setValue.
    choose(!isBeyond ? to : by > 0 ? maxValue() : minValue());
}

void OptionSlider::OnNumPadChanged(int64_t v) {
    numpadCheckVoid_ = true;
    choose(v);
}

void OptionSlider::OnSliderChanged(float f) {
    // Without this, a move by setValue would come back as a rounded float and overwrite the exact
    // number.
    if (moving_) return;
    moveSlider(f); // shows the bar again
    const double rounded = std::nearbyint(double{f});
    // At its ends the slider stands for the exact limits: a maximum of 16777217 would come back
    // from the float as 16777216.
    const int64_t n = f <= slider->minimum()   ? minValue()
                      : f >= slider->maximum() ? maxValue()
                                               : static_cast<int64_t>(rounded);
    // A drag from 3.2 to 3.4 stays at 3 and is not reported.
    if (std::exchange(curValue_, n) != n) report();
}

// A number of more than 32 bits is none, unless the range goes so far.
void OptionSlider::OnInputChanged(const std::string& text) {
    int64_t number = 0;
    const bool isNumber = tryParse(text, number);
    // With a maximum of 100, a typed 500 becomes 100, while 3000000000 is ignored.
    if (isNumber && (std::in_range<int32_t>(number) || !std::in_range<int32_t>(maxValue()))) setValue(number);
    // Puts the current number back over text that was not taken.
    DoInvalidate();
}

// --- Saved options ---

void OptionSlider::init(SystemOption& option) {
    // No listener while the range and the saved value are set, or these would be written back as
    // changes.
    onValueChanged = nullptr;
    option_ = &option;
    setRange(0, 100);
    setValue(option.get());
    onValueChanged = [this](int64_t v) { OnValueChanged(v); };
}

void OptionSlider::OnValueChanged(int64_t v) {
    option_->set(static_cast<int32_t>(v));
}

// --- Its look ---

void OptionSlider::SetInteractive(bool b) {
    GUIHelper::SetInteractable(input, b);
    GUIHelper::SetInteractable(slider, b);
    for (Button* each : {minus.get(), plus.get(), min.get(), max.get()}) GUIHelper::SetInteractable(each, b);
}

void OptionSlider::DoInvalidate() {
    WidgetBase::DoInvalidate();
    // SetValue reports nothing, so this does not lead back into OnNumPadChanged.
    if (numPad) numPad->SetValue(curValue_);
    if (input) {
        // Plain digits, since OnInputChanged parses this text again.
        input->setText(toText(curValue_));
        return;
    }
    const std::string number = WithComma::Convert(curValue_);
    // With donotupdatelabel neither test holds, and the label keeps its text.
    if (pointKind == PointKind::percent) GUIHelper::setText(tmp_label, number + "<size=50%>%");
    if (pointKind == PointKind::none || pointKind == PointKind::piece) {
        const std::string unit = LocalStringMgr::getString("ItemCraftWindow", "countslider.txt_count");
        GUIHelper::setText(tmp_label, number + "<size=50%>" + unit);
    }
}

void OptionSlider::bare() {
    if (!object()->children().empty()) return;
    Flow::addTo(*object());
    SceneObject::create("title", object())->need<Label>().setText(PartName::caption(object()->name));
    // The remaining parts stay absent, which onCreate and DoInvalidate check for.
    for (const char* part : {"minus", "slider", "plus", "tmp_label"}) SceneObject::create(part, object());
}

} // namespace game
