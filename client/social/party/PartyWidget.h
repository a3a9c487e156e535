#pragma once

#include "client/net/stores/IPartyWidget.h"
#include "client/social/users/IInviteContext.h"
#include "client/ui/windows/Parts.h"
#include "messages/party/Party.h"

namespace game {

class CompanyWidget;
class Entity;
class PartyInviteListWidget;
class PartyMemberWidget;
class PartyPopUpMenu;

// Asks what kind of party the player wants to found.
class PartyCreateWindow : public WidgetWindow {
public:
    Ref<Button> Btn_AutoJoin, Btn_Public, Btn_Private, Btn_Close;

    void CreateParty(NetMsg::PartyCreate::Option option); // he declines all invitations
    void onCreate() override;
    COMPONENT
};

// The player's parties beside the battle: that of the fields and that of a dungeon, each in its tab, and
// those who accompany him in a quest's dungeon.
class PartyWidget : public WidgetBase, public IPartyWidget, public IInviteContext {
public:
    Ref<SmartGrid> grid; // of PartyMemberWidget
    Ref<SceneObject> tabsObj;
    Ref<TabMenu> Tab_field, Tab_dungeon;
    Ref<SceneObject> dungeonWidgetAnchor; // what a dungeon shows
    Ref<CompanyWidget> companyWidget;
    Ref<PartyPopUpMenu> popUp;
    Ref<PartyInviteListWidget> inviteListWidget;
    Ref<TabMenu> Tab_Public; // no tab: it tells whether others find the party
    Ref<Button> Btn_Create, Btn_Invite, Btn_InviteMinimized, Btn_Minimize;
    Ref<PartyCreateWindow> createConfirm;

    void SetMembers(const std::vector<Entity*>& entities); // of the battle, whenever they change
    void OnCreateConfirmed();                              // the player makes a party of his own
    void OnCreate() { createConfirm->Show(true); }
    void OnInvite();
    void OnMinimize() { AnimateSlide(false); }
    void OnSelectMember(uint64_t teamId); // a small panel opens, a large one shows what he can do with him

    // --- What PartyManager and dungeons tell ---
    void Set(uint64_t fieldPartyId, const Members& fieldParty, const Members& dungeonParty) override;
    void SelectDungeonTab() override;
    void SetDungeonWidget(Rect& widget) override;
    void ShowPartyExp(uint64_t memberId, int64_t gainExp, float expRate) override;
    void AddInvitationNotify(const NetMsg::PartyInvite::Notify& notify) override;
    void RemoveInvitationNotify(uint64_t partyId) override;

    // --- Whom he invites ---
    const std::vector<UserListTab>& tabs() const override;
    bool isThere(uint64_t teamId) const override;
    void onInvite(uint64_t teamId) override;

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    const Members& shown() const; // of the selected tab
    bool isMaster() const;        // the player, of those
    bool shouldShowDungeonTab() const;
    bool isAtTheLeft() const; // of the screen
    void placeInvitations();
    void showTabs();
    void showButtons();
    void showMembers();
    void DoSetMember(const NetMsg::PartyMember& member, PartyMemberWidget& row);
    void ShowPopUp(uint64_t teamId);
    void AnimateSlide(bool maximize);

    Members fieldPartyMembers_, dungeonPartyMembers_;
    uint64_t fieldPartyId_ = 0; // 0 for none
    Ref<Rect> dungeonUIWidget_;
    bool maximized_ = true;
    TabMenuGroup tabs_;
};

} // namespace game
