/*
 * Gives titles to the first characters of five rankings and tells clients when theirs change.
 * `honour` builds the lists of leaders anew, at most once in 60 seconds, while `strengthen` and
 * `tell` only read what it left, so they agree on who has a title until the next round. The buffs
 * of a place are looked up each time, not kept.
 */
#include "server/subjects/contests/Titles.h"

#include <algorithm>
#include <map>

#include "core/time/TimeUtil.h"
#include "data/abilities/TopRankBuffTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "records/units/MonsterInfo.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/contests/Rankings.h"

namespace game {

using NetMsg::RankType;

namespace {

using Leaders = std::vector<uint64_t>; // the best first

struct Honoured {
    std::map<RankType, Leaders> leaders;
    int64_t until = 0; // ticks
};
const SharedState<Honoured> honoured("honoured");

// The rounds, the news and the buffs of a hero all go through this list, so a ranking without a
// row here brings no title.
constexpr std::pair<RankType, MonsterStateType> titles[] = {
    {RankType::Level, MonsterStateType::TopRankLevel},
    {RankType::InfTower, MonsterStateType::TopRankInfTower},
    {RankType::Arena, MonsterStateType::TopRankArena},
    {RankType::ShowDownSingle, MonsterStateType::TopRankShowDownSingle},
    {RankType::JobLevel, MonsterStateType::TopRankJobLevel}};

Leaders leadersOf(GameServer& server, RankType type) {
    const auto places = static_cast<std::size_t>(Data::LoadedTable<GameParameters>().Rank.topRankCount);
    const WeeklyRanking::Ranks& ranks = Rankings::best(server, type);
    Leaders leaders;
    // `i + 1` leaves out the last in the list: with 3 places and 3 ranked there are 2 leaders,
    // with 4 ranked there are 3, and with one or none there is no leader.
    for (std::size_t i = 0; i < places && i + 1 < ranks.size(); ++i) leaders.push_back((*ranks)[i]->teamId);
    return leaders;
}

// The player's place from 1 on, 0 for none.
int32_t placeOf(const Player& player, const Honoured& all, RankType type) {
    const auto found = all.leaders.find(type);
    if (found == all.leaders.end()) return 0;
    const auto place = std::ranges::find(found->second, player.team->Id());
    return place == found->second.end() ? 0 : static_cast<int32_t>(place - found->second.begin()) + 1;
}

List<SkillBuffUnit> buffsOf(const Player& player, const Honoured& all, RankType type) {
    return Data::TopRankBuffTable()->GetBuffsByRank(toText(type), placeOf(player, all, type));
}

NetMsg::SystemBuffNotify newsOf(MonsterStateType title, const List<SkillBuffUnit>& buffs) {
    NetMsg::SystemBuffNotify news;
    news.add = !buffs.empty();
    news.stateType = title;
    news.buffs = buffs;
    return news;
}

void tellChanges(Player& player, const Honoured& before, const Honoured& now) {
    bool isOther = false;
    for (const auto& [type, title] : titles) {
        const auto buffs = buffsOf(player, now, type);
        // Buffs are compared, not places: who moves from 2 to 3 hears nothing if both bring the
        // same. If the buffs are empty now, the news goes out with `add` false.
        if (*buffs == *buffsOf(player, before, type)) continue;
        player.push(newsOf(title, buffs));
        isOther = true;
    }
    if (isOther) player.changed();
}

void honour(GameServer& server) {
    constexpr float seconds = 60;
    const int64_t now = TimeUtil::NowTicks();
    Honoured& all = honoured.of(server);
    // Read before the exchange below sets `until`. The first round only starts the clock, and
    // leaders come 60 seconds later at the earliest.
    const bool isFirst = all.until == 0; // nobody has come yet
    if (now < all.until) return;
    // Keeps the old leaders for the comparison. The new map starts empty, so after the early
    // return below nobody has a title until a later round fills it.
    const Honoured before = std::exchange(all, {{}, now + TimeUtil::SecondsToTicks(seconds)});
    if (isFirst || server.players.empty() || !server.accounts.isOpen()) return;
    for (const auto& [type, title] : titles) all.leaders[type] = leadersOf(server, type);
    for (const auto& [id, player] : server.players) {
        if (player->team) tellChanges(*player, before, all);
    }
}
const Chore ceremony(honour);

} // namespace

void Titles::strengthen(const Player& player, MonsterInfo& hero) {
    const FieldData* const field = Data::FieldTable()->Get(player.fieldId);
    if (!field || field->IsGlobal()) return;
    const Honoured& all = honoured.of(player);
    for (const auto& [type, title] : titles) hero.addStaticBufs(*buffsOf(player, all, type));
}

void Titles::tell(Player& player) {
    const Honoured& all = honoured.of(player);
    for (const auto& [type, title] : titles) {
        const auto buffs = buffsOf(player, all, type);
        if (!buffs.empty()) player.pushLater(newsOf(title, buffs));
    }
}

} // namespace game
