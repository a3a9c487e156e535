/*
 * Fills one row for a member or applicant and decides which buttons it offers. The callbacks must
 * be assigned before Set, because Set reads them to choose the buttons; a later tap passes them
 * the member set last. Facts come first, then the buttons that depend on canChange, then those
 * that depend on long absence. The parts are optional, so different row layouts can share this
 * code.
 */
#include "client/guild/manage/GuildMemberItemWidget.h"

#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

AUTHORED(GuildMemberItemWidget, Component, optional(icon), optional(masterMark), optional(tmp_memberType),
         optional(tmp_lastLoginTime), optional(since), optional(tmp_joindate), optional(tmp_point),
         optional(tmp_donate), optional(Btn_Accept), optional(Btn_Ban), optional(Btn_Change),
         optional(Btn_DonateHistory), optional(Btn_Degrade))

void GuildMemberItemWidget::onCreate() {
    onClick(Btn_Accept, [this] { OnAccept(); });
    onClick(Btn_Ban, [this] { OnBan(); });
    onClick(Btn_Change, [this] { OnChange(); });
    onClick(Btn_DonateHistory, [this] { OnDonateHistory(); });
    onClick(Btn_Degrade, [this] { OnDegrade(); });
}

void GuildMemberItemWidget::AddClickEvent(Action clicked) {
    // Reads info_ at the time of the tap, so a row that has been filled again passes its present
    // member.
    onClick(object(), [this, clicked = std::move(clicked)] { clicked(info_); });
}

void GuildMemberItemWidget::OnDegrade() {
    // While the content is locked, the tap ends here and the callback does not run.
    if (!ContentLocks::get().isLock(ContentLockType::GuildDegrade, true)) onDegrade(info_);
}

void GuildMemberItemWidget::Set(const Member& member, bool canChange) {
    info_ = member;
    if (!member) return;
    showFacts();
    offerChanges(canChange);
    offerForAbsence();
}

void GuildMemberItemWidget::showFacts() {
    const GuildMemberType rank{info_->memberType};
    if (icon) icon->Set(info_->teamId, *info_->GetName());
    GUIHelper::setText(tmp_memberType, GuildDescTool::buildMemberType(rank));
    EngineHelper::setActive(masterMark, rank == GuildMemberType::Master);
    GUIHelper::setFormat(tmp_point,
                         GUIHelper::buildInt(info_->GetContribution(TimeUtil::getGameWeek()), true));
    GUIHelper::setFormat(tmp_donate, GUIHelper::buildInt(info_->totalSkylight, true));
    // An applicant's joinDate is shown as the day he applied, so the word before it has to change
    // with the rank.
    GUIHelper::setText(since, textOf("guild", rank == GuildMemberType::Waiting ? "applied" : "joined"));
    UITimeUpdater::SetElapsedTime(tmp_joindate, info_->joinDate, true);
    if (info_->GetOnline()) {
        // A row may have shown somebody offline before; a time that kept running would write over
        // the text for online.
        UITimeUpdater::Stop(tmp_lastLoginTime);
        GUIHelper::setText(tmp_lastLoginTime, textOf("GuildWindow", "isonline"));
    } else {
        UITimeUpdater::SetElapsedTime(tmp_lastLoginTime, info_->GetLastLoginTime(), true);
    }
}

static void offerAs(Button* button, bool shown, const char* word) {
    // Beyond this, the button exists and is shown, so its caption can be set.
    if (!EngineHelper::setActive(button, shown)) return;
    if (auto* const caption = button->object()->getInTree<Label>(true))
        caption->setText(textOf("guild", word));
}

void GuildMemberItemWidget::offerChanges(bool canChange) {
    const GuildMemberType rank{info_->memberType};
    const bool waits = rank == GuildMemberType::Waiting;
    EngineHelper::setActive(Btn_Accept, canChange && waits && onChangeMemberType);
    offerAs(Btn_Ban, canChange && onBan, waits ? "refuse" : "ban");
    // Nobody can ban the master or himself. The button stays visible but does not react.
    const bool isOpen = rank != GuildMemberType::Master && info_->teamId != Session::teamId();
    GUIHelper::SetInteractable(Btn_Ban, isOpen);
    // With only onShowChangeMemberType set, the button reads "details", since the panel behind it
    // can then change nothing.
    offerAs(Btn_Change, canChange && onShowChangeMemberType, onChangeMemberType ? "rank" : "details");
}

// Who leads and stays away for long may lose his rank.
void GuildMemberItemWidget::offerForAbsence() {
    const auto* const own = Session::instance()->guildJoinState.get();
    // Both sides count: the player must be entitled to degrade, and this member must be open to
    // it. canChange has no say here.
    const bool isAway = own && own->CanDegrade() && info_->CanBeDegraded();
    EngineHelper::setActive(Btn_Degrade, isAway && onDegrade);
    const bool isMaster = GuildJoinStateSchema::hasJoinedGuild(own, GuildMemberType::Master);
    // Never shown together with Btn_Degrade. For a member who is away, the history stays hidden
    // even if onDegrade was not given.
    EngineHelper::setActive(Btn_DonateHistory, isMaster && !isAway && onShowDonateHistory);
}

} // namespace game
