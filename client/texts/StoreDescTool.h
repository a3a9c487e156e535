#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/text/Format.h"

namespace game {

class StoreData;
enum class RewardType : int32_t;

// What players read of the store, and of points wherever they are.
namespace StoreDescTool {

// --- Entries ---

std::string BuildName(const StoreData& data);
// An entry's text as the table has it: ReplaceNum puts its numbers in. With `returnNull` a missing text is
// absent.
Text BuildDesc(const StoreData& data, bool returnNull = false);
// An entry's text for a window, line by line, or what it brings where it has none. All with their numbers.
std::vector<std::string> BuildDescLines(const StoreData& data);
// The entry's numbers for "{num}", "{pointcount}", "{count1}" and "{count2}".
std::string ReplaceNum(const StoreData& data, std::string txt);

// --- Points ---

std::string BuildPointName(RewardType type);                 // "Gold"
std::string BuildPointText(RewardType type, int64_t val);    // "1,500 Gold"
std::string BuildGetPointText(RewardType type, int64_t val); // "+1,500 Gold"

// --- What a purchase brings, a line for each thing ---

std::vector<std::string> BuildAutoDescs(const StoreData& storeData);
// Of a reward, with all members of its groups. Call it with depth 0: rewards within rewards end at 3. What
// only other classes get is left out, unless it is a present: nobody knows yet for whom.
std::vector<std::string> GetRewardDescs(std::string_view rewardId, int32_t groupDepth = 0,
                                        bool isPresent = false);
std::string ConvertItemText(const std::string& name, int32_t count);
std::string ConvertPointText(const FormatArg& pointType, int64_t count); // a RewardType or RewardItem::Type
std::string ConvertShopDesc(std::string_view text);                      // the look of such a line

} // namespace StoreDescTool
} // namespace game
