#pragma once

#include <atomic>

namespace game {

// What the registry's typed lookup remembers. Clear makes all holders forget.
class ITableHolder {
public:
    static void Clear();

protected:
    ITableHolder();
    ~ITableHolder() = default;
    virtual void DoClear() = 0;
};

// The table of type T, once it was found.
template <class T>
class TableHolder final : public ITableHolder {
public:
    static TableHolder& instance() {
        static TableHolder holder;
        return holder;
    }

    std::atomic<const T*> tbl = nullptr;

private:
    void DoClear() override { tbl = nullptr; }
};

} // namespace game
