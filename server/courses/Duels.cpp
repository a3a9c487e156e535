// Two against each other, for their ratings.
#include <algorithm>
#include <memory>

#include "battle/monsters/Monster.h"
#include "battle/params/ArenaBattleParam.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "messages/arena/Arena.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/courses/Contest.h"
#include "server/subjects/contests/ArenaHistory.h"
#include "server/subjects/contests/DuelsOfDay.h"
#include "server/subjects/contests/MissedDuel.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/events/Deeds.h"

namespace game {
namespace {

using namespace NetMsg;

class Duel : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        const Teams& both = gather(players, 2, 2);
        red_ = redOrBlue(0) == 0 ? 0 : 1;
        param_->redTeam = memberOf(*both[red_]);
        param_->blueTeam = memberOf(*both[1 - red_]);
        return param_;
    }
    int32_t sideOf(uint64_t teamId) const override { return param_->getTeamFlag(teamId); }

    // When time is up, the player with the larger share of his health wins. Otherwise a player who runs away
    // could not lose. A player who loads for long may come until this time is over, and then the time begins
    // anew. Otherwise he could win by a single blow at its end.
    int32_t winner() const override {
        constexpr float duration = 60; // seconds
        const int32_t soFar = Contest::winner();
        if (fightSeconds() < duration && awaitsSomebody()) return -1;
        if (soFar != -1 || fightSeconds() - metAt_ < duration) return soFar;
        const float red = unitOf(teams()[red_]->Id())->getCurHpRatio(),
                    blue = unitOf(teams()[1 - red_]->Id())->getCurHpRatio();
        return red == blue ? MonsterTeamFlagType::Draw : red > blue ? 0 : 1;
    }

    void started(int64_t tick) override {
        Contest::started(tick);
        if (!awaitsSomebody()) return;
        for (Player* const player : battle().players()) player->push(*refusal(nullptr, "arena.rivalawaited"));
    }

    void entered(Player& player) override {
        const bool isAwaited = isFighting() && awaitsSomebody();
        Contest::entered(player);
        if (isAwaited && !awaitsSomebody()) metAt_ = fightSeconds();
    }

    void hit(Monster& by, Monster&, float damage) override {
        param_->AddDamageDeal(BattleDeeds::doerOf(&by), damage);
    }

    void decided(int32_t winTeamFlag) override {
        result_.winTeamFlag = winTeamFlag;
        result_.redTeamDamage = param_->redTeam->damageDeal;
        result_.blueTeamDamage = param_->blueTeam->damageDeal;
        const auto redRecord = presentRecord(red_), blueRecord = presentRecord(1 - red_);
        TeamInfo &red = *redRecord, &blue = *blueRecord;
        const int32_t redBefore = ratingOf(red), blueBefore = ratingOf(blue);
        if (winTeamFlag != MonsterTeamFlagType::Draw) {
            const bool redWins = winTeamFlag == 0;
            const int32_t ahead = redWins ? redBefore - blueBefore : blueBefore - redBefore;
            const int32_t stake = countsToday(red, blue) ? stakeOf(ahead) : 0;
            result_.winnerArenaTeam = count(redWins ? red : blue, stake, true);
            result_.loserArenaTeam = count(redWins ? blue : red, -stake, false);
        }
        if (match()) return;
        remember(red, blue, redBefore, winTeamFlag == 0);
        remember(blue, red, blueBefore, winTeamFlag == 1);
        for (const auto& team : teams()) { // who has left it, or has not come, reads of it where he is
            if (!isPlayed(*team) || battle().playerOf(team->Id())) continue;
            if (Player* const player = server().findPlayer(team->Id())) {
                player->push(result_);
            } else if (server().accounts.isThere(team->Id())) {
                missedDuel.of(server(), team->Id()).result =
                    std::make_shared<Arena_EndBattle::Result>(result_);
            }
        }
    }
    void tellResult(Player& player, int32_t) override { player.push(result_); }

private:
    bool awaitsSomebody() const {
        return std::ranges::any_of(teams(), [this](const auto& team) { return isExpected(*team); });
    }
    std::shared_ptr<ArenaBattleMember> memberOf(const TeamInfo& team) const {
        auto member = std::make_shared<ArenaBattleMember>();
        member->info = std::make_shared<ArenaOpponentInfo>(team.Id(), ratingOf(team), presetOf(team));
        member->monsterInfo = heroOf(team);
        return member;
    }
    static int32_t ratingOf(const TeamInfo& team) {
        return team.arena.present() ? team.arena->GetRating(TimeUtil::getGameWeek())
                                    : ArenaTeamSchema::DefaultRating;
    }
    // The points that the winner takes from the loser. The further his rating was above the other's, the
    // fewer; against much weaker opponents none, such as those that the server controls.
    static int32_t stakeOf(int32_t ahead) {
        constexpr int32_t amongEquals = 12, pointsAhead = 16; // for one less
        return std::clamp(amongEquals - ahead / pointsAhead, 0, 2 * amongEquals);
    }
    // Whether this duel changes the ratings. Each call uses up one of those that do.
    bool countsToday(const TeamInfo& one, const TeamInfo& other) const {
        if (match()) return false;
        if (!isPlayed(one) || !isPlayed(other)) return true;
        if (DuelsOfDay(server(), one.Id(), other.Id()).take()) return true;
        for (const TeamInfo* const each : {&one, &other}) tellSpent(server(), each->Id());
        return false;
    }
    std::shared_ptr<ArenaTeamSchema> count(TeamInfo& team, int32_t change, bool win) const {
        if (team.arena.absent()) team.arena = ArenaTeamSchema(team.Id());
        if (!match()) team.arena.edit().SetRating(TimeUtil::getGameWeek(), ratingOf(team) + change, win);
        return std::make_shared<ArenaTeamSchema>(*team.arena);
    }
    // Keeps the duel for the ranking of the week, and for the list that the player can read.
    void remember(const TeamInfo& team, const TeamInfo& other, int32_t before, bool win) const {
        if (!isPlayed(team)) return;
        rank(arenaRanking, team, ratingOf(team));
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
        if (duels.size() > ArenaHistory::most) duels.erase(duels.begin());
        Player* const player = server().findPlayer(team.Id());
        if (!player) return;
        const auto lost =
            std::find_if(duels.rbegin(), duels.rend(), [](const auto& each) { return !each->win; });
        const auto row = static_cast<int32_t>(lost - duels.rbegin());
        Deed{AchievementTaskType::ArenaMaxRating, {}, ratingOf(team)}.tell(*player);
        Deed{AchievementTaskType::ArenaWinInRow, {}, row}.tell(*player);
    }

    std::shared_ptr<ArenaBattleParam> param_ = std::make_shared<ArenaBattleParam>();
    std::size_t red_ = 0; // which of the two teams
    float metAt_ = 0;     // in seconds of the fight: when the late one has come
    Arena_EndBattle::Result result_;
};
const Courses duel(BattleType::Arena, Courses::make<Duel>);

} // namespace
} // namespace game
