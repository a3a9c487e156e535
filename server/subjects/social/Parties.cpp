/*
 * Changes who is in which party at the players' requests, and pushes the result to the connected
 * members. A request finds its party, refuses what is not allowed, changes the lists and then
 * tells the members. A departure, or an invitation that is declined or withdrawn, goes on to
 * endIfAlone(), which may erase the party. Parties lie by value in one vector, so pointers and
 * references to them can go stale whenever one begins or ends; code that goes on after that uses
 * the id. Once a second update() ends what has run out, repeats missed invitations, keeps the list
 * and sends changed states.
 */
#include "server/subjects/social/Parties.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/party/PartyInvitations.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/social/Invitations.h"

namespace game {

using namespace NetMsg;

namespace {

constexpr double secondsBetweenStates = 1;
// Longer than the clients' own limit, so that a client's answer normally comes first. Until then
// the invitation takes up a place.
constexpr double secondsToAnswer = 60; // clients decline after 30

} // namespace

// Looks only at connected members: for somebody who is merely absent or invited the result is
// null.
Parties::Party* Parties::of(const Player& player) {
    const auto found = std::ranges::find_if(parties_, [&](const Party& party) {
        return std::ranges::find(party.members, &player, &Member::player) != party.members.end();
    });
    return found == parties_.end() ? nullptr : &*found;
}

Parties::Party* Parties::find(uint64_t id) {
    const auto found = std::ranges::find(parties_, id, &Party::id);
    return found == parties_.end() ? nullptr : &*found;
}

uint64_t Parties::idFor(const Player& player) const {
    const Party* const party = of(player);
    return party ? party->id : player.team->Id();
}

std::vector<Player*> Parties::membersWith(const Player& player) const {
    return membersWith(player.team->Id());
}

// The id is compared with the states, which members and absent ones both have, so that somebody
// without a line still finds his party. Only connected players are returned.
std::vector<Player*> Parties::membersWith(uint64_t teamId) const {
    const auto isHis = [=](const auto& each) { return each.state->teamId == teamId; };
    const auto party = std::ranges::find_if(parties_, [&](const Party& each) {
        return std::ranges::any_of(each.members, isHis) || std::ranges::any_of(each.absent, isHis);
    });
    std::vector<Player*> others;
    if (party == parties_.end()) return others;
    for (const Member& member : party->members) {
        if (!isHis(member)) others.push_back(member.player);
    }
    return others;
}

// Takes the room of a member who is already in the field, else the common one, else the player's
// own. Say player 5 is in party 90: if member 7 went alone into room 7, the result is 7; if no
// member's room will do, it is 90; if the time in 90 is nearly over, it is 5.
uint64_t Parties::roomFor(const Player& player, const std::string& fieldId) const {
    // A room with nobody in it is not too late, and neither is one whose battle has no course.
    const auto isTooLate = [&](uint64_t room) {
        return std::ranges::any_of(player.server.playersOf(fieldId, room), [](const Player* each) {
            return each->battle && each->battle->course && !each->battle->course->hasTimeForNewcomers();
        });
    };
    // Whether the member went there alone. He may also have had a party for himself, which has ended since.
    const auto isHisOwn = [&](const Player& other) {
        return other.room == other.team->Id() ||
               std::ranges::all_of(player.server.playersOf(fieldId, other.room),
                                   [&](const Player* each) { return of(*each) == of(player); });
    };
    for (const Player* const other : membersWith(player)) {
        if (other->fieldId == fieldId && isHisOwn(*other) && !isTooLate(other->room)) return other->room;
    }
    const uint64_t common = idFor(player);
    return isTooLate(common) ? player.team->Id() : common;
}

// --- Who is in it ---

Parties::Party& Parties::begin(Player& master, bool isPublic) {
    // The state is filled in at once because update() compares with it without a check for null.
    // Adding to the vector may move all parties: do not use an older pointer or reference to one
    // after this.
    Party& party = parties_.emplace_back(Party{Uid::genPartyId(isPublic), {{&master, stateOf(master)}}, {}});
    master.changed();
    return party;
}

void Parties::add(Party& party, Player& player) {
    // His invitation has to go, or he would count twice in places(). With three members and him
    // invited there are four places taken, and still four once he is in. The limit is not checked
    // here; invite() and findOpen() have done that.
    std::erase_if(party.invitations, [&](const Invitation& each) { return each.whom == &player; });
    party.members.push_back({&player, stateOf(player)});
    player.changed();
    tellMembers(party);
}

static std::size_t mostMembers() {
    return static_cast<std::size_t>(Data::LoadedTable<GameParameters>().party.maxPartyNum);
}

Parties::Party* Parties::findOpen(const Player& player) {
    const PartyParameters& rules = Data::LoadedTable<GameParameters>().party;
    // What has to hold for any party he is put into. The master, who is first, stands for its room
    // and level; fights and avoidance are checked against each connected member.
    const auto suits = [&](const Party& party) {
        if (party.members.empty()) return false; // all have lost the line
        const Player& master = *party.members.front().player;
        const bool isNear = !rules.autoJoinOnlySameChannel || master.room == player.room;
        const auto isUnwanted = [&](const Member& each) {
            return WaysOut::areFighting(player, *each.player) || avoid(each.player, player);
        };
        // Invited and absent ones take up places too. With an allowed difference of 10, a master
        // of level 30 gets players from 20 to 40.
        return party.takesAnybody && isNear && std::ranges::none_of(party.members, isUnwanted) &&
               !party.sentAway.contains(player.team->Id()) && party.places() < mostMembers() &&
               std::abs(master.team->level() - player.team->level()) <= rules.autoJoinAllowedLevelDiff;
    };
    const auto isFresh = [&](const Party& party) { // else he would meet the same idle ones each time
        return suits(party) && !party.tired.contains(player.team->Id());
    };
    // The first search leaves out parties he has left himself. The second allows them, since such
    // a party is still better than none.
    auto found = std::ranges::find_if(parties_, isFresh);
    if (found == parties_.end()) found = std::ranges::find_if(parties_, suits);
    return found == parties_.end() ? nullptr : &*found;
}

void Parties::create(Player& player, PartyCreate::Option option) {
    using enum PartyCreate::Option;
    // The option is checked as a number before anything is done with it, as a value outside the
    // enum would otherwise count as "not private" below.
    require(!of(player) && EnumUtil<PartyCreate::Option>::IsValid(static_cast<int32_t>(option)),
            "party.already");
    // When no open party suits him, AutoJoin goes on and makes one that takes anybody, so that the
    // next player who searches can find it.
    Party* const open = option == AutoJoin ? findOpen(player) : nullptr;
    if (open) return add(*open, player);
    Party& party = begin(player, option != Private);
    party.lasts = true;
    party.takesAnybody = option != Private;
    tellMembers(party);
}

bool Parties::isTaken(const Player& player) const {
    const Party* const party = of(player);
    // Invitations do not count: one member with two invited is still free, one member with one
    // absent is not.
    return party && party->members.size() + party->absent.size() > 1;
}

void Parties::invite(Player& by, Player& whom) {
    require(&by != &whom, "party.cannotinvite");
    require(!isTaken(whom), "party.hisparty");
    Party* party = of(by);
    if (!party) party = &begin(by, false);
    const bool isLed = party->members.front().player == &by;
    // Whoever was sent away can be invited by the master alone. That invitation also lifts the
    // ban, a few lines below.
    require(isLed || !party->sentAway.contains(whom.team->Id()), "party.cannotinvite");
    // An older invitation goes before the places are counted. So it can be renewed in a full
    // party, and nobody has two in the same one, which leave() relies on when it erases just the
    // first it finds.
    std::erase_if(party->invitations, [&](const Invitation& each) { return each.whom == &whom; });
    require(party->places() < mostMembers(), "party.full");
    party->invitations.push_back({&by, &whom, FrameLoop::realTime() + secondsToAnswer});
    party->sentAway.erase(whom.team->Id());
    PartyInvite::Notify message;
    message.partyId = party->id;
    message.invitor = by.team->Id();
    message.invitorName = by.team->Name();
    message.invitationChannelNumber = static_cast<int32_t>(by.inOpenField() ? by.room : 0);
    whom.push(message);
    tellMembers(*party);
}

bool Parties::join(Player& player, uint64_t partyId) {
    require(!isTaken(player), "party.already");
    const Party* const party = find(partyId);
    if (!party || std::ranges::count(party->invitations, &player, &Invitation::whom) == 0) return false;
    // After isTaken() he can only be alone in his own party. Erasing it may shift the others in
    // the vector, so the pointer from above is not used again and the party is looked up anew.
    if (Party* const own = of(player)) part(*own, player); // it ends by that
    add(*find(partyId), player);
    return true;
}

void Parties::leave(Player& player, uint64_t partyId) {
    Party* const own = of(player);
    if (own && (partyId == 0 || partyId == own->id)) {
        // Noted before part(), after which the party may no longer exist.
        own->tired.insert(player.team->Id());
        return part(*own, player);
    }
    // From here on it is an answer to an invitation. It may come after the party has ended or the
    // invitation has been withdrawn, and then nothing happens.
    Party* const party = find(partyId);
    if (!party) return;
    const auto declined = std::ranges::find(party->invitations, &player, &Invitation::whom);
    if (declined == party->invitations.end()) return;
    PartyInviteRejectUser::Notify message;
    message.targetName = player.team->Name();
    declined->by->push(message);
    party->invitations.erase(declined);
    tellMembers(*party);
    endIfAlone(partyId);
}

// The message goes out before he is removed, so that he gets it too. The whole list follows only
// if invitations of his were withdrawn with him. The reference may be stale once this returns.
void Parties::part(Party& party, Player& player) {
    const uint64_t id = party.id;
    PartyMemberLeaveNotify message;
    message.teamId = player.team->Id();
    tell(party, message);
    const std::size_t invited = party.invitations.size();
    remove(party, player);
    if (party.invitations.size() < invited) tellMembers(party);
    endIfAlone(id);
}

// Neither tells the members nor ends the party. The caller has to do so, or put him among the
// absent as lost() does; otherwise a party without members could remain.
void Parties::remove(Party& party, Player& player) {
    std::erase_if(party.members, [&](const Member& each) { return each.player == &player; });
    PartyInviteCancel::Notify withdrawn;
    withdrawn.partyId = party.id;
    std::erase_if(party.invitations, [&](const Invitation& each) {
        if (each.by == &player) each.whom->push(withdrawn);
        return each.by == &player;
    });
    player.changed();
}

void Parties::endIfAlone(uint64_t id) {
    // The party must still exist, as the result of find() is not checked. One member and one
    // invited make two places, so it stays; when that invitation goes, one is left and it ends,
    // unless it lasts.
    Party& party = *find(id);
    if (party.places() > 1) return;
    if (party.lasts && !party.members.empty()) return;
    // Taken out first, because the party is gone after the next line. Whoever is left is told of
    // his own leaving.
    const std::vector<Member> last = std::move(party.members);
    std::erase_if(parties_, [&](const Party& each) { return each.id == id; });
    for (const Member& member : last) {
        PartyMemberLeaveNotify message;
        message.teamId = member.player->team->Id();
        member.player->push(message);
        member.player->changed();
    }
}

// --- What the master decides ---

Parties::Party& Parties::ledBy(const Player& player) {
    Party* const party = of(player);
    require(party && party->members.front().player == &player, "party.notmaster");
    return *party;
}

std::vector<Parties::Member>::iterator Parties::memberOf(Party& party, uint64_t member) {
    const auto found =
        std::ranges::find(party.members, member, [](const Member& each) { return each.player->team->Id(); });
    // The master himself is refused as well, so he can neither ban himself nor hand the party to
    // himself.
    require(found != party.members.end() && found != party.members.begin(), "party.nomember");
    return found;
}

void Parties::ban(Player& by, uint64_t member) {
    Party& party = ledBy(by);
    require(std::ranges::none_of(party.absent, &Absent::led), "leader.away"); // neither him nor his friends
    const auto absent =
        std::ranges::find(party.absent, member, [](const Absent& each) { return each.state->teamId; });
    // The absent are looked up first, since memberOf() knows only connected members and would
    // refuse.
    if (absent != party.absent.end()) {
        party.sentAway.insert(member);
        return removeAbsent(party.id, member);
    }
    Player& player = *memberOf(party, member)->player;
    party.sentAway.insert(member);
    part(party, player);
    player.push(*refusal(nullptr, "match.sentaway"));
}

void Parties::setMaster(Player& by, uint64_t member) {
    Party& party = ledBy(by);
    const bool isAway =
        std::ranges::any_of(party.absent, [=](const Absent& each) { return each.state->teamId == member; });
    require(!isAway, "player.offline");
    const auto next = memberOf(party, member);
    // The chosen one moves to the front and the others keep their order: with C chosen, A B C D
    // becomes C A B D.
    std::rotate(party.members.begin(), next, next + 1);
    tellMembers(party);
}

void Parties::withdraw(Player& by, uint64_t invited) {
    Party& party = ledBy(by);
    // The master can withdraw any invitation, also one that another member has sent.
    const auto found = std::ranges::find(party.invitations, invited,
                                         [](const Invitation& each) { return each.whom->team->Id(); });
    require(found != party.invitations.end(), "party.nomember");
    PartyInviteCancel::Notify message;
    message.partyId = party.id;
    found->whom->push(message);
    party.invitations.erase(found);
    tellMembers(party);
    endIfAlone(party.id);
}

void Parties::forget(Player& player) {
    // The ids are collected first, because leave() can erase parties from the vector that this
    // loop goes through.
    std::vector<uint64_t> his; // or that await his answer
    for (const Party& party : parties_) {
        if (std::ranges::count(party.members, &player, &Member::player) > 0 ||
            std::ranges::count(party.invitations, &player, &Invitation::whom) > 0)
            his.push_back(party.id);
    }
    for (const uint64_t id : his) leave(player, id);
}

// Ends invitations that were not answered in time. They would keep a place in the party.
void Parties::endInvitations() {
    std::vector<std::pair<uint64_t, Player*>> over;
    for (const Party& party : parties_) {
        for (const Invitation& each : party.invitations) {
            if (each.until <= FrameLoop::realTime()) over.emplace_back(party.id, each.whom);
        }
    }
    // leave() handles it like a refusal: the inviter is told, the place becomes free, and the
    // party ends if too few are left.
    for (const auto& [id, whom] : over) {
        PartyInviteCancel::Notify withdrawn;
        withdrawn.partyId = id;
        whom->push(withdrawn);
        leave(*whom, id);
    }
}

// --- What they hear ---

std::shared_ptr<PartyMemberState> Parties::stateOf(const Player& player) {
    // Without a unit the state holds only id, level, place and that he is online.
    auto state = std::make_shared<PartyMemberState>();
    state->teamId = player.team->Id();
    state->level = static_cast<uint8_t>(player.team->level());
    state->fieldId = player.fieldId;
    state->channelNumber = player.inOpenField() ? static_cast<int32_t>(player.room) : 0;
    state->setOnline(true);
    Monster* const unit = player.unit();
    // In a bounty match nobody shall find out by this who is who.
    if (!unit || unit->world.fieldData.type == BattleType::ShowDown_SingleBounty) return state;
    state->setHp(unit->getCurHpRatio());
    state->setMp(unit->getCurMpRatio());
    state->setPosition(unit->getPos());
    bool flagHolder = false;
    unit->EquipInfoBuffCheck(); // what his equipment gives counts as well
    unit->hasState(state->buffs, state->debuffs, flagHolder);
    state->setFlagHolder(flagHolder);
    // Relies on a player who has a unit also being in a battle.
    state->battleStateId = player.battle->simulation.id();
    return state;
}

void Parties::tell(const Party& party, const NetMsgResult& message) {
    std::vector<Player*> there;
    for (const Member& member : party.members) there.push_back(member.player);
    pushToAll(there, message);
}

// Lists the connected, master first, then the absent, then the invited, as many entries as
// places() counts. The invited have no state, which tells them from the rest.
PartyStateNotify Parties::newsOf(const Party& party) {
    PartyStateNotify message;
    message.partyId = party.id;
    const auto add = [&](uint64_t teamId, std::shared_ptr<PartyMemberState> state) {
        auto member = std::make_shared<PartyMember>();
        member->teamId = teamId;
        member->state = std::move(state);
        message.members.edit().push_back(member);
    };
    for (const Member& member : party.members) add(member.player->team->Id(), member.state);
    for (const Absent& each : party.absent) add(each.state->teamId, each.state);
    for (const Invitation& invitation : party.invitations) add(invitation.whom->team->Id(), nullptr);
    return message;
}

void Parties::tellMembers(const Party& party) {
    tell(party, newsOf(party));
}

void Parties::update(GameServer& server) {
    // Called each frame, but works once a second; whatever runs out can therefore end up to about
    // a second late.
    if (FrameLoop::realTime() < toldAt_ + secondsBetweenStates) return;
    toldAt_ = FrameLoop::realTime();
    endAbsences();
    endInvitations();
    inviteAgain(server);
    // Comes after the steps that end or begin parties, so that what is kept is their result.
    keep(server);
    for (Party& party : parties_) {
        for (Member& member : party.members) {
            auto state = stateOf(*member.player);
            if (!state->changed(*member.state)) continue;
            // Puts a new object in place of the old one and does not write into it, since newsOf()
            // hands the same pointer to its messages.
            member.state = std::move(state);
            PartyMemberStateNotify message;
            message.teamId = member.player->team->Id();
            message.state = member.state;
            tell(party, message);
        }
    }
}

} // namespace game
