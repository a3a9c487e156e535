#pragma once

#include <memory>
#include <string_view>

#include "core/generic/Type.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/TestRegistry.h"

namespace game {

// A table as a player gets it, from the binary pack that was made of this source text.
template <template <class> class Loader, class Table>
std::unique_ptr<const Table> packedTable(const TestRegistry& registry, std::string_view csvText) {
    const std::string name = Type::named(typeid(Table)).name;
    Loader<Table> loader(name);
    registry.write(name + ".csv", csvText);
    auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    return std::unique_ptr<const Table>(&dynamic_cast<const Table&>(*packed.release()));
}

} // namespace game
