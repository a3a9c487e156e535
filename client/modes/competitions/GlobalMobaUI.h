#pragma once

#include <array>

#include "client/field/maps/MinimapMark.h"
#include "client/modes/competitions/TeamArenaUI.h"

namespace game {

class GlobalMobaBattleParam;
class GlobalMobaTeamLevelUpPopUp;
class MinimapWidget;

namespace NetMsg {
class GlobalMobaKillNotify;
class GlobalMobaMainSyncNotify;
class GlobalMobaTowerDestroyNotify;
} // namespace NetMsg

// A side of the arena between game servers.
class GlobalMobaSideWidget : public Component {
public:
    Ref<Image> guildMark;
    Ref<Label> tmpGuildName, tmpTeamLevel;
    Ref<Slider> gauge, exp; // what its main tower still has, and the way to the team's next level
    COMPONENT
};

class GlobalMobaUI : public TeamArenaUI {
public:
    Ref<GlobalMobaSideWidget> red, blue;
    Ref<MinimapWidget> minimap;    // in place of the usual one: it tells the sides apart
    Ref<SceneObject> end_observer; // for those who watch: who has won
    Ref<Image> end_guildMark;
    Ref<Label> tmpEndGuild;
    Ref<GlobalMobaTeamLevelUpPopUp> teamLevelUpPopup;

    void Refresh(); // the guilds
    void onResult(int32_t winTeamFlag, int32_t myTeamFlag);
    void OnKillNotify(const NetMsg::GlobalMobaKillNotify& notify);
    void OnTowerDestroyNotify(const NetMsg::GlobalMobaTowerDestroyNotify& notify);
    void OnTowerSyncNotify(const NetMsg::GlobalMobaMainSyncNotify& notify);
    void SelectHero_Observer(Entity* entity); // whom a spectator follows, or none
    // None for what the map does not show.
    static MinimapMark::MarkType CalcMarkType(Entity& entity, const GlobalMobaBattleParam& param);

    void OnExit() override { askToLeave({}, "confirm_exit_globalmoba"); }
    void onEntityAdded(Entity& entity) override;
    void onEntityRemoved(Entity& entity) override;
    void init(BattleSimulation& simulation) override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    const GlobalMobaBattleParam* param() const; // or none
    void initMinimap(BattleSimulation& simulation);
    void showLevels();
    void CheckShowTeamLevelUpPopup(int32_t teamFlag, int32_t level);
    void ShowTeamLevelUpPopup(int32_t teamFlag);

    std::array<int32_t, 2> toldLevels_{}; // of the teams, from 0
};

} // namespace game
