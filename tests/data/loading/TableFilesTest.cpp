/*
 * Checks the text that TableFiles makes from the hashes of a list of files, including files that
 * are skipped or missing.
 */
#include "data/loading/TableFiles.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(TableFiles, HashesFilesByNameWithoutRegardToCase) {
    const TestRegistry registry;
    registry.write("b.json", "abc");
    registry.write("A.json", "");
    const struct {
        std::vector<std::string> files;
        const char* hash;
    } cases[] = {{{}, ""},
                 {{"b.json.meta", "b.xlsx"}, ""},
                 {{"b.json"}, "kAFQmDzST7DWlj99KOF/cg=="},
                 {{"missing.json"}, "1B2M2Y8AsgTpgAmY7PhCfg=="},
                 {{"b.json", "A.json"}, "1B2M2Y8AsgTpgAmY7PhCfpABUJg80k+w1pY/fSjhf3I="}};
    const LogCapture log;
    for (const auto& c : cases) EXPECT_EQ(TableFiles::calcHash(c.files), c.hash) << c.hash;
}

} // namespace
} // namespace game
