#pragma once

#include <string>
#include <utility>

#include "engine/ui/TextInput.h"

namespace game {

// One of those that a form shows. Several lead a guild: what another one changes meanwhile comes into the
// form, unless its player has begun to change it himself. Else he would save what was there before.
template <class Value>
class GuildOption {
public:
    void begin(Value now) { known_ = std::move(now); } // the form shows that
    // Whether the form shall show what the guild has now. Each change is told once.
    bool hasChanged(const Value& inForm, const Value& now) {
        const Value before = std::exchange(known_, now);
        return inForm == before && now != before;
    }

private:
    Value known_{};
};

inline void follow(TextInput& input, GuildOption<std::string>& option, const std::string& now) {
    if (option.hasChanged(input.text(), now)) input.setQuietly(now);
}

} // namespace game
