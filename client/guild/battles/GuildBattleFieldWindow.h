#pragma once

#include "client/modes/BattleWindow.h"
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

// The way to the field of the sky-light towers. Players wait in line for the next battle there.
class GuildBattleFieldWindow : public BattleWindow {
public:
    GAME_NESTED_ENUM(State, None, Waiting /* in line */, Starting /* in a moment */)

    Ref<Label> dungeonStatus;      // how crowded it is
    Ref<Label> dungeonQueueTicket; // the player's number
    Ref<Label> remainTickets;      // how often he may still go there
    Ref<SceneObject> waiting, starting;
    Ref<Label> startTimeLabel; // the seconds until it begins
    Ref<Image> startCountImg;  // the last ones as pictures
    std::vector<Sign> startCountSprites{"1️⃣", "2️⃣", "3️⃣", "4️⃣", "5️⃣"};
    Ref<GuildBattleFieldStateWidget> state;
    Ref<Button> Btn_Start, Btn_Leave;

    State lineState() const { return state_; }

    void Show(bool show) override;
    bool Close() override; // who waits leaves the line first
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void hear(bool listens);
    void onPlace(const NetMsg::GuildBattleField_StartBattle::Result& place);
    void setStarting(const NetMsg::GuildBattleField_StartingNotify& notify);
    void DoSelect(); // asks how full it is
    void DoEnter();
    void DoLeave();
    void setState(State state);
    void showStartCount();
    void backInLine(); // whoever loses the connection there
    Routine countDown();

    const FieldData* selected_ = nullptr; // null without such a field
    State state_ = State::None;
    int64_t startTime_ = 0;            // in ticks
    int32_t dungeonParticipants_ = -1; // -1 until the server has told it
    int32_t queueTicketNumber_ = 0;
    int32_t saveStartingCount_ = 5; // the last number that was shown
    Running counting_;
};

} // namespace game
