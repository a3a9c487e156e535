#pragma once

#include <cstdint>

#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

class ServerOrderData : public SyncObjectData<int32_t> {
public:
    int32_t id = 0;    // the server's index
    int32_t order = 0; // smaller ones come first

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool isValid() const override { return id != 0; }
    void sync(ISynchronizer& s) override;
};

// The order in which players see the game servers. One that is not in the table comes after all that are.
class ServerOrderTable : public DataTable<ServerOrderData, int32_t> {
public:
    // The server for players who have not been on any: the first with order 1, or null.
    const ServerOrderData* GetPriorityServer() const;
};

} // namespace game
