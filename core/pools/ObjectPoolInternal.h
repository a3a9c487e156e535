#pragma once

#include <utility>
#include <vector>

namespace game {

// The stack under ListPool, DictionaryPool and ObjPool. It only grows.
template <class T>
class ObjectPoolInternal {
public:
    // What was released last, or a new T.
    T Get() {
        if (stack_.empty()) return T();
        T element = std::move(stack_.back());
        stack_.pop_back();
        return element;
    }

    void Release(T element) { stack_.push_back(std::move(element)); }

private:
    std::vector<T> stack_;
};

} // namespace game
