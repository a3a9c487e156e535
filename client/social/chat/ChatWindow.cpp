/*
 * Runs a window of three categories: players, chat and the system log. The static calls load it,
 * set what shall be selected and end in open; buttons and listeners change the same state and call
 * Invalidate. DoInvalidate then builds the visible category from that state, after refreshTab has
 * brought the list of channels up to date. Folding only switches off full, so the object, its logs
 * and its selection remain for the next opening.
 */
#include "client/social/chat/ChatWindow.h"

#include "client/field/loading/SceneLoader.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/stores/DataStore.h"
#include "client/news/IngamePushManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/social/chat/ChatTab.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/GuildUnionFilterWidget.h"
#include "client/social/chat/LinesView.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/social/chat/WhisperMenu.h"
#include "client/social/chat/WorldChatWidget.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/systemlog/SystemLogItem.h"
#include "client/social/users/ChatFindUserWidget.h"
#include "client/social/users/ChatUserTab.h"
#include "client/social/users/InviteWindow.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/definitions/TextLength.h"
#include "core/text/NumberText.h"
#include "engine/objects/Scenes.h"

namespace game {

AUTHORED(ChatWindow, WidgetWindow, full, Btn_Hide, Btn_UserList, Btn_ChatList, Btn_SystemLog, Btn_FindUser,
         findUser, userListObj, updatingIcon, rows<ChatUserTab>(userTabGrid), userListWidget, Btn_Invite,
         chatObj, channelObj, rows<ChatTab>(chatTabGrid), rows<WhisperTab>(whisperTabGrid), chatLines,
         whisperMenu, moreDataLoadingIcon, guildChatNoticeObj, guildChatNotice, guildChatNoticeFull,
         guildChatNoticeMinimizedHeight, Btn_GuildUnionFilter, guildUnionFilter, InputChat, emotionWidget,
         objBtn_OpenMacro, macroWidget, Btn_GuildLink, guildMarkObj, guildMarkWidget, Tab_ChatWorld,
         Tab_ChatGlobal, worldChatWidget, systemLogObj, rows<ChatTab>(systemTabGrid), systemLines)

// --- From everywhere ---

ChatWindow* ChatWindow::load() {
    auto* const window = WindowManager::get<ChatWindow>(true);
    if (window) window->object()->setActive(true);
    return window;
}

// The window; null, and the player is told why, while the chat is closed.
static ChatWindow* allowed() {
    return ContentLocks::get().isLock(ContentLockType::Chat, true) ? nullptr : ChatWindow::load();
}

void ChatWindow::Show() {
    if (ChatWindow* const window = allowed()) window->open(MenuCategory::Chat);
}
void ChatWindow::Show(MenuCategory category, UserListTab tab) {
    ChatWindow* const window = allowed();
    if (!window) return;
    // Set before open, which draws the list at once. For other categories the tab is ignored and
    // the last list stays selected.
    if (category == MenuCategory::UserList) window->selectedUserTab_ = tab;
    window->open(category);
}
void ChatWindow::Show(uint64_t targetWhisper, const Text& targetWhisperName, MenuCategory category,
                      UserListTab tab) {
    ChatWindow* const window = allowed();
    if (!window) return;
    // A new partner is entered before he is selected, because leaveWhatIsGone asks ExistUser at
    // the next refresh and moves to World when he is unknown.
    if (!WhisperManager::instance().ExistUser(targetWhisper)) {
        WhisperManager::instance().AddChat(targetWhisper, targetWhisperName, "");
    }
    targetWhisper != 0 ? window->selectWhisperTab(targetWhisper) : window->selectChatTab(ChatType::World);
    Show(category, tab);
}
void ChatWindow::Hide() {
    if (auto* const window = WindowManager::get<ChatWindow>(false)) window->Close();
}
bool ChatWindow::isFullOpened() {
    return WindowManager::isOpened<ChatWindow>();
}
void ChatWindow::SendChat(const std::string& msg) {
    if (ChatWindow* const window = load()) window->say(msg);
}

// --- Open and folded ---

void ChatWindow::open(MenuCategory category) {
    TabMenu* const buttons[] = {Btn_UserList, Btn_ChatList, Btn_SystemLog};
    // The category is the index, so the array has to keep the order of MenuCategory: Chat is 1 and
    // picks Btn_ChatList. A new category needs its button at the same place.
    categories_.setSelected(buttons[static_cast<std::size_t>(category)]);
    // A speaker left selected from last time would otherwise be spent on the first line written
    // now.
    putSpeakersAway();
    if (auto* const box = Scenes::find<ChatWindowMini>()) box->macroWidget->Hide();
    macroWidget->Hide();
    object()->toLast(); // he may write to somebody whom he sees in another window
    // Has to come before DoInvalidate, which stops after refreshTab while full is inactive.
    full->setActive(true);
    CloseBtn::SetShouldShow(false); // that of the window behind would lie over the tabs
    moreDataLoadingIcon->setActive(false);
    historyRefused_ = false;
    if (!receivedGuildChatHistory_) askForHistory(0);
    guildUnionFilter->onOpened();
    userListWidget->loadGuild(updatingIcon);
    // Drawn at once, so that the visible list has its present lines before toNewest is called on
    // it.
    DoInvalidate();
    for (LinesView* const lines : {chatLines.get(), whisperMenu->lines.get(), systemLines.get()}) {
        lines->toNewest();
    }
    TutorialMgr::ShowTutorial(full, TutorialInfoType::Info_02);
}

// A way leads to a list by its name, and to somebody in it by his id.
void ChatWindow::Show(bool show) {
    if (!show) return void(Close());
    object()->setActive(true);
    const std::string page = getParam<std::string>();
    clearParam();
    if (page.empty()) return open(category());
    const UserListTab tab = EnumUtil<UserListTab>::Parse(page, false);
    uint64_t partner = 0;
    // If the second parameter is a number, that player also becomes the selected whisper, ready
    // behind the list; otherwise only the list is opened.
    const bool isKnown = tryParse(getParamEx<std::string>(), partner);
    isKnown ? Show(partner, {}, MenuCategory::UserList, tab) : Show(MenuCategory::UserList, tab);
}

bool ChatWindow::Close() {
    if (!full) return true;
    // Close is also called while the window is folded, for example on the way to the login scene.
    // Then the close button belongs to some other window and must stay as it is.
    if (isActive()) {
        const WidgetWindow* const behind = CloseBtn::getLastActive();
        CloseBtn::SetShouldShow(behind && behind->showCloseBtn);
    }
    full->setActive(false);
    Btn_FindUser->setSelected(false);
    InputChat->setQuietly("");
    // The text that was meant for others has just been emptied, so the next one starts without the
    // warning.
    wasMoved_ = false;
    return true;
}

void ChatWindow::AddMsg(ChatType chatType, const std::shared_ptr<ChatLog>& log) {
    tabLogs_.add(chatType, log);
    Invalidate();
}

// The buttons themselves hold the category; there is no second field to keep in step. Chat is the
// answer when neither of the others is selected.
ChatWindow::MenuCategory ChatWindow::category() const {
    if (Btn_UserList->selected()) return MenuCategory::UserList;
    return Btn_SystemLog->selected() ? MenuCategory::SystemLog : MenuCategory::Chat;
}

// --- Its life ---

void ChatWindow::onCreate() {
    bindButtons();
    listenForGood();
    guildMarkObj->setActive(false);
    full->setActive(false);
    refreshTab();
}

void ChatWindow::bindButtons() {
    categories_.init({Btn_UserList, Btn_ChatList, Btn_SystemLog});
    categories_.setSelected(Btn_ChatList);
    // False for the category that is already selected, so pressing it again is no change.
    categories_.OnTabCheck = [](TabMenu& tab) { return !tab.selected(); };
    categories_.OnTabChanged = [this](TabMenu& tab) {
        // Whoever comes back to the chat from another category has to choose a speaker again
        // before a line costs one.
        putSpeakersAway();
        Invalidate();
        if (&tab == Btn_UserList) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_03);
    };
    // These three are switches, not a group: each turns only itself over, and the next drawing
    // reads their state.
    for (TabMenu* const each : {Btn_FindUser.get(), Btn_GuildUnionFilter.get(), guildChatNoticeFull.get()}) {
        each->callback = [this](TabMenu& tab) {
            // While the search is open the button may serve to start it. Such a press must not
            // also close the search.
            if (&tab == Btn_FindUser && findUser->pressHasSearched()) return;
            tab.setSelected(!tab.selected());
            if (&tab == Btn_FindUser && tab.selected()) findUser->write();
            if (&tab == Btn_GuildUnionFilter) guildUnionFilter->onOpened();
            Invalidate();
        };
    }
    // Deselecting the button is enough to end the search: DoInvalidate hides findUser by it and
    // brings the categories back.
    findUser->SetCallback([this] {
        Btn_FindUser->setSelected(false);
        Invalidate();
    });
    onClick(Btn_Hide, [this] { Close(); });
    onClick(Btn_Invite, [] {
        const MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
        // Neither the menu nor its party widget is created for this; if one is missing, the click
        // does nothing.
        if (PartyWidget* const party = menu ? menu->party.made() : nullptr) InviteWindow::Show(*party);
    });
    onClick(Btn_GuildLink, [this] { OnGuildLink(); });
    onClick(objBtn_OpenMacro, [this] { macroWidget->isOpen() ? macroWidget->Hide() : macroWidget->Show(); });
    Tab_ChatWorld->callback = [this](TabMenu& tab) { onSpeaker(tab, ChatType::World); };
    Tab_ChatGlobal->callback = [this](TabMenu& tab) { onSpeaker(tab, ChatType::Global); };
    emotionWidget->init([this](const EmotionData& emotion) { onEmotion(emotion); });
    InputChat->limit = TextLength::Chat;
    listen(InputChat->changed, [this](const std::string& text) {
        GUIHelper::RemoveTagOfInput(InputChat);
        // Typing on keeps the mark, emptying the input removes it. If it is true, "ab" leaves it
        // true and "" makes it false, and what is typed after that counts as written for the
        // present channel.
        wasMoved_ &= !text.empty();
    });
    listen(InputChat->editEnded, [this](const std::string& text, TextInput::End how) {
        if (how != TextInput::End::Enter) return;
        // Looks for a lost channel before anything is sent, as this may set wasMoved_ for the
        // check that follows.
        refreshTab();
        // The first Enter after a move only warns and takes the mark away; the text stays. If the
        // party is gone while "hi" is being written, the first Enter shows the hint and the second
        // hands "hi" to say for the channel that is selected now.
        if (std::exchange(wasMoved_, false)) {
            Toast::ShowMsg(hint("chatting.listenersgone"));
        } else if (say(text)) {
            // When say returns false the text is left for another try.
            InputChat->setQuietly("");
        }
        if (!text.empty()) InputChat->edit(); // for the next line
    });
}

// Listens from the beginning to the end, even while the window is folded or hidden with the main menu.
void ChatWindow::listenForGood() {
    const auto tabsChanged = [this] {
        refreshTab();
        Invalidate();
    };
    // Opens the logs of the present channels before subscribe below, so that there is a place for
    // the first lines.
    tabsChanged();
    listen(SceneLoader::asked, [this](SceneType scene) {
        if (scene == SceneType::LoginScene || scene == SceneType::SelectScene) Close();
    });
    listen(PartyManager::onPartyStateChanged, tabsChanged);
    listen(Session::onDungeonWaitingRoomChanged, tabsChanged);
    listen(WhisperManager::instance().onUpdateChanged, [=](uint64_t) { tabsChanged(); });
    listen(DataStore::GuildInfoChanged, [this](bool banned) { ChangedGuildInfo(banned); });
    // What the guild says meanwhile is in its history.
    listen(GameClient::connectionLost, [this] { receivedGuildChatHistory_ = false; });
    if (SystemMsgStore::Instance) {
        listen(SystemMsgStore::Instance->onLogAdded, [this](const SystemMsgContainer& entry) {
            // The other entries give null here and stay in the system log alone.
            if (dynamic_cast<const LocalEnterBattleStateLog*>(entry.msg.get()))
                tellField(entry.BuildString());
        });
    }
    ChatClient* const chat = ChatClient::Instance;
    // What follows needs the chat client, what stands above does not. A listener that works
    // without it belongs above this return, or it would be missing too.
    if (!chat) return;
    chat->subscribe(this);
    listen(chat->logsRemoved, [this](ChatType type) {
        // The lines go first; refreshTab then decides whether the channel itself is still there.
        tabLogs_.clear(type);
        refreshTab();
        Invalidate();
    });
    listen(chat->guildHistory, [this](const NetMsgResult& history) {
        // The cast is not checked at run time, so this signal may carry no other kind of result.
        doUpdateGuildChatHistory(static_cast<const NetMsg::GuildChatHistory::Result&>(history));
    });
}

// Adds a line with the name of the new field, where other players hear the chat.
void ChatWindow::tellField(const std::string& text) {
    ChatLog line;
    line.type = ChatType::System;
    line.msg = text;
    line.isSystemMsg = true;
    // The line keeps the type System but is filed under Public, which is why the channel is given
    // apart from the log.
    AddMsg(ChatType::Public, ChatLog::Create(std::move(line)));
}

void ChatWindow::onEnable() {
    const auto log = [this](const SystemMsgContainer&) {
        // Drawing the log fills the store of fights, and each entry added there arrives here.
        // Without fillsPvpLog_ every drawing would ask for the next one.
        if (systemLogObj->active() && !fillsPvpLog_) Invalidate();
    };
    if (SystemMsgStore::Instance) listen(SystemMsgStore::Instance->onLogAdded, log);
    if (PvpSystemMsgStore::Instance) listen(PvpSystemMsgStore::Instance->onLogAdded, log);
}

void ChatWindow::DoInvalidate() {
    // Done even while folded, because SendChat and arriving lines use the channels without the
    // window being open.
    refreshTab();
    if (!isActive()) return;
    const MenuCategory shown = category();
    userListObj->setActive(shown == MenuCategory::UserList);
    chatObj->setActive(shown == MenuCategory::Chat);
    systemLogObj->setActive(shown == MenuCategory::SystemLog);
    findUser->object()->setActive(Btn_FindUser->selected());
    categories_.setActive(!Btn_FindUser->selected()); // it takes their place
    // Otherwise the filter would be open again on the return to the chat.
    if (shown != MenuCategory::Chat) Btn_GuildUnionFilter->setSelected(false);
    if (shown == MenuCategory::UserList) return showUsers();
    if (shown == MenuCategory::SystemLog) return refreshSystemLog();
    showChat();
}

// --- Other players ---

static std::vector<UserListTab> userTabs() {
    using enum UserListTab;
    // Without the family content the first three tabs fall away and the other five keep their
    // order. The false asks quietly, where allowed passes true to have the player told.
    if (ContentLocks::get().isLock(ContentLockType::Family, false))
        return {Guild, Friend, Request, Recents, NearBy};
    return {Family, Propose, Child, Guild, Friend, Request, Recents, NearBy};
}

void ChatWindow::showUsers() {
    userListWidget->Show(selectedUserTab_);
    userTabGrid->SetData<ChatUserTab>(userTabs(), [this](UserListTab each, ChatUserTab& tab) {
        tab.Set(each, each == selectedUserTab_, [this](UserListTab picked) {
            selectedUserTab_ = picked;
            Invalidate();
        });
    });
    // Opening the lists counts as having read this news, whichever of the tabs is selected.
    for (const PushType seen : {PushType::Friend_Accepted, PushType::Friend_Broken}) {
        IngamePushManager::Remove(seen);
    }
}

// --- What has happened ---

// Fills the log of fights anew, with those that the character remembers.
void ChatWindow::refillPvpLog() {
    fillsPvpLog_ = true;
    // Each drawing of the system log comes through here. Without emptying the store, three fights
    // would be six entries after the second drawing.
    PvpSystemMsgStore::OnClear();
    for (int32_t i = 0; i < mine().getPvpInfoCount(); ++i) {
        const auto fight = mine().getPvpInfo(i);
        PvpSystemMsgStore::Add(std::make_shared<LocalPvpLog>(fight->killer, fight->victim), fight->time);
    }
    fillsPvpLog_ = false;
}
void ChatWindow::refreshSystemLog() {
    refillPvpLog();
    static const std::vector<ChatType> parts{ChatType::System, ChatType::Pvp};
    systemTabGrid->SetData<ChatTab>(parts, [this](ChatType each, ChatTab& tab) {
        tab.Set(each, each == selectedSystemTab_, [this](ChatType picked) { selectSystemLogTab(picked); });
    });
    // The cast gives both arms of the choice one type, the base that the two stores share.
    SystemMsgLog* const log = selectedSystemTab_ == ChatType::Pvp
                                  ? static_cast<SystemMsgLog*>(PvpSystemMsgStore::Instance)
                                  : SystemMsgStore::Instance;
    if (!log) return;
    systemLines->fill(
        [log](SmartGridEx& grid) { grid.SetData(std::make_shared<SystemLogDataProvider>(*log), true); });
}
void ChatWindow::selectSystemLogTab(ChatType type) {
    selectedSystemTab_ = type;
    // The two parts share one list, so the place scrolled to in one would mean nothing in the
    // other.
    systemLines->toNewest();
    Invalidate();
}

} // namespace game
