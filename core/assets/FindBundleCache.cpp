/*
 * Guards one program-wide prefix tree with a reader-writer lock: lookups share it, while
 * registering and clearing hold it alone.
 */
#include "core/assets/FindBundleCache.h"

#include <mutex>
#include <shared_mutex>

#include "core/assets/BundleNameTree.h"

namespace game {

namespace {

std::shared_mutex treeLock;

// Made on first use: paths may be constants.
BundleNameTree& bundleNameTree() {
    static BundleNameTree tree;
    return tree;
}

} // namespace

bool FindBundleCache::FindBundle(std::string_view path, std::string& pathPrefix, std::string& preBundle) {
    const std::shared_lock lock(treeLock);
    const BundleNameTree::BundleNameTreeNode* node = bundleNameTree().FindBundleName(path);
    if (!node) return false;
    // Copied under the lock, since another thread may change or remove the node once it is
    // released.
    pathPrefix = node->prefix;
    preBundle = node->bundleName;
    return true;
}

void FindBundleCache::RegisterBundle(std::string_view prefix, std::string_view bundle) {
    if (bundle.find('/') != std::string_view::npos) return;
    const std::lock_guard lock(treeLock);
    bundleNameTree().AddBundleName(prefix, bundle);
}

// Until this runs, folders keep their registered bundles, even if the group layout has changed.
void FindBundleCache::Clear() {
    const std::lock_guard lock(treeLock);
    bundleNameTree() = {};
}

} // namespace game
