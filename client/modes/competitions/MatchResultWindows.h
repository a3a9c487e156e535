#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/battle/scenes/ArenaResult.h"
#include "client/modes/ResultWindow.h"
#include "client/modes/competitions/MobaResultItemWidget.h"
#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"

namespace game {

class ArenaBattleMember;
class GlobalMobaUserProfile;
class MobaUserProfile;
class ShowDownSingleMember;

// How a match of several players has ended, for each of them.

class MatchResultWindow : public ResultWindow {
public:
    Ref<Label> tmpContentName, tmpFieldName;
    Ref<Button> Btn_Return;

    void Show(bool show) override; // nobody stands behind it
    bool Close() override;         // as its button: he is asked back to his field, and it stays until then
    void onCreate() override;
    COMPONENT

protected:
    using Rows = std::vector<MobaResultItemWidget::ResultData>;

    void begin(ContentType content, const std::string& fieldId, std::function<void()> returned);
    // The most damage that anybody has done counts for all.
    static void fill(SmartGrid& grid, const Rows& rows);
    static void setMost(std::initializer_list<Rows*> all);
};

// The result of the team arena, and for those who watched it that of a duel or a showdown.
class MobaResultWindow : public MatchResultWindow {
public:
    Ref<SceneObject> teams, players; // both sides, or a showdown
    Ref<Label> tmpWinTeamName, tmpLossTeamName;
    Ref<SceneObject> objWinMark, objLossMark, objDrawMark;
    // What the columns are: of a duel without kills.
    Ref<SceneObject> objWinTopDesc_moba, objLossTopDesc_moba, objWinTopDesc_arena, objLossTopDesc_arena;
    Ref<SmartGrid> winGrid, lossGrid;
    Ref<SmartGrid> playersGrid;
    Ref<Button> Btn_Fighters; // of a duel: who they were

    void Set(const std::string& fieldId, const List<std::shared_ptr<MobaUserProfile>>& users,
             int32_t redScore, int32_t blueScore, std::function<void()> returned);
    // Shows the result of a duel. Both members may be null.
    void Set(const std::string& fieldId, const ArenaBattleMember* red, const ArenaBattleMember* blue,
             ArenaResult redResult, std::function<void()> returned);
    void Set(const std::string& fieldId, std::vector<std::shared_ptr<ShowDownSingleMember>> members,
             std::function<void()> returned);
    COMPONENT

private:
    void showTeams(ContentType content, Rows red, Rows blue, ArenaResult redResult);
};

// The result of the arena between game servers: the best ten, and the player, by what they have done to
// others or by whom they have killed.
class GlobalMobaResultWindow : public MatchResultWindow {
public:
    static constexpr std::size_t shown = 10;

    Ref<TabMenu> tabDamage, tabKill;
    Ref<SmartGrid> playerGrid;

    void Set(const std::string& fieldId, const List<std::shared_ptr<GlobalMobaUserProfile>>& users,
             std::function<void()> returned);
    void onCreate() override;
    COMPONENT

private:
    Rows GetResultData(const TabMenu& tab) const;

    TabMenuGroup tabs_;
    Rows resultDatas_; // as the server lists them
};

} // namespace game
