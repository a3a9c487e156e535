#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class IIconComponent;
class MailRewardItem;
class MailSchema;
enum class ItemType : int32_t;
enum class RewardType : int32_t;

// What players read of a mail. Its title and message hold values for the texts of its type; without such a
// text the values themselves are shown.
namespace MailDescTool {

std::string BuildTitle(const MailSchema& mail);
std::string BuildMessage(const MailSchema& mail);

// The values of a field, "M/Wolf;I/1201": names of a monster and of an item, or texts in several languages.
// One that cannot be read stays as it is.
std::vector<std::string> ParseLocalizedString(std::string_view str);
std::string Merge(std::span<const std::string> localizedTitle); // each with a blank behind it

} // namespace MailDescTool

// Shows what a mail or an event gives.
namespace MailRewardItemDescTool {

// False, and nothing changes, without an icon and for what cannot be shown.
bool SetIcon(const MailRewardItem& mailRewardItem, IIconComponent* icon);
bool SetIcon_Point(RewardType pointType, int32_t count, IIconComponent& icon);
bool SetIcon_Item(ItemType itemType, int32_t count, int32_t period, IIconComponent& icon);
bool SetIcon_Pet(const std::string& petType, int32_t count, int32_t period, IIconComponent& icon);
bool SetIcon_Vehicle(const std::string& vehicleType, int32_t count, int32_t period, IIconComponent& icon);

} // namespace MailRewardItemDescTool
} // namespace game
