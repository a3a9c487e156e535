#pragma once

#include <string>
#include <string_view>

#include "client/app/modules/ModuleBase.h"
#include "core/settings/BuildSetting.h"
#include "core/text/BadWordMain.h"

namespace game {

// Keeps forbidden words out of chats and names: those of the game's data, and a list that the operators
// extend at any time. This device keeps that for the next start.
class BadWordChecker : public ModuleBase<BadWordChecker> {
public:
    // Milliseconds for which the game's start waits for the operators' list.
    inline static int32_t longestWait = 10'000;

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

    // --- True: refuse it ---
    bool checkBadWordChat(std::string_view text) const;
    // `filtered` gets the forbidden word.
    bool checkBadWordName(std::string_view text, Text& filtered) const;
    static bool checkSpcharWord(std::string_view text) { return BadWordMain::checkSpcharWord(text); }
    // Whether a player may ask for that name. The server may still refuse it.
    bool isValidTeamname(std::string_view name, Text& filtered) const;

    // Whether an edition has the text's letters: one knows only those of English. Empty texts have none.
    static bool checkSupportLanguage(std::string_view text,
                                     BuildStage edition = BuildSetting::runtimeStage());
    // The text with its bad words masked.
    std::string checkAndConverter(std::string_view text) const { return words_.checkAndConverter(text); }

private:
    Routine checkServer();
    void updateFromServer(const std::string& badWords, const std::string& version);

    BadWordMain words_;
};

} // namespace game
