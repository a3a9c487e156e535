#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/battle/scenes/Sides.h"
#include "client/battle/scenes/TeamBattleSceneParam.h"
#include "client/field/layout/SpawnPoint.h"
#include "client/modes/competitions/TeamArenaUI.h"
#include "client/modes/watching/ObserverManager.h"
#include "data/field/kinds/MobaData.h"

namespace game {

// What the author of a stage has set for a buff of a team arena.
struct MobaSkillBuffSetting {
    struct Unit : MobaSkillBuffUnit {
        // "MaxHp 50%", "MaxHp 200 MobaMonsterBuff_1": the last one is the state that shows it.
        static Unit Parse(std::string_view text);
    };

    AuthoredList<Ref<FieldSettingSpawn>> spawns; // whoever kills one of these gets it
    AuthoredList<Unit> buffs;
    float duration = 0; // seconds
    bool isTeamBuff = false;

    MobaSkillBuffList ToUnit() const;
    static List<MobaSkillBuffList> toData(const AuthoredList<MobaSkillBuffSetting>& settings);

    void authored(Authored& fields);
};

// Two teams with towers. The server decides it, and others may watch.
class TeamArenaBattleSceneParam : public TeamBattleSceneParam {
public:
    int64_t startTick = -1; // of the game, at which the match begins. -1 until it is known

    // --- Set by the stage's author ---
    int32_t maxTeamMemberCount = 0;
    float playTimeLimitInSec = 0, startDelayInSec = 0;
    std::vector<ItemType> teamItem0, teamItem1; // what the teams wear

    virtual bool IsObserver() const = 0; // the player only watches
    void DestroyUI();                    // also ends the watching

    TeamArenaUI* getUI() override { return ui_; }
    void onEntityAdded(Entity& entity) override;
    void onEntityRemoved(Entity& entity) override;
    bool GetHudTypeSub(const Monster& monster, HudTypeSub& hudTypeSub) const override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    // Makes the battle's interface. For doInit, as in VersusBattleSceneParam.
    template <class UI, class Users>
    void createUI(const Users& users) {
        if (IsObserver()) {
            ObserverManager::TeamIds sides[2];
            for (const auto& user : users) {
                if (user && (user->teamFlag == 0 || user->teamFlag == 1))
                    sides[user->teamFlag].push_back(user->uid);
            }
            ObserverManager::Instance->SetObserverData(*simul(), battleType(), sides[0], sides[1]);
        }
        ui_ = IsObserver() ? ObserverManager::getUI<UI>() : createDungeonUI<UI>();
    }
    void doStartBattle(int64_t tick); // then it begins; -1 changes nothing
    // Has the server make a match by a command, after asking whether to fight in it or to watch.
    static Routine createMatch(std::string command, std::string fieldId);
    void onNewBattle() override { startTick = -1; }

private:
    Ref<TeamArenaUI> ui_;
};

} // namespace game
