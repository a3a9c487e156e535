#pragma once

#include <cstdint>
#include <functional>
#include <unordered_map>
#include <utility>

namespace game::UI {

// What to do when a state begins and when it ends; either may be none.
struct State {
    std::function<void()> onEnter, onLeave;
};

// Goes from one state of an enumeration to the next:
//
//     states.add(Page::List, [this] { showList(); }, [this] { hideList(); });
//     states.transite(Page::List);
class StateManager {
public:
    std::function<void()> preTransite, postTransite; // around each change

    template <class Key>
    void add(Key enumVal, std::function<void()> onEnter, std::function<void()> onLeave = nullptr) {
        states_[int32_t(enumVal)] = {std::move(onEnter), std::move(onLeave)};
    }
    // Leaves the present state and enters the other, also when it is the same. One that was never added does
    // nothing.
    template <class Key>
    void transite(Key enumVal) {
        const int32_t key = int32_t(enumVal);
        run(preTransite);
        run(curState_.onLeave);
        const auto found = states_.find(key);
        curState_ = found == states_.end() ? State() : found->second;
        run(curState_.onEnter);
        run(postTransite);
    }

private:
    // Runs a copy of the action, as that may replace itself.
    static void run(std::function<void()> action) {
        if (action) action();
    }

    State curState_;
    std::unordered_map<int32_t, State> states_;
};

} // namespace game::UI
