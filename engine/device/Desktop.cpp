#include "engine/device/Desktop.h"

#include <cctype>

#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/tools/ProcessHelper.h"
#include "engine/loop/Background.h"
#include "engine/loop/FrameLoop.h"

namespace game {

namespace {

// It begins with the name of a protocol, so it cannot be an option or a path.
bool isAddress(const std::string& text) {
    const std::size_t colon = text.find(':');
    const bool named = colon != std::string::npos && std::isalpha(static_cast<unsigned char>(text[0]));
    return named && !equalsIgnoreCase(text.substr(0, colon), "file");
}

} // namespace

void Browser::open(const std::string& address) {
    if (!isAddress(address)) {
        return Logger::Error("This is no address to open: " + address.substr(0, address.find('?')));
    }
    std::string argument = address;
    for (const auto& [sign, escaped] : {std::pair("\"", "%22"), std::pair("\\", "%5C")}) {
        argument = replaceAll(argument, sign, escaped);
    }
    internal::runInBackground([argument] {
        FrameLoop::guarded("opening the browser",
                           [&] { ProcessHelper::run("xdg-open", "\"" + argument + "\""); });
    });
}

} // namespace game
