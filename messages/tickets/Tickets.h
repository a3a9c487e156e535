/*
 * Messages for buying tickets for a content and for telling that one was used. The reply and the
 * notice both carry a TicketSchema under the same key.
 */
#pragma once

#include "data/quests/ContentType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/tickets/TicketSchema.h"

namespace game::NetMsg {

// Tickets let a character into a content such as a dungeon.

// Buys some.
class AddPaidTickets : public NetMsgBase {
public:
    class Result;

    // The request names the content but no count or price.
    ContentType contentType = ContentType::None;

    void doSync(ISynchronizer& s) override { s.syncenum("contentType", contentType); }
};

class AddPaidTickets::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<TicketSchema> ticket;

    void doSync(ISynchronizer& s) override { s.sync("ticket", ticket); }
};

// Built on NetMsgResult, not NetMsgResponse, as no request class belongs to it.
class TicketUsedNotify : public NetMsgResult {
public:
    std::shared_ptr<TicketSchema> ticket;

    void doSync(ISynchronizer& s) override { s.sync("ticket", ticket); }
};

} // namespace game::NetMsg
