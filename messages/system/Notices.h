/*
 * Brings notices to the client as a list on request, as a single one pushed whole, or as the
 * removal of one by its id.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/notices/NoticeInfoScheme.h"

namespace game::NetMsg {

// What the operator tells all players.

class GetNoticeList : public NetMsgBase {
public:
    // The request has no fields, so it leaves doSync as the base has it.
    class Result;
};

class GetNoticeList::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<NoticeInfoScheme>> infolist;

    void doSync(ISynchronizer& s) override { s.sync("infolist", infolist); }
};

// One to show now.
class Notice_DirectMsg : public NetMsgResult {
public:
    std::shared_ptr<NoticeInfoScheme> noticeInfo;

    void doSync(ISynchronizer& s) override { s.sync("noticeInfo", noticeInfo); }
};

// The id travels without the notice, unlike in Notice_DirectMsg.
class Notice_DeleteMsg : public NetMsgResult {
public:
    uint64_t uid = 0;

    void doSync(ISynchronizer& s) override { s.sync("uid", uid); }
};

} // namespace game::NetMsg
