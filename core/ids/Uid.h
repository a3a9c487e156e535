#pragma once

#include <cstdint>
#include <string_view>

#include "core/time/DateTimeOffset.h"

namespace game {

// The 64-bit ids of everything that exists at run time. An id tells when and as what it was made, so servers
// make them without asking each other. All threads may make ids.
//
//     bits 58-63  year - 1984         bits 32-37  second
//          54-57  month                    25-32  server index or flags (the top bit falls into the seconds)
//          49-53  day                      24     a content
//          44-48  hour                     23     an entity; a party: public
//          38-43  minute                   0-22   sequence number
class Uid {
public:
    // What an entity is, joined by |.
    enum EntityIdFlag : uint8_t {
        PC = 0,
        Boss = 1,
        AI = 2,
        BossMark = 4,
        Etc = 8,
        Shop = 16,
        TempObject = 32,
        Npc = 64
    };

    enum ContentIdFlag : uint8_t {
        BattleState = 1,
        CastleState = 2,
        GuildPvP = 4,
        Fieldguide = 8,
        ShowDownSingle = 16
    };

    static constexpr int32_t seqMax = 0x800000;
    static constexpr uint64_t _npcalliesTeamFlag = 0;
    static constexpr uint64_t _monstersTeamFlag = 1;
    static constexpr uint64_t CHAOSTEST = 100'000'000'000'000;
    static constexpr uint64_t TESTPLAYERID = 100'000'000'000'001;
    static constexpr uint64_t TEMPLICENSE = 100'000'000'000'002;

    // The index of this game server, 0 on a client.
    static void Init(uint8_t gameSvrIdx);
    static void ResetSeq();

    static uint64_t genUnique();
    static uint64_t testitem() { return genUnique(); }
    static uint64_t genPartyId(bool isPublic);
    static uint64_t genMon(uint8_t flags);
    static uint64_t genSpawn(uint8_t flags); // with a fixed date
    // The same id for the same text, on client and servers. Half of them have all bits from 23 up set.
    static uint64_t genNpc(std::string_view sid);
    static uint64_t genDynamicContentsId(uint8_t flags);
    // The id of a content that exists once on each server.
    static constexpr uint64_t genStaticContentsId(uint8_t flags) { return uint64_t{flags} << 25 | 1 << 24; }

    struct ContentsIds {
        static const uint64_t CastleState;
        static const uint64_t GuildPvP;
        static const uint64_t FieldguideState;
        static const uint64_t ShowDownSingle;
    };

    static bool IsPartyPublic(uint64_t partyId) { return (partyId >> 23 & 3) == 1; }
    // Of an entity or content.
    static bool IsBoss(uint64_t uid) { return (uid >> 23 & 3) != 0 && (uid >> 25 & 1) != 0; }
    static bool IsAI(uint64_t uid) { return (uid >> 23 & 3) != 0 && (uid >> 26 & 1) != 0; }

    // When it was made, by this device's clock. Throws ArgumentException for an id without a date: that of a
    // static content or of half the NPCs.
    static DateTimeOffset GetTime(uint64_t uid);

    // The bits from minBit up to maxBit, without the latter. Leaves minBit in maxBit, for the field below.
    static int32_t GetMasked(uint64_t id, int32_t& maxBit, int32_t minBit);

    // The same on every platform.
    static int32_t GetDeterministicHashCode(std::string_view str);
};

inline constexpr uint64_t Uid::ContentsIds::CastleState = genStaticContentsId(Uid::CastleState);
inline constexpr uint64_t Uid::ContentsIds::GuildPvP = genStaticContentsId(Uid::GuildPvP);
inline constexpr uint64_t Uid::ContentsIds::FieldguideState = genStaticContentsId(Uid::Fieldguide);
inline constexpr uint64_t Uid::ContentsIds::ShowDownSingle = genStaticContentsId(Uid::ShowDownSingle);

} // namespace game
