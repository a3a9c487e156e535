#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "core/containers/KeyHash.h"

namespace game {

// A character class or monster race, known by its name. An empty name is no race. Equal to the bare text of
// its name, letter case included.
class RaceType {
public:
    static const RaceType None;

    RaceType() = default;
    explicit RaceType(std::string rtype) : rtype_(std::move(rtype)) {}
    static RaceType create(std::string rtype) { return RaceType(std::move(rtype)); }

    const std::string& rtype() const { return rtype_; }
    const std::string& ToString() const { return rtype_; }

    // The name that stands for any race, in tables that draw one.
    bool isRandom() const { return rtype_ == "random"; }

    bool operator==(const RaceType&) const = default;
    bool operator==(std::string_view name) const { return rtype_ == name; }

private:
    std::string rtype_;
};

} // namespace game

template <>
struct std::hash<game::RaceType> {
    std::size_t operator()(const game::RaceType& race) const { return game::KeyHash::of(race.rtype()); }
};
