#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/device/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Keys with which a player enters a number up to a maximum.
class NumPad : public Component {
public:
    using Action = std::function<void(int64_t)>;

    Ref<Label> num;              // may be absent, as each of the command keys may
    Ref<SceneObject> btnParents; // has the digits, buttons with the names "0" to "9"
    Ref<Button> Btn_Confirm, Btn_Cancel, Btn_Backspace, Btn_Max, Btn_Clear;

    // The first digit replaces `defval`. OnChanged hears of every key that edits the number, OnConfirmed of
    // the last one; both may be absent.
    void Show(Action OnChanged, Action OnConfirmed, int64_t defval, int64_t maxVal);
    void Refresh();
    void SetMax(int64_t maxVal); // the number stays as far as it can
    void SetValue(int64_t v);
    int64_t GetValue() const { return num_; }
    void ForceFirst(bool b) { first_ = b; } // whether the next digit replaces the number

    void onCreate() override;
    int frameOrder() const override;
    void onFrame() override;
    void bare() override;
    COMPONENT

private:
    void OnBtn(const SceneObject& button);
    void OnMax() { edit(maxVal_); }
    void OnClear() { edit(0); }
    void OnBackspace() { edit(num_ / 10); }
    void edit(int64_t number);
    void hide() { object()->setActive(false); }

    bool first_ = true;
    int64_t num_ = 0;
    int64_t maxVal_ = 0;
    Action OnChanged_, OnConfirmed_;
    std::vector<std::pair<Key, Ref<Button>>> keys_; // of the keyboard, which click these
};

} // namespace game
