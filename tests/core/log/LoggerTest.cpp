/*
 * Checks which lines a logger passes to its outputs and how it words them; LogCapture collects the
 * lines while it lives.
 */
#include "core/log/Logger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

TEST(Logger, LinesReachTheOutputsTheirLevelAllows) {
    LogCapture log(Logger::levelWarning);
    Logger::Info("unheard");
    Logger::Warning("careful");
    Logger::Error("broken", 7);
    Logger::Assert("kept", true);
    Logger::Assert("lost", false);
    EXPECT_THAT(log.lines(), ElementsAre("careful", "broken", "Assertion Failed lost"));

    // Lets a debug line through even to an output set to warnings. The flag is static, so leaving
    // it on would change later tests.
    Logger::Verbose = true;
    Logger::Debug("detail");
    Logger::Verbose = false;
    EXPECT_EQ(log.lines().back(), "detail");
}

TEST(Logger, InfoPutsAnArgumentInItsPlace) {
    LogCapture log;
    Logger::Info("{0} lines", 3);
    Logger::Info("{0} is back", std::string("Mia"), 7);
    EXPECT_THAT(log.lines(), ElementsAre("3 lines", "Mia is back"));
}

TEST(Logger, ExceptionNamesMessageTraceAndFirstCause) {
    LogCapture log;
    try {
        try {
            throw Exception("inner");
        } catch (...) {
            // Throws the outer exception with the inner one attached, so that Logger::Exception
            // can follow the chain to the first cause.
            std::throw_with_nested(FormatException("outer"));
        }
    } catch (const std::exception& e) {
        Logger::Exception(e, "reading a file");
    }
    ASSERT_EQ(log.lines().size(), 1u);
    EXPECT_THAT(log.lines()[0], StartsWith("Exception: outer\nMsg: reading a file\nStackTrace: "));
    EXPECT_THAT(log.lines()[0], HasSubstr("\nInnerException: inner\nStackTrace: "));
}

} // namespace
} // namespace game
