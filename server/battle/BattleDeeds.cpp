/*
 * Turns what happens in battles into progress of quests, achievements and the field guide. One
 * table maps the type of a battle to the tasks that it moves: fight() counts by it, and
 * isAwaited() reads it to tell whether the main quest still needs such a win. Battles decided
 * without the player are kept per character by fightAway(), and come() counts them later through
 * the same functions as the others.
 */
#include "server/battle/BattleDeeds.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestData.h"
#include "data/quests/QuestTask.h"
#include "records/units/MonsterInfo.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/FieldGuide.h"
#include "server/subjects/events/Deeds.h"

namespace game {

using Feat = AchievementTaskType;

namespace {

// Which tasks count when a battle of this type is fought to the end, and which when it is won. Quests ask for
// dungeons to be won.
struct Kind {
    BattleType battle;
    QuestTaskType quest = QuestTaskType::None;
    Feat fought = Feat::None, won = Feat::None;
    QuestTaskType questWon = QuestTaskType::None;
};
// Whatever a row leaves out stays None, which progressIn() and tell() skip. A guild raid thus
// counts for being fought only, and a normal dungeon only for being won. A type without a row
// moves nothing in fight().
constexpr Kind kinds[] = {
    {.battle = BattleType::NormalDungeon, .questWon = QuestTaskType::GeneralDungeon},
    {BattleType::Arena, QuestTaskType::Arena, Feat::ArenaCount, Feat::ArenaWin, QuestTaskType::ArenaWin},
    {.battle = BattleType::BossDungeon, .won = Feat::BossDungeonWin, .questWon = QuestTaskType::BossDungeon},
    {.battle = BattleType::ExpDungeon, .won = Feat::ExpDungeonWin, .questWon = QuestTaskType::ExpDungeon},
    {BattleType::InfTowerDungeon, QuestTaskType::None, Feat::InfTowerPlayed},
    {.battle = BattleType::DailyDungeon,
     .won = Feat::DailyDungeonWin,
     .questWon = QuestTaskType::DailyDungeon},
    {.battle = BattleType::DatingDungeon,
     .won = Feat::DatingDungeonWin,
     .questWon = QuestTaskType::DatingDungeon},
    {BattleType::ChaosDungeon, QuestTaskType::None, Feat::ChaosDungeon, Feat::ChaosDungeonWin,
     QuestTaskType::ChaosDungeon},
    {BattleType::ShowDown_Single, QuestTaskType::ShowDownSingle, Feat::ShowDownSingleCount,
     Feat::ShowDownSingleWin},
    {BattleType::ShowDown_SingleBounty, QuestTaskType::None, Feat::ShowDownSingleBountyCount,
     Feat::ShowDownSingleBountyWin},
    {BattleType::WorldBoss, QuestTaskType::None, Feat::WorldBossCount, Feat::WorldBossWin},
    {BattleType::GuildRaid, QuestTaskType::None, Feat::GuildRaidCount},
    {BattleType::GuildPvP, QuestTaskType::GuildBattle, Feat::GuildBattleCount, Feat::GuildBattleWin,
     QuestTaskType::GuildBattleWin},
    {BattleType::CastleBattle, QuestTaskType::None, Feat::CastleWarCount, Feat::CastleWarWin},
    {BattleType::GuildBattleField, QuestTaskType::None, Feat::GuildBattleFieldCount}};

// The dungeon of a task goes before its field: with dungeon "a" and field "b", only "a" counts. A
// task that names neither counts anywhere.
bool isThere(const QuestTask& task, const std::string& fieldId) {
    const Text& place = task.dungeonId.empty() ? task.fieldId : task.dungeonId;
    return place.empty() || place == fieldId;
}
void progressIn(Player& player, QuestTaskType type, const std::string& fieldId) {
    if (type == QuestTaskType::None) return;
    player.progress(type, [&](const QuestInfo&, const QuestTask& task) { return isThere(task, fieldId); });
}

void tell(Player& player, Feat task) {
    if (task != Feat::None) Deed{task}.tell(player);
}

// Leaves the comparison of races to Deed, so that hunts match them as deeds do. A task without
// races is met by no monster.
bool isHunted(const QuestTask& task, const Monster& killed) {
    const Deed deed{Feat::KillMonster, killed.getInfo()->raceType.rtype()};
    return std::ranges::any_of(task.raceTypes,
                               [&](const RaceType& race) { return deed.isFor(race.rtype()); });
}

} // namespace

// What a unit with an owner does is credited to the owner: unit 7 of owner 3 gives 3, and without
// an owner 7. No unit gives 0.
uint64_t BattleDeeds::doerOf(const Monster* unit) {
    return !unit ? 0 : unit->ownerId() == 0 ? unit->getUid() : unit->ownerId();
}

// The fields of the battles that were decided while he was away.
struct FoughtAway {
    List<std::string> won, lost;
    void sync(ISynchronizer& s) {
        s.sync("won", won);
        s.sync("lost", lost);
    }
};
static const CharacterState<FoughtAway> foughtAway("foughtaway");

// Keeps only the id of the field, once per battle, so two wins in the same field count twice
// later.
void BattleDeeds::fightAway(GameServer& server, uint64_t teamId, const FieldData& field, bool wins) {
    FoughtAway& all = foughtAway.of(server, teamId);
    (wins ? all.won : all.lost).edit().push_back(field.id);
}
static void countAway(Player& player) {
    // Empties the record before counting, so that a second call finds nothing and no battle counts
    // twice.
    const FoughtAway all = std::exchange(foughtAway.of(player), {});
    for (const List<std::string>* const ids : {&all.won, &all.lost}) {
        for (const std::string& id : *ids) {
            const FieldData* const field = Data::FieldTable()->Get(id);
            // The id of a field that the table does not have is dropped for good, as the record is
            // empty already.
            if (!field) continue;
            // The list itself tells how the battle ended, so its address is compared, not its
            // content. Wins are counted before defeats.
            const bool wins = ids == &all.won;
            if (wins) BattleDeeds::clearArea(player, *field);
            BattleDeeds::fight(player, *field, wins);
        }
    }
}

void BattleDeeds::come(Player& player) {
    countAway(player);
    progressIn(player, QuestTaskType::GoToDungeon, player.fieldId);
    // Unlike in isThere(), a task without a field does not count everywhere here. Tasks that name
    // an NPC are left out.
    player.progress(QuestTaskType::WarpToField, [&](const QuestInfo&, const QuestTask& task) {
        return task.npcId.empty() && task.fieldId == player.fieldId;
    });
}

void BattleDeeds::kill(Player& player, const Monster& killed, bool isBoss) {
    const std::string race(killed.getInfo()->raceType.rtype());
    FieldGuide::count(player, FieldGuideType::Hunt, race, 1);
    // A variant also counts for its base race in the field guide: "wolf@2" adds one to "wolf@2"
    // and one to "wolf". The deeds below get the full name only.
    if (const std::size_t variant = race.find('@'); variant != race.npos)
        FieldGuide::count(player, FieldGuideType::Hunt, race.substr(0, variant), 1);
    Deed{Feat::KillMonster, race}.tell(player);
    tell(player, Feat::KillMonsterAny);
    const BattleType battle = killed.world.fieldData.type;
    if (battle == BattleType::NormalDungeon) tell(player, Feat::KillNormalDungeonMonster);
    if (battle == BattleType::GuildRaid) {
        tell(player, Feat::DestoryRaidMonster);
        Deed{Feat::GuildRaid, race}.tell(player);
    }
    if (battle == BattleType::WorldBoss) Deed{Feat::WorldBoss, race}.tell(player);
    if (battle == BattleType::BossDungeon) Deed{Feat::BossDungeon, race}.tell(player);
    // Everything above counts for bosses as well, so a boss in an open field adds to the ordinary
    // kills and to both tasks below.
    if (!isBoss) return;
    tell(player, Feat::DestoryBoss);
    if (battle == BattleType::Field) tell(player, Feat::KillFieldBoss);
}

// Moves only the two hunts for parties. The killer's own deeds and field guide are counted in
// kill().
void BattleDeeds::killTogether(Player& player, const Monster& killed) {
    for (const auto type : {QuestTaskType::HuntMonsterParty, QuestTaskType::HuntMonsterItemParty}) {
        player.progress(type,
                        [&](const QuestInfo&, const QuestTask& task) { return isHunted(task, killed); });
    }
}

void BattleDeeds::clearArea(Player& player, const FieldData& field) {
    progressIn(player, QuestTaskType::ClearArea, field.id);
    // The tower has no quest in its row of the table, so fight() moves none for it. Its floors
    // count for quests here.
    const bool isFloor = field.type == BattleType::InfTowerDungeon;
    if (isFloor) progressIn(player, QuestTaskType::InfTowerDungeon, field.id);
}

// Whether the main quest still has a task that is met by winning this content. It goes by the kind
// of task alone, not by the place that the task asks for. Without a main quest, a field of the
// content or a quest for winning it, the answer is no.
bool BattleDeeds::isAwaited(const Player& player, ContentType content) {
    const auto story = player.team->quest.mainQuest();
    const QuestData* const quest = story ? story->data() : nullptr;
    const auto fields = Data::FieldTable()->GetAll();
    // The first field with this content stands for all of them, so its battle type decides which
    // row is used.
    const auto field = std::ranges::find(fields, content, &FieldData::GetContentType);
    if (!quest || field == fields.end()) return false;
    const auto kind = std::ranges::find(kinds, (*field)->type, &Kind::battle);
    if (kind == std::end(kinds) || kind->questWon == QuestTaskType::None) return false;
    // Tasks before the current one are done. With taskIdx 2 of four tasks, the third and the
    // fourth are searched.
    const auto left = quest->tasks | std::views::drop(story->taskIdx);
    return std::ranges::find(left, kind->questWon, &QuestTask::type) != left.end();
}

// A win counts as fought, too: in the arena it moves the quests Arena and ArenaWin and the feats
// ArenaCount and ArenaWin, a defeat only Arena and ArenaCount. Call it once per battle, since
// nothing here notices a repetition.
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
