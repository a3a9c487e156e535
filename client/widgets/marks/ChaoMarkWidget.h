#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "data/characters/ChaoGrade.h"
#include "engine/ui/Graphic.h"

namespace game {

// The badge of a character who kills others, beside its name.
class ChaoMarkWidget : public WidgetBase {
public:
    Ref<Image> sprite;
    bool setNative = true; // the badge is as large as its picture

    void Set(ChaoGrade step); // None hides it
    void setAlpha(float alpha);
    COMPONENT

private:
    ChaoGrade step_ = ChaoGrade::None; // whose picture it has
};

} // namespace game
