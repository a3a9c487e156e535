/*
 * Checks a profiler that builds a tree of named sections from the order in which they are entered.
 * Enter opens a section under the one now open and returns a guard that closes it. Update ends a
 * period, and the strategy decides whether anything is measured or reported. Times depend on the
 * machine, so the tests match patterns and lower bounds.
 */
#include "core/log/PerfCounter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "core/log/PerfStrategy.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;

void work(int milliseconds) {
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

TEST(PerfCounter, SectionsNestByTheOrderOfEntering) {
    PerfCounter pf;
    pf.SetStrategy(std::make_shared<PerfStrategyTime>(60.0f));
    for (int i = 0; i < 3; ++i) {
        const auto outer = pf.Enter("A");
        work(2);
        auto inner = pf.Enter("B");
        work(3);
        inner.Dispose();
        // A second Dispose must do nothing, or it would close the outer A as well.
        inner.Dispose();
        // Entered while A is open, so it becomes root/A/A.
        const auto again = pf.Enter("A");
    }
    pf.Update();
    // root is not entered itself: its total is 0, and subtracting the children makes its own time
    // negative.
    EXPECT_THAT(pf.BuildResult(), testing::MatchesRegex("name,Fullname,Total,Self,Count,Avg\n"
                                                        "root,root,0,-[0-9]+,0,0\n"
                                                        "A,root/A,[0-9]+,[0-9]+,3,[0-9.]+\n"
                                                        "B,root/A/B,[0-9]+,[0-9]+,3,[0-9.]+\n"
                                                        "A,root/A/A,[0-9]+,[0-9]+,3,[0-9.]+\n"));

    PerfCounter::Section root("root", nullptr);
    PerfCounter::Section& outer = root.GetChild("outer");
    outer.Enter();
    outer.GetChild("inner").Enter();
    work(5);
    outer.GetChild("inner").Leave();
    outer.Leave();
    EXPECT_GE(outer.GetTotal(), 5);
    EXPECT_GE(outer.GetAvg(), 5.0f);
    EXPECT_EQ(outer.GetSelf(), outer.GetTotal() - outer.GetChild("inner").GetTotal());
}

TEST(PerfCounter, MeasuresNothingWithoutAnActiveStrategy) {
    PerfCounter pf;
    pf.Enter("A").Dispose();
    pf.SetStrategy(std::make_shared<PerfStrategyTime>(-1.0f));
    pf.Enter("A").Dispose();
    EXPECT_EQ(pf.BuildResult(), "name,Fullname,Total,Self,Count,Avg\nroot,root,0,0,0,0\n");
}

TEST(PerfCounter, ReportsPeriodsWithAPeakAndStartsEachFromZero) {
    PerfCounter pf;
    std::vector<std::string> peaks;
    pf.SetStrategy(std::make_shared<PerfStrategyPeakDetect>(0.2f, [&](PerfCounter::Section& root) {
        for (const auto& [name, section] : root.GetChilds()) {
            // A section of an earlier period may still be in the tree with a count of 0, and quick
            // must not be reported.
            if (section->GetCount() > 0) peaks.push_back(name);
        }
    }));
    pf.Enter("quick").Dispose();
    pf.Update();
    {
        const auto slow = pf.Enter("slow");
        work(200); // a busy machine may hold up the other for a while
    }
    pf.Update();
    pf.Update();
    EXPECT_THAT(peaks, ElementsAre("slow"));
}

TEST(PerfCounter, DropsSectionsThatStayOpen) {
    const LogCapture log;
    PerfCounter pf;
    pf.SetStrategy(std::make_shared<PerfStrategyTime>(60.0f));
    {
        const auto open = pf.Enter("A");
        // The section is still open here, so Update drops it and logs 1; its guard then finds the
        // stack empty at the end of the scope.
        pf.Update();
    }
    EXPECT_THAT(log.lines(), ElementsAre("[PerfCounter] stack is not empty 1", "Stack is empty"));
}

} // namespace
} // namespace game
