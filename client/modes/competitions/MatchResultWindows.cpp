#include "client/modes/competitions/MatchResultWindows.h"

#include <algorithm>

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/WorldProxy.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/texts/FieldDescTool.h"

namespace game {

AUTHORED(MatchResultWindow, ResultWindow, tmpFieldName, Btn_Return)
AUTHORED(MobaResultWindow, MatchResultWindow, teams, players, tmpWinTeamName, tmpLossTeamName, objWinMark,
         objLossMark, objDrawMark, winGrid, lossGrid, playersGrid)
AUTHORED(GlobalMobaResultWindow, MatchResultWindow, playerGrid)

// --- All ---

void MatchResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
}
void MatchResultWindow::Show(bool show) {
    WorldProxy* const world = WorldProxy::instance();
    if (show && world) world->destroyAllCombatants([](const Combatant&) { return true; });
    if (show && IBattleUI::instance) IBattleUI::instance->hideDeath();
    ResultWindow::Show(show);
}

void MatchResultWindow::begin(const std::string& fieldId, std::function<void()> returned) {
    tmpFieldName->setText(FieldDescTool::buildFieldName(fieldId));
    onReturnToField = std::move(returned);
}
void MatchResultWindow::fill(SmartGrid& grid, const Rows& rows) {
    grid.SetData<MobaResultItemWidget>(rows, [](const auto& data, auto& row) { row.SetData(data); });
}
void MatchResultWindow::setMost(std::initializer_list<Rows*> all) {
    double most = 0;
    for (const Rows* const rows : all) {
        for (const auto& row : *rows) most = std::max(most, row.damage);
    }
    for (Rows* const rows : all) {
        for (auto& row : *rows) row.damageMax = most;
    }
}

// --- Teams ---

void MobaResultWindow::showTeams(Rows red, Rows blue, ArenaResult redResult) {
    setMost({&red, &blue});
    const bool blueWins = redResult == ArenaResult::Lose, draw = redResult == ArenaResult::Draw;
    teams->setActive(true);
    players->setActive(false);
    objWinMark->setActive(!draw);
    objLossMark->setActive(!draw);
    objDrawMark->setActive(draw);
    tmpWinTeamName->setText(textOf("Moba", "team", {blueWins ? 2 : 1}));
    tmpLossTeamName->setText(textOf("Moba", "team", {blueWins ? 1 : 2}));
    fill(*winGrid, blueWins ? blue : red);
    fill(*lossGrid, blueWins ? red : blue);
}

void MobaResultWindow::Set(const std::string& fieldId, const List<std::shared_ptr<MobaUserProfile>>& users,
                           int32_t redScore, int32_t blueScore, std::function<void()> returned) {
    begin(fieldId, std::move(returned));
    Rows red, blue;
    for (const auto& user : users) {
        if (!user || (user->teamFlag != 0 && user->teamFlag != 1)) continue;
        (user->teamFlag == 0 ? red : blue)
            .push_back(
                {.uid = user->uid, .kill = user->kill, .death = user->death, .damage = user->damageToOthers});
    }
    showTeams(std::move(red), std::move(blue),
              redScore < blueScore   ? ArenaResult::Lose
              : redScore > blueScore ? ArenaResult::Win
                                     : ArenaResult::Draw);
}

void MobaResultWindow::Set(const std::string& fieldId, const ArenaBattleMember* red,
                           const ArenaBattleMember* blue, ArenaResult redResult,
                           std::function<void()> returned) {
    begin(fieldId, std::move(returned));
    const auto rowOf = [](const ArenaBattleMember* member) {
        return member ? Rows{{.uid = member->teamId(), .damage = member->damageDeal}} : Rows();
    };
    showTeams(rowOf(red), rowOf(blue), redResult);
}

// --- All against all ---

// From 10 for the winner down to 1; below 0 for who has no place yet.
static int32_t showDownPoint(uint32_t position) {
    return position == 0 ? -1 : std::max(0, 11 - static_cast<int32_t>(std::min(position, 11u)));
}

void MobaResultWindow::Set(const std::string& fieldId,
                           std::vector<std::shared_ptr<ShowDownSingleMember>> members,
                           std::function<void()> returned) {
    begin(fieldId, std::move(returned));
    std::erase(members, nullptr);
    std::ranges::stable_sort(members, {}, [](const auto& member) { return member->resultPosition; });
    Rows rows;
    for (const auto& member : members) {
        rows.push_back({.uid = member->showdown ? member->showdown->teamId : 0,
                        .kill = member->killCount,
                        .point = showDownPoint(member->resultPosition),
                        .damage = member->damageToOthers,
                        .index = static_cast<int32_t>(member->resultPosition) - 1});
    }
    setMost({&rows});
    teams->setActive(false);
    players->setActive(true);
    fill(*playersGrid, rows);
}

void GlobalMobaResultWindow::Set(const std::string& fieldId,
                                 const List<std::shared_ptr<GlobalMobaUserProfile>>& users,
                                 std::function<void()> returned) {
    begin(fieldId, std::move(returned));
    Rows rows;
    for (const auto& user : users) {
        if (!user || (user->teamFlag != 0 && user->teamFlag != 1)) continue;
        rows.push_back(
            {.uid = user->uid, .kill = user->kill, .death = user->death, .damage = user->damageToOthers});
    }
    setMost({&rows});
    std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.damage; });
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i].index = static_cast<int32_t>(i);
    const auto mine = std::ranges::find(rows, Session::teamId(), [](const auto& row) { return row.uid; });
    if (rows.size() > shown && mine >= rows.begin() + shown) std::swap(rows[shown - 1], *mine);
    if (rows.size() > shown) rows.resize(shown);
    fill(*playerGrid, rows);
}

} // namespace game
