#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "state/TeamInfo.h"

namespace game {

// The character that the player has selected, while signed in.
class Session : public Component {
public:
    // Replaces an earlier session. It stays when scenes change.
    static Session& init();
    static void release();
    static bool HasInstance() { return instance_; }
    static Session* instance() { return instance_; }
    static TeamInfo* getTeamInfo() { return instance_ ? instance_->teamInfo.get() : nullptr; }

    std::shared_ptr<TeamInfo> teamInfo; // none until a character is selected
    float battleFatigueSpeed = 0;       // by which the character's values change in a second
    float resrcFatigueSpeed = 0;
    bool KickFromServer = false; // somebody else has signed in: do not come back by yourself
    bool SwitchingApp = false;   // for the camera, the photos or a store
    bool PausingApp = false;

    bool IsReady() const { return teamInfo != nullptr; }
    // The player leaves the character. All modules hear of it first.
    void Logout();

private:
    inline static Ref<Session> instance_;
};

} // namespace game
