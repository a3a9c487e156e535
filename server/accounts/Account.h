#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "engine/loop/FrameLoop.h"
#include "server/accounts/States.h"

namespace game {

class Player;
class TeamInfo;

// A player's account. What subjects such as the mailbox keep of it or its characters is in their states: see
// server/State.h.
class Account {
public:
    uint64_t id = 0;
    Text guestDevice;         // a guest's device; absent when an account platform knows the player
    uint64_t guestNumber = 0; // what a guest signs in with: his client makes it of his key. 0 for none
    std::vector<std::shared_ptr<TeamInfo>> teams;
    uint64_t lastTeam = 0; // the character that was played last, 0 for none

    States states;
    std::map<uint64_t, States> ofCharacters; // by character id

    // --- While the server runs ---

    Player* player = nullptr; // who plays with it, or else has signed in with it last; null for nobody
    bool hasChanged = false;  // it may have changed since it was saved. Set this when you change it
    bool isKept = false;      // it is in the database, as all accounts that have had a character
    // Too many new accounts came with it: it gets into the database only when its player has begun to play,
    // as `endTrial` says. If he loses his line before, it waits for him in memory until this
    // FrameLoop::realTime.
    bool isOnTrial = false;
    double awaitedUntil = 0;

    // The login server lets a player in with a number, which opens the game server once, within a minute.
    void expect(int64_t number) {
        otp_ = number;
        otpEnds_ = FrameLoop::realTime() + 60;
    }
    bool isExpected() const { return otp_ != 0 && FrameLoop::realTime() < otpEnds_; }
    bool letIn(int64_t number) {
        if (!isExpected() || number != otp_) return false;
        otp_ = 0;
        return true;
    }

private:
    int64_t otp_ = 0;    // that number, 0 for none
    double otpEnds_ = 0; // FrameLoop::realTime
};

} // namespace game
