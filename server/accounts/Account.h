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

// A player's account. Whatever else the server keeps of it or its characters is the matter of a subject, and
// needs no change here: see server/State.h.
class Account {
public:
    uint64_t id = 0;
    Text guestDevice;         // where it was made, when no account platform knows it
    uint64_t guestNumber = 0; // that the guest's client has made of his key, 0 for none. It opens the account
    std::vector<std::shared_ptr<TeamInfo>> teams;
    uint64_t lastTeam = 0; // the character that was played last, 0 for none

    States states;
    std::map<uint64_t, States> ofCharacters; // by their ids

    // --- While the server runs ---

    Player* player = nullptr; // who plays with it, or else has signed in with it last; null for nobody
    bool hasChanged = false;  // since it was saved, or may have. Whoever changes it says so
    bool isKept = false;      // in the database, since it has had a character
    bool isOnTrial = false;   // too many have come with it: it is kept as soon as it has reached anything
    double awaitedUntil = 0;  // FrameLoop::realTime, when he has lost his line before that

    // The login server gives a number for the game server, which counts once, and for a minute. 0 for none.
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
    int64_t otp_ = 0;
    double otpEnds_ = 0; // FrameLoop::realTime
};

} // namespace game
