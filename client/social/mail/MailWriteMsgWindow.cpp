#include "client/social/mail/MailWriteMsgWindow.h"

#include "client/ui/windows/Window.h"
#include "core/definitions/TextLength.h"
#include "messages/chat/SendMail.h"

namespace game {

using NetMsg::Mail_SendMsg;

AUTHORED(MailWriteMsgWindow, WidgetWindow, receiver, title, msg, Btn_Send, Btn_Close)

void MailWriteMsgWindow::onCreate() {
    title->limit = TextLength::MailTitle;
    msg->limit = TextLength::MailText;
    receiver->limit = TextLength::TeamName;
    onClick(Btn_Send, [this] { OnSend(); });
    onClick(Btn_Close, [this] { Close(); });
}

void MailWriteMsgWindow::OnSend() {
    if (title->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.notitle"));
    if (msg->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.nomsg"));
    if (receiver->text().empty()) return Toast::ShowMsg(Toast::Key("sendmail.noreceiver"));
    Mail_SendMsg request;
    request.title = title->text();
    request.receiverName = receiver->text();
    request.msg = msg->text();
    ask(this, request, [this](const Mail_SendMsg::Result& reply) {
        if (reply.error == Mail_SendMsg::Error::NoReceiver) {
            return Toast::ShowMsg(Toast::Key("sendmail.invalidreceiver"));
        }
        for (TextInput* const each : {receiver.get(), title.get(), msg.get()}) each->setText("");
        Close();
    });
}

} // namespace game
