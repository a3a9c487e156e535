/*
 * Lets a client look after its mailbox: ask how many mails there are, fetch some of them, delete
 * them and take what they hold. Requests that act on mails name them by uid in a list, so one
 * message can cover several. Each request has a nested Result, and that of Mail_NewMail also
 * serves as a notice that mail has come.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/mail/MailSchema.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"

namespace game::NetMsg {

// Has no fields and so no doSync of its own; the type of the message is the whole question.
class Mail_GetStatus : public NetMsgBase {
public:
    class Result;
};

class Mail_GetStatus::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // With lastTime this gives a summary of the mailbox without loading any mails.
    int32_t totalCount = 0;
    uint32_t lastTime = 0; // of the newest mail, USec

    void doSync(ISynchronizer& s) override {
        s.sync("totalCount", totalCount);
        s.sync("lastTime", lastTime);
    }
};

// The newest mails up to a time.
class Mail_GetList : public NetMsgBase {
public:
    class Result;

    // An upper bound, in spite of the name. A startTime of 1000 with a count of 20 asks for the 20
    // newest mails that are not later than 1000.
    uint32_t startTime = 0; // USec
    int32_t count = 0;

    void doSync(ISynchronizer& s) override {
        s.sync("startTime", startTime);
        s.sync("count", count);
    }
};

class Mail_GetList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<MailSchema>> mails;

    void doSync(ISynchronizer& s) override { s.sync("mails", mails); }
};

// The Result: a mail has come. The client does not send the request.
class Mail_NewMail : public NetMsgBase {
public:
    class Result;
};

// Derives from NetMsgResult, where the other Results here derive from NetMsgResponse, because it
// comes without a request to answer.
class Mail_NewMail::Result : public NetMsgResult {
public:
    uint32_t mailTimeSec = 0; // USec

    void doSync(ISynchronizer& s) override { s.sync("mailTimeSec", mailTimeSec); }
};

// The client does not send it.
class Mail_Read : public NetMsgBase {
public:
    class Result;

    List<uint64_t> mailUids;

    void doSync(ISynchronizer& s) override { s.sync("mailUids", mailUids); }
};

class Mail_Read::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

class Mail_Delete : public NetMsgBase {
public:
    class Result;

    List<uint64_t> mailUids;

    void doSync(ISynchronizer& s) override { s.sync("mailUids", mailUids); }
};

// Adds no fields, so it has no list of outcomes by mail such as Mail_ReceiveReward::Result has.
class Mail_Delete::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

// Takes what is in the mails.
class Mail_ReceiveReward : public NetMsgBase {
public:
    class ResultElem;
    class Result;

    List<uint64_t> mailUids;

    void doSync(ISynchronizer& s) override { s.sync("mailUids", mailUids); }
};

// The outcome for one mail. It is an element of a list and not a message, hence sync in place of
// doSync.
class Mail_ReceiveReward::ResultElem : public ISyncObjectNullable {
public:
    uint64_t mailUid = 0;
    // Starts as Success, so a failure has to be set explicitly.
    ApplyRewardResult result = ApplyRewardResult::Success;

    void sync(ISynchronizer& s) override {
        s.sync("mailUid", mailUid);
        s.syncenum("result", result);
    }
};

class Mail_ReceiveReward::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // Match the elements to mails by their mailUid. One mail can fail while another succeeds, so
    // look at each result.
    List<std::shared_ptr<ResultElem>> results; // one for each mail
    // A single total, from which the share of one mail cannot be told.
    std::shared_ptr<RewardInfo> reward;        // of all together

    void doSync(ISynchronizer& s) override {
        s.sync("results", results);
        s.sync("reward", reward);
    }
};

} // namespace game::NetMsg
