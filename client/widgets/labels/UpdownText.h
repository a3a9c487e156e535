#pragma once

#include <cstdint>

#include "client/battle/scenes/ArenaResult.h"
#include "engine/animation/Ease.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

// A rating that runs from what it was before a match to what it is now, behind an arrow.
class UpdownText : public Component {
public:
    Ref<Rect> up, down, draw; // of these the one for the result is shown
    Ref<Label> txt;
    int32_t space = 5; // between both
    Ease ease = Ease::OutQuad;
    float duration = 2, delay = 0; // seconds
    bool withComma = true;

    void Set(int32_t before, int32_t after, ArenaResult aranaResult);
    void setCur(int32_t val); // the number that it shows
    int32_t getCur() const { return curval_; }
    void Layout(); // puts the arrow for the result before it
    COMPONENT

private:
    ArenaResult result_ = ArenaResult::Draw;
    int32_t curval_ = 0;
};

} // namespace game
