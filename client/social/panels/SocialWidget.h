#pragma once

#include <memory>
#include <vector>

#include "client/social/panels/DropDownPanel.h"
#include "messages/friends/SocialGroupInfo.h"

namespace game {

// Shows small cards of friends who have just come, which fly into a button.
class SocialMemberNotifier : public Component {
public:
    Ref<SceneObject> card; // the sample of them, with a UserListItem

    void fireOne(const SceneObject& button, const NetMsg::SocialMember& member);

    void onEnable() override;
    COMPONENT

private:
    struct PooledObj {
        Ref<SceneObject> obj;
        bool bUsed = false;
    };
    void reserve(std::size_t count);
    PooledObj& take();
    void show(SceneObject& shown, Vector3 button);

    std::vector<PooledObj> objs_;
};

// The friends who are online: those in the same place as the player, and all others. It also tells who has
// just come to him.
class SocialWidget : public DropDownPanel {
public:
    Ref<TabMenu> sameTab, otherTab;
    Ref<SmartGrid> smartGrid; // of UserListItem
    Ref<SocialMemberNotifier> notifier;

    void SetSocialBtn(TabMenu& button) { SetBtn(button); }

    void onMemberNotify(const NetMsg::SocialMember& member, NetMsg::SocialMemberState state);

    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void prepare() override;
    void hearOfGroup();

    TabMenuGroup tabGroup_;
    std::weak_ptr<NetMsg::SocialGroupInfo> heard_; // each sign-in brings a new one
};

} // namespace game
