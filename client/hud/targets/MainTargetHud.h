#pragma once

#include "client/battle/view/UnitLink.h"
#include "client/field/npcs/LobbyNpc.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class BattleSimulation;
class HPBarWidget;
class HeroPortraitWidget;
class MonsterAttributeIcon;
class PickedPlayerHUD;

// Whom the hero has in view: an enemy, another player or an NPC.
class MainTargetHud : public Component {
public:
    GAME_NESTED_ENUM(MainTargetType, None, Monster, Npc)

    Ref<SceneObject> root;
    Ref<HeroPortraitWidget> portrait;
    Ref<Label> tmp_name, tmp_remainTime; // until it vanishes by itself
    Ref<HPBarWidget> hpGauge;
    Ref<MonsterAttributeIcon> monsterAttributeIcon;
    Ref<Button> Btn_Close;
    Ref<PickedPlayerHUD> pickedPlayerHUD; // closes with it; or none

    // None clears it. A boss has its health on a panel of its own.
    void Set(Monster* target, const BattleSimulation* simul, bool inBossHud = false);
    void Set(LobbyNpc* npc);
    void RefreshTargetInfo(); // its name or level is another one
    MainTargetType curTargetType() const { return curTargetType_; }
    bool isMonsterTarget() const { return curTargetType_ == MainTargetType::Monster; }
    Monster* target() const { return target_; }
    LobbyNpc* targetNpc() const { return targetNpc_; }

    void OnClose(); // the hero looks at nobody
    void OnClickClose();

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void TargetClear();
    void SetTargetInfo(Monster& monster);
    void hide();
    void showBottom(bool show);
    void showLowerPart(bool show);
    void checkSight(const Vector3& targetPos);
    bool paused() const;

    MainTargetType curTargetType_ = MainTargetType::None;
    UnitLink target_;
    Ref<LobbyNpc> targetNpc_;
    const BattleSimulation* simul_ = nullptr;
    float distanceCheckDelay_ = 0;
    bool isBoss_ = false;
};

} // namespace game
