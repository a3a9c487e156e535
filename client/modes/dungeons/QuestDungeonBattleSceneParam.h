/*
 * Declares the quest dungeons for plain fights, for defence and for a single boss. Each gives the
 * base class its battle type, its panel and the list of those to protect; from that list the base
 * decides whose death counts as failure and which ids are saved.
 */
#pragma once

#include "client/modes/dungeons/QuestDungeonSceneParam.h"
#include "client/modes/dungeons/QuestDungeonUIs.h"

namespace game {

// The kind whose areas can have a time limit of their own, which the panel shows when doStartArea
// tells it of the area.
class QuestDungeonBattleSceneParam : public QuestDungeonSceneParam {
public:
    Ref<QuestDungeonUI> ui;
    Vips vips;

    BattleType battleType() const override { return BattleType::QuestDungeon; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    Vips whomToProtect() const override { return vips; }
};

// The hero holds out for some time.
class QuestDungeonDefenseBattleSceneParam : public QuestDungeonSceneParam {
public:
    Ref<QuestDungeonDefenseUI> ui;
    // save copies it into the field data, and the panel takes its countdown from there.
    float totalTime = 30; // seconds
    Ref<FieldSettingSpawn> vip, vip2, vip3, vip4;

    BattleType battleType() const override { return BattleType::QuestDungeon_Defense; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    Routine doStartArea(int32_t area, NetMsg::AreaStartedNotify notify) override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    // Those that are not set stay in the list as empty refs, so each keeps its number when saved:
    // vip3 is number 2 even when vip2 is missing.
    Vips whomToProtect() const override { return {vip, vip2, vip3, vip4}; }
};

// The boss may give up before he dies.
class QuestDungeonSingleBossBattleSceneParam : public QuestDungeonSceneParam {
public:
    Ref<QuestDungeonSingleBossUI> ui;
    Ref<FieldSettingSpawn> boss;
    // Only a value of exactly 0 lets OnGameResult fell the companions after a win.
    float clearBossHpRate = 0; // what he has left then; 0 when he fights to the end
    Vips vips;

    BattleType battleType() const override { return BattleType::QuestDungeon_SingleBoss; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    Vips whomToProtect() const override { return vips; }
    // Adds the fall of the companions and then leaves rewards and exit to the base class.
    void OnGameResult(const NetMsg::DungeonResult& result) override;
};

} // namespace game
