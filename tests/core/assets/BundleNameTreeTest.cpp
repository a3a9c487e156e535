/*
 * Checks the lookup from the folders at the start of a path to a bundle name. Prefixes are added
 * to a BundleNameTree, and FindBundleName returns the matching entry or null. When two prefixes
 * fit, the shorter one wins, whatever the order of adding suggests about the longer.
 */
#include "core/assets/BundleNameTree.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

std::string bundleOf(const BundleNameTree& tree, std::string_view path) {
    const auto* found = tree.FindBundleName(path);
    return found ? found->bundleName.get() : "none";
}

TEST(BundleNameTree, FindsTheShortestPrefixBeforeASlash) {
    BundleNameTree tree;
    tree.AddBundleName("Icon", "icon");
    tree.AddBundleName("icon/etc", "icon_etc");
    tree.AddBundleName("pet/sub", "pet_sub");

    // Letter case is ignored and a prefix has to end at a slash, so neither icons/a.png nor a bare
    // icon matches. The folder pet alone has no bundle; only pet/sub does.
    const std::pair<const char*, const char*> cases[] = {
        {"icon/Etc/coin.png", "icon"}, {"ICON/a.png", "icon"},      {"icons/a.png", "none"}, {"icon", "none"},
        {"pet/sub/x.png", "pet_sub"},  {"pet/other/x.png", "none"}, {"/a.png", "none"},
    };
    for (const auto& [path, bundle] : cases) EXPECT_EQ(bundleOf(tree, path), bundle) << path;
    EXPECT_EQ(tree.FindBundleName("icon/a.png")->prefix, "Icon");

    // An empty prefix catches paths that begin with a slash, which had no bundle before.
    tree.AddBundleName("", "root");
    EXPECT_EQ(bundleOf(tree, "/a.png"), "root");
}

TEST(BundleNameTree, ReportsAPrefixWithASecondBundle) {
    BundleNameTree tree;
    const LogCapture log;
    tree.AddBundleName("fx", "fx");
    tree.AddBundleName("fx", "fx");
    EXPECT_TRUE(log.lines().empty());
    // Repeating the same pair was silent. Another bundle for the prefix is logged once, and the
    // later one holds.
    tree.AddBundleName("fx", "effects");
    EXPECT_EQ(log.lines().size(), 1);
    EXPECT_EQ(bundleOf(tree, "fx/a.png"), "effects");
}

} // namespace
} // namespace game
