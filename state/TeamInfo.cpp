/*
 * Builds the state of a character from its database rows, passes it through a synchronizer and
 * works out values such as its battle power. The constructor and a reading sync both finish by
 * copying the character's id into the parts that keep their own copy of it. Heroes and battle
 * power are made anew from the present state at each call, while purchases and event progress are
 * changed in the rows themselves, so whoever shares a row sees the change. The searches here go
 * through a list from its start and look into the rows without a null check, so the lists for
 * purchases and events must not hold null.
 */
#include "state/TeamInfo.h"

#include <algorithm>

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "data/abilities/MasteryTable.h"
#include "data/characters/ChaoTable.h"
#include "data/characters/ChrData.h"
#include "data/characters/ChrTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "data/pets/VehicleTable.h"
#include "data/skills/SkillTable.h"
#include "data/store/StoreData.h"
#include "data/tutorials/TutorialInfoType.h"
#include "records/base/SyncRows.h"
#include "records/cash/PurchaseSchema.h"
#include "records/cash/PurchaseSchemaExtensions.h"
#include "records/competition/WorldBossPersonalSchema.h"
#include "records/events/EventDataSchema.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/ItemSkillBuffSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/tickets/TicketSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamRows.h"

namespace game {

namespace {

// Things whose type the tables no longer have are left out.
template <class Row, class Keep>
void share(const std::vector<std::shared_ptr<Row>>& rows, TempInventory& waiting, Keep keep) {
    for (const auto& row : rows) {
        // The null check has to come first, since data() is called on the row itself.
        if (!row || !row->data()) continue;
        if (row->HasExpiration()) {
            // The expiration alone decides the bag: a row that has one waits in the temporary bag,
            // any other goes to keep.
            waiting.add(row);
        } else {
            keep(row);
        }
    }
}

} // namespace

// Members are initialized in the order of their declaration in the class, not of this list. The
// team is declared before achievement and dailymission, so team.Id is already filled when they
// take it; by then rows.team has been moved from. The platform, warehouse, dating and
// skillPresetChangeTime have no row here and start with their defaults.
TeamInfo::TeamInfo(TeamRows rows)
    : cash(std::move(rows.cash)),
      jpTradeInfo(std::move(rows.jpTradeInfo)),
      userPoints(std::move(rows.userPoints)),
      team(std::move(rows.team)),
      options(std::move(rows.options)),
      skillInfo(rows.skills, rows.masteries),
      shortcuts(std::move(rows.shortcuts)),
      itemSkillBuffs(std::move(rows.itemSkillBuffs)),
      blockUserInfo(rows.blockUsers),
      vehicleList(std::move(rows.vehicles)),
      petList(std::move(rows.pets)),
      tickets(std::move(rows.tickets)),
      purchases(std::move(rows.purchases)),
      quest(std::move(rows.quest)),
      scrollQuest(std::move(rows.scrollQuest)),
      achievement(team.Id, rows.achievements),
      dailymission(team.Id, rows.dailyMissions),
      collection(rows.chrCollections, rows.userCollections, rows.userCollectings),
      fieldGuideInfo(std::move(rows.fieldGuideInfos)),
      craft(rows.craftAvailables),
      teamEvents(std::move(rows.teamEvents)),
      infTower(std::move(rows.infTower)),
      arena(std::move(rows.arena)),
      worldBoss(std::move(rows.worldBoss)),
      checkValidValue(std::move(rows.checkValidValue)) {
    if (rows.showDownSingle.present()) {
        showDownSingle = *rows.showDownSingle;
    } else {
        // Without a row the default one stays, and it needs the id of its character.
        showDownSingle.teamId = team.Id;
    }
    // Comes before the things are dealt out, so that both bags carry the id when their first row
    // arrives.
    setOwner();
    share(rows.items, tempInventory, [&](const auto& item) { inventory.addItem(item); });
    share(rows.materials, tempInventory, [&](const auto& material) { inventory.addMaterial(material); });
}

// Writing and reading run through this one list, so a field added here goes both ways. The isAdult
// flag, pvpInfos and checkValidValue are not in it and keep what the receiving side has.
void TeamInfo::sync(ISynchronizer& s) {
    s.syncenum("platform", platform);
    s.sync("cash", cash);
    s.sync("jpTradeInfo", jpTradeInfo);
    s.sync("userPoints", userPoints);
    s.sync("team", team);
    s.sync("options", options);
    s.sync("skillInfo", skillInfo);
    s.sync("achievement", achievement);
    s.sync("dailymission", dailymission);
    s.sync("quest", quest);
    s.sync("scrollQuest", scrollQuest);
    s.sync("arena", arena);
    s.sync("showDownSingle", showDownSingle);
    s.sync("inventory", inventory);
    s.sync("tempInventory", tempInventory);
    s.sync("warehouse", warehouse);
    s.sync("infTower", infTower);
    syncRows(s, "worldBoss", worldBoss);
    syncRows(s, "vehicleList", vehicleList);
    syncRows(s, "petList", petList);
    s.sync("collectings", collection);
    syncRows(s, "itemSkillBuffs", itemSkillBuffs);
    syncRows(s, "worldBoss", worldBoss); // a second time
    syncRows(s, "purchases", purchases);
    s.sync("blockUserInfo", blockUserInfo);
    syncRows(s, "shortcuts", shortcuts);
    s.sync("craft", craft);
    syncRows(s, "tickets", tickets);
    syncRows(s, "teamEvents", teamEvents);
    s.sync("fieldGuideInfo", fieldGuideInfo);
    s.sync("skillPresetChangeTime", skillPresetChangeTime);
    s.sync("dating", dating);
    // A writer is done here. A reader has just received a team, perhaps with another id, so the
    // copies of the id are set again before the temporary bag refreshes.
    if (!s.reading()) return;
    setOwner();
    tempInventory.refreshBelongs();
}

// These are copies, not references: whatever replaces team.Id must call this again, or these parts
// keep the old id.
void TeamInfo::setOwner() {
    for (uint64_t* const owner : {&inventory.teamId, &tempInventory.teamId, &warehouse.teamId,
                                  &achievement.teamId, &dailymission.teamId, &scrollQuest.teamId}) {
        *owner = team.Id;
    }
}

// --- Who it is ---

float TeamInfo::expRate() const {
    return Data::LoadedTable<LevelTable>().GetExpRate(Data::LoadedTable<GameParameters>().monsterExpTableId,
                                                      team.exp, GradeType::None);
}

const ChrData* TeamInfo::chrData() const {
    return chrData_.Get(raceType(), Data::ChrTable());
}

// One common bit is enough. With a state of 5 (binary 101), a type whose bits are 4 gives 4 and
// has passed, while one whose bits are 2 gives 0 and has not.
bool TeamInfo::IsTutorialPassed(TutorialInfoType tutorialInfoType) const {
    return (static_cast<uint64_t>(team.tutorialState) &
            TutorialInfoTypeUtil::ConvertToBits(tutorialInfoType)) != 0;
}

ChaoGrade TeamInfo::getChaoGrade() const {
    return Data::LoadedTable<ChaoTable>().GetCalcChaoStep(team.killedPlayerCount);
}

std::shared_ptr<AvatarGuildSchema> TeamInfo::getAvatar(const GuildJoinStateSchema* guildJoinState) const {
    return std::make_shared<AvatarGuildSchema>(team, guildJoinState);
}

// --- Its hero ---

std::shared_ptr<MonsterInfo> TeamInfo::CreateHero(const GuildJoinStateSchema* guildJoinState) const {
    // A race without data ends in an exception, so callers, getBattlePower included, get a hero or
    // a throw but no null.
    const ChrData* const race = chrData();
    if (!race) throw InvalidOperationException(format("ChrData doesn't exist {0}", raceType()));
    const auto known = Data::LoadedTable<SkillTable>().BuildMonsterSkillInfos(
        race->GetSkillId(), skillInfo, shortcuts, team.skillPresetNumber);
    // MonsterInfo takes a list of skills that may be absent, so each known one is wrapped.
    std::vector<Maybe<MonsterSkillInfo>> skills(known.begin(), known.end());
    const auto hero =
        std::make_shared<MonsterInfo>(team, std::move(skills), inventory.equips, guildJoinState);
    Data::LoadedTable<MasteryTable>().ApplyStaticBuffs(*hero, skillInfo.BuildMasteries());
    collection.ApplyStaticBuffs(*hero);
    // Null when no pet is selected, as with the vehicle below. The temporary pointer keeps the row
    // alive until the call returns.
    PetTable::ApplyStaticBuffs(*hero, getSelectedPet().get());
    VehicleTable::ApplyStaticBuffs(*hero, getSelectedVehicle().get());
    return hero;
}

int32_t TeamInfo::getBattlePower() const {
    const auto hero = CreateHero();
    // Gives the abilities back when the function is left, also when the calculation throws. It is
    // declared after the hero and so destroyed before it.
    const struct Held {
        std::shared_ptr<MonsterAbilityContext> abilities;
        ~Held() { MonsterAbilityContextFactory::Release(abilities); }
    } held{MonsterAbilityContextFactory::Alloc(hero)};
    return Data::LoadedTable<BattleParameter>().calcMonsterBattlePower(*hero, *held.abilities);
}

// --- Purchases ---

std::shared_ptr<PurchaseSchema> TeamInfo::findPurchase(std::string_view storeId) const {
    const auto row = std::ranges::find_if(purchases, [&](const auto& p) { return p->storeId() == storeId; });
    return row == purchases.end() ? nullptr : *row;
}

std::shared_ptr<PurchaseSchema> TeamInfo::AddPurchase(const StoreData& data, int32_t count,
                                                      uint32_t curTime) {
    std::shared_ptr<PurchaseSchema> row = findPurchase(data.id);
    // The assignment inside the call puts the same new row into the list and into row, so row is
    // not null from here on.
    if (!row) purchases.push_back(row = std::make_shared<PurchaseSchema>(Id(), data.id));
    PurchaseSchemaExtensions::AddPurchase(*row, curTime, count, data);
    return row;
}

int32_t TeamInfo::GetPurchaseCount(uint32_t curTime, const StoreData& storeData) const {
    // The count is also asked for when nothing was bought yet, with null for the row.
    return PurchaseSchemaExtensions::GetPurchaseCount(findPurchase(storeData.id).get(), curTime, storeData);
}

// --- Events and battles ---

std::shared_ptr<EventDataSchema> TeamInfo::findEventDataSchema(uint64_t eventId) const {
    // The projection is applied through the shared pointer, which std::invoke dereferences.
    const auto row = std::ranges::find(teamEvents, eventId, &EventDataSchema::eventId);
    return row == teamEvents.end() ? nullptr : *row;
}

// Null gives null. For an event that is not in the list yet, the given row itself is taken in and
// shared with the caller, its teamId as it came.
std::shared_ptr<EventDataSchema> TeamInfo::updateEventDataSchema(
    const std::shared_ptr<EventDataSchema>& eventSchema) {
    if (!eventSchema) return nullptr;
    const auto held = findEventDataSchema(eventSchema->eventId());
    if (!held) return teamEvents.emplace_back(eventSchema);
    // The assignment overwrites the whole row, so the owner is put aside and restored: a held row
    // of team 7 that takes over a row with teamId 0 still belongs to 7. Copying into the held row,
    // not replacing its pointer, lets those who already have it see the new progress.
    const uint64_t owner = held->teamId;
    *held = *eventSchema;
    held->teamId = owner;
    return held;
}

void TeamInfo::setInfTowerScore(int32_t highScore) {
    // The first score makes the row, since there must be one before it can be edited.
    if (!infTower.present()) infTower = InfTowerSchema(Id());
    infTower.edit().SetCleared(highScore);
}

} // namespace game
