/*
 * Shows the mails that MailStock holds and passes the player's wishes to receive or delete them
 * back to it. Changes in the stock and answers to receiving end in Invalidate. DoInvalidate then
 * fetches the mails again, rebuilds the rows and stores how far the character has read. More mails
 * are loaded when the player pulls the list or when it is too short.
 */
#include "client/social/mail/MailWindow.h"

#include "client/GameContentsModule.h"
#include "client/app/storage/HeroDependency.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/net/stores/MailStock.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "core/text/NumberText.h"
#include "records/mail/MailSchema.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

namespace HeroDependency = ClientSaveData::HeroDependency;

AUTHORED(MailWindow, WidgetWindow, list, Btn_Write)
AUTHORED(MailListWidget, WidgetBase, Btn_ReceiveAll, Btn_DeleteAll, rows<MailItemWidget>(grid), hasMoreObj,
         within(rewardResultObj, rewardGrid))

void MailWindow::onCreate() {
    WidgetWindow::onCreate();
    opens<MailWriteMsgWindow>(Btn_Write);
}

void MailWindow::Show(bool show) {
    if (show) {
        if (GameContentsModule::Instance) GameContentsModule::Instance->resetMailRefreshTime();
        IngamePushManager::Remove(PushType::Mail_Receive);
        list->Show(true);
    }
    WidgetWindow::Show(show);
}

// --- The list ---

void MailListWidget::onCreate() {
    onClick(Btn_ReceiveAll, [this] { OnReceiveAll(); });
    onClick(Btn_DeleteAll, [this] { OnDeleteAll(); });
    InnerPanel::on(*rewardResultObj, [this] { rewardResultObj->setActive(false); });
    grid->SetEmptyChecker(this);
    grid->Init();
    grid->Scroll()->scrolled.add([this](Vector2 position) { OnListScrollChanged(position); });
}
void MailListWidget::onEnable() {
    listen(MailStock::onMailListChanged, [this] { Invalidate(); });
    listen(MailStock::onNewMail, [] { MailStock::refreshMails(true); });
}

// The time up to which this character has read his mails.
static uint32_t readUntil() {
    uint32_t time = 0;
    tryParse(HeroDependency::Get<MailWindow>(Session::teamId()), time);
    return time;
}

void MailListWidget::Show(bool show) {
    if (show) {
        // Taken once per opening and kept. DoInvalidate soon stores the newest mail's time, and
        // rows that compared with that would lose their marks while the player is still looking.
        readMailTime = readUntil();
        MailStock::waitServerNotify = false;
        MailStock::refreshMails(true);
        rewardResultObj->setActive(false);
        // Shows what the stock holds already, without waiting for the answer to the refresh.
        refreshList();
        grid->setPos(0);
    }
    WidgetBase::Show(show);
}

bool MailListWidget::isEmpty() {
    return mails_.empty() && !MailStock::waitServerNotify;
}

void MailListWidget::refreshList() {
    mails_ = MailStock::getMails(MailCategoryType::Max);
    Btn_ReceiveAll->object()->setActive(!mails_.empty());
    Btn_DeleteAll->object()->setActive(!mails_.empty());
    grid->SetData<MailItemWidget>(mails_, [this](const auto& mail, MailItemWidget& row) {
        row.Set(mail, readMailTime);
        // Set each time a row is filled. The handler gets the row and reads its mail at the tap,
        // so it acts on the mail shown at that moment.
        row.onReceive = [this](const MailItemWidget& chosen) { OnMailReceive(chosen); };
        row.onDelete = [this](const MailItemWidget& chosen) { OnMailDelete(chosen); };
    });
}

void MailListWidget::onFrame() {
    WidgetBase::onFrame();
    // Loads more without a pull, which a list with too few rows may not allow. While an answer is
    // pending nothing is asked, or each frame would ask again.
    if (MailStock::hasMore() && !MailStock::waitServerNotify &&
        shortList_.lacksMore(*grid->Scroll(), mails_.size()))
        MailStock::refreshMails(false);
}

void MailListWidget::OnMailReceive(const MailItemWidget& row) {
    // The answer can come after the list is gone, so the callback tests a Ref instead of relying
    // on `this`.
    const auto received = [self = Ref(this)] {
        if (self) self->Invalidate();
    };
    MailStock::receive(std::vector{row.mail}, received, {});
}
void MailListWidget::OnMailDelete(const MailItemWidget& row) {
    MailStock::Delete({row.mail}, {});
    // Rebuilds the rows at once, without waiting for a callback.
    Invalidate();
}

void MailListWidget::DoInvalidate() {
    if (MailStock::needRefresh) MailStock::refreshMails(true);
    refreshList();
    // The first mail is the newest, so its time covers all the others. The next opening compares
    // with it. An empty list leaves the stored time as it was.
    if (!mails_.empty())
        HeroDependency::Set<MailWindow>(Session::teamId(), toText(mails_.front()->createSec));
    NotifierManager::Notify(NotifyType::Mail);
    hasMoreObj->setActive(MailStock::hasMore());
}

void MailListWidget::OnListScrollChanged(Vector2 position) {
    if (position.y < 0 && MailStock::hasMore()) MailStock::refreshMails(false);
}

// --- All at once ---

void MailListWidget::OnDeleteAll() {
    MailStock::Mails empty;
    for (const auto& mail : mails_) {
        // The same test chooses the button in each row, so only mails that offer deleting are
        // taken. Mails that still give something stay.
        if (!MailItemWidget::hasReward(*mail)) empty.push_back(mail);
    }
    if (empty.empty()) return Toast::ShowMsg(hint("mail.nothingtodelete"));
    MailStock::Delete(empty, {});
    Invalidate();
}

void MailListWidget::OnReceiveAll() {
    if (mails_.empty()) {
        Toast::ShowMsg(Toast::Key("mail.nothingtoreceive"));
        return NotifierManager::Notify(NotifyType::Mail);
    }
    const auto received = [self = Ref(this)] {
        // Mails that remain after receiving have to be loaded anew, which DoInvalidate does when
        // it sees this flag. It is set before Invalidate, and also when the list is gone, since it
        // belongs to the stock.
        if (MailStock::mailCount() > 0) MailStock::needRefresh = true;
        if (self) self->Invalidate();
    };
    MailStock::receive({}, received, [self = Ref(this)](const RewardInfo* reward) {
        // The panel opens only for a list that still exists and a reward with something in it, so
        // the player never gets an empty one.
        if (!self || RewardInfoUtil::IsEmpty(reward, RewardFlag::All)) return;
        self->rewardResultObj->setActive(true);
        RewardWidget::Set(reward, self->rewardGrid, RewardWidget::GridOption::All, true);
    });
}

} // namespace game
