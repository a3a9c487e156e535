/*
 * Builds the row conditions for marriages and adoptions, and answers questions about a row's ends,
 * state and age. A row runs from the head of the family in char_nid to the other end in
 * family_nid, so the condition for a pair depends on the order of the ids, while Find does not.
 * The column names in the conditions are the strings that sync uses, so a rename has to reach
 * both.
 */
#include "records/social/FamilySchema.h"

#include "core/time/TimeUtil.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

RowCondition hasType(FamilyMemberType type) {
    return Column("memberType") == static_cast<int32_t>(type);
}

RowCondition hasState(FamilyState state) {
    return Column("state") == static_cast<int32_t>(state);
}

} // namespace

// spouseId is no parameter and stays 0, so an adoption needs it set afterwards.
FamilySchema::FamilySchema(uint64_t charNid, uint64_t familyNid, FamilyState state,
                           FamilyMemberType memberType, int32_t ringItemType, uint32_t time)
    : char_nid(charNid),
      family_nid(familyNid),
      last_update_time(time),
      wedding_ring_item_type(ringItemType),
      memberType(memberType),
      state(state) {}

// Tests each end by itself, so a row 5, 9 matches Find(9, 5) but not Find(5, 7).
bool FamilySchema::Find(uint64_t a, uint64_t b) const {
    return (char_nid == a || char_nid == b) && (family_nid == a || family_nid == b);
}

bool FamilySchema::IsAccepted() const {
    return state == FamilyState::ACCEPTED || state == FamilyState::DELETE_REFUSED ||
           state == FamilyState::DELETE_CHILD_REQUEST_HEAD ||
           state == FamilyState::DELETE_CHILD_REQUEST_SPOUSE;
}

// A plain DELETE_REQUESTED gives false for both sides.
bool FamilySchema::IsRequestedBy(FamilyState state, bool isHeadOfFamily) {
    if (isHeadOfFamily) {
        return state == FamilyState::ADOPTREQUEST_HEAD || state == FamilyState::DELETE_CHILD_REQUEST_HEAD;
    }
    return state == FamilyState::ADOPTREQUEST_SPOUSE || state == FamilyState::DELETE_CHILD_REQUEST_SPOUSE;
}

// Reaching the limit exactly counts as expired, and days may be a fraction: 0.5 is half of
// Const_SecPerDay.
bool FamilySchema::IsExpiredTime(double days) const {
    return TimeUtil::GetElapsedUSec(last_update_time) >= days * TimeUtil::Const_SecPerDay;
}

RowCondition FamilySchema::QueryWhere() const {
    return BuildUniqueWhere(char_nid, family_nid);
}

RowCondition FamilySchema::BuildUniqueWhere(uint64_t charNid, uint64_t familyNid) {
    return Column("char_nid") == charNid && Column("family_nid") == familyNid;
}

RowCondition FamilySchema::BuildAllWhere(uint64_t id) {
    return Column("char_nid") == id || Column("family_nid") == id;
}

// The inner parentheses keep the two types together, since && binds tighter than ||. Without them
// accepted MOTHER rows of other characters would match too.
RowCondition FamilySchema::BuildMarried(uint64_t id) {
    return BuildAllWhere(id) && (hasType(FamilyMemberType::FATHER) || hasType(FamilyMemberType::MOTHER)) &&
           hasState(FamilyState::ACCEPTED);
}

RowCondition FamilySchema::BuildAdoptees(uint64_t familyNid) {
    return Column("family_nid") == familyNid && hasType(FamilyMemberType::CHILD) &&
           hasState(FamilyState::ACCEPTED);
}

DbTable FamilySchema::dbTable() {
    return {.keys = {"char_nid", "family_nid"}};
}

void FamilySchema::sync(ISynchronizer& s) {
    s.sync("char_nid", char_nid);
    s.sync("family_nid", family_nid);
    s.sync("last_update_time", last_update_time);
    s.sync("wedding_ring_item_type", wedding_ring_item_type);
    s.syncenum("memberType", memberType);
    s.syncenum("state", state);
    s.sync("spouseId", spouseId);
}

} // namespace game
