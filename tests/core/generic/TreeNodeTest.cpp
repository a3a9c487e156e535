/*
 * Checks a tree whose nodes are walked parent first and whose children are removed by identity and
 * not by equal data.
 */
#include "core/generic/TreeNode.h"

#include <gtest/gtest.h>

#include <string>

namespace game {
namespace {

using Node = TreeNode<std::string>;

TEST(TreeNode, WalksEachNodeBeforeItsChildren) {
    Node root("root");
    root.AddChild("a");
    const auto b = root.AddChild("b");
    b->AddChild("d");
    b->AddChild("e");
    root.AddChild("c");

    const auto walk = [&](const std::string& closed) {
        std::string visited;
        root.Traverse([&](const std::string& data) {
            visited += data + " ";
            // Returning false skips the children of this node but not its siblings: closing "b"
            // drops d and e, and c still follows.
            return data != closed;
        });
        return visited;
    };
    EXPECT_EQ(walk(""), "root a b d e c ");
    EXPECT_EQ(walk("b"), "root a b c ");

    const auto isDOrC = [](const Node& node) { return node.Data() == "d" || node.Data() == "c"; };
    // d lies deeper than c but comes first in the walk, so Find returns d.
    EXPECT_EQ(root.Find(root, isDOrC), (*b)[0].get());
    EXPECT_EQ(root.Find(root, [](const Node&) { return false; }), nullptr);
    EXPECT_EQ((*b)[0]->Level(), 2);
    EXPECT_THROW((*b)[2], ArgumentException);
}

TEST(TreeNode, ChildrenLeaveByIdentity) {
    Node root("root");
    const auto first = root.AddChild("same");
    const auto second = root.AddChild("same");
    EXPECT_TRUE(root.RemoveChild(*second));
    // second is used after its removal, so the pointer from AddChild has to keep the node alive.
    EXPECT_FALSE(root.RemoveChild(*second));
    EXPECT_EQ(root.FindInChildren("same"), first);
    EXPECT_FALSE(root.HasChild("root"));
    root.Clear();
    EXPECT_TRUE(root.IsLeaf());
    EXPECT_EQ(first->Parent(), &root);
}

} // namespace
} // namespace game
