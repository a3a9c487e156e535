#pragma once

#include <cstdint>
#include <string>

#include "client/social/UserListTab.h"
#include "client/social/chat/IChatHandler.h"
#include "client/ui/lists/SmartGridEx.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ChatFindUserWidget;
class UserListWidget;

// Other players, what they say, and what the game tells:
//
//     ChatWindow::Show(teamId, name); // to whisper with him
//     ChatWindow::Show(0, {}, ChatWindow::MenuCategory::UserList, UserListTab::Request);
//
// As a way its parameter is the name of a UserListTab, or none.
class ChatWindow : public WidgetWindow, public IChatHandler {
public:
    GAME_NESTED_ENUM(MenuCategory, UserList, Chat, SystemLog)

    Ref<TabMenu> Btn_UserList, Btn_ChatList, Btn_SystemLog; // one for each of them

    Ref<SceneObject> userListObj, chatObj, systemLogObj; // and what belongs to it, as it stands below
    Ref<SmartGrid> userTabGrid;                          // of ChatUserTab
    Ref<UserListWidget> userListWidget;
    Ref<ChatFindUserWidget> findUser;
    Ref<Button> Btn_Invite; // into the player's party

    Ref<SmartGridEx> chatGrid; // of ChatLogWidget
    Ref<TextInput> InputChat;
    Ref<Label> tmp_target; // who reads it

    Ref<TabMenu> Tab_System, Tab_Pvp;
    Ref<SmartGridEx> systemLogGrid; // of SystemLogItem

    static void Show(uint64_t targetWhisper = 0, const Text& targetWhisperName = {},
                     MenuCategory category = MenuCategory::Chat, UserListTab tab = UserListTab::Friend);
    static void Hide();
    static bool isFullOpened(); // or it is folded, or not there yet
    // On the channel that is open there.
    static void SendChat(const std::string& msg);

    void Show(bool show) override { WidgetWindow::Show(show); }
    void DoInvalidate() override;
    void OnChat(const std::shared_ptr<ChatLog>& log) override;
    void onCreate() override;
    void onEnable() override;
    void OnPostShow() override;
    COMPONENT

private:
    void showUsers();
    void showChat();
    void showSystemLog();
    void setTarget(uint64_t teamId, const Text& name);
    void say(const std::string& msg);

    TabMenuGroup categories_, logs_;
    UserListTab selectedUserTab_ = UserListTab::Friend;
    uint64_t targetWhisper_ = 0; // 0: all around the player read it
    Text targetName_;
};

} // namespace game
