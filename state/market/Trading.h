#pragma once

#include <cstdint>

namespace game {

class ExchangeSchema;
class ItemSchema;
class MaterialSchema;

// The rules of the player market, for the client and the server: see ExchangeParameters.
namespace Trading {

// Whether its owner may offer it. It must not be worn, locked or anything that stays with him.
bool isTradable(const ItemSchema& item);
// How many of a stack its owner may offer.
int32_t countTradable(const MaterialSchema& stack);

int64_t GetRegisterFee(int64_t price); // in gold

// Buyers see an offer at once, but get it only from then on. In USec.
uint32_t startOf(const ExchangeSchema& offer);
bool isWaiting(const ExchangeSchema& offer, uint32_t now);
bool isOnSale(const ExchangeSchema& offer, uint32_t now); // unless somebody has bought it or taken it back

} // namespace Trading
} // namespace game
