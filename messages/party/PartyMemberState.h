#pragma once

#include <memory>

#include "core/generic/Enum.h"
#include "core/math/PackedRate.h"
#include "core/math/Vector3.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// A character can be in one party of each kind.
GAME_ENUM(PartyType, Field, Dungeon)

// How a party member is doing, and where, as roughly as the party's window shows it.
class PartyMemberState : public ISyncObjectNullable {
public:
    static constexpr uint8_t OnlineFlag = 1;
    static constexpr uint8_t FlagHolderFlag = 2;

    uint64_t teamId = 0;
    uint64_t battleStateId = 0; // of the battle that he is in
    uint8_t level = 0;          // 0 when it is not told
    uint16_t hp = 0;            // these two: see PackedRate
    uint16_t mp = 0;
    uint8_t flag = 0;
    uint8_t buffs = 0; // how many he has
    uint8_t debuffs = 0;
    Text fieldId;
    int32_t channelNumber = -1; // -1 for none
    int32_t posX = 0;           // these two in metres, even numbers
    int32_t posY = 0;           // the world's z

    void setHp(float hpRate) { hp = PackedRate::pack(hpRate); }
    float getHp() const { return PackedRate::unpack(hp); }
    void setMp(float mpRate) { mp = PackedRate::pack(mpRate); }
    float getMp() const { return PackedRate::unpack(mp); }

    void setFlag(uint8_t bit, bool val) { flag = val ? flag | bit : flag & ~bit; }
    bool online() const { return (flag & OnlineFlag) != 0; }
    bool flagHolder() const { return (flag & FlagHolderFlag) != 0; }
    void setOnline(bool val) { setFlag(OnlineFlag, val); }
    void setFlagHolder(bool val) { setFlag(FlagHolderFlag, val); }

    Vector3 position() const { return {static_cast<float>(posX), 0, static_cast<float>(posY)}; }
    void setPosition(const Vector3& pos);
    // One coordinate as it is kept, cut towards 0. 0 for one that is not finite.
    static int32_t FPos2IPos(float pos);
    static Vector3 FVec32IVec(const Vector3& pos);
    bool isDiffPos(int32_t x, int32_t y) const { return x != posX || y != posY; }

    // In anything that the party sees.
    bool changed(const PartyMemberState& s) const;

    void sync(ISynchronizer& s) override;
};

class PartyMember : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    std::shared_ptr<PartyMemberState> state; // null for one who is only invited

    void sync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("state", state);
    }
};

} // namespace game::NetMsg
