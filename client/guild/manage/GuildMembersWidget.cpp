/*
 * Lists the guild's members and connects their rows to the windows for details, donations and
 * looks. Each redraw builds the list again from the current guild. A tap to degrade asks the
 * player first: an ordinary member is lowered to Member, while for an absent master the player
 * offers to take his place. Both paths end in the same request.
 */
#include "client/guild/manage/GuildMembersWidget.h"

#include "client/guild/manage/GuildMemberChangeWidget.h"
#include "client/guild/manage/GuildMemberDonateHistoryWidget.h"
#include "client/guild/manage/GuildMemberInfoWidget.h"
#include "client/guild/manage/GuildMemberList.h"
#include "client/guild/window/GuildWindow.h"
#include "client/ui/windows/Window.h"
#include "messages/guild/GuildManagement.h"
#include "records/guild/GuildMemberInfo.h"

namespace game {

using Member = GuildMemberItemWidget::Member;

AUTHORED(GuildMembersWidget, GuildPage, list)

void GuildMembersWidget::onChosen() {
    list->scrollToFirst();
}

void GuildMembersWidget::DoInvalidate() {
    const auto shown = guild();
    if (!shown) return;
    const auto prepare = [this](GuildMemberItemWidget& row) {
        row.AddClickEvent([](const Member& member) { GuildMemberInfoWidget::open(*member); });
        // Passed without actions, so the panel hides its rank choice and its ban button.
        row.onShowChangeMemberType = [](const Member& member) { GuildMemberChangeWidget::open(member); };
        row.onShowDonateHistory = [](const Member& member) { GuildMemberDonateHistoryWidget::open(member); };
        row.onDegrade = [this](const Member& member) { onDegrade(*member); };
    };
    // Includes an entry for a missing master; only somebody with the master's authority gets the
    // rows' change buttons.
    list->Set(GuildMemberSort::membersOf(*shown, true), prepare, checkAuthority(GuildMemberType::Master));
}

// --- Who has stayed away for too long leads no more ---

void GuildMembersWidget::onDegrade(const GuildMemberInfo& member) {
    if (GuildMemberType{member.memberType} == GuildMemberType::Master) return claim(member);
    // The answer comes later, when this page may be gone and the member's record replaced: hence
    // the check of self and the copied id.
    const auto answered = [self = Ref(this), id = member.teamId](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        self->degrade(id, GuildMemberType::Member);
        if (GuildWindow::instance()) GuildWindow::instance()->showGuild(0);
    };
    MessageWindow::ShowYesNo("guild.degrade.confirm", answered, {*member.GetName()});
}

// Asks whether the player takes over the guild from its master.
void GuildMembersWidget::claim(const GuildMemberInfo& master) {
    // The player can only take over a guild in whose record he stands himself; otherwise nothing
    // is asked.
    if (!guild() || !guild()->getMember(Session::teamId())) return;
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes)
            self->degrade(Session::teamId(), GuildMemberType::Master);
    };
    MessageWindow::ShowYesNo("guild.degrademaster.confirm", answered, {*master.GetName()});
}

// memberId is the one who receives the rank. When a master is replaced, that is the player and not
// the master.
void GuildMembersWidget::degrade(uint64_t memberId, GuildMemberType type) {
    NetMsg::GuildChangeMemberClassType request;
    request.memberid = memberId;
    request.type = type;
    request.degrade = true;
    ask(this, request);
}

} // namespace game
