#pragma once

#include "battle/params/MobaBattleParam.h"
#include "client/modes/competitions/TeamArenaBattleSceneParam.h"

namespace game {

namespace NetMsg {
class MobaGameStateChangedNotify;
class MobaKillNotify;
class MobaResultNotify;
class MobaTowerDestroyNotify;
} // namespace NetMsg

// The team arena of a single game server: who kills and destroys scores.
class MobaBattleSceneParam : public TeamArenaBattleSceneParam {
public:
    // --- Set by the stage's author ---
    AuthoredList<MobaSkillBuffSetting> monsterBuffs;
    int32_t scorePerTurretKill = 5, scorePerPlayerKill = 1;

    BattleType battleType() const override { return BattleType::Moba; }
    int32_t myTeamFlag() const override;
    bool IsObserver() const override;
    Items GetOverrideItems(bool myChr, const Monster& monster) const override;
    Routine initTest(std::string fieldId) override { return createMatch("moba.create", std::move(fieldId)); }
    void doInit() override;
    void doStart() override;
    void save(FieldData& data) const override;
    void onFrame() override;
    COMPONENT

private:
    MobaBattleParam& param() const { return *getParam<MobaBattleParam>(); }
    MobaUI* ui() { return static_cast<MobaUI*>(getUI()); }
    void refreshScore();
    void OnStateChangedNotify(const NetMsg::MobaGameStateChangedNotify& msg);
    void OnKillNotify(const NetMsg::MobaKillNotify& msg);
    void OnTowerDestroyNotify(const NetMsg::MobaTowerDestroyNotify& msg);
    void OnGameResult(const NetMsg::MobaResultNotify& msg);

    mutable CostumeOverriderByTeamFlag _costumeOverrider; // once it was asked for
    bool showObserverUI_ = false;                         // who watches has seen that it begins
};

} // namespace game
