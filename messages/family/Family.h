#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Dictionary.h"
#include "messages/family/FamilyMemberInfo.h"
#include "records/social/FamilyRelationType.h"

namespace game::NetMsg {

// A married couple with its adopted children. Its id is the team id of who proposed.
class Family : public ISyncObjectNullable {
public:
    static const Family Empty; // stands for a missing one

    Family() = default;
    // From its rows: the marriage, null for an empty family, and the adoptions. checkOnline tells whether a
    // character is signed in.
    Family(const FamilySchema* marriage, const std::vector<std::shared_ptr<FamilySchema>>& members,
           const std::function<bool(uint64_t teamId)>& checkOnline);

    uint64_t FamilyId() const { return familyId_; }
    int32_t WeddingRingType() const { return weddingRingType_; }

    // By their team ids, in the order in which they came.
    const Dictionary<uint64_t, std::shared_ptr<FamilyMemberInfo>>& Members() const { return members_; }
    std::shared_ptr<FamilyMemberInfo> FindMember(uint64_t memberId) const;
    FamilyMemberType GetMemberType(uint64_t teamId) const; // NONE for others
    std::shared_ptr<FamilyMemberInfo> GetSpouse(
        uint64_t teamId) const;                            // the first parent who is somebody else
    int32_t CountMemberType(FamilyMemberType child) const; // the children, whatever the type
    void ForEachMembers(const std::function<void(FamilyMemberInfo& member)>& action) const;

    // Replaces the one with that id. None changes nothing.
    void AddMember(std::shared_ptr<FamilyMemberInfo> memberInfo);
    void DoAdd2(uint64_t memberId, FamilyMemberType memberType, FamilyState state, bool online);
    void RemoveMember(uint64_t memberId) { members_.remove(memberId); }
    bool SetOnline(uint64_t teamId, bool online); // whether that changed anything

    // What a member is to the character; NONE to itself.
    static FamilyRelationType GetRelationType(const FamilyMemberInfo& member, FamilyMemberType selfMemberType,
                                              uint64_t selfId);
    // Adds the buffs, rows of FamilyTable, that the character has from its ring and from those who are
    // online.
    void GetFamilyBuffs(uint64_t selfId, std::vector<int32_t>& buffs) const;

    void sync(ISynchronizer& s) override;

private:
    uint64_t familyId_ = 0;
    int32_t weddingRingType_ = 0;
    Dictionary<uint64_t, std::shared_ptr<FamilyMemberInfo>> members_;
};

} // namespace game::NetMsg
