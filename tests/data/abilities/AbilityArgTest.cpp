#include "data/abilities/AbilityArg.h"

#include <gmock/gmock.h>

#include <sstream>

#include "core/json/JsonSerialize.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

// The constants with their own place as value: 1, 2, 3 ...
std::unique_ptr<AbilityArg> numbered() {
    std::istringstream defaults(JsonSerialize::serializeToJson(AbilityArg(), true));
    std::string text;
    int32_t place = 0;
    for (std::string line; std::getline(defaults, line); text += line) {
        const std::size_t value = line.find(": ");
        if (value == std::string::npos) continue;
        line.replace(value + 2, line.find_last_not_of(',') - value - 1, std::to_string(++place));
    }
    return JsonSerialize::parseJson<AbilityArg>(text);
}

TEST(AbilityArg, TravelsInTheOrderOfItsFieldsButForTheExperiencePenalty) {
    const Visit expected{[](ISynchronizer& s) {
        s.checkVersion(5);
        for (int32_t place = 1; place <= 121; ++place) {
            float value = static_cast<float>(place);
            if (place == 81) {
                s.sync("", place);
            } else if (place != 99 && place != 100) {
                s.sync("", value);
            }
        }
    }};
    const auto args = numbered();
    EXPECT_EQ(bytesOf(*args), bytesOf(expected));

    const auto copy = roundTrip(*args);
    EXPECT_EQ(copy->DAMAGED_ITEM_ABILITYRATE, 121);
    EXPECT_EQ(copy->PARTYEXPPENALTY_LEVELDIFF_START, 10);
    EXPECT_EQ(copy->PARTYEXPPENALTY_LEVELDIFF_END, 20);
}

} // namespace
} // namespace game
