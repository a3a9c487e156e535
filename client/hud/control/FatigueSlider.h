#pragma once

#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class FatigueState;
class TeamTable;

// How tired the hero is of fighting, or of gathering. A tap tells what that means for him.
class FatigueSlider : public Component {
public:
    GAME_NESTED_ENUM(FatigueType, Battle, Resrc)

    FatigueType fatigueType = FatigueType::Battle;
    Ref<Image> gaugeImg, headImg;
    Ref<SceneObject> objPopup;
    Ref<Label> detailText;
    Ref<Button> Btn_showPopUp;
    std::vector<std::string> colors; // of the words about each step, such as "62D17A"

    // Whether it makes a difference at all.
    static bool SupportFatigue(FatigueType fatigueType);
    void OnFaigueSliderClicked();

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    float fatigueOf(const TeamTable& team) const;
    static float rateOf(const FatigueState& state, FatigueType type);
    void showDetails(float fatigue, int32_t step, const FatigueState& state);
    Routine CoPopupTimer();

    int32_t fatigueStateIdx_ = -1;
    Running popupTimer_;
};

} // namespace game
