/*
 * Looks up an object's class in a registered set to get its type id, has the object write itself
 * behind four reserved header bytes, and then fills in the header. Decoding goes the other way:
 * the type id picks the class, an empty object is created, and it reads itself from the body. The
 * packet and data file calls put a codec between the frame and the bytes that travel; the plain
 * calls do not. The sets must be registered first, since encoding throws for an unknown key.
 */
#include "sync/packets/SerializerHelper.h"

#include <map>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "core/text/Utf16.h"
#include "sync/INetMsgSession.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/ClientPacketShield.h"
#include "sync/codec/CodecSettings.h"
#include "sync/codec/DebugTools.h"
#include "sync/codec/MemoryStream.h"
#include "sync/codec/ServerPacketShield.h"

namespace game {

FileShield::OnError SerializerHelper::onErrorFileShield;
FileShield::OnException SerializerHelper::onExceptionFileShield;
PacketShield::OnError SerializerHelper::onErrorPacketShield;
PacketShield::OnException SerializerHelper::onExceptionPacketShield;

namespace {

using Bytes = std::span<const uint8_t>;

constexpr int32_t headerSize = SerializerHelper::PACKET_BYTE_OFFSET;
constexpr std::size_t longestPacket = 0xFFFF;

bool inited = false;
// Read without a lock by encoding and decoding, so it must not change once several threads use it.
// References to a set stay valid when another set is added, as map nodes do not move.
std::map<SerializerIdx, SerializerDefSet> typeDefSets;

const SerializerDefSet& classesOf(SerializerIdx key) {
    const auto found = typeDefSets.find(key);
    if (found == typeDefSets.end())
        throw InvalidOperationException(format("No types are registered for {0}", key));
    return found->second;
}

int32_t readUInt16(Bytes buf, int64_t offset) {
    const Bytes bytes = byteRange(buf, offset, 2);
    return bytes[0] + 256 * bytes[1];
}

void writeUInt16(MemoryStream& stream, std::size_t offset, std::size_t value) {
    // The casts keep 16 bits: a size of 70000 is stored as 0x70 0x11, which reads back as 112 +
    // 256 * 17 = 4464.
    stream.bytes[offset] = static_cast<uint8_t>(value);
    stream.bytes[offset + 1] = static_cast<uint8_t>(value >> 8);
}

// Fills the empty stream. False for an object whose class has no type id.
bool writeFrame(MemoryStream& stream, SerializerIdx key, const ISyncObjectNullable& data) {
    const SerializerDefSet& set = classesOf(key);
    // typeid of the reference gives the object's own class, so a subclass of a registered class is
    // not found unless it is registered itself.
    const auto def = set.typeTbl.find(typeid(data));
    if (def == set.typeTbl.end()) {
        throw ArgumentException(
            format("{0} is not registered for {1}: its family binds it, and sync/registry/ has its type id",
                   Type::named(typeid(data)).fullName, key));
    }
    if (def->second.Idx == -1) return false;

    // The header's place is kept free first, because the length is known only after the object has
    // written its body.
    stream.bytes.resize(headerSize);
    {
        SynchronizerMem s = SynchronizerMem::CreateWrite(stream.bytes);
        const_cast<ISyncObjectNullable&>(data).sync(s);
    }
    writeUInt16(stream, 0, stream.bytes.size());
    writeUInt16(stream, 2, def->second.Idx);
    // The body went into the byte vector directly, not through the stream, so the position has to
    // be brought up to the end before a codec takes over.
    stream.moveToEnd();
    return true;
}

// An empty object for the frame at `offset`.
SerializerHelper::Object create(SerializerIdx key, Bytes buf, int32_t offset) {
    const SerializerDefSet& set = classesOf(key);
    const int32_t id = SerializerHelper::getPtIdx(buf, offset);
    const auto def = set.idxTbl.find(id);
    if (def == set.idxTbl.end())
        throw FormatException(format("No class of {0} has the type id {1}", key, id));
    return def->second.Create();
}

void read(ISyncObjectNullable& object, Bytes body) {
    SynchronizerMem s = SynchronizerMem::CreateRead(body);
    object.sync(s);
}

int32_t readLength(Bytes buf, int32_t offset, int32_t length) {
    const int32_t frameLength = SerializerHelper::getLength(buf, offset);
    if (length < frameLength) Logger::Error("len error!!");
    return frameLength;
}

std::string indexOf(const INetMsgSession* session) {
    return session ? toText(session->sessionIdx()) : "";
}

// Handed to the packet codecs by encodeNet and both forms of decodeNet. The public callback is
// looked up at the moment of the report and may be empty; without a session the index is logged as
// empty text.
void OnErrorPacketShield(std::string_view rule, MemoryStream& stream, INetMsgSession* session, bool inbound) {
    DebugTools::LogWarning("OnErrorPacketShield(rule={0}, sessionIdx={1}, inbound={2})", rule,
                           indexOf(session), inbound);
    if (SerializerHelper::onErrorPacketShield)
        SerializerHelper::onErrorPacketShield(rule, stream, session, inbound);
}

void OnExceptionPacketShield(const std::exception& e, INetMsgSession* session, bool inbound) {
    DebugTools::LogWarning("OnExceptionPacketShield(e={0}, sessionIdx={1}, inbound={2})", e.what(),
                           indexOf(session), inbound);
    if (SerializerHelper::onExceptionPacketShield)
        SerializerHelper::onExceptionPacketShield(e, session, inbound);
}

// True for a message that its sender must not send yet.
bool Filter(const ISyncObjectNullable& sobj, const INetMsgSession& session) {
    return !session.isAuthd() && !sobj.isBeforeLogin();
}

// Opens the packet in `stream`: false when it must be dropped.
using Inbound = std::function<bool(MemoryStream& stream)>;

// An exception from the codec counts as a refusal, so decodePacket can still step over the packet.
// Errors in create and read are not caught here and reach the caller.
bool open(const Inbound& inbound, MemoryStream& stream) {
    try {
        return inbound(stream);
    } catch (const std::exception& e) {
        Logger::Warning(e.what());
        Logger::Warning(stackTraceOf(e));
        return false;
    }
}

// `session` is none on a client.
SerializerHelper::Object decodePacket(SerializerIdx key, Bytes buf, int32_t& offset, int32_t length,
                                      const Inbound& inbound, const INetMsgSession* session) {
    if (length == 0) return nullptr;
    const int32_t frameLength = readLength(buf, offset, length);
    // The length counts the header's own four bytes, so 0 to 3 cannot be right; without a codec, a
    // length of 3 would make the body size below 3 - 4 = -1.
    if (frameLength < headerSize) throw FormatException("A frame is shorter than its header");

    MemoryStream& stream = PacketShield::IOBoundStream(buf, offset, frameLength);
    if (inbound && !open(inbound, stream)) {
        // A refused packet is stepped over all the same, so that the next call starts at the
        // packet behind it.
        offset += frameLength;
        return nullptr;
    }
    const SerializerHelper::Object object = create(key, stream.bytes, 0);
    // frameLength was read before the codec lowered the length field, so it also covers what the
    // codec had appended. If a frame of 20 bytes travels as 30, offset moves by 30, while the body
    // read below has 20 - 4 = 16 bytes.
    offset += frameLength;
    // Asked of the still empty object, so the body of a message that comes too early is never
    // read.
    if (session && Filter(*object, *session)) return nullptr;
    // The codec has lowered the length to that of the frame alone.
    read(*object,
         byteRange(stream.bytes, headerSize, SerializerHelper::getLength(stream.bytes, 0) - headerSize));
    return object;
}

} // namespace

void SerializerHelper::init(const SerializerList& list) {
    if (inited) return;
    initSerializers(SerializerIdx::NetMsg, list.NetMsgSet());
    initSerializers(SerializerIdx::Schema, list.SchemaSet());
    initSerializers(SerializerIdx::BattleParam, list.BattleParamSet());
    initSerializers(SerializerIdx::FieldData, list.FieldDataSet());
    // Set last, so that a call that threw on the way can be made again; sets it had already
    // registered are then left as they are.
    inited = true;
}

bool SerializerHelper::IsInited() {
    return inited;
}

void SerializerHelper::initSerializers(SerializerIdx key, const SerializerDefSet& serializerDefs) {
    // emplace copies the set and does nothing if the key is taken, so a set registered before init
    // keeps its place.
    typeDefSets.emplace(key, serializerDefs);
}

std::vector<uint8_t> SerializerHelper::encode(SerializerIdx key, const ISyncObjectNullable& data) {
    MemoryStream stream;
    writeFrame(stream, key, data);
    return std::move(stream.bytes);
}

SerializerHelper::Object SerializerHelper::decode(SerializerIdx key, std::span<const uint8_t> buf,
                                                  int32_t& offset, int32_t length) {
    if (length == 0) return nullptr;
    const int32_t frameLength = readLength(buf, offset, length);
    const Object object = create(key, buf, offset);
    // Runs to the end of the data rather than by the length field, which has lost the upper bits
    // of a long frame. With length 120 and offset 20 the body has 120 - 20 - 4 = 96 bytes.
    const Bytes body = byteRange(buf, offset + headerSize, int64_t{length} - offset - headerSize);
    offset += frameLength;
    read(*object, body);
    return object;
}

std::vector<uint8_t> SerializerHelper::encodeNet(SerializerIdx key, const ISyncObjectNullable& data,
                                                 PacketShield* packetShield) {
    MemoryStream& stream = PacketShield::IOBoundStream();
    if (!writeFrame(stream, key, data)) return {};
    // Needed because 65536 would be stored as 0, and decodePacket throws for a length below 4.
    if (stream.bytes.size() > longestPacket) {
        Logger::Error(format("{0} is not sent: it has {1} bytes, too many for a packet",
                             Type::named(typeid(data)).name, stream.bytes.size()));
        return {};
    }
    if (packetShield && !packetShield->OutBound(stream, OnErrorPacketShield, OnExceptionPacketShield))
        return {};
    // Copied, not moved out as in encode: this stream is a reference to one that PacketShield
    // provides.
    return stream.bytes;
}

SerializerHelper::Object SerializerHelper::decodeNet(SerializerIdx key, std::span<const uint8_t> buf,
                                                     int32_t& offset, int32_t length,
                                                     ClientPacketShield* packetShield) {
    // Stays empty without a codec, and decodePacket then reads the packet as it is.
    Inbound inbound;
    if (packetShield) {
        inbound = [=](MemoryStream& stream) {
            return packetShield->InBound(stream, OnErrorPacketShield, OnExceptionPacketShield);
        };
    }
    return decodePacket(key, buf, offset, length, inbound, nullptr);
}

SerializerHelper::Object SerializerHelper::decodeNet(INetMsgSession& session, SerializerIdx key,
                                                     std::span<const uint8_t> buf, int32_t& offset,
                                                     int32_t length, ServerPacketShield* packetShield) {
    Inbound inbound;
    if (packetShield) {
        // Holding the session by reference is enough, as decodePacket calls the function before
        // decodeNet returns.
        inbound = [packetShield, &session](MemoryStream& stream) {
            return packetShield->InBound(&session, stream, OnErrorPacketShield, OnExceptionPacketShield);
        };
    }
    return decodePacket(key, buf, offset, length, inbound, &session);
}

std::vector<uint8_t> SerializerHelper::encodeData(std::string_view name, SerializerIdx key,
                                                  const ISyncObjectNullable& data) {
    MemoryStream stream = FileShield::IOBoundStream();
    if (!writeFrame(stream, key, data)) return {};
    if (!fileShield().Encode(name, stream, OnErrorFileShield, OnExceptionFileShield)) return {};
    return std::move(stream.bytes);
}

SerializerHelper::Object SerializerHelper::decodeData(std::string_view name, SerializerIdx key,
                                                      std::span<const uint8_t> buf, int32_t& offset,
                                                      int32_t length) {
    if (length == 0) return nullptr;
    // All length bytes are taken as one file, so offset moves by length on success and on refusal
    // alike.
    MemoryStream stream = FileShield::IOBoundStream(buf, offset, length);
    if (!fileShield().Decode(name, stream, OnErrorFileShield, OnExceptionFileShield)) {
        Logger::Error("FAILED TO FILESHIELD DECODE! : " + std::string(name));
        offset += length;
        return nullptr;
    }
    const Object object = create(key, stream.bytes, 0);
    offset += length;
    read(*object, Bytes(stream.bytes).subspan(headerSize));
    return object;
}

int32_t SerializerHelper::getLength(std::span<const uint8_t> buf, int32_t offset) {
    return readUInt16(buf, offset);
}

int32_t SerializerHelper::getPtIdx(std::span<const uint8_t> buf, int32_t offset) {
    return readUInt16(buf, int64_t{offset} + 2);
}

bool SerializerHelper::checkLength(std::span<const uint8_t> buf, int32_t offset, int32_t length) {
    return getLength(buf, offset) <= length;
}

const std::type_info* SerializerHelper::getType(SerializerIdx key, std::span<const uint8_t> buf,
                                                int32_t offset, int32_t length, int32_t& plen) {
    // Stays 0 when there is nothing to look at or no set for the key. For an unknown type id plen
    // still gets the frame's length, so the caller can step over the frame.
    plen = 0;
    const auto set = typeDefSets.find(key);
    if (length == 0 || set == typeDefSets.end()) return nullptr;
    plen = getLength(buf, offset);
    const auto def = set->second.idxTbl.find(getPtIdx(buf, offset));
    return def == set->second.idxTbl.end() ? nullptr : &def->second.type;
}

const HackShield::DNA& SerializerHelper::PACKETSHIELD_DNA() {
    // Built at the first call from the settings current then; a later call does not look at them.
    static const HackShield::DNA dna(false, CodecSettings::current().packetStart, {});
    return dna;
}

const FileShield& SerializerHelper::fileShield() {
    const CodecSettings& settings = CodecSettings::current();
    static const FileShield shield(PACKET_BYTE_OFFSET, settings.fileStart, toUtf16(settings.fileKey));
    return shield;
}

void SerializerHelper::OnErrorFileShield(std::string_view rule, MemoryStream& stream, std::string_view name) {
    DebugTools::LogError("OnErrorFileShield(rule={0}, name={1})", rule, name);
    if (onErrorFileShield) onErrorFileShield(rule, stream, name);
}

void SerializerHelper::OnExceptionFileShield(const std::exception& e, std::string_view name) {
    DebugTools::LogError("OnExceptionFileShield(e={0}, name={1})", e.what(), name);
    if (onExceptionFileShield) onExceptionFileShield(e, name);
}

} // namespace game
