#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace game {

class ItemSchema;
class PetSchema;
class Player;
class VehicleSchema;

// Remembers what a character owned before a request, and logs what the request took from it, with gold,
// crystals and other points. Players ask the operators where their things are. What a request has brought is
// logged, too: some ask for what they have got back long ago.
class GoneThings {
public:
    explicit GoneThings(const Player& player); // who may have no character
    void tell(const Player& player, const std::string& request) const;

private:
    uint64_t character_ = 0;
    std::vector<int64_t> points_; // gold, crystals and others
    std::vector<std::shared_ptr<ItemSchema>> items_;
    std::vector<std::shared_ptr<PetSchema>> pets_;
    std::vector<std::shared_ptr<VehicleSchema>> vehicles_;
    std::map<int32_t, int32_t> stacks_; // how many of each type are in its bag
};

} // namespace game
