#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"

namespace game {

// What the player allowed the program. After ShouldAsk the system may be asked to put the question.
GAME_ENUM(Permission, Denied, Granted, ShouldAsk)

// What a player chose outside the program. Each of these kits covers the program meanwhile and so pauses it.
struct PickedFile {
    Permission permission = Permission::Denied;
    std::string path; // or a web address; empty when the player gave up
};

class PhotoCamera : public Kit<PhotoCamera> {
public:
    virtual bool isThere() const { return false; }
    virtual Task<PickedFile> takePicture(); // a JPEG file
    virtual void askPermission() {}
};

// The player's pictures, those of other programs too.
class Gallery : public Kit<Gallery> {
public:
    virtual bool isThere() const { return false; } // to pick from
    // The type is that of HTTP: "image/*".
    virtual Task<PickedFile> pick(std::string title, std::string type);
    virtual void askPermission() {}
    // Writes a file into an album and gives its path, empty after a failure. It takes no other's place. On a
    // desktop albums are folders among the player's pictures.
    virtual Task<std::string> save(std::vector<uint8_t> file, std::string album, std::string fileName);
};

// The system's list of programs and people to send something to.
class ShareDialog : public Kit<ShareDialog> {
public:
    struct Content {
        std::string file; // a path, empty for none
        std::string subject, text, link;
    };
    struct Result {
        bool shared = false;
        std::string application; // that the player chose
    };
    virtual Task<Result> share(Content content);
};

// The page where the player changes what the program may do.
class SettingsPage : public Kit<SettingsPage> {
public:
    virtual void open() {}
};

} // namespace game
