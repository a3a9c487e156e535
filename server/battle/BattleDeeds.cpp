#include "server/battle/BattleDeeds.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldData.h"
#include "data/quests/QuestTask.h"
#include "records/units/MonsterInfo.h"
#include "server/Player.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/events/Deeds.h"

namespace game {

using Task = AchievementTaskType;

namespace {

// Which tasks count when a battle of this type is fought to the end, and which when it is won. Quests ask for
// dungeons to be won.
struct Kind {
    BattleType battle;
    QuestTaskType quest = QuestTaskType::None;
    Task fought = Task::None, won = Task::None;
    QuestTaskType questWon = QuestTaskType::None;
};
constexpr Kind kinds[] = {
    {.battle = BattleType::NormalDungeon, .questWon = QuestTaskType::GeneralDungeon},
    {BattleType::Arena, QuestTaskType::Arena, Task::ArenaCount, Task::ArenaWin, QuestTaskType::ArenaWin},
    {.battle = BattleType::BossDungeon, .won = Task::BossDungeonWin, .questWon = QuestTaskType::BossDungeon},
    {.battle = BattleType::ExpDungeon, .won = Task::ExpDungeonWin, .questWon = QuestTaskType::ExpDungeon},
    {BattleType::InfTowerDungeon, QuestTaskType::None, Task::InfTowerPlayed},
    {.battle = BattleType::DailyDungeon,
     .won = Task::DailyDungeonWin,
     .questWon = QuestTaskType::DailyDungeon},
    {.battle = BattleType::DatingDungeon,
     .won = Task::DatingDungeonWin,
     .questWon = QuestTaskType::DatingDungeon},
    {BattleType::ChaosDungeon, QuestTaskType::None, Task::ChaosDungeon, Task::ChaosDungeonWin,
     QuestTaskType::ChaosDungeon},
    {BattleType::ShowDown_Single, QuestTaskType::ShowDownSingle, Task::ShowDownSingleCount,
     Task::ShowDownSingleWin},
    {BattleType::ShowDown_SingleBounty, QuestTaskType::None, Task::ShowDownSingleBountyCount,
     Task::ShowDownSingleBountyWin},
    {BattleType::WorldBoss, QuestTaskType::None, Task::WorldBossCount, Task::WorldBossWin},
    {BattleType::GuildRaid, QuestTaskType::None, Task::GuildRaidCount},
    {BattleType::GuildPvP, QuestTaskType::GuildBattle, Task::GuildBattleCount, Task::GuildBattleWin,
     QuestTaskType::GuildBattleWin},
    {BattleType::CastleBattle, QuestTaskType::None, Task::CastleWarCount, Task::CastleWarWin},
    {BattleType::GuildBattleField, QuestTaskType::None, Task::GuildBattleFieldCount}};

void progressIn(Player& player, QuestTaskType type, const std::string& fieldId) {
    if (type == QuestTaskType::None) return;
    player.progress(type, [&](const QuestInfo&, const QuestTask& task) {
        const Text& place = task.dungeonId.empty() ? task.fieldId : task.dungeonId;
        return place.empty() || place == fieldId;
    });
}

void tell(Player& player, Task task) {
    if (task != Task::None) Deed{task}.tell(player);
}

bool isHunted(const QuestTask& task, const Monster& killed) {
    return std::ranges::find(task.raceTypes, killed.getInfo()->raceType) != task.raceTypes.end();
}

} // namespace

uint64_t BattleDeeds::doerOf(const Monster* unit) {
    return !unit ? 0 : unit->ownerId() == 0 ? unit->getUid() : unit->ownerId();
}

void BattleDeeds::come(Player& player) {
    progressIn(player, QuestTaskType::GoToDungeon, player.fieldId);
    player.progress(QuestTaskType::WarpToField, [&](const QuestInfo&, const QuestTask& task) {
        return task.npcId.empty() && task.fieldId == player.fieldId;
    });
}

void BattleDeeds::kill(Player& player, const Monster& killed, bool isBoss) {
    const std::string race(killed.getInfo()->raceType.rtype());
    FieldGuide::count(player, FieldGuideType::Hunt, race, 1);
    Deed{Task::KillMonster, race}.tell(player);
    tell(player, Task::KillMonsterAny);
    const BattleType battle = killed.world.fieldData.type;
    if (battle == BattleType::NormalDungeon) tell(player, Task::KillNormalDungeonMonster);
    if (battle == BattleType::GuildRaid) {
        tell(player, Task::DestoryRaidMonster);
        Deed{Task::GuildRaid, race}.tell(player);
    }
    if (battle == BattleType::WorldBoss) Deed{Task::WorldBoss, race}.tell(player);
    if (battle == BattleType::BossDungeon) Deed{Task::BossDungeon, race}.tell(player);
    if (!isBoss) return;
    tell(player, Task::DestoryBoss);
    if (battle == BattleType::Field) tell(player, Task::KillFieldBoss);
}

void BattleDeeds::killTogether(Player& player, const Monster& killed) {
    for (const auto type : {QuestTaskType::HuntMonsterParty, QuestTaskType::HuntMonsterItemParty}) {
        player.progress(type,
                        [&](const QuestInfo&, const QuestTask& task) { return isHunted(task, killed); });
    }
}

void BattleDeeds::clearArea(Player& player, const FieldData& field) {
    progressIn(player, QuestTaskType::ClearArea, field.id);
    const bool isFloor = field.type == BattleType::InfTowerDungeon;
    if (isFloor) progressIn(player, QuestTaskType::InfTowerDungeon, field.id);
}

void BattleDeeds::fight(Player& player, const FieldData& field, bool wins) {
    const auto kind = std::ranges::find(kinds, field.type, &Kind::battle);
    if (kind == std::end(kinds)) return;
    progressIn(player, kind->quest, field.id);
    tell(player, kind->fought);
    if (!wins) return;
    progressIn(player, kind->questWon, field.id);
    tell(player, kind->won);
}

} // namespace game
