#pragma once

#include <cstdint>

// Declares an enumeration together with the text of its member list. EnumUtil<T> reads names and values
// from that text on first use, so the declaration costs the compiler next to nothing.
//
//     GAME_ENUM(GradeType, None, C, B, A, S, Max = 21)
//
// Values may be numbers, earlier members, and those joined by | or <<.
#define GAME_ENUM(Name, ...)                                   \
    enum class Name : int32_t { __VA_ARGS__ };                 \
    [[maybe_unused]] constexpr const char* enumMembers(Name) { \
        return #__VA_ARGS__;                                   \
    }

// The same for an enumeration inside a class.
#define GAME_NESTED_ENUM(Name, ...)                  \
    enum class Name : int32_t { __VA_ARGS__ };       \
    friend constexpr const char* enumMembers(Name) { \
        return #__VA_ARGS__;                         \
    }
