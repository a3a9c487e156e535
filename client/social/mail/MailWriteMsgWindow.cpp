/*
 * Lets the player write a letter to one receiver by name or, if his rank allows it, to his whole
 * guild. The guild tab decides which of two requests OnSend makes, and setToGuild keeps the tab
 * and the receiver field in step. Both requests end in onSent, which empties the letter and closes
 * the window.
 */
#include "client/social/mail/MailWriteMsgWindow.h"

#include "client/answers/Unanswered.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"
#include "messages/chat/SendMail.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using NetMsg::Mail_SendGuild;
using NetMsg::Mail_SendMsg;

AUTHORED(MailWriteMsgWindow, WidgetWindow, receiver, title, msg, Tab_Guild, Btn_Send, Btn_Close)

void MailWriteMsgWindow::onCreate() {
    title->limit = TextLength::MailTitle;
    msg->limit = TextLength::MailText;
    receiver->limit = TextLength::TeamName;
    // When the player changes it, a pending answer does not concern the letter any more.
    for (TextInput* const each : {receiver.get(), title.get(), msg.get()})
        listen(each->changed, [this](const std::string&) { Asker::turnAway(*this); });
    Tab_Guild->callback = [this](TabMenu& tab) {
        // The new state is only a wish: setToGuild checks the rank again and leaves the tab off if
        // the player has lost it.
        setToGuild(!tab.selected());
        Invalidate();
    };
    onClick(Btn_Send, [this] { OnSend(); });
    onClick(Btn_Close, [this] { Close(); });
}

void MailWriteMsgWindow::Show(bool show) {
    WidgetWindow::Show(show);
    // Closing does not empty the fields, so an unsent letter can still be there. The cursor goes
    // to the receiver only if none is entered.
    if (show && receiver->text().empty()) receiver->edit();
}

// --- To whom ---

// Null for whoever may not write to all of his guild, which may just have sent him away.
static const GuildJoinStateSchema* ledGuild() {
    const auto* const guild = Session::instance()->guildJoinState.get();
    return GuildJoinStateSchema::hasJoinedGuild(guild, GuildMemberType::SubMaster) ? guild : nullptr;
}

void MailWriteMsgWindow::DoInvalidate() {
    const bool leads = ledGuild();
    EngineHelper::setActive(Tab_Guild, leads);
    // The rank can change while the tab is selected. The letter then goes back to a single
    // receiver, and the guild's name leaves the field.
    if (!leads && Tab_Guild->selected()) setToGuild(false);
}

void MailWriteMsgWindow::setToGuild(bool toGuild) {
    // Without a guild the receiver is emptied and can be edited again. With one it shows the
    // guild's name and is locked, so the name cannot differ from where the letter goes.
    const auto* const guild = toGuild ? ledGuild() : nullptr;
    Tab_Guild->setSelected(guild);
    receiver->setText(guild ? guild->guildName.get() : "");
    GUIHelper::SetInteractable(receiver, !guild);
}

// --- Sent ---

static ErrorCallback unanswered() {
    return tellsIfLost(Toast::Key("sendmail.unanswered"));
}

void MailWriteMsgWindow::OnSend() {
    if (title->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.notitle"));
    if (msg->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.nomsg"));
    // The receiver is checked after this, because a letter to the guild needs no name.
    if (Tab_Guild->selected()) return sendToGuild();
    if (receiver->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.noreceiver"));
    Mail_SendMsg request;
    request.title = title->text();
    request.receiverName = receiver->text();
    request.msg = msg->text();
    const auto answered = [this](const Mail_SendMsg::Result& reply) {
        // The window stays open with the letter as it was, so that only the name has to be
        // corrected.
        if (reply.error == Mail_SendMsg::Error::NoReceiver) {
            return Toast::ShowMsg(Toast::Key("sendmail.invalidreceiver"));
        }
        onSent();
    };
    ask(this, request, answered, unanswered());
}

void MailWriteMsgWindow::sendToGuild() {
    Mail_SendGuild request;
    request.title = title->text();
    request.msg = msg->text();
    const auto answered = [this](const Mail_SendGuild::Result& reply) {
        // The player may have lost his guild since the tab was selected. The letter stays here
        // too.
        if (reply.error == Mail_SendGuild::Error::NoGuild) {
            return Toast::ShowMsg(Toast::Key("guild.notjoined"));
        }
        onSent();
    };
    ask(this, request, answered, unanswered());
}

void MailWriteMsgWindow::onSent() {
    for (TextInput* const each : {title.get(), msg.get()}) each->setText("");
    // Also empties and unlocks the receiver, so the next letter starts blank.
    setToGuild(false);
    Close();
}

} // namespace game
