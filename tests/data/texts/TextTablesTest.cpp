/*
 * Reads five tables of spoken or shown texts from short CSV lines and checks what each makes of
 * its cells. They share one path: read() splits the lines into rows, hands each to a table set to
 * English, and sends each kept row through the binary form. The tests then look rows up by their
 * ids.
 */
#include <gmock/gmock.h>

#include "data/framework/CSVTableMultiLine.h"
#include "data/texts/CombatantChatBalloonTable.h"
#include "data/texts/LoginStoryTable.h"
#include "data/texts/NpcChatBalloonTable.h"
#include "data/texts/QuestChatBalloonTable.h"
#include "data/texts/QuestDescTable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

// A table in English, from the lines below its header.
template <class Table>
std::unique_ptr<Table> read(const std::string& lines) {
    // The nation is set before any row goes in, because SetFromRawData is where the other
    // languages are dropped.
    auto table = std::make_unique<Table>();
    table->nation = LanguageType::English;
    CSVTableMultiLine<typename Table::Row> rows(
        "", "id\n" + lines, [](const TableException& e) { ADD_FAILURE() << e.position << e.e; });
    for (auto& row : rows.Datas) table->SetFromRawData(std::move(row));
    // Runs over what the table kept, not over the raw rows, so the reduced texts are what has to
    // survive.
    for (const auto* row : table->GetAll()) roundTrip(*row);
    return table;
}

std::string english(const LocalStringSet& msg) {
    // Korean was in the source cells, so its absence shows that the table has reduced the text.
    EXPECT_TRUE(msg.msg_kor.absent());
    return msg.GetMsg(LanguageType::English);
}

TEST(NpcChatBalloonTable, TakesElementsFromItsFirstLineAndAllOthers) {
    // An element takes ten cells: type, seven languages, seqid and voice file. The first line
    // holds two of them, and the last line has no type and adds none.
    const auto table = read<NpcChatBalloonTable>(
        "smith,Greeting1,ko,Hello,,,,,,wave,voices/Hello,questaccept,ko,Good,,,,,,,voices/Good.ogg,,,\n"
        ",TaskComplete,ko,Done\n"
        ",,ko,nobody says it\n");
    const auto& elems = table->Find("smith")->elems;
    ASSERT_EQ(elems.size(), 3u);
    EXPECT_EQ(elems[0].seqid, "wave");
    // A path without an extension gets .wav, while .ogg below is kept.
    EXPECT_EQ(elems[0].voiceFile.path(), "voices/Hello.wav");
    EXPECT_EQ(elems[1].type, NpcChatType::QuestAccept);
    EXPECT_EQ(elems[1].voiceFile.path(), "voices/Good.ogg");
    EXPECT_EQ(english(elems[2].msg), "Done");
    EXPECT_EQ(table->Find("wolf"), nullptr);
    // However the elements were laid out in the source, each is written on a line of its own, with
    // the type in its proper case.
    EXPECT_EQ(csvOf(*table->Find("smith")),
              "smith,Greeting1,,Hello,,,,,,wave,voices/Hello.wav\n"
              ",QuestAccept,,Good,,,,,,,voices/Good.ogg\n"
              ",TaskComplete,,Done");
}

TEST(QuestChatBalloonTable, IsAskedByQuestAndTask) {
    const auto table = read<QuestChatBalloonTable>("7,3,Smith,ko,Wait\n,,,ko,here\n8,,Smith,ko,Go\n");
    // The id is the quest times 100 plus the task: 7 and 3 make 703, and 812 splits into 8 and 12.
    const QuestChatBalloonData* const task = table->Get(703);
    ASSERT_EQ(task, table->Find(7, 3));
    EXPECT_EQ(task->targetId, "Smith");
    ASSERT_EQ(task->msgs.size(), 2u);
    EXPECT_EQ(english(task->msgs[1]), "here");
    EXPECT_EQ(csvOf(*task), "");
    QuestChatBalloonData other;
    other.SetId(812);
    EXPECT_EQ(other.questId, 8);
    EXPECT_EQ(other.taskIdx, 12);
}

TEST(QuestDescTable, KeepsTheLastRowOfAQuest) {
    const auto table = read<QuestDescTable>("1,ko,old\n1,ko,new\n");
    EXPECT_EQ(table->Count(), 1);
    EXPECT_EQ(english(table->Get(1)->msg), "new");
    // True means that no error was found: the filled row passes, and a blank one gives false.
    EXPECT_TRUE(table->CheckTableError());
    EXPECT_FALSE(QuestDescData().checkError());
}

TEST(LoginStoryTable, NamesTheCardOfEachPart) {
    const auto table = read<LoginStoryTable>("1,story/Dawn,ko,Once,,,,,,voices/Dawn,1.5\n");
    const LoginStoryData& card = *table->Get(1);
    EXPECT_EQ(card.templatePath.path(), "story/Dawn.prefab");
    EXPECT_EQ(card.voicefile.path(), "voices/Dawn.wav");
    EXPECT_EQ(card.voiceStartTime, 1.5f);
    EXPECT_EQ(english(card.msg), "Once");
    EXPECT_FALSE(LoginStoryData().checkError());
}

TEST(CombatantChatBalloonTable, DropsEmptyMessages) {
    // Seven cells make one message. The first idle message is empty and dropped, Hungry fills the
    // second, and Argh falls into the first for dying. The 50% is read as 0.5.
    const auto table = read<CombatantChatBalloonTable>("Goblin,5,0.3,50%,,,,,,,,ko,Hungry,,,,,,ko,Argh\n");
    const CombatantChatData& goblin = *table->Get("Goblin");
    EXPECT_EQ(goblin.idleInterval, 5);
    EXPECT_FLOAT_EQ(goblin.dieProb.val, 0.5f);
    ASSERT_EQ(goblin.idleMsgs.size(), 1u);
    EXPECT_EQ(english(goblin.idleMsgs[0]), "Hungry");
    ASSERT_EQ(goblin.dieMsgs.size(), 1u);
}

} // namespace
} // namespace game
