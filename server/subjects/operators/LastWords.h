#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "server/State.h"

namespace game {

class Player;

// What a character has said lately. Whoever judges a report of him need not take the reporter's word.
class LastWords {
public:
    void add(std::string line);                        // that he is about to say
    void reach(const std::vector<Player*>& listeners); // the last line
    std::string heardBy(uint64_t teamId) const;        // in quotes, empty for nothing

private:
    struct Line {
        std::string text;
        bool isForAll = false;
        std::vector<uint64_t> listeners; // characters
    };
    std::deque<Line> lines_;
};
inline const CharacterState<LastWords> lastWords("lastwords");

} // namespace game
