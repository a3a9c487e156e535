#pragma once

#include "engine/objects/Component.h"
#include "messages/character/Photos.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"

namespace game {

// Brings what the game server says about friends and their places to the session, and tells the player: a
// part of the session's object.
class FriendMessages : public Component {
public:
    void onStart() override;

private:
    void tellNews();
    void OnFriendListAddNotify(const NetMsg::FriendListAddNotify& notify);
    void OnFriendListRemoveNotify(const NetMsg::FriendListRemoveNotify& notify);
    void OnSocialMemberEnterNotify(const NetMsg::SocialMemberEnterNotify& notify);
    void OnSocialMemberLeaveNotify(const NetMsg::SocialMemberLeaveNotify& notify);
    void OnSocialMemberBattleStateNotify(const NetMsg::SocialMemberBattleStateNotify& notify);
    void OnSetPhotoNotify(const NetMsg::SetPhoto::Notify& notify);
};

} // namespace game
