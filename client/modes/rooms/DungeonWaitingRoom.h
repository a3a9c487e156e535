#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "client/net/GameClient.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarGuildSchema;
class Countdown;
class FieldData;

// A room in which players gather for a battle, as the server tells who comes and goes. Hiding it leaves the
// room.
class DungeonWaitingRoom : public WidgetWindow, public Network::IReceiveFilter {
public:
    GAME_NESTED_ENUM(StartingState, None, FindingMatch, WillBeStarted)

    Ref<Label> title, userNum;
    Ref<SmartGrid> slots; // of DungeonWaitingSlot: a place for each who may come
    Ref<SceneObject> state_NotStarting, state_FindingMatch, state_WillBeStarted; // one of them
    Ref<Label> startCountdown; // the seconds until it begins

    Ref<Button> Btn_Minimize; // whoever has the room says what it does

    // Before it is shown, with what the server has answered.
    void Set(uint64_t itsRoomId, const std::string& itsFieldId);
    uint64_t roomId() const { return roomId_; } // 0 for none
    StartingState startingState() const { return startingState_; }

    void Show(bool show) override;
    bool closeOthers() const override { return false; }
    bool shouldBeClosedByOthers() const override { return false; }
    void DoInvalidate() override;
    void onFrame() override;
    void OnMsg(const NetMsgResult& message) override;
    COMPONENT

protected:
    virtual std::size_t places() const = 0;
    virtual void OnBanned() { Close(); } // the server has taken the player out
    const FieldData* fieldData() const { return fieldData_; }
    std::size_t memberCount() const { return members_.size(); }

private:
    void SetStartingState(StartingState state);

    uint64_t roomId_ = 0, masterId_ = 0;
    const FieldData* fieldData_ = nullptr;
    StartingState startingState_ = StartingState::None;
    double startsAt_ = 0;                                     // by FrameLoop::time
    std::vector<std::shared_ptr<AvatarGuildSchema>> members_; // in the order in which they came
};

// All who will fight each other in a showdown.
class DungeonWaitingRoom_ShowDownSingle : public DungeonWaitingRoom {
public:
    Ref<Label> timeToStart; // until the present round is over
    Ref<Label> waitingUserNum;

    void DoInvalidate() override;
    COMPONENT

protected:
    std::size_t places() const override;
    void OnBanned() override; // there were not enough
};

} // namespace game
