#pragma once

#include "tests/support/SampleData.h"

namespace game {

// A crusader of level 12 and his client's windows, with the sample game's tables, but without a server or a
// screen.
class SignedIn {
public:
    SignedIn();
    ~SignedIn();

    void fillBag(uint64_t count) const; // with equipment of several kinds and levels
    static void frames(int count);

private:
    const SampleData data_;
};

} // namespace game
