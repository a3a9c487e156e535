#pragma once

#include <cstdint>
#include <string>

#include "core/generic/Enum.h"
#include "engine/device/Screen.h"

namespace game {

GAME_ENUM(BatteryStatus, Unknown, Charging, Discharging, NotCharging, Full)
GAME_ENUM(NetworkReach, None, ByCarrier, Locally)

// The machine that the program runs on. What can be set here, a test sets.
class Device {
public:
    // Tells this device from all others, the same at every start.
    static std::string id();
    static void setId(const std::string& id);
    // 32 hexadecimal digits that nobody can guess.
    static std::string newSecret();

    // The language and country of the player's system: "ko-KR", or "en" without a country.
    static std::string culture;
    static void useSystemCulture();

    inline static ScreenOrientation orientation = ScreenOrientation::Unknown; // how it is held
    inline static float batteryLevel = 1;                                     // from 0 to 1
    inline static BatteryStatus batteryStatus = BatteryStatus::Full;
    inline static NetworkReach network = NetworkReach::Locally;

    // For reports of errors.
    static std::string system(); // its name and version
    static std::string model();  // empty when it is not known, as the next one
    static std::string processor();

    struct Graphics {
        std::string api, name, vendor;
    };
    static Graphics graphics; // what the window is drawn by; empty without one
    // What its shaders can do: 30 and more also move what they draw, below 20 there are hardly any.
    inline static int32_t shaderLevel = 30;
    // Shows textures that are packed as ASTC, with blocks of any size: this engine unpacks them itself.
    inline static bool supportsASTC = true;

    // In bytes; 0 when it is not known.
    static uint64_t totalMemory();
    static uint64_t availableMemory();
    static uint64_t usedMemory();     // that this program has taken and not given back
    static uint64_t reservedMemory(); // with what it keeps for later
    // What this program keeps for later and does not use goes back to the system.
    static void giveBackMemory();
};

} // namespace game
