#pragma once

#include "client/battle/view/UnitLink.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class HeroControlWidget;

// One skill of the hero: a tap uses it.
class HeroSkillBtn : public WidgetBase {
public:
    int32_t slotUIUnlock = 99; // which one: 99 is the attack, 100 to 105 are those in the character's slots
    Ref<Image> icon;
    Ref<Slider> cooltimeSlider;
    Ref<Label> tmp_cooltimeLabel;

    void init(Monster& hero, HeroControlWidget& control);

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void onTab();

    UnitLink hero_;
    Ref<HeroControlWidget> control_;
    int32_t skillType_ = -1; // none
};

} // namespace game
