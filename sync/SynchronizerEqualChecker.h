#pragma once

#include "sync/SynchronizerMem.h"

namespace game::SynchronizerEqualChecker {

// Whether both write the same bytes, whatever their classes. bufSize is what they may take without growing.
template <SyncObject A, SyncObject B>
bool CheckEqual(const A& a, const B& b, int32_t bufSize) {
    return SynchronizerMem::Save(a, bufSize) == SynchronizerMem::Save(b, bufSize);
}

} // namespace game::SynchronizerEqualChecker
