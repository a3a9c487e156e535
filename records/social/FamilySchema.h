#pragma once

#include <cstdint>

#include "core/generic/Enum.h"
#include "records/base/ISchema.h"
#include "records/social/FamilyMemberType.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// Where a relation stands. An adoption, and its end, is asked for by the head of the family or the spouse.
GAME_ENUM(FamilyState, REQUESTED, REFUSED, ACCEPTED = 3, DELETE_REQUESTED, DELETE_REFUSED,
          ADOPTREQUEST_HEAD = 10, ADOPTREQUEST_SPOUSE, DELETE_CHILD_REQUEST_HEAD, DELETE_CHILD_REQUEST_SPOUSE)

// The most open proposals, open requests to adopt, and children.
namespace FamilyStaticValue {
constexpr int32_t ProposeRequestLimitCount = 10;
constexpr int32_t AdoptRequestLimitCount = 10;
constexpr int32_t ChildLimitCount = 3;
} // namespace FamilyStaticValue

// A marriage or an adoption, or the request for one.
class FamilySchema : public ISyncObjectNullable, public ISchema {
public:
    // Who proposed. This character is the head of the family, which has the same id.
    uint64_t char_nid = 0;
    uint64_t family_nid = 0;                              // the spouse or the child
    uint32_t last_update_time = 0;                        // USec
    int32_t wedding_ring_item_type = 0;                   // 0 for none
    FamilyMemberType memberType = FamilyMemberType::NONE; // CHILD, or what the head is in a marriage
    FamilyState state = FamilyState::REQUESTED;
    uint64_t spouseId = 0; // in an adoption the spouse of the head

    FamilySchema() = default;
    FamilySchema(uint64_t charNid, uint64_t familyNid, FamilyState state, FamilyMemberType memberType,
                 int32_t ringItemType, uint32_t time);

    FamilyMemberType GetRelationType() const { return memberType; }
    bool ContainKey(uint64_t id) const { return id == char_nid || id == family_nid; }
    // Whether both ends are among these two.
    bool Find(uint64_t a, uint64_t b) const;
    // The other end. For an id that is neither, the first gives 0 and the second family_nid.
    uint64_t GetOppositionId(uint64_t id) const { return ContainKey(id) ? GetOppositeTeamId(id) : 0; }
    uint64_t GetOppositeTeamId(uint64_t id) const { return id == family_nid ? char_nid : family_nid; }

    bool IsCouple() const { return FamilyMemberTypeUtil::IsParent(memberType); }
    bool IsPropose() const { return IsCouple() && state == FamilyState::REQUESTED; }
    bool IsMarried() const { return IsCouple() && state == FamilyState::ACCEPTED; }
    bool IsChild() const { return memberType == FamilyMemberType::CHILD && state == FamilyState::ACCEPTED; }
    // Whether the relation stands. It does not while the end of a marriage is asked for.
    bool IsAccepted() const;
    // Whether the player's side made the request, as the head of the family or as the spouse.
    static bool IsRequestedBy(FamilyState state, bool isHeadOfFamily);
    // Whether so many days have passed since the last change.
    bool IsExpiredTime(double days) const;

    void CopyFrom(const FamilySchema& other) { *this = other; }

    RowCondition QueryWhere() const override;
    static RowCondition BuildUniqueWhere(uint64_t charNid, uint64_t familyNid);
    static RowCondition BuildAllWhere(uint64_t id);
    static RowCondition BuildMarried(uint64_t id);
    static RowCondition BuildAdoptees(uint64_t familyNid); // accepted adoptions that have this family_nid
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
