#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/net/stores/PartyManager.h"
#include "client/social/UserListTab.h"
#include "client/social/chat/ChannelLogs.h"
#include "client/ui/windows/Parts.h"
#include "messages/guildlife/GuildChat.h"

namespace game {

class ChatFindUserWidget;
class EmotionData;
class EmotionWidget;
class GuildMarkWidget;
class GuildUnionFilterWidget;
class LinesView;
class MacroChatWidget;
class UserListWidget;
class WhisperMenu;
class WorldChatWidget;

// Other players, what they say on all channels, and what the game tells. It stands beside the battle, which
// goes on:
//
//     ChatWindow::Show(teamId, name); // to whisper with him
//     ChatWindow::Show(ChatWindow::MenuCategory::UserList, UserListTab::Request);
//
// As a way its parameter is the name of a UserListTab, or none. Folded it goes on hearing what is said.
class ChatWindow : public WidgetWindow, public IChatHandler {
public:
    GAME_NESTED_ENUM(MenuCategory, UserList, Chat, SystemLog)

    Ref<SceneObject> full; // what is hidden while it is folded
    Ref<Button> Btn_Hide;
    Ref<TabMenu> Btn_UserList, Btn_ChatList, Btn_SystemLog; // one for each category
    Ref<TabMenu> Btn_FindUser;                              // shows the next
    Ref<ChatFindUserWidget> findUser;

    // --- Players ---
    Ref<SceneObject> userListObj, updatingIcon;
    Ref<SmartGrid> userTabGrid; // of ChatUserTab
    Ref<UserListWidget> userListWidget;
    Ref<Button> Btn_Invite; // to the player's party

    // --- Chat ---
    Ref<SceneObject> chatObj, channelObj; // the second has what is not about whispers
    Ref<SmartGrid> chatTabGrid, whisperTabGrid;
    Ref<LinesView> chatLines;
    Ref<WhisperMenu> whisperMenu;
    Ref<SceneObject> moreDataLoadingIcon; // older lines of the guild are on their way
    Ref<SceneObject> guildChatNoticeObj;
    Ref<Label> guildChatNotice;
    Ref<TabMenu> guildChatNoticeFull; // shows all of it
    float guildChatNoticeMinimizedHeight = 45;
    Ref<TabMenu> Btn_GuildUnionFilter;
    Ref<GuildUnionFilterWidget> guildUnionFilter;
    Ref<TextInput> InputChat;
    Ref<EmotionWidget> emotionWidget;
    Ref<Button> objBtn_OpenMacro;
    Ref<MacroChatWidget> macroWidget;
    Ref<Button> Btn_GuildLink; // the player's lines begin with his guild
    Ref<SceneObject> guildMarkObj;
    Ref<GuildMarkWidget> guildMarkWidget;
    Ref<TabMenu> Tab_ChatWorld, Tab_ChatGlobal; // each line costs a speaker, a thing in the bag
    Ref<WorldChatWidget> worldChatWidget;

    // --- What has happened ---
    Ref<SceneObject> systemLogObj;
    Ref<SmartGrid> systemTabGrid; // of ChatTab
    Ref<LinesView> systemLines;

    static ChatWindow* load(); // folded as long as nobody has opened it. None in scenes without windows
    static void Show();        // the channel or whisper that the player has left
    static void Show(uint64_t targetWhisper, const Text& targetWhisperName = {}, // 0: back to the channels
                     MenuCategory category = MenuCategory::Chat, UserListTab tab = UserListTab::Friend);
    static void Show(MenuCategory category, UserListTab tab = UserListTab::Friend);
    static void Hide();
    static bool isFullOpened(); // or it is folded, or not there yet
    // On the channel that is open there.
    static void SendChat(const std::string& msg);
    // Shows a line on one channel that nobody has said there.
    void AddMsg(ChatType chatType, const std::shared_ptr<ChatLog>& log);

    bool isActive() const override { return full && full->active(); }
    bool closeOthers() const override { return false; }
    bool shouldBeClosedByOthers() const override { return false; }
    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void OnChannelChanged(uint64_t, const Text&) override { Invalidate(); }
    void OnChat(const std::shared_ptr<ChatLog>& log) override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void bindButtons();
    void listenForGood();
    void tellField(const std::string& text);
    void open(MenuCategory category);
    MenuCategory category() const;
    void showUsers();
    void refillPvpLog();
    void refreshSystemLog();
    void selectSystemLogTab(ChatType type);

    // --- Channels ---
    void refreshTab();
    void leaveWhatIsGone();
    void comeBackToParty();
    void selectChatTab(ChatType type);
    void selectWhisperTab(uint64_t teamId);
    void moveTo(ChatType type);
    void showChat();
    void refreshChatList();
    void showTabs();
    void showWhispers();
    void showLines();

    // --- Speaking ---
    bool speaksToWorld() const;
    bool say(const std::string& written); // true: the input has done its work
    bool mayReachWorld() const;
    void onEmotion(const EmotionData& emotion);
    void onSpeaker(TabMenu& tab, ChatType type);
    void putSpeakersAway();
    void showSpeakers();

    // --- The guild ---
    bool isInGuild() const; // not as long as he only applies
    void ChangedGuildInfo(bool banned);
    void askForHistory(int32_t index);
    void onGuildChatLoadMore(int32_t count);
    void doUpdateGuildChatHistory(const NetMsg::GuildChatHistory::Result& result);
    void onHistoryOver();
    void showNotice();
    void OnGuildLink();
    std::string GetChatFormatText(const std::string& msg) const;

    TabMenuGroup categories_;
    UserListTab selectedUserTab_ = UserListTab::Friend;
    ChatType selectedSystemTab_ = ChatType::System;
    bool fillsPvpLog_ = false;

    std::vector<ChatType> chatTabs_; // those that he has now
    ChannelLogs tabLogs_;
    ChatType sendTab_ = ChatType::Public, showTab_ = ChatType::Public;
    uint64_t selectedWhisper_ = 0; // 0 for none
    bool wasMoved_ = false;        // what he is writing was meant for others
    uint64_t party_ = 0;           // the last one
    uint64_t leftParty_ = 0;       // to which he spoke until it was gone; 0 once he speaks to others

    int32_t guildChatHistoryRemainCount_ = -1;
    bool receivedGuildChatHistory_ = false;
    bool historyRefused_ = false;   // until the window is opened again
    double historyAskedUntil_ = -1; // by FrameLoop::realTime; an answer may be lost with the connection
};

} // namespace game
