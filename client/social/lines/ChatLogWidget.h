#pragma once

#include <any>
#include <functional>
#include <memory>

#include "client/ui/lists/SmartGridEx.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AvatarWidget;
class EmotionData;
struct ChatLog;

// A line of chat in a bubble: the player's own at the right, those of others at the left with who has said
// it, those of the game in the middle. An emoticon takes the place of the bubble.
//
//     lines->SetData<ChatLogWidget>(log, [](const auto& line, ChatLogWidget& row) { row.Set(line); });
class ChatLogWidget : public Component, public SmartGridEx::ILayoutItem {
public:
    using Line = std::shared_ptr<ChatLog>;
    // The player taps who has said it. Those of another game server cannot be looked at.
    using PickUserCallback = std::function<void(uint64_t teamId, bool isSameServer)>;

    Ref<AvatarWidget> avatarWidget;
    Ref<Rect> msgHolder; // the bubble
    Ref<Image> img_bg, img_emoji;
    Ref<Label> tmp_teamId, tmp_msg, tmp_recvtime;
    Ref<Label> tmp_serverId; // may be absent
    Color txtColorOther, txtColorMy, txtColorSys, txtColorWorld, txtColorGlobal;
    Color bgColorOther, bgColorMy, bgColorSys, bgColorWorld, bgColorGlobal;
    float MaxWidth = 300;  // of a line of text
    float baseHeight = 23; // the same
    Vector2 span{20, 10};  // what a bubble has more than its text

    void Set(const Line& log, PickUserCallback onPickUser = {});
    // The size of a line's bubble or emoticon. A text is measured once, whoever shows the line.
    Vector2 getSize(const ChatLog* log);
    Vector2 getLayoutSize(const std::any& data) override; // the data is a Line

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    enum class Side { Left, Middle, Right };
    static Side sideOf(const ChatLog& log);
    void paint(const ChatLog& log, Side side);
    void showSender(const ChatLog& log);
    void showTime(const ChatLog& log, Side side);
    void setImg(int32_t frame);

    PickUserCallback onPickUserCallback_;
    uint64_t teamId_ = 0;
    bool isSameServerChat_ = true;
    const EmotionData* emoticon_ = nullptr; // that it shows; null for a text
    int32_t curFrame_ = 0;
    float frameElapsed_ = 0;
};

} // namespace game
