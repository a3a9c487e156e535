// Players see which of their friends are online, and where.
#include <set>
#include <utility>

#include "core/time/TimeUtil.h"
#include "messages/family/FamilyMembers.h"
#include "messages/friends/Friends.h"
#include "messages/friends/SocialMembers.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/AmongEnemies.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/deaths/MissedKill.h"
#include "server/subjects/contests/MissedDuel.h"
#include "server/subjects/social/Families.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;

// What a client knows of its friends since it has asked.
struct Told {
    bool hasAsked = false;
    bool lacksMissed = false; // requests that came while he was away
    std::map<uint64_t, std::shared_ptr<SocialMember>> friends;
};
const AccountState<Told> told("socialgroup");

std::shared_ptr<SocialMember> memberOf(const Player& player) {
    auto member = std::make_shared<SocialMember>();
    member->teamId = player.team->Id();
    member->teamName = player.team->Name();
    member->fieldId = player.fieldId;
    member->battleStateId = player.battle ? player.battle->simulation.id() : 0; // on his way
    return member;
}

List<std::shared_ptr<SocialMember>> friendsOnline(const Player& player) {
    std::vector<std::shared_ptr<SocialMember>> online;
    for (const auto& each : friends.of(player).list) {
        const bool isFriend = each->type == FriendType::Friend;
        const Player* const other = isFriend ? player.server.findPlayer(each->id) : nullptr;
        if (other && !isBlockedBy(other, player)) online.push_back(memberOf(*other));
    }
    return online;
}

// What a character was asked for by the time of its last sign-in. Somebody may ask again, or for another
// thing.
struct Asked {
    std::set<std::shared_ptr<const void>> requests;
};
const CharacterState<Asked> asked("askedwhileaway");

// Whether a proposal or an adoption waits for this character's answer. A child is asked after both parents.
bool waitsFor(const FamilySchema& request, uint64_t own) {
    using enum FamilyState;
    if (request.state == ADOPTREQUEST_HEAD) return request.spouseId == own;
    if (request.state == ADOPTREQUEST_SPOUSE) return request.char_nid == own;
    return request.state == REQUESTED && request.family_nid == own;
}

// Tells a player of requests that came while he was away, and of the duel or fight in which he lost his line.
// Clients show only news that reach them while they play. Of many who want to be his friends he hears of the
// last one.
void tellMissed(Player& player) {
    if (const auto kill = std::exchange(missedKill.of(player).news, nullptr)) {
        TeamTable& record = player.team->team; // which may have changed since: his client takes it from here
        kill->pkDeathCount = record.GetPkDeathCount(TimeUtil::GetCurrentUSec());
        kill->pkDeathTime = record.pkDeathTime;
        player.push(*kill);
    }
    if (const auto duel = std::exchange(missedDuel.of(player).result, nullptr)) player.push(*duel);
    const uint64_t own = player.team->Id();
    auto& requests = asked.of(player).requests;
    const auto known = std::exchange(requests, {});
    const auto isNew = [&](const auto& request) {
        requests.insert(request);
        return !known.contains(request);
    };
    FriendListAddNotify wish;
    for (const auto& each : friends.of(player).list) {
        if (each->type == FriendType::Requested && isNew(each)) wish.friend_ = each;
    }
    if (wish.friend_) player.push(wish);
    for (const auto& each : families.seenBy(player).relations) {
        if (!waitsFor(*each, own) || !isNew(each)) continue;
        FamilyAddRequestNotify request;
        request.request = each;
        player.push(request);
    }
}

// Brings the questions that he has missed, but not among enemies. They could ask him while his line is lost
// in a fight, and he would answer when he is back by the tap that was meant for a skill.
void bringMissed(Player& player, Told& known) {
    if (known.lacksMissed && !isAmongEnemies(player)) tellMissed(player);
    known.lacksMissed &= isAmongEnemies(player);
}

void list(Player& player, const SocialMembers&, SocialMembers::Result& reply) {
    reply.data = std::make_shared<SocialGroupInfo>();
    reply.data->members = friendsOnline(player);
    Told& known = told.of(player);
    known = {true, true, {}};
    for (const auto& each : reply.data->members) known.friends[each->teamId] = each;
    bringMissed(player, known);
}

template <class News>
void push(Player& player, const std::shared_ptr<SocialMember>& member) {
    News news;
    news.member = member;
    player.push(news);
}

void tellChanges(Player& player, Told& known) {
    const auto before = std::exchange(known.friends, {});
    for (const auto& member : friendsOnline(player)) {
        known.friends[member->teamId] = member;
        const auto was = before.find(member->teamId);
        if (was == before.end()) {
            push<SocialMemberEnterNotify>(player, member);
        } else if (was->second->battleStateId != member->battleStateId ||
                   was->second->teamName != member->teamName) {
            push<SocialMemberBattleStateNotify>(player, member);
        }
    }
    for (const auto& [teamId, member] : before) {
        if (known.friends.contains(teamId)) continue;
        SocialMemberLeaveNotify news;
        news.teamId = teamId;
        player.push(news);
    }
}

void watch(GameServer& server) {
    for (const auto& [connection, player] : server.players) {
        if (!player->isPlaying || !player->team || !player->battle) continue;
        Told& known = told.of(*player);
        if (!known.hasAsked) continue;
        tellChanges(*player, known);
        bringMissed(*player, known);
    }
}

const Answers members(list);
const Chore watching(watch, Chore::onceInSecond); // all friends of all players are many

} // namespace

void forgetOnline(const Player& player, uint64_t friendId) {
    told.of(player).friends.erase(friendId);
}

} // namespace game
