#pragma once

#include "client/social/chat/WhisperManager.h"
#include "client/social/lines/ChatLogWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class LinesView;

// What the player and another one have whispered, and what he can do about that one.
class WhisperMenu : public Component {
public:
    Ref<LinesView> lines;
    Ref<AvatarWidget> notFriendIAvatarWidget;
    Ref<Button> Btn_addFriend, Btn_blockUser, Btn_leave;

    void Show(const WhisperManager::WhisperContainer& whispers, ChatLogWidget::PickUserCallback onPickUser);
    void Hide() { object()->setActive(false); }

    void onCreate() override;
    COMPONENT

private:
    void onAddFriend();
    void onLeave();

    uint64_t teamId_ = 0;
    Text teamName_; // absent until his card has come
};

} // namespace game
