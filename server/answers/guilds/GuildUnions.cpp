// How guilds ally with each other.
#include "server/subjects/guilds/GuildUnions.h"

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "battle/monsters/Monster.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/social/ChatGroups.h"

namespace game {

using namespace NetMsg;
using Union = GuildUnionSchema;
using Type = Union::UnionType;
using Error = Union::UnionErrorType;

static bool has(const Union& each, uint64_t guildId) {
    return each.fromGuildId == guildId || each.toGuildId == guildId;
}

std::shared_ptr<Union> GuildUnions::find(uint64_t unionUid) const {
    const auto found = std::ranges::find(all, unionUid, [](const auto& each) { return each->unionUid; });
    return found == all.end() ? nullptr : *found;
}
std::shared_ptr<Union> GuildUnions::between(uint64_t guildId, uint64_t by) const {
    const auto found = std::ranges::find_if(
        all, [&](const auto& each) { return each->toGuildId == guildId && each->fromGuildId == by; });
    return found == all.end() ? nullptr : *found;
}
bool GuildUnions::areUnited(uint64_t guildId1, uint64_t guildId2) const {
    return std::ranges::any_of(
        all, [&](const auto& each) { return each->CheckUnionComplete(guildId1, guildId2); });
}
bool GuildUnions::isFull(uint64_t guildId) const {
    return std::ranges::count_if(all, [&](const auto& each) {
               return has(*each, guildId) && each->unionType == Type::Complete;
           }) >= most;
}

GuildUnionList::Result GuildUnions::listFor(const Player& player) {
    GuildUnionList::Result list;
    const auto guild = guilds.seenBy(player).of(player.team->Id());
    for (const auto& each : guildUnions.seenBy(player).all) {
        if (guild && has(*each, guild->Id())) list.unions.edit().push_back(each);
    }
    return list;
}

namespace {

// --- What both guilds hear ---

// Tells both guilds. The message says which one has done it.
template <class Message>
void tellBoth(GameServer& server, const Union& about, uint64_t by, Message message,
              const Player* except = nullptr) {
    message.guildId = by;
    message.reqPacketIdx = -1;
    for (const uint64_t id : {about.fromGuildId, about.toGuildId}) {
        if (const auto guild = guilds.of(server).find(id))
            GuildLife::tellMembers(server, *guild, message, except);
    }
}

// Adds a line to the news of both guilds. The type for the other guild always follows the one for the guild
// that has done it.
void report(GameServer& server, uint64_t by, uint64_t other, GuildNewsType done) {
    const auto first = guilds.of(server).find(by), second = guilds.of(server).find(other);
    if (!first || !second) return;
    const GuildNewsType received{static_cast<int32_t>(done) + 1};
    GuildLife::report(server, *first, done, other, *second->Name());
    GuildLife::report(server, *second, received, by, *first->Name());
}

void forget(GameServer& server, uint64_t unionUid) {
    std::erase_if(guildUnions.of(server).all, [&](const auto& each) { return each->unionUid == unionUid; });
}

// --- A request, and how it ends ---

Error whyNot(const GuildUnions& unions, uint64_t own, uint64_t target) {
    if (own == target) return Error::eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_SELF;
    if (unions.between(target, own) || unions.areUnited(own, target))
        return Error::eWRAP_QUERY_RESULT_FAIL_GUILD_UNION_STATE;
    return Error::None;
}

// Ends an alliance or a request by itself, as when one of the guilds has ended, and tells the other one.
void endWithGuild(GameServer& server, const Union& left, uint64_t ended) {
    forget(server, left.unionUid);
    if (left.unionType == Type::Complete) {
        GuildUnionDestroy::Result news;
        news.unionUid = left.unionUid;
        return tellBoth(server, left, ended, news);
    }
    GuildUnionReuqestAutoCancel::Result news;
    news.unionUids.edit().push_back(left.unionUid);
    tellBoth(server, left, 0, news);
}

// Makes room for a request. Of too many, which no packet could hold, that of the least guild is dropped:
// otherwise newly founded ones could hide those of all others.
void makeRoomAt(GameServer& server, const Guild& target, const Guild& asking) {
    constexpr std::size_t mostAsking = 50;
    std::vector<std::pair<int32_t, std::shared_ptr<Union>>> waiting; // by the experience of who asks
    for (const auto& each : guildUnions.seenBy(server).all) {
        if (each->toGuildId != target.Id() || each->unionType != Type::Request) continue;
        const auto from = guilds.seenBy(server).find(each->fromGuildId);
        waiting.emplace_back(from ? from->Exp() : 0, each);
    }
    if (waiting.size() < mostAsking) return;
    const auto least = std::ranges::min_element(waiting, {}, [](const auto& each) { return each.first; });
    require(least->first < asking.Exp(), "family.toomany");
    endWithGuild(server, *least->second, 0);
}

// How often a guild asks the same other one. All members of that read each request in their chat, also when
// it is withdrawn, and they can block nobody for it.
const SharedState<std::map<std::pair<uint64_t, uint64_t>, Pace>> requestsToOne("unionrequeststoone");

void ask(Player& player, const GuildUnionRequest& request, GuildUnionRequest::Result& reply) {
    const Guild& guild = GuildLife::need(player, GuildRights::lead);
    const auto target = guilds.seenBy(player).find(request.targetGuildId);
    require(target != nullptr, "guild.notfound");
    GuildUnions& unions = guildUnions.of(player);
    reply.guildId = guild.Id();
    reply.errorCode = static_cast<int32_t>(whyNot(unions, guild.Id(), request.targetGuildId));
    if (reply.errorCode != 0) return;
    // Clients show the same text for each code.
    require(!unions.isFull(guild.Id()) && !unions.isFull(target->Id()), "guildunion.full");
    constexpr std::ptrdiff_t mostOpen = 10; // they wait until somebody answers
    const auto isOpen = [&](const auto& each) {
        return each->fromGuildId == guild.Id() && each->unionType == Type::Request;
    };
    require(std::ranges::count_if(unions.all, isOpen) < mostOpen, "family.toomany");
    require(requestsToOne.of(player)[{guild.Id(), target->Id()}].allows(3, 3600), "request.toooften");
    makeRoomAt(player.server, *target, guild);
    const auto made = unions.all.emplace_back(std::make_shared<Union>());
    made->Id = made->unionUid = Uid::genUnique();
    made->fromGuildId = guild.Id();
    made->toGuildId = request.targetGuildId;
    made->UnionComplete(Type::Request, TimeUtil::GetCurrentUSec());
    reply.guildUnion = made;
    tellBoth(player.server, *made, guild.Id(), reply, &player);
    report(player.server, guild.Id(), made->toGuildId, GuildNewsType::Union_Request);
}

// Makes an alliance out of a request. If the other guild has asked for the same, that request ends.
GuildUnionComplete::Result unite(GameServer& server, Union& request) {
    GuildUnions& unions = guildUnions.of(server);
    GuildUnionComplete::Result done;
    done.deleteReversUnion = unions.between(request.fromGuildId, request.toGuildId);
    if (done.deleteReversUnion) forget(server, done.deleteReversUnion->unionUid);
    request.UnionComplete(Type::Complete, TimeUtil::GetCurrentUSec());
    done.guildUnion = unions.find(request.unionUid);
    done.guildId = request.toGuildId;
    return done;
}

// A request that the player's guild may answer, or withdraw if it is its own.
std::shared_ptr<Union> needRequest(const Player& player, uint64_t unionUid, uint64_t Union::*side) {
    const Guild& guild = GuildLife::need(player, GuildRights::lead);
    const auto found = guildUnions.of(player).find(unionUid);
    require(found && found->unionType == Type::Request && (*found).*side == guild.Id(), "guildunion.gone");
    return found;
}

void accept(Player& player, const GuildUnionComplete& request, GuildUnionComplete::Result& reply) {
    const auto asked = needRequest(player, request.unionUid, &Union::toGuildId);
    const GuildUnions& unions = guildUnions.seenBy(player);
    require(!unions.isFull(asked->toGuildId) && !unions.isFull(asked->fromGuildId), "guildunion.full");
    const auto done = unite(player.server, *asked);
    reply.guildId = done.guildId;
    reply.guildUnion = done.guildUnion;
    reply.deleteReversUnion = done.deleteReversUnion;
    tellBoth(player.server, *asked, asked->toGuildId, done, &player);
    report(player.server, asked->toGuildId, asked->fromGuildId, GuildNewsType::Union_Complete);
}

// Refuses the request unless all of them may end so.
template <class Request, class Reply>
void endRequests(Player& player, const Request& request, Reply& reply, uint64_t Union::*side,
                 GuildNewsType done) {
    constexpr std::size_t most = 100;
    require(!request.unionUids.empty() && request.unionUids.size() <= most, "guildunion.gone");
    std::vector<std::shared_ptr<Union>> ended;
    for (const uint64_t unionUid : request.unionUids) ended.push_back(needRequest(player, unionUid, side));
    reply.guildId = (*ended[0]).*side;
    reply.unionUids = request.unionUids;
    for (const auto& each : ended) {
        if (!guildUnions.of(player).find(each->unionUid)) continue; // it was named twice
        forget(player.server, each->unionUid);
        Reply news;
        news.unionUids.edit().push_back(each->unionUid);
        tellBoth(player.server, *each, reply.guildId, news, &player);
        const bool isOwn = each->fromGuildId == reply.guildId;
        report(player.server, reply.guildId, isOwn ? each->toGuildId : each->fromGuildId, done);
    }
}
void withdraw(Player& player, const GuildUnionRequestCancel& request,
              GuildUnionRequestCancel::Result& reply) {
    endRequests(player, request, reply, &Union::fromGuildId, GuildNewsType::Union_Request_Cancel);
}
void reject(Player& player, const GuildUnionRequestReject& request, GuildUnionRequestReject::Result& reply) {
    endRequests(player, request, reply, &Union::toGuildId, GuildNewsType::Union_Request_Reject);
}

void end(Player& player, const GuildUnionDestroy& request, GuildUnionDestroy::Result& reply) {
    const Guild& guild = GuildLife::need(player, GuildRights::lead);
    const auto ended = guildUnions.of(player).find(request.unionUid);
    const bool isIts = ended && ended->unionType == Type::Complete && has(*ended, guild.Id());
    require(isIts, "guildunion.gone");
    forget(player.server, ended->unionUid);
    reply.guildId = guild.Id();
    reply.unionUid = ended->unionUid;
    tellBoth(player.server, *ended, guild.Id(), reply, &player);
    const bool isFrom = ended->fromGuildId == guild.Id();
    report(player.server, guild.Id(), isFrom ? ended->toGuildId : ended->fromGuildId,
           GuildNewsType::Union_Destroy);
}

// --- What is shown ---

// Tells about guilds in the order asked.
void info(Player& player, const GuildUnionReuqestInfo& request, GuildUnionReuqestInfo::Result& reply) {
    constexpr std::size_t most = 200;
    require(request.guildIds.size() <= most, "guild.notfound");
    for (const uint64_t id : request.guildIds) {
        const auto guild = guilds.seenBy(player).find(id);
        require(guild != nullptr, "guild.notfound");
        reply.guilds.edit().push_back({guild, &guild->info});
        reply.guildsMemberCounts.edit().push_back(guild->getMemberCount());
    }
}
void list(Player& player, const GuildUnionList&, GuildUnionList::Result& reply) {
    reply.unions = GuildUnions::listFor(player).unions;
}

// --- By itself ---

// Guilds without players agree, once they have thought it over.
bool isAgreed(const GuildUnions& unions, const GuildUnionSchema& asked, const Guild& to) {
    constexpr uint32_t thinking = 20; // seconds
    return asked.unionType == Type::Request && SampleGuilds::decidesFor(to) &&
           TimeUtil::GetCurrentUSec() >= asked.changeTime + thinking && !unions.isFull(asked.toGuildId) &&
           !unions.isFull(asked.fromGuildId);
}

void attend(GameServer& server) {
    const GuildUnions& unions = guildUnions.seenBy(server);
    for (const auto& each : std::vector(unions.all)) {
        const auto from = guilds.seenBy(server).find(each->fromGuildId);
        const auto to = guilds.seenBy(server).find(each->toGuildId);
        if (!from || !to) {
            endWithGuild(server, *each, from ? each->toGuildId : each->fromGuildId);
        } else if (isAgreed(unions, *each, *to)) {
            tellBoth(server, *each, to->Id(), unite(server, *each));
            report(server, to->Id(), from->Id(), GuildNewsType::Union_Complete);
        }
    }
}
const Chore masters(attend, Chore::onceInSecond);

// --- In battles allies are friends. Their clients see it so, and they could not strike back ---

class Allies : public IUnionChecker {
public:
    bool IsUnion(const Monster& m1, const Monster& m2) const override {
        return all.contains(std::minmax(m1.getGuildId(), m2.getGuildId()));
    }
    inline static std::set<std::pair<uint64_t, uint64_t>> all; // the lower id first
};
// Lets battles know which guilds are allies. A client in the same process has set this already, and knows the
// allies of its only player.
void tellBattles(GameServer& server) {
    if (!FieldData::unionChecker) FieldData::unionChecker = std::make_unique<Allies>();
    const auto before = std::exchange(Allies::all, {});
    for (const auto& each : guildUnions.seenBy(server).all) {
        if (each->unionType == Type::Complete)
            Allies::all.insert(std::minmax(each->fromGuildId, each->toGuildId));
    }
    if (Allies::all == before) return;
    for (Player* const player : server.playing()) { // whoever fights an ally now is none until it is over
        if (WaysOut::isFighting(*player)) player->changed();
    }
}
const Chore allies(tellBattles);

const ChatGroups::Told united(ChatGroups::areUnited, [](GameServer& server, uint64_t one, uint64_t other) {
    return guildUnions.seenBy(server).areUnited(one, other);
});

const Answers unions(ContentLockType::GuildUnion, ask, accept);
const Answers standingUnions(withdraw, reject, end, info, list);

} // namespace
} // namespace game
