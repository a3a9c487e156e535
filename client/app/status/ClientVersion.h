#pragma once

#include "client/app/status/VersionCheckModule.h"
#include "core/settings/VexaVersion.h"

namespace game {

// Servers refuse a client that speaks or plays otherwise than they do.
template <class Message>
void tellClientVersion(Message& message) {
    message.clientver = VersionCheckModule::appVersion();
    message.packetver = std::string(VexaVersion::packetver());
    message.datahash = VexaVersion::DataHash();
}

} // namespace game
