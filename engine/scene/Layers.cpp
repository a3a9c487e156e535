/*
 * Gives layer names their numbers and turns lists of names into sets. Numbers follow the order in
 * which names are first asked for, so they can differ from run to run.
 */
#include "engine/scene/Layers.h"

#include <string>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game {

int32_t Layers::number(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    for (std::size_t i = 0; i < names.size(); ++i) {
        if (equalsIgnoreCase(names[i], name)) return static_cast<int32_t>(i);
    }
    // A set has 32 bits, one for each number.
    if (names.size() == 32) {
        throw InvalidOperationException("There is no layer left for " + std::string(name));
    }
    names.emplace_back(name);
    return static_cast<int32_t>(names.size() - 1);
}

Layers Layers::Parse(std::string_view text) {
    // Starts from no bits, since a default Layers holds all. With UI as number 1, "Default UI"
    // gives bits 1 and 2, together 3.
    Layers layers = ofBits(0);
    if (equalsIgnoreCase(text, "None")) return layers;
    for (const std::string_view name : split(text, ' ')) {
        if (!name.empty()) layers = layers.with(Layers(number(name)));
    }
    return layers;
}

} // namespace game
