#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/AssetFiles.h"
#include "engine/objects/Ref.h"

namespace game {

// What is loaded by its path: a picture, a text, a sound. Held as a Ref, which reads as none once it is
// unloaded.
//
// Each class of assets says which files it reads, and is made from what they hold. `read` runs on any thread.
// It throws for a damaged file, and takes no more memory than the file's bytes can account for:
//
//     class TextAsset : public Asset {
//     public:
//         static constexpr std::string_view extensions[] = {"txt", "json", "bytes"};
//         static std::string read(const AssetFile& file);
//         explicit TextAsset(std::string text);
class Asset : public Object {
public:
    int32_t id() const { return id_; } // its own while the program runs, never 0
    const std::string& name() const { return name_; }
    // At first its name is that of its file, without extension.
    void setName(std::string name) { name_ = std::move(name); }
    // Every Ref to it reads none from here on. Its memory may go a frame later.
    void unload() { endLife(); }

protected:
    Asset();

private:
    const int32_t id_;
    std::string name_;
};

// A file that an asset is read from.
struct AssetFile {
    const AssetFiles& among;
    std::string path;
    std::vector<uint8_t> bytes;

    // One that lies beside it: a model names its pictures. Throws when there is none.
    std::vector<uint8_t> readBeside(std::string_view name) const;
};

} // namespace game
