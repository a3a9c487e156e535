/*
 * Keeps a party member's hp and mp as packed 16-bit numbers and three yes-or-no facts as bits of
 * one byte. The setters pack a rate or merge a bit, the getters undo that, and sync passes on the
 * packed form.
 */
#pragma once

#include "core/math/PackedRate.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// How a friend in the party is doing, in a few bytes.
class FriendPartyMemberState : public ISyncObjectNullable {
public:
    // Each flag must be a single bit of its own, because setFlag and the readers use it as a mask;
    // 8 is the next one free.
    static constexpr uint8_t BuffFlag = 1;
    static constexpr uint8_t DebuffFlag = 2;
    static constexpr uint8_t OnlineFlag = 4;

    uint16_t hp = 0; // these two: see PackedRate
    uint16_t mp = 0;
    uint8_t flag = 0;
    int32_t simplePos = 0;

    void setHp(float hpRate) { hp = PackedRate::pack(hpRate); }
    float getHp() const { return PackedRate::unpack(hp); }
    void setMp(float mpRate) { mp = PackedRate::pack(mpRate); }
    float getMp() const { return PackedRate::unpack(mp); }

    // Touches one bit and leaves the others. From flag 5 (buff and online), setDebuff(true) gives
    // 5 | 2 = 7, and setBuff(false) then gives 7 & ~1 = 6.
    void setFlag(uint8_t bit, bool val) { flag = val ? flag | bit : flag & ~bit; }
    bool buff() const { return (flag & BuffFlag) != 0; }
    bool debuff() const { return (flag & DebuffFlag) != 0; }
    bool online() const { return (flag & OnlineFlag) != 0; }
    void setBuff(bool val) { setFlag(BuffFlag, val); }
    void setDebuff(bool val) { setFlag(DebuffFlag, val); }
    void setOnline(bool val) { setFlag(OnlineFlag, val); }

    // Compares the packed numbers, so two rates that pack to the same value count as no change.
    bool changed(const FriendPartyMemberState& s) const {
        return hp != s.hp || mp != s.mp || flag != s.flag || simplePos != s.simplePos;
    }

    void sync(ISynchronizer& s) override {
        s.sync("hp", hp);
        s.sync("mp", mp);
        s.sync("flag", flag);
        s.sync("simplePos", simplePos);
    }
};

} // namespace game::NetMsg
