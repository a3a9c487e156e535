#include "data/framework/TableHolder.h"

#include <mutex>
#include <vector>

namespace game {

namespace {

struct Holders {
    std::mutex lock; // holders are made on first use, by whichever thread
    std::vector<ITableHolder*> all;
};

Holders& holders() {
    static Holders holders;
    return holders;
}

} // namespace

ITableHolder::ITableHolder() {
    const std::lock_guard guard(holders().lock);
    holders().all.push_back(this);
}

void ITableHolder::Clear() {
    const std::lock_guard guard(holders().lock);
    for (ITableHolder* holder : holders().all) holder->DoClear();
}

} // namespace game
