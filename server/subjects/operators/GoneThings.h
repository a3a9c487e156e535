#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace game {

class ItemSchema;
class PetSchema;
class Player;
class VehicleSchema;

// What a character had before he asked for something. Players ask the operators where a thing is: the log
// says what took it from the bag.
class GoneThings {
public:
    explicit GoneThings(const Player& player); // who may have no character
    void tell(const Player& player, const std::string& request) const;

private:
    uint64_t character_ = 0;
    std::vector<std::shared_ptr<ItemSchema>> items_;
    std::vector<std::shared_ptr<PetSchema>> pets_;
    std::vector<std::shared_ptr<VehicleSchema>> vehicles_;
};

} // namespace game
