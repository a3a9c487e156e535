#pragma once

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResult.h"

namespace game::NetMsg {

// Data that a server shares with whoever subscribes to it. The client does not use it.

class DataStore_Subscribe : public NetMsgBase {
public:
    int32_t storeType = 0;
    Text key;
    Text version; // of the data that the subscriber has

    void doSync(ISynchronizer& s) override {
        s.sync("storeType", storeType);
        s.sync("key", key);
        s.sync("version", version);
    }
};

class DataStore_Unsubscribe : public NetMsgBase {
public:
    int32_t storeType = 0;
    Text key;

    void doSync(ISynchronizer& s) override {
        s.sync("storeType", storeType);
        s.sync("key", key);
    }
};

class DataStore_DataNotify : public NetMsgResult {
public:
    int32_t storeType = 0;
    Text key;
    List<uint8_t> buf;
    int32_t length = 0; // so many bytes of buf count

    void doSync(ISynchronizer& s) override {
        s.sync("storeType", storeType);
        s.sync("key", key);
        s.syncbytes("buf", buf);
        s.sync("length", length);
    }
};

} // namespace game::NetMsg
