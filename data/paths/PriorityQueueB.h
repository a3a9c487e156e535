#pragma once

#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

namespace game::FieldPath {

// A binary heap: the lowest item comes out first. Equal items never change places, so what is expanded next
// does not depend on the device.
template <class T, class Less = std::less<T>>
class PriorityQueueB {
public:
    explicit PriorityQueueB(Less less = {}, int32_t capacity = 0) : less_(std::move(less)) {
        InnerList_.reserve(capacity);
    }

    int32_t Count() const { return static_cast<int32_t>(InnerList_.size()); }
    void Clear() { InnerList_.clear(); }

    // Gives the place where the item comes to rest.
    int32_t Push(T item) {
        InnerList_.push_back(std::move(item));
        return moveUp(Count() - 1);
    }

    // Only when there is an item.
    T Pop() {
        SwitchElements(0, Count() - 1);
        T lowest = std::move(InnerList_.back());
        InnerList_.pop_back();
        moveDown(0);
        return lowest;
    }

    // An empty queue gives an item without values.
    T Peek() const { return InnerList_.empty() ? T() : InnerList_.front(); }

    // The items in the order of the heap.
    const std::vector<T>& items() const { return InnerList_; }
    const T& operator[](int32_t i) const { return InnerList_[i]; }
    void Set(int32_t i, T item) {
        InnerList_[i] = std::move(item);
        Update(i);
    }
    // The item there has changed and moves to where it belongs.
    void Update(int32_t i) {
        if (moveUp(i) == i) moveDown(i);
    }

    // Takes out the last of the items that equal this one.
    void RemoveLocation(const T& item) {
        for (int32_t i = Count() - 1; i >= 0; --i) {
            if (compare(InnerList_[i], item) != 0) continue;
            SwitchElements(i, Count() - 1);
            InnerList_.pop_back();
            if (i < Count()) Update(i);
            return;
        }
    }

    void SwitchElements(int32_t i, int32_t j) { std::swap(InnerList_[i], InnerList_[j]); }
    // Below 0 when the first of the two is lower, 0 when they are equal.
    int32_t OnCompare(int32_t i, int32_t j) const { return compare(InnerList_[i], InnerList_[j]); }

private:
    int32_t compare(const T& a, const T& b) const { return less_(a, b) ? -1 : less_(b, a) ? 1 : 0; }

    int32_t moveUp(int32_t place) {
        while (place > 0) {
            const int32_t parent = (place - 1) / 2;
            if (OnCompare(place, parent) >= 0) break;
            SwitchElements(place, parent);
            place = parent;
        }
        return place;
    }

    void moveDown(int32_t place) {
        for (int32_t lowest = place;; place = lowest) {
            for (const int32_t child : {2 * place + 1, 2 * place + 2}) {
                if (child < Count() && OnCompare(child, lowest) < 0) lowest = child;
            }
            if (lowest == place) return;
            SwitchElements(place, lowest);
        }
    }

    Less less_;
    std::vector<T> InnerList_;
};

} // namespace game::FieldPath
