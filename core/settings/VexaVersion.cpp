/*
 * Holds the version values in static members; the data hash is computed on first request and
 * cached until a setter replaces it.
 */
#include "core/settings/VexaVersion.h"

#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

std::string_view VexaVersion::packetver() {
    return SerializerHelper::version;
}

void VexaVersion::setDataVersion(int32_t dataVersion) {
    dataVersion_ = dataVersion;
    Logger::Info("##setDataVersion {0}", dataVersion);
}

const std::string& VexaVersion::DataHash() {
    if (dataHash_.empty()) dataHash_ = Data::calcHash();
    return dataHash_;
}

void VexaVersion::setDataHash(std::string hash) {
    dataHash_ = std::move(hash);
    // An empty hash clears the cache, and DataHash() then works it out anew right here.
    Logger::Info("##setDataHash " + DataHash());
}

void VexaVersion::setTestDataVersion() {
    dataHash_ = "vexatestver";
}

} // namespace game
