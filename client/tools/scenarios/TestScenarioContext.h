#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "core/generic/EventLink.h"
#include "core/json/JsonMembers.h"
#include "core/time/TimeUtil.h"
#include "core/values/RaceType.h"
#include "data/items/ItemType.h"
#include "data/skills/MonsterSkillInfo.h"

namespace game {

class RewardInfo;

// One unit of a scenario's work: what is to be tested, and how it went.
class TestScenarioContext {
public:
    RaceType raceType;
    Text teamName; // of the character that was made for it; not in the report
    int32_t died = 0;
    int32_t failedCountInRow = 0; // at the same quest
    int32_t failedLevel = 0;      // the character's, at the last failure
    int32_t failedQuestId = 0;
    int32_t playTime = 0; // game seconds
    int32_t battlePower = 0;
    List<MonsterSkillInfo> skills;
    uint32_t startTime = TimeUtil::GetCurrentUSec();
    uint32_t endTime = 0; // USec
    bool levelUp = false; // a reward has brought a level
    bool equip = false;   // there may be something better to wear
    bool isDown = false;  // the hero's last death is counted, and he lies there still

    // --- What is to be tested ---
    int32_t testQuestStart = 1;
    int32_t testQuestEnd = 2000;
    int32_t testLevel = 0;
    int32_t testTime = 0; // seconds
    bool testCheatEquips = true;
    bool testSkipTutorial = false;
    uint8_t testCheatItemStrenthen = 0;
    uint8_t testCheatItemTier = 0;
    List<ItemType> autoUseItems = std::vector<ItemType>(); // into quick slots that use them by themselves
    JSON_MEMBERS(raceType, died, failedCountInRow, failedLevel, failedQuestId, playTime, battlePower, skills,
                 startTime, endTime, levelUp, equip, testQuestStart, testQuestEnd, testLevel, testTime,
                 testCheatEquips, testSkipTutorial, testCheatItemStrenthen, testCheatItemTier, autoUseItems)

    void OnQuestDungeonFailed(int32_t questId);
    void OnReward(const RewardInfo& reward);
    class News;
};

// Tells the context how its character fares, for as long as this lives.
class TestScenarioContext::News {
public:
    explicit News(std::shared_ptr<TestScenarioContext> context);

private:
    const EventLink rewards_, failures_;
};

} // namespace game
