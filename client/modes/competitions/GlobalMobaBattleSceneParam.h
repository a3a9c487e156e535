#pragma once

#include "battle/params/GlobalMobaBattleParam.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/modes/competitions/GlobalMobaUI.h"
#include "client/modes/competitions/TeamArenaBattleSceneParam.h"
#include "data/field/kinds/GlobalMobaData.h"

namespace game {

namespace NetMsg {
class GlobalMobaResultNotify;
}

// The team arena in which guilds of several game servers meet: whoever does not fight for
// one of the two watches.
class GlobalMobaBattleSceneParam : public TeamArenaBattleSceneParam {
public:
    // --- Set by the stage's author ---
    struct Level : LvUpgradeInfo {
        void authored(Authored& fields);
    };
    struct MonsterSpawns : GlobalMobaMonsterSpawnInfo {
        void authored(Authored& fields);
    };
    std::vector<Level> lvUpgradeInfo;
    std::vector<Ref<FieldSettingNpc>> minions; // that each of these levels sends out
    AuthoredList<MobaSkillBuffSetting> dropBoxBuffs;
    float dropBoxRegenTimeInSec = 0;
    MonsterSpawns monsterSpawnInfo;

    BattleType battleType() const override { return BattleType::GlobalMoba; }
    int32_t CalcTeamFlag(uint64_t guildId) const; // 0 red, 1 blue, -1 for neither
    int32_t myTeamFlag() const override;
    bool IsObserver() const override { return myTeamFlag() == -1; }
    Routine initTest(std::string fieldId) override {
        return createMatch("globalmoba.create", std::move(fieldId));
    }
    void doInit() override;
    void onEntityAdded(Entity& entity) override;
    void onEntityRemoved(Entity& entity) override;
    void save(FieldData& data) const override;
    COMPONENT

private:
    int32_t sideOf(uint64_t teamId, uint64_t guildId) const; // as CalcTeamFlag, but -1 for who watches
    GlobalMobaBattleParam& param() const { return *getParam<GlobalMobaBattleParam>(); }
    GlobalMobaUI* ui() { return static_cast<GlobalMobaUI*>(getUI()); }
    template <class Notify>
    void showInUI(void (GlobalMobaUI::*show)(const Notify&)) {
        addMsgHandler<Notify>([this, show](const Notify& msg) {
            if (ui()) (ui()->*show)(msg);
        });
    }
    void OnGameResult(const NetMsg::GlobalMobaResultNotify& msg);
    void setMinions(std::vector<LvUpgradeInfo>& levels) const;
};

} // namespace game
