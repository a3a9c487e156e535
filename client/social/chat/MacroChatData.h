#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/app/storage/HeroDependency.h"
#include "core/text/LanguageType.h"

namespace game {

// Lines that the player has at hand, to say them with a tap. Each character has some in each language, at
// first those of the game.
class MacroChatData final : public ClientSaveData::IHandle {
public:
    std::vector<std::string> macros;

    void ensureLoaded(); // those of the present character and language
    void saveCurrent() const;

    // "MACRO,Hello!,Wait\, please"
    std::string serialize() const override;
    void deserialize(std::string_view text) override;

private:
    void makeDefault();

    uint64_t loadedTeamId_ = 0; // whose they are, and where they are saved
    LanguageType loadedLang_{};
};

} // namespace game
