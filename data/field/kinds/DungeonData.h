/*
 * Describes dungeons as subclasses of FieldData that differ in two ways: members of their own, and
 * overrides that answer questions about the field, such as whether vehicles may be ridden. Code
 * holding a FieldData can thus ask without knowing the kind. Classes with members of their own
 * override sync to pass them on; those without inherit it.
 */
#pragma once

#include "core/time/DayOfWeek.h"
#include "data/characters/JobType.h"
#include "data/field/FieldData.h"
#include "data/quests/AchievementTaskType.h"
#include "data/quests/ContentType.h"

namespace game {

// Declared with its underlying type, which is enough to hold a member of this enum by value
// without the full list of items. The type must match the one at the definition.
enum class ItemType : int32_t;

// The dungeons of single characters and parties. Those of quests are in QuestDungeonData.h.

class NormalDungeonData : public FieldData {
public:
    int32_t recommendedLevel = 0;

    bool shouldShowAutoBattleWindow() const override { return true; }
    ContentType GetContentType() const override { return ContentType::Battle_NormalDungeon; }
    void sync(ISynchronizer& s) override;
};

class BossDungeonData : public FieldData {
public:
    ContentType contentType = ContentType::None; // which of the boss dungeons it is
    // Sunday doubles as the initial value, so it cannot serve as a sign that no day was set.
    DayOfWeek dayOfWeek = DayOfWeek::Sunday;
    List<int32_t> limitLevels;
    AchievementTaskType achievementType = AchievementTaskType::None;

    // The same for each boss dungeon; contentType above holds the finer distinction.
    ContentType GetContentType() const override { return ContentType::Battle_BossDungeon; }
    void sync(ISynchronizer& s) override;
};

class ExpDungeonData : public FieldData {
public:
    ContentType GetContentType() const override { return ContentType::Battle_ExpDungeon; }
};

// A floor of the infinite tower.
class InfTowerDungeonData : public FieldData {
public:
    int32_t idx = 0;
    int32_t battlePowerRecommended = 0;
    int32_t limitTime = 0;
    int32_t recommendedLevel = 0;

    bool isVehicleRidable() const override { return false; }
    ContentType GetContentType() const override { return ContentType::Battle_InfTower; }
    void sync(ISynchronizer& s) override;
};

class DailyDungeonData : public FieldData {
public:
    DayOfWeek day = DayOfWeek::Sunday;

    bool isVehicleRidable() const override { return false; }
    ContentType GetContentType() const override { return ContentType::Battle_DailyDungeon; }
    void sync(ISynchronizer& s) override;
};

// Where one gathers what a job needs.
class ResourceDungeonData : public FieldData {
public:
    int32_t difficulty = 0;
    JobType job = JobType::None;

    ContentType GetContentType() const override { return ContentType::Battle_ResourceDungeon; }
    void sync(ISynchronizer& s) override;
};

class ChaosDungeonData : public FieldData {
public:
    // Starts as the zero value, as the enumerators are not visible through the declaration above.
    ItemType ticketType{};
    int32_t limitLevel = 0;
    int32_t spawnCount = 0;
    int32_t durationInSec = 0;

    bool isVehicleRidable() const override { return false; }
    ContentType GetContentType() const override { return ContentType::Battle_ChaosDungeon; }
    void sync(ISynchronizer& s) override;
};

class TutorialDungeonData : public FieldData {
public:
    bool canExit() const override { return false; }
    // None rather than a Battle_ value, unlike the other dungeons of this header.
    ContentType GetContentType() const override { return ContentType::None; }
};

class DatingDungeonData : public FieldData {
public:
    bool isVehicleRidable() const override { return false; }
    ContentType GetContentType() const override { return ContentType::Battle_DatingDungeon; }
};

} // namespace game
