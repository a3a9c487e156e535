/*
 * Cheats that change the field guide: start it anew, complete one entry or skip weeks. The replies
 * differ in how much they bring back: the reset returns a list of entries, the clear a single
 * entry, and the time skip no data of its own.
 */
#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/fieldguide/FieldGuideInfoSchema.h"

namespace game::NetMsg {

// Begins the guide anew, and gives it back whole.
class CheatFieldGuideReset : public NetMsgBase {
public:
    // The request has no fields and so does not override doSync.
    class Result;
};

class CheatFieldGuideReset::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<std::shared_ptr<FieldGuideInfoSchema>> fieldGuideInfos =
        std::vector<std::shared_ptr<FieldGuideInfoSchema>>();

    void doSync(ISynchronizer& s) override { s.sync("fieldGuideInfos", fieldGuideInfos); }
};

// Completes an entry.
class CheatFieldGuideClear : public NetMsgBase {
public:
    class Result;

    int32_t id = 0;

    void doSync(ISynchronizer& s) override { s.sync("id", id); }
};

class CheatFieldGuideClear::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    // One entry, not the list that the reset returns.
    std::shared_ptr<FieldGuideInfoSchema> fieldGuideInfo;

    void doSync(ISynchronizer& s) override { s.sync("fieldGuideInfo", fieldGuideInfo); }
};

// Moves the guide on.
class CheatFieldGuideTimeSkip : public NetMsgBase {
public:
    class Result;

    int32_t add = 0; // weeks

    void doSync(ISynchronizer& s) override { s.sync("add", add); }
};

// Adds no fields, so the guide's new state is not in this reply.
class CheatFieldGuideTimeSkip::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;
};

} // namespace game::NetMsg
