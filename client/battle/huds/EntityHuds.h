#pragma once

#include "client/battle/huds/HudBase.h"
#include "client/battle/huds/OperateBtn.h"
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

// What stands over a thing that the hero can use, with the button for it.
template <class T>
class OperatableHud : public HudBase<T> {
public:
    Ref<SceneObject> operateBtnPivot; // where the button stands
    Ref<OperateBtn> operateBtn;       // or none

    void showOperateButton(bool show) {
        if (operateBtn) operateBtn->object()->setActive(show);
    }
    void setColor(const Color& color) {
        if (operateBtn) operateBtn->setColor(color);
    }

protected:
    void createOperateBtn(const TexturePath& icon, NpcType type = NpcType::None);
};

class FlagHud : public OperatableHud<FlagProxy> {
public:
    static const TexturePath IconPath;

    void init(FlagProxy& proxy) override;
    COMPONENT
};

class SkyLightTowerHud : public OperatableHud<SkyLightTowerProxy> {
public:
    static const TexturePath IconPath;
    Ref<Slider> remainCountSlider; // how often it can still be captured

    void init(SkyLightTowerProxy& proxy) override;
    void Invalidate() override;
    COMPONENT
};

class NpcHud : public OperatableHud<LobbyNpc> {
public:
    static const TexturePath IconPath_Fishing, IconPath_Mining, IconPath_Gathering,
        IconPath_CastleBattleTowerPoint;

    Ref<Image> questTarget, questReward, shopIcon;
    Ref<SceneObject> textObj;
    Ref<Label> tmp_text;

    static bool Check(const LobbyNpc& proxy); // whether players read anything over it

    void init(LobbyNpc& proxy) override;
    void destroy() override;
    void Invalidate() override;
    bool checkVisible() override;
    void onEnable() override;

    void setQuest(bool reward); // a quest leads to it: to do something, or for the reward
    void clearQuest();
    COMPONENT

private:
    void createButton();
    void setName(const std::string& name, NpcType type);
    void setShop();
};

} // namespace game
