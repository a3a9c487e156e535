#pragma once

#include "client/battle/view/UnitLink.h"
#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class AvatarGuildSchema;
class HPBarWidget;
class HeroPortraitWidget;

// A player whom somebody watches: who he is, how he is, and what changes his abilities. With a tap the camera
// follows him.
class ObserverPlayerWidget : public Component {
public:
    Ref<HeroPortraitWidget> avatarWidget;
    Ref<Label> tmp_name;
    Ref<HPBarWidget> hpGauge;
    Ref<Slider> mpGauge;
    Ref<Label> tmp_mp; // optional
    Ref<SmartGrid> gridBuff;
    Ref<SceneObject> objDie, objSelected;
    Ref<Button> btnPicking;

    // Shows a player. Without a card, which may come later, he looks as his unit does.
    void SetPlayer(Monster& monster, const AvatarGuildSchema* card, bool selected);
    void Clear(); // there is nobody to see

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void OnClick() const;
    void UpdateBuff();
    void UpdateHeroGauge();
    void CheckDie();
    void UpdateMPGauge();

    UnitLink monster_;
    float mp_ = -1, maxMp_ = -1; // as they are drawn
};

} // namespace game
