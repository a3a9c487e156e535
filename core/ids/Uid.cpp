#include "core/ids/Uid.h"

#include <atomic>

#include "core/generic/Exception.h"
#include "core/ids/UidSequence.h"
#include "core/text/Utf16.h"

namespace game {

namespace {

constexpr uint64_t entity = 1 << 23;
constexpr uint64_t content = 1 << 24;
constexpr uint64_t publicParty = 1 << 23;

std::atomic<uint8_t> serverIndex = 0;

uint64_t datePart(int32_t year, int32_t month, int32_t day, int32_t hour, int32_t minute, int32_t second) {
    return static_cast<uint64_t>(year - 1984) << 58 | static_cast<uint64_t>(month) << 54 |
           static_cast<uint64_t>(day) << 49 | static_cast<uint64_t>(hour) << 44 |
           static_cast<uint64_t>(minute) << 38 | static_cast<uint64_t>(second) << 32;
}

uint64_t datePartOfNow() {
    const DateTimeOffset now = DateTimeOffset::deviceNow().toLocal();
    return datePart(now.year(), now.month(), now.day(), now.hour(), now.minute(), now.second());
}

// The date in the uids of spawns and NPCs, which never changes.
uint64_t fixedDatePart() {
    return datePart(2018, 1, 1, 0, 0, 0);
}

uint64_t valuePart(uint8_t value) {
    return uint64_t{value} << 25;
}

uint64_t nextSequence() {
    return UidSequence::next() % Uid::seqMax;
}

} // namespace

void Uid::Init(uint8_t gameSvrIdx) {
    serverIndex = gameSvrIdx;
}

void Uid::ResetSeq() {
    UidSequence::reset();
}

uint64_t Uid::genUnique() {
    return datePartOfNow() | valuePart(serverIndex) | nextSequence();
}

uint64_t Uid::genPartyId(bool isPublic) {
    return genUnique() | (isPublic ? publicParty : 0);
}

uint64_t Uid::genMon(uint8_t flags) {
    return datePartOfNow() | valuePart(flags) | entity | nextSequence();
}

uint64_t Uid::genSpawn(uint8_t flags) {
    return fixedDatePart() | valuePart(flags) | entity | nextSequence();
}

uint64_t Uid::genNpc(std::string_view sid) {
    // A negative remainder sets every bit above the sequence number.
    const int64_t sequence = GetDeterministicHashCode(sid) % seqMax;
    return fixedDatePart() | valuePart(Npc) | entity | static_cast<uint64_t>(sequence);
}

uint64_t Uid::genDynamicContentsId(uint8_t flags) {
    return datePartOfNow() | valuePart(flags) | content | nextSequence();
}

DateTimeOffset Uid::GetTime(uint64_t uid) {
    int32_t bit = 64;
    const int32_t year = 1984 + GetMasked(uid, bit, 58);
    const int32_t month = GetMasked(uid, bit, 54);
    const int32_t day = GetMasked(uid, bit, 49);
    const int32_t hour = GetMasked(uid, bit, 44);
    const int32_t minute = GetMasked(uid, bit, 38);
    const int32_t second = GetMasked(uid, bit, 32);
    return DateTimeOffset::local(DateTimeOffset::ticksOf(year, month, day, hour, minute, second));
}

int32_t Uid::GetMasked(uint64_t id, int32_t& maxBit, int32_t minBit) {
    if (minBit < 0 || minBit >= maxBit || maxBit > 64) throw ArgumentException("No such bits in an id");
    const uint64_t value = id << (64 - maxBit) >> (64 - maxBit + minBit);
    maxBit = minBit;
    return static_cast<int32_t>(value);
}

int32_t Uid::GetDeterministicHashCode(std::string_view str) {
    const std::u16string units = toUtf16(str);
    int32_t hashes[] = {352654597, 352654597}; // of the units at even and at odd places
    for (std::size_t i = 0; i < units.size(); ++i) {
        int32_t& hash = hashes[i % 2];
        hash = hash * 33 ^ units[i];
    }
    return hashes[0] + hashes[1] * 1566083941;
}

} // namespace game
