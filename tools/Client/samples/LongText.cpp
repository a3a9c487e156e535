/*
 * Builds a text of 30 numbered paragraphs, with a blank line after each, and opens it in the
 * window for texts, so the sample needs no window class.
 */
#include "client/ui/messages/OpenTextWindow.h"
#include "core/text/Format.h"
#include "tools/Client/Sample.h"

namespace game {

static const Sample sample("Long text", [] {
    std::string text;
    for (int i = 1; i <= 30; ++i) {
        text += format(
            "<color=#FFD040>{0}.</color> Whoever finds a chest in the woods may keep half of what lies in "
            "it; the other half belongs to the guild that cleared the way, unless that was longer than a "
            "year ago.\n\n",
            i);
    }
    OpenTextWindow::OpenText("The law of the woods", text);
});

} // namespace game
