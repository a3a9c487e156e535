#pragma once

#include <cstdint>
#include <string>

#include "client/widgets/popups/PopUpBase.h"

namespace game {

class AvatarGuildSchema;

// Somebody invites the player to his dungeon.
class DungeonRoomInvitePopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds

    void Show(const std::string& /*dungeonId*/, uint64_t /*roomId*/, int32_t /*difficulty*/,
              const AvatarGuildSchema& /*invitor*/) {
        DoShow();
        Close(closeDelay);
    }
    COMPONENT
};

} // namespace game
