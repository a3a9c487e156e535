#include "core/values/Amount.h"

#include "core/text/NumberText.h"
#include "sync/ISynchronizer.h"

namespace game {

constinit const Amount Amount::ZeroPoint{Type::POINT, 0};

std::string Amount::ToString() const {
    return type == Type::POINT ? Decimal(val).text("0.0") : toText(val * 100) + "%";
}

std::string Amount::ToString2(int cipher) const {
    // Lifts values that lie a float's error below a half. It is squared for each decimal, not divided by ten.
    float epsilon = 0.1f;
    for (int i = 0; i < cipher + 2; ++i) epsilon *= epsilon;

    const std::string pattern = "F" + std::to_string(cipher);
    const float value = epsilon + val;
    return type == Type::POINT ? Decimal(value).text(pattern) : Decimal(value * 100).text(pattern) + "%";
}

void Amount::sync(ISynchronizer& s) {
    s.syncenum("_type", type);
    s.sync("_val", val);
}

} // namespace game
