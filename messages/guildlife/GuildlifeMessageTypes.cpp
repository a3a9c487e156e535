#include "messages/guildlife/GuildChat.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/guildlife/GuildMemberContributionNotify.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindGuildlifeMessages(SerializerBinder& binder) {
    binder.bind<GuildMemberContributionNotify>();
    binder.bind<GuildChat, GuildChat::Result, GuildUnionChat, GuildUnionChat::Result>();
    binder.bind<GuildChatHistory, GuildChatHistory::Result>();
    binder.bind<GuildDonate, GuildDonate::Result, GuildGetDonateHistories, GuildGetDonateHistories::Result>();
    binder.bind<GuildAttendance, GuildAttendance::Result, GuildDistributeTax, GuildDistributeTax::Result>();
    binder.bind<GuildSkylightNotify>();
}

} // namespace game
