#pragma once

#include <functional>

#include "server/accounts/Database.h"

namespace game {

class ISynchronizer;

// How the database keeps an object: what its sync writes, and a digest of that, which shows damage.
namespace Row {

using Sync = std::function<void(ISynchronizer&)>;

bool isWhole(const Bytes& row); // not damaged
// Throws for bytes that are damaged, or of another form.
void read(const Bytes& row, const Sync& sync);
// False when the row is like the object already.
bool write(Bytes& row, const Sync& sync);
// Of what a sync has written.
Bytes of(Bytes content);

} // namespace Row
} // namespace game
