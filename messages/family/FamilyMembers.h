/*
 * Carries the request to leave a family and the notices that keep a client's picture of its
 * families up to date. FamilyInfoLoadNotify brings the whole picture, and the others change one
 * part of it. As a character can have one family by marriage and another by adoption, the receiver
 * must use familyId to find the one that is meant.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/family/Family.h"
#include "messages/family/FamilyMemberInfo.h"
#include "records/social/FamilySchema.h"

namespace game::NetMsg {

class FamilyLeaveRequest : public NetMsgBase {
public:
    class Result;

    uint64_t familyId = 0;
    // The only field that tells a divorce from another way of leaving, and false unless set.
    bool isDivorce = false;

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("isDivorce", isDivorce);
    }
};

class FamilyLeaveRequest::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// At sign-in.
class FamilyInfoLoadNotify : public NetMsgResult {
public:
    // Null when there is none, as for parentFamily; the two are independent of each other.
    std::shared_ptr<Family> myMarriageFamily;
    std::shared_ptr<Family> parentFamily;         // that has adopted the character
    List<std::shared_ptr<FamilySchema>> requests; // that are open

    void doSync(ISynchronizer& s) override {
        s.sync("myMarriageFamily", myMarriageFamily);
        s.sync("parentFamily", parentFamily);
        s.sync("requests", requests);
    }
};

// Brings the complete family with its members, so nothing has to be known of it beforehand.
class FamilyCreatedNotify : public NetMsgResult {
public:
    std::shared_ptr<Family> family;

    void doSync(ISynchronizer& s) override { s.sync("family", family); }
};

class FamilyDestroyedNotify : public NetMsgResult {
public:
    uint64_t familyId = 0;
    bool isDivorce = false;
    // Comparing it with the own id tells a receiver whether the wish was its own.
    uint64_t requestorId = 0; // who asked for it

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("isDivorce", isDivorce);
        s.sync("requestorId", requestorId);
    }
};

// The member comes whole and can go straight to Family::AddMember, which ignores a null one.
class FamilyListAddNotify : public NetMsgResult {
public:
    uint64_t familyId = 0;
    std::shared_ptr<FamilyMemberInfo> member;

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("member", member);
    }
};

// The two ids suffice, as Family::RemoveMember needs only the member's.
class FamilyListRemoveNotify : public NetMsgResult {
public:
    uint64_t familyId = 0;
    uint64_t memberId = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("memberId", memberId);
    }
};

// Brings the whole member and not just what changed. Putting it in with Family::AddMember replaces
// the object, so pointers taken earlier still show the old state.
class FamilyMemberUpdateNotify : public NetMsgResult {
public:
    uint64_t familyId = 0;
    std::shared_ptr<FamilyMemberInfo> memberInfo;

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("memberInfo", memberInfo);
    }
};

// Adds one row to those that FamilyInfoLoadNotify lists as requests.
class FamilyAddRequestNotify : public NetMsgResult {
public:
    std::shared_ptr<FamilySchema> request;

    void doSync(ISynchronizer& s) override { s.sync("request", request); }
};

// A request is no longer open.
class FamilyDeleteRequestNotify : public NetMsgResult {
public:
    std::shared_ptr<FamilySchema> family;
    bool is_child = false; // it was one to adopt

    void doSync(ISynchronizer& s) override {
        s.sync("family", family);
        s.sync("is_child", is_child);
    }
};

// Holds a single row, unlike FamilyCreatedNotify, which holds a built Family.
class FamilyInfoNotify : public NetMsgResult {
public:
    std::shared_ptr<FamilySchema> family;

    void doSync(ISynchronizer& s) override { s.sync("family", family); }
};

class CheatDivorce : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;

    void doSync(ISynchronizer& s) override { s.sync("id", id); }
};

// Adds no fields, so it tells only what NetMsgResponse itself carries.
class CheatDivorce::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Has the same single field as CheatDivorce, so only the type of the message tells the two apart.
class CheatLeaveFamily : public NetMsgBase {
public:
    class Result;

    uint64_t id = 0;

    void doSync(ISynchronizer& s) override { s.sync("id", id); }
};

class CheatLeaveFamily::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
