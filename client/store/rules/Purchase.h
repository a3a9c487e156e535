#pragma once

#include <cstdint>
#include <functional>

#include "messages/store/BuyItem.h"

namespace game {

class Component;
class StoreData;

// What the player wants: so many of an entry of the store, or of somebody in the field, at one of its prices.
struct Purchase {
    const StoreData& entry;
    int32_t amount = 1, priceIdx = 0;
    uint64_t targetId = 0;    // the character who gets it as a present; 0 for his own
    bool skipsEffect = false; // he only reads what came
    bool saysWhy = true;      // he reads why the server refuses it, not only that something went wrong
    Text name;                // for a new name, and the class for a new class
    List<uint64_t> items;     // that the new class takes along
};

// Whether the answer to an earlier purchase is still on its way, which he reads then.
bool mustWaitToBuy(const StoreData& entry, int32_t priceIdx);

// Whether he can, as far as the client knows. Else he reads why.
bool mayBuy(const Purchase& wanted);

// Buys it at once and tells the player how that ended, or why he cannot. Real money is asked for by the
// outside store. For all else `then` hears the answer after him, while the component is there; without one he
// is told to see what he has. False when he cannot: then most windows stay.
bool DoBuy(Component* who, const Purchase& wanted,
           std::function<void(const NetMsg::BuyItem::Result& reply)> then = {});

} // namespace game
