// What players say on each channel, and what this one says there.
#include <algorithm>

#include "client/assets/text/BadWordChecker.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/modes/rooms/DungeonWaitingRoom.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/IStore.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/social/chat/ChatTab.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/GuildUnionFilterWidget.h"
#include "client/social/chat/LinesView.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/social/chat/WhisperMenu.h"
#include "client/social/chat/WorldChatWidget.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Window.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/store/StoreTable.h"

namespace game {

// --- Which there are ---

void ChatWindow::refreshTab() {
    const Session* const session = Session::instance();
    // World and Public are there for everybody; the others follow in the order of the offers,
    // which is also that of the tabs. A player in a guild and a field party gets World, Public,
    // Guild, Party.
    chatTabs_ = {ChatType::World, ChatType::Public};
    const auto offer = [this](ChatType type, bool isThere) {
        if (isThere) chatTabs_.push_back(type);
    };
    offer(ChatType::Family, session && session->familyList->IsFamily(Session::teamId()));
    offer(ChatType::Guild, isInGuild());
    offer(ChatType::GuildUnion,
          !DataStore::instance().GetUnionGuildUnionIdList(DataStore::myGuildId()).empty());
    offer(ChatType::Party, PartyManager::instance().IsInFieldParty());
    offer(ChatType::WaitingRoom, DungeonWaitingRoom::Active);
    for (const ChatType each : chatTabs_) tabLogs_.open(each);
    tabLogs_.open(ChatType::Family); // it may speak before the server has told who it is
    // Needs the finished chatTabs_, and has to run before comeBackToParty, which reads the
    // leftParty_ noted here.
    leaveWhatIsGone();
    comeBackToParty();
}

// Leaves a channel that is gone, for example the whispers with somebody who was blocked. Otherwise the next
// line would still go there.
void ChatWindow::leaveWhatIsGone() {
    // With a whisper selected only the partner counts. Global has no tab of its own, so it is
    // there just as long as its speaker is selected.
    const bool isThere = selectedWhisper_ != 0 ? WhisperManager::instance().ExistUser(selectedWhisper_)
                                               : std::ranges::count(chatTabs_, sendTab_) > 0 ||
                                                     (sendTab_ == ChatType::Global && speaksToWorld());
    if (isThere) return;
    // Taken before moveTo, which changes sendTab_ and sets leftParty_ to 0; for the same reason
    // leftParty_ is written only after it.
    const uint64_t left = sendTab_ == ChatType::Party ? party_ : 0;
    putSpeakersAway(); // nor shall it go to all
    moveTo(ChatType::World);
    leftParty_ = left;
}
// Selects the party's channel again when only the connection was lost, and the party is still the same.
void ChatWindow::comeBackToParty() {
    const PartyManager& party = PartyManager::instance();
    if (!party.IsInFieldParty() || party.fieldPartyId() == 0) return;
    party_ = party.fieldPartyId();
    // Text begun since the move is for the present channel and keeps the player there; text that
    // was carried over is not. If party 7 was lost and 7 is back, Party is selected again and the
    // text has its old readers; if it is now party 8, nothing changes.
    const bool writesToOthers = !InputChat->text().empty() && !wasMoved_;
    if (leftParty_ == party_ && !writesToOthers) selectChatTab(ChatType::Party);
}
void ChatWindow::moveTo(ChatType type) {
    selectChatTab(type);
    // Comes after selectChatTab, which clears the mark. An empty input has nothing to warn about.
    wasMoved_ = !InputChat->text().empty();
}

void ChatWindow::selectChatTab(ChatType type) {
    // Any choice of a channel ends the whisper and forgets the lost party, so that comeBackToParty
    // does not pull the player away from it later.
    selectedWhisper_ = leftParty_ = 0;
    wasMoved_ = false;
    sendTab_ = type;
    // Global lines are read under World: sendTab_ is then Global and showTab_ World. For the other
    // channels both are the same.
    showTab_ = type == ChatType::Global ? ChatType::World : type;
    chatLines->toNewest();
    Invalidate();
}

void ChatWindow::selectWhisperTab(uint64_t teamId) {
    selectedWhisper_ = teamId;
    leftParty_ = 0;
    wasMoved_ = false;
    // Whisper is not among chatTabs_, so the channel is judged by selectedWhisper_ from now on.
    sendTab_ = showTab_ = ChatType::Whisper;
    whisperMenu->lines->toNewest();
    Invalidate();
}

// --- What is read there ---

void ChatWindow::OnChat(const std::shared_ptr<ChatLog>& log) {
    // Whispers are kept by partner, the rest by channel. A line that tabLogs_ does not take ends
    // here and causes no drawing.
    if (log->type == ChatType::Whisper) {
        WhisperManager::instance().AddChat(log);
    } else if (!tabLogs_.file(log)) {
        return;
    }
    if (log->type == ChatType::World || log->type == ChatType::Global) { // the bag has one speaker less
        auto* const bag = WindowManager::get<CharacterWindow>(true);
        if (bag && bag->isOpened()) bag->Invalidate();
    }
    // A hidden chat needs no drawing now: the line is stored, and DoInvalidate reads the logs when
    // the chat is shown.
    if (isActive() && chatObj->active()) Invalidate();
}

void ChatWindow::showChat() {
    const bool isUnion = sendTab_ == ChatType::GuildUnion;
    EngineHelper::setActive(Btn_GuildUnionFilter, isUnion);
    if (!isUnion) Btn_GuildUnionFilter->setSelected(false);
    if (EngineHelper::setActive(guildUnionFilter, Btn_GuildUnionFilter->selected())) {
        guildUnionFilter->DoInvalidate();
    }
    showSpeakers();
    EngineHelper::setActive(Btn_GuildLink, isInGuild());
    if (!isInGuild()) guildMarkObj->setActive(false);
    // Each drawing of the chat comes by here until the history is received; a refusal stops that.
    if (!receivedGuildChatHistory_ && !historyRefused_) askForHistory(0);
    showNotice();
    refreshChatList();
}

void ChatWindow::refreshChatList() {
    channelObj->setActive(selectedWhisper_ == 0);
    // The lines come before the tabs because showing them marks them as seen. The other way round,
    // the open channel would still carry its mark for news.
    selectedWhisper_ != 0 ? showWhispers() : showLines();
    showTabs();
}

static void onPickUser(uint64_t teamId, bool isSameServer) {
    if (!isSameServer) return Toast::ShowMsg(Toast::Key("userinfo.notsameserver"));
    TextLinks::get().showOtherChrInfo(teamId);
}

void ChatWindow::showLines() {
    whisperMenu->Hide();
    tabLogs_.see(showTab_);
    // Only the guild has older lines to load; the other channels report 0 of them.
    const bool isGuild = sendTab_ == ChatType::Guild;
    chatLines->fill([&](SmartGridEx& grid) {
        grid.SetData<ChatLogWidget>(
            tabLogs_.of(showTab_),
            [](const ChatLogWidget::Line& line, ChatLogWidget& row) { row.Set(line, onPickUser); },
            [this](int32_t count) { onGuildChatLoadMore(count); },
            isGuild ? guildChatHistoryRemainCount_ : 0);
    });
}

void ChatWindow::showWhispers() {
    const auto whispers = WhisperManager::instance().Get(selectedWhisper_);
    whisperMenu->Show(*whispers, onPickUser);
    whispers->see();
    // Comes after see, so that whoever is notified finds these whispers read.
    NotifierManager::Notify(NotifyType::Whisper);
    AvatarManager::withName(selectedWhisper_, this, [this, id = selectedWhisper_](const Text& name) {
        // The name may arrive when another whisper is already selected; then this news has not
        // been seen and stays.
        if (id != selectedWhisper_) return;
        for (const PushType about : {PushType::Friend_RequestSent, PushType::Friend_Requested}) {
            IngamePushManager::RemoveByData(about, name.get());
        }
    });
}

void ChatWindow::showTabs() {
    const Text field = ChatClient::Instance ? ChatClient::Instance->fieldId() : Text();
    chatTabGrid->SetData<ChatTab>(chatTabs_, [this, field](ChatType each, ChatTab& tab) {
        tab.Set(
            each, selectedWhisper_ == 0 && each == showTab_,
            [this](ChatType picked) {
                // A tab is for reading: World picked here has no speaker selected, and say refuses
                // a line until one is.
                putSpeakersAway();
                selectChatTab(picked);
            },
            field);
        tab.mark->setActive(tabLogs_.hasNews(each));
    });
    whisperTabGrid->SetData<WhisperTab>(WhisperManager::instance().Whispers(),
                                        [this](const auto& each, WhisperTab& tab) {
                                            tab.Set(each->teamId, each->teamId == selectedWhisper_,
                                                    [this](uint64_t picked) { selectWhisperTab(picked); });
                                            tab.mark->setActive(each->hasNews());
                                        });
}

// --- What the player says ---

bool ChatWindow::speaksToWorld() const {
    // The speaker must fit the channel; one left selected while sendTab_ is another channel does
    // not count.
    return (sendTab_ == ChatType::World && Tab_ChatWorld->selected()) ||
           (sendTab_ == ChatType::Global && Tab_ChatGlobal->selected());
}

bool ChatWindow::mayReachWorld() const {
    const int32_t limit = worldChatWidget->levelLimit;
    // The limit itself is enough: with a limit of 10, level 10 may speak and level 9 gets the
    // message.
    if (mine().level() >= limit) return true;
    Toast::ShowMsg(Toast::KeyWithParam("chatting.levellimit", {limit}));
    return false;
}

// True also covers lines that are dropped, such as one without a speaker, where the player has
// been told why. False keeps the text in the input.
bool ChatWindow::say(const std::string& written) {
    ChatClient* const chat = ChatClient::Instance;
    if (!chat || written.empty()) return false;
    // Lines with a slash never reach other players, yet the input is emptied.
    if (written.starts_with('/')) return true;
    const ChatType before = sendTab_;
    refreshTab();
    // If refreshTab had to change the channel, the line would reach people it was not written for,
    // so it is kept back.
    if (sendTab_ != before || !BadWordChecker::checkSupportLanguage(written)) return false;
    const auto* const words = BadWordChecker::Instance.get();
    const std::string msg = GetChatFormatText(words ? words->checkAndConverter(written) : written);
    if (sendTab_ == ChatType::World || sendTab_ == ChatType::Global) {
        if (!speaksToWorld()) {
            Toast::ShowMsg(Toast::Key("chatting.usespeakitem"));
            return true;
        }
        if (!mayReachWorld()) return true;
    }
    return chat->sendChat(sendTab_, msg, selectedWhisper_);
}

void ChatWindow::onEmotion(const EmotionData& emotion) {
    ChatClient* const chat = ChatClient::Instance;
    const bool isHeard = sendTab_ != ChatType::World || mayReachWorld();
    // The choice of emotions closes after sending, and also when the level is too low, as the
    // message has then been shown. If sending fails it stays open.
    if (!isHeard || (chat && chat->sendChat(sendTab_, "", selectedWhisper_, {}, emotion.id))) {
        emotionWidget->Hide();
    }
}

// --- Speakers: a line to all costs one ---

static ItemType speakerFor(ChatType type) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    return type == ChatType::Global ? parameters.ChatGlobalWorldItem : parameters.ChatWorldItem;
}
static bool isOpen(ContentType content) {
    UnlockParamType reason{};
    const auto* const unlocks = ContentsUnlockStore::Instance.get();
    // Without the store nothing is held back; only the state Lock stops the player, and reason
    // then explains it to him.
    if (!unlocks || unlocks->getState(content, false, reason) != ContentLockState::Lock) return true;
    ContentLocks::ShowLockedMsg(content, reason);
    return false;
}
static void offerSpeakers(ItemType speaker) {
    const auto menu = IStore::get().FindMenuCategory(speaker, StoreMenuCategory::None);
    MessageWindow::ShowYesNo("insufficient_chatworlditem", [menu](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        // The same message answers all three failures: no menu sells it, the menu is not
        // available, or it would not open.
        const bool isSold = menu != StoreMenuCategory::None && StoreData::IsAbleMenu(menu);
        if (!isSold || !IStore::get().open(menu, nullptr)) Toast::ShowMsg(Toast::Key("no_menucategory"));
    });
}

// This takes Global away as well: the next refreshTab no longer finds it and moves to World.
void ChatWindow::putSpeakersAway() {
    Tab_ChatWorld->setSelected(false);
    Tab_ChatGlobal->setSelected(false);
}

void ChatWindow::onSpeaker(TabMenu& tab, ChatType type) {
    if (!isOpen(type == ChatType::Global ? ContentType::GlobalChat : ContentType::WorldChat)) return;
    const ItemType speaker = speakerFor(type);
    if (!mine().inventory.hasMaterial(static_cast<int32_t>(speaker), 1)) return offerSpeakers(speaker);
    // Worked out before putSpeakersAway clears the selection. Pressing the active speaker again
    // gives false and puts it away; pressing Global while World is active gives true and changes
    // over.
    const bool on = !(tab.selected() && sendTab_ == type);
    putSpeakersAway();
    tab.setSelected(on);
    if (on) selectChatTab(type);
    if (sendTab_ == ChatType::Global) guildMarkObj->setActive(false);
    Invalidate();
}

void ChatWindow::showSpeakers() {
    for (const auto& [tab, type] :
         {std::pair(Tab_ChatWorld, ChatType::World), std::pair(Tab_ChatGlobal, ChatType::Global)}) {
        const int32_t count = mine().inventory.countMaterial(static_cast<int32_t>(speakerFor(type)));
        // Once the last speaker is spent its tab is released, so the following line is not sent
        // without one.
        if (count == 0) tab->setSelected(false);
        tab->setText(textOf("ChatWindow", "chatworldspeaker", {count}));
    }
    // Has to follow the loop, which may just have deselected the tab that speaksToWorld reads.
    worldChatWidget->SetActiveItem(speaksToWorld(), sendTab_ == ChatType::Global);
    EngineHelper::setActive(Tab_ChatGlobal, !ContentLocks::get().isLock(ContentLockType::GlobalChat, false));
}

} // namespace game
