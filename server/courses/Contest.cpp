#include "server/courses/Contest.h"

#include <algorithm>
#include <utility>

#include "battle/monsters/Monster.h"
#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/characters/ChrTable.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Fighter.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/ServerFile.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/Rivals.h"
#include "server/subjects/operators/Operators.h"
#include "state/skills/SkillLearning.h"

namespace game {

using NetMsg::Competition::UserType;

namespace {

struct Rival {
    Text name;
    RaceType race; // his class
    JSON_MEMBERS(name, race)
};
struct RivalFile {
    std::vector<Rival> rivals;
    RaceType beast; // whoever beats it gets the contest's bonus
    JSON_MEMBERS(rivals, beast)

    static constexpr const char* file = "Rivals.json";
    static RivalFile full() { return {{Rival()}, {}}; }
    std::string faults() const {
        std::string faults;
        for (const Rival& each : rivals) {
            if (!isClass(each)) faults += " no class " + each.race.rtype();
        }
        return Data::GetChrData(beast) ? faults : faults + " no race " + beast.rtype();
    }
    static bool isClass(const Rival& rival) {
        return std::ranges::count(Data::ChrTable()->heroDatas, rival.race) > 0;
    }
};
const ServerFile<RivalFile> rivalFile;

// Gives a rival the best equipment that players of his level usually wear, of the grades with which all
// begin.
void equip(TeamInfo& rival) {
    constexpr int32_t levelsToFind = 3; // players need so many levels to find what they may wear
    const int32_t level = rival.level() - levelsToFind;
    for (const auto& worn : *rival.inventory.equips) {
        for (const ItemData* const each : Data::ItemTable()->GetAll()) {
            const ItemData& now = *worn->data();
            if (now.rank == 0 || each->rank <= now.rank || each->slot != now.slot ||
                each->grade != now.grade ||
                each->canApply(rival.raceType(), level, false) != ApplyResult::Success)
                continue;
            const auto better = ItemSchema::createTmp(static_cast<int32_t>(each->id));
            better->equipedSlot = worn->equipedSlot;
            worn->CopyFrom(*better);
        }
    }
}

// Lets a rival learn some of each skill, as far as his points go.
void learnSkills(TeamInfo& rival) {
    rival.team.gold = INT32_MAX; // nobody sees it
    const auto skills = Data::SkillTable()->GetSkills(rival.raceType());
    auto slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    for (bool learns = true; std::exchange(learns, false);) {
        for (const SkillData* const skill : skills) {
            if (skill->isDefault || !SkillLearning::isPossible(rival, skill->skillType)) continue;
            SkillLearning::learn(rival, skill->skillType);
            learns = true;
        }
    }
    for (const SkillData* const skill : skills) {
        if (!skill->isDefault && rival.getSkillLevel(skill->skillType) > 0)
            rival.addShortcutSlot(ShortcutSlotIdx{slot++}, skill->skillType, true);
    }
}

// Makes a rival by his entry in the file, or of the game's first class when the file has no more. He is as
// well equipped as players of that level: otherwise each of them would beat him. None has a player's name.
std::shared_ptr<TeamInfo> createRival(std::size_t index, int32_t level,
                                      const std::vector<std::shared_ptr<TeamInfo>>& players) {
    auto rivals = rivalFile.read().rivals;
    std::erase_if(rivals, [&](const Rival& each) {
        return !RivalFile::isClass(each) || std::ranges::any_of(players, [&](const auto& player) {
            return player->team.teamName == each.name;
        });
    });
    const RaceType& race = index < rivals.size() ? rivals[index].race : Data::ChrTable()->heroDatas.at(0);
    const std::string name = index < rivals.size() ? rivals[index].name.get() : race.rtype();
    auto rival = createCharacter(name, race, level);
    equip(*rival);
    return rival;
}

} // namespace

void Contest::begin(FieldBattle& battle) {
    Course::begin(battle);
    battle.simulation.pause(-1); // until all are there
    for (const auto& rival : rivals_) {
        const int32_t side = sideOf(rival->Id());
        battle.rules.addCharacter(*rival, battle.placeOf(side).pos, rival->Id(), side);
    }
}

// Everybody begins in full health, whatever has happened to him in the fields before.
void Contest::prepare(Monster& unit, const PosRot& place) {
    Course::prepare(unit, place);
    heal(unit);
}
void Contest::heal(Monster& unit) {
    whenTheyCame_.try_emplace(unit.getUid(), Health::of(unit));
    Health().giveTo(unit);
    battle().refresh(unit);
}

// A player who comes back after a lost connection has the same health and cooldowns as before.
void Contest::entered(Player& player) {
    auto before = whenTheyLeft_.extract(player.team->Id());
    Monster* const unit = player.unit();
    if (before && unit) {
        before.mapped().health.giveTo(*unit);
        unit->SetCooltimes(std::move(before.mapped().cooltimes));
        battle().refresh(*unit);
    } else if (unit && hasBegun() && !whenTheyCame_.contains(unit->getUid())) {
        heal(*unit); // he has loaded for longer than the others
    }
    Course::entered(player);
}

// The health that a match has given is taken back at its end. Otherwise players could heal themselves by
// matches at any time.
void Contest::left(Player& player) {
    Course::left(player);
    const auto before = whenTheyCame_.find(player.team->Id());
    if (before == whenTheyCame_.end()) return;
    player.condition.hp = std::min(player.condition.hp, before->second.hp);
    player.condition.mp = std::min(player.condition.mp, before->second.mp);
}

void Contest::removed(const Monster& unit) {
    if (!unit.IsDead()) whenTheyLeft_[unit.getUid()] = {Health::of(unit), unit.GetCooltimes()};
}

// The fight begins after some seconds, in which the players see their opponents.
int64_t Contest::nextStart() const {
    constexpr float seconds = 6;
    return GameTime::tickIn(seconds);
}

// Duels last some five seconds: whoever needs one of them to choose his first skill would lose four of five
// against rivals who strike at once.
void Contest::started(int64_t tick) {
    constexpr float reactionSeconds = 1;
    for (const auto& rival : rivals_) {
        Monster* const unit = unitOf(rival->Id());
        if (!unit) continue;
        const auto brain = std::make_shared<Fighter>(*unit, battle().rules.skillRuns);
        brain->begins = tick + GameTime::secToTicks(reactionSeconds);
        unit->setBrain(brain);
    }
}

// Ends the match when nobody is left. A player who leaves loses, even against an opponent that the server
// controls.
void Contest::abandoned() {
    const int32_t soFar = winner();
    end(soFar == -1 ? MonsterTeamFlagType::Draw : soFar);
}

int32_t Contest::winner() const {
    int32_t last = MonsterTeamFlagType::Draw;
    for (const Monster* const unit : fighters()) {
        if (unit->IsDead() || unit->teamFlag == last) continue;
        if (last != MonsterTeamFlagType::Draw) return -1;
        last = unit->teamFlag;
    }
    return last;
}

// --- Who fights ---

int32_t Contest::sideOf(uint64_t teamId) const {
    return battle().simulation.param->getPlayerTeamFlag(teamId);
}

std::vector<Monster*> Contest::fighters() const {
    std::vector<Monster*> units;
    for (const auto& team : teams_) {
        if (Monster* const unit = unitOf(team->Id())) units.push_back(unit);
    }
    return units;
}

static const MonsterPresetData* presetRowOf(const Player& player) { // null for none
    return player.visit.preset ? Data::MonsterPresetTable()->Get(player.visit.preset->presetId.get())
                               : nullptr;
}

const Contest::Teams& Contest::gather(const std::vector<Player*>& players, std::size_t least,
                                      std::size_t most) {
    const Player& first = *players.front();
    server_ = &first.server;
    room_ = first.room;
    if (const auto* const room = matchRooms.of(server()).find(room_)) match_ = room->info;
    addPlayers(players, most);
    if (keepsPlaces()) addCutOffMembers(first.fieldId, most);
    addRivals(first, match_ ? 2 : least);
    return teams_;
}

// The members of the match by the places that they have chosen in its room, where sides can be chosen. Those
// who have lost their connections count too: the room removes them with some delay, and then remembers them.
static std::map<uint64_t, UserType> chosenPlaces(const MatchRooms::Room* room) {
    std::map<uint64_t, UserType> places;
    if (!room || !MatchRooms::hasSides(room->info.contentType)) return places;
    for (const auto& member : room->info.members) places[member->teamId] = member->type;
    for (const auto& [teamId, lost] : room->lost) places.try_emplace(teamId, lost.place);
    return places;
}

void Contest::addPlayers(const std::vector<Player*>& players, std::size_t most) {
    const auto places = chosenPlaces(matchRooms.of(server()).find(room_));
    for (const Player* const player : players) {
        if (player->visit.watches || teams_.size() >= most) continue;
        const auto place = places.find(player->team->Id());
        add(player->team, place != places.end() ? static_cast<int32_t>(place->second) : emptierSide());
    }
}

// Adds the members of the match who have lost their connections on the way here, and may still come.
void Contest::addCutOffMembers(const std::string& fieldId, std::size_t most) {
    for (const auto& [teamId, place] : chosenPlaces(matchRooms.of(server()).find(room_))) {
        if (teams_.size() < most && place != UserType::Observer &&
            WaysBack::isExpected(server(), teamId, fieldId, room_))
            add(server().accounts.character(teamId), static_cast<int32_t>(place));
    }
}

// Adds rivals of the first player's level until there are at least so many characters and no side is empty.
void Contest::addRivals(const Player& first, std::size_t least) {
    const MonsterPresetData* const preset = presetRowOf(first);
    const int32_t level = preset ? preset->level : first.team->level();
    const Teams players = teams_;
    while (teams_.size() < least || std::ranges::count(sides_, emptierSide()) == 0) {
        rivals_.push_back(createRival(rivals_.size(), level, players));
        // Only where two fight: several rivals with skills would always beat a player who comes alone.
        if (least == 2) learnSkills(*rivals_.back());
        metRivals.of(server()).add(rivals_.back()->Id(), rivals_.back());
        add(rivals_.back(), emptierSide());
    }
}

void Contest::add(std::shared_ptr<TeamInfo> team, int32_t side) {
    teams_.push_back(std::move(team));
    sides_.push_back(side);
}

int32_t Contest::emptierSide() const {
    return std::ranges::count(sides_, 1) < std::ranges::count(sides_, 0) ? 1 : 0;
}

bool Contest::isPlayed(const TeamInfo& team) const {
    return std::ranges::none_of(rivals_, [&](const auto& rival) { return rival.get() == &team; });
}

bool Contest::isGone(const TeamInfo& team) const {
    if (!isPlayed(team) || battle().playerOf(team.Id())) return false;
    const Player* const player = server().findPlayer(team.Id());
    return !player || player->fieldId != field().id || player->room != room_;
}

bool Contest::isExpected(const TeamInfo& team) const {
    return isPlayed(team) && !whenTheyCame_.contains(team.Id()) && !isGone(team);
}

std::shared_ptr<TeamInfo> Contest::presentRecord(std::size_t team) const {
    const auto& before = teams_[team];
    const auto now = isPlayed(*before) ? server().accounts.character(before->Id()) : nullptr;
    return now ? now : before;
}

void Contest::rank(const SharedState<WeeklyRanking>& ranking, const TeamInfo& team, int32_t points) const {
    const bool isBarred = std::ranges::count(Operators::barredCharacters(server()), team.Id()) > 0;
    if (isPlayed(team) && !isBarred && team.team.deletedTime == 0)
        ranking.of(server()).set(TimeUtil::getGameWeek(), team.Id(), points);
}

Monster* Contest::unitOf(uint64_t teamId) const {
    return battle().world().findMonster(teamId);
}

int32_t Contest::highestLevel() const {
    int32_t level = 1;
    for (const Monster* const unit : fighters()) level = std::max(level, unit->Level());
    return level;
}

std::shared_ptr<PresetInfo> Contest::presetOf(const TeamInfo& team) const {
    const Player* const player = server().findPlayer(team.Id());
    if (player && player->visit.preset) return player->visit.preset;
    auto* const room = matchRooms.of(server()).find(room_);
    const auto lost = room && room->lost.contains(team.Id()) ? room->lost.at(team.Id()).preset : nullptr;
    if (lost) return lost;
    return match_ ? std::make_shared<PresetInfo>() : nullptr;
}

std::shared_ptr<MonsterInfo> Contest::heroOf(const TeamInfo& team) const {
    const Player* const player = server().findPlayer(team.Id());
    return player ? player->createHero() : team.CreateHero();
}

// --- Beasts ---

void Contest::addBeast(const MobaSkillBuffList& bonus) {
    ISpawnInfoData beast;
    beast.race = rivalFile.read().beast;
    if (!Data::GetChrData(beast.race)) return;
    const NpcPointData* const point =
        ContainerExtention::Pick(field().findNpcs(NpcType::DropBox), MersenneTwister::instance);
    const PosRot place = point ? PosRot{point->pos, point->angle} : field().getCenterPos();
    setBonus(battle().rules.addMonster(beast, highestLevel(), place, MonsterTeamFlagType::DropBox), bonus);
}
void Contest::addBeast(const DropBoxBuff& box) {
    MobaSkillBuffList bonus;
    bonus.duration = box.duration;
    for (const SkillBuffUnit& unit : box.units) bonus.buffs.edit().push_back({unit, box.stateType});
    addBeast(bonus);
}

void Contest::died(Monster& unit, Monster* killer) {
    const auto beast = beasts_.extract(unit.getUid());
    if (!beast || !killer) return;
    battle().later(
        [this, by = BattleDeeds::doerOf(killer), bonus = beast.mapped()] { giveBonus(by, bonus); });
}

void Contest::giveBonus(uint64_t killer, const MobaSkillBuffList& bonus) {
    const Monster* const winner = unitOf(killer);
    List<uint64_t> lucky;
    for (Monster* const unit : fighters()) {
        const bool isMeant =
            unit == winner || (winner && bonus.isTeamBuff && unit->teamFlag == winner->teamFlag);
        if (!isMeant || unit->IsDead()) continue;
        for (const MobaSkillBuffUnit& buff : bonus.buffs) {
            unit->addLegacyState(battle().rules.newUid(), buff.buffType, true, {buff.Convert()},
                                 bonus.duration, nullptr);
        }
        lucky.edit().push_back(unit->getUid());
    }
    if (!lucky.empty()) tellBonus(lucky, bonus);
}

} // namespace game
