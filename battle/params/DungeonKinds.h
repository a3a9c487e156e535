/*
 * Holds the settings of several kinds of dungeon battle as fields on top of a shared base, and
 * answers through virtual methods how the battle is to be handled. The kinds with areas extend
 * DungeonBattleParam and, apart from the tutorial, let its doSync() run first and then sync their
 * own fields. The two with channels extend BattleParam directly and answer UseChannel() with true.
 * A field travels only if a doSync() names it, so a new one needs a line there too.
 */
#pragma once

#include "battle/params/DungeonBattleParam.h"
#include "core/math/Vector3.h"

namespace game {

// --- With areas ---

// A dungeon whose difficulty the player chose.
class DifficultyDungeonBattleParam : public DungeonBattleParam {
public:
    int32_t difficulty = 0;

protected:
    // Protected, so that only a derived kind can be created, not a bare dungeon with a difficulty.
    DifficultyDungeonBattleParam() = default;
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("difficulty", difficulty);
    }
};

// These four add nothing of their own: the type alone tells them apart, and a field put into their
// base reaches them all.
class ExpDungeonBattleParam : public DifficultyDungeonBattleParam {};
class DailyDungeonBattleParam : public DifficultyDungeonBattleParam {};
class DatingDungeonBattleParam : public DifficultyDungeonBattleParam {};
class BossDungeonBattleParam : public DifficultyDungeonBattleParam {};

// The tutorial's dungeon. None of a dungeon's fields is sent for it.
class TutorialBattleParam : public DungeonBattleParam {
public:
    bool showReadyStartEffect() const override { return false; }

protected:
    // Without the base call, a field added to DungeonBattleParam::doSync() later stays out here
    // too.
    void doSync(ISynchronizer&) override {}
};

class ChaosDungeonBattleParam : public DungeonBattleParam {
public:
    uint64_t masterId = 0; // the character who leads the group

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("masterId", masterId);
    }
};

class InfTowerBattleParam : public DungeonBattleParam {
public:
    int32_t stage = 0;

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("stage", stage);
    }
};

class QuestDungeonBattleParam : public DungeonBattleParam {
public:
    int32_t questId = 0;

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("questId", questId);
    }
};

class WorldBossBattleParam : public DungeonBattleParam {
public:
    int64_t battleStartTick = 0;

    int32_t CurArea() const override { return 0; }
    bool showReadyStartEffect() const override { return true; }
    // By type this is still a DungeonBattleParam, so a cast to it succeeds where this answer is
    // false. The two tests are not interchangeable.
    bool IsDungeon() const override { return false; }

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("battleStartTick", battleStartTick);
    }
};

class GuildRaidBattleParam : public DungeonBattleParam {
public:
    uint64_t guildId = 0;
    uint64_t raidId = 0;
    uint32_t limitTime = 0; // USec at which it ends

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("guildId", guildId);
        s.sync("raidId", raidId);
        s.sync("limitTime", limitTime);
    }
};

class GuildExpDungeonBattleParam : public DungeonBattleParam {
public:
    uint64_t guildId = 0;
    uint64_t dungeonId = 0;
    uint32_t limitTime = 0; // USec at which it ends

protected:
    void doSync(ISynchronizer& s) override {
        DungeonBattleParam::doSync(s);
        s.sync("guildId", guildId);
        s.sync("dungeonId", dungeonId);
        s.sync("limitTime", limitTime);
    }
};

// --- Without areas, but with channels ---

class ResourceDungeonBattleParam : public BattleParam {
public:
    Vector3 savedPos; // does not travel

    bool UseChannel() const override { return true; }

protected:
    void doSync(ISynchronizer&) override {}
};

class NormalDungeonBattleParam : public BattleParam {
public:
    Vector3 savedPos;

    bool UseChannel() const override { return true; }

protected:
    // Here the position does travel, unlike the one in ResourceDungeonBattleParam.
    void doSync(ISynchronizer& s) override { s.sync("savedPos", savedPos); }
};

} // namespace game
