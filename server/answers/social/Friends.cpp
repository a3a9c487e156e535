// Friends, and how players become that.
#include "messages/friends/Friends.h"

#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/guilds/SampleGuilds.h"
#include "server/subjects/social/Friends.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;

// --- Their lists. Who plays hears of each change ---

void set(GameServer& server, uint64_t whose, uint64_t friendId, FriendType type) {
    auto& list = friends.of(server, whose).list.edit();
    const auto info = std::make_shared<FriendInfo>();
    info->id = friendId;
    info->type = type;
    // A known id keeps its place in the list and gets a new object, an unknown one goes to the
    // end. forgetOldWish relies on that order to find the oldest request.
    const auto known = std::ranges::find(list, friendId, &FriendInfo::id);
    if (known == list.end()) {
        list.push_back(info);
    } else {
        *known = info;
    }
    FriendListAddNotify news;
    news.friend_ = info;
    if (Player* const player = server.findPlayer(whose)) player->push(news);
}

void remove(GameServer& server, uint64_t whose, uint64_t friendId, FriendEventType how) {
    Friends& known = friends.of(server, whose);
    FriendListRemoveNotify news;
    news.friendId = friendId;
    // Must be read before the erase, which takes the entry and its type away.
    news.type = known.typeOf(friendId);
    news.eventType = how;
    std::erase_if(known.list.edit(), [=](const auto& each) { return each->id == friendId; });
    Player* const player = server.findPlayer(whose);
    if (!player) return;
    forgetOnline(*player, friendId);
    player->push(news);
}

// --- Requests ---

std::ptrdiff_t mostFriends() {
    return Data::LoadedTable<GameParameters>().friend_.maxFriendNum;
}

// Throws `otherwise` when the list is full. Requests of strangers do not count.
void needRoom(const Friends& known, const char* otherwise) {
    // The player's own open requests (Requesting) do count. So his place is taken when he asks,
    // and add need not check his list again when the other accepts.
    const auto isHis = [](const auto& each) { return each->type != FriendType::Requested; };
    require(std::ranges::count_if(known.list, isHis) < mostFriends(), otherwise);
}

// Drops an old request when there are too many. Those of beginners go first, because a program can make any
// number of them.
void forgetOldWish(GameServer& server, uint64_t whose, const TeamInfo& asking) {
    const auto& list = *friends.of(server, whose).list;
    // Requests are counted apart from the rest but against the same limit: with 50, a list can
    // hold 50 of them beside 50 other entries.
    if (std::ranges::count(list, FriendType::Requested, &FriendInfo::type) < mostFriends()) return;
    const auto isBeginners = [&](const auto& each) {
        const auto team = each->type == FriendType::Requested ? server.accounts.character(each->id) : nullptr;
        // A request whose character is gone counts as a beginner's, so it can be dropped early
        // too.
        return each->type == FriendType::Requested && (!team || isBeginner(*team));
    };
    auto first = std::ranges::find_if(list, isBeginners);
    if (first == list.end()) {
        // No request of a beginner is left to drop. A beginner who asks is refused before anything
        // changes; anybody else displaces the oldest request.
        require(!isBeginner(asking), "friend.hisfull");
        first = std::ranges::find(list, FriendType::Requested, &FriendInfo::type);
    }
    // Copied, because remove erases the entry that first points to.
    const uint64_t oldest = (*first)->id;
    remove(server, whose, oldest, FriendEventType::Cancel);
    // The asker's Requesting entry is the counterpart of the dropped one. Left behind, it would
    // take up his room and make add answer friend.already.
    if (server.accounts.character(oldest)) remove(server, oldest, whose, FriendEventType::Me);
}

const CharacterState<Pace> asked("friendpace");

// All players whom he has ever accepted. For tasks each one counts only once.
struct Accepted {
    // Kept apart from the friend list, so ending a friendship and accepting the same player again
    // does not count twice.
    List<uint64_t> ids;
    void sync(ISynchronizer& s) { s.sync("ids", ids); }
};
const CharacterState<Accepted> accepted("acceptedfriends");

void countAccepted(Player& player, uint64_t whom) {
    List<uint64_t>& before = accepted.of(player).ids;
    if (std::ranges::count(before, whom) > 0) return;
    before.edit().push_back(whom);
    Deed{AchievementTaskType::FriendAccept}.tell(player);
}

// Asks somebody to be a friend, or accepts what he has offered.
void add(Player& player, const FriendListAddRequest& request) {
    GameServer& server = player.server;
    const uint64_t own = player.team->Id(), other = request.friendId;
    const auto whom = server.accounts.character(other);
    require(whom || !SampleGuilds::character(server, other), "friend.notwanted"); // those never play
    require(whom && other != own && whom->team.deletedTime == 0, "character.notfound");
    const FriendType now = friends.of(player).typeOf(other);
    // The other one asked first, so both entries become Friend at once. Only the one who accepts
    // gets the deed.
    if (now == FriendType::Requested) {
        require(!whom->blockUserInfo.isBlock(own), "friend.notwanted"); // he has done so since he asked
        needRoom(friends.of(player), "friend.full");
        set(server, own, other, FriendType::Friend);
        set(server, other, own, FriendType::Friend);
        return countAccepted(player, other);
    }
    require(now == FriendType::None, "friend.already");
    require(whom->options.allowFriend && !whom->blockUserInfo.isBlock(own), "friend.notwanted");
    needRoom(friends.of(player), "friend.full");
    needRoom(friends.of(server, other), "friend.hisfull");
    require(asked.of(player).allows(10, 60), "friend.toooften");
    require(reaches(player, server, other), "friend.manyask");
    // Comes after all other checks, since it may drop somebody's request: were a later one to
    // throw, that request would be lost for nothing.
    forgetOldWish(server, other, *player.team);
    set(server, own, other, FriendType::Requesting);
    set(server, other, own, FriendType::Requested);
}

void end(Player& player, const FriendListRemoveRequest& request) {
    const uint64_t own = player.team->Id(), other = request.friendId;
    const FriendType was = friends.of(player).typeOf(other);
    require(was != FriendType::None, "friend.none");
    using Event = FriendEventType;
    // For a refused request the player's own news says Other and the asker's says Me. For one
    // taken back they say None and Cancel, for an ended friendship None and Me.
    const bool refuses = was == FriendType::Requested, takesBack = was == FriendType::Requesting;
    remove(player.server, own, other, refuses ? Event::Other : Event::None);
    // The player's own entry is gone by now, so he can also be rid of a friend whose character no
    // longer exists.
    if (!player.server.accounts.character(other)) return; // it was deleted
    remove(player.server, other, own, takesBack ? Event::Cancel : Event::Me);
}

const Answers friendship(add, end);

} // namespace

void forgetGoneFriends(const Player& player) {
    Accounts& accounts = player.server.accounts;
    const auto forget = [&](uint64_t whose, uint64_t whom) {
        // Unlike remove, this pushes no news.
        std::erase_if(friends.of(player.server, whose).list.edit(),
                      [=](const auto& each) { return each->id == whom; });
    };
    // A copy, because forget erases from the very list that the loop would walk through.
    const List<std::shared_ptr<FriendInfo>> all = friends.of(player).list;
    for (const auto& each : all) {
        if (accounts.isThere(each->id)) continue;
        forget(player.team->Id(), each->id);
        if (accounts.character(each->id)) forget(each->id, player.team->Id());
    }
}

} // namespace game
