#pragma once

#include <memory>

#include "client/modes/dungeons/QuestDungeonSceneParam.h"
#include "client/modes/dungeons/QuestDungeonUIs.h"

namespace game {

class IPathData;

// The hero goes with somebody, whose way is the way for him, too.
class QuestDungeonEscortBattleSceneParam : public QuestDungeonSceneParam {
public:
    Ref<QuestDungeonEscortUI> ui;
    Ref<FieldSettingSpawn> vip, vip1, vip2, vip3;
    std::shared_ptr<const IPathData> pathData; // null where the first of them has no way

    BattleType battleType() const override { return BattleType::QuestDungeon_Escort; }
    DungeonUI* getUI() override { return ui; }
    void doInit() override;
    void doStart() override;
    // The quest goes on until the server tells the result.
    HeroBehaviour::Status onQuestActionUpdate(Monster& hero, SkillUseHandler& useHandler,
                                              bool isIdle) override;
    void save(FieldData& data) const override;
    COMPONENT

protected:
    Vips whomToProtect() const override { return {vip, vip1, vip2, vip3}; }
};

} // namespace game
