/*
 * Drops the subject folder from window and widget paths, so both spellings give one path; other
 * paths stay unchanged.
 */
#include "engine/templates/TemplatePath.h"

#include "core/text/TextUtil.h"

namespace game {

std::string templatePath(std::string_view file) {
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
    const std::size_t name = file.rfind('/') + 1;
    for (const std::string_view sorted : {"Ui/Windows/", "Ui/Widgets/"}) {
        if (equalsIgnoreCase(file.substr(0, sorted.size()), sorted))
            return std::string(sorted) + std::string(file.substr(name));
    }
    return std::string(file);
}

} // namespace game
