/*
 * Puts a 64-bit number together from clicks on buttons. Keys of the keyboard are paired with those
 * buttons in onCreate, and onFrame turns a key into a click, so both ways run the same handlers.
 * Digits and editing keys end in edit, which limits and shows the number and then tells OnChanged.
 * Confirming or cancelling hides the pad until the next Show.
 */
#include "client/ui/sliders/NumPad.h"

#include <algorithm>
#include <limits>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/InnerPanel.h"
#include "core/text/NumberText.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameOrder.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Presses.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/layout/Flow.h"

namespace game {

AUTHORED(NumPad, Component, optional(num), btnParents, optional(Btn_Confirm), optional(Btn_Cancel),
         optional(Btn_Backspace), optional(Btn_Max), optional(Btn_Clear))

void NumPad::onCreate() {
    for (Button* const each : btnParents->allInTree<Button>()) {
        int32_t digit = 0;
        const bool isDigit = tryParse(each->object()->name, digit) && digit >= 0 && digit < 10;
        if (isDigit)
            keys_.push_back({Key{static_cast<uint8_t>(static_cast<int32_t>(Key::digit0) + digit)}, each});
    }
    // A button that is absent goes in as null, and onFrame skips it.
    keys_.push_back({Key::backspace, Btn_Backspace});
    keys_.push_back({Key::enter, Btn_Confirm});
    const auto handle = [](Button* key, const std::function<void()>& action) {
        if (key) GUIHelper::AddButtonHandler(key, action);
    };
    // Also binds buttons whose names are no digits; OnBtn tells them apart.
    for (Button* each : btnParents->allInTree<Button>()) {
        GUIHelper::AddButtonHandler2(each, [this](SceneObject& button) { OnBtn(button); });
    }
    handle(Btn_Confirm, [this] {
        const Action confirmed = OnConfirmed_; // it may show the keys again
        hide();
        if (confirmed) confirmed(num_);
    });
    handle(Btn_Cancel, [this] { hide(); });
    if (Btn_Cancel) InnerPanel::on(this, [this] { hide(); });
    handle(Btn_Backspace, [this] { OnBackspace(); });
    handle(Btn_Max, [this] { OnMax(); });
    handle(Btn_Clear, [this] { OnClear(); });
}

// Before others read the keys.
int NumPad::frameOrder() const {
    return FrameOrder::modules;
}

void NumPad::onFrame() {
    // Goes over a copy, so the loop does not depend on what a click sets off.
    for (const auto& [key, button] : std::vector(keys_)) {
        if (!Input::wentDown(key) || TextInput::focused() || !button || !button->object()->active()) continue;
        if (!Pointer::reaches(*button->object())) continue; // something lies over it
        Input::use(key);
        Presses::clickByKey(*button);
    }
}

void NumPad::Show(Action OnChanged, Action OnConfirmed, int64_t defval, int64_t maxVal) {
    OnChanged_ = std::move(OnChanged);
    OnConfirmed_ = std::move(OnConfirmed);
    num_ = defval;
    first_ = true;
    // Comes after the number is set, because it also limits and shows it: a default of 50 with a
    // maximum of 20 starts as 20. OnChanged is not told.
    SetMax(maxVal);
    object()->setActive(true);
}

void NumPad::SetMax(int64_t maxVal) {
    maxVal_ = maxVal;
    if (auto* most = Btn_Max ? Btn_Max->object()->getInTree<Label>() : nullptr) {
        if (auto* text = most->object()->get<LabelLocalFormat>()) text->textSetByCode = true;
        GUIHelper::setFormat2(most, "MAX\n({0})", maxVal);
    }
    Refresh();
}

void NumPad::Refresh() {
    // Only the top is limited; a negative number stays.
    num_ = std::min(num_, maxVal_);
    GUIHelper::setLong(num, num_, true);
}

// Unlike edit it tells no listener, so OnChanged may call it without being called again.
void NumPad::SetValue(int64_t v) {
    num_ = v;
    Refresh();
}

// --- Keys ---

void NumPad::edit(int64_t number) {
    SetValue(number);
    const Action changed = OnChanged_; // it may show the keys anew
    if (changed) changed(num_);
}

void NumPad::OnBtn(const SceneObject& button) {
    // The maximum key may lie among the digits and must not use up the first press: after it, the
    // next digit still replaces the number.
    if (first_ && !(Btn_Max && Btn_Max->object() == &button)) {
        num_ = 0;
        first_ = false;
    }
    int32_t digit = 0;
    const bool isDigit = tryParse(button.name, digit);
    // Checked before multiplying, since signed overflow is undefined. 922337203685477580 still
    // takes a 7, which gives the largest int64_t, but not an 8.
    const bool fits = num_ <= (std::numeric_limits<int64_t>::max() - digit) / 10;
    // With a maximum of 100, a 5 after 12 makes 125, which edit cuts to 100. A number too long for
    // 64 bits becomes the maximum directly.
    edit(!isDigit ? num_ : fits ? num_ * 10 + digit : maxVal_);
}

void NumPad::bare() {
    if (!object()->children().empty()) return;
    Flow::addTo(*object());
    SceneObject::create("num", object());
    SceneObject* digits = SceneObject::create("btnParents", object());
    Rect::of(*digits);
    Flow::addTo(*digits);
    // The names have to be bare digits, as onCreate and OnBtn parse them.
    for (int32_t digit = 0; digit < 10; ++digit) {
        SceneObject::create(toText(digit), digits)->need<Button>();
    }
    for (const char* key : {"Btn_Max", "Btn_Clear", "Btn_Backspace", "Btn_Cancel", "Btn_Confirm"}) {
        SceneObject::create(key, object());
    }
}

} // namespace game
