/*
 * Fills a row of a plain chat list from one ChatLog and, in a separate component, shows the latest
 * message for a limited time. Set keeps the log, because a tap on the portrait needs its sender
 * later. ChatWidget counts its time down frame by frame and hides its holder when that runs out.
 */
#include "client/social/lines/ChatItemWidget.h"

#include "client/social/chat/ChatLog.h"
#include "client/ui/motion/SeenTime.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"

namespace game {

AUTHORED(ChatItemWidget, Component, optional(portrait), tmp_msg, tmp_sender, tmp_time)
AUTHORED(ChatWidget, Component, recentMsgHolder, tmp_recentMsg, recentMsgShowTime)

void ChatItemWidget::onCreate() {
    TextLinkHandlerHelper::addTextLinkHandler(*tmp_sender);
    TextLinkHandlerHelper::addTextLinkHandler(*tmp_msg);
    onClick(portrait, [this] { OnAvartar(); });
}
void ChatItemWidget::OnAvartar() const {
    if (log_ && log_->senderId != 0) TextLinks::get().showOtherChrInfo(log_->senderId);
}

void ChatItemWidget::Set(const std::shared_ptr<ChatLog>& data, bool) {
    log_ = data;
    tmp_msg->setText(data->msg.get());
    UITimeUpdater::SetElapsedTimeForChat(tmp_time, data->receiveTime);
    const bool isSaid = data->senderId != 0;
    if (EngineHelper::setActive(portrait, isSaid)) portrait->Set(data->senderId, data->senderName.get());
    if (isSaid) return TextLinkHandlerHelper::setLinkText(*tmp_sender, "chr", data->senderName.get());
    tmp_sender->setText("<color=red>System</color>");
}

void ChatWidget::onStart() {
    // A message may have been given before the start. Its time is then already set and the holder
    // must stay.
    if (remainTime_ <= 0) recentMsgHolder->setActive(false);
}
void ChatWidget::showRecentMsg(const std::string& text) {
    // A further message gets the full time again, whatever was left of the previous one.
    remainTime_ = recentMsgShowTime;
    tmp_recentMsg->setText(text);
    recentMsgHolder->setActive(true);
}
void ChatWidget::onFrame() {
    if (remainTime_ <= 0) return;
    remainTime_ -= seenSeconds();
    if (remainTime_ <= 0) recentMsgHolder->setActive(false);
}

} // namespace game
