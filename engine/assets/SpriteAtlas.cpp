/*
 * Turns the text of an atlas into a picture and named rectangles, and cuts a texture out of that
 * picture the first time its name is asked for. The two lookups by path split it at the last slash
 * and both end in part(): find() takes the front as the path of an asset, while request() takes it
 * as a tag and lets a listener of the event hand over the atlas.
 */
#include "engine/assets/SpriteAtlas.h"

#include <algorithm>
#include <utility>

#include "core/generic/Exception.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/assets/Assets.h"

namespace game {

constinit Event<const std::string&, const SpriteAtlas::Answer&> SpriteAtlas::requested;

SpriteAtlas::Content SpriteAtlas::read(const AssetFile& file) {
    Content content;
    const std::string_view text(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
    for (const std::string_view whole : split(text, '\n')) {
        const std::string_view line = trim(whole);
        if (line.empty() || line.starts_with('#')) continue;
        if (line.starts_with("picture ")) {
            content.picture = Picture::read(file.readBeside(trim(line.substr(8))));
            continue;
        }
        const auto words = split(line, ' ');
        if (words.size() != 5) throw FormatException("no part: " + std::string(line));
        const Part part{parse<int32_t>(words[1]), parse<int32_t>(words[2]), parse<int32_t>(words[3]),
                        parse<int32_t>(words[4])};
        content.parts[toLower(words[0])] = part;
    }
    // Waits until all lines are read, as the picture line may also come after the parts. Parts
    // without a picture line fail here, since an empty picture has sides of 0.
    for (const auto& [name, part] : content.parts) {
        const Picture& all = content.picture;
        // Subtracts instead of adding x and width, which could overflow for large numbers in the
        // file. In a picture 64 wide, a part at 32 may be 32 wide, but 33 > 64 - 32 throws.
        if (part.x < 0 || part.y < 0 || part.width < 1 || part.height < 1 ||
            part.width > all.width() - part.x || part.height > all.height() - part.y) {
            throw FormatException("outside of the picture: " + name);
        }
    }
    return content;
}

Texture* SpriteAtlas::part(std::string_view name) {
    const auto found = content_.parts.find(toLower(name));
    if (found == content_.parts.end()) return nullptr;
    // The entry starts out null and is filled below, so later calls get the same texture, which
    // the atlas owns.
    std::unique_ptr<Texture>& texture = made_[found->first];
    if (!texture) {
        const auto& [x, y, width, height] = found->second;
        texture = std::make_unique<Texture>(content_.picture.part(x, y, width, height));
        texture->setName(found->first);
    }
    return texture.get();
}

// --- By path ---

// "ui/Icons/coin.png" gives "ui/Icons" and "coin".
static std::pair<std::string_view, std::string_view> divide(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) return {};
    const std::string_view name = path.substr(slash + 1);
    // The name ends at its first dot: "coin.big.png" gives "coin" too. Without a dot, find() gives
    // npos and the whole name stays.
    return {path.substr(0, slash), name.substr(0, name.find('.'))};
}

Texture* SpriteAtlas::find(std::string_view path) {
    const auto [folder, name] = divide(path);
    auto* atlas = folder.empty() ? nullptr : Assets::find<SpriteAtlas>(folder);
    return atlas ? atlas->part(name) : nullptr;
}

Texture* SpriteAtlas::request(std::string_view path) {
    const auto [tag, name] = divide(path);
    Texture* found = nullptr;
    // The answer writes to a local variable by reference, so it must not be kept for later. When
    // several listeners answer, the last one counts, even if its atlas lacks the part.
    if (!tag.empty()) requested(std::string(tag), [&](SpriteAtlas& atlas) { found = atlas.part(name); });
    return found;
}

} // namespace game
