#pragma once

#include <functional>

#include "client/store/results/StoreResultItem.h"

namespace game {

// The large card in the middle of the screen, as which a good one is turned over. It flies there from its
// place, and back.
class StoreResultMoveAnimation : public WidgetBase {
public:
    Ref<StoreResultItem> resultItem;

    void Init() { Clear(); } // before its window is shown
    // With `autoMoveBack` it flies back by itself, else at a click. Both actions may be absent.
    void MoveAndOpen(const StoreResultElem& elem, const Vector3& startPos, bool autoMoveBack,
                     GradeType highGradeEffect, std::function<void()> onFlipComplete,
                     std::function<void()> onMoveBackComplete);
    void OnClick();                                        // back, once it is turned over
    void OnClickExit(const std::function<void()>& action); // runs it then, in place of that
    void Clear();
    COMPONENT

private:
    void MoveBack();
    Routine turnOver(bool autoMoveBack, std::function<void()> onFlipComplete);

    Vector3 startPos_;
    std::function<void()> onMoveBackComplete_;
    bool canReturn_ = false;
    Running turning_;
};

} // namespace game
