/*
 * Carries the questions and answers by which parents adopt a child or give one up. In both cases
 * one message asks the spouse and another brings the spouse's answer; for an adoption the child
 * answers too. Only the request to adopt names a reply type, the one it shares with proposals.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/family/FamilyProposals.h"

namespace game::NetMsg {

// Asks the other parent, as both must want it.
class FamilyAdoptRequestToSpouse : public NetMsgBase {
public:
    using Result = FamilyRequestResult;

    uint64_t targetId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

class FamilyAdoptAnswerToSpouse : public NetMsgBase {
public:
    uint64_t targetId = 0;
    // False until set, so an answer left unfilled reads as a refusal.
    bool accepted = false;

    void doSync(ISynchronizer& s) override {
        s.sync("targetId", targetId);
        s.sync("accepted", accepted);
    }
};

// Answers the request: by the one who is to be adopted.
class FamilyAdoptAnswerToParent : public NetMsgBase {
public:
    // The team id of the parent who once proposed the marriage, who need not be the one who asked
    // to adopt.
    uint64_t familyId = 0;
    bool accepted = false;

    void doSync(ISynchronizer& s) override {
        s.sync("familyId", familyId);
        s.sync("accepted", accepted);
    }
};

class FamilyDeleteChildRequestToSpouse : public NetMsgBase {
public:
    uint64_t targetId = 0;

    void doSync(ISynchronizer& s) override { s.sync("targetId", targetId); }
};

class FamilyDeleteChildAnswerToSpouse : public NetMsgBase {
public:
    uint64_t targetId = 0;
    bool accepted = false;

    void doSync(ISynchronizer& s) override {
        s.sync("targetId", targetId);
        s.sync("accepted", accepted);
    }
};

} // namespace game::NetMsg
