#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class ArenaGradeWidget;
class AvatarWidget;
class ArenaHistorySchema;
class MonsterClassWidget;
class RankingWidget;
class RankSchema;
class TeamStatsWidget;

// The parts of the arena's window.

// How the player stands this week.
class ArenaStateWidget : public WidgetBase {
public:
    Ref<TeamStatsWidget> teamStats;
    Ref<Label> tmp_ranking;
    Ref<SceneObject> noRank; // in place of it
    Ref<Label> tmp_win, tmp_lose, tmp_winRate, tmp_remainTime;

    void SetMyRanking(uint32_t rank); // 0 for none
    void DoInvalidate() override;
    COMPONENT

private:
    uint32_t myRank = 0;
};

// The player's last duels.
class ArenaHistoryWindow : public WidgetBase {
public:
    Ref<Label> tmp_title;
    Ref<SmartGrid> grid;

    void Show(bool show) override; // asks for them
    COMPONENT
};

// A duel in the list of ArenaHistoryWindow.
class ArenaHistoryItem : public Component {
public:
    Ref<SceneObject> win, lose, draw;
    Ref<Image> opponentPortrait;
    Ref<MonsterClassWidget> opponentClass;
    Ref<Label> tmp_name, tmp_level; // the opponent's
    Ref<Label> tmp_rating;          // the player's rating after the duel
    Ref<Label> tmp_rankingUpLabel, tmp_rankingDownLabel, tmp_rankingStayLabel; // by how much it has changed
    Ref<Button> Btn_View;                                                      // shows the opponent

    void Set(const ArenaHistorySchema& duel);
    COMPONENT
};

// The best of this week.
class ArenaRankWindow : public WidgetBase {
public:
    Ref<SmartGrid> grid;
    Ref<Button> Btn_RankReward; // which ranks share a reward

    void Show(bool show) override; // asks for them
    void onCreate() override;
    COMPONENT
};

// A character in the list of ArenaRankWindow.
class ArenaOpponentWidget : public Component {
public:
    Ref<SceneObject> bgIsMe; // behind the player's own row
    Ref<RankingWidget> rank;
    Ref<ArenaGradeWidget> grade; // ranks that share a reward share a grade; may be absent
    Ref<AvatarWidget> avatar;
    Ref<Label> tmp_rating;
    Ref<Button> Btn_view;

    void Set(const RankSchema* info); // null for nobody
    COMPONENT
};

} // namespace game
