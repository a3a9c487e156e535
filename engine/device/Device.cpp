/*
 * Answers questions about the machine from Linux's text files, the environment and the C library's
 * allocator, which are read anew at each call. The id is different: it is made at the first
 * request and then comes from the preferences. What a file does not tell comes back as empty text
 * or 0.
 */
#include "engine/device/Device.h"

#include <malloc.h>

#include <cstdlib>
#include <fstream>
#include <iomanip>
#include <random>
#include <sstream>
#include <string_view>

#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "engine/device/Preferences.h"

namespace game {

std::string Device::culture = "en-US";
Device::Graphics Device::graphics;

namespace {

// The value in a line such as `name: value` or `name="value"` of one of the system's files.
std::string valueIn(const char* file, std::string_view name, char separator) {
    // A file that cannot be opened has no lines, so it ends like a missing name. The first match
    // wins, which is enough for /proc/cpuinfo, where each core repeats the same names.
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        const std::size_t end = line.find(separator);
        if (end == std::string::npos || trim(std::string_view(line).substr(0, end)) != name) continue;
        return replaceAll(trim(std::string_view(line).substr(end + 1)), "\"", "");
    }
    return {};
}

uint64_t memory(std::string_view name) {
    uint64_t kilobytes = 0;
    // Reading stops at the unit: "16384 kB" gives 16384, and the result is 16777216 bytes. Empty
    // text leaves 0.
    std::istringstream(valueIn("/proc/meminfo", name, ':')) >> kilobytes;
    return kilobytes * 1024;
}

} // namespace

std::string Device::newSecret() {
    std::random_device source; // the system's own
    std::ostringstream digits;
    digits << std::hex << std::setfill('0');
    // The width holds for one number only and is set anew each time. With the zeros in front, 0x2a
    // becomes "0000002a", so four numbers always give 32 digits.
    for (int i = 0; i < 4; ++i) digits << std::setw(8) << source();
    return digits.str();
}

std::string Device::id() {
    if (!Preferences::has("DeviceId")) {
        setId(newSecret());
        // Saved at once, or the next start could make another id. `setId` alone leaves the saving
        // to its caller.
        Preferences::save();
    }
    return Preferences::text("DeviceId");
}

void Device::setId(const std::string& id) {
    Preferences::set("DeviceId", id);
}

void Device::useSystemCulture() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        // The first variable that is not empty decides, even when it says "C"; the culture then
        // stays as it was.
        if (!value || !*value) continue;
        // "ko_KR.UTF-8" becomes "ko-KR". Without a dot or an @ the whole value is taken.
        const std::string name = replaceAll(
            std::string_view(value).substr(0, std::string_view(value).find_first_of(".@")), "_", "-");
        if (name != "C" && name != "POSIX") culture = name;
        return;
    }
}

std::string Device::system() {
    return valueIn("/etc/os-release", "PRETTY_NAME", '=');
}
std::string Device::model() {
    std::string name;
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), name);
    return name;
}
std::string Device::processor() {
    return valueIn("/proc/cpuinfo", "model name", ':');
}

uint64_t Device::totalMemory() {
    return memory("MemTotal");
}
uint64_t Device::availableMemory() {
    return memory("MemAvailable");
}
uint64_t Device::usedMemory() {
    const struct mallinfo2 info = mallinfo2();
    // Large blocks are mapped outside the heap and counted apart, so both sums add them.
    return info.uordblks + info.hblkhd;
}
uint64_t Device::reservedMemory() {
    const struct mallinfo2 info = mallinfo2();
    return info.arena + info.hblkhd;
}
void Device::giveBackMemory() {
    malloc_trim(0);
}

} // namespace game
