/*
 * Feeds short CSV texts to CreditsWindow::GetDatas and joins the entries into one string, where an
 * entry without a job becomes "- ".
 */
#include "client/app/options/CreditsWindow.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CreditsWindow, ReadsJobsNamesAndGaps) {
    // The header gives no entry. Each blank line leaves a gap, except right after a line without a
    // comma.
    const std::pair<const char*, const char*> cases[] = {
        {"job,name\r\nDirector,A\r\n\r\nArt,B\r\n", "Director:A - Art:B "},
        {"job,name\r\nDirector,A\r\nArt,B,C", "Director:A Art:B "},
        {"job,name\r\nDirector,A\r\n\r\n\r\nArt,B", "Director:A - - Art:B "},
        {"job,name\nThanks to all\n\nArt,B", "Thanks to all: Art:B "},
        {"", ""}};
    for (const auto& [text, expected] : cases) {
        std::string read;
        for (const auto& each : CreditsWindow::GetDatas(text)) {
            read += each.job.empty() ? "- " : each.job + ":" + each.name + " ";
        }
        EXPECT_EQ(read, expected) << text;
    }
}

} // namespace
} // namespace game
