/*
 * Keeps all parties in one list and tells their members what changes. A party consists of members,
 * the first of whom is the master, and of open invitations, which take up places as members do.
 * Each invitation comes from a member and is withdrawn when he leaves, so a party that loses its
 * last member has none left and is erased. Whatever makes a party smaller ends in endIfAlone,
 * which decides whether it goes on. Apart from that, update passes on the states of members while
 * they play.
 */
#include "server/Parties.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/ids/Uid.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/party/PartyInvitations.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/WaysOut.h"

namespace game {

using namespace NetMsg;

namespace {

constexpr double secondsBetweenStates = 1;

// Without a unit the state is returned early: health, position, buffs and battle keep their
// defaults, and player.battle is not touched.
std::shared_ptr<PartyMemberState> stateOf(const Player& player) {
    auto state = std::make_shared<PartyMemberState>();
    state->teamId = player.team->Id();
    state->level = static_cast<uint8_t>(player.team->level());
    state->fieldId = player.fieldId;
    state->channelNumber = player.inOpenField() ? static_cast<int32_t>(player.room) : 0;
    state->setOnline(true);
    const Monster* const unit = player.unit();
    if (!unit) return state;
    state->setHp(unit->getCurHpRatio());
    state->setMp(unit->getCurMpRatio());
    state->setPosition(unit->getPos());
    bool flagHolder = false;
    unit->hasState(state->buffs, state->debuffs, flagHolder);
    state->battleStateId = player.battle->simulation.id();
    return state;
}

} // namespace

// Finds members only: somebody who is just invited has no party yet. The pointer leads into
// parties_, so look the party up again after begin or endIfAlone, which add and erase entries.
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

// A player without a party gets his team id, so there is an id for him too.
uint64_t Parties::idFor(const Player& player) const {
    const Party* const party = of(player);
    return party ? party->id : player.team->Id();
}

std::vector<Player*> Parties::membersWith(const Player& player) const {
    std::vector<Player*> others;
    if (const Party* const party = of(player)) {
        for (const Member& member : party->members) {
            if (member.player != &player) others.push_back(member.player);
        }
    }
    return others;
}

// --- Who is in it ---

Parties::Party& Parties::begin(Player& master, bool isPublic) {
    // The master is in the list from the start, which lets other methods read members.front()
    // without a check. Nobody is told here: create and invite call tellMembers once the party is
    // set up.
    Party& party = parties_.emplace_back(Party{Uid::genPartyId(isPublic), {{&master, stateOf(master)}}, {}});
    master.changed();
    return party;
}

void Parties::add(Party& party, Player& player) {
    // He goes in before the list is sent, so that he gets it as well.
    party.members.push_back({&player, stateOf(player)});
    player.changed();
    tellMembers(party);
}

static std::size_t mostMembers() {
    return static_cast<std::size_t>(Data::LoadedTable<GameParameters>().party.maxPartyNum);
}

// Takes the first party that suits, not the best one. Open invitations count as taken places: with
// room for 4, 3 members and 1 invitation leave none. The level limit includes its ends: if a
// difference of 5 is allowed, a master of level 30 takes levels 25 to 35.
Parties::Party* Parties::findOpen(const Player& player) {
    const PartyParameters& rules = Data::LoadedTable<GameParameters>().party;
    const auto suits = [&](const Party& party) {
        const Player& master = *party.members.front().player;
        const bool isNear = !rules.autoJoinOnlySameChannel || master.room == player.room;
        const auto isEnemy = [&](const Member& each) { return WaysOut::areFighting(player, *each.player); };
        return party.takesAnybody && isNear && std::ranges::none_of(party.members, isEnemy) &&
               !party.sentAway.contains(player.team->Id()) &&
               party.members.size() + party.invitations.size() < mostMembers() &&
               std::abs(master.team->level() - player.team->level()) <= rules.autoJoinAllowedLevelDiff;
    };
    const auto found = std::ranges::find_if(parties_, suits);
    return found == parties_.end() ? nullptr : &*found;
}

// AutoJoin enters an open party when there is one. Otherwise it begins a party that takes anybody,
// as each option but Private does. Setting `lasts` allows the master to stay in it alone.
void Parties::create(Player& player, PartyCreate::Option option) {
    using enum PartyCreate::Option;
    require(!of(player) && EnumUtil<PartyCreate::Option>::IsValid(static_cast<int32_t>(option)),
            "party.already");
    Party* const open = option == AutoJoin ? findOpen(player) : nullptr;
    if (open) return add(*open, player);
    Party& party = begin(player, option != Private);
    party.lasts = true;
    party.takesAnybody = option != Private;
    tellMembers(party);
}

void Parties::invite(Player& by, Player& whom) {
    require(&by != &whom && !of(whom), "party.cannotinvite");
    Party* party = of(by);
    if (!party) party = &begin(by, false);
    // An older invitation of the same player goes first, so that asking again needs no second
    // place: with room for 4, 3 members and him invited, the count is 3 and passes, where 4 would
    // be refused.
    std::erase_if(party->invitations, [&](const Invitation& each) { return each.whom == &whom; });
    const std::size_t count = party->members.size() + party->invitations.size();
    require(count < mostMembers(), "party.full");
    party->invitations.push_back({&by, &whom});
    // Lifts an earlier ban, but only when the master himself invites. After an invitation by
    // another member findOpen still passes over this party for him.
    if (party->members.front().player == &by) party->sentAway.erase(whom.team->Id());
    PartyInvite::Notify message;
    message.partyId = party->id;
    message.invitor = by.team->Id();
    message.invitorName = by.team->Name();
    message.invitationChannelNumber = static_cast<int32_t>(by.inOpenField() ? by.room : 0);
    whom.push(message);
    tellMembers(*party);
}

bool Parties::join(Player& player, uint64_t partyId) {
    Party* const party = find(partyId);
    const auto isEnemy = [&](const Member& each) { return WaysOut::areFighting(player, *each.player); };
    // These checks come before the invitation is erased: who is in another party or fights a
    // member now keeps it and can try again later.
    if (!party || of(player) || std::ranges::any_of(party->members, isEnemy)) return false;
    const auto isHis = [&](const Invitation& each) { return each.whom == &player; };
    if (std::erase_if(party->invitations, isHis) == 0) return false;
    add(*party, player);
    return true;
}

// With 0 or the id of his own party the player leaves it, with another id he declines an
// invitation there. An id that fits neither changes nothing, and forget relies on that.
void Parties::leave(Player& player, uint64_t partyId) {
    Party* const own = of(player);
    if (own && (partyId == 0 || partyId == own->id)) return part(*own, player);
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

void Parties::part(Party& party, Player& player) {
    const uint64_t id = party.id;
    PartyMemberLeaveNotify message;
    message.teamId = player.team->Id();
    // Sent while he is still in the list, so that he hears of it too.
    tell(party, message);
    // When the master goes, the next member moves to the front and thereby becomes master.
    std::erase_if(party.members, [&](const Member& each) { return each.player == &player; });
    PartyInviteCancel::Notify withdrawn;
    withdrawn.partyId = id;
    // His invitations must go with him: leave sends a refusal to the player in `by`, who has to be
    // a member still.
    const auto erased = std::erase_if(party.invitations, [&](const Invitation& each) {
        if (each.by == &player) each.whom->push(withdrawn);
        return each.by == &player;
    });
    if (erased > 0) tellMembers(party);
    player.changed();
    endIfAlone(id);
}

// The id must belong to a party, as the result of find is used unchecked. One member and one
// invitation make 2, and the party stays. Once that invitation is declined, 1 is left and the
// party ends, unless it lasts.
void Parties::endIfAlone(uint64_t id) {
    Party& party = *find(id);
    if (party.members.size() + party.invitations.size() > 1) return;
    if (party.lasts && !party.members.empty()) return;
    // Moved out first because erasing the party destroys its list. When changed is called below,
    // `of` finds no party for these players any more.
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

std::vector<Parties::Member>::iterator Parties::memberOf(Player& master, uint64_t member) {
    Party* const party = of(master);
    require(party && party->members.front().player == &master, "party.notmaster");
    const auto found =
        std::ranges::find(party->members, member, [](const Member& each) { return each.player->team->Id(); });
    // The master cannot name himself, so ban does not remove him and setMaster gets somebody else.
    require(found != party->members.end() && found->player != &master, "party.nomember");
    return found;
}

void Parties::ban(Player& by, uint64_t member) {
    Player& player = *memberOf(by, member)->player;
    // Noted before part, which may erase the party. It keeps findOpen from bringing him straight
    // back.
    of(by)->sentAway.insert(member);
    part(*of(by), player);
}

void Parties::setMaster(Player& by, uint64_t member) {
    const auto next = memberOf(by, member);
    Party& party = *of(by);
    // Brings the new master to the front and keeps the order of the others: A B C D with C chosen
    // becomes C A B D.
    std::rotate(party.members.begin(), next, next + 1);
    tellMembers(party);
}

// The master may take back any invitation of the party, also one that another member has made.
void Parties::withdraw(Player& by, uint64_t invited) {
    Party* const party = of(by);
    require(party && party->members.front().player == &by, "party.notmaster");
    const auto found = std::ranges::find(party->invitations, invited,
                                         [](const Invitation& each) { return each.whom->team->Id(); });
    require(found != party->invitations.end(), "party.nomember");
    PartyInviteCancel::Notify message;
    message.partyId = party->id;
    found->whom->push(message);
    party->invitations.erase(found);
    tellMembers(*party);
    endIfAlone(party->id);
}

// Asks every party, as he may be invited to several besides his own. It goes backwards because
// leave may erase party i: then only those behind it move up, and they are done.
void Parties::forget(Player& player) {
    for (std::size_t i = parties_.size(); i-- > 0;) leave(player, parties_[i].id);
}

// --- What they hear ---

void Parties::tell(const Party& party, const NetMsgResult& message) {
    for (const Member& member : party.members) member.player->push(message);
}

// Sends the whole list to the members. Invited players stand in it without a state and do not get
// the message themselves.
void Parties::tellMembers(const Party& party) {
    PartyStateNotify message;
    message.partyId = party.id;
    const auto add = [&](const Player& player, std::shared_ptr<PartyMemberState> state) {
        auto member = std::make_shared<PartyMember>();
        member->teamId = player.team->Id();
        member->state = std::move(state);
        message.members.edit().push_back(member);
    };
    for (const Member& member : party.members) add(*member.player, member.state);
    for (const Invitation& invitation : party.invitations) add(*invitation.whom, nullptr);
    tell(party, message);
}

void Parties::update() {
    if (FrameLoop::realTime() < toldAt_ + secondsBetweenStates) return;
    toldAt_ = FrameLoop::realTime();
    for (Party& party : parties_) {
        for (Member& member : party.members) {
            auto state = stateOf(*member.player);
            // A state that is not sent is not kept either, so the next one is again compared with
            // what the members heard last.
            if (!state->changed(*member.state)) continue;
            member.state = std::move(state);
            PartyMemberStateNotify message;
            message.teamId = member.player->team->Id();
            message.state = member.state;
            tell(party, message);
        }
    }
}

} // namespace game
