/*
 * Builds a family from its rows, finds members and their relations, works out the buffs of a
 * character and syncs the whole. The members lie in one dictionary by team id and are held through
 * shared pointers, so SetOnline is seen by everyone who holds the same member. GetFamilyBuffs
 * rests on the member types and online flags, which must be current when it is called.
 */
#include "messages/family/Family.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"

namespace game::NetMsg {

namespace {

// The places that several siblings and children take among the buffs: 105 and 106, 107 to 109.
int32_t nextOf(const std::vector<int32_t>& buffs, int32_t first, int32_t last) {
    // The next place follows from the ids already in the list: none in the range gives 105 for a
    // sibling, and one gives 106. Ids that the caller had put there beforehand count too.
    const auto taken = std::ranges::count_if(buffs, [&](int32_t id) { return id >= first && id <= last; });
    return first + static_cast<int32_t>(taken);
}

} // namespace

const Family Family::Empty;

Family::Family(const FamilySchema* marriage, const std::vector<std::shared_ptr<FamilySchema>>& members,
               const std::function<bool(uint64_t teamId)>& checkOnline) {
    // Without a marriage the id and ring stay 0, and any adoptions passed along are ignored.
    if (!marriage) return;
    familyId_ = marriage->char_nid;
    weddingRingType_ = marriage->wedding_ring_item_type;
    // The row holds the type of char_nid only, so the other spouse gets the opposite one: MOTHER
    // gives FATHER, anything else gives MOTHER.
    const auto spouseType = marriage->memberType == FamilyMemberType::MOTHER ? FamilyMemberType::FATHER
                                                                             : FamilyMemberType::MOTHER;
    DoAdd2(marriage->char_nid, marriage->memberType, marriage->state, checkOnline(marriage->char_nid));
    DoAdd2(marriage->family_nid, spouseType, marriage->state, checkOnline(marriage->family_nid));
    for (const auto& scheme : members) {
        if (!scheme) continue;
        Logger::Assert("scheme.char_nid == _familyId", scheme->char_nid == familyId_);
        Logger::Assert("!scheme.memberType.IsParent()", !FamilyMemberTypeUtil::IsParent(scheme->memberType));
        // In an adoption char_nid is the family and family_nid the child, so the child is the one
        // to add.
        DoAdd2(scheme->family_nid, scheme->memberType, scheme->state, checkOnline(scheme->family_nid));
    }
}

std::shared_ptr<FamilyMemberInfo> Family::FindMember(uint64_t memberId) const {
    const auto* const member = members_.find(memberId);
    return member ? *member : nullptr;
}

FamilyMemberType Family::GetMemberType(uint64_t teamId) const {
    const auto member = FindMember(teamId);
    return member ? member->memberType : FamilyMemberType::NONE;
}

// Does not ask whether teamId is a parent. For a child it gives the parent who was added first,
// which after the constructor is the one in char_nid.
std::shared_ptr<FamilyMemberInfo> Family::GetSpouse(uint64_t teamId) const {
    for (const auto& [id, member] : members_) {
        if (id != teamId && member->IsParent()) return member;
    }
    return nullptr;
}

int32_t Family::CountMemberType(FamilyMemberType) const {
    return static_cast<int32_t>(
        std::ranges::count_if(members_, [](const auto& entry) { return !entry.second->IsParent(); }));
}

// Const protects only the dictionary: the action gets the shared members themselves and may change
// them.
void Family::ForEachMembers(const std::function<void(FamilyMemberInfo& member)>& action) const {
    for (const auto& [id, member] : members_) action(*member);
}

void Family::AddMember(std::shared_ptr<FamilyMemberInfo> memberInfo) {
    if (memberInfo) members_[memberInfo->memberId] = memberInfo;
}

void Family::DoAdd2(uint64_t memberId, FamilyMemberType memberType, FamilyState state, bool online) {
    AddMember(std::make_shared<FamilyMemberInfo>(memberId, memberType, state, online));
}

bool Family::SetOnline(uint64_t teamId, bool online) {
    const auto member = FindMember(teamId);
    // False means an unknown id as well as an unchanged flag.
    if (!member || member->online == online) return false;
    member->online = online;
    return true;
}

FamilyRelationType Family::GetRelationType(const FamilyMemberInfo& member, FamilyMemberType selfMemberType,
                                           uint64_t selfId) {
    // The own id must be tested first, or a parent would count as its own spouse and a child as
    // its own sibling.
    if (member.memberId == selfId) return FamilyRelationType::NONE;
    if (FamilyMemberTypeUtil::IsParent(selfMemberType)) {
        return member.IsParent() ? FamilyRelationType::SPOUSE : FamilyRelationType::CHILD;
    }
    return member.IsParent() ? FamilyRelationType::PARENT : FamilyRelationType::SIBLING;
}

void Family::GetFamilyBuffs(uint64_t selfId, std::vector<int32_t>& buffs) const {
    const FamilyMemberType self = GetMemberType(selfId);
    // The ring counts even when the spouse is offline, as it is added before the online flags are
    // looked at.
    if (FamilyMemberTypeUtil::IsParent(self)) buffs.push_back(weddingRingType_);
    // A parent whose spouse and two children are online gets the ring, 104, 107 and 108, if the
    // spouse comes first among the members.
    for (const auto& [id, member] : members_) {
        if (!member->online) continue;
        switch (GetRelationType(*member, self, selfId)) {
            case FamilyRelationType::PARENT:
                buffs.push_back(member->memberType == FamilyMemberType::MOTHER ? 101 : 102);
                break;
            case FamilyRelationType::SPOUSE:
                buffs.push_back(104);
                break;
            case FamilyRelationType::SIBLING:
                buffs.push_back(nextOf(buffs, 105, 106));
                break;
            case FamilyRelationType::CHILD:
                buffs.push_back(nextOf(buffs, 107, 109));
                break;
            default:
                break;
        }
    }
}

void Family::sync(ISynchronizer& s) {
    s.sync("_familyId", familyId_);
    s.sync("_weddingRingType", weddingRingType_);
    auto cnt = static_cast<int32_t>(members_.size());
    s.sync("cnt", cnt);
    if (!s.reading()) {
        for (auto& [id, member] : members_) s.sync("member", member);
        return;
    }
    // Cleared before the count is checked, so a negative one leaves no members, though the new id
    // and ring are already set.
    members_.clear();
    if (cnt < 0) throw FormatException("Invalid Count");
    for (; cnt > 0; --cnt) {
        // A new pointer for each round, so that no member read earlier is touched.
        std::shared_ptr<FamilyMemberInfo> member;
        s.sync("member", member);
        // A null entry is dropped but still uses up one of cnt.
        if (member) members_.add(member->memberId, member); // throws for a second one
    }
}

} // namespace game::NetMsg
