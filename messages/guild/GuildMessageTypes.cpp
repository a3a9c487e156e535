#include "messages/guild/GuildManagement.h"
#include "messages/guild/GuildMembership.h"
#include "messages/guild/Guilds.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGuildMessages(SerializerBinder& binder) {
    binder.bind<GuildGetList, GuildGetList::Result, GlobalGuildGet, GlobalGuildGet::Result>();
    binder.bind<G2G_GlobalGuildGet, G2G_GlobalGuildGet::Result>();
    binder.bind<GuildGetBasicInfo, GuildGetBasicInfo::Result>();
    binder.bind<GuildGetMemberInfo, GuildGetMemberInfo::Result, GetGuildHistory, GetGuildHistory::Result>();
    binder.bind<GuildCreate, GuildCreate::Result, GuildDestroy, GuildDestroy::Result>();
    binder.bind<GuildChangeMark, GuildChangeMark::Result, GuildChangeOption, GuildChangeOption::Result>();
    binder.bind<GuildChangeMemberClassType, GuildChangeMemberClassType::Result>();
    binder.bind<GuildBanMember, GuildBanMember::Result>();
    binder.bind<GuildRequestJoin, GuildRequestJoin::Result, GuildRequestJoin::Notify>();
    binder.bind<GuildLeave, GuildLeave::Result, GuildInfoChangedNotify, GuildNewsNotify>();
}

} // namespace game
