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
    int32_t Count() const { return static_cast<int32_t>(InnerList_.size()); }
    void Clear() { InnerList_.clear(); }

    void Push(T item) {
        InnerList_.push_back(std::move(item));
        for (int32_t place = Count() - 1, parent; place > 0; place = parent) {
            parent = (place - 1) / 2;
            if (!isLower(place, parent)) return;
            std::swap(InnerList_[place], InnerList_[parent]);
        }
    }

    // Only when there is an item.
    T Pop() {
        std::swap(InnerList_.front(), InnerList_.back());
        T lowest = std::move(InnerList_.back());
        InnerList_.pop_back();
        moveDown();
        return lowest;
    }

    // The items in the order of the heap.
    const std::vector<T>& items() const { return InnerList_; }

private:
    bool isLower(int32_t a, int32_t b) const { return Less()(InnerList_[a], InnerList_[b]); }

    // The first item, to where it belongs.
    void moveDown() {
        for (int32_t place = 0, lowest;; place = lowest) {
            lowest = place;
            for (const int32_t child : {2 * place + 1, 2 * place + 2}) {
                if (child < Count() && isLower(child, lowest)) lowest = child;
            }
            if (lowest == place) return;
            std::swap(InnerList_[place], InnerList_[lowest]);
        }
    }

    std::vector<T> InnerList_;
};

} // namespace game::FieldPath
