/*
 * Turns writer positions into stretch lengths: calls at positions 12 and 20 report 12 and 8 bytes,
 * each under the first field noted since the call before.
 */
#include "sync/SyncChecker.h"

#include <utility>

#include "core/text/Format.h"
#include "sync/SynchronizerMem.h"

namespace game {

void SyncChecker::Check(ISynchronizer& s) {
    auto* const mem = dynamic_cast<SynchronizerMem*>(&s);
    if (!mem || mem->reading()) return;
    const char* const field = std::exchange(mem->firstField, nullptr);
    const int32_t bytes = mem->position() - std::exchange(lastPosition_, mem->position());
    report_ += format("[syncChecker:{0}] {1} {2}\n", ++count_, field ? field : "", bytes);
}

} // namespace game
