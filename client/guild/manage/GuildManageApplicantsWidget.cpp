/*
 * Lists those who applied to the guild and turns the answer given in a row into a request.
 * Accepting is sent as a change of member rank and refusing as a ban, the same messages that
 * GuildManageMembersWidget sends for members. The result of either one closes the page.
 */
#include "client/guild/manage/GuildManageApplicantsWidget.h"

#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/window/GuildPage.h"
#include "client/ui/windows/Window.h"
#include "messages/guild/GuildManagement.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

using namespace NetMsg;
using Member = GuildMemberItemWidget::Member;

AUTHORED(GuildManageApplicantsWidget, WidgetBase, list)

void GuildManageApplicantsWidget::DoInvalidate() {
    const auto guild = getParent<GuildPage>()->guild();
    // Without a guild on the parent page the list keeps what it had.
    if (!guild) return;
    list->Set(GuildMemberSort::applicantsOf(*guild), [this](GuildMemberItemWidget& row) {
        row.onChangeMemberType = [this](const Member& applicant, GuildMemberType rank) {
            onAccept(applicant->teamId, rank);
        };
        row.onBan = [this](const Member& applicant) { onBan(applicant->teamId); };
    });
}

// The applicant is taken in by being given the rank that the row passes along.
void GuildManageApplicantsWidget::onAccept(uint64_t applicantId, GuildMemberType rank) {
    GuildChangeMemberClassType request;
    request.memberid = applicantId;
    request.type = rank;
    ask(this, request, [this](const GuildChangeMemberClassType::Result&) { Close(); });
}

void GuildManageApplicantsWidget::onBan(uint64_t applicantId) {
    GuildBanMember request;
    request.memberid = applicantId;
    ask(this, request, [this](const GuildBanMember::Result&) { Close(); });
}

} // namespace game
