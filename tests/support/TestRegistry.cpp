/*
 * Swaps the registry's global loaders, tables and working folder for the test's own until
 * destruction. The table path is relative, so the folder changes before it is created.
 */
#include "tests/support/TestRegistry.h"

#include "data/framework/Data.h"

namespace game {

namespace fs = std::filesystem;

TestRegistry::TestRegistry()
    : workingFolder_(fs::current_path()),
      loaders_(std::exchange(Data::loaders, {})),
      textProvider_(Data::textProvider) {
    fs::current_path(folder_.path);
    fs::create_directories(tables);
    Data::Clear();
}

TestRegistry::~TestRegistry() {
    Data::Clear();
    Data::loaders = std::move(loaders_);
    Data::textProvider = textProvider_;
    fs::current_path(workingFolder_);
}

} // namespace game
