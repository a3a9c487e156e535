/*
 * Keeps names in lower case and sorted, so that a lookup is a binary search and names with the
 * same beginning lie together. Beside each name stands its number in the order given to
 * setNames(), which readFile() expects.
 */
#include "engine/assets/AssetFiles.h"

#include <algorithm>
#include <numeric>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"

namespace game {

void AssetFiles::setNames(const std::vector<std::string>& names) {
    std::vector<std::string> lower;
    for (const std::string& name : names) lower.push_back(toLower(name));
    numbers_.resize(names.size());
    std::iota(numbers_.begin(), numbers_.end(), 0);
    // Sorts the numbers by name: B, a gives the numbers 1, 0 and then the names a, b.
    std::ranges::sort(numbers_, {}, [&](std::size_t number) -> const std::string& { return lower[number]; });
    names_.clear();
    for (const std::size_t number : numbers_) names_.push_back(std::move(lower[number]));
}

const std::string* AssetFiles::find(std::string_view path,
                                    std::span<const std::string_view> extensions) const {
    const std::string name = toLower(path);
    // Behind the name itself come those that continue it.
    for (auto found = std::ranges::lower_bound(names_, name);
         found != names_.end() && found->starts_with(name); ++found) {
        const std::string_view rest = std::string_view(*found).substr(name.size());
        const std::string_view extension = std::string_view(*found).substr(found->rfind('.') + 1);
        // For ui/card, ui/card.png fits, its rest being a dot and the extension; ui/card.back.png
        // and ui/cards.png do not. When several fit, the first in the alphabet wins, whatever the
        // order of `extensions`.
        const bool whole = rest.empty() || rest.size() == extension.size() + 1;
        if (whole && std::ranges::find(extensions, extension) != extensions.end()) return &*found;
    }
    return nullptr;
}

std::span<const std::string> AssetFiles::namesBelow(std::string_view folder) const {
    // The slash keeps the folder ui from also giving ui2/a.png.
    const std::string begin = toLower(folder) + "/";
    const auto first = std::ranges::lower_bound(names_, begin);
    const auto isOther = [&](const std::string& name) { return !name.starts_with(begin); };
    return {first, std::find_if(first, names_.end(), isOther)};
}

std::vector<uint8_t> AssetFiles::read(std::string_view name) const {
    const std::string lower = toLower(name);
    const auto found = std::ranges::lower_bound(names_, lower);
    if (found == names_.end() || *found != lower) throw Exception("There is no file " + lower);
    return readFile(numbers_[static_cast<std::size_t>(found - names_.begin())]);
}

} // namespace game
