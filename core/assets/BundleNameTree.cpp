/*
 * Stores lower-cased path prefixes as a tree with one node per character; the node where a prefix
 * ends holds its bundle. Adding makes the missing nodes on the way, and finding walks the same way
 * without making any.
 */
#include "core/assets/BundleNameTree.h"

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"

namespace game {

void BundleNameTree::AddBundleName(std::string_view prefix, std::string_view bundleName) {
    BundleNameTreeNode* lastUnit = &bundleNamesRoot_;
    for (const char c : toLower(prefix)) lastUnit = &AddChildNode(*lastUnit, c);
    Logger::Assert("lastUnit.bundleName == null",
                   !lastUnit->checkEnd() || lastUnit->bundleName == bundleName);
    lastUnit->prefix = prefix;
    lastUnit->bundleName = bundleName;
}

const BundleNameTree::BundleNameTreeNode* BundleNameTree::FindBundleName(std::string_view path) const {
    const BundleNameTreeNode* node = &bundleNamesRoot_;
    for (const char c : toLower(path)) {
        // Tested before going deeper, so the shortest prefix wins: with "a" and "a/b" registered,
        // "a/b/x" finds "a". A path that ends right after a prefix finds nothing.
        if (c == '/' && node->checkEnd()) return node;
        const auto child = node->checkDic.find(c);
        if (child == node->checkDic.end()) return nullptr;
        node = child->second.get();
    }
    return nullptr;
}

BundleNameTree::BundleNameTreeNode& BundleNameTree::AddChildNode(BundleNameTreeNode& parent, char ch) {
    std::unique_ptr<BundleNameTreeNode>& child = parent.checkDic[ch];
    if (!child) child = std::make_unique<BundleNameTreeNode>();
    return *child;
}

} // namespace game
