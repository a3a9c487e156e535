/*
 * Fills the windows that tell how a match has ended. Each Set calls begin for the headings and the
 * way back, turns the members into rows, has setMost give these a common damage maximum and passes
 * them to a grid. Team matches and duels meet in showTeams, which has one grid for the winner and
 * one for the loser, while a showdown fills a single list sorted by place. The window between
 * servers keeps its rows and sorts a copy of them whenever a tab is chosen.
 */
#include "client/modes/competitions/MatchResultWindows.h"

#include <algorithm>
#include <tuple>

#include "battle/params/ArenaBattleParam.h"
#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/competitions/ArenaObserverResultWindow.h"
#include "client/modes/matches/BattleTypeTabData.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"
#include "data/characters/presets/PresetInfo.h"
#include "records/competition/ArenaOpponentInfo.h"

namespace game {

AUTHORED(MatchResultWindow, ResultWindow, tmpContentName, tmpFieldName, Btn_Return)
AUTHORED(MobaResultWindow, MatchResultWindow, teams, players, tmpWinTeamName, tmpLossTeamName, objWinMark,
         objLossMark, objDrawMark, objWinTopDesc_moba, objLossTopDesc_moba, objWinTopDesc_arena,
         objLossTopDesc_arena, winGrid, lossGrid, playersGrid, Btn_Fighters)
AUTHORED(GlobalMobaResultWindow, MatchResultWindow, tabDamage, tabKill, playerGrid)

// --- All ---

void MatchResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void MatchResultWindow::Show(bool show) {
    WorldProxy* const world = WorldProxy::instance();
    // The world and the battle interface may both be missing here, hence the checks. Hiding the
    // window touches neither.
    if (show && world) world->destroyAllCombatants([](const Combatant&) { return true; });
    if (show && IBattleUI::instance) IBattleUI::instance->hideDeath();
    ResultWindow::Show(show);
}

bool MatchResultWindow::Close() {
    OnReturn();
    return true;
}

void MatchResultWindow::begin(ContentType content, const std::string& fieldId,
                              std::function<void()> returned) {
    tmpContentName->setText(BattleTypeTabData::GetContentTypeText(content));
    tmpFieldName->setText(FieldDescTool::buildFieldName(fieldId));
    onReturnToField = std::move(returned);
}
void MatchResultWindow::fill(SmartGrid& grid, const Rows& rows) {
    grid.SetData<MobaResultItemWidget>(rows, [](const auto& data, auto& row) { row.SetData(data); });
}
// Works in two passes, since the maximum over all lists must be known before any row can store it.
// Bars of both teams thus share one scale: if the best of one side did 300 and the best of the
// other 1200, the row with 300 fills a quarter. Without rows or damage the maximum stays 0, for
// which DamageRate returns 0 instead of dividing. It changes the rows in place and so has to run
// before fill.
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

static std::string idOf(const std::shared_ptr<PresetInfo>& preset) {
    // Without a preset the id is empty, which a row takes for the player's own character.
    return preset ? preset->presetId.get() : std::string();
}

// Takes the lists by value because setMost writes into them. The result is always that of red:
// Lose puts blue into the winner's grid, while Win and Draw both put red there.
void MobaResultWindow::showTeams(ContentType content, Rows red, Rows blue, ArenaResult redResult) {
    const bool isDuel = content == ContentType::Battle_Arena;
    for (SceneObject* const each : {objWinTopDesc_moba.get(), objLossTopDesc_moba.get()})
        each->setActive(!isDuel);
    for (SceneObject* const each : {objWinTopDesc_arena.get(), objLossTopDesc_arena.get()})
        each->setActive(isDuel);
    Btn_Fighters->object()->setActive(isDuel);
    setMost({&red, &blue});
    const bool blueWins = redResult == ArenaResult::Lose, draw = redResult == ArenaResult::Draw;
    teams->setActive(true);
    players->setActive(false);
    objWinMark->setActive(!draw);
    objLossMark->setActive(!draw);
    objDrawMark->setActive(draw);
    // Teams are numbered from 1 in the text, red as 1 and blue as 2. If blue wins, the winner's
    // label gets 2 and the loser's 1.
    tmpWinTeamName->setText(textOf("Moba", "team", {blueWins ? 2 : 1}));
    tmpLossTeamName->setText(textOf("Moba", "team", {blueWins ? 1 : 2}));
    fill(*winGrid, blueWins ? blue : red);
    fill(*lossGrid, blueWins ? red : blue);
}

void MobaResultWindow::Set(const std::string& fieldId, const List<std::shared_ptr<MobaUserProfile>>& users,
                           int32_t redScore, int32_t blueScore, std::function<void()> returned) {
    constexpr ContentType content = ContentType::Battle_Moba;
    begin(content, fieldId, std::move(returned));
    Rows red, blue;
    for (const auto& user : users) {
        // Without the test of the flag, the choice below would put everyone who isn't 0 on the
        // blue side.
        if (!user || (user->teamFlag != 0 && user->teamFlag != 1)) continue;
        (user->teamFlag == 0 ? red : blue)
            .push_back({.uid = user->uid,
                        .kill = user->kill,
                        .death = user->death,
                        .damage = user->damageToOthers,
                        .contentType = content,
                        .presetId = idOf(user->presetInfo)});
    }
    // The scores are compared from red's point of view: 12 against 15 is Lose, and equal scores
    // are a Draw.
    showTeams(content, std::move(red), std::move(blue),
              redScore < blueScore   ? ArenaResult::Lose
              : redScore > blueScore ? ArenaResult::Win
                                     : ArenaResult::Draw);
}

static ArenaResult otherResult(ArenaResult result) {
    using enum ArenaResult;
    // Whatever is neither Win nor Lose comes back as Draw.
    return result == Win ? Lose : result == Lose ? Win : Draw;
}

void MobaResultWindow::Set(const std::string& fieldId, const ArenaBattleMember* red,
                           const ArenaBattleMember* blue, ArenaResult redResult,
                           std::function<void()> returned) {
    constexpr ContentType content = ContentType::Battle_Arena;
    begin(content, fieldId, std::move(returned));
    const auto rowOf = [](const ArenaBattleMember* member) {
        // A missing member becomes an empty list, so his grid stays empty and sideOf returns a
        // default Fighter for him. A member who is there gets one row, whose kill, death and point
        // stay notCounted and are shown blank.
        if (!member) return Rows();
        return Rows{{.uid = member->teamId(),
                     .damage = member->damageDeal,
                     .contentType = content,
                     .presetId = member->info ? idOf(member->info->presetInfo) : ""}};
    };
    showTeams(content, rowOf(red), rowOf(blue), redResult);
    const auto sideOf = [](const Rows& row, ArenaResult result) {
        return row.empty() ? ArenaObserverSide::Fighter()
                           : ArenaObserverSide::Fighter{row[0].uid, row[0].presetId, result};
    };
    // Both sides are worked out now and captured by value, so the button doesn't need the two
    // members any more when it is clicked. The way back is read from onReturnToField at the click,
    // where begin has stored it.
    onClick(Btn_Fighters, [this, redSide = sideOf(rowOf(red), redResult),
                           blueSide = sideOf(rowOf(blue), otherResult(redResult))] {
        auto* const window = WindowManager::open<ArenaObserverResultWindow>(false);
        if (window) window->Set(redSide, blueSide, onReturnToField);
    });
}

// --- All against all ---

// The points for a place, from 10 for the winner down to 1; below 0 for who has none yet.
static int32_t GetShowDownPoint(uint32_t position) {
    // The place is limited to 11 before the cast, so that a huge unsigned value can't turn
    // negative. Place 1 gives 10, place 10 gives 1, and from place 11 on it is 0. The -1 for no
    // place is shown as a dash.
    return position == 0 ? -1 : std::max(0, 11 - static_cast<int32_t>(std::min(position, 11u)));
}

void MobaResultWindow::Set(const std::string& fieldId,
                           std::vector<std::shared_ptr<ShowDownSingleMember>> members,
                           std::function<void()> returned) {
    constexpr ContentType content = ContentType::Battle_ShowDownSingle;
    begin(content, fieldId, std::move(returned));
    // Null members have to go first, because the sort and the loop below dereference each one.
    std::erase(members, nullptr);
    std::ranges::stable_sort(members, {}, [](const auto& member) { return member->resultPosition; });
    Rows rows;
    for (const auto& member : members) {
        // Places count from 1 but index from 0: the winner gets 0, and a member without a place
        // gets -1, which stands for none. A member without showdown data is listed with uid 0.
        rows.push_back({.uid = member->showdown ? member->showdown->teamId : 0,
                        .kill = member->killCount,
                        .point = GetShowDownPoint(member->resultPosition),
                        .damage = member->damageToOthers,
                        .index = static_cast<int32_t>(member->resultPosition) - 1,
                        .contentType = content,
                        .presetId = idOf(member->presetInfo)});
    }
    setMost({&rows});
    teams->setActive(false);
    players->setActive(true);
    Btn_Fighters->object()->setActive(false);
    fill(*playersGrid, rows);
}

// --- Between servers ---

void GlobalMobaResultWindow::onCreate() {
    // The base class connects the return button and the enter key, so its part must run too.
    MatchResultWindow::onCreate();
    tabs_.init({tabDamage, tabKill});
    tabs_.OnTabChanged = [this](TabMenu& tab) {
        const Rows board = GetResultData(tab);
        // An empty board isn't passed on, and the grid then keeps the rows it had.
        if (!board.empty()) fill(*playerGrid, board);
    };
}

void GlobalMobaResultWindow::Set(const std::string& fieldId,
                                 const List<std::shared_ptr<GlobalMobaUserProfile>>& users,
                                 std::function<void()> returned) {
    begin(ContentType::Battle_GlobalMoba, fieldId, std::move(returned));
    // The rows are a member and are appended below, so those of an earlier call would otherwise be
    // listed again.
    resultDatas_.clear();
    for (const auto& user : users) {
        if (!user || (user->teamFlag != 0 && user->teamFlag != 1)) continue;
        resultDatas_.push_back({.uid = user->uid,
                                .kill = user->kill,
                                .death = user->death,
                                .damage = user->damageToOthers,
                                .contentType = ContentType::Battle_GlobalMoba});
    }
    setMost({&resultDatas_});
    // Nothing else here fills the grid: the first board comes from this click by way of
    // OnTabChanged. The rows and their maximum therefore have to be complete before it.
    tabs_.OnTabClicked(*tabDamage);
}

static bool CompareByKill(const MobaResultItemWidget::ResultData& a,
                          const MobaResultItemWidget::ResultData& b) {
    // Kills and damage are negated to sort from high to low, while deaths sort from low to high.
    // With 5 kills each, 2 deaths come before 3, and damage decides only if deaths are equal as
    // well.
    return std::tuple(-a.kill, a.death, -a.damage) < std::tuple(-b.kill, b.death, -b.damage);
}

// Whoever is not among the best has the last row, with his real place.
MatchResultWindow::Rows GlobalMobaResultWindow::GetResultData(const TabMenu& tab) const {
    // Sorting a copy keeps the server's order in resultDatas_. As both sorts are stable, players
    // who are equal stay in that order on either tab.
    Rows rows = resultDatas_;
    if (&tab == tabKill) {
        std::ranges::stable_sort(rows, CompareByKill);
    } else {
        std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.damage; });
    }
    // Places are written before any row is moved, which is how a row that is moved up keeps its
    // real one.
    for (std::size_t i = 0; i < rows.size(); ++i) rows[i].index = static_cast<int32_t>(i);
    if (rows.size() <= shown) return rows;
    const auto mine = std::ranges::find(rows, Session::teamId(), [](const auto& row) { return row.uid; });
    const bool hasPlayed = mine != rows.end(); // a spectator has not
    // A player in 14th place has index 13 and trades places with the tenth row, which the resize
    // then cuts off. For a spectator, mine is the end iterator; it would pass the comparison too,
    // so hasPlayed has to be tested before it is dereferenced.
    if (hasPlayed && mine >= rows.begin() + shown) std::swap(rows[shown - 1], *mine);
    rows.resize(shown);
    return rows;
}

} // namespace game
