/*
 * Records the call stack when an exception is made and turns it into text only on request, so a
 * throw doesn't pay for symbol names.
 */
#include "core/generic/Exception.h"

#include <execinfo.h>

#include <cstdlib>
#include <memory>

namespace game {

Exception::Exception(const std::string& message) : std::runtime_error(message) {
    frameCount_ = backtrace(frames_.data(), static_cast<int>(frames_.size()));
}

std::string Exception::stackTrace() const {
    // One block holds all lines, so a single free releases them; on failure it is null and the
    // text stays empty.
    std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(frames_.data(), frameCount_),
                                                       &std::free);
    std::string text;
    // The first frame is the constructor above.
    for (int i = 1; lines && i < frameCount_; ++i) {
        if (!text.empty()) text += '\n';
        text += lines.get()[i];
    }
    return text;
}

std::string stackTraceOf(const std::exception& e) {
    const auto* own = dynamic_cast<const Exception*>(&e);
    return own ? own->stackTrace() : "";
}

} // namespace game
