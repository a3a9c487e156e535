/*
 * Runs a battle without a server from one scene component: it brings the client up, signs a hero
 * in, sets up both sides and starts over when one has won. onStart leads through Init and DoInit
 * to begin, and from there the battle is updated by onFrame. A win starts beginAgain, which waits,
 * clears and calls begin on the same ground and session. Reset goes further back and repeats
 * DoInit, so that the tables are loaded anew. The order in DoInit matters, because begin needs the
 * ground, the stage and the signed-in team.
 */
#include "client/tools/sandbox/TestGame.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterGenerator.h"
#include "client/app/helpers/Singleton.h"
#include "client/app/modules/ModuleManager.h"
#include "client/assets/data/DataModule.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/scenes/TestBattleSceneParam.h"
#include "client/battle/view/BattleHooks.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/tools/balance/BalanceGrid.h"
#include "client/tools/balance/BalanceMonsterSpawn.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/OfflineClient.h"
#include "client/tools/sandbox/TestController.h"
#include "client/tools/sandbox/TestSkillRangeDisplayer.h"
#include "client/ui/camera/CameraClick.h"
#include "client/ui/windows/IMainUI.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/log/Logger.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "engine/templates/Authored.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/units/MonsterInfo.h"

namespace game::Sandbox {

AUTHORED_RECORD(TestGame::Spawn, presetId, race, level, costume, petType, vehicleType, skillLevel)
AUTHORED_RECORD(TestGame::CaptureSetting::OverrideMaterial, type, material)
AUTHORED_RECORD(TestGame::CaptureSetting, active, optional(cameraClick), defaultModelMaterial, equipMaterial,
                vehicleCapture)
AUTHORED(TestGame, Component, HeroPartyId, showHudAlways, my, enemies, stage, captureSetting)

static std::unique_ptr<Singleton<TestGame>> holder;

// Replacing the holder forgets what the last search found. With FindOnce and DontCreate,
// instance() would otherwise stay with its first answer, even if that was none.
void TestGame::OnLoad() {
    holder = std::make_unique<Singleton<TestGame>>(SingletonFindOption::FindOnce,
                                                   SingletonCreateOption::DontCreate);
}
TestGame* TestGame::instance() {
    if (!holder) OnLoad();
    return holder->GetInstance();
}

// --- Its life ---

TestGame::TestGame() = default;
TestGame::~TestGame() = default;

void TestGame::onStart() {
    BattleHooks::ridesAtWar = true;
    init_ = startForLife(Init({}));
}
void TestGame::onDestroy() {
    Clear();
    BattleHooks::ridesAtWar = false;
}

Routine TestGame::Init(TaskToken taskToken) {
    // Writes over the scene's value in my[0] itself, so the race from the start option also holds
    // after Reset, which doesn't come through here.
    if (!heroRace.empty() && !my.empty()) my[0].race = RaceType(heroRace);
    Session::init();
    co_await DoInit(std::move(taskToken));
}

Routine TestGame::DoInit(TaskToken taskToken) {
    OfflineClient::begin();
    // An empty list ends it before any module is added. From here on my[0] can be relied on, and
    // battle() stays null when this returns early.
    if (my.empty() || !co_await OfflineClient::addModules(taskToken)) co_return;
    CombatantHud::ShowAlways = showHudAlways;
    ground_ = &OfflineClient::addGround(stage->fieldId);
    // Must come before begin: learnSkills and createPlayerTeam work on the session's team.
    OfflineClient::signIn({my[0].race, my[0].level, my[0].petType, my[0].vehicleType});
    co_await ModuleManager::OnBattleStageInitAsync(ground_);
    BattleStageSelector::SetMainCamera(stage);
    begin();
}

void TestGame::Reset() {
    // A start that is still waiting for modules must not go on and begin a battle beside the new
    // one.
    init_.stop();
    Clear();
    // Released only after Clear has ended the battle, and before DoInit adds the modules again.
    // ground_ gets its new value there before begin reads it.
    ModuleManager::ReleaseModule<DataModule>();
    init_ = startForLife(DoInit({}));
}

void TestGame::Clear() {
    // Drops a restart that is still waiting out its four seconds when Reset or onDestroy comes, as
    // it would otherwise begin a battle after the end.
    again_.stop();
    TestController::destroy();
    // The UI is cleared while the battle still exists. Without a battle, as after an early return
    // of DoInit, it is left alone.
    if (battle_ && IMainUI::instance) IMainUI::instance->clear();
    battle_ = nullptr;
    // Destroyed at once and not at the end of the frame, because begin may follow directly and
    // create the next root.
    if (root_) root_->destroyNow();
}

void TestGame::onFrame() {
    if (battle_) battle_->update();
}

TestBattleSceneParam* TestGame::sceneParam() const {
    return stage ? dynamic_cast<TestBattleSceneParam*>(stage->sceneParam()) : nullptr;
}

// --- The battle ---

void TestGame::begin() {
    root_ = SceneObject::create("battle", object());
    battle_ = std::make_unique<OfflineBattle>(*ground_, *sceneParam(), root_);
    // The handler only starts a routine. The battle, which owns this event, is destroyed after the
    // wait in beginAgain and not in the middle of its own call.
    battle_->won.add([this](int32_t winner) { again_ = start(beginAgain(winner)); });
    TestSkillRangeDisplayer::Create(battle_->world(), root_);
    Monster& hero = createPlayerTeam(my[0]);
    if (!my[0].petType.empty()) createPlayerPet(my[0].petType, hero);
    // For pictures the hero stands alone: no enemies are added and he isn't set to fight by
    // himself.
    if (captureSetting.active) return StartCaptureSetting(hero);
    addEnemies();
    HeroController* const control = HeroController::current();
    if (control) control->setAutoAction(HeroController::AutoActionType::Battle, true);
}

Routine TestGame::beginAgain(int32_t winner) {
    // Ten million ticks are a second, and the rest is cut off: 425,000,000 ticks are logged as 42
    // s.
    Logger::Log(format("The battle is over after {0} s, and side {1} has won",
                       static_cast<int32_t>(battle_->simulation.elapsedTicks() / 10'000'000), winner));
    co_await seconds(4);
    Clear();
    begin();
}

void TestGame::addEnemies() {
    constexpr float distance = 8; // metres from the hero
    BalanceGrid grid(spawnPoint() + Vector3(0, 0, distance));
    for (const Spawn& each : enemies) {
        // Of an enemy's entry only race and level count; its preset, costume, pet and skill level
        // are ignored here.
        SpawnInfoData spawn;
        spawn.race = each.race;
        const auto info = MonsterGenerator::generateSpawn(0, Uid::genMon(Uid::AI), spawn, each.level);
        // An entry that yields no info is left out and takes no place of the grid, since GetPos is
        // asked for added units only.
        if (info) battle_->add(info, MonsterTeamFlagType::Blue, grid.GetPos());
    }
    BalanceMonsterSpawn::letFight(*battle_);
}

// --- The player's side ---

Vector3 TestGame::spawnPoint() const {
    // The first exit of a warp point in the scene wins. Without one, units appear where the stage
    // itself stands.
    for (const FieldSettingNpc* const point : Scenes::all<FieldSettingNpc>()) {
        if (point->npcPoint && point->npcPoint->npcType == NpcType::WarpPointOut) return point->npcPoint->pos;
    }
    return stage->object()->position();
}

// Learns all skills that he can choose, and puts them into his quick slots.
void TestGame::learnSkills(const Spawn& spawn) const {
    TeamInfo& team = *Session::getTeamInfo();
    // The team outlives a single battle, and this runs again for each one. Without the removal the
    // skill shortcuts would pile up round after round.
    std::erase_if(team.shortcuts,
                  [](const auto& each) { return ShortcutSlotIdxUtil::IsSkillSlot(each->slot()); });
    const auto skills = Data::SkillTable()->GetSkills(team.raceType());
    if (skills.empty()) return Logger::Warning("skill is empty " + spawn.race.ToString());
    const auto slots = Session::GetShortcutSlotDataSourceTeamInfo(); // as the player sees them
    auto slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    for (const SkillData* const skill : skills) {
        // Skipped skills don't advance slot, so the slots are filled without gaps.
        if (skill->isDefault || skill->isPassive()) continue;
        const int32_t highest = Data::SkillLevelValueTable()->getMaxLevel(skill);
        // The highest level in the table comes first. A skill without levels there takes the
        // scene's value, held to what a byte can carry: 300 becomes 255, and -1 becomes 0.
        team.setSkillLevel(
            skill->skillType,
            static_cast<uint8_t>(highest > 0 ? highest : std::clamp(spawn.skillLevel, 0, 255)));
        const auto shortcut = std::make_shared<ShortcutSchema>(team.Id(), ShortcutSlotIdx{slot++});
        shortcut->autouse = true;
        shortcut->value = skill->skillType;
        team.shortcuts.push_back(shortcut);
        if (slots) slots->Set(shortcut->slot(), skill->skillType, true);
    }
}

Monster& TestGame::createPlayerTeam(const Spawn& spawn) {
    // Skills and costume go into the team first, because the hero's info is made from the team
    // afterwards.
    learnSkills(spawn);
    TeamInfo& team = *Session::getTeamInfo();
    if (spawn.costume != ItemType{}) team.inventory.addTestEquip(spawn.costume, ItemSlotType::None);
    std::shared_ptr<MonsterInfo> info;
    if (!spawn.presetId.empty())
        info = Data::MonsterPresetTable()->createMonsterInfo({spawn.presetId, {}}, team, nullptr);
    // Also catches a preset for which no info could be made, so there is a hero in either case.
    if (!info) info = team.CreateHero();
    info->partyId = HeroPartyId;
    // So much mana that trying out skills one after another doesn't run into its end.
    info->addStaticBufs(MonsterAbilityType::MaxMp, Amount::Point(100'000'000));
    info->addStaticBufs(MonsterAbilityType::CooltimeReduce, Amount::Point(1));
    if (const auto& guild = Session::instance()->guildJoinState) info->guildMark = guild->mark;
    return battle_->add(info, MonsterTeamFlagType::Red, spawnPoint());
}

Monster* TestGame::createPlayerPet(const std::string& petType, Monster& owner) {
    const PetSchema pet(Uid::genUnique(), owner.teamId(), petType);
    const auto info = MonsterGenerator::generatePet(owner.teamId(), owner.teamName(), &pet);
    return info ? &battle_->add(info, MonsterTeamFlagType::Red, spawnPoint(), &owner) : nullptr;
}

} // namespace game::Sandbox
