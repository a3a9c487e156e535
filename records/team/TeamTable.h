#pragma once

#include "core/containers/Maybe.h"
#include "data/abilities/AttributeType.h"
#include "data/characters/JobType.h"
#include "records/base/SchemaBase.h"

namespace game {

class PriceInfo;

// A character. Its Id is the teamId of all that belongs to it. Times are in USec.
class TeamTable : public SchemaBase {
public:
    Text teamName;
    uint64_t userNid = 0; // the account
    uint32_t created = 0;
    uint32_t lastLoginTime = 0; // 0 for never

    // Where and how it was when it was last saved.
    Text savedFieldId;
    float savedFieldPosX = 0;
    float savedFieldPosZ = 0;
    float savedFieldAngle = 0;
    float savedHp = 0;
    float savedMp = 0;
    bool ridingVehicle = false;

    int64_t characterCrystal = 0;
    int64_t gold = 0;
    int32_t warppoint = 0;
    int32_t topaz = 0;
    int32_t arenapoint = 0;
    int32_t skylight = 0;

    uint64_t selectedVehicleId = 0;
    uint64_t selectedPetId = 0;
    int32_t dailyMissionDay = 0; // the day of the missions that it has

    int32_t job_Mining = 0; // experience in each job
    int32_t job_Fishing = 0;
    int32_t job_Herbalism = 0;
    int32_t job_Blacksmithing = 0;
    int32_t job_Tailoring = 0;
    int32_t job_Alchemy = 0;
    int32_t job_Assistant = 0;
    int32_t job_Jewelcrafting = 0;
    int32_t job_Leatherworking = 0;

    int32_t maxInventory = 0; // places besides those that every character has
    int32_t purchaseInventory = 0;
    int32_t maxWarehouse = 0;
    int32_t purchaseWarehouse = 0;

    // The profile card.
    Text license = "";
    uint64_t photoUid = 0;
    int8_t gender = -1; // -1 when not given
    int8_t nation = -1; // -1 when not given
    uint8_t age = 0;
    Text address = "";
    uint8_t pref0 = 0; // preferences
    uint8_t pref1 = 0;
    uint8_t pref2 = 0;
    uint8_t pref3 = 0;
    uint8_t pref4 = 0;

    Text raceType; // the name of a RaceType
    int32_t level = 1;
    int64_t exp = 0; // in total
    int64_t tutorialState = 0;

    int32_t killedPlayerCount = 0;
    uint32_t killedPlayerTimestamp = 0;       // of the last one
    int32_t guildPvPRewardReceivedSeason = 0; // the last season for which it took the reward
    float battleFatigue = 0;
    float resrcFatigue = 0; // from gathering
    uint8_t skillPresetNumber = 0;
    int32_t pkDeathCount = 0; // how often other characters killed it: ask GetPkDeathCount
    uint32_t pkDeathTime = 0; // the last time
    AttributeType defaultAttackAttrType = AttributeType::None;

    // These stay on the server.
    uint32_t deletedTime = 0; // 0 when it is not deleted
    int32_t oldLevel = 0;
    int64_t oldExp = 0;
    uint8_t fieldguideStartLevelNumber = 0;
    uint64_t spouseId = 0;
    Text expTableId; // the LevelTable curve to which exp and level belong, empty for "monster"

    int32_t CurrentInventorySize() const;
    int32_t CurrentWarehouseSize() const;
    int32_t CurrentCraftInventorySize() const;

    // The jobs from Mining to Leatherworking have experience. Others have 0 and take none.
    int32_t GetJobExp(JobType job) const;
    void SetJobExp(JobType job, int32_t exp);
    // Gives the new experience. At the last level there is no further gain.
    int32_t AddJobExp(JobType job, int32_t exp);
    int32_t GetJobLevel(JobType job) const;
    float GetJobExpRate(JobType job) const; // the part of the level that is done, from 0 to 1
    int32_t GetTotalJobLevel() const;

    // Forgets the deaths once their time is over.
    int32_t GetPkDeathCount(uint32_t now);
    // Whether the character is kept out of fields where others may kill it, and the price to enter all the
    // same, absent when there is none.
    bool IsPkDeathPenaltyActive(uint32_t now, Maybe<PriceInfo>& priceToEnter);

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
