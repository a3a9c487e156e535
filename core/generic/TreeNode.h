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
        : _data(std::move(data)), _parent(parent), _level(parent ? parent->_level + 1 : 0) {}
    TreeNode(const TreeNode&) = delete;
    TreeNode& operator=(const TreeNode&) = delete;

    const T& Data() const { return _data; }
    TreeNode* Parent() const { return _parent; } // null for a root
    int32_t Level() const { return _level; }     // 0 for a root
    int32_t Count() const { return static_cast<int32_t>(_children.size()); }
    bool IsRoot() const { return !_parent; }
    bool IsLeaf() const { return _children.empty(); }

    const std::shared_ptr<TreeNode>& operator[](int32_t i) const {
        if (i < 0 || i >= Count()) throw ArgumentException("Index was out of range.");
        return _children[i];
    }

    std::shared_ptr<TreeNode> AddChild(T value) {
        return _children.emplace_back(std::make_shared<TreeNode>(std::move(value), this));
    }
    // False when the node is none of the children. Removed nodes keep their parent and level.
    bool RemoveChild(const TreeNode& node) {
        return std::erase_if(_children, [&](const auto& child) { return child.get() == &node; }) != 0;
    }
    void Clear() { _children.clear(); }

    // The first of the children with that value, or null.
    std::shared_ptr<TreeNode> FindInChildren(const T& data) const {
        const auto found = std::find_if(_children.begin(), _children.end(),
                                        [&](const auto& child) { return child->_data == data; });
        return found == _children.end() ? nullptr : *found;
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
        Traverse(TraversalNodeDelegate([&](TreeNode& node) { return handler(node._data); }));
    }

    // The first node for which the predicate holds, or null. `node` is the node itself: root.Find(root, ...).
    TreeNode* Find(TreeNode& node, const TraversalNodeDelegate& predicate) {
        if (predicate(node)) return this;
        for (const auto& child : _children) {
            if (TreeNode* found = child->Find(*child, predicate)) return found;
        }
        return nullptr;
    }

private:
    const T _data;
    TreeNode* const _parent;
    const int32_t _level;
    std::vector<std::shared_ptr<TreeNode>> _children;
};

} // namespace game
