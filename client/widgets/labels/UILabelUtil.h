#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "client/widgets/labels/UILabel.h"
#include "core/text/Format.h"

namespace game {

// Writes into labels, in the house formats. What code has written stays when the language changes. A label
// that is missing, or has no text, is told in the log.
namespace UILabelUtil {

void SetText(UILabel* label, const std::string& val);
void SetText(UILabel* label, const std::string& txt, const std::string& val); // with a heading
void SetLevel(UILabel* label, int32_t lv);                                    // "Lv.7"
void setInt(UILabel* label, int64_t val, bool withComma);                     // nothing without a label
void setLong(UILabel* label, int64_t val, bool withComma);
void setRate(UILabel* label, int64_t remainCount, int64_t total); // "5 / 10"
// "12%", "0.05%". With disableWhenZero the label is hidden for 0.
void setPercent(UILabel* label, float rate, bool disableWhenZero, bool limit100percent);
void setPercentWithAutoPlaces(UILabel* label, float rate, bool disableWhenZero);

void SetLocalizedString(UILabel* label, std::string_view category, std::string_view key);
// Fills the places in the label's own text, in each language.
void SetLocalizedParam(UILabel* label, std::vector<FormatArg> args);

// Each of these writes as many texts as there are labels.
void SetHeader(UILabelWithBodys* label, const std::string& titleVal);
void SetBodys(UILabelWithBodys* label, const std::vector<std::string>& txts);
void SetLocalizedString(UILabelWithBodys* label, std::string_view category,
                        const std::vector<std::string>& txts);

} // namespace UILabelUtil
} // namespace game
