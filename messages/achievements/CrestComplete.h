#pragma once

#include <span>

#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"

namespace game::NetMsg {

// Completes the crests of the board, but for its locked slots.
class CrestComplete : public NetMsgBase {
public:
    class Result;

    List<uint8_t> lockedIdx; // a flag for each slot, packed

    // Eight flags in a byte, the first in its lowest bit.
    static std::vector<uint8_t> CompressBoolArray(const std::vector<bool>& boolArray);
    // Throws ArgumentException when the bytes hold fewer flags, or for a negative number of them.
    static std::vector<bool> DecompressBytes(std::span<const uint8_t> compressedBytes, int32_t originalSize);

    void doSync(ISynchronizer& s) override { s.syncbytes("slotIdx", lockedIdx); }
};

class CrestComplete::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    List<int32_t> crestBuffIds; // on the board now

    void doSync(ISynchronizer& s) override { s.sync("crestBuffId", crestBuffIds); }
};

} // namespace game::NetMsg
