#pragma once

#include <string>
#include <unordered_map>

namespace game {

// A node of a tree of words: the characters on the way down from the root spell them.
struct BadWordUnit {
    const BadWordUnit* parent = nullptr; // none for the root
    char16_t character = u' ';           // leads from the parent to here
    bool checkEnd = false;               // a word ends here
    std::unordered_map<char16_t, BadWordUnit*> checkDic;

    // Null when no word goes on with the character.
    const BadWordUnit* GetChild(char16_t next) const {
        const auto child = checkDic.find(next);
        return child == checkDic.end() ? nullptr : child->second;
    }

    // The word that ends here.
    std::string BuildBadWord() const;
};

} // namespace game
