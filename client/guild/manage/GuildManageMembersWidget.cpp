/*
 * Shows the guild's members and carries out rank changes and removals. A request can start from a
 * row of the list or from the GuildMemberChangeWidget panel that showChange() opens; both end in
 * onChangeMemberType() or onBan(). These ask the player first and send the request on a Yes.
 */
#include "client/guild/manage/GuildManageMembersWidget.h"

#include "client/guild/manage/GuildMemberChangeWidget.h"
#include "client/guild/manage/GuildMemberDonateHistoryWidget.h"
#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/window/GuildWindow.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/windows/Window.h"
#include "messages/guild/GuildManagement.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

AUTHORED(GuildManageMembersWidget, WidgetBase, list)

void GuildManageMembersWidget::DoInvalidate() {
    const auto guild = getParent<GuildPage>()->guild();
    if (!guild) return;
    list->Set(GuildMemberSort::membersOf(*guild, true), [this](GuildMemberItemWidget& row) {
        row.onShowChangeMemberType = [this](const Member& member) { showChange(member); };
        row.onChangeMemberType = [this](const Member& member, GuildMemberType rank) {
            onChangeMemberType(member, rank);
        };
        row.onShowDonateHistory = [](const Member& member) { GuildMemberDonateHistoryWidget::open(member); };
        row.onBan = [this](const Member& member) { onBan(member); };
    });
}

void GuildManageMembersWidget::showChange(const Member& member) {
    // The panel is a window of its own and may outlive this page, so its callbacks hold a Ref and
    // test it before use.
    const Ref self(this);
    GuildMemberChangeWidget::open(member, {[self](const Member& whom, GuildMemberType rank) {
                                               if (self) self->onChangeMemberType(whom, rank);
                                           },
                                           [self](const Member& whom) {
                                               if (self) self->onBan(whom);
                                           }});
}

// --- Ranks ---

// Asks first. Who hands over the guild leaves this page, as only its master may see it.
void GuildManageMembersWidget::onChangeMemberType(const Member& member, GuildMemberType rank) {
    const bool isMaster = rank == GuildMemberType::Master;
    // Keeps the member's id and the rank by value, since the answer comes after this method has
    // returned. Any answer but Yes changes nothing.
    const auto answered = [=, self = Ref(this), id = member->teamId](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        self->doChangeMemberType(id, rank);
        // Runs as soon as the request has been sent, without waiting for its result.
        if (isMaster && GuildWindow::instance()) GuildWindow::instance()->showGuild(0);
    };
    // Handing over the guild has a question text of its own; both texts are given the member's
    // name and the new rank.
    MessageWindow::ShowYesNo(
        isMaster ? "guild.changemembertype_master.confirm" : "guild.changemembertype.confirm", answered,
        {member->GetName(), GuildDescTool::buildMemberType(rank)});
}

void GuildManageMembersWidget::doChangeMemberType(uint64_t memberId, GuildMemberType rank) {
    NetMsg::GuildChangeMemberClassType request;
    request.memberid = memberId;
    request.type = rank;
    ask(this, request);
}

// --- Removal ---

void GuildManageMembersWidget::onBan(const Member& member) {
    const auto answered = [self = Ref(this), id = member->teamId](MessageWindowResultType answer) {
        // The wait is tested on the answer and not when the question opens, as an earlier removal
        // may have been sent in between. If it must wait, nothing is sent and the panel stays
        // open.
        if (!self || answer != MessageWindowResultType::Yes || mustWait<NetMsg::GuildBanMember>()) return;
        NetMsg::GuildBanMember request;
        request.memberid = id;
        ask(self, request);
        // The panel is open only if the removal was started there; one started from a row may find
        // none, hence the null check.
        if (auto* const panel = WindowManager::get<GuildMemberChangeWidget>(false)) panel->Close();
    };
    MessageWindow::ShowYesNo("guild.banmember.confirm", answered, {member->GetName()});
}

} // namespace game
