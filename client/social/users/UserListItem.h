#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "core/values/ITeamIdName.h"

namespace game {

class AvatarWidget;

// Another player in a list, with the buttons for what he is to the player. A tap on the row whispers to him.
//
//     grid->SetData<UserListItem>(members, [](const auto& member, UserListItem& row) { row.Set(member); });
class UserListItem : public Component {
public:
    using User = std::shared_ptr<const ITeamIdName>;
    using InviteCallback = std::function<void(uint64_t teamId)>;

    // --- Each may be absent ---
    Ref<AvatarWidget> avatar;
    Ref<Button> Btn_showDetail, Btn_blockCencel, Btn_breakRelation, Btn_invite, Btn_addFriend;

    // Without the first callback he cannot be invited. The second one runs when his card is there.
    void Set(User user, InviteCallback invite = {}, std::function<void()> onPhotoLoaded = {});
    void setThere(bool isThere); // where he would be invited to, so that nothing urges the player to do it
    uint64_t teamId() const { return idName_ ? idName_->GetId() : 0; }
    Text teamName() const { return idName_ ? idName_->GetName() : Text(); } // absent where the list lacks it

    // --- Whom the player has blocked ---
    static bool BlockUserCheck(uint64_t teamId);
    static std::vector<User> GetBlockUserList();

    void onCreate() override;
    COMPONENT

private:
    void onClickWhisper();
    void onClickBreak();
    void onAddFriend();
    void OnBlockCancel();

    User idName_;
    InviteCallback inviteCallback_;
};

} // namespace game
