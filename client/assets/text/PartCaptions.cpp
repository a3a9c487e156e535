#include "client/assets/text/LocalStringMgr.h"
#include "engine/look/PartName.h"

namespace game {

// What a window without a template says about its parts may have a text of its own, under the same words.
[[maybe_unused]] static const bool translates = [] {
    PartName::translate = [](const std::string& caption) {
        constexpr auto category = "captions";
        return LocalStringMgr::hasString(category, caption) ? LocalStringMgr::getString(category, caption)
                                                            : caption;
    };
    return true;
}();

} // namespace game
