#pragma once

#include <string>

#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// A value that is either absolute or a rate of some basis. Table cells write it as "12" or "15%".
class Amount {
public:
    GAME_NESTED_ENUM(Type, POINT = 1, RATE)

    Type type{};   // neither of the two until it is set; then it counts as a point
    float val = 0; // a rate of 0.15 is 15 %
    JSON_MEMBERS(type, val)

    static const Amount ZeroPoint;

    static Amount Point(float val) { return {Type::POINT, val}; }
    static Amount Rate(float val) { return {Type::RATE, val}; }
    static Amount SameType(const Amount& src, float val) { return {src.type, val}; }

    // What it comes to on a basis.
    float calc(float basis) const { return type == Type::RATE ? val * basis : val; }

    // A point with one decimal ("12.3"), a rate as it is ("12.34%").
    std::string ToString() const;
    // Both with that many decimals: "2.50", "12.3%".
    std::string ToString2(int cipher) const;

    void sync(ISynchronizer& s);

    bool operator==(const Amount&) const = default;
};

} // namespace game
