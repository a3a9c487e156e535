/*
 * Hands an address to the desktop: the protocol is checked, the text is made fit for a quoted
 * argument, and a background job runs xdg-open, so that no frame waits for it.
 */
#include "engine/device/Desktop.h"

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/ProcessHelper.h"
#include "engine/loop/Background.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace {

// All other protocols start programs of the player's, with what a stranger wrote.
bool isAddress(const std::string& text) {
    const std::string protocol = toLower(text.substr(0, text.find(':') + 1));
    return protocol == "https:" || protocol == "http:" || protocol == "mailto:";
}

} // namespace

void Browser::open(const std::string& address) {
    if (!isAddress(address)) {
        return Logger::Error("This is no address to open: " + address.substr(0, address.find('?')));
    }
    std::string argument = address;
    // A quote would end the quoted argument below early.
    for (const auto& [sign, escaped] : {std::pair("\"", "%22"), std::pair("\\", "%5C")}) {
        argument = replaceAll(argument, sign, escaped);
    }
    internal::runInBackground([argument] {
        FrameLoop::guarded("opening the browser",
                           [&] { ProcessHelper::run("xdg-open", "\"" + argument + "\""); });
    });
}

} // namespace game
