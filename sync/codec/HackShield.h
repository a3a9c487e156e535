#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"

namespace game {

class StreamRW;
struct MemoryStream;

// What all codecs are made of: a codec passes each frame through a chain of rules. A frame starts with its
// length (16 bits) and its type id (16 bits), and a stream holds exactly one.
namespace HackShield {

class IRule {
public:
    virtual ~IRule() = default;

    // The class name, which stands for the rule in failure reports.
    virtual const char* name() const = 0;
    // The number of bytes that the rule appends to a frame.
    virtual int32_t Size() const = 0;

    // Applies the rule to an outgoing frame, or checks and undoes it on an incoming one. False for a frame
    // that fails it. An incoming frame is undone from its end: a rule that appended bytes finds the position
    // behind them and leaves it before them.
    virtual bool Encode(MemoryStream& stream, StreamRW& streamRw) = 0;
    virtual bool Decode(MemoryStream& stream, StreamRW& streamRw) = 0;

    // The frame that was encoded last is not sent, since a rule has refused it.
    virtual void onDropped() {}
};

using RuleList = std::vector<std::shared_ptr<IRule>>;

// What all rules together append to a frame.
int32_t appendedSize(const RuleList& rules);

// The parameters of a packet codec, the same on both ends.
struct DNA {
    // An empty key is none: the cipher then uses its own.
    DNA(bool isMD5, int32_t start, const Text& key);

    bool IsMD5;    // the checksum is MD5 (16 bytes) and not CRC-32 (4 bytes)
    int32_t Start; // the cipher's step
    Maybe<std::u16string> Key;
};

} // namespace HackShield
} // namespace game
