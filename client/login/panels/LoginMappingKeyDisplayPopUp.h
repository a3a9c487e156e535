#pragma once

#include <cstdint>
#include <string>

namespace game {

// Shows players of an old application the key that brings their account into the new one.
class LoginMappingKeyDisplayPopUp {
public:
    // What the platform server has told of the account that is signed in.
    inline static bool MappingKeySet = false; // it has
    inline static std::string MappingKey;     // empty or "0" for none yet
    inline static int32_t MappingDate = 0;    // when the account was linked by it; 0 for never

    static void SetMapping(std::string mappingKey, int32_t mappingDate) {
        MappingKeySet = true;
        MappingKey = std::move(mappingKey);
        MappingDate = mappingDate;
    }
};

} // namespace game
