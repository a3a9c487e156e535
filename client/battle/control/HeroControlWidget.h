#pragma once

#include <vector>

#include "client/battle/control/HeroSkillBtn.h"
#include "client/ui/drag/SingleJoystick.h"
#include "engine/loop/FrameOrder.h"
#include "engine/ui/Button.h"

namespace game {

class ClientProxy;
class CombatantStateHudWidget;
class HeroController;
class PickedPlayerHUD;
class Skill;
class SkillUseHandler;
class WorldProxy;

// The player's stick, keys and skills, and how the hero is.
class HeroControlWidget : public WidgetBase {
public:
    Ref<Slider> hpGauge, mpGauge;
    Ref<Label> tmp_level;
    Ref<CombatantStateHudWidget> stateHud;
    Ref<PickedPlayerHUD> pickHUD;
    Ref<SingleJoystick> joystick;
    Ref<Button> autoBattle;
    std::vector<Ref<HeroSkillBtn>> heroSkillBtns;

    // Handler and controller stay until clear.
    void init(Monster& monster, WorldProxy& worldProxy, SkillUseHandler& useHandler,
              HeroController& heroController);
    void clear();

    // --- What the player does ---
    Vector3 getPadDir() const; // on the ground, zero while he lets the hero alone
    bool useSkill(Skill& skill);
    void moveToNpc(ClientProxy& proxy); // he goes there and uses it
    // Auto play ends before.
    void moveTo(const std::string& fieldId, const Vector3& pos, float dist,
                std::function<void(bool completed)> onFinished);
    void OnOperateByWorldevent(ClientProxy& proxy);
    void toggleAutoBattle();
    void rideVehicle(bool on); // unless he cannot move

    // --- What happens to the hero ---
    void stopMove();
    void onHeroTakeDamage(Monster* attacker);
    void onHeroDied();

    void onCreate() override;
    int frameOrder() const override { return FrameOrder::mainUI; }
    void onFrame() override;
    COMPONENT

private:
    void OnBgClick();
    Routine operateAfterWalk(Ref<ClientProxy> proxy);

    UnitLink monster_;
    Ref<WorldProxy> worldProxy_;
    SkillUseHandler* useHandler_ = nullptr;
    HeroController* heroController_ = nullptr;
};

} // namespace game
