#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/loop/Task.h"
#include "engine/ui/Graphic.h"

namespace game {

GAME_ENUM(TextureDownloadType, None, GuildMark, UserLicense, NoticeData, EventData)

// A picture from outside, of which this device keeps a file.
struct DownloadInfoUnit {
    std::string resUrl; // where it comes from; empty when there is none
    TextureDownloadType eType = TextureDownloadType::None;
    uint32_t accessTimeUSec = 0; // when somebody last asked for it

    std::unique_ptr<Texture> textureData; // none until it was first shown
    Running curWorkRoutine;               // its download
    struct Waiting {
        Ref<Image> image;
        std::function<void(bool isShown)> onLoadComplete; // may be absent
    };
    std::vector<Waiting> waiting; // for its end
};

// By their keys, which also name their files.
using DownloadInfoUnits = std::map<std::string, DownloadInfoUnit>;

// The pictures' folder on this device.
namespace DownloadedPictures {

std::filesystem::path fileOf(const std::string& key);
void remove(const std::string& key); // the file, if there is one

// The list of them. What cannot be read of it is left out, and so are, with their files, pictures that nobody
// has asked for in a week.
DownloadInfoUnits loadIndex();
void saveIndex(const DownloadInfoUnits& units);

} // namespace DownloadedPictures
} // namespace game
