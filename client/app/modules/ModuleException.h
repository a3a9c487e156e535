#pragma once

#include <string>
#include <utility>

#include "core/generic/Enum.h"
#include "core/generic/Exception.h"

namespace game {

// What the client does once the player has read why a module failed.
GAME_ENUM(ErrorNextAction, None, ReloadLoginScene, GotoAppMarket, QuitApp)

// Fails the start of a module with a text for the player and a choice of what follows.
class ModuleException : public Exception {
public:
    const std::string ErrorType;
    const std::string Error; // what the player reads
    const ErrorNextAction NextAction;
    const std::string ErrorSpec; // details for developers

    ModuleException(const std::string& error, ErrorNextAction nextAction, std::string errorSpec = {})
        : ModuleException("Exception", error, nextAction, std::move(errorSpec)) {}
    ModuleException(std::string errorType, const std::string& error, ErrorNextAction nextAction,
                    std::string errorSpec)
        : Exception(error),
          ErrorType(std::move(errorType)),
          Error(error),
          NextAction(nextAction),
          ErrorSpec(std::move(errorSpec)) {}
};

} // namespace game
