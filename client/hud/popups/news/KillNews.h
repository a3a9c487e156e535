#pragma once

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarWidget;

// The player has killed another character.
class PkNoticePopUp : public TimedPopUp {
public:
    Ref<AvatarWidget> avatarWidget;
    Ref<Label> text; // with a place for the name

    PkNoticePopUp() { closeDelay = 3; }
    void Show(uint64_t victimId); // once it is known who that is
    COMPONENT
};

// Who has killed whom in a siege, and what that was worth. It rises while it is shown.
class PvpKillPopUp : public PopUpBase {
public:
    float closeDelay = 5; // seconds: see Close
    Vector3 moveDir{0, 40, 0};
    Ref<AvatarWidget> killer, target;
    Ref<Label> tmp_txt;

    void Show(uint64_t killerUid, uint64_t targetUid, const Vector3& startPos, int32_t killPoint);
    COMPONENT
};

} // namespace game
