#pragma once

#include "client/battle/control/HudBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class ChaosProxy;
class FlagProxy;
class LobbyNpc;
class SkyLightTowerProxy;

// What stands over the things of a battle that do not fight. Its button sends the hero there to use them, and
// is there while he can.

class ChaosHud : public HudBase<ChaosProxy> {
public:
    void init(ChaosProxy& proxy) override;
    COMPONENT
};

class FlagHud : public HudBase<FlagProxy> {
public:
    Ref<Button> operateBtn;

    void init(FlagProxy& proxy) override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT
};

class SkyLightTowerHud : public HudBase<SkyLightTowerProxy> {
public:
    Ref<Button> operateBtn;
    Ref<Slider> remainCountSlider; // how often it can still be captured

    void init(SkyLightTowerProxy& proxy) override;
    void Invalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT
};

class NpcHud : public HudBase<LobbyNpc> {
public:
    Ref<Label> tmp_text;

    void init(LobbyNpc& proxy) override;
    void Invalidate() override;
    COMPONENT
};

} // namespace game
