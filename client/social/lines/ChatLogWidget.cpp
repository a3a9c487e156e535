/*
 * Lays out and paints one line of chat, as a text bubble or as an animated emoticon. Set settles
 * the side first, since place, colours and the visible parts follow from it, and then takes the
 * size from getSize, as getLayoutSize does for the grid. A text's size is kept in the ChatLog
 * itself, so rows that show the same log share it. While an emoticon is shown, onFrame moves it on
 * through setImg.
 */
#include "client/social/lines/ChatLogWidget.h"

#include <algorithm>
#include <cmath>

#include "client/net/login/LoginStep.h"
#include "client/social/chat/ChatLog.h"
#include "client/social/chat/ChatWindowMini.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "data/characters/looks/EmotionTable.h"
#include "engine/loop/FrameLoop.h"

namespace game {

AUTHORED(ChatLogWidget, Component, avatarWidget, msgHolder, img_bg, img_emoji, tmp_teamId, tmp_msg,
         tmp_recvtime, optional(tmp_serverId), txtColorOther, txtColorMy, txtColorSys, txtColorWorld,
         txtColorGlobal, bgColorOther, bgColorMy, bgColorSys, bgColorWorld, bgColorGlobal, MaxWidth,
         baseHeight, span)

void ChatLogWidget::onCreate() {
    TextLinkHandlerHelper::addTextLinkHandler(*tmp_msg);
    onClick(avatarWidget, [this] {
        if (onPickUserCallback_) onPickUserCallback_(teamId_, isSameServerChat_);
    });
}

// --- How large it is ---

static const EmotionData* emoticonOf(const ChatLog& log) {
    // An emotion that the table lacks, that is of another type or that has no frames counts as
    // none, and the line is shown as text. setImg relies on this: it divides by the number of
    // frames.
    const EmotionData* const data =
        log.emotion.empty() ? nullptr : Data::EmotionTable()->Get(log.emotion.get());
    return data && data->type == EmotionData::Type::Emoticon && !data->path.empty() ? data : nullptr;
}

static int32_t countLines(const std::string& text, float width, float most) {
    const auto breaks = std::ranges::count(text, '\n');
    return static_cast<int32_t>(breaks > 0 ? static_cast<float>(breaks + 1) : std::ceil(width / most));
}

static constexpr float aboveBubble = 23; // the line with name and time
static constexpr float belowBubble = 9;

Vector2 ChatLogWidget::getSize(const ChatLog* log) {
    if (!log) return {};
    if (const EmotionData* const emoticon = emoticonOf(*log)) {
        return {static_cast<float>(emoticon->w), static_cast<float>(emoticon->h)};
    }
    if (log->_cachedSize == Vector2()) {
        tmp_msg->setText(log->msg.get());
        const float width = tmp_msg->preferredWidth();
        const auto lines = static_cast<float>(countLines(log->msg.get(), width, MaxWidth));
        log->_cachedSize = span + Vector2(std::min(MaxWidth, width), baseHeight * lines);
        log->calculatedHeight = log->_cachedSize.y + aboveBubble + belowBubble;
    }
    return log->_cachedSize;
}

Vector2 ChatLogWidget::getLayoutSize(const std::any& data) {
    // An emoticon gets the same room above and below as a bubble: one 100 high takes 132. Set puts
    // it 32 below the top, so it ends at the lower edge of the line, while a bubble ends 9 above
    // it.
    return getSize(std::any_cast<const Line&>(data).get()) + Vector2(0, aboveBubble + belowBubble);
}

// --- What it shows ---

ChatLogWidget::Side ChatLogWidget::sideOf(const ChatLog& log) {
    // The system flag counts before the sender, so a flagged message stays in the middle even when
    // it bears the player's own id.
    if (log.senderId == 0 || log.isSystemMsg) return Side::Middle;
    return log.IsMyMsg() ? Side::Right : Side::Left;
}

// Places a part at fixed distances from the top of the line and from one side: 0 for the left, 1 for the
// right.
static void place(Rect& rect, float side, float x, float y) {
    // Both anchors are the same point, so the part keeps its own size when the line gets wider.
    // With the pivot on the same side it extends inwards from there. A negative y goes down.
    rect.setAnchors({side, 1}, {side, 1});
    rect.pivot = {side, 1};
    rect.anchoredPosition = {x, y};
}

void ChatLogWidget::Set(const Line& log, PickUserCallback onPickUser) {
    onPickUserCallback_ = std::move(onPickUser);
    const Side side = sideOf(*log);
    // Only a Global line of somebody else is compared by server. All other lines count as the same
    // server.
    isSameServerChat_ = side != Side::Left || log->type != ChatType::Global ||
                        LoginStep::User::selectedGameServerIdx() == log->worldIdx;
    emoticon_ = side == Side::Middle ? nullptr : emoticonOf(*log);
    EngineHelper::setActive(img_bg, !emoticon_);
    EngineHelper::setActive(img_emoji, emoticon_);
    // The row may have shown another emoticon before, so the animation begins anew. emoticon_ must
    // be set by now, as setImg reads it.
    if (emoticon_) setImg(0);
    tmp_msg->setText(emoticon_ ? "" : log->msg.get());
    paint(*log, side);

    // Indexed by Side, so the values must stay in the order Left, Middle, Right. The left one
    // leaves 72 for the avatar; the right one is negative to stay 12 inside the edge.
    const float edge[] = {0, 0.5f, 1}, indent[] = {72, 0, -12};
    const auto at = static_cast<std::size_t>(side);
    msgHolder->setSize(getSize(log.get()));
    place(*msgHolder, edge[at], indent[at], emoticon_ ? -aboveBubble - belowBubble : -aboveBubble);
    img_bg->object()->setLocalScale({side == Side::Right ? -1.0f : 1.0f, 1, 1});
    tmp_msg->alignment = {side == Side::Middle ? 0.5f : 0, 0.5f};

    const bool isOthers = side == Side::Left;
    EngineHelper::setActive(avatarWidget, isOthers);
    EngineHelper::setActive(tmp_teamId, isOthers);
    EngineHelper::setActive(tmp_serverId, isOthers && log->type == ChatType::Global);
    // This comes before showTime, which measures the name and server labels that are filled here.
    if (isOthers) showSender(*log);
    showTime(*log, side);
}

void ChatLogWidget::paint(const ChatLog& log, Side side) {
    // The order decides: a system line keeps its colours in each channel, and World and Global
    // colours count before the side. The player's own line in World therefore looks like the
    // others there. The pair refers to the members and copies no colour.
    const auto colors = [&]() -> std::pair<const Color&, const Color&> {
        if (side == Side::Middle) return {txtColorSys, bgColorSys};
        if (log.type == ChatType::World) return {txtColorWorld, bgColorWorld};
        if (log.type == ChatType::Global) return {txtColorGlobal, bgColorGlobal};
        if (side == Side::Right) return {txtColorMy, bgColorMy};
        return {txtColorOther, bgColorOther};
    }();
    tmp_msg->color = colors.first;
    img_bg->color = colors.second;
}

static constexpr float nameAt = 80;

void ChatLogWidget::showSender(const ChatLog& log) {
    // Only lines of others set the id. The avatar is hidden for the rest, so an older id that
    // remains here cannot be tapped.
    teamId_ = log.senderId;
    avatarWidget->Set(log.senderId, log.senderName.get(), false, isSameServerChat_);
    tmp_teamId->setText(ChatWindowMini::ApplyChatSenderName(log));
    place(Rect::of(*tmp_teamId->object()), 0, nameAt, 0);
    if (!tmp_serverId) return;
    tmp_serverId->setText(SystemDescTool::BuildServerName(log.worldIdx));
    place(Rect::of(*tmp_serverId->object()), 0, nameAt + tmp_teamId->preferredWidth() + 4, 0);
}

void ChatLogWidget::showTime(const ChatLog& log, Side side) {
    UITimeUpdater::SetElapsedTimeForChat(tmp_recvtime, log.receiveTime);
    tmp_recvtime->alignment.x = side == Side::Right    ? 1
                                : side == Side::Middle ? 0.5f
                                                       : 0; // it grows from there
    Rect& rect = Rect::of(*tmp_recvtime->object());
    if (side == Side::Middle) return place(rect, 0.5f, 0, 0);
    if (side == Side::Right) return place(rect, 1, -12, 0);
    // The server label counts only while it is active, because a reused row can still hold an old
    // server name. With a name 50 wide and a server 30 wide, the server stands at 80 + 50 + 4 =
    // 134 and the time at 80 + 7 + 50 + 30 = 167. Without a server the time stands at 137.
    const bool hasServer = tmp_serverId && tmp_serverId->object()->activeSelf();
    const float server = hasServer ? tmp_serverId->preferredWidth() : 0;
    place(rect, 0, nameAt + 7 + tmp_teamId->preferredWidth() + server, 0);
}

// --- Emoticons ---

void ChatLogWidget::setImg(int32_t frame) {
    // Wraps round at the end: with 4 frames, frame 4 is frame 0 again.
    curFrame_ = frame % static_cast<int32_t>(emoticon_->path.size());
    frameElapsed_ = 0;
    GUIHelper::setSprite(img_emoji, emoticon_->path[curFrame_]);
}

void ChatLogWidget::onFrame() {
    if (!emoticon_) return;
    frameElapsed_ += FrameLoop::deltaTime();
    // Moves on by one frame at most and drops the time left over, so a long pause slows the
    // animation instead of skipping pictures.
    if (frameElapsed_ >= emoticon_->timePerFrame) setImg(curFrame_ + 1);
}

} // namespace game
