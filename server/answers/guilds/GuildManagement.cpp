// What those who lead a guild do for it: its notices, who may join, and how its funds are shared.
#include "messages/guild/GuildManagement.h"

#include <algorithm>
#include <map>

#include "core/definitions/TextLength.h"
#include "core/ids/Uid.h"
#include "core/text/BadWordMain.h"
#include "core/text/ChatText.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/guilds/GuildFunds.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/social/Mailbox.h"

namespace game {
namespace {

using namespace NetMsg;
using JoinType = GuildSchema::JoinType;

// --- Notices, and who may join ---

// The notice in its lines, without the markup that labels would follow.
Text needNotice(const Player& player, const Text& written, int32_t longest) {
    std::string text;
    for (const std::string_view line : split(written.get(), '\n')) {
        if (line.data() != written->data()) text += '\n';
        text += ChatText::plain(line);
    }
    const bool isBad = player.server.badWords().checkBadWordNew(text);
    require(!isBad && utf16Length(text) <= longest, "guild.badnotice");
    return text;
}

std::shared_ptr<GuildChatItem> chatNotice(const Player& player, const Text& text) { // null for none
    if (text.empty()) return nullptr;
    const auto notice = std::make_shared<GuildChatItem>();
    notice->chatNid = Uid::genUnique();
    notice->senderId = player.team->Id();
    notice->senderName = player.team->Name();
    notice->msg = text;
    return notice;
}

void changeOption(Player& player, const GuildChangeOption& request, GuildChangeOption::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::lead);
    const Text notice = needNotice(player, request.notice, TextLength::GuildNotice);
    const Text inChat = needNotice(player, request.chatNotice, TextLength::GuildChat);
    const Text inChatBefore = guild.chatNotice ? guild.chatNotice->msg : Text();
    if (notice != guild.info.notice || inChat != inChatBefore) Operators::needVoice(player);
    const bool isJoinType = request.joinType >= JoinType::Open && request.joinType <= JoinType::InviteOnly;
    require(isJoinType && request.limitLevel >= 0, "guild.badoption");

    const JoinType before = std::exchange(guild.info.joinType, request.joinType);
    const int32_t level = std::max(request.limitLevel, 1); // nobody is below it, so 0 is no news
    const int32_t levelBefore = std::exchange(guild.info.joinReqLevel, level);
    guild.info.notice = reply.notice = notice;
    guild.chatNotice = chatNotice(player, inChat);
    reply.chatNotice = inChat;
    reply.joinType = request.joinType;
    reply.limitLevel = level;
    reply.guildId = guild.Id();
    GuildLife::tell(player.server, guild, reply, &player);
    const auto report = [&](GuildNewsType type, int32_t now) {
        GuildLife::report(player.server, guild, type, 0, {}, now);
    };
    if (before != request.joinType)
        report(GuildNewsType::ChangeJoinType, static_cast<int32_t>(request.joinType));
    if (levelBefore != level) report(GuildNewsType::ChangeLimitLevel, level);
}

// --- Its funds ---

// Of who gets them, by who gives them: no leader uses up the turns of another.
const CharacterState<std::map<uint64_t, Pace>> sharePaces("sharepaces");

// The member finds it in a mail.
void distribute(Player& player, const GuildDistributeTax& request, GuildDistributeTax::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildLife::rules().taxDistributer);
    const auto member = guild.findMember(request.memberid);
    require(member && member->isMember(GuildMemberType::Member), "guild.nomember");
    const RewardType type = request.pointType;
    const bool isShared = std::ranges::count(GuildFunds::shared, type) > 0;
    require(isShared && request.distribution > 0, "guild.badshare");
    require(guild.info.HasPoint(type, request.distribution), "guild.poor");

    Mailbox::needRoom(player.server, member->teamId); // refuses a character that is gone
    Pace& pace = sharePaces.of(player.server, member->teamId)[player.team->Id()];
    require(pace.allows(10, 3600), "request.toooften");
    const auto letter =
        GuildFunds::send(player.server, guild, member->teamId, type, request.distribution, &player);
    GuildLife::tellFunds(player.server, guild);
    const auto card = GuildLife::cardOf(player.server, member->teamId);
    reply.guildId = guild.Id();
    reply.memberid = member->teamId;
    reply.memberName = card ? card->teamName : Text();
    reply.pointType = type;
    reply.distribution = request.distribution;
    reply.mailId = letter->Id;
    GuildLife::report(player.server, guild, GuildNewsType::CastleTaxDistributedWithType, member->teamId,
                      *reply.memberName, request.distribution, static_cast<int32_t>(type));
}

// The latest of this game week. Only whoever owns the guild looks into that.
void histories(Player& player, const GuildGetDonateHistories& request,
               GuildGetDonateHistories::Result& reply) {
    constexpr int32_t most = 200; // thousands are too many for a packet
    reply.histories = GuildLife::need(player, GuildRights::own).GetDonateHistory(request.teamId, most);
}

const Answers management(ContentLockType::Guild, changeOption, distribute, histories);

} // namespace
} // namespace game
