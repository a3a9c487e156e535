/*
 * Messages that tell a client which contents are locked. The request has no fields of its own and
 * its reply brings a list, while two notifications each carry a single entry of the same record
 * type. Those two have the same fields, so only the message's class tells locking from unlocking.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/locks/ContentsLockInfoScheme.h"

namespace game::NetMsg {

// Contents that are locked for the character.

class GetContentsLockList : public NetMsgBase {
public:
    class Result;
};

class GetContentsLockList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<ContentsLockInfoScheme>> infolist;

    void doSync(ISynchronizer& s) override { s.sync("infolist", infolist); }
};

class ContentsLock : public NetMsgResult {
public:
    std::shared_ptr<ContentsLockInfoScheme> lockInfo;

    void doSync(ISynchronizer& s) override { s.sync("lockInfo", lockInfo); }
};

class ContentsUnLock : public NetMsgResult {
public:
    std::shared_ptr<ContentsLockInfoScheme> lockInfo;

    void doSync(ISynchronizer& s) override { s.sync("lockInfo", lockInfo); }
};

} // namespace game::NetMsg
