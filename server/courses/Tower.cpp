// The endless tower. An area is a floor, which has its waves.
#include <algorithm>

#include "battle/params/DungeonBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/random/MersenneTwister.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "data/modes/InfTowerTable.h"
#include "messages/achievements/Achievements.h"
#include "messages/dungeons/InfTower.h"
#include "messages/system/CharacterMsgs.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/TowerClimb.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;

const InfTowerData* floorOf(int32_t number) {
    return Data::InfTowerTable()->Get(number);
}

// The tower: from the lowest floor that the character has still to win this week, until it falls, its time is
// over or there is none above.
class Tower : public Course {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        const int32_t next = TowerClimb::clearedBy(*players.front()) + 1;
        first_ = floorOf(next) ? next : 1;
        auto param = Course::createParam(players);
        if (auto* const tower = dynamic_cast<DungeonBattleParam*>(param.get())) tower->curArea = first_;
        return param; // so clients name the floor from the start on
    }

    int32_t firstArea() const override { return first_; }
    int32_t areaAfter(int32_t area) const override { return floorOf(area + 1) ? area + 1 : INT32_MAX; }
    void addMonsters(int32_t) override { addWave(0); }
    // Between two floors the character stays where he is, and recovers to at least a part of his health.
    void prepare(Monster& unit, const PosRot&) override {
        constexpr float leastHp = 0.3f;
        if (area() == first_) before_ = unit.getCurHpRatio();
        if (!unit.IsDead()) unit.setCurHp(std::max(unit.getCurHp(), leastHp * unit.getMaxHp()));
    }
    void started(int64_t) override {
        InfTower_StageNotify notify;
        notify.stage = area();
        battle().tell(notify);
    }

    int32_t winner() const override {
        const auto isDead = [](const Monster* unit) { return unit->IsDead(); };
        if (isTimeOver() || std::ranges::all_of(fighters(), isDead)) return BattleRules::monsterSide;
        return isWaveWon() && !hasNextWave() ? BattleRules::characterSide : -1;
    }
    void update() override {
        if (isFighting() && hasNextWave() && isWaveWon()) addWave(wave_ + 1);
        Course::update();
    }

    // Players keep what they have reached, also when they lose their connections.
    void left(Player& player) override {
        Course::left(player);
        // Who has won nothing leaves no healthier than he came: otherwise players would come only to recover.
        const bool hasWonNothing = area() == first_;
        if (hasWonNothing) player.condition.hp = std::min(player.condition.hp, before_);
        if (hasBegun()) end(BattleRules::monsterSide);
    }

    void tellResult(Player& player, int32_t winTeamFlag) override {
        InfTower_Result::Result result;
        const int32_t won = winTeamFlag == BattleRules::characterSide ? area() : area() - 1;
        std::vector<std::string> rewards;
        for (int32_t each = first_; each <= won; ++each) rewards.push_back(floorOf(each)->reward);
        if (!rewards.empty()) result.reward = Earnings::draw(player, rewards);
        const int32_t before = TowerClimb::clearedBy(player);
        result.stageRecord = week_ == TimeUtil::getGameWeek() ? std::max(won, before) : before;
        if (result.stageRecord > before) announceRecord(player, won);
        player.team->setInfTowerScore(result.stageRecord);
        Deed{AchievementTaskType::InfTowerMaxLevel, {}, result.stageRecord}.tell(player);
        Earnings::bring(player, std::move(result), BatteRewardMailSender(type(), field().id));
    }

private:
    static void announceRecord(const Player& player, int32_t stage) {
        const auto news = std::make_shared<InfTowerScore>();
        news->avt = GuildLife::cardOf(player.server, player.team->Id());
        news->stage = stage;
        announce(player, news);
    }
    bool hasNextWave() const {
        const InfTowerData* const floor = floorOf(area());
        return floor && wave_ + 1 < floor->waves.size();
    }
    bool isWaveWon() const { return isEmpty_ || Course::winner() == BattleRules::characterSide; }
    bool isTimeOver() const {
        const auto* const tower = dynamic_cast<const InfTowerDungeonData*>(&field());
        return tower && battle().simulation.elapsedTicks() >= GameTime::secToTicks(tower->limitTime);
    }

    // The monsters' place or, when the character has gone far from there, one before him on the way to it:
    // otherwise his time would run out while they are coming.
    Vector3 inReach(const Vector3& place) const {
        constexpr float far = 12, ahead = 6; // metres
        const BattleWorld& world = battle().world();
        const auto all = fighters();
        const auto unit = std::ranges::find_if(all, [](const Monster* each) { return !each->IsDead(); });
        if (unit == all.end() || Vector3::Distance((*unit)->getPos(), place) <= far) return place;
        const Vector3 from =
            world.getNearestMovablePosFromImmovable((*unit)->getPos()); // he may be in a wall
        std::vector<Vector3> way;
        if (!world.buildPath3(from, place, way, true)) return place;
        return world.getEndOfMovablePos(from, from + (way.front() - from).GetNormalized() * ahead);
    }

    // What appears on a floor that gives its monsters these buffs, besides their own.
    static InfTowerSpawnInfo strengthened(InfTowerSpawnInfo monster, const List<SkillBuffUnit>& buffs) {
        auto& all = monster.buffs.edit();
        all.insert(all.end(), buffs.begin(), buffs.end());
        return monster;
    }

    // Side by side, as far as there is ground.
    void addWave(std::size_t number) {
        wave_ = number;
        const InfTowerData* const floor = floorOf(area());
        isEmpty_ = floor != nullptr;
        if (!floor || number >= floor->waves.size()) return;
        const auto& points = field().spawns;
        PosRot place = points.empty() ? battle().placeOf(BattleRules::monsterSide)
                                      : PosRot{points[0]->pos->ToVector3(), points[0]->angle};
        const Vector3 middle = inReach(place.pos);
        float aside = -3;
        for (const InfTowerSpawn& each : floor->waves[number].spawns) {
            const auto* const group = Data::LoadedTable<InfTowerSpawnInfoTable>().Get(each.group);
            for (int32_t i = 0; group && i < each.count; ++i) {
                const InfTowerSpawnInfo* const spawn = group->Pick(MersenneTwister::instance);
                place.pos = battle().world().getEndOfMovablePos(middle, middle + Vector3(aside, 0, 0));
                const uint64_t uid =
                    spawn ? battle().rules.addMonster(strengthened(*spawn, each.buffs), each.level, place)
                          : 0;
                if (battle().world().findMonster(uid)) isEmpty_ = false;
                aside += 1.5f;
            }
        }
    }

    // The week in which the player has come. The floors that he wins count for that one: otherwise he could
    // wait before a high floor until the next week begins.
    const int32_t week_ = TimeUtil::getGameWeek();
    int32_t first_ = 1;
    float before_ = 1; // what he had of his HP when he came
    std::size_t wave_ = 0;
    bool isEmpty_ = false; // the wave has no monsters: there is nobody to defeat
};
const Courses tower(BattleType::InfTowerDungeon, Courses::make<Tower>);

} // namespace
} // namespace game
