/*
 * Keeps the player's two families, the marriage and that of the parents, with the requests for
 * relations, and derives from them the lists that are read from outside. What the server says
 * alters marriage_, parents_ or requests_ and then goes through update(), which rebuilds
 * families_, proposals_ and adoptions_ and only then raises changed; DeleteProposeList leaves that
 * step out. Lookups try the marriage before the parents, since the player stands in both.
 */
#include "client/net/stores/FamilyList.h"

#include <algorithm>

#include "client/net/session/Session.h"

namespace game {

// constinit has it ready before any dynamic initialisation, so other statics may subscribe in
// whatever order they are built.
constinit Event<> FamilyList::changed;

using NetMsg::Family;
using NetMsg::FamilyMemberInfo;

namespace {

// The pair is ordered: char_nid 5 with family_nid 7 is another request than 7 with 5.
bool isBetween(const FamilySchema& request, uint64_t charNid, uint64_t familyNid) {
    return request.char_nid == charNid && request.family_nid == familyNid;
}

// The child has to answer it, or before that a parent in the player's own family.
bool isOpenAdoption(const FamilySchema& request, uint64_t myFamilyId) {
    using enum FamilyState;
    if (request.memberType != FamilyMemberType::CHILD) return false;
    // In these two states the request counts only when its char_nid is the id of the player's
    // marriage. A REQUESTED one counts whatever its ids are.
    const bool waitsForParent = request.state == ADOPTREQUEST_HEAD || request.state == ADOPTREQUEST_SPOUSE;
    return request.state == REQUESTED || (waitsForParent && request.char_nid == myFamilyId);
}

} // namespace

// --- The families ---

Family* FamilyList::find(uint64_t familyId) const {
    if (familyId == 0) return nullptr;
    // The braces copy both shared pointers, but the raw pointer returned stays valid after the
    // loop, because marriage_ or parents_ still owns the family. Do not keep it across SetFamily,
    // Create or Destroy.
    for (const auto& family : {marriage_, parents_}) {
        if (family && family->FamilyId() == familyId) return family.get();
    }
    return nullptr;
}

std::shared_ptr<FamilyMemberInfo> FamilyList::FindMember(uint64_t teamId) const {
    const auto member = marriage().FindMember(teamId);
    return member ? member : parents().FindMember(teamId);
}

bool FamilyList::IsParent(uint64_t teamId) const {
    return FamilyMemberTypeUtil::IsParent(marriage().GetMemberType(teamId));
}

bool FamilyList::IsMyChild(uint64_t teamId) const {
    return marriage().GetMemberType(teamId) == FamilyMemberType::CHILD;
}

bool FamilyList::IsChild(uint64_t teamId) const {
    return IsMyChild(teamId) || parents().GetMemberType(teamId) == FamilyMemberType::CHILD;
}

bool FamilyList::IsAdoptCountMax() const {
    return marriage().CountMemberType(FamilyMemberType::CHILD) >= FamilyStaticValue::ChildLimitCount;
}

int32_t FamilyList::getFamilyCount_ContainSelf() const {
    const std::size_t married = marriage().Members().size();
    const std::size_t born = parents().Members().size();
    // The comparison adds up as 0 or 1: 3 in the marriage and 4 with the parents make 6, while 3
    // and none make 3.
    return static_cast<int32_t>(married + born - (married > 0 && born > 0)); // the player is in both
}

FamilyRelationType FamilyList::GetRelationType(uint64_t memberId, uint64_t selfId) const {
    // Both types must come from one family, as a type holds only within it. A parent of the player
    // is not in the marriage, so parents() is taken; there the player is a CHILD, and the result
    // is PARENT.
    const Family& family = marriage().FindMember(memberId) ? marriage() : parents();
    return GetRelationType(memberId, family.GetMemberType(memberId), selfId, family.GetMemberType(selfId));
}

FamilyRelationType FamilyList::GetRelationType(uint64_t memberId, FamilyMemberType memberType,
                                               uint64_t selfId, FamilyMemberType selfMemberType) const {
    // This has to come first, or a child would turn out to be its own SIBLING.
    if (memberId == selfId) return FamilyRelationType::NONE;
    const bool isParent = FamilyMemberTypeUtil::IsParent(memberType);
    if (!FamilyMemberTypeUtil::IsParent(selfMemberType)) {
        return isParent ? FamilyRelationType::PARENT : FamilyRelationType::SIBLING;
    }
    if (!isParent) return FamilyRelationType::CHILD;
    const auto spouse = GetSpouse(selfId);
    return spouse && spouse->memberId == memberId ? FamilyRelationType::SPOUSE : FamilyRelationType::PARENT;
}

std::shared_ptr<FamilyMemberInfo> FamilyList::FindMemberByRelation(FamilyRelationType relation, int32_t idx,
                                                                   uint64_t teamId) const {
    for (const Family* family : {&marriage(), &parents()}) {
        const FamilyMemberType selfType = family->GetMemberType(teamId);
        for (const auto& [id, member] : family->Members()) {
            // idx goes down only on a match, because && stops before it otherwise, and it runs on
            // from the marriage into the parents' family. With idx 1 the first match makes it 0
            // and the second is returned. A negative idx finds nothing.
            if (GetRelationType(id, member->memberType, teamId, selfType) == relation && idx-- == 0) {
                return member;
            }
        }
    }
    return nullptr;
}

// --- The requests ---

std::shared_ptr<FamilySchema> FamilyList::FindRequest(uint64_t charId, uint64_t from) const {
    // Hands out the stored object itself, not a copy; AddRequest relies on this to update a
    // request in place.
    const auto found =
        std::ranges::find_if(requests_, [&](const auto& each) { return isBetween(*each, charId, from); });
    return found == requests_.end() ? nullptr : *found;
}

bool FamilyList::isProposal(const FamilySchema& request) const {
    return request.IsPropose() && request.ContainKey(Session::teamId());
}

bool FamilyList::IsGetPropose(uint64_t id) const {
    // Searches requests_ and not proposals_, so the answer is already no after DeleteProposeList,
    // while ProposeRequest still lists the old ones.
    return std::ranges::any_of(requests_,
                               [&](const auto& each) { return isProposal(*each) && each->family_nid == id; });
}

bool FamilyList::IsSendPropose(uint64_t id) const {
    return std::ranges::any_of(requests_,
                               [&](const auto& each) { return isProposal(*each) && each->char_nid == id; });
}

// --- Changes ---

void FamilyList::SetFamily(std::shared_ptr<Family> myMarriageFamily, std::shared_ptr<Family> parentFamily,
                           const List<std::shared_ptr<FamilySchema>>& requests) {
    marriage_ = std::move(myMarriageFamily);
    parents_ = std::move(parentFamily);
    requests_.assign(requests.begin(), requests.end());
    // The searches and update() dereference each entry unchecked, so nulls have to go before
    // either runs.
    std::erase(requests_, nullptr);
    update();
}

void FamilyList::Create(std::shared_ptr<Family> family) {
    marriage_ = std::move(family);
    update();
}

void FamilyList::Destroy(uint64_t familyId) {
    // Pointers to the members, unlike the copies in find(): resetting a copy would leave the
    // family in place.
    for (std::shared_ptr<Family>* family : {&marriage_, &parents_}) {
        if (*family && (*family)->FamilyId() == familyId) *family = nullptr;
    }
    update();
}

void FamilyList::Add(uint64_t familyId, const std::shared_ptr<FamilyMemberInfo>& member) {
    if (Family* family = find(familyId)) family->AddMember(member);
    update();
}

void FamilyList::Remove(uint64_t familyId, uint64_t memberId) {
    if (Family* family = find(familyId)) family->RemoveMember(memberId);
    update();
}

void FamilyList::UpdateMember(uint64_t familyId, const FamilyMemberInfo& memberInfo) {
    const Family* family = memberInfo.memberType == FamilyMemberType::CHILD ? find(familyId) : nullptr;
    // Only these two fields are taken over, and into the stored object, so whoever already holds
    // this member sees them too.
    if (const auto member = family ? family->FindMember(memberInfo.memberId) : nullptr) {
        member->state = memberInfo.state;
        member->online = memberInfo.online;
    }
    update();
}

void FamilyList::AddRequest(const std::shared_ptr<FamilySchema>& request) {
    if (request) {
        if (const auto known = FindRequest(request->char_nid, request->family_nid)) {
            // The known object stays and takes the new contents, so the pair remains single in the
            // list and earlier holders see the new state.
            known->CopyFrom(*request);
        } else {
            requests_.push_back(request);
        }
    }
    update();
}

void FamilyList::DeleteRequest(uint64_t charNid, uint64_t familyNid) {
    std::erase_if(requests_, [&](const auto& each) { return isBetween(*each, charNid, familyNid); });
    update();
}

void FamilyList::DeleteProposeList() {
    std::erase_if(requests_, [](const auto& each) { return each->IsPropose(); });
}

void FamilyList::RefreshFamilyList() {
    families_.clear();
    for (const Family* family : {&marriage(), &parents()}) {
        for (const auto& [id, member] : family->Members()) {
            // The result depends on who plays now, which is why a change of character needs a new
            // run even if the families stay the same.
            if (id != Session::teamId()) families_.push_back(member);
        }
    }
}

// Has to be the last step of a change: listeners of changed may read the three lists at once and
// must find them rebuilt. A request that is neither a proposal nor an open adoption stays in
// requests_ alone.
void FamilyList::update() {
    RefreshFamilyList();
    proposals_.clear();
    adoptions_.clear();
    for (const auto& request : requests_) {
        if (request->IsPropose()) proposals_.push_back(request);
        if (isOpenAdoption(*request, MyFamilyId())) adoptions_.push_back(request);
    }
    changed();
}

} // namespace game
