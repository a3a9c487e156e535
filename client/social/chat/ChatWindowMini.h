#pragma once

#include <deque>
#include <string>

#include "client/social/chat/ChatLog.h"
#include "client/social/chat/IChatHandler.h"
#include "client/ui/windows/Parts.h"

namespace game {

class EmotionData;
class EmotionWidget;
class MacroChatWidget;

// The last lines of all channels, beside the battle, with the way to the whole chat.
class ChatWindowMini : public WidgetBase, public IChatHandler {
public:
    Ref<Label> tmp_msgs;
    Ref<Button> Btn_OpenChat, Btn_OpenMacro;
    Ref<MacroChatWidget> macroWidget;
    Ref<EmotionWidget> emotionWidget;
    int32_t MaxLatests = 5;  // lines
    Ref<TabMenu> Tab_ChatBg; // a lighter ground, as each character likes it; may be absent
    Ref<Image> imgChatBg;

    // How a line reads in one piece: rich text, with the sender's name and the channel's colour.
    static std::string ApplyChatMessage(const ChatLog& log);
    static std::string ApplyChatSenderName(const ChatLog& log);
    static std::string ApplyChatSenderName(uint64_t senderId, const Text& senderName, ChaoGrade chaoGrade);

    void ToggleChatWindow();
    void ToggetMacroWidget();
    bool isChoosing() const; // an emotion or a line, in a panel above these
    void onEmotion(const EmotionData& emotion);
    void UpdateChatBg();

    void OnChat(const std::shared_ptr<ChatLog>& log) override;
    void DoInvalidate() override;
    void onStart() override;
    void onCreate() override;
    COMPONENT

private:
    void OnTabChatBg(TabMenu& tab);
    void loadChatBg();
    void saveChatBg() const;

    std::deque<std::string> latests_;
};

} // namespace game
