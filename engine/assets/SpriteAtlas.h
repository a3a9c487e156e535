#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/generic/Event.h"
#include "engine/assets/Texture.h"

namespace game {

// A picture that holds many small ones, each with a name. A file tells where they are, from the lower left
// corner: left, bottom, width, height.
//
//     picture Icons.png
//     coin 0 0 32 32
//     gem 32 0 32 32
//
// Whoever looks for pictures by path (Assets::find) finds them too: "ui/Icons/coin" for the atlas "ui/Icons".
class SpriteAtlas : public Asset {
public:
    struct Part {
        int32_t x = 0, y = 0, width = 0, height = 0;
    };
    struct Content {
        Picture picture;
        std::map<std::string, Part, std::less<>> parts; // by name in lower case
    };

    static constexpr std::string_view extensions[] = {"atlas"};
    // Throws for a part that lies outside of the picture.
    static Content read(const AssetFile& file);
    explicit SpriteAtlas(Content content) : content_(std::move(content)) {}

    // A picture of its own, made when it is first asked for. None for an unknown name.
    Texture* part(std::string_view name);

    // By the path of an atlas and the name of a part; none when there is no such file.
    static Texture* find(std::string_view path);

    // Some atlases are known by tags, since nobody knows where they lie until the game's data is there. Who
    // does answers before the event returns.
    using Answer = std::function<void(SpriteAtlas& atlas)>;
    static Event<const std::string& /*tag*/, const Answer&> requested;
    // A part by tag and name, "Common/coin".
    static Texture* request(std::string_view path);

private:
    const Content content_;
    std::map<std::string, std::unique_ptr<Texture>, std::less<>> made_;
};

} // namespace game
