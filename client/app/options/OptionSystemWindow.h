#pragma once

#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/OptionRadio.h"
#include "client/ui/windows/WidgetWindow.h"

namespace game {

// The settings of this device: OptionManager has what each of them means.
class OptionSystemWindow : public WidgetWindow {
public:
    Ref<OptionRadio> refreshRate, shadow, antialiasing, myEffectOnly, grapicQuality;
    Ref<OptionSlider> bgm, sfx, voice;
    Ref<OptionRadio> downloadOption, savingmode, skillVoice, grassvisible, hudvisible, monsterHudVisible,
        petHudVisible, dmgvisible, notification, fixedGamePad, autoStoryProgress;
    Ref<OptionSlider> storySpeed;
    // A template may lack these.
    Ref<OptionRadio> cameraShake, hideCompleteRewards, hudStateVisible, hidePlayer, autoQuestProgress;

    void Show(bool show) override;
    COMPONENT

private:
    void EnsureInited();

    bool _inited = false;
};

} // namespace game
