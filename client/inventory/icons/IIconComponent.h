#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class ItemType : int32_t;
enum class RewardType : int32_t;

// Shows one thing that can be won, whatever it looks like. A count below 1 is not shown.
class IIconComponent {
public:
    virtual void SetPoint(RewardType pointType, int64_t count) = 0;
    // The period is in hours, 0 for good.
    virtual void SetItem(ItemType itemType, int32_t count, int32_t period) = 0;
    virtual void SetPet(const std::string& petType, int32_t count, int32_t period) = 0;
    virtual void SetVehicle(const std::string& vehicleType, int32_t count, int32_t period) = 0;

protected:
    ~IIconComponent() = default;
};

} // namespace game
