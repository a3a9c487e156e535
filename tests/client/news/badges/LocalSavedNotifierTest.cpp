/*
 * Checks the marks for new things that are saved for each character. The key holds the team id and
 * the name of the list, so changing Notifier::teamId switches one object to another character's
 * marks.
 */
#include "client/news/badges/LocalSavedNotifier.h"

#include "client/app/storage/SaveDataField.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(LocalSavedNotifier, EachCharacterHasHisOwn) {
    TestClient client;
    LocalSavedNotifier marks("Test");
    Notifier::teamId = 71;
    EXPECT_EQ(marks.GetCount(), 0);
    marks.AddNew("Alchemy.Potions.1");
    marks.AddNew("Tailoring.Hats.2");
    marks.AddNew("Tailoring.Hats.2");
    EXPECT_EQ(ClientSaveData::GetString("LSN.71.Test"), "Alchemy.Potions.1;Tailoring.Hats.2");
    // A category has to match from the start of a mark: "Hats" stands inside one but does not
    // count.
    const std::pair<const char*, bool> cases[] = {{"Alchemy.", true},
                                                  {"Tailoring.Hats.", true},
                                                  {"Hats", false},
                                                  {"Tailoring.Hats.3", false},
                                                  {"", false}};
    for (const auto& [category, expected] : cases)
        EXPECT_EQ(marks.CheckCategory(category), expected) << category;

    Notifier::teamId = 72;
    // Empty parts are skipped, so this holds two marks, and Read writes back "6" without the spare
    // separators.
    ClientSaveData::SetString("LSN.72.Test", ";5;;6;");
    EXPECT_TRUE(marks.GetCount() == 2 && marks.Check("5") && !marks.Check("Alchemy.Potions.1"));
    marks.Read("5");
    EXPECT_EQ(ClientSaveData::GetString("LSN.72.Test"), "6");
    Notifier::teamId = 71;
    EXPECT_EQ(marks.GetCount(), 2);
    // The id is static and would carry over into other tests.
    Notifier::teamId = 0;
}

} // namespace
} // namespace game
