#pragma once

#include "client/battle/control/quests/QuestBehaviour.h"
#include "core/containers/Maybe.h"
#include "core/generic/Event.h"
#include "core/values/RaceType.h"

namespace game {

class NpcPointData;

// Where the hero fights for a quest.

// Monsters of the task's races, wherever they live.
class QuestBehaviour_HuntMonster final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;
    // The nearest enemy in its sight, of these races unless there are none. Null for nobody.
    static Monster* findTarget(Monster& monster, const List<RaceType>& raceTypes);

protected:
    GetQuestPositionResult getQuestPosition(Monster& hero, Vector3& pos, float& dist) override;
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;

private:
    const NpcPointData* spawnArea_ = nullptr; // where he waits for them, or null
};

// The hero enters the task's dungeon.
class QuestBehaviour_EnterDungeon final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;
    static Event<const std::string& /*dungeonId*/, int32_t /*questId*/> begun;

protected:
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
};

// The hero enters the task's dungeon, and fights there as that kind of battle wants it: by auto battle, if it
// says nothing else.
class QuestBehaviour_ClearDungeon final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    GetQuestPositionResult getQuestPosition(Monster& hero, Vector3& pos, float& dist) override;
    void onStart(Monster& hero, SkillUseHandler& useHandler) override;
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
    void onStop(Monster* hero, SkillUseHandler& useHandler) override;
};

// A battle that the player enters from a window: it opens, and the rest is up to him.
class QuestBehaviour_Dungeon final : public QuestBehaviour {
public:
    using QuestBehaviour::QuestBehaviour;

protected:
    Status onAction(Monster& hero, SkillUseHandler& useHandler, bool isIdle) override;
};

} // namespace game
