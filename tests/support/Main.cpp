#include <gmock/gmock.h>

#include "tests/support/TestLog.h"

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new game::TestLog);
    return RUN_ALL_TESTS();
}
