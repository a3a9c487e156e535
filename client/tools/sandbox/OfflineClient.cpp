/*
 * Prepares a client for battles without a server: a clock, the modules, an open field and a
 * signed-in character. begin() comes first, because signIn() reads the time it sets up.
 * addModules() must have finished with true before addGround() and signIn(), which look up rows in
 * the data tables. The field is put into its table and the character into the session, so other
 * code finds both in the usual places.
 */
#include "client/tools/sandbox/OfflineClient.h"

#include <limits>
#include <typeinfo>

#include "client/app/modules/ModuleManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/data/DataModule.h"
#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/GameClient.h"
#include "client/net/SyncedClock.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/cash/UserPurchaseInfo.h"
#include "records/events/EventUserInfo.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/TeamGenerator.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/TeamRows.h"
#include "sync/SynchronizerMem.h"

namespace game {

void OfflineClient::begin() {
    if (!GameClient::Instance) GameClient::CreateTestGameClient(); // it stays when the battle begins anew
    // Makes begin() repeatable: a clock already in use keeps running and is not set to the device
    // time again.
    if (TimeUtil::GetTickProvider() == SyncedClock::instance()) return;
    // The clock gets its time before TimeUtil starts to read from it. TimeUtil is then given back
    // its own time basis, which therefore stays as it was.
    SyncedClock::instance()->Init(DateTimeOffset::deviceNow().ticks, 0);
    TimeUtil::Init(SyncedClock::instance(), DateTimeKind::Utc, TimeUtil::timebasis());
}

// Adds the modules one after another, each awaited before the next, and gives false if one of them
// reports an error.
Task<bool> OfflineClient::addModules(TaskToken taskToken) {
    co_await ModuleManager::AddModule<VersionCheckModule>(taskToken);
    co_await ModuleManager::AddModule<ErrorReportModule>(taskToken);
    if (VersionCheckModule::datastatus()) { // else all files are here
        co_await ModuleManager::AddModule<AssetBundleModule>(taskToken);
        // The instance may be null even after the module was added, so the download depends on it.
        if (AssetBundleModule* const bundles = AssetBundleModule::Instance)
            co_await bundles->DownloadAssetBundles(AssetDownloadOption::Essencial, taskToken);
    }
    co_await ModuleManager::AddModule<LocalData>(taskToken);
    co_await ModuleManager::AddModule<LocalStringMgr>(taskToken);
    co_await ModuleManager::AddModule<DataModule>(taskToken);
    co_await ModuleManager::AddDefaultModules(taskToken);
    co_await ModuleManager::AddModule<LoginModule>(taskToken);
    if (ModuleManager::HasError()) co_return false;
    // Adding a module does not mean it is ready. Errors are part of the condition because a failed
    // module might never let Initialized() become true, and the wait would not end.
    co_await until([] { return ModuleManager::Initialized() || ModuleManager::HasError(); });
    co_return !ModuleManager::HasError();
}

// Replaces the field in the table with an emptied copy, so later lookups of this id find the copy
// as well.
const FieldData& OfflineClient::addGround(const std::string& fieldId) {
    auto* const fields = dynamic_cast<FieldTable*>(Data::GetTable(typeid(FieldTable)));
    const FieldData* const field = fields ? fields->Get(fieldId) : nullptr;
    // Compares the exact type: a class derived from FieldData is refused too, which a dynamic_cast
    // would let through. A missing table and an unknown id also end up here, as a null field.
    if (!field || typeid(*field) != typeid(FieldData)) {
        throw InvalidOperationException("No open field for battles without a server: " + fieldId);
    }
    // The changes below go into a clone, so the original row is not altered.
    const std::shared_ptr<FieldData> ground = SynchronizerMem::Clone(*field);
    ground->type = BattleType::Test;
    ground->pkMode = false;
    ground->setSpawns(std::vector<std::shared_ptr<SpawnPointData>>());
    ground->setNpcs(std::vector<std::shared_ptr<NpcPointData>>());
    ground->setFieldBosses(std::vector<std::shared_ptr<FieldBossPointData>>());
    // The copy has the same id, so the old row makes room first. "field" must not be used from
    // here on, as its row may be gone.
    fields->Remove(fieldId);
    fields->Add(ground);
    // The table keeps the copy alive after the local pointer ends. Another call with the same id
    // replaces it, so a battle still using this ground must be over by then.
    return *ground;
}

// --- The character ---

static std::shared_ptr<TeamInfo> createCharacter(const OfflineClient::Character& character) {
    auto initial =
        TeamGenerator::generateInitialTeam(Uid::TESTPLAYERID, "TestPlayer", character.race, character.level);
    // The largest value there is, so no tutorial step can lie beyond it.
    initial.team.tutorialState = std::numeric_limits<int32_t>::max();
    TeamRows rows = rowsOf(initial);
    rows.quest.initQuest();
    auto team = std::make_shared<TeamInfo>(std::move(rows));
    // Set separately from the rows, which were moved into the team; "initial" still has its own
    // skill info.
    team->skillInfo = initial.skillInfo;
    return team;
}

// An empty type means no such companion. Each one is added to the team before its new id is
// selected.
static void addCompanions(TeamInfo& team, const OfflineClient::Character& character) {
    if (!character.petType.empty()) {
        const auto pet = std::make_shared<PetSchema>(Uid::genUnique(), team.Id(), character.petType);
        team.addPet(pet);
        team.team.selectedPetId = pet->Id; // in the new row: the session may still have another character
    }
    if (!character.vehicleType.empty()) {
        const auto mount =
            std::make_shared<VehicleSchema>(Uid::genUnique(), team.Id(), character.vehicleType);
        team.addVehicle(mount);
        team.team.selectedVehicleId = mount->Id;
    }
}

void OfflineClient::signIn(const Character& character) {
    const auto team = createCharacter(character);
    constexpr int32_t supplies = 12;
    const ItemData* const row = Data::ItemTable()->Get(ItemType{supplies});
    // Without such an item, or if it cannot be stacked, the character simply starts without
    // supplies.
    if (row && row->isStackable()) team->inventory.addMaterial(supplies, 100);
    addCompanions(*team, character);

    const auto events = std::make_shared<EventUserInfo>();
    events->info = std::make_shared<EventDataUserSchema>();
    events->info->checkedGameDay = TimeUtil::getGameDay();
    const auto guild = std::make_shared<GuildJoinStateSchema>(team->Id());
    // A new id at each sign-in, so the character does not share a guild with an earlier one.
    guild->guildId = Uid::genUnique();
    guild->mark = 1;
    guild->memberType = 2;
    guild->joined = TimeUtil::GetCurrentUSec();
    // The session receives the team last, with supplies and companions already in it, so nobody
    // sees a half-built character.
    Session::instance()->setTeamInfo(team, events, guild, {}, std::make_shared<UserPurchaseInfo>());
}

} // namespace game
