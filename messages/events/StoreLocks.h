#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/locks/StoreLockInfoScheme.h"

namespace game::NetMsg {

// Store entries that are not for sale.

// Parts of the list come first, as Result_StoreLock, then the Result.
class GetStoreLockList : public NetMsgBase {
public:
    class Result_StoreLock;
    class Result;

    static constexpr int32_t MaxSize = 8000; // only servers use it
};

class GetStoreLockList::Result_StoreLock : public NetMsgResult {
public:
    List<std::shared_ptr<StoreLockInfoScheme>> infolist;
    int32_t listState = 0; // 0 the first part, 1 one between, 2 the last

    bool isStart() const { return listState == 0; }
    bool isProcessing() const { return listState == 1; }
    bool isEnd() const { return listState == 2; }

    void doSync(ISynchronizer& s) override {
        s.sync("infolist", infolist);
        s.sync("listState", listState);
    }
};

class GetStoreLockList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t totalCount = 0; // of the whole list

    void doSync(ISynchronizer& s) override { s.sync("totalCount", totalCount); }
};

// One that has changed.
class StoreLockInfo : public NetMsgResult {
public:
    std::shared_ptr<StoreLockInfoScheme> storeLockInfo;

    void doSync(ISynchronizer& s) override { s.sync("storeLockInfo", storeLockInfo); }
};

} // namespace game::NetMsg
