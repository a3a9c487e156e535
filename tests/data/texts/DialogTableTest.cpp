/*
 * Builds dialogs from CSV lines and checks them at two levels. First come the steps of a single
 * dialog, with its written and binary forms; then the table, which takes finished dialogs, keeps
 * one language of each and answers whether a dialog is shown at the right top or has to be waited
 * for. A short test of the help rows shown after a death closes the file.
 */
#include "data/texts/DialogTable.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"
#include "data/presentation/DieHelpInfoTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

std::unique_ptr<DialogData> dialog(std::initializer_list<const char*> lines) {
    auto dialog = std::make_unique<DialogData>();
    for (const char* text : lines) {
        CSVLine line(text);
        // An empty first cell marks a line that continues the dialog. A line with an id goes to
        // Set, which must come first because it starts the record.
        if (*text == ',') {
            dialog->Add(line.reader);
        } else {
            EXPECT_TRUE(dialog->Set(line.reader));
        }
    }
    return dialog;
}

TEST(DialogData, HasAStepForEachLineWithAMessage) {
    const auto smith =
        dialog({"smith,faces/Smith,tag,Smith,,,ko,en,,,,,,1.5,door,button,arrow,TRUE,TRUE,"
                "\"voices/a.wav;\r\nvoices/b.wav;\"",
                ",faces/Smith", ",,,,,RightTop,,bye,,,,,,soon"});
    // The second line has a face but no message, so three lines make two steps.
    ASSERT_THAT(smith->steps, SizeIs(2));
    const DialogData::Step& hello = smith->steps[0];
    EXPECT_EQ(hello.talkerL.path(), "faces/Smith.png");
    EXPECT_EQ(hello.dialogType, DialogType::Left);
    EXPECT_EQ(hello.waitfor, "door");
    // The cell is split at semicolons and the line break is dropped. The semicolon at the end
    // leaves a third, empty file, which is counted and written back.
    ASSERT_THAT(hello.voicefiles, SizeIs(3));
    EXPECT_EQ(hello.voicefiles[1].path(), "voices/b.wav");
    EXPECT_TRUE(hello.voicefiles[2].isEmpty());
    EXPECT_EQ(smith->getVoiceFileCount(), 3);

    // The id gets a line of its own, the empty type is written as Left, and the time "soon", which
    // is no number, comes out as 0.
    EXPECT_EQ(csvOf(*smith),
              "smith\n"
              ",faces/Smith.png,tag,Smith,,Left,ko,en,,,,,,1.5,door,button,arrow,TRUE,TRUE,"
              "voices/a.wav;voices/b.wav;\n"
              ",,,,,RightTop,,bye,,,,,,0,,,,FALSE,FALSE");
    const auto copy = roundTrip(*smith);
    // The binary form does not carry waitfor: "door" is gone after the round trip, while the time
    // survives.
    EXPECT_TRUE(copy->steps.at(0).waitfor.empty());
    EXPECT_EQ(copy->steps.at(0).time, 1.5f);

    EXPECT_THAT(dialog({"smith"})->steps, IsEmpty());
}

TEST(DialogTable, KeepsTheLastDialogOfAnIdInOneLanguage) {
    DialogTable table;
    table.nation = LanguageType::English;
    table.SetFromRawData(dialog({"smith", ",,,,,,ko,old"}));
    table.SetFromRawData(dialog({"smith", ",,,,,RightTop_,ko,new"}));
    table.SetFromRawData(dialog({"silent"}));
    table.SetFromRawData(dialog({"side", ",,,,,RightTop,,a"}));
    // A row of another type is refused by an exception and adds nothing, so the count below stays
    // at the three ids.
    EXPECT_THROW(table.SetFromRawData(std::make_unique<DieHelpInfoData>()), InvalidCastException);
    EXPECT_EQ(table.Count(), 3);
    const LocalStringSet& msg = table.Get("smith")->steps.at(0).msg;
    EXPECT_EQ(msg.GetMsg(LanguageType::English), "new");
    EXPECT_EQ(msg.GetMsg(LanguageType::Korean), "");

    EXPECT_TRUE(table.isRightTopDialog("smith"));
    for (const char* id : {"silent", "unknown"}) EXPECT_FALSE(table.isRightTopDialog(id)) << id;
    using Ids = std::vector<std::string>;
    // Plain RightTop and a dialog without steps need no waiting. One RightTop_ dialog or one
    // unknown id in the list is enough to wait.
    for (const Ids& ids : {Ids{}, Ids{"side", "silent"}}) EXPECT_FALSE(table.shouldWait(ids));
    for (const Ids& ids : {Ids{"side", "smith"}, Ids{"unknown"}}) EXPECT_TRUE(table.shouldWait(ids));
}

TEST(DieHelpInfoData, NeedsAType) {
    const auto pets = csvRoundTrip<DieHelpInfoData>("InfTowerPet,help/Pets.png,help/Icon.png");
    EXPECT_EQ(csvOf(*roundTrip(*pets)), csvOf(*pets));
    CSVLine nothing(",help/Pets");
    EXPECT_FALSE(DieHelpInfoData().Set(nothing.reader));
}

} // namespace
} // namespace game
