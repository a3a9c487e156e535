/*
 * Checks which handlers an EventDispatcher calls for an exception in each of its three modes. The
 * fixture registers handlers that append their name to `calls`, so the string shows both which
 * ones ran and in what order. Handlers are tried in the order in which their classes were first
 * registered.
 */
#include "core/generic/EventDispatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

class EventDispatcherTest : public testing::Test {
protected:
    template <class T>
    void handle(const char* name) {
        // Keeps the bare pointer, so `name` has to outlive the dispatcher; the tests pass
        // literals.
        dispatcher.SetHandler<T>([this, name](const T&) { calls += name; });
    }

    std::string dispatch(const std::exception& e, DispatchMode mode) {
        // Clears what earlier dispatches left, so the result belongs to this one alone.
        calls.clear();
        dispatcher.Dispatch(e, mode);
        return calls;
    }

    EventDispatcher<std::exception> dispatcher;
    std::string calls;
};

TEST_F(EventDispatcherTest, ChoosesHandlersByClass) {
    handle<ArgumentException>("argument ");
    handle<Exception>("any ");
    const ArgumentException argument("");
    EXPECT_EQ(dispatch(argument, DispatchMode::FirstMatched), "argument ");
    EXPECT_EQ(dispatch(argument, DispatchMode::All), "argument any ");
    EXPECT_EQ(dispatch(Exception(""), DispatchMode::FirstMatched), "any ");
    // FormatException has no handler of its own: the one for Exception takes it by inheritance,
    // but not in ExactType mode.
    EXPECT_EQ(dispatch(FormatException(""), DispatchMode::FirstMatched), "any ");
    EXPECT_EQ(dispatch(FormatException(""), DispatchMode::ExactType), "");
    EXPECT_EQ(dispatch(Exception(""), DispatchMode::ExactType), "any ");
    EXPECT_EQ(dispatch(std::bad_alloc(), DispatchMode::All), "");
    handle<std::exception>("whatever ");
    EXPECT_EQ(dispatch(std::bad_alloc(), DispatchMode::All), "whatever ");
}

TEST_F(EventDispatcherTest, ASecondHandlerTakesThePlaceOfTheFirst) {
    const LogCapture log;
    handle<Exception>("old ");
    handle<ArgumentException>("shadowed ");
    // The new handler inherits the first place of "old ", so it still comes before the one for
    // ArgumentException, which FirstMatched never reaches.
    handle<Exception>("new ");
    EXPECT_EQ(dispatch(ArgumentException(""), DispatchMode::FirstMatched), "new ");
    EXPECT_THAT(log.lines(), testing::ElementsAre("[game::Exception] handler already exists"));
}

} // namespace
} // namespace game
