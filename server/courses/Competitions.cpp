// Players against each other: duels, team arenas and showdowns. Who has come alone gets a rival, whom the
// server leads. What players have arranged themselves counts in no ranking.
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/Storm.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/params/ArenaBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleBattleRewardTable.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "messages/arena/Arena.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "messages/moba/MobaEvents.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "messages/showdown/ShowDownSingleBounty.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/accounts/NewCharacter.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Fighter.h"
#include "server/subjects/ArenaHistory.h"
#include "server/subjects/Deeds.h"
#include "server/subjects/MatchRooms.h"
#include "server/subjects/RewardsOfDay.h"
#include "server/subjects/Stakes.h"
#include "server/subjects/WeeklyRanking.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

// Every unit of the box becomes a buff of its own, all with the box's one state type, while the
// duration is kept once for the whole list.
MobaSkillBuffList bonusOf(const DropBoxBuff& box) {
    MobaSkillBuffList bonus;
    bonus.duration = box.duration;
    for (const SkillBuffUnit& unit : box.units) bonus.buffs.edit().push_back({unit, box.stateType});
    return bonus;
}

// The frame that the modes below share. It collects the teams, fills up with rivals, puts these
// into the field, finds the last side standing and hands out the bonuses of slain beasts. A mode
// has to call gather() first in its createParam, because server(), teams(), match() and the sides
// are all empty before that.
class Contest : public Course {
public:
    void begin(FieldBattle& battle) override {
        Course::begin(battle);
        battle.simulation.pause(-1); // until all are there
        // Nobody plays the rivals, so they are put into the field here, under the id of their
        // team. fighters() and started() find them again by that id.
        for (const auto& rival : rivals_) {
            const int32_t side = sideOf(rival->Id());
            battle.rules.addCharacter(*rival, battle.placeOf(side).pos, rival->Id(), side);
        }
    }
    int32_t sideOf(uint64_t teamId) const override {
        return battle().simulation.param->getPlayerTeamFlag(teamId);
    }
    std::vector<Monster*> fighters() const override {
        std::vector<Monster*> units;
        // A team whose unit is not in the field, because it has not come yet or has gone, is
        // passed over. The dead are included, so callers that want the living must check IsDead
        // themselves.
        for (const auto& team : teams_) {
            if (Monster* const unit = battle().world().findMonster(team->Id())) units.push_back(unit);
        }
        return units;
    }
    // They see first whom they will meet.
    int64_t nextStart() const override { return GameTime::GetGameTick() + GameTime::secToTicks(6); }
    void started(int64_t) override {
        // Rivals get a brain only now that the fight starts. Team arenas also rely on it later: a
        // dead unit with a brain is revived by the server.
        for (const auto& rival : rivals_) {
            Monster* const unit = battle().world().findMonster(rival->Id());
            if (unit) unit->setBrain(std::make_shared<Fighter>(*unit, battle().rules.skillRuns));
        }
    }
    // Who leaves has lost, also to those whom the server leads.
    void abandoned() override {
        // winner() is virtual, so the rule of the mode itself is asked. Its -1 means undecided,
        // and since nobody is left to go on with it, that becomes a draw.
        const int32_t soFar = winner();
        end(soFar == -1 ? MonsterTeamFlagType::Draw : soFar);
    }
    // The last side of which somebody lives.
    int32_t winner() const override {
        // Draw doubles as "nobody found yet". The first living unit sets the side, others of that
        // side change nothing, and one of another side makes it undecided. With living units of
        // sides 0, 0 and 1 the third gives -1; if nobody lives, Draw remains.
        int32_t last = MonsterTeamFlagType::Draw;
        for (const Monster* const unit : fighters()) {
            if (unit->IsDead() || unit->teamFlag == last) continue;
            if (last != MonsterTeamFlagType::Draw) return -1;
            last = unit->teamFlag;
        }
        return last;
    }

    // Who slays a beast gets its bonus for a while.
    void died(Monster& unit, Monster* killer) override {
        // The entry is taken out even when there is no killer, so a beast can bring its bonus just
        // once. Units that are no beasts have no entry and end here.
        const auto beast = beasts_.extract(unit.getUid());
        if (!beast || !killer) return;
        // If the killer belongs to somebody, the owner gets the bonus. Only the id and a copy of
        // the bonus go into the delayed call; give() looks the unit up again, as it may be gone by
        // then.
        const uint64_t by = killer->ownerId() != 0 ? killer->ownerId() : killer->getUid();
        battle().later([this, by, bonus = beast.mapped()] { give(by, bonus); });
    }

protected:
    // One that belongs to nobody, in the middle.
    void addBeast(const MobaSkillBuffList& bonus) {
        ISpawnInfoData beast;
        beast.race = RaceType("Boar");
        // The beast is as strong as the highest fighter, and its bonus is noted under the uid that
        // it has just been given, for died() to find.
        promise(battle().rules.addMonster(beast, highestLevel(), field().getCenterPos(),
                                          MonsterTeamFlagType::DropBox),
                bonus);
    }
    int32_t highestLevel() const {
        // Starts from 1, so that there is a usable level even while no fighter is in the field.
        int32_t level = 1;
        for (const Monster* const unit : fighters()) level = std::max(level, unit->Level());
        return level;
    }
    // Whoever slays that one gets it.
    void promise(uint64_t beast, const MobaSkillBuffList& bonus) { beasts_[beast] = bonus; }
    // Does nothing unless a mode has a message for it; the two Moba modes do.
    virtual void tellBonus(const List<uint64_t>& /*to*/, const MobaSkillBuffList&) {}

    using Teams = std::vector<std::shared_ptr<TeamInfo>>;

    // Those who fight, as many as there are places for.
    const Teams& gather(const std::vector<Player*>& players, std::size_t least, std::size_t most) {
        // There must be at least one player: the first one tells the server and the room for all
        // of them.
        server_ = &players.front()->server;
        const auto* const room = matchRooms.of(server()).find(players.front()->room);
        // A copy, so that match() does not point into the room, which may change or close while
        // the battle goes on.
        if (room) match_ = room->info;
        const bool isSided = match_ && MatchRooms::hasSides(match_->contentType);
        for (const Player* const player : players) {
            // Watchers take no place, and neither does anyone beyond the most that the mode
            // allows.
            if (player->watches || teams_.size() >= most) continue;
            // In an arranged match with sides a player keeps the side chosen in the room. All
            // others go to the emptier side in turn, so the first is 0, the second 1, the third 0
            // again.
            const auto member = isSided ? room->find(player->team->Id()) : nullptr;
            add(player->team, member ? static_cast<int32_t>(member->type) : emptierSide());
        }
        // The number of rivals made so far picks the next row. Three rows are enough, since the
        // modes here ask for 2 or 3 teams at least.
        static const std::pair<const char*, const char*> rivals[] = {
            {"Mira", "DarkWizard"}, {"Roland", "Crusader"}, {"Isolde", "ShadowArrow"}};
        // Rivals match the first player: the level of his ready-made character if he has one, else
        // his own.
        const MonsterPresetData* const preset = presetOf(*players.front());
        const int32_t level = preset ? preset->level : players.front()->team->level();
        // Rivals are added for two reasons: there are too few teams, or one side is empty. One
        // player alone in a showdown, which needs 3, is on side 0, Mira joins side 1 and Roland
        // side 0. If three friends in an arranged team arena all chose side 0, there are enough
        // teams, but side 1 has nobody, so one rival is added there.
        while (teams_.size() < (match_ ? 2 : least) || std::ranges::count(sides_, emptierSide()) == 0) {
            const auto& [name, race] = rivals[rivals_.size()];
            rivals_.push_back(createCharacter(name, RaceType(race), level));
            add(rivals_.back(), emptierSide());
        }
        return teams_;
    }
    const Teams& teams() const { return teams_; }
    int32_t redOrBlue(std::size_t team) const { return sides_[team]; } // 0 or 1, where there are two sides

    // What they have arranged, null when they have met by chance. Then each has a ready-made character.
    const Competition::CompetitionRoomInfo* match() const { return match_ ? &*match_ : nullptr; }
    bool counts() const override { return !match(); }
    // Null means that he fights with his own character. In an arranged match nobody gets null: who
    // has chosen no preset, rivals included, gets an empty one.
    std::shared_ptr<PresetInfo> presetOf(const TeamInfo& team) const {
        const Player* const player = server().findPlayer(team.Id());
        if (player && player->preset) return player->preset;
        return match_ ? std::make_shared<PresetInfo>() : nullptr;
    }
    // A team without a player on the server, such as a rival, makes its hero from its own data.
    std::shared_ptr<MonsterInfo> heroOf(const TeamInfo& team) const {
        const Player* const player = server().findPlayer(team.Id());
        return player ? player->createHero() : team.CreateHero();
    }
    // This compares addresses, not ids, so it needs the very object from teams(); a copy of a
    // rival would pass for a player.
    bool isPlayed(const TeamInfo& team) const { // rivals are in no ranking
        return std::ranges::none_of(rivals_, [&](const auto& rival) { return rival.get() == &team; });
    }
    // Must not be called before gather() has set the server.
    GameServer& server() const { return *server_; }
    Monster* unitOf(uint64_t teamId) const { return battle().world().findMonster(teamId); }

private:
    // To all of his side if it says so.
    void give(uint64_t to, const MobaSkillBuffList& bonus) {
        // Null if the slayer has left the field meanwhile. Then no unit is meant, not even his
        // friends, as his side is no longer known.
        const Monster* const winner = unitOf(to);
        List<uint64_t> lucky;
        for (Monster* const unit : fighters()) {
            const bool isMeant =
                unit == winner || (winner && bonus.isTeamBuff && unit->teamFlag == winner->teamFlag);
            // The dead get nothing, but if the slayer himself has died since, the living of his
            // side still get a team bonus.
            if (!isMeant || unit->IsDead()) continue;
            // Each buff becomes a state with its own uid, and all of them last equally long.
            for (const MobaSkillBuffUnit& buff : bonus.buffs) {
                unit->addLegacyState(battle().rules.newUid(), buff.buffType, true, {buff.Convert()},
                                     bonus.duration, nullptr);
            }
            lucky.edit().push_back(unit->getUid());
        }
        // Told only if somebody got it. GlobalMoba reads the first of the list without checking,
        // so the list must not be empty.
        if (!lucky.empty()) tellBonus(lucky, bonus);
    }
    void add(std::shared_ptr<TeamInfo> team, int32_t side) {
        // The only place where the two lists grow. They must stay in step, because redOrBlue()
        // uses the index of a team for its side.
        teams_.push_back(std::move(team));
        sides_.push_back(side);
    }
    int32_t emptierSide() const {
        // When both sides are equal the answer is 0, so an empty battle fills side 0 first.
        return std::ranges::count(sides_, 1) < std::ranges::count(sides_, 0) ? 1 : 0;
    }
    static const MonsterPresetData* presetOf(const Player& player) { // null for none
        return player.preset ? Data::MonsterPresetTable()->Get(player.preset->presetId.get()) : nullptr;
    }

    Teams teams_, rivals_; // all, and those whom nobody plays
    std::vector<int32_t> sides_;
    std::optional<Competition::CompetitionRoomInfo> match_;
    GameServer* server_ = nullptr;
    // promise() fills it and died() empties it, by the uid of the beast.
    std::map<uint64_t, MobaSkillBuffList> beasts_; // that live, and what they bring
};

// --- A duel ---

class Duel : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        const Teams& both = gather(players, 2, 2);
        // Which team is red depends on the sides, not on the order of arrival. If the first has
        // side 1, red_ is 1 and the blue team is at 1 - red_ = 0.
        red_ = redOrBlue(0) == 0 ? 0 : 1;
        param_->redTeam = memberOf(*both[red_]);
        param_->blueTeam = memberOf(*both[1 - red_]);
        return param_;
    }
    int32_t sideOf(uint64_t teamId) const override { return param_->getTeamFlag(teamId); }

    int32_t winner() const override {
        constexpr float duration = 60; // seconds
        // A duel ends when one side has fallen. If both still live after a minute, nobody wins,
        // whatever damage they have dealt.
        const int32_t soFar = Contest::winner();
        return soFar == -1 && fightSeconds() >= duration ? MonsterTeamFlagType::Draw : soFar;
    }
    void hit(Monster& by, Monster&, float damage) override { param_->AddDamageDeal(by.getUid(), damage); }

    void decided(int32_t winTeamFlag) override {
        result_.winTeamFlag = winTeamFlag;
        result_.redTeamDamage = param_->redTeam->damageDeal;
        result_.blueTeamDamage = param_->blueTeam->damageDeal;
        TeamInfo &red = *teams()[red_], &blue = *teams()[1 - red_];
        // Both ratings are read before count() changes them: the stake depends on the old
        // difference, and the history shows the rating before the duel.
        const int32_t redBefore = ratingOf(red), blueBefore = ratingOf(blue);
        if (winTeamFlag != MonsterTeamFlagType::Draw) {
            const bool redWins = winTeamFlag == 0;
            // How far the winner stood above the loser, negative if he was the weaker one. With
            // red at 1100 and blue at 1000, a win of red gives 100 and a win of blue gives -100.
            const int32_t ahead = redWins ? redBefore - blueBefore : blueBefore - redBefore;
            // After too many duels of the same two on one day the win is still counted as a win,
            // but moves no points.
            const int32_t stake = haveMetOften(red, blue) ? 0 : stakeOf(ahead);
            result_.winnerArenaTeam = count(redWins ? red : blue, stake, true);
            result_.loserArenaTeam = count(redWins ? blue : red, -stake, false);
        }
        if (match()) return;
        // Only after both have been counted, since each record also holds the new ratings of both.
        // In a draw both calls get false, so a draw is recorded as not won and ends a row of wins.
        remember(red, blue, redBefore, winTeamFlag == 0);
        remember(blue, red, blueBefore, winTeamFlag == 1);
    }
    void tellResult(Player& player, int32_t) override { player.push(result_); }

private:
    std::shared_ptr<ArenaBattleMember> memberOf(const TeamInfo& team) const {
        auto member = std::make_shared<ArenaBattleMember>();
        member->info = std::make_shared<ArenaOpponentInfo>(team.Id(), ratingOf(team), presetOf(team));
        member->monsterInfo = heroOf(team);
        return member;
    }
    static int32_t ratingOf(const TeamInfo& team) {
        // A team that has had no duel yet has no record and starts from the first rating. Ratings
        // are asked for the current week of the game.
        return team.arena.present() ? team.arena->GetRating(TimeUtil::getGameWeek())
                                    : ArenaTeamSchema::DefaultRating;
    }
    // What the winner takes from the loser, by how much his rating was above the other. It is nothing against
    // much weaker ones: so those whom the server leads, all with the first rating, bring nobody to the top.
    static int32_t stakeOf(int32_t ahead) {
        // Equals play for 12 points, and each full 16 points of difference move that by one. A
        // winner who was 100 ahead takes 12 - 6 = 6, one who was 192 ahead takes 0, and one who
        // was 192 behind takes 24, which is the limit. The division drops the rest, so a
        // difference of up to 15 either way still gives 12.
        constexpr int32_t amongEquals = 12, pointsAhead = 16; // for one less
        return std::clamp(amongEquals - ahead / pointsAhead, 0, 2 * amongEquals);
    }
    // Today, as friends would who lose on purpose.
    bool haveMetOften(const TeamInfo& one, const TeamInfo& other) const {
        constexpr std::ptrdiff_t often = 5;
        // Duels against rivals are not limited here; the small stake against weak ones takes care
        // of them.
        if (!isPlayed(one) || !isPlayed(other)) return false;
        // The history keeps only the name of the opponent, so names are compared. The current duel
        // is not in it yet: with five earlier ones today, the sixth is the first to bring nothing.
        return std::ranges::count_if(arenaHistory.of(server(), one.Id()).duels, [&](const auto& duel) {
                   return duel->oppponentName == other.Name() &&
                          TimeUtil::getGameDay(duel->time) == TimeUtil::getGameDay();
               }) >= often;
    }
    std::shared_ptr<ArenaTeamSchema> count(TeamInfo& team, int32_t change, bool win) const {
        // A first duel creates the record. This also happens in an arranged match, where the
        // rating then stays as it is.
        if (team.arena.absent()) team.arena = ArenaTeamSchema(team.Id());
        if (!match()) team.arena.edit().SetRating(TimeUtil::getGameWeek(), ratingOf(team) + change, win);
        // A copy, so that the result shows this moment even if the record changes afterwards.
        return std::make_shared<ArenaTeamSchema>(*team.arena);
    }
    // For the ranking of the week, and for what a player can read of his duels.
    void remember(const TeamInfo& team, const TeamInfo& other, int32_t before, bool win) const {
        if (!isPlayed(team)) return;
        // The rating has already been changed by count(), so the ranking gets the new one.
        arenaRanking.of(server()).set(TimeUtil::getGameWeek(), team.Id(), ratingOf(team));
        auto duel = std::make_shared<ArenaHistorySchema>(Uid::genUnique(), team.Id());
        duel->time = TimeUtil::GetCurrentUSec();
        duel->win = win;
        duel->scoreBefore = before;
        duel->scoreAfter = ratingOf(team);
        duel->oppponentName = other.Name();
        duel->oppoenetRaceType = other.raceType().ToString();
        duel->oppoenetLevel = other.level();
        duel->opponentScore = ratingOf(other);
        auto& duels = arenaHistory.of(server(), team.Id()).duels.edit();
        duels.push_back(std::move(duel));
        // One duel is added at a time, so dropping the single oldest one is enough to keep the
        // limit.
        if (duels.size() > ArenaHistory::most) duels.erase(duels.begin());
        Player* const player = server().findPlayer(team.Id());
        if (!player) return;
        // Goes back from the newest duel to the last one not won; the distance is the number of
        // wins since then. Newest first, win, win, loss gives 2, and a duel just lost gives 0.
        // Without any loss all kept duels count, so the row cannot get longer than the history.
        const auto lost =
            std::find_if(duels.rbegin(), duels.rend(), [](const auto& each) { return !each->win; });
        const auto row = static_cast<int32_t>(lost - duels.rbegin());
        Deed{AchievementTaskType::ArenaMaxRating, {}, ratingOf(team)}.tell(*player);
        Deed{AchievementTaskType::ArenaWinInRow, {}, row}.tell(*player);
    }

    std::shared_ptr<ArenaBattleParam> param_ = std::make_shared<ArenaBattleParam>();
    std::size_t red_ = 0; // which of the two teams
    Arena_EndBattle::Result result_;
};
const Courses duel(BattleType::Arena, Courses::make<Duel>);

// --- Team arenas: the first to have so many points wins, or who has more of them when time is up, or whom
// the others have left alone ---

template <class Param, class User, class Tower>
class TeamArena : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        // No start is known yet; started() puts in the real one.
        param_->startTick = -1;
        for (const auto& team : gather(players, 2, 10)) {
            auto user = std::make_shared<User>();
            user->uid = team->Id();
            // Users are added in the order of the teams, so their number before the push is the
            // index of the current team.
            user->teamFlag = redOrBlue(param_->users.size());
            // Not every kind of user profile has this field; for those without it the line is left
            // out when the template is compiled.
            if constexpr (requires { user->presetInfo; }) user->presetInfo = presetOf(*team);
            param_->users.edit().push_back(std::move(user));
        }
        // An arranged match gives its time in minutes. Without a time both defaults stay. With
        // one, but not played for points, the limit becomes unreachable and only the time ends the
        // match.
        if (match() && match()->time > 0) {
            duration = static_cast<float>(match()->time) * 60;
            pointsToWin = match()->isScore ? match()->scoreSuddenDeath : std::numeric_limits<int32_t>::max();
        }
        return param_;
    }
    void begin(FieldBattle& battle) override {
        Contest::begin(battle);
        // The list of points can contain null.
        for (const auto& point : field().npcs) {
            if (point && point->npcType == NpcType::MobaTurretPoint) buildTower(point);
        }
    }
    void addMonsters(int32_t area) override { // a match for those who fight there
        battle().rules.monsterLevel = highestLevel();
        Contest::addMonsters(area);
    }
    void started(int64_t tick) override {
        Contest::started(tick);
        param_->startTick = tick;
        param_->gameState = MobaGameState::Playing;
    }
    int32_t winner() const override {
        // This asks who is in the field, not who lives. The dead wait there to be revived, so a
        // side that has just been wiped out has not lost.
        const auto isThere = [this](int32_t side) {
            return std::ranges::any_of(fighters(),
                                       [=](const Monster* unit) { return unit->teamFlag == side; });
        };
        // One side has gone altogether, so the other wins at once, whatever the points are. If
        // both are gone, the points decide below.
        if (isThere(0) != isThere(1)) return isThere(0) ? 0 : 1;
        const int32_t red = pointsOf(0), blue = pointsOf(1);
        // The fight goes on while neither side has enough points and there is time left. With the
        // defaults 5:4 ends it at once, and 3:2 ends it for red after 300 seconds.
        if (std::max(red, blue) < pointsToWin && fightSeconds() < duration) return -1;
        return red == blue ? MonsterTeamFlagType::Draw : red > blue ? 0 : 1;
    }
    void hit(Monster& by, Monster&, float damage) override {
        if (const auto user = param_->FindUserProfile(by.getUid())) user->damageToOthers += damage;
    }
    void died(Monster& unit, Monster* killer) override {
        Contest::died(unit, killer);
        // Towers are no users: they get their own message and count neither as a death nor as a
        // kill.
        if (Tower* const tower = towerOf(unit)) {
            tower->state = MobaTurretState::State::Broken;
            return tellFall(*tower, killer ? killer->getUid() : 0);
        }
        const auto victim = param_->FindUserProfile(unit.getUid());
        const auto by = killer ? param_->FindUserProfile(killer->getUid()) : nullptr;
        // Beasts and the monsters of the field end here, so killing them does not raise anybody's
        // kills.
        if (!victim) return;
        ++victim->death;
        // Only units led by the server have a brain, so this puts rivals, but not players, on the
        // list for 5 seconds later.
        if (unit.getBrain()) revivals_.emplace_back(fightSeconds() + 5, unit.getUid());
        if (!by) return;
        // Must come before tellKill(), where a mode may already use the new number.
        ++by->kill;
        tellKill(unit.getUid(), *by);
    }
    // Rivals do so by themselves, players with their button.
    void update() override {
        Contest::update();
        // The condition does the work itself: who is due is revived and, by the answer true, taken
        // off the list.
        std::erase_if(revivals_, [this](const auto& revival) {
            if (fightSeconds() < revival.first) return false;
            battle().revive(*unitOf(revival.second));
            return true;
        });
        if (!isFighting() || fightSeconds() < nextBeast_) return;
        // Counted from the planned time and not from now, so a late update does not shift the
        // later beasts: 30, 90, 150 seconds by default. The lower limit of one second keeps a tiny
        // interval from sending a beast with each update.
        nextBeast_ += std::max(beastSeconds(), 1.0f);
        sendBeast();
    }

protected:
    float duration = 300; // seconds
    int32_t pointsToWin = 5;

    virtual float beastSeconds() const { return 60; } // from one to the next
    virtual void sendBeast() {
        // The table may pick nothing; then this turn passes without a beast.
        const auto* const bonus = Data::LoadedTable<ShowDownSingleTable>().pickDropBoxBuff();
        if (bonus) addBeast(bonusOf(*bonus));
    }

    virtual int32_t pointsOf(int32_t side) const = 0;
    virtual void tellKill(uint64_t victim, const User& by) = 0;
    virtual void tellFall(const Tower& tower, uint64_t killer) = 0; // 0 for nobody
    // Towers are known by the uid of their unit, which buildTower() notes.
    Tower* towerOf(const Monster& unit) const {                     // null for what is none
        const auto& towers = param_->turrets;
        const auto found =
            std::ranges::find(towers, unit.getUid(), [](const auto& each) { return each->turretMonsterId; });
        return found == towers.end() ? nullptr : found->get();
    }

    const std::shared_ptr<Param> param_ = std::make_shared<Param>();

private:
    // The first one is that of the red side.
    void buildTower(const std::shared_ptr<NpcPointData>& point) {
        auto& tower = *param_->turrets.edit().emplace_back(std::make_shared<Tower>());
        tower.npcPointData = point;
        tower.isMainTurret = true;
        // The new tower is already in the list, so a size of 1 means that it is the first. Those
        // after it are blue.
        tower.teamFlag = param_->turrets.size() == 1 ? 0 : 1;
        BattleWorld& world = battle().world();
        const auto unit = world.createMonster(MonsterGenerator::generateNpc(*point), tower.teamFlag,
                                              point->pos, point->angle, nullptr);
        // The uid exists only once the unit has been created. Without it towerOf() would not
        // recognise the tower when it is hit or falls.
        tower.turretMonsterId = unit->getUid();
        world.addEntity(unit);
    }

    std::vector<std::pair<float, uint64_t>> revivals_; // when, and whose
    float nextBeast_ = 30;                             // in seconds of the fight
};

// Points come from kills and fallen towers, and are added up in the param that clients also get.
// The frame of the team arena reads them through pointsOf() to find the winner.
class Moba : public TeamArena<MobaBattleParam, MobaUserProfile, MobaTurretState> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        // Has to come first, because an arranged match changes the duration and the points to win,
        // which are passed on below.
        TeamArena::createParam(players);
        param_->gameTime = GameTime::secToTicks(duration);
        if (match() && match()->isScore) param_->customWinScore = pointsToWin;
        return param_;
    }
    void started(int64_t tick) override {
        TeamArena::started(tick);
        battle().tell(state());
    }
    bool monstersComeBack() const override { return true; }
    // The field's own monsters may bring a bonus, too: each time.
    void died(Monster& unit, Monster* killer) override {
        const MobaSkillBuffList* const bonus = arena().FindMonsterKillBuff(unit.getUid());
        // The bonus has to be promised before the base class handles the death, since that looks
        // for it at once. One buff is drawn at random from those of the monster.
        if (bonus && !bonus->buffs.empty()) promise(unit.getUid(), MobaData::GetRandomBuff(*bonus));
        TeamArena::died(unit, killer);
    }
    void tellState(Player& player) override { player.pushLater(state()); }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        MobaResultNotify notify;
        notify.winTeamFlag = winTeamFlag;
        notify.param = param_;
        player.push(notify);
    }

private:
    void tellBonus(const List<uint64_t>& to, const MobaSkillBuffList& bonus) override {
        MobaBuffNotify notify;
        notify.targetId = to;
        notify.buff = bonus;
        battle().tell(notify);
    }
    MobaGameStateChangedNotify state() const {
        MobaGameStateChangedNotify notify;
        notify.param = param_;
        return notify;
    }
    // The cast throws if the field is of another kind, so this mode needs a field with Moba data.
    const MobaData& arena() const { return dynamic_cast<const MobaData&>(field()); }
    int32_t pointsOf(int32_t side) const override {
        return side == 0 ? param_->redTeamScore : param_->blueTeamScore;
    }
    void tellKill(uint64_t victim, const MobaUserProfile& by) override {
        MobaKillNotify notify;
        notify.killerId = by.uid;
        notify.victimId = victim;
        notify.scoredTeam = by.teamFlag;
        notify.scoredPoint = arena().scorePerPlayerKill;
        // This changes the score that pointsOf() reads, so the kill can decide the fight at the
        // next look for a winner.
        param_->PlusScore(notify.scoredTeam, notify.scoredPoint);
        battle().tell(notify);
    }
    void tellFall(const MobaTurretState& tower, uint64_t killer) override {
        MobaTowerDestroyNotify notify;
        notify.towerId = tower.turretMonsterId;
        notify.killerId = killer;
        notify.towerTeamFlag = tower.teamFlag;
        // Sides are 0 and 1, so this is the other one. It gets the points even if nobody in
        // particular has felled the tower.
        notify.scoredTeam = 1 - tower.teamFlag;
        notify.scoredPoint = arena().scorePerTurretKill;
        param_->PlusScore(notify.scoredTeam, notify.scoredPoint);
        battle().tell(notify);
    }
};
const Courses moba(BattleType::Moba, Courses::make<Moba>);

// Here two guilds meet. Kills are the points, but a fallen tower decides at once. Kills, monsters
// and beasts also bring experience to a side, and each new level strengthens its tower. Changes of
// the towers' health are gathered and told once per update.
class GlobalMoba : public TeamArena<GlobalMobaBattleParam, GlobalMobaUserProfile, GlobalMobaTurretState> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        TeamArena::createParam(players);
        constexpr float beforeStart = 12; // seconds, in which all arrive
        // Only the planned start, which clients can count down to; started() replaces it with the
        // real one.
        param_->startTick = GameTime::GetGameTick() + GameTime::secToTicks(beforeStart);
        param_->gameTimeTick = GameTime::secToTicks(duration);
        // One entry for each side, which grow() uses by the number of the side.
        param_->teamExps = {0, 0};
        const auto both = GuildLife::opponents(players);
        param_->redTeamGuild = match() ? match()->guildData : dataOf(*both[0]);
        param_->blueTeamGuild = match() ? match()->guildData2 : dataOf(*both[1]);
        return param_;
    }
    // Not before the planned start, nor before all have had their look at each other. If all are
    // there after 4 seconds, 10 is too early and it begins at 12; after 9 seconds it begins at 15.
    int64_t nextStart() const override { return std::max(param_->startTick, TeamArena::nextStart()); }
    void started(int64_t tick) override {
        TeamArena::started(tick);
        battle().tell(state());
    }
    void tellState(Player& player) override { player.pushLater(state()); }
    // Whose tower falls has lost.
    int32_t winner() const override {
        // Looked at before anything else, so a side with more kills still loses when its tower
        // falls.
        for (const auto& tower : param_->turrets) {
            if (tower->state == MobaTurretState::State::Broken) return 1 - tower->teamFlag;
        }
        return TeamArena::winner();
    }
    void hit(Monster& by, Monster& unit, float damage) override {
        TeamArena::hit(by, unit, damage);
        // Only noted here. update() tells it once, however many hits there were in between.
        if (towerOf(unit)) areTowersHit_ = true;
    }
    void update() override {
        TeamArena::update();
        std::erase_if(returns_, [this](const Return& monster) {
            // A monster that is due still waits while the last one of its point is in the field,
            // so no point has two at a time.
            if (fightSeconds() < monster.at || unitOf(monster.point->monsterUid)) return false;
            battle().rules.addMonster(*monster.point, true);
            return true;
        });
        // Reads the mark and clears it in one step.
        if (std::exchange(areTowersHit_, false)) tellTowers();
    }
    // The field's own monsters make a side grow, and come back, the sooner the longer the fight lasts.
    void died(Monster& unit, Monster* killer) override {
        TeamArena::died(unit, killer);
        // Null for what does not come from a point of the field, such as players and beasts from
        // boxes. These do not come back this way.
        const SpawnPointData* const point = battle().rules.pointOf(unit);
        if (!point) return;
        const GlobalMobaMonsterSpawnInfo& rules = *arena().mobaMonsterSpawnInfo;
        const float interval = std::max(rules.respawnReductionIntervalInSec, 1.0f);
        // The grade rises by one with each full interval. With an interval of 60 seconds, a
        // monster slain after 150 gets grade 2. The lower limit above avoids a division by zero.
        const auto grade = static_cast<int32_t>(fightSeconds() / interval);
        returns_.push_back(
            {point, fightSeconds() + static_cast<float>(arena().GetSpawnCooldownByGrade(grade))});
        // The monster comes back whoever killed it, but only the sides 0 and 1 have experience. A
        // killer of any other side must not reach grow(), which uses the side as an index.
        if (!killer || killer->teamFlag > 1) return;
        grow(killer->teamFlag, static_cast<float>(rules.exp));
        battle().tell(state());
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        GlobalMobaResultNotify notify;
        notify.winTeamFlag = winTeamFlag;
        notify.param = param_;
        player.push(notify);
    }

private:
    static std::shared_ptr<Competition::GuildData> dataOf(const Guild& guild) {
        auto made = std::make_shared<Competition::GuildData>();
        made->guildId = guild.Id();
        made->markIndex = guild.info.mark;
        made->guildName = guild.Name();
        return made;
    }
    const GlobalMobaData& arena() const { return dynamic_cast<const GlobalMobaData&>(field()); }
    float beastSeconds() const override {
        // A field without an interval of its own uses the common one.
        return arena().dropBoxRegenTimeInSec > 0 ? arena().dropBoxRegenTimeInSec : TeamArena::beastSeconds();
    }
    void sendBeast() override {
        const MobaSkillBuffList* const bonus = arena().pickDropBoxBuff();
        // A field without bonuses of its own falls back on those of the showdown table.
        if (!bonus || bonus->buffs.empty()) return TeamArena::sendBeast();
        addBeast(MobaData::GetRandomBuff(*bonus));
    }
    // Its side also grows.
    void tellBonus(const List<uint64_t>& to, const MobaSkillBuffList& bonus) override {
        // All who got the bonus are of one side, so the first of them stands for it. give() makes
        // sure that there is a first one.
        grow(sideOf(*to.begin()), static_cast<float>(arena().mobaMonsterSpawnInfo->exp));
        param_->boxBuffs = bonus;
        battle().tell(state());
    }
    int32_t pointsOf(int32_t side) const override {
        int32_t kills = 0;
        // Nothing is kept for the score; it is added up anew from the kills of the users each
        // time.
        for (const auto& user : param_->users) kills += user->teamFlag == side ? user->kill : 0;
        return kills;
    }
    void tellFall(const GlobalMobaTurretState& tower, uint64_t killer) override {
        GlobalMobaTowerDestroyNotify notify;
        notify.towerId = tower.turretMonsterId;
        notify.killerId = killer;
        notify.towerTeamFlag = tower.teamFlag;
        battle().tell(notify);
    }
    void tellTowers() const {
        GlobalMobaMainSyncNotify notify;
        for (const auto& tower : param_->turrets) {
            const Monster* const unit = unitOf(tower->turretMonsterId);
            // A tower whose unit is gone is told as 0 of 1, so that the greatest health is not
            // zero.
            const float hp = unit ? unit->getCurHp() : 0, most = unit ? unit->getMaxHp() : 1;
            const bool isRed = tower->teamFlag == 0;
            (isRed ? notify.curRedMainTowerHP : notify.curBlueMainTowerHP) = hp;
            (isRed ? notify.maxRedMainTowerHP : notify.maxBlueMainTowerHP) = most;
        }
        battle().tell(notify);
    }
    GlobalMobaChangedNotify state() const {
        GlobalMobaChangedNotify notify;
        notify.param = param_;
        return notify;
    }
    void tellKill(uint64_t victim, const GlobalMobaUserProfile& by) override {
        grow(by.teamFlag, 10);
        GlobalMobaKillNotify notify;
        notify.killerId = by.uid;
        notify.victimId = victim;
        battle().tell(notify);
        // After grow(), so that clients get the new experience together with the kill.
        battle().tell(state());
    }

    // With each level its tower has more health.
    void grow(int32_t side, float exp) {
        float& all = param_->teamExps[static_cast<std::size_t>(side)];
        // The order matters: the first level is taken from the old sum, and only then does the
        // second call add the experience and take the new level.
        const int32_t before = arena().GetTeamLevel(all), level = arena().GetTeamLevel(all += exp);
        if (level <= before) return;
        for (const auto& tower : param_->turrets) {
            // The delayed call holds the tower itself and the level reached now. If one gain lifts
            // a side by two levels, the tower is strengthened once, for the higher one.
            if (tower->teamFlag == side) battle().later([this, tower, level] { strengthen(*tower, level); });
        }
    }
    void strengthen(const GlobalMobaTurretState& tower, int32_t level) {
        Monster* const unit = unitOf(tower.turretMonsterId);
        // The level is used directly as an index, so the field's list must have an entry for each
        // level that can be reached.
        const Amount& more = arena().turretUpgradeInfo[static_cast<std::size_t>(level)].towerHPBuffAmount;
        if (!unit || unit->IsDead() || more.val <= 0) return;
        const auto markOf = [](int32_t ofLevel) { // there are four that players can see
            const auto first = static_cast<int32_t>(MonsterStateType::MobaTurretUpgrade_1);
            // Levels 1 to 4 have their own marks, and from 5 on the fourth is used again.
            return MonsterStateType{first + std::min(ofLevel, 4) - 1};
        };
        // Measured before any state is changed, as these change the greatest health. A tower at
        // 700 of 1000 lacks 300; if its most becomes 1200, it goes on with 900.
        const float missing = unit->getMaxHp() - unit->getCurHp();
        // The states of lower levels are taken off first, so that the bonus of a new level
        // replaces the old one. At level 5 this also removes the fourth mark before it is added
        // again.
        for (int32_t former = 1; former < level; ++former) unit->removeLegacyState(markOf(former));
        unit->addLegacyState(battle().rules.newUid(), markOf(level), true,
                             {SkillBuffUnit{MonsterAbilityType::MaxHp, more}}, 0, nullptr);
        unit->setCurHp(unit->getMaxHp() - missing); // what it has more is whole
        battle().refresh(*unit);
        areTowersHit_ = true;
    }

    struct Return {
        const SpawnPointData* point;
        float at; // in seconds of the fight
    };
    std::vector<Return> returns_; // of the field's monsters
    bool areTowersHit_ = false;   // or stronger, and nobody has heard of it yet
};
const Courses globalMoba(BattleType::GlobalMoba, Courses::make<GlobalMoba>);

// --- Showdowns: each is a side of his own ---

template <class Param, class Rules, class StateNotify, class StormDamage>
class ShowDown : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        // The members are added in the order of the teams, and decided() relies on both having the
        // same index.
        for (const auto& team : gather(players, 3, 10)) {
            auto member = std::make_shared<typename Param::Member>();
            member->presetInfo = presetOf(*team);
            enlist(*member, *team);
            param_->members.push_back(std::move(member));
        }
        for (const Player* const player : players) {
            if (player->watches) param_->observers.push_back(player->team->Id());
        }
        return param_;
    }
    void hit(Monster& by, Monster&, float damage) override {
        if (const auto member = param_->FindMember(by.getUid())) member->damageToOthers += damage;
    }
    bool bringsBackTheDead() const override { return false; } // who has fallen has his place
    void died(Monster& unit, Monster* killer) override {
        Contest::died(unit, killer);
        // Beasts are no members and get no place.
        if (!param_->FindMember(unit.getUid())) return;
        // The storm hurts a unit in its own name, so somebody who has slain himself counts as
        // slain by nobody.
        const uint64_t by = killer && killer != &unit ? killer->getUid() : 0;
        param_->AddKillCount(by);
        place(unit.getUid(), by);
    }
    // Whoever has no place yet has lost to the winner.
    void decided(int32_t winTeamFlag) override {
        const auto side = static_cast<std::size_t>(winTeamFlag);
        // All others get their places before the winner, because a place is the number of those
        // still left. If he came first, he would not get place 1.
        for (std::size_t i = 0; i < teams().size(); ++i) {
            if (i != side && !param_->members[i]->resultPositionSet) place(teams()[i]->Id(), 0);
        }
        if (side < teams().size()) place(teams()[side]->Id(), 0);
    }
    void left(Player& player) override {
        Contest::left(player);
        // Who leaves in the middle gets his place at once, as if he had fallen. After the end
        // places are settled, and watchers have none.
        if (!isOver() && !player.watches) place(player.team->Id(), 0);
    }
    void update() override {
        Contest::update();
        if (!isFighting()) return;
        // The storm and the boxes follow separate clocks, both in seconds of the fight.
        if (fightSeconds() >= nextStorm_) storm();
        const Rules& rules = Data::LoadedTable<Rules>();
        if (fightSeconds() < rules.GetDropBoxTime(boxes_)) return;
        // Counted even if the table then picks no bonus; otherwise the same box would be due again
        // with the next update.
        ++boxes_;
        const DropBoxBuff* const bonus = rules.pickDropBoxBuff();
        if (!bonus) return;
        addBeast(bonusOf(*bonus));
        StateNotify notify;
        notify.evt = StateNotify::EventType::DropBox;
        battle().tell(notify);
    }

protected:
    virtual void enlist(typename Param::Member& member, const TeamInfo& team) = 0;
    virtual void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t killer) = 0;

    const std::shared_ptr<Param> param_ = std::make_shared<Param>();

private:
    void place(uint64_t teamId, uint64_t killer) {
        const auto team = std::ranges::find(teams(), teamId, [](const auto& each) { return each->Id(); });
        // Deaths, leaving and the end all lead here, possibly for the same team. Only the first
        // call counts, so nobody gets two places or two rewards.
        if (team == teams().end() || param_->FindMember(teamId)->resultPositionSet) return;
        // Read before the result is set, so he still counts himself: of three teams the first to
        // fall gets 3, the next 2 and the last one 1.
        const auto position = static_cast<uint32_t>(param_->GetRemainTeamCount());
        param_->SetResult(teamId, position);
        battle().later([this, teamId, position] {
            // In an arranged match there is no player here, so it brings nobody any deeds.
            // Otherwise he is looked up when the call runs, as he may have left by then.
            Player* const player = match() ? nullptr : battle().playerOf(teamId);
            if (player) BattleDeeds::fight(*player, field(), position == 1);
        });
        tellPlace(*team, position, killer);
    }
    bool counts() const override { return false; } // each has his place at once
    // It begins at one of its places, or in the middle, and leaves less and less room. Who stands outside is
    // hurt, from time to time more.
    void storm() {
        const Rules& rules = Data::LoadedTable<Rules>();
        // The first strike also opens the storm, so there is none in the field before its time.
        if (!storm_) open(rules);
        nextStorm_ += std::max(rules.StormDamageInterval, 1.0f);
        // Grows from 0 when the storm begins to 1 and stays there. If it begins at 60 seconds and
        // takes 120 to reach its worst, it is (90 - 60) / 120 = 0.25 at 90 seconds.
        const float part =
            std::min((fightSeconds() - rules.stormTime) / std::max(rules.stormDamageIncMaxTime, 1.0f), 1.0f);
        const float rate = std::lerp(rules.stormDamageRate_Min, rules.stormDamageRate_Max, part);
        const float least = std::lerp(rules.stormDamageFixed_Min, rules.stormDamageFixed_Max, part);
        for (Monster* const unit : fighters()) {
            const bool isSafe = MathHelper::CalcDist2D(unit->getPos(), storm_->getPos()) < storm_->radius();
            if (unit->IsDead() || isSafe) continue;
            StormDamage notify;
            notify.teamId = unit->getUid();
            // A share of the unit's greatest health, but not less than the fixed amount, so that
            // weak units do not get off lightly. With 5000 health, a rate of 0.1 and a least of
            // 300 it is 500; with 2000 health it is 300.
            notify.damage = std::max(unit->getMaxHp() * rate, least);
            battle().tell(notify);
            DamageInfo hit(AttributeType::System, notify.damage, false, false);
            // The unit is given as its own attacker, which died() takes as no killer.
            unit->takeDamage(unit, hit, false, true);
        }
    }
    void open(const Rules& rules) {
        const auto* const place = dynamic_cast<const ShowDownFieldData&>(field()).GetStormPosition();
        storm_ =
            std::make_shared<Storm>(nullProxy<IStormProxy>(), battle().world(), TimeUtil::GetCurrentTick(),
                                    rules.StormRadius, rules.StormReduceSpeed, rules.StormDamageInterval);
        // A field without places for the storm has it in the middle.
        storm_->setPos(place ? place->pos : field().getCenterPos().pos);
        battle().world().addEntity(storm_, 0, false);
        StateNotify notify;
        notify.evt = StateNotify::EventType::Storm;
        battle().tell(notify);
    }

    int32_t boxes_ = 0;                                      // so far
    // Read from the table when the course is made, then moved on by storm() after each strike.
    float nextStorm_ = Data::LoadedTable<Rules>().stormTime; // in seconds of the fight
    std::shared_ptr<Storm> storm_;                           // none before it begins
};

class Weekly : public ShowDown<ShowDownSingleBattleParam, ShowDownSingleTable, ShowDownSingle_StateNotify,
                               ShowDownSingle_StormDamage> {
    std::shared_ptr<RewardInfo> rewardOf(const TeamInfo& team, int32_t position) const {
        int32_t topaz = 0, gold = 0, skylight = 0; // the last one is for guilds
        // Rivals do not count, so the reward depends on how many real players have taken part.
        const auto players =
            std::ranges::count_if(teams(), [this](const auto& each) { return isPlayed(*each); });
        Data::LoadedTable<ShowDownSingleBattleRewardTable>().GetBattleRewards(
            position, static_cast<int32_t>(players), topaz, gold, skylight);
        const std::array points{RewardInfoCreator::PointDefInfo{RewardType::Gold, gold},
                                RewardInfoCreator::PointDefInfo{RewardType::Topaz, topaz}};
        return RewardInfoCreator::createRewardInfo(team, points, {}, "showdown");
    }
    // Who falls first has won nothing: else it would pay to do that again and again.
    void count(TeamInfo& team, ShowDownSingle_Result& result) const {
        const auto position = static_cast<int32_t>(result.position);
        // The place equals the number of members only for the first to fall. He gets neither
        // rating nor reward.
        if (result.position == param_->members.size()) return;
        result.getRating = param_->GetRewardPoint(position);
        team.showDownSingle.AddRating(result.season, result.getRating);
        if (isPlayed(team))
            showDownRanking.of(server()).set(result.season, team.Id(),
                                             team.showDownSingle.GetRating(result.season));
        Player* const player = battle().playerOf(team.Id());
        // When the day's share for this field is used up, the rating above remains but there is no
        // reward. Rivals have no player and skip this check.
        if (player && !rewardsOfDay.of(*player).take(field().id, 10)) return;
        result.reward = rewardOf(team, position);
        if (player) player->reward(result.reward.get());
    }
    void enlist(ShowDownSingleMember& member, const TeamInfo& team) override {
        // A copy of the standing before the fight; the later result carries the new one.
        member.showdown = std::make_shared<ShowDownSingleTeamSchema>(team.showDownSingle);
        member.showdown->teamId = team.Id();
    }
    void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t killer) override {
        ShowDownSingle_Result result;
        result.killerId = killer;
        result.position = position;
        result.season = TimeUtil::getGameWeek();
        // Has to come before newInfo is made, which copies the rating that this changes.
        if (!match()) count(*team, result);
        result.newInfo = std::make_shared<ShowDownSingleTeamSchema>(team->showDownSingle);
        result.param = param_;
        battle().tell(result);
    }
};
const Courses weekly(BattleType::ShowDown_Single, Courses::make<Weekly>);

class Bounty : public ShowDown<ShowDownSingleBountyBattleParam, ShowDownSingleBountyTable,
                               ShowDownSingleBounty_StateNotify, ShowDownSingleBounty_StormDamage> {
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        ShowDown::createParam(players);
        // A copy of the price, so that multiplying it leaves the table as it is. At a price of 100
        // with four open stakes, the pot is 400.
        PriceInfo pot = Data::LoadedTable<ShowDownSingleBountyTable>().startReqPrice;
        // Each player has paid when it began. Who only comes when it has been decided finds his stake gone.
        pot.point *= std::ranges::count_if(
            teams(), [this](const auto& team) { return Stakes::isOpen(server(), team->Id()); });
        // The pot is made up of stakes, and those exist only in arranged matches. In others the
        // param keeps what it has.
        if (match()) param_->totalBounty = pot;
        return param_;
    }
    void enlist(ShowDownSingleBountyMember& member, const TeamInfo& team) override {
        member.showdownbounty = std::make_shared<ShowDownSingleBountyTeamSchema>(team.Id());
    }
    void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t) override {
        ShowDownSingleBounty_Result result;
        result.resultTeamID = team->Id();
        result.position = position;
        // In an arranged match only an open stake gives a right to the reward. In others nobody
        // has paid and everybody gets that of his place.
        if (!match() || Stakes::isOpen(server(), team->Id()))
            result.reward = param_->GetRewardResult(static_cast<int32_t>(position));
        Player* const player = battle().playerOf(team->Id());
        if (player) player->reward(result.reward.get());
        // Only after the stake has been checked for the reward, and also for those who have left,
        // so that no stake stays open after its place is given.
        if (match()) Stakes::settle(server(), team->Id());
        battle().tell(result);
    }
};
const Courses bounty(BattleType::ShowDown_SingleBounty, Courses::make<Bounty>);

} // namespace
} // namespace game
