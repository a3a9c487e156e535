#pragma once

#include "core/containers/ContainerExtention.h"

namespace game {

// A scratch list that goes back to ListPool when its scope ends:
//
//     ListPooled<GridPos> path;
//     path.Add(start);
template <class T>
class ListPooled : public PooledContainer<ListPool<T>> {
public:
    using PooledContainer<ListPool<T>>::PooledContainer;

    std::vector<T>& GetList() { return **this; }

    int32_t Count() const { return static_cast<int32_t>(this->container_.size()); }
    void Add(T value) { GetList().push_back(std::move(value)); }
    template <class Sequence>
    void AddRange(const Sequence& values) {
        GetList().insert(GetList().end(), values.begin(), values.end());
    }
    bool Contains(const T& value) const {
        return FindIndex([&](const T& element) { return element == value; }) >= 0;
    }
    // Throws "List is empty".
    T Last() const { return ContainerExtention::Last(this->container_); }
    // The index of the first element that passes, or -1.
    template <class Predicate>
    int32_t FindIndex(Predicate&& predicate) const {
        return ContainerExtention::IndexOf2(this->container_, predicate);
    }
    decltype(auto) operator[](int32_t index) { return GetList().at(index); }
};

} // namespace game
