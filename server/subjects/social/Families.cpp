/*
 * Answers who is married, adopted or related from one shared list of relations, and brings the
 * result to clients, heroes and the chat. A family's id is the char_nid of its marriage, and its
 * adoptions carry the same one. So a lookup goes from a character to his marriage or adoption, and
 * with that id on to parents and children. Once a second a chore compares who plays with who
 * played before, and tells the relatives of those who came or went.
 */
#include "server/subjects/social/Families.h"

#include <algorithm>

#include "data/framework/Data.h"
#include "data/social/FamilyTable.h"
#include "messages/family/FamilyMembers.h"
#include "records/units/MonsterInfo.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/social/ChatGroups.h"

namespace game {

// --- Who belongs to whom ---

static Families::Relation firstOf(const Families& all, const auto& test) {
    const auto found = std::ranges::find_if(all.relations, [&](const auto& each) { return test(*each); });
    return found == all.relations.end() ? nullptr : *found;
}

static bool isAdoption(const FamilySchema& each) {
    return each.memberType == FamilyMemberType::CHILD && each.IsAccepted();
}

// The direction counts: a relation from 5 to 8 is not found as one from 8 to 5.
Families::Relation Families::find(uint64_t from, uint64_t to) const {
    return firstOf(*this, [=](const auto& each) { return each.char_nid == from && each.family_nid == to; });
}
Families::Relation Families::marriageOf(uint64_t teamId) const {
    return firstOf(*this, [=](const auto& each) { return each.IsMarried() && each.ContainKey(teamId); });
}
Families::Relation Families::adoptionOf(uint64_t teamId) const {
    return firstOf(*this, [=](const auto& each) { return isAdoption(each) && each.family_nid == teamId; });
}

std::vector<Families::Relation> Families::childrenOf(uint64_t familyId) const {
    std::vector<Relation> children;
    std::ranges::copy_if(relations, std::back_inserter(children),
                         [=](const auto& each) { return isAdoption(*each) && each->char_nid == familyId; });
    return children;
}

std::vector<uint64_t> Families::membersOf(uint64_t familyId) const {
    const Relation marriage = marriageOf(familyId);
    // The marriage is found by either spouse, but only its head's id names the family. When 5 is
    // married to 8, the id 5 gives 5, 8 and their children, and the id 8 gives nobody.
    if (!marriage || marriage->char_nid != familyId) return {};
    std::vector<uint64_t> members{marriage->char_nid, marriage->family_nid};
    for (const auto& child : childrenOf(familyId)) members.push_back(child->family_nid);
    return members;
}

std::vector<uint64_t> Families::relativesOf(uint64_t teamId) const {
    std::vector<uint64_t> relatives;
    // He may be a spouse in one family and a child in another. If 8 is married to 5 and adopted by
    // 2 and 3, he gets 5 and their children, then 2, 3 and his siblings. Both lists hold himself
    // as well, hence the erase below.
    for (const Relation& own : {marriageOf(teamId), adoptionOf(teamId)}) {
        if (own) std::ranges::copy(membersOf(own->char_nid), std::back_inserter(relatives));
    }
    std::erase(relatives, teamId);
    return relatives;
}

bool Families::areRelated(uint64_t a, uint64_t b) const {
    return std::ranges::count(relativesOf(a), b) > 0;
}

// --- What a character has of it ---

using NetMsg::Family;

// Takes a marriage or an adoption, as char_nid is the head in both. Null without a relation, or
// when the head has no marriage.
static std::shared_ptr<Family> familyOf(GameServer& server, const Families::Relation& member) {
    const Families& all = families.seenBy(server);
    const auto marriage = member ? all.marriageOf(member->char_nid) : nullptr;
    if (!marriage) return nullptr;
    return std::make_shared<Family>(marriage.get(), all.childrenOf(marriage->char_nid),
                                    [&](uint64_t teamId) { return server.findPlayer(teamId) != nullptr; });
}

// Whether a request is one that the character has made, has to answer, or that his marriage waits for.
static bool concerns(const FamilySchema& request, uint64_t teamId, uint64_t familyId) {
    if (request.IsAccepted()) return false;
    if (request.IsCouple()) return request.ContainKey(teamId);
    const bool isAsked = request.family_nid == teamId && request.state == FamilyState::REQUESTED;
    // An unmarried character has the familyId 0, which must match no request. If 5, married to 8,
    // asks to adopt 9, both spouses see it until it is accepted, but 9 only while its state is
    // REQUESTED.
    return isAsked || (familyId != 0 && request.char_nid == familyId);
}

void FamilyLife::begin(Player& player) {
    const uint64_t own = player.team->Id();
    const Families& all = families.seenBy(player);
    const auto marriage = all.marriageOf(own);
    NetMsg::FamilyInfoLoadNotify news;
    news.myMarriageFamily = familyOf(player.server, marriage);
    news.parentFamily = familyOf(player.server, all.adoptionOf(own));
    std::ranges::copy_if(all.relations, std::back_inserter(news.requests.edit()), [&](const auto& each) {
        return concerns(*each, own, marriage ? marriage->char_nid : 0);
    });
    player.push(news);
}

void FamilyLife::strengthen(const Player& player, MonsterInfo& hero) {
    const uint64_t own = player.team->Id();
    const Families& all = families.seenBy(player);
    std::vector<int32_t> buffs;
    for (const auto& member : {all.marriageOf(own), all.adoptionOf(own)}) {
        if (const auto family = familyOf(player.server, member)) family->GetFamilyBuffs(own, buffs);
    }
    // The buffs of both families replace the hero's former ones. This comes before
    // ApplyStaticBuffs, which reads them from the hero.
    hero.setFamilyBuffs(std::move(buffs));
    Data::LoadedTable<FamilyTable>().ApplyStaticBuffs(hero, hero.familyBuffs);
}

DetailTeamInfo::AvataFamilyStatus FamilyLife::statusOf(GameServer& server, uint64_t teamId) {
    const Families& all = families.seenBy(server);
    const auto marriage = all.marriageOf(teamId);
    // The two flags are true while he has no marriage and no adoption; the ring is 0 without a
    // marriage.
    return {marriage ? marriage->wedding_ring_item_type : 0, !marriage, !all.adoptionOf(teamId)};
}

namespace {

// --- Relatives who come and go ---

struct Present {
    std::vector<uint64_t> players; // sorted
};
const SharedState<Present> present("familypresence");

// Works for one who has left, too: he is not found then, and counts as absent. The message
// describes an adopted child, so without an adoption his relatives are just marked as changed.
void tellRelatives(GameServer& server, uint64_t teamId) {
    const Families& all = families.seenBy(server);
    const auto adoption = all.adoptionOf(teamId);
    NetMsg::FamilyMemberUpdateNotify news;
    if (adoption) {
        news.familyId = adoption->char_nid;
        news.memberInfo = std::make_shared<NetMsg::FamilyMemberInfo>(
            teamId, adoption->memberType, adoption->state, server.findPlayer(teamId) != nullptr);
    }
    for (const uint64_t relative : all.relativesOf(teamId)) {
        Player* const player = server.findPlayer(relative);
        if (!player) continue;
        if (adoption) player->push(news);
        player->changed();
    }
}

void watchWhoIsThere(GameServer& server) {
    std::vector<uint64_t> now;
    for (Player* const player : server.playing()) now.push_back(player->team->Id());
    std::ranges::sort(now);
    auto& before = present.of(server).players;
    if (now == before) return;
    std::vector<uint64_t> changes;
    // Needs both lists sorted. With 3 and 5 before and 5 and 9 now, it yields 3, who left, and 9,
    // who came.
    std::ranges::set_symmetric_difference(now, before, std::back_inserter(changes));
    before = std::move(now);
    for (const uint64_t teamId : changes) tellRelatives(server, teamId);
}
const Chore presence(watchWhoIsThere, Chore::onceInSecond);

const ChatGroups::Told told(ChatGroups::family, [](Player& player) {
    auto members = families.seenBy(player).relativesOf(player.team->Id());
    // The list lacks himself, so he is added, but not to an empty one, which means that he has no
    // family.
    if (!members.empty()) members.push_back(player.team->Id());
    return members;
});

} // namespace
} // namespace game
