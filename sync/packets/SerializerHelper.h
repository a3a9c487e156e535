#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "sync/codec/FileShield.h"
#include "sync/codec/PacketShield.h"
#include "sync/registry/SerializerList.h"

namespace game {

class ClientPacketShield;
class ServerPacketShield;

// Turns objects into frames and back. A frame is its length (16 bits, these header bytes included), the type
// id of the object's class (16 bits) and the object's binary form. It does not say which set of types it
// belongs to: both ends know.
//
// Register the sets at start-up, on one thread. From then on any number of threads may encode and decode.
//
// What is decoded may come from outside: a short or malformed frame throws and never costs more memory than
// fits its length. Decoding moves `offset` behind the frame, unless the frame's length or type id is wrong.
class SerializerHelper {
public:
    using Object = std::shared_ptr<ISyncObjectNullable>;

    static constexpr const std::string_view& version = SerializerList::version;

    // Registers the four sets. Later calls change nothing.
    static void init(const SerializerList& list);
    static bool IsInited();
    // Registers a set, unless there is one for this key.
    static void initSerializers(SerializerIdx key, const SerializerDefSet& serializerDefs);

    // Plain frames, as HTTP bodies carry them. Of one with more than 65535 bytes the length field holds the
    // low 16 bits. `length` is where the data ends in `buf`; null when it is 0.
    static std::vector<uint8_t> encode(SerializerIdx key, const ISyncObjectNullable& data);
    static Object decode(SerializerIdx key, std::span<const uint8_t> buf, int32_t& offset, int32_t length);

    // Packets, sealed when there is a codec. Encoding gives nothing for a packet that would be longer than
    // 65535 bytes. Decoding gives null for a `length` of 0 and for a packet that the codec refuses.
    static std::vector<uint8_t> encodeNet(SerializerIdx key, const ISyncObjectNullable& data,
                                          PacketShield* packetShield);
    static Object decodeNet(SerializerIdx key, std::span<const uint8_t> buf, int32_t& offset, int32_t length,
                            ClientPacketShield* packetShield);
    // The same on a server, where a client that has not logged in is heard only with what that takes.
    static Object decodeNet(INetMsgSession& session, SerializerIdx key, std::span<const uint8_t> buf,
                            int32_t& offset, int32_t length, ServerPacketShield* packetShield);

    // Data files, which have no limit. `length` counts from `offset`, and the length field is not looked at.
    static std::vector<uint8_t> encodeData(std::string_view name, SerializerIdx key,
                                           const ISyncObjectNullable& data);
    static Object decodeData(std::string_view name, SerializerIdx key, std::span<const uint8_t> buf,
                             int32_t& offset, int32_t length);

    // The header of the frame at `offset`.
    static int32_t getLength(std::span<const uint8_t> buf, int32_t offset);
    static int32_t getPtIdx(std::span<const uint8_t> buf, int32_t offset);
    static bool checkLength(std::span<const uint8_t> buf, int32_t offset, int32_t length);
    // The class of the frame's object, null for an unknown one. `plen` becomes the frame's length.
    static const std::type_info* getType(SerializerIdx key, std::span<const uint8_t> buf, int32_t offset,
                                         int32_t length, int32_t& plen);

    // The widths of a frame's header and of its length field, and the cipher's parameters: what the codecs of
    // all connections are made with.
    static constexpr int32_t PACKET_BYTE_OFFSET = 4;
    static constexpr int32_t PACKET_BYTE_SIZE = 2;
    static const HackShield::DNA& PACKETSHIELD_DNA();
    static const FileShield& fileShield();

    // Log what a codec reports of a data file, and pass it on to the callbacks below.
    static void OnErrorFileShield(std::string_view rule, MemoryStream& stream, std::string_view name);
    static void OnExceptionFileShield(const std::exception& e, std::string_view name);

    // Hear of what the codecs refuse, after it was logged. Set them at start-up.
    static FileShield::OnError onErrorFileShield;
    static FileShield::OnException onExceptionFileShield;
    static PacketShield::OnError onErrorPacketShield;
    static PacketShield::OnException onExceptionPacketShield;
};

} // namespace game
