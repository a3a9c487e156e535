#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// The versions with which the client signs in to the servers. Used by the main thread.
class VexaVersion {
public:
    // Of this build.
    static constexpr int32_t buildCode = 358;
    static constexpr std::string_view buildVer = "1.0.822";

    // Of the protocol: it changes with the list of messages and records.
    static std::string_view packetver();
    static bool checkPacketVersion(std::string_view ver) { return !ver.empty() && ver == packetver(); }

    // Of the data, as the server's status file has it. 0 until it is read.
    static int32_t DataVersion() { return dataVersion_; }
    static void setDataVersion(int32_t dataVersion);
    // Any version will do: data is compared by its hash.
    static bool checkDataVersion(std::string_view /*ver*/) { return true; }

    // Stands for the data tables that are loaded. While none is set, it is worked out from their source
    // files, once.
    static const std::string& DataHash();
    static void setDataHash(std::string hash);
    // For tables that were loaded from source files, not from a pack that has a hash.
    static void setTestDataVersion();

private:
    static inline int32_t dataVersion_ = 0;
    static inline std::string dataHash_;
};

// Not in use.
namespace SerializerVersion {
inline constexpr std::string_view Version = "1B2M2Y8AsgTpgAmY7PhCfg==";
}

} // namespace game
