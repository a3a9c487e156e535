#pragma once

#include <vector>

#include "client/battle/scenes/BattleSceneParam.h"
#include "client/field/layout/SpawnPoint.h"

namespace game {

namespace NetMsg {
class DungeonResult;
}

// The dungeon of a quest. Somebody may be there whom the hero protects: the attempt has failed when either of
// them falls. Whoever wins goes back to where he was by himself.
class QuestDungeonSceneParam : public BattleSceneParam {
public:
    using Vips = std::vector<Ref<FieldSettingSpawn>>;

    static void GoToBattle(const std::string& dungeonId, int32_t questId);
    static void LeaveQuestDungeon();

    bool isVip(const Monster& monster) const; // one of that race
    Routine initTest(std::string fieldId) override;
    void doStart() override {}
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    COMPONENT

protected:
    virtual Vips whomToProtect() const = 0; // some may be none
    // Makes them known to the field, for tools. Numbered ones take the place of all that it knew.
    void saveVips(FieldData& data, bool areNumbered) const;
    static uint64_t uidOf(FieldSettingSpawn& spawn, const std::string& label); // the same again

    virtual void OnGameResult(const NetMsg::DungeonResult& result);
    void hearResult();

private:
    Routine setGameResult(bool win);
    void tellFailure() const;
};

} // namespace game
