/*
 * Registers the messages of chat, server texts and mail with the binder it is given. ChatLinkType
 * is not among them, being an enum that does not travel, nor is Mail_ReceiveReward::ResultElem,
 * which goes inside its Result.
 */
#include "messages/chat/Chat.h"
#include "messages/chat/Mailbox.h"
#include "messages/chat/SendMail.h"
#include "messages/chat/ServerMsgNotify.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindChatMessages(SerializerBinder& binder) {
    binder.bind<ChatChannelNotify, ChatPublic, ChatPublic::Result, ChatWorld, ChatWorld::Result>();
    binder.bind<ChatWhisper, ChatWhisper::Result, LobbyAnimation, LobbyAnimation::Result>();
    // This one and ServerMsgNotify have no Result to be bound with.
    binder.bind<GachaSystemMsgNotify>();
    binder.bind<ServerMsgNotify>();
    binder.bind<Mail_GetStatus, Mail_GetStatus::Result, Mail_GetList, Mail_GetList::Result>();
    binder.bind<Mail_NewMail, Mail_NewMail::Result, Mail_Read, Mail_Read::Result>();
    binder.bind<Mail_Delete, Mail_Delete::Result, Mail_ReceiveReward, Mail_ReceiveReward::Result>();
    binder.bind<Mail_SendMsg, Mail_SendMsg::Result, Mail_SendGuild, Mail_SendGuild::Result>();
}

} // namespace game
