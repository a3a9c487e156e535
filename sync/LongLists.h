#pragma once

namespace game {

// While it lives, its thread reads lists of any length that the input can hold. What comes from outside has
// no more than 30,000 elements in each, but what the program has written for itself grows with its players.
class LongLists {
public:
    LongLists();
    ~LongLists();
    LongLists(const LongLists&) = delete;
    LongLists& operator=(const LongLists&) = delete;
};

} // namespace game
