#pragma once

#include "sync/codec/ClientPacketShield.h"
#include "sync/codec/ServerPacketShield.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

// One end's codec, as client and servers make theirs.
template <class Shield>
Shield makeCodec() {
    return Shield(SerializerHelper::PACKET_BYTE_OFFSET, SerializerHelper::PACKET_BYTE_SIZE,
                  SerializerHelper::PACKETSHIELD_DNA());
}

} // namespace game
