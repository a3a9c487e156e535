#include "core/values/Duration.h"

#include "core/text/Format.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

} // namespace

Maybe<Duration> Duration::Parse(std::string_view text) {
    if (text.empty()) return {};
    Duration duration;
    if (isLetter(text.back())) {
        duration.type = ParseType(text.back());
        text.remove_suffix(1);
    }
    duration.num = parse<uint32_t>(text);
    return duration;
}

Duration::Type Duration::ParseType(char letter) {
    switch (letter) {
        case 's':
        case 'S':
            return Type::Sec;
        case 'm':
        case 'M':
            return Type::Min;
        case 'h':
        case 'H':
            return Type::Hour;
        case 'd':
        case 'D':
            return Type::Day;
        default:
            throw FormatException(format("Unsupported type letter {0}", letter));
    }
}

uint32_t Duration::ToSec(const Duration& duration) {
    switch (duration.type) {
        case Type::Sec:
            return duration.num;
        case Type::Min:
            return duration.num * 60;
        case Type::Hour:
            return duration.num * 3600;
        case Type::Day:
            return duration.num * 86400;
    }
    throw ArgumentException(format("Unknown unit of a duration: {0}", static_cast<int32_t>(duration.type)));
}

void Duration::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.sync("num", num);
}

} // namespace game
