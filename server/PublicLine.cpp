/*
 * Checks a player's line in turn for his right to speak, length, markup and words, and refuses the
 * request rather than mend the text.
 */
#include "server/PublicLine.h"

#include "core/text/BadWordMain.h"
#include "core/text/ChatText.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/operators/Operators.h"

namespace game {

void needPublicLine(const Player& player, const std::string& line, int32_t most, const char* otherwise) {
    Operators::needVoice(player);
    // Only the first test trims: with `most` 3, " abc" is too long, though its blank is at the
    // edge.
    const bool isShort = !trim(line).empty() && utf16Length(line) <= most;
    const bool isOneLine = ChatText::plain(line) == line; // or it lies over others in a list
    require(isShort && isOneLine && !BadWordMain::checkSpcharWord(line) &&
                !player.server.badWords().checkBadWordNew(line),
            otherwise);
}

} // namespace game
