#pragma once

#include <memory>

#include "client/ui/windows/Ask.h"

namespace game {

// Marks a request that is sent without `ask`, by who handles the answer whenever it comes. The callbacks hold
// the mark: until it is gone, `ask` sends no other request of that class.
//
//     if (mustWait<GuildDistributeTax>()) return;
//     const UnderWay<GuildDistributeTax> mark;
//     const auto answered = [mark](const GuildDistributeTax::Result&) { ... };
template <class Message>
class UnderWay {
public:
    UnderWay() { internal::underWay<Message> = token_; }
    // For a callback that may send the next one.
    void end() const { internal::underWay<Message>.reset(); }

    // Whether a request of that class has no answer yet, also one by `ask`.
    static bool isAny() { return !internal::underWay<Message>.expired(); }

private:
    std::shared_ptr<void> token_ = std::make_shared<bool>();
};

} // namespace game
