#pragma once

#include <cstdint>

#include "client/app/modules/ModuleBase.h"

namespace game {

// Tells of what goes on by itself and has come to its end: pets that are back from a search.
class GameNotificationManager : public ModuleBase<GameNotificationManager> {
public:
    Routine DoInit(TaskToken) override;
    void DoRelease() override {}
    void OnLogIn(TeamInfo&) override; // what has ended before is no news
    void OnLogOut() override { lastLook_ = 0; }

private:
    Routine lookNowAndThen();
    void look();

    uint32_t lastLook_ = 0; // USec; 0 without a character
};

} // namespace game
