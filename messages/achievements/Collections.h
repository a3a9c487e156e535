#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Gives items or materials for one place of a collection.
class CollectionImprint : public NetMsgBase {
public:
    class Result;

    int32_t collectionId = 0;
    int32_t matIdx = 0;     // the place
    List<uint64_t> itemIds; // the items to give
    int32_t matNum = 0;     // or so many of the place's material

    void doSync(ISynchronizer& s) override {
        s.sync("collectionId", collectionId);
        s.sync("matIdx", matIdx);
        s.sync("itemIds", itemIds);
        s.sync("matNum", matNum);
    }
};

class CollectionImprint::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    int32_t collectionId = 0;
    List<int32_t> counts; // what each place has now

    void doSync(ISynchronizer& s) override {
        s.sync("collectionId", collectionId);
        s.sync("counts", counts);
    }
};

class CollectionComplete : public NetMsgBase {
public:
    class Result;

    int32_t collectionId = 0;

    void doSync(ISynchronizer& s) override { s.sync("collectionId", collectionId); }
};

class CollectionComplete::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    uint32_t endTime = 0; // USec; until then the collection has its effect

    void doSync(ISynchronizer& s) override { s.sync("endTime", endTime); }
};

} // namespace game::NetMsg
