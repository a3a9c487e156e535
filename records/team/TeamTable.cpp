/*
 * Passes a character's fields through a synchronizer and works out what follows from them: storage
 * sizes, job levels and the penalty for being killed by others. Job experience takes one path:
 * hasExp checks the job, expOf picks its field, and LevelTable turns the amount into a level,
 * which is computed on each call and not stored. The penalty methods share pkDeathCount and
 * pkDeathTime, and merely asking may reset the count. Base sizes, curves and penalty times come
 * from tables reached through Data::LoadedTable.
 */
#include "records/team/TeamTable.h"

#include "data/characters/PkDeathPenaltyTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/base/DbTable.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// All jobs share this one curve of LevelTable.
constexpr const char* jobCurve = "job";

// The experience fields of the jobs, from JobType::Mining on.
constexpr int32_t TeamTable::*jobExps[] = {
    &TeamTable::job_Mining,        &TeamTable::job_Fishing,       &TeamTable::job_Herbalism,
    &TeamTable::job_Blacksmithing, &TeamTable::job_Tailoring,     &TeamTable::job_Alchemy,
    &TeamTable::job_Assistant,     &TeamTable::job_Jewelcrafting, &TeamTable::job_Leatherworking};

// Guards expOf: a job outside this range would index outside jobExps.
bool hasExp(JobType job) {
    return job >= JobType::Mining && job <= JobType::Leatherworking;
}

// Call it only when hasExp is true. Mining has index 0, so jobExps must keep the order of the enum
// without gaps.
int32_t TeamTable::*expOf(JobType job) {
    return jobExps[static_cast<int32_t>(job) - static_cast<int32_t>(JobType::Mining)];
}

} // namespace

// The fields from deletedTime to expTableId are not passed on. A line added here for one of them
// would hand it to every synchronizer.
void TeamTable::doSync(ISynchronizer& s) {
    s.sync("teamName", teamName);
    s.sync("userNid", userNid);
    s.sync("created", created);
    s.sync("lastLoginTime", lastLoginTime);
    s.sync("savedFieldId", savedFieldId);
    s.sync("savedFieldPosX", savedFieldPosX);
    s.sync("savedFieldPosZ", savedFieldPosZ);
    s.sync("savedFieldAngle", savedFieldAngle);
    s.sync("savedHp", savedHp);
    s.sync("savedMp", savedMp);
    s.sync("ridingVehicle", ridingVehicle);
    s.sync("characterCrystal", characterCrystal);
    s.sync("gold", gold);
    s.sync("warppoint", warppoint);
    s.sync("topaz", topaz);
    s.sync("arenapoint", arenapoint);
    s.sync("skylight", skylight);
    s.sync("selectedVehicleId", selectedVehicleId);
    s.sync("selectedPetId", selectedPetId);
    s.sync("dailyMissionDay", dailyMissionDay);
    s.sync("job_Mining", job_Mining);
    s.sync("job_Fishing", job_Fishing);
    s.sync("job_Herbalism", job_Herbalism);
    s.sync("job_Blacksmithing", job_Blacksmithing);
    s.sync("job_Tailoring", job_Tailoring);
    s.sync("job_Alchemy", job_Alchemy);
    s.sync("job_Assistant", job_Assistant);
    s.sync("job_Jewelcrafting", job_Jewelcrafting);
    s.sync("job_Leatherworking", job_Leatherworking);
    s.sync("maxInventory", maxInventory);
    s.sync("purchaseInventory", purchaseInventory);
    s.sync("maxWarehouse", maxWarehouse);
    s.sync("purchaseWarehouse", purchaseWarehouse);
    s.sync("license", license);
    // The key differs from the field's name, so renaming the field must leave the key alone.
    s.sync("photoUrl", photoUid);
    s.sync("gender", gender);
    s.sync("nation", nation);
    s.sync("age", age);
    s.sync("address", address);
    s.sync("pref0", pref0);
    s.sync("pref1", pref1);
    s.sync("pref2", pref2);
    s.sync("pref3", pref3);
    s.sync("pref4", pref4);
    s.sync("raceType", raceType);
    s.sync("level", level);
    s.sync("exp", exp);
    s.sync("tutorialState", tutorialState);
    s.sync("killedPlayerCount", killedPlayerCount);
    s.sync("killedPlayerTimestamp", killedPlayerTimestamp);
    s.sync("guildPvPRewardReceivedWeek", guildPvPRewardReceivedSeason);
    s.sync("battleFatigue", battleFatigue);
    s.sync("resrcFatigue", resrcFatigue);
    s.sync("skillPresetNumber", skillPresetNumber);
    s.sync("pkDeathCount", pkDeathCount);
    s.sync("pkDeathTime", pkDeathTime);
    s.syncenum("defaultAttackAttrType", defaultAttackAttrType);
}

// In spite of its name, maxInventory is an addition and no limit: a base of 40 with 10 and 5 gives
// 55 places.
int32_t TeamTable::CurrentInventorySize() const {
    return Data::LoadedTable<GameParameters>().getInventoryBaseSize() + maxInventory + purchaseInventory;
}

int32_t TeamTable::CurrentWarehouseSize() const {
    return Data::LoadedTable<GameParameters>().getWarehouseBaseSize() + maxWarehouse + purchaseWarehouse;
}

// The same for each character, as no field of its own is added.
int32_t TeamTable::CurrentCraftInventorySize() const {
    return Data::LoadedTable<GameParameters>().MaxCraftInventory;
}

int32_t TeamTable::GetJobExp(JobType job) const {
    return hasExp(job) ? this->*expOf(job) : 0;
}

// A job without experience is passed over silently. The amount replaces the old one and is not
// checked.
void TeamTable::SetJobExp(JobType job, int32_t exp) {
    if (hasExp(job)) this->*expOf(job) = exp;
}

int32_t TeamTable::AddJobExp(JobType job, int32_t exp) {
    // The level is taken before the gain, so the gain that reaches the last level is added in full
    // and only later ones are dropped.
    const bool atLastLevel = GetJobLevel(job) == Data::LoadedTable<LevelTable>().GetMaxLevel(jobCurve);
    if (!atLastLevel) SetJobExp(job, GetJobExp(job) + exp);
    return GetJobExp(job);
}

int32_t TeamTable::GetJobLevel(JobType job) const {
    if (job == JobType::Event) return 1;
    return Data::LoadedTable<LevelTable>().GetLevel(jobCurve, GetJobExp(job), GradeType::None);
}

float TeamTable::GetJobExpRate(JobType job) const {
    if (job == JobType::Event) return 0;
    return Data::LoadedTable<LevelTable>().GetExpRate(jobCurve, GetJobExp(job), GradeType::None);
}

int32_t TeamTable::GetTotalJobLevel() const {
    int32_t total = 0;
    // Ends at the first value after Leatherworking, where hasExp turns false.
    for (auto job = JobType::Mining; hasExp(job); job = JobType{static_cast<int32_t>(job) + 1}) {
        total += GetJobLevel(job);
    }
    return total;
}

int32_t TeamTable::GetPkDeathCount(uint32_t now) {
    // Unsigned subtraction stays right when the clock wraps: from 4294967290 to 5 it gives 11.
    const auto elapsed = static_cast<float>(now - pkDeathTime);
    if (elapsed >= Data::LoadedTable<PkDeathPenaltyTable>().PenaltyResetTime) pkDeathCount = 0;
    return pkDeathCount;
}

bool TeamTable::IsPkDeathPenaltyActive(uint32_t now, Maybe<PriceInfo>& priceToEnter) {
    // GetPkDeathCount may reset the count, so deaths whose time is over are gone before the row is
    // looked up.
    const auto* const penalty = Data::LoadedTable<PkDeathPenaltyTable>().Find(GetPkDeathCount(now));
    // The price depends on the row alone, so it can be present even when the result is false
    // because the restriction has run out.
    priceToEnter = penalty ? penalty->enterPrice : Maybe<PriceInfo>();
    return penalty && int64_t{now - pkDeathTime} < penalty->restrictPkFieldTime;
}

DbTable TeamTable::dbTable() {
    DbTable table = SchemaBase::dbTable();
    // Lets the characters of an account be found without reading the whole table.
    table.indexes.push_back({.Indexes = {"userNid"}});
    const auto date = std::make_shared<UTimeAttribute>();
    table.displayFormats = {{"deletedTime", date}, {"created", date}, {"lastLoginTime", date}};
    return table;
}

} // namespace game
