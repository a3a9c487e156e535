#include "client/social/chat/ChatWindow.h"

#include "client/hud/MainUI.h"
#include "client/net/stores/AvatarManager.h"
#include "client/news/IngamePushManager.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/lines/ChatLogWidget.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/systemlog/SystemLogItem.h"
#include "client/social/users/ChatFindUserWidget.h"
#include "client/social/users/ChatUserTab.h"
#include "client/social/users/InviteWindow.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"

namespace game {

AUTHORED(ChatWindow, WidgetWindow, Btn_UserList, Btn_ChatList, Btn_SystemLog,
         within(userListObj, userTabGrid, userListWidget, findUser, Btn_Invite),
         within(chatObj, chatGrid, InputChat, tmp_target),
         within(systemLogObj, Tab_System, Tab_Pvp, systemLogGrid))

// --- From everywhere ---

void ChatWindow::Show(uint64_t targetWhisper, const Text& targetWhisperName, MenuCategory category,
                      UserListTab tab) {
    if (ContentLocks::get().isLock(ContentLockType::Chat, true)) return;
    auto* const window = WindowManager::open<ChatWindow>();
    if (!window) return;
    TabMenu* const buttons[] = {window->Btn_UserList, window->Btn_ChatList, window->Btn_SystemLog};
    window->categories_.setSelected(buttons[static_cast<std::size_t>(category)]);
    window->selectedUserTab_ = tab;
    window->setTarget(targetWhisper, targetWhisperName);
    window->Invalidate();
}
void ChatWindow::Hide() {
    if (auto* const window = WindowManager::get<ChatWindow>(false)) window->Close();
}
bool ChatWindow::isFullOpened() {
    return WindowManager::isOpened<ChatWindow>();
}
void ChatWindow::SendChat(const std::string& msg) {
    if (auto* const window = WindowManager::get<ChatWindow>(false)) window->say(msg);
}

// --- The window ---

void ChatWindow::onCreate() {
    const auto redraw = [this](TabMenu&) { Invalidate(); };
    categories_.init({Btn_UserList, Btn_ChatList, Btn_SystemLog});
    categories_.setSelected(Btn_UserList);
    categories_.OnTabChanged = redraw;
    logs_.init({Tab_System, Tab_Pvp});
    logs_.setSelected(Tab_System);
    logs_.OnTabChanged = redraw;
    onClick(Btn_Invite, [] {
        const MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
        if (PartyWidget* const party = menu ? menu->party.made() : nullptr) InviteWindow::Show(*party);
    });
    findUser->SetCallback([this] {
        selectedUserTab_ = UserListTab::Recents;
        Invalidate();
    });
    InputChat->limit = TextLength::Chat;
    listen(InputChat->editEnded, [this](const std::string& text, TextInput::End how) {
        if (how != TextInput::End::Enter || text.empty()) return;
        say(text);
        InputChat->setQuietly("");
    });
    if (ChatClient::Instance) ChatClient::Instance->subscribe(this);
}

void ChatWindow::onEnable() {
    const auto log = [this](const SystemMsgContainer&) {
        if (systemLogObj->activeSelf()) Invalidate();
    };
    if (SystemMsgStore::Instance) listen(SystemMsgStore::Instance->onLogAdded, log);
    if (PvpSystemMsgStore::Instance) listen(PvpSystemMsgStore::Instance->onLogAdded, log);
}

// A way leads to a list by its name.
void ChatWindow::OnPostShow() {
    const std::string page = getParam<std::string>();
    if (page.empty()) return;
    selectedUserTab_ = EnumUtil<UserListTab>::Parse(page, false);
    categories_.setSelected(Btn_UserList);
    Invalidate();
}

void ChatWindow::DoInvalidate() {
    userListObj->setActive(Btn_UserList->selected());
    chatObj->setActive(Btn_ChatList->selected());
    systemLogObj->setActive(Btn_SystemLog->selected());
    if (Btn_UserList->selected()) showUsers();
    if (Btn_ChatList->selected()) showChat();
    if (Btn_SystemLog->selected()) showSystemLog();
}

// --- Other players ---

void ChatWindow::showUsers() {
    std::vector<UserListTab> lists{UserListTab::Friend, UserListTab::Request, UserListTab::Guild,
                                   UserListTab::Recents, UserListTab::NearBy};
    if (!ContentLocks::get().isLock(ContentLockType::Family, false)) {
        lists.insert(lists.end(), {UserListTab::Family, UserListTab::Propose, UserListTab::Child});
    }
    userListWidget->Show(selectedUserTab_);
    userTabGrid->SetData<ChatUserTab>(lists, [this](UserListTab each, ChatUserTab& tab) {
        tab.Set(each, each == selectedUserTab_, [this](UserListTab picked) {
            selectedUserTab_ = picked;
            Invalidate();
        });
    });
    for (const PushType seen : {PushType::Friend_Accepted, PushType::Friend_Broken}) {
        IngamePushManager::Remove(seen);
    }
}

// --- What they say ---

void ChatWindow::showChat() {
    const ChatClient* const chat = ChatClient::Instance;
    if (!chat) return;
    chatGrid->SetData<ChatLogWidget>(chat->ChatLogs(),
                                     [](const ChatLogWidget::Line& line, ChatLogWidget& row) {
                                         row.Set(line, [](uint64_t teamId, bool isSameServer) {
                                             if (!isSameServer)
                                                 return Toast::ShowMsg(Toast::Key("userinfo.notsameserver"));
                                             TextLinks::get().showOtherChrInfo(teamId);
                                         });
                                     });
    chatGrid->setPos(0);
}
void ChatWindow::OnChat(const std::shared_ptr<ChatLog>&) {
    if (isActive() && chatObj->activeSelf()) Invalidate();
}

void ChatWindow::setTarget(uint64_t teamId, const Text& name) {
    targetWhisper_ = teamId;
    targetName_ = name;
    tmp_target->setText(textOf("chat", teamId ? "whisper" : "around", {name}));
    if (teamId == 0 || !name.empty()) return;
    AvatarManager::withName(teamId, this, [this, teamId](const Text& known) {
        if (targetWhisper_ == teamId && !known.empty()) setTarget(teamId, known);
    });
}

void ChatWindow::say(const std::string& msg) {
    if (!ChatClient::Instance) return;
    const ChatType type = targetWhisper_ ? ChatType::Whisper : ChatType::Public;
    ChatClient::Instance->sendChat(type, msg, targetWhisper_, targetName_);
}

// --- What has happened ---

void ChatWindow::showSystemLog() {
    SystemMsgLog* const log = Tab_Pvp->selected() ? static_cast<SystemMsgLog*>(PvpSystemMsgStore::Instance)
                                                  : SystemMsgStore::Instance;
    if (log) systemLogGrid->SetData(std::make_shared<SystemLogDataProvider>(*log), true);
    systemLogGrid->setPos(0);
}

} // namespace game
