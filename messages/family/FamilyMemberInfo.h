/*
 * Holds one member of a family: who it is, its role, the state of the bond and whether it is
 * online. Family keeps these objects through shared pointers, so a change here shows in the family
 * at once.
 */
#pragma once

#include "records/social/FamilyMemberType.h"
#include "records/social/FamilySchema.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

class FamilyMemberInfo : public ISyncObjectNullable {
public:
    uint64_t memberId = 0; // the team id
    FamilyMemberType memberType = FamilyMemberType::NONE;
    FamilyState state = FamilyState::REQUESTED;
    bool online = false;

    FamilyMemberInfo() = default;
    FamilyMemberInfo(uint64_t memberId, FamilyMemberType memberType, FamilyState state, bool online)
        : memberId(memberId), memberType(memberType), state(state), online(online) {}

    // The parameter hides the field, so without this-> it would be assigned to itself.
    void SetOnline(bool online) { this->online = online; }
    uint64_t GetId() const { return memberId; }
    FamilyState GetState() const { return state; }
    FamilyMemberType GetMemberType() const { return memberType; }
    bool IsParent() const { return FamilyMemberTypeUtil::IsParent(memberType); }

    void sync(ISynchronizer& s) override {
        s.sync("id", memberId);
        // Despite the key, this is the role in the family and not a FamilyRelationType, which
        // depends on who is looking.
        s.syncenum("relationType", memberType);
        s.syncenum("state", state);
        s.sync("online", online);
    }
};

} // namespace game::NetMsg
