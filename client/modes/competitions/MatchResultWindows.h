#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/battle/scenes/ArenaResult.h"
#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"

namespace game {

class ArenaBattleMember;
class GlobalMobaUserProfile;
class MobaUserProfile;
class ShowDownSingleMember;

// How a match of several players has ended, for each of them.

// A row of such a list.
class MobaResultItemWidget : public Component {
public:
    static constexpr int32_t notCounted = INT32_MIN; // in this kind of match
    struct ResultData {
        uint64_t uid = 0; // the character
        int32_t kill = notCounted, death = notCounted, point = notCounted;
        double damage = 0;          // that it has done
        double damageMax = 0;       // the most that anybody has
        int32_t index = notCounted; // its place from 0, below 0 for none
    };

    Ref<SceneObject> bgIsMe; // behind the player's own row
    Ref<Label> tmpRank, tmp_name, tmpKill, tmpDeath, tmpPoint, tmpDamage;
    Ref<Image> portrait;
    Ref<Slider> damage; // a part of the most

    void SetData(const ResultData& data);
    COMPONENT
};

class MatchResultWindow : public ResultWindow {
public:
    Ref<Label> tmpFieldName;
    Ref<Button> Btn_Return;

    void Show(bool show) override; // nobody stands behind it
    void onCreate() override;
    COMPONENT

protected:
    using Rows = std::vector<MobaResultItemWidget::ResultData>;

    void begin(const std::string& fieldId, std::function<void()> returned);
    // The most damage that anybody has done counts for all.
    static void fill(SmartGrid& grid, const Rows& rows);
    static void setMost(std::initializer_list<Rows*> all);
};

// Of the team arena, of a duel for those who watched it, and of a showdown for them.
class MobaResultWindow : public MatchResultWindow {
public:
    Ref<SceneObject> teams, players; // both sides, or a showdown
    Ref<Label> tmpWinTeamName, tmpLossTeamName;
    Ref<SceneObject> objWinMark, objLossMark, objDrawMark;
    Ref<SmartGrid> winGrid, lossGrid;
    Ref<SmartGrid> playersGrid;

    void Set(const std::string& fieldId, const List<std::shared_ptr<MobaUserProfile>>& users,
             int32_t redScore, int32_t blueScore, std::function<void()> returned);
    // Of a duel. Both may be null.
    void Set(const std::string& fieldId, const ArenaBattleMember* red, const ArenaBattleMember* blue,
             ArenaResult redResult, std::function<void()> returned);
    void Set(const std::string& fieldId, std::vector<std::shared_ptr<ShowDownSingleMember>> members,
             std::function<void()> returned);
    COMPONENT

private:
    void showTeams(Rows red, Rows blue, ArenaResult redResult);
};

// Of the arena between game servers: the best ten, and the player.
class GlobalMobaResultWindow : public MatchResultWindow {
public:
    static constexpr std::size_t shown = 10;

    Ref<SmartGrid> playerGrid;

    void Set(const std::string& fieldId, const List<std::shared_ptr<GlobalMobaUserProfile>>& users,
             std::function<void()> returned);
    COMPONENT
};

} // namespace game
