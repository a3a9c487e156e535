#pragma once

#include "client/modes/LineWindow.h"
#include "messages/guildbattles/GuildBattleField.h"

namespace game {

class TeamStatsWidget;

// How the player stands in the battles for the sky-light towers.
class GuildBattleFieldStateWidget : public WidgetBase {
public:
    Ref<TeamStatsWidget> teamStats;
    Ref<Label> newWeek; // when it begins

    void DoInvalidate() override;
    COMPONENT
};

struct TowerLine {
    using GetStatus = NetMsg::GuildBattleField_GetStatus;
    using Join = NetMsg::GuildBattleField_StartBattle;
    using Leave = NetMsg::GuildBattleField_Leave;
    using Starting = NetMsg::GuildBattleField_StartingNotify;
};

// The way to the field of the sky-light towers.
class GuildBattleFieldWindow : public LineWindow<GuildBattleFieldWindow, TowerLine, BattleWindow> {
public:
    Ref<Label> remainTickets; // how often he may still go there
    Ref<GuildBattleFieldStateWidget> state;
    Ref<Button> Btn_Start;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    const FieldData* chosen() const override { return field_; }

private:
    const FieldData* field_ = nullptr; // null without such a field
};

} // namespace game
