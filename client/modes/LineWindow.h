#pragma once

#include <algorithm>
#include <cmath>

#include "client/modes/BattleWindow.h"
#include "client/modes/WaitAgain.h"
#include "client/net/LostLine.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Window.h"
#include "core/math/ToInteger.h"
#include "data/field/FieldData.h"

namespace game {

// The way into a field before which players wait in line: each takes a number, and the server tells him when
// it is his turn. `Base` is the BattleWindow that it is besides, `Line` names the messages:
//
//     struct TowerLine {
//         using GetStatus = NetMsg::GuildBattleField_GetStatus;
//         using Join = NetMsg::GuildBattleField_StartBattle;
//         using Leave = NetMsg::GuildBattleField_Leave;
//         using Starting = NetMsg::GuildBattleField_StartingNotify;
//     };
//     class GuildBattleFieldWindow : public LineWindow<GuildBattleFieldWindow, TowerLine, BattleWindow> {};
//     // It also names these parts.
//     AUTHORED(GuildBattleFieldWindow, BattleWindow, dungeonStatus, dungeonQueueTicket, waiting,
//              within(starting, startTimeLabel, startCountImg), startCountSprites, Btn_Leave)
template <class Window, class Line, class Base>
class LineWindow : public Base {
public:
    enum class State : int8_t { None, Waiting /* in line */, Starting /* in a moment */ };

    Ref<Label> dungeonStatus;      // how crowded it is
    Ref<Label> dungeonQueueTicket; // how many wait, or the player's number
    Ref<SceneObject> waiting, starting;
    Ref<Label> startTimeLabel; // the seconds until it begins
    Ref<Image> startCountImg;  // the last of them as pictures
    std::vector<Sign> startCountSprites{"1️⃣", "2️⃣", "3️⃣", "4️⃣", "5️⃣"};
    Ref<Button> Btn_Leave;

    State lineState() const { return state_; }

    void DoEnter() {
        const FieldData* const field = chosen();
        if (!field || !ContentLocks::mayEnter(field->GetContentType())) return;
        typename Line::Join request;
        request.dungeonId = waitsFor_ = field->id;
        leaves_ = false;
        joins_ = true;
        stayFor(field->type);
        const auto answered = [this](const typename Line::Join::Result&) {           // onPlace hears it, too
            if (!this->isActive()) NetMsgExtension::Request(typename Line::Leave()); // he has gone meanwhile
        };
        ask(this, request, answered, [this](const ReqError&) { joins_ = isLineLost(); });
    }

    void onCreate() override {
        Base::onCreate();
        onClick(Btn_Leave, [this] { OnLeave(); });
        this->listen(GameClient::connectionLost, [this] { backInLine(); });
    }
    void Show(bool show) override {
        counting_.stop();
        joins_ = false;
        if (GameClient* const client = GameClient::Instance) {
            client->SubscribePacket(this, &LineWindow::onPlace, show);
            client->SubscribePacket(this, &LineWindow::onStarting, show);
        }
        if (show) {
            number_ = 0;
            participants_ = -1;
        }
        // Nothing would tell him any more that he waits. On the way to the battle the server has called him.
        const bool isOnHisWay = IMainUI::instance && IMainUI::instance->isClearing();
        if (std::exchange(state_, State::None) != State::None && !show && !isOnHisWay) {
            NetMsgExtension::Request(typename Line::Leave());
            tellOutOfLine();
        }
        Base::Show(show);
    }
    bool Close() override { // who waits leaves the line first
        if (state_ == State::None) return Base::Close();
        DoLeave();
        return false;
    }
    void DoInvalidate() override {
        Base::DoInvalidate();
        waiting->setActive(state_ == State::Waiting);
        starting->setActive(state_ == State::Starting);
        if (state_ == State::Starting) showSecondsLeft();
        dungeonStatus->setText(FieldDescTool::buildResourceDungeonStatus(participants_));
        GUIHelper::setInt(dungeonQueueTicket, number_);
        Btn_Leave->object()->setActive(state_ != State::None);
    }

protected:
    virtual const FieldData* chosen() const = 0; // null when the game has none

    // How full it is there. For whoever has just chosen a field.
    void DoSelect() {
        typename Line::GetStatus request;
        request.dungeonId = chosen()->id;
        fetch(this, request, [this, asked = chosen()](const typename Line::GetStatus::Result& reply) {
            if (asked != chosen()) return;
            participants_ = reply.playingCount;
            if (state_ == State::None) number_ = reply.waitingCount;
            this->Invalidate();
        });
    }

private:
    void showSecondsLeft() {
        const auto left = std::max(0, toInteger<int32_t>(std::ceil(TimeUtil::GetRemainSeconds(startTime_))));
        startTimeLabel->setText(toText(left));
        const bool isLast = left >= 1 && left <= std::ssize(startCountSprites);
        startCountImg->sign = isLast ? startCountSprites[static_cast<std::size_t>(left - 1)] : Sign("⏳");
    }
    void setState(State state) {
        joins_ = false;
        state_ = state;
        this->Invalidate();
    }
    void onPlace(const typename Line::Join::Result& place) {
        number_ = place.reservationNumber;
        setState(State::Waiting);
    }
    void onStarting(const typename Line::Starting& notify) { setStarting(notify.startTime); }
    void setStarting(int64_t startTime) {
        startTime_ = startTime;
        setState(State::Starting);
        counting_.stop();
        counting_ = this->start(countDown());
    }
    Routine countDown() {
        for (;; co_await seconds(1)) this->Invalidate();
    }
    // For who has lost the connection: the server keeps his place for a while, until he asks for it.
    void backInLine() {
        if (!this->isActive() || (state_ == State::None && !joins_)) return;
        if (leaves_) return left();
        waitAgain<Window>([](Window& window) { window.DoEnter(); }, waitsFor_);
    }
    void OnLeave() {
        if (state_ != State::None) DoLeave();
    }
    void DoLeave() {
        leaves_ = true;
        const auto answered = [this](const typename Line::Leave::Result&) {
            left();
            DoSelect();
        };
        ask(this, typename Line::Leave(), answered, [this](const ReqError&) { leaves_ = isLineLost(); });
    }
    void left() {
        leaves_ = false;
        counting_.stop();
        setState(State::None);
    }

    State state_ = State::None;
    bool joins_ = false;        // he wants to, and has no answer yet
    bool leaves_ = false;       // the same
    std::string waitsFor_;      // the field, while he may look at another
    int64_t startTime_ = 0;     // in ticks
    int32_t participants_ = -1; // -1 until the server has told it
    int32_t number_ = 0;        // how many wait, or his own
    Running counting_;
};

} // namespace game
