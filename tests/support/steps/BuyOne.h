#pragma once

#include <utility>

#include "messages/store/BuyItem.h"

namespace game {

// Buys an entry of the store once. Some need a name: that of the new class, or the new name itself.
inline NetMsg::BuyItem buyOne(Text storeId, Text name = {}) {
    NetMsg::BuyItem request;
    request.storeId = std::move(storeId);
    request.amount = 1;
    request.nameToChange = std::move(name);
    return request;
}

} // namespace game
