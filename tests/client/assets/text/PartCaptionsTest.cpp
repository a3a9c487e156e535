/*
 * Checks that PartName::caption turns a part's name into its Korean caption, or into plain words
 * without one.
 */
#include "engine/look/PartName.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(PartCaptions, AreInThePlayersLanguage) {
    const TestTexts texts(LanguageType::Korean);
    EXPECT_EQ(PartName::caption("Btn_ReceiveAll"), "모두 받기");
    EXPECT_EQ(PartName::caption("Btn_Juggle"), "Juggle") << "nobody has written that one";
}

} // namespace
} // namespace game
