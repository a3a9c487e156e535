#pragma once

#include <string>
#include <utility>

namespace game {

// A character class or monster race, known by its name. An empty name is no race.
class RaceType {
public:
    RaceType() = default;
    explicit RaceType(std::string rtype) : rtype_(std::move(rtype)) {}

    const std::string& rtype() const { return rtype_; }

    bool operator==(const RaceType&) const = default;

private:
    std::string rtype_;
};

} // namespace game
