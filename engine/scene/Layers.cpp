#include "engine/scene/Layers.h"

#include <string>
#include <vector>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game::Layers {

int32_t number(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    for (std::size_t i = 0; i < names.size(); ++i) {
        if (equalsIgnoreCase(names[i], name)) return static_cast<int32_t>(i);
    }
    if (names.size() == 32)
        throw InvalidOperationException("There is no layer left for " + std::string(name));
    names.emplace_back(name);
    return static_cast<int32_t>(names.size() - 1);
}

} // namespace game::Layers
