// What those who lead a guild do for it: its notices, who may join, and how its funds are shared.
#include "messages/guild/GuildManagement.h"

#include "core/definitions/TextLength.h"
#include "core/ids/Uid.h"
#include "core/text/BadWordMain.h"
#include "core/text/Utf16.h"
#include "data/parameters/GuildParameters.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Guilds.h"
#include "server/subjects/Mailbox.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;
using JoinType = GuildSchema::JoinType;

// --- Notices, and who may join ---

void requireNotice(const Player& player, const Text& text, int32_t longest) {
    // A text of exactly the longest length still passes.
    const bool isBad = player.server.badWords().checkBadWordNew(text.get());
    require(!isBad && utf16Length(text.get()) <= longest, "guild.badnotice");
}

std::shared_ptr<GuildChatItem> chatNotice(const Player& player, const Text& text) { // null for none
    if (text.empty()) return nullptr;
    const auto notice = std::make_shared<GuildChatItem>();
    // Each call takes a new id, so even the same text set again becomes a new notice.
    notice->chatNid = Uid::genUnique();
    notice->senderId = player.team->Id();
    notice->senderName = player.team->Name();
    notice->msg = text;
    return notice;
}

// All checks come before the first change, so a refused request leaves the guild as it was. The
// notice and the chat notice have different limits.
void changeOption(Player& player, const GuildChangeOption& request, GuildChangeOption::Result& reply) {
    Guild& guild = GuildLife::need(player, GuildRights::lead);
    requireNotice(player, request.notice, TextLength::GuildNotice);
    requireNotice(player, request.chatNotice, TextLength::GuildChat);
    // The join type comes from the request and may hold any number. The test relies on Open being
    // the lowest and InviteOnly the highest value of the enum.
    const bool isJoinType = request.joinType >= JoinType::Open && request.joinType <= JoinType::InviteOnly;
    require(isJoinType && request.limitLevel >= 0, "guild.badoption");

    // The old values are kept for the comparison at the end, since the guild already holds the new
    // ones by then.
    const JoinType before = std::exchange(guild.info.joinType, request.joinType);
    const int32_t levelBefore = std::exchange(guild.info.joinReqLevel, request.limitLevel);
    guild.info.notice = reply.notice = request.notice;
    guild.chatNotice = chatNotice(player, request.chatNotice);
    reply.chatNotice = request.chatNotice;
    reply.joinType = request.joinType;
    reply.limitLevel = request.limitLevel;
    reply.guildId = guild.Id();
    // The guild is told with the reply itself, so its fields must be filled before this.
    GuildLife::tell(player.server, guild, reply, &player);
    const auto report = [&](GuildNewsType type, int32_t now) {
        GuildLife::report(player.server, guild, type, 0, {}, now);
    };
    // Only a real change becomes guild news. One request can give two reports, or none when just
    // the notices differ.
    if (before != request.joinType)
        report(GuildNewsType::ChangeJoinType, static_cast<int32_t>(request.joinType));
    if (levelBefore != request.limitLevel) report(GuildNewsType::ChangeLimitLevel, request.limitLevel);
}

// --- Its funds ---

RewardInfo shareOf(RewardType type, int32_t amount) {
    RewardInfo share;
    // Crystals have their own setter, which also takes a platform and a reason. Other types are
    // added as plain points.
    if (type == RewardType::Crystal) {
        share.SetCrystalReward(Platform::Character, amount, "guildtax");
    } else {
        share.points.edit().Add(type, amount);
    }
    return share;
}

// The member finds it in a mail.
void distribute(Player& player, const GuildDistributeTax& request, GuildDistributeTax::Result& reply) {
    // Who may share out the funds is set in the guild rules, not fixed here as it is for the other
    // requests.
    Guild& guild = GuildLife::need(player, GuildLife::rules().taxDistributer);
    const auto member = guild.findMember(request.memberid);
    // findMember also finds those who still wait to be let in, so being found is not enough to get
    // a share.
    require(member && member->isMember(GuildMemberType::Member), "guild.nomember");
    const RewardType type = request.pointType;
    const bool isShared =
        type == RewardType::Crystal || type == RewardType::Gold || type == RewardType::Topaz;
    require(isShared && request.distribution > 0, "guild.badshare");
    // This keeps the funds from going below zero: with 500 in them, a share of 200 leaves 300, and
    // one of 600 is refused.
    require(guild.info.HasPoint(type, request.distribution), "guild.poor");

    const auto letter = Mailbox::write(member->teamId, MailType::CastleTaxDistributed);
    Mailbox::enclose(*letter, shareOf(type, request.distribution));
    // The funds are reduced only after this, so a refused letter costs the guild nothing.
    Mailbox::send(player.server, letter); // refuses a character that is gone
    guild.info.SetPoint(type, guild.info.GetPoint(type) - request.distribution);
    // Must follow the deduction, or the guild would be told the old balance.
    GuildLife::tellFunds(player.server, guild);
    const auto card = GuildLife::cardOf(player.server, member->teamId);
    reply.guildId = guild.Id();
    reply.memberid = member->teamId;
    // There may be no card for the member. The name is then empty, and the share still goes
    // through.
    reply.memberName = card ? card->teamName : Text();
    reply.pointType = type;
    reply.distribution = request.distribution;
    reply.mailId = letter->Id;
    GuildLife::report(player.server, guild, GuildNewsType::CastleTaxDistributedWithType, member->teamId,
                      *reply.memberName, request.distribution, static_cast<int32_t>(type));
}

// Of this game week. Only whoever owns the guild looks into that.
void histories(Player& player, const GuildGetDonateHistories& request,
               GuildGetDonateHistories::Result& reply) {
    reply.histories = GuildLife::need(player, GuildRights::own).GetDonateHistory(request.teamId, 0);
}

const Answers management(changeOption, distribute, histories);

} // namespace
} // namespace game
