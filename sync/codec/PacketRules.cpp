#include "sync/codec/PacketRules.h"

#include "sync/codec/MemoryStream.h"

namespace game {

bool PacketShield::Sequence::Encode(MemoryStream& stream, StreamRW& streamRw) {
    before_ = number_;
    stream.moveToEnd();
    if (streamRw.Write(stream, number_) != Size()) return false;
    ++number_;
    return true;
}

bool PacketShield::Sequence::Decode(MemoryStream& stream, StreamRW& streamRw) {
    stream.moveBack(Size());
    uint32_t received = 0;
    if (streamRw.Read(stream, received) != Size()) return false;
    stream.moveBack(Size());
    if (received != number_) return false;
    ++number_;
    return true;
}

bool PacketShield::Verification::Encode(MemoryStream& stream, StreamRW& streamRw) {
    int64_t length = 0;
    if (!readLength(stream, streamRw, length) || length + size > maxPacketSize_) return false;
    return writeLength(stream, streamRw, length + size);
}

bool PacketShield::Verification::Decode(MemoryStream& stream, StreamRW& streamRw) {
    int64_t length = 0;
    if (!readLength(stream, streamRw, length) || length <= size) return false;
    return writeLength(stream, streamRw, length - size);
}

bool PacketShield::Verification::readLength(MemoryStream& stream, StreamRW& streamRw, int64_t& length) const {
    stream.position = 0;
    uint16_t field = 0;
    const int32_t count = streamRw.Read(stream, field);
    length = field;
    return count == byteOfPacketSize_;
}

bool PacketShield::Verification::writeLength(MemoryStream& stream, StreamRW& streamRw, int64_t length) const {
    stream.position = 0;
    return streamRw.Write(stream, static_cast<uint16_t>(length)) == byteOfPacketSize_;
}

} // namespace game
