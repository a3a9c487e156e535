#pragma once

#include <cstdint>
#include <vector>

#include "client/social/UserListTab.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarGuildSchema;

// Other players, each with a button to invite him. Where to is up to whoever opens it:
//
//     MainUI::instance->inviteWindow->Show(*this);
class InviteWindow : public ModalWindow {
public:
    // A component, or another engine object.
    class IInviteContext {
    public:
        virtual const std::vector<UserListTab>& tabs() const { return defaultTabs; }
        virtual void onInvite(uint64_t teamId) = 0;

    protected:
        ~IInviteContext() = default;
    };
    static const std::vector<UserListTab> defaultTabs, guildOnlyTabs;

    Ref<TabMenu> tab_Friend, tab_Guild, tab_Recents, tab_NearBy;
    Ref<SmartGrid> userGrid;
    Ref<SceneObject> nobody; // shown in place of an empty list

    using ModalWindow::Show;
    void Show(IInviteContext& context);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    TabMenu* buttonOf(UserListTab tab) const;

    Ref<IInviteContext> inviteContext_;
    UserListTab selectedUserTab_ = UserListTab::Block; // none of those that it has
};

// One of them.
class InviteUserItem : public Component {
public:
    Ref<Image> portrait;
    Ref<Label> tmp_name, tmp_level;
    Ref<Button> Btn_invite;

    void Set(uint64_t teamId); // his card may come later
    COMPONENT

private:
    void showCard(const AvatarGuildSchema& card);

    uint64_t teamId_ = 0;
};

} // namespace game
