/*
 * Checks how a device's culture name is matched to a language, and pins enum numbers that are
 * stored, so that inserting a value in the middle shows up.
 */
#include "core/text/DefaultLanguage.h"

#include <gtest/gtest.h>

#include "core/generic/EnumUtil.h"
#include "core/text/Nationality.h"

namespace game {
namespace {

TEST(DefaultLanguage, FindsItsCulturesInADevicesCultureName) {
    const DefaultLanguage portuguese(LanguageType::Portuguese, {"pt-BR", "es"});
    EXPECT_TRUE(portuguese.ContainsCulture("PT-br"));
    // A listed "es" covers its regions, but "pt-BR" does not cover "pt-PT". Case is ignored, and
    // the first culture listed is the default, in lower case.
    EXPECT_TRUE(portuguese.ContainsCulture("es-419"));
    EXPECT_FALSE(portuguese.ContainsCulture("pt-PT"));
    EXPECT_EQ(portuguese.GetDefaultCulture(), "pt-br");

    const DefaultLanguage none(LanguageType::English, {});
    EXPECT_FALSE(none.ContainsCulture("en"));
    EXPECT_EQ(none.GetDefaultCulture(), "");
}

TEST(LanguageType, ValuesAreThoseThatAreStored) {
    EXPECT_EQ(static_cast<int>(LanguageType::LANGUAGETYPE_MAX), 14);
    EXPECT_EQ(EnumUtil<LanguageType>::ToString(LanguageType{13}), "Chinese_Simple");
    EXPECT_EQ(static_cast<int>(Nationality::Pakistan), 24);
    EXPECT_EQ(static_cast<int>(Nationality::English), 13);
}

} // namespace
} // namespace game
