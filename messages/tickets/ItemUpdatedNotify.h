#pragma once

#include "core/text/Format.h"
#include "messages/base/NetMsgResult.h"
#include "records/team/items/ItemSchema.h"

namespace game::NetMsg {

// Items that have changed by themselves, such as those that broke.
class ItemUpdatedNotify : public NetMsgResult {
public:
    List<std::shared_ptr<ItemSchema>> items; // whole rows, in the place of those with the same ids

    std::string ToString() const { return format("Break item ids: count={0}", items.size()); }

    void doSync(ISynchronizer& s) override { s.sync("items", items); }
};

} // namespace game::NetMsg
