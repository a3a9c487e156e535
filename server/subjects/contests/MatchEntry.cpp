/*
 * Decides whether a player may enter a match, whether he can pay for it, and which place he gets.
 * needPrice refuses with a message, and canPay turns the same checks into a yes or no. placeFor
 * picks a side or a seat for an observer, asking mayTake about each candidate, which weighs the
 * places of that kind, those kept for others and the guild that owns the side. The room is only
 * read here, so the caller has to seat the player.
 */
#include "server/subjects/contests/MatchEntry.h"

#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/PlatformPurchases.h"

namespace game {

using namespace NetMsg::Competition;
using Room = MatchRooms::Room;

static const ShowDownSingleBountyTable& bounty() {
    return Data::LoadedTable<ShowDownSingleBountyTable>();
}

int32_t MatchEntry::placesOfSide(ContentType content) {
    switch (content) {
        case ContentType::Battle_Arena:
            return 1;
        case ContentType::Battle_Moba:
        case ContentType::Battle_GlobalMoba:
            return 3;
        case ContentType::Battle_ShowDownSingle:
            return 4;
        case ContentType::Battle_ShowDownSingleBounty:
            // Integer division: a maximum of 8 gives 4 a side, and so would 9.
            return bounty().playerCountMax / 2;
        default:
            throw InvalidOperationException("field.notfound");
    }
}

// Null means that the match is free. Otherwise the pointer leads into the loaded table, so the
// caller must not delete it.
const PriceInfo* MatchEntry::priceOf(ContentType content) {
    return content == ContentType::Battle_ShowDownSingleBounty ? &bounty().startReqPrice : nullptr;
}
int32_t MatchEntry::fewestFighters(ContentType content) {
    return content == ContentType::Battle_ShowDownSingleBounty ? bounty().playerCountMin : 1;
}

// The first failing check decides which message the player sees. Free matches skip them all.
void MatchEntry::needPrice(const Player& player, ContentType content) {
    const PriceInfo* const price = priceOf(content);
    if (!price) return;
    PlatformPurchases::needPaid(player); // he may lose it to a friend
    require(!isBeginner(*player.team), "match.beginner");
    // The player has paid for a match that still waits for others, and keeps his place there. He would lose
    // that stake by another one.
    require(!Stakes::isOpen(player.server, player.team->Id()), "match.lastpot");
    require(player.team->hasPoint(price->type, price->point), "match.cannotpay");
}

bool MatchEntry::canPay(const Player& player, ContentType content) {
    try {
        needPrice(player, content);
        return true;
    } catch (const InvalidOperationException&) {
        return false;
    }
}

// Without sides all fighters are of type Member, so that type gets the total and Member2 gets 0.
// Types not named here get 0 too.
static int32_t placesFor(const CompetitionRoomInfo& room, UserType type) {
    if (type == UserType::Observer) return room.maxObserverCount;
    const bool hasSides = MatchRooms::hasSides(room.contentType);
    if (type == UserType::Member) return hasSides ? room.maxMemberCount : room.totalMaxMemberCount();
    return type == UserType::Member2 && hasSides ? room.maxMemberCount : 0;
}
bool MatchEntry::isOnSide(const Player& player, const CompetitionRoomInfo& room, UserType type) {
    const auto& guild = type == UserType::Member ? room.guildData : room.guildData2;
    if (type == UserType::Observer || !guild) return true;
    const auto own = guilds.seenBy(player).of(player.team->Id());
    // A player without a guild is refused on a side that belongs to one.
    return own && own->Id() == guild->guildId;
}
bool MatchEntry::mayTake(const Player& player, const Room& room, UserType place, bool isAsked) {
    const auto taken = std::ranges::count(room.info.members, place, &UserInfo::type);
    // Whoever was asked in may use a kept place, but not a taken one: with 3 places, 2 taken and 1
    // kept, he gets in and others do not.
    const int32_t kept = isAsked ? 0 : room.countKept(place, player.team->Id());
    return taken + kept < placesFor(room.info, place) && isOnSide(player, room.info, place);
}

UserType MatchEntry::placeFor(const Player& player, const Room& room, bool isAsked) {
    const auto count = [&](UserType type) {
        return std::ranges::count(room.info.members, type, &UserInfo::type);
    };
    const auto isFree = [&](UserType type) { return mayTake(player, room, type, isAsked); };
    const auto before = room.lost.find(player.team->Id());
    // The place he lost comes first, even if the sides become uneven. If it is gone, he is treated
    // like a newcomer.
    if (before != room.lost.end() && isFree(before->second.place)) return before->second.place;
    // Keeps the sides even: with 2 against 1 he joins the second, with 1 against 1 the first.
    const bool isSecond = isFree(UserType::Member2) && count(UserType::Member2) < count(UserType::Member);
    const UserType place = isSecond                    ? UserType::Member2
                           : isFree(UserType::Member)  ? UserType::Member
                           : isFree(UserType::Member2) ? UserType::Member2
                                                       : UserType::Observer;
    // Matters for the observer's seat, which is the last resort and has not been checked yet.
    require(isFree(place), "match.full");
    return place;
}

} // namespace game
