#pragma once

#include "client/modes/dungeons/DungeonListWindow.h"
#include "messages/moba/ResourceDungeon.h"

namespace game {

// The way into the dungeons where one gathers. Each has a line before it: the player takes a number, and the
// server tells him when it is his turn.
class ResourceDungeonWindow : public DungeonListWindow {
public:
    GAME_NESTED_ENUM(State, None, Waiting /* in line */, Starting /* in a moment */)

    Ref<Label> dungeonStatus;      // how crowded it is
    Ref<Label> dungeonQueueTicket; // how many wait, or the player's number
    Ref<Label> dungeonCounts;      // the time that he has left today
    Ref<SceneObject> waiting, starting;
    Ref<Label> startTimeLabel; // the seconds until it begins
    Ref<Button> Btn_Leave;

    void OnStart() override;
    void OnLeave();
    State state() const { return state_; }

    using BattleWindow::SelectField;
    void SelectField(const FieldData& field) override;
    void Show(bool show) override;
    bool Close() override; // who waits leaves the line first
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    ContentType content() const override;
    std::vector<const FieldData*> dungeons() const override;
    const ClientSaveData::SavedText& saved() const override {
        return ClientSaveData::ResourceDungeonSelected;
    }
    std::vector<std::string> rewardIds() const override;
    void showStages() override;
    void OnSelect(const FieldData& field) override;

private:
    void hear(bool listens);
    void onPlace(const NetMsg::ResourceDungeon_StartBattle::Result& place);
    void setStarting(const NetMsg::ResourceDungeon_StartingNotify& notify);
    void DoSelect(); // asks how full it is
    void DoLeave();
    void setState(State state);
    void backInLine(); // whoever loses the connection there
    Routine countDown();

    State state_ = State::None;
    std::string waitsFor_;             // the dungeon, while he may look at another
    int64_t startTime_ = 0;            // in ticks
    int32_t dungeonParticipants_ = -1; // -1 until the server has told it
    int32_t queueTicketNumber_ = 0;
    Running counting_;
};

// A dungeon in the list of ResourceDungeonWindow.
class ResourceDungeonStage : public DungeonStage {
public:
    COMPONENT
};

} // namespace game
