#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/generic/Event.h"
#include "messages/family/Family.h"

namespace game {

// The families of the player's character, and the requests for relations that concern it. It is a parent in
// one family, which has the id of its head, and a child in another. All are known by team id.
class FamilyList {
public:
    using Family = NetMsg::Family;
    using FamilyMemberInfo = NetMsg::FamilyMemberInfo;
    using Members = std::vector<std::shared_ptr<FamilyMemberInfo>>;
    using Requests = std::vector<std::shared_ptr<FamilySchema>>;

    // --- The families: 0, none and NONE without one ---

    uint64_t MyFamilyId() const { return marriage().FamilyId(); }
    uint64_t ParentFamilyId() const { return parents().FamilyId(); }
    int32_t GetWeddingRing() const { return marriage().WeddingRingType(); }
    const Members& Families() const { return families_; } // all but the player

    bool IsFamily(uint64_t teamId) const { return FindMember(teamId) != nullptr; }
    bool IsHeadOfFamily(uint64_t teamId) const { return teamId == MyFamilyId(); }
    bool IsParent(uint64_t teamId) const; // in the player's marriage
    bool isMarried(uint64_t id) const { return IsParent(id); }
    bool IsMyChild(uint64_t teamId) const;
    bool IsChild(uint64_t teamId) const; // of the player or of its parents
    std::shared_ptr<FamilyMemberInfo> GetSpouse(uint64_t teamId) const {
        return marriage().GetSpouse(teamId);
    }
    std::shared_ptr<FamilyMemberInfo> FindMember(uint64_t teamId) const;

    bool IsAdoptCountMax() const;
    int32_t getFamilyCount_ContainSelf() const;

    // What a member is to another one; never ME.
    FamilyRelationType GetRelationType(uint64_t memberId, uint64_t selfId) const;
    FamilyRelationType GetRelationType(uint64_t memberId, FamilyMemberType memberType, uint64_t selfId,
                                       FamilyMemberType selfMemberType) const;
    // The one at that place, from 0, of those who are that to a member; those of the marriage come first.
    std::shared_ptr<FamilyMemberInfo> FindMemberByRelation(FamilyRelationType relation, int32_t idx,
                                                           uint64_t teamId) const;

    // --- The requests ---

    const Requests& ProposeRequest() const { return proposals_; }
    const Requests& ChildRequest() const { return adoptions_; } // that wait for an answer
    std::shared_ptr<FamilySchema> FindRequest(uint64_t charId, uint64_t from) const;
    bool IsGetPropose(uint64_t id) const;  // the player has proposed to id
    bool IsSendPropose(uint64_t id) const; // id has proposed to the player

    // --- What the server says. Each tells of a change, whether there was one or not. ---

    void SetFamily(std::shared_ptr<Family> myMarriageFamily, std::shared_ptr<Family> parentFamily,
                   const List<std::shared_ptr<FamilySchema>>& requests);
    void Create(std::shared_ptr<Family> family); // the player's marriage
    void Destroy(uint64_t familyId);
    void Add(uint64_t familyId, const std::shared_ptr<FamilyMemberInfo>& member);
    void Remove(uint64_t familyId, uint64_t memberId);
    void UpdateMember(uint64_t familyId, const FamilyMemberInfo& memberInfo); // of children only
    void AddRequest(const std::shared_ptr<FamilySchema>& request);
    void DeleteRequest(uint64_t charNid, uint64_t familyNid);
    // Nobody hears of this one, and ProposeRequest lists them until the next change.
    void DeleteProposeList();

    // Call it when the player plays another character.
    void RefreshFamilyList();

    static Event<> changed;

private:
    const Family& marriage() const { return marriage_ ? *marriage_ : Family::Empty; }
    const Family& parents() const { return parents_ ? *parents_ : Family::Empty; }
    Family* find(uint64_t familyId) const;
    bool isProposal(const FamilySchema& request) const; // that concerns the player
    void update();

    std::shared_ptr<Family> marriage_; // null for none
    std::shared_ptr<Family> parents_;  // null for none
    Requests requests_;

    Members families_; // these three follow from what stands above
    Requests proposals_;
    Requests adoptions_;
};

} // namespace game
