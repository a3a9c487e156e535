#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

class ItemSchema;

// Asks before something precious is sold:
//
//     SellHelper::Checker great{"sellspecialpet.rs"};
//     for (const auto& pet : pets) great.SetFound(pet->data()->grade >= GradeType::RS);
//     SellHelper::CheckSellingSpecialItem(sell, "confirm.sellspecial", {great});
namespace SellHelper {

// A kind of precious things.
struct Checker {
    std::string text; // its key in "messagewindow"
    bool val = false; // there is one among what is to be sold

    void SetFound(bool found = true) { val |= found; }
    std::string GetDispTitle() const;
};

// Calls back at once when there is nothing precious, else when the player says yes.
void CheckSellingSpecialItem(std::function<void()> callback, const std::string& sellconfirmmsg,
                             const std::vector<Checker>& checkers);
// The same for items.
void CheckSpecialItems(std::function<void()> callback, const std::string& confirmmsg,
                       const std::vector<std::shared_ptr<ItemSchema>>& items);

} // namespace SellHelper
} // namespace game
