/*
 * Shows one mail as a row, with its texts, its remaining time and the rewards in it, folded to the
 * first few. Set is called for each mail the row gets, while DoShowMore folds and unfolds the
 * rewards. Which mails are unfolded is kept by id outside the rows, so it holds whichever row
 * shows the mail. Receiving and deleting are left to the owner through onReceive and onDelete.
 */
#include "client/social/mail/MailItemWidget.h"

#include <unordered_set>

#include "client/inventory/rewards/RewardWidget.h"
#include "client/social/MailDescTool.h"
#include "client/ui/messages/OpenTextWindow.h"
#include "client/ui/text/TextLinkHandler.h"
#include "client/ui/windows/Window.h"
#include "data/rewards/RewardTable.h"
#include "records/mail/MailSchema.h"

namespace game {

AUTHORED(MailItemWidget, WidgetBase, senderSystem, senderGm, newMark, tmp_labelTitle, tmp_labelMsg,
         tmp_labelRemainTime, Btn_Receive, Btn_Delete, rewardDetailGrid, rewardGridMask, showItemScroll,
         showMore, showLess, maxRewardCountOnDefault)

// The ids of mails whose contents are unfolded. They stay so after the window was closed.
static std::unordered_set<uint64_t> _showMoreMailIds;

static const RewardData* chestOf(const MailSchema& mail) { // or null
    return mail.chestid.empty() ? nullptr : Data::RewardTable()->Get(mail.chestid);
}

// Reward text alone is enough, even if it cannot be parsed. Such a mail gets the button to receive
// and not the one to delete, and deleting all passes over it.
bool MailItemWidget::hasReward(MailSchema& mail) {
    return !mail.reward.empty() || mail.ParseReward(mine()) || chestOf(mail);
}

void MailItemWidget::onCreate() {
    onClick(Btn_Receive, [this] {
        if (onReceive) onReceive(*this);
    });
    onClick(Btn_Delete, [this] {
        if (onDelete) onDelete(*this);
    });
    // A long letter has no room in the row.
    onClick(this, [this] {
        if (tmp_labelTitle->lines().shortened || tmp_labelMsg->lines().shortened)
            OpenTextWindow::OpenText(tmp_labelTitle->text, tmp_labelMsg->text);
    });
    onClick(showMore, [this] { DoShowMore(true); });
    onClick(showLess, [this] { DoShowMore(false); });
    // Measured once, before CheckScroll can shrink the viewport. Measured later, a shrunken
    // viewport would become the limit for the next mail.
    viewportOriginSize_ = showItemScroll->view().size();
    showItemScroll->setEnabled(false);
    TextLinkHandlerHelper::addTextLinkHandler(*tmp_labelMsg);
}

void MailItemWidget::Set(std::shared_ptr<MailSchema> newMail, uint32_t readTime) {
    // Compared before the old mail is replaced. When the same mail is only refreshed, its rewards
    // stay where the player has scrolled them.
    const bool isAnother = !mail || mail->Id != newMail->Id;
    mail = std::move(newMail);
    if (isAnother) rest();
    // A mail created exactly at readTime is already read.
    newMark->setActive(readTime < mail->createSec);
    const bool gives = hasReward(*mail);
    Btn_Receive->object()->setActive(gives);
    Btn_Delete->object()->setActive(!gives);
    tmp_labelTitle->setText(MailDescTool::BuildTitle(*mail));
    tmp_labelMsg->setText(MailDescTool::BuildMessage(*mail));
    UITimeUpdater::SetRemainTime(tmp_labelRemainTime, mail->expireSec, true, false);
    const bool bySystem = mail->categoryType() == MailCategoryType::Operation;
    senderSystem->setActive(bySystem);
    senderGm->setActive(!bySystem);

    // Must be set before SetRewardGrid, which reads it.
    reward = mail->ParseReward(mine());
    const int32_t hidden = SetRewardGrid() - maxRewardCountOnDefault;
    rewardGridMask->setEnabled(!_showMoreMailIds.contains(mail->Id));
    showMore->object()->setActive(hidden > 0);
    showLess->object()->setActive(hidden > 0);
    showMore->setText(format("x{0}", hidden));
}

// --- What it gives ---

int32_t MailItemWidget::SetRewardGrid() {
    // A parsed reward goes before the chest. With neither, the count is 0 and Set gets a negative
    // number of hidden ones, which hides both fold buttons.
    const RewardData* const chest = chestOf(*mail);
    rewardDetailGrid->object()->setActive(reward || chest);
    if (reward) return RewardWidget::Set(reward.get(), rewardDetailGrid, RewardWidget::GridOption::All, true);
    if (!chest) return 0;
    return RewardWidget::SetGrid(chest, rewardDetailGrid, nullptr, nullptr, RewardWidget::GridOption::All,
                                 true);
}

// Scrolls the contents back to the first one and stops scrolling.
void MailItemWidget::rest() {
    showItemScroll->content->anchoredPosition = {};
    showItemScroll->setEnabled(false);
}

void MailItemWidget::DoShowMore(bool expand) {
    showMore->object()->setActive(!expand);
    showLess->object()->setActive(expand);
    if (expand) {
        _showMoreMailIds.insert(mail->Id);
    } else {
        _showMoreMailIds.erase(mail->Id);
    }
    rewardGridMask->setEnabled(!expand);
    // Folding must return to the start, or the mask would cut out some other part than the first
    // rewards. Scrolling comes back only when unfolding, and only if CheckScroll finds too many.
    rest();
    if (expand) showItemScroll->setEnabled(CheckScroll());
}

bool MailItemWidget::CheckScroll() {
    const Rect& content = *showItemScroll->content;
    // With a viewport 300 wide, contents of 450 keep it at 300 and can be scrolled. Contents of
    // 200 shrink it to 200 and stay still.
    const bool isWider = content.size().x > viewportOriginSize_.x;
    if (showItemScroll->viewport) {
        showItemScroll->viewport->setSize(isWider ? viewportOriginSize_ : content.size());
    }
    return isWider;
}

} // namespace game
