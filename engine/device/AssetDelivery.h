#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "core/generic/Enum.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"

namespace game {

GAME_ENUM(AssetDeliveryState, Pending, Retrieving, Available, Loading, Loaded, Failed, WaitingForWifi,
          RequiresUserConfirmation)

// A store that also keeps packs of assets for the program, and brings them to the device.
class AssetDelivery : public Kit<AssetDelivery> {
public:
    // A pack on its way.
    class Request {
    public:
        virtual ~Request() = default;
        virtual bool isDone() const = 0;
        virtual float progress() const = 0; // from 0 to 1
        virtual AssetDeliveryState state() const = 0;
    };
    // Where a pack lies, in a file of the store.
    struct Location {
        std::filesystem::path path;
        int64_t offset = 0;
    };

    virtual bool isAvailable() const { return false; }
    virtual std::unique_ptr<Request> retrieve(const std::string& /*pack*/) { return nullptr; }
    virtual std::optional<Location> find(const std::string& /*pack*/) { return std::nullopt; }
    // May throw.
    virtual Task<bool> isDownloaded(std::string /*pack*/) { co_return false; }
    // Asks whether it may come over a phone's network.
    virtual Routine askForCellularData() { co_return; }
};

} // namespace game
