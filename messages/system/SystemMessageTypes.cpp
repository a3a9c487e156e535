/*
 * Binds the system messages that travel on their own. Announcements such as PkNotify are not
 * listed, as SystemMsgFactory finds their classes by name.
 */
#include "messages/system/Notices.h"
#include "messages/system/ServerCommand.h"
#include "messages/system/SystemMsgNotify.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindSystemMessages(SerializerBinder& binder) {
    binder.bind<SystemMsgNotify, CheatServerCommand, CheatServerCommand::Result>();
    binder.bind<GetNoticeList, GetNoticeList::Result, Notice_DirectMsg, Notice_DeleteMsg>();
}

} // namespace game
