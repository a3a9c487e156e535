/*
 * Lets a manager pair two guilds of different game servers and open a room for them. The room form
 * lends one search panel to both of its guild buttons; the panel asks the server for a guild and
 * hands the hit back through a callback. Both guilds must be chosen before the request goes out.
 * Closing works from the inside out: the search goes first, then the form with its data.
 */
#include "client/modes/matches/CompetitionCreateWidget_Global.h"

#include <algorithm>

#include "client/net/login/LoginModule.h"
#include "client/net/login/LoginStep.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/guild/Guilds.h"

namespace game {

using namespace NetMsg::Competition;

AUTHORED(CompetitionGuildSearchWidget_Global, WidgetBase, ddServers, inputGuildName, btnGuildSearch,
         btnCancel, within(found, mark, tmpGuildName, tmpServerName, btnInvite))
AUTHORED(CompetitionCreateWidget_Global, WidgetBase, guildSearchWidget, inputRoomName, btnGuild, btnGuild2,
         btnCancel, btnCreate, tmpGuildName, tmpGuildName2)

// --- A guild ---

void CompetitionGuildSearchWidget_Global::onCreate() {
    onClick(btnGuildSearch, [this] { OnGuildSearch(); });
    onClick(btnCancel, [this] {
        // The panel has to be closed before this runs. The room form passes its own Close here,
        // which would otherwise find the search still active, close only that and leave the form
        // open.
        const auto canceled = canceled_;
        Close();
        if (canceled) canceled();
    });
    onClick(btnInvite, [this] {
        // Close empties callback_, so the copy must be taken before it.
        const auto chosen = callback_;
        Close();
        if (chosen) chosen(guild_);
    });
}

void CompetitionGuildSearchWidget_Global::SetDropdown() {
    // servers_ and names grow together and both skip null servers, so a place in the dropdown is
    // also an index here. Servers 1, null and 4 give the places 0 and 1, which lead to 1 and 4.
    servers_.clear();
    std::vector<std::string> names;
    const auto user = LoginModule::Instance ? LoginModule::Instance->user() : nullptr;
    if (user) {
        for (const auto& server : user->gameServerList) {
            if (!server) continue;
            servers_.push_back(server->idx);
            names.push_back(SystemDescTool::BuildServerName(server->idx));
        }
    }
    ddServers->clearOptions();
    ddServers->addOptions(names);
}

void CompetitionGuildSearchWidget_Global::Set(Callback callback, std::function<void()> canceled) {
    callback_ = std::move(callback);
    canceled_ = std::move(canceled);
    SetDropdown();
    inputGuildName->setText("");
    found->setActive(false);
    Show(true);
}

// The server looks for names that begin so, too.
void CompetitionGuildSearchWidget_Global::OnGuildSearch() {
    const auto chosen = static_cast<std::size_t>(ddServers->value());
    // Covers an empty list too. A negative value becomes huge in the cast and is turned away as
    // well.
    if (chosen >= servers_.size()) return;
    NetMsg::GlobalGuildGet request;
    request.serverIndex = servers_[chosen];
    request.filter = inputGuildName->text();
    // guild_ still holds the previous hit. Hiding this part, which contains btnInvite, keeps the
    // player from inviting that guild while the new answer is awaited.
    found->setActive(false);
    ask(this, request, [this, name = request.filter](const NetMsg::GlobalGuildGet::Result& reply) {
        // Only the exact name counts: a search for "Wolf" that brings "Wolfpack" leaves the result
        // hidden.
        if (!reply.guild || reply.guild->guildName != name) return;
        // Each hit needs an object of its own. The room form may already hold the last one as its
        // first guild, and writing into it would change that choice.
        guild_ = std::make_shared<GuildData>();
        guild_->serverIndex = reply.serverIndex;
        guild_->guildId = reply.guild->Id;
        guild_->markIndex = reply.guild->mark;
        guild_->guildName = reply.guild->guildName;
        mark->Set(guild_->guildId, guild_->markIndex);
        tmpGuildName->setText(guild_->guildName);
        tmpServerName->setText(SystemDescTool::BuildServerName(reply.serverIndex));
        found->setActive(true);
    });
}

bool CompetitionGuildSearchWidget_Global::Close() {
    callback_ = {};
    return WidgetBase::Close();
}

// --- The room ---

void CompetitionCreateWidget_Global::onCreate() {
    onClick(btnCancel, [this] { Close(); });
    onClick(btnCreate, [this] { OnCreateRoom(); });
    for (const std::size_t index : {0, 1}) {
        // The index travels in the callback, so the shared panel need not know which of the two
        // places it fills.
        onClick(index == 0 ? btnGuild : btnGuild2, [this, index] {
            guildSearchWidget->Set([this, index](const auto& guild) { SelectGuild(index, guild); },
                                   [this] { Close(); });
        });
    }
}

void CompetitionCreateWidget_Global::SelectGuild(std::size_t index, const std::shared_ptr<GuildData>& guild) {
    // A null guild empties the place and its label, which is how ClearData uses this. An index
    // above 1 throws.
    guilds_.at(index) = guild;
    (index == 0 ? tmpGuildName : tmpGuildName2)->setText(guild ? guild->guildName.get() : "");
}
void CompetitionCreateWidget_Global::ClearData() {
    for (const std::size_t index : {0, 1}) SelectGuild(index, nullptr);
    inputRoomName->setText("");
}

void CompetitionCreateWidget_Global::OnCreateRoom() {
    if (!guilds_[0] || !guilds_[1]) return Toast::ShowMsg(hint("competition.twoguilds"));
    const auto& fields = Data::FieldTable()->globalMobaDatas;
    CompetitionCreate request;
    request.contentType = ContentType::Battle_GlobalMoba;
    request.title = inputRoomName->text();
    request.fieldId = fields.empty() ? "" : fields->front()->id;
    request.isPublic = true;
    request.globalGuild = guilds_[0];
    request.globalGuild2 = guilds_[1];
    // The form is cleared only in the handler of the reply, so the choices remain while the
    // request is under way.
    ask(this, request,
        [this](const CompetitionCreate::Result&) { ClearData(); }); // it goes when the room comes
}

bool CompetitionCreateWidget_Global::Close() {
    if (guildSearchWidget->isActive()) {
        guildSearchWidget->Close();
        // False means that the form itself is still open; a second call closes it.
        return false;
    }
    ClearData();
    return WidgetBase::Close();
}

} // namespace game
