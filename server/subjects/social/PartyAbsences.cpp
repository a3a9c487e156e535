// Who loses the line keeps his place in the party for some minutes, also when the server starts again.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/social/Invitations.h"
#include "server/subjects/social/Parties.h"

namespace game {

using namespace NetMsg;

namespace {

constexpr double secondsToComeBack = 180;
constexpr uint32_t minutesToStartAgain = 10;

struct KeptParty : ISyncObjectNullable {
    uint64_t id = 0;
    List<uint64_t> members; // by team id, the master first
    bool lasts = false, takesAnybody = false;

    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.sync("members", members);
        s.sync("lasts", lasts);
        s.sync("takesAnybody", takesAnybody);
    }
};
struct KeptParties {
    uint32_t minute = 0; // since 1970, of the last look at them
    List<std::shared_ptr<KeptParty>> all;

    void sync(ISynchronizer& s) {
        s.sync("minute", minute);
        s.sync("all", all);
    }
};
const SharedState<KeptParties> keptParties("parties");

} // namespace

// --- Who loses the line ---

// Ends invitations of who has lost the line. Else whoever has invited him would read that he does not want to
// come.
void Parties::missInvitations(Player& player) {
    for (std::size_t i = parties_.size(); i-- > 0;) {
        Party& party = parties_[i];
        const auto missed = std::ranges::find(party.invitations, &player, &Invitation::whom);
        if (missed == party.invitations.end()) continue;
        missed_.push_back({missed->by->team->Id(), player.team->Id(), missed->until});
        missed->by->push(*refusal(nullptr, "player.offline"));
        party.invitations.erase(missed);
        tellMembers(party);
        endIfAlone(party.id);
    }
}

// Repeats invitations as soon as both are back and the player is somewhere, if he may still be invited.
void Parties::inviteAgain(GameServer& server) {
    const std::vector<Missed> before = std::exchange(missed_, {});
    for (const Missed& each : before) {
        Player* const by = server.findPlayer(each.by);
        Player* const whom = server.findPlayer(each.whom);
        if (each.until <= FrameLoop::realTime()) continue;
        if (!by || !whom || !whom->battle) {
            missed_.push_back(each);
            continue;
        }
        try {
            if (mayInvite(*by, *whom)) invite(*by, *whom);
        } catch (const InvalidOperationException&) { // one of them is in another party by now
        }
    }
}

void Parties::lost(Player& player) {
    missInvitations(player);
    Party* const party = of(player);
    if (!party) return;
    auto state = stateOf(player);
    state->setOnline(false);
    const bool led = party->members.front().player == &player &&
                     std::ranges::none_of(party->absent, &Absent::led); // else only in his place
    for (const Invitation& each : party->invitations) {
        if (each.by == &player) missed_.push_back({player.team->Id(), each.whom->team->Id(), each.until});
    }
    remove(*party, player);
    // A party of one ends: when he comes back, nobody else could invite its only member.
    if (party->places() == 0 && !party->lasts) return endIfAlone(party->id);
    party->absent.push_back({std::move(state), FrameLoop::realTime() + secondsToComeBack, led});
    tellMembers(*party);
}

void Parties::comeBack(Player& player) {
    if (!std::exchange(hasRead_, true)) readKept(player.server);
    for (Party& party : parties_) {
        const auto place = std::ranges::find(party.absent, player.team->Id(),
                                             [](const Absent& each) { return each.state->teamId; });
        if (place == party.absent.end()) continue;
        party.members.insert(place->led ? party.members.begin() : party.members.end(),
                             {&player, stateOf(player)});
        party.absent.erase(place);
        player.changed();
        const PartyStateNotify news = newsOf(party);
        for (Player* const other : membersWith(player)) other->push(news);
        player.pushLater(news); // he has no character yet
        return;
    }
}

void Parties::removeAbsent(uint64_t id, uint64_t teamId) {
    Party* const party = find(id);
    if (!party) return; // it has ended with another one
    std::erase_if(party->absent, [=](const Absent& each) { return each.state->teamId == teamId; });
    PartyMemberLeaveNotify message;
    message.teamId = teamId;
    tell(*party, message);
    endIfAlone(id);
}

void Parties::endAbsences() {
    std::vector<std::pair<uint64_t, uint64_t>> over;
    for (const Party& party : parties_) {
        for (const Absent& each : party.absent) {
            if (each.until <= FrameLoop::realTime()) over.emplace_back(party.id, each.state->teamId);
        }
    }
    for (const auto& [id, teamId] : over) removeAbsent(id, teamId);
}

// --- When the server starts again ---

void Parties::keep(GameServer& server) {
    if (!hasRead_) return; // nobody has played yet
    KeptParties& kept = keptParties.of(server);
    kept.minute = parties_.empty() ? 0 : TimeUtil::GetCurrentUSec() / 60;
    kept.all = {};
    for (const Party& party : parties_) {
        const auto each = std::make_shared<KeptParty>();
        each->id = party.id;
        each->lasts = party.lasts;
        each->takesAnybody = party.takesAnybody;
        auto& members = each->members.edit();
        for (const Member& member : party.members) members.push_back(member.player->team->Id());
        for (const Absent& absent : party.absent) {
            members.insert(absent.led ? members.begin() : members.end(), absent.state->teamId);
        }
        kept.all.edit().push_back(each);
    }
}

// Restores the parties of the last start. All members count as absent. After a longer pause nothing is
// restored.
void Parties::readKept(GameServer& server) {
    const KeptParties& kept = keptParties.of(server);
    if (TimeUtil::GetCurrentUSec() / 60 > kept.minute + minutesToStartAgain) return;
    for (const auto& each : kept.all) {
        Party& party = parties_.emplace_back(Party{each->id, {}, {}});
        party.lasts = each->lasts;
        party.takesAnybody = each->takesAnybody;
        for (const uint64_t id : each->members) {
            const auto team = server.accounts.character(id);
            if (!team) continue;
            auto state = std::make_shared<PartyMemberState>();
            state->teamId = id;
            state->level = static_cast<uint8_t>(team->level());
            const bool led = id == each->members[0];
            party.absent.push_back({std::move(state), FrameLoop::realTime() + secondsToComeBack, led});
        }
        if (party.absent.empty()) parties_.pop_back();
    }
}

} // namespace game
