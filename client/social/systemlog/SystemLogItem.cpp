/*
 * Fills the cells of the log's grid. The provider turns an index into an entry and hands it to the
 * cell's SystemLogItem, which shows it and keeps it for a later tap.
 */
#include "client/social/systemlog/SystemLogItem.h"

#include "client/news/LocalSystemMsgs.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(SystemLogItem, Component, elapsed, msg, imgBg, img, MaxWidth, height)

void SystemLogItem::onCreate() {
    TextLinkHandlerHelper::addTextLinkHandler(*msg);
    onClick(object(), [this] {
        if (log_) log_->OnClick();
    });
}

void SystemLogItem::Set(SystemMsgLog::Entry log) {
    log_ = std::move(log);
    const bool hasIcon = log_ && log_->SetImage(img);
    imgBg->object()->setActive(hasIcon);
    msg->setText(log_ ? log_->BuildString() : "");
    // Without an entry the time display is cleared, or it would go on for the previous one.
    if (!log_) return UITimeUpdater::Clear(elapsed);
    UITimeUpdater::SetElapsedTimeForChat(elapsed, log_->Time);
    // Set for each entry, so that a cell last used for a fight gets its frame back.
    imgBg->setEnabled(!dynamic_cast<const LocalPvpLog*>(log_->msg.get())); // that icon has its own
}

void SystemLogDataProvider::Set(int32_t idx, SceneObject& obj) {
    // Cells outside the log are hidden; once the log is gone count() is 0, which hides them all.
    obj.setActive(idx >= 0 && idx < count());
    if (log_ && obj.activeSelf()) ListCells::widgetOf<SystemLogItem>(obj).Set(log_->GetAt(idx));
}

} // namespace game
