#pragma once

#include "client/platform/signin/PlatformLoginInfo.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "engine/loop/Task.h"

namespace game {

// Logs what a sign-in throws, and throws it on: the player only reads that he cannot come in, but the
// operators have to know why.
inline Task<PlatformLoginInfo> logged(
    Task<PlatformLoginInfo> signIn,
    void (*log)(const std::exception&) = [](const std::exception& e) { Logger::Exception(e); }) {
    try {
        co_return co_await signIn;
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const std::exception& e) {
        log(e);
        throw;
    }
}

} // namespace game
