#pragma once

#include "core/containers/Maybe.h"

namespace game {

// The binary pack on its way into the registry, driven by the thread that will read the tables:
//
//     const auto loading = Data::loadBinaryAsync(std::move(pack), name, false, cancellation);
//     while (!loading->Next()) drawFrame();
//     const Text hash = loading->Wait();
//
// Each step loads one table. With Data::UseParallelLoading other threads decode all tables meanwhile, and the
// last step registers them. Destroying it ends the loading. Until then the registry keeps its loaders.
class PackLoading {
public:
    virtual ~PackLoading() = default;

    // True when nothing is left to do. Throws OperationCanceledException once the loading was cancelled: the
    // tables that are registered stay, and of a parallel loading there are none.
    virtual bool Next() = 0;

    // Does what is left and gives the pack's hash, absent when a table failed.
    virtual Text Wait() = 0;
};

} // namespace game
