/*
 * Checks the order of calls at a change of state: common start, leaving the old state, entering
 * the new one, common end.
 */
#include "client/ui/states/StateManager.h"

#include <gtest/gtest.h>

#include <string>

namespace game::UI {
namespace {

TEST(UIStateManager, LeavesOneStateAndEntersTheOther) {
    enum class Page { List, Detail, Unknown };
    std::string log;
    const auto write = [&](const char* text) { return [&log, text] { log += text; }; };
    StateManager states;
    states.preTransite = write("(");
    states.postTransite = write(")");
    states.add(Page::List, write("+list"), write("-list"));
    states.add(Page::Detail, write("+detail"));
    // A repeated List is left and entered again. Unknown was not added and Detail has no leaving
    // call, so that change writes just the brackets.
    for (const Page page : {Page::List, Page::List, Page::Detail, Page::Unknown, Page::List}) {
        states.transite(page);
    }
    EXPECT_EQ(log, "(+list)(-list+list)(-list+detail)()(+list)");
}

} // namespace
} // namespace game::UI
