#pragma once

#include <cstdint>
#include <string>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarGuildSchema;
class AvatarWidget;

// Somebody invites the player to his dungeon.
class DungeonRoomInvitePopUp : public TimedPopUp {
public:
    Ref<Button> Btn_Close, Btn_Accept, Btn_Reject;
    Ref<AvatarWidget> avatar;
    Ref<Label> inviteMsg, dungeonName; // the first with a place for who it is

    DungeonRoomInvitePopUp() { closeDelay = 60; }
    void Show(const std::string& dungeonId, uint64_t roomId, int32_t difficulty,
              const AvatarGuildSchema& invitor);

    void onCreate() override;
    COMPONENT

private:
    bool isAcceptValid() const; // the player may still go there today
    void accept() const;

    std::string dungeonId_;
    uint64_t roomId_ = 0;
    int32_t difficulty_ = 0;
};

} // namespace game
