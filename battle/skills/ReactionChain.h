#pragma once

#include <algorithm>
#include <vector>

namespace game {

class Skill;

// Reactions that cause each other, such as those of two units that strike back. Each skill reacts once in a
// chain, so every chain ends.
class ReactionChain {
public:
    // False, and nothing runs, when the skill has reacted in this chain already.
    template <class Reaction>
    bool react(const Skill& skill, Reaction reaction) {
        if (std::ranges::find(skills_, &skill) != skills_.end()) return false;
        const Link link(*this, skill);
        reaction();
        return true;
    }

private:
    struct Link {
        Link(ReactionChain& chain, const Skill& skill) : chain(chain) {
            chain.skills_.push_back(&skill);
            ++chain.running_;
        }
        ~Link() {
            if (--chain.running_ == 0) chain.skills_.clear();
        }
        ReactionChain& chain;
    };

    std::vector<const Skill*> skills_; // that have reacted
    int running_ = 0;
};

} // namespace game
