#pragma once

#include <algorithm>
#include <string>

#include "core/text/Format.h"
#include "data/paths/PriorityQueueB.h"

namespace game::JPSPlus {

// A heap for whatever has an order and a text: the lowest item comes out first.
template <class T>
class PriorityQueue {
public:
    void Enqueue(T item) { heap_.Push(std::move(item)); }
    // Both only when there is an item.
    T Dequeue() { return heap_.Pop(); }
    const T& Peek() const { return heap_[0]; }

    int32_t Count() const { return heap_.Count(); }
    void Clear() { heap_.Clear(); }

    // "1 3 2 count = 3"
    std::string ToString() const {
        std::string text;
        for (const T& item : heap_.items()) text += toText(item) + " ";
        return text + "count = " + toText(Count());
    }
    // Whether no item is above those below it.
    bool IsConsistent() const {
        return std::ranges::is_heap(heap_.items(), [](const T& a, const T& b) { return b < a; });
    }

private:
    FieldPath::PriorityQueueB<T> heap_;
};

} // namespace game::JPSPlus
