#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/generic/Exception.h"

namespace game {

// A tree of values. A node keeps its children; whoever else holds one may use it after it was removed, as
// long as its former parent lives.
template <class T>
class TreeNode {
public:
    // Both answer whether the walk goes on to the node's children.
    using TraversalDataDelegate = std::function<bool(const T&)>;
    using TraversalNodeDelegate = std::function<bool(TreeNode&)>;

    // A node with a parent is not one of its children yet: see AddChild.
    explicit TreeNode(T data, TreeNode* parent = nullptr)
        : data_(std::move(data)), parent_(parent), level_(parent ? parent->level_ + 1 : 0) {}
    TreeNode(const TreeNode&) = delete;
    TreeNode& operator=(const TreeNode&) = delete;

    const T& Data() const { return data_; }
    TreeNode* Parent() const { return parent_; } // null for a root
    int32_t Level() const { return level_; }     // 0 for a root
    int32_t Count() const { return static_cast<int32_t>(children_.size()); }
    bool IsRoot() const { return !parent_; }
    bool IsLeaf() const { return children_.empty(); }

    const std::shared_ptr<TreeNode>& operator[](int32_t i) const {
        if (i < 0 || i >= Count()) throw ArgumentException("Index was out of range.");
        return children_[i];
    }

    std::shared_ptr<TreeNode> AddChild(T value) {
        return children_.emplace_back(std::make_shared<TreeNode>(std::move(value), this));
    }
    // False when the node is none of the children. Removed nodes keep their parent and level.
    bool RemoveChild(const TreeNode& node) {
        return std::erase_if(children_, [&](const auto& child) { return child.get() == &node; }) != 0;
    }
    void Clear() { children_.clear(); }

    // The first of the children with that value, or null.
    std::shared_ptr<TreeNode> FindInChildren(const T& data) const {
        const auto found = std::find_if(children_.begin(), children_.end(),
                                        [&](const auto& child) { return child->data_ == data; });
        return found == children_.end() ? nullptr : *found;
    }
    bool HasChild(const T& data) const { return FindInChildren(data) != nullptr; }

    // Each node before its children.
    void Traverse(const TraversalNodeDelegate& handler) {
        if (!handler(*this)) return;
        for (int32_t i = 0, count = Count(); i < count; ++i) {
            const std::shared_ptr<TreeNode> child = (*this)[i];
            child->Traverse(handler);
        }
    }
    void Traverse(const TraversalDataDelegate& handler) {
        Traverse(TraversalNodeDelegate([&](TreeNode& node) { return handler(node.data_); }));
    }

    // The first node for which the predicate holds, or null. `node` is the node itself: root.Find(root, ...).
    TreeNode* Find(TreeNode& node, const TraversalNodeDelegate& predicate) {
        if (predicate(node)) return this;
        for (const auto& child : children_) {
            if (TreeNode* found = child->Find(*child, predicate)) return found;
        }
        return nullptr;
    }

private:
    const T data_;
    TreeNode* const parent_;
    const int32_t level_;
    std::vector<std::shared_ptr<TreeNode>> children_;
};

} // namespace game
