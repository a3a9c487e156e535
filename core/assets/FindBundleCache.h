#pragma once

#include <string>
#include <string_view>

namespace game {

// The bundles of the folders that asset paths have named so far, for all threads.
class FindBundleCache {
public:
    // False when the path lies in no registered folder; both results are then unchanged.
    static bool FindBundle(std::string_view path, std::string& pathPrefix, std::string& preBundle);
    // Does nothing for a bundle name that holds '/'.
    static void RegisterBundle(std::string_view prefix, std::string_view bundle);
    static void Clear();
};

} // namespace game
