/*
 * Keeps a short queue of lines already formatted as rich text and shows them as one block. OnChat
 * formats each log as it arrives, drops the oldest line beyond the limit and redraws. The buttons
 * open and close the whole chat and the macro panel, and a picked emotion goes out on the public
 * channel. The choice of background is stored for each character, and the tab's selected state is
 * its one source for painting and saving.
 */
#include "client/social/chat/ChatWindowMini.h"

#include "client/app/options/OptionManager.h"
#include "client/app/storage/HeroDependency.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/chat/EmotionWidget.h"
#include "client/social/chat/MacroChatWidget.h"
#include "client/texts/ChaoDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/characters/looks/EmotionTable.h"

namespace game {

// Tab_ChatBg is the one optional part here, so code that can run without it has to test it.
AUTHORED(ChatWindowMini, WidgetBase, tmp_msgs, Btn_OpenChat, Btn_OpenMacro, macroWidget, emotionWidget,
         MaxLatests, optional(Tab_ChatBg), imgChatBg)

void ChatWindowMini::onCreate() {
    leads(Btn_OpenChat, {"ChatWindow"}, [this] { ToggleChatWindow(); });
    onClick(Btn_OpenMacro, [this] { ToggetMacroWidget(); });
    if (Tab_ChatBg) Tab_ChatBg->callback = [this](TabMenu& tab) { OnTabChatBg(tab); };
}

// With no lines yet, the first DoInvalidate empties the label and hides the background. loadChatBg
// only selects the tab, so UpdateChatBg must follow it to paint the stored choice.
void ChatWindowMini::onStart() {
    DoInvalidate();
    if (ChatClient::Instance) ChatClient::Instance->subscribe(this);
    macroWidget->Hide();
    emotionWidget->init([this](const EmotionData& emotion) { onEmotion(emotion); });
    emotionWidget->Hide();
    loadChatBg();
    UpdateChatBg();
}

// --- Its lines ---

void ChatWindowMini::OnChat(const std::shared_ptr<ChatLog>& log) {
    const bool isWorlds = log->type == ChatType::World || log->type == ChatType::Global;
    // A value of 1 keeps World and Global lines out. This is decided on arrival: lines already in
    // the queue stay when the option changes.
    if (isWorlds && OptionManager::options.miniChatWorldOn.get() == 1) return;
    latests_.push_back(ApplyChatMessage(*log));
    // One line comes in, so removing one is enough: with a limit of 5, the sixth line pushes out
    // the first.
    if (std::ssize(latests_) > MaxLatests) latests_.pop_front();
    DoInvalidate();
}

void ChatWindowMini::DoInvalidate() {
    std::string block;
    for (const std::string& line : latests_) block += line + "\n";
    tmp_msgs->setText(std::move(block));
    EngineHelper::setActive(imgChatBg, !latests_.empty());
}

std::string ChatWindowMini::ApplyChatSenderName(const ChatLog& log) {
    return ApplyChatSenderName(log.senderId, log.senderName, log.chaoGrade);
}
// The id has no part in the result; the name and the grade decide it.
std::string ChatWindowMini::ApplyChatSenderName(uint64_t /*senderId*/, const Text& senderName,
                                                ChaoGrade chaoGrade) {
    return ChaoDescTool::ConvertTextToColorText(senderName, chaoGrade, true, "ffffff");
}

static const char* colorOf(ChatType type) {
    switch (type) {
        case ChatType::System:
            return "ffaa00";
        case ChatType::Guild:
            return "ccff00";
        case ChatType::Party:
            return "00ffff";
        case ChatType::World:
            return "ffdd00";
        case ChatType::Global:
            return "ffaadd";
        case ChatType::Whisper:
            return "ffff99";
        default:
            // Null means no colour tag at all, as for public lines.
            return nullptr;
    }
}
static std::string colored(const std::string& text, const char* color) {
    return color ? std::string("<color=#") + color + ">" + text + "</color>" : text;
}

// A line with sender 0 or the system flag gets the system prefix and one colour for all of it.
// Otherwise an empty message stands for an emotion, whose text is looked up by its id. A party
// line "hi" from Ann reads [Ann]hi, with only the hi in the party colour.
std::string ChatWindowMini::ApplyChatMessage(const ChatLog& log) {
    if (log.senderId == 0 || log.isSystemMsg) return colored("[System]" + log.msg.get(), "ffaa00");
    const std::string body =
        log.msg.empty() ? colored(textOf("emotionmsg", log.emotion.get()), "99ccff") : log.msg.get();
    return "[" + ApplyChatSenderName(log) + "]" + colored(body, colorOf(log.type));
}

// --- Its buttons ---

void ChatWindowMini::ToggleChatWindow() {
    // The lock is asked only for opening, so an open chat can still be closed while locked.
    if (ChatWindow::isFullOpened()) return ChatWindow::Hide();
    if (!ContentLocks::get().isLock(ContentLockType::Chat, true)) ChatWindow::Show();
}

void ChatWindowMini::ToggetMacroWidget() {
    macroWidget->isOpen() ? macroWidget->Hide() : macroWidget->Show();
}
bool ChatWindowMini::isChoosing() const {
    return macroWidget->isOpen() || emotionWidget->isOpen();
}

void ChatWindowMini::onEmotion(const EmotionData& emotion) {
    ChatClient* const chat = ChatClient::Instance;
    // The text is empty and the emotion's id goes with it, the form that ApplyChatMessage reads as
    // an emotion. The panel closes only if sendChat reports success, so otherwise the player can
    // pick again.
    if (chat && chat->sendChat(ChatType::Public, "", 0, {}, emotion.id)) emotionWidget->Hide();
}

// --- Its ground ---

void ChatWindowMini::OnTabChatBg(TabMenu& tab) {
    // The selection changes first, because both painting and saving read it from the tab.
    tab.setSelected(!tab.selected());
    UpdateChatBg();
    saveChatBg();
}

void ChatWindowMini::UpdateChatBg() {
    if (Tab_ChatBg)
        GUIHelper::setColorWithoutAlpha(imgChatBg, Tab_ChatBg->selected() ? Color{1, 1, 1} : Color{});
}

static constexpr std::string_view savedAs = "0";

void ChatWindowMini::saveChatBg() const {
    // Without a character there is no place to save under. The tab needs no test, as only its own
    // callback leads here.
    if (Session::teamId() == 0) return;
    const std::string_view state = Tab_ChatBg->selected() ? "True" : "False";
    ClientSaveData::HeroDependency::Set<ChatWindowMini>(Session::teamId(), state, savedAs);
}
void ChatWindowMini::loadChatBg() {
    if (!Tab_ChatBg || Session::teamId() == 0) return;
    const std::string saved = ClientSaveData::HeroDependency::Get<ChatWindowMini>(Session::teamId(), savedAs);
    // Nothing saved leaves the tab as it is. Case is ignored, so the "True" that saveChatBg writes
    // selects it, and other text deselects it.
    if (!saved.empty()) Tab_ChatBg->setSelected(equalsIgnoreCase(saved, "true"));
}

} // namespace game
