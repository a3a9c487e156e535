/*
 * Holds the sample data against itself: fields against the tables that name them, the CSV lists
 * they are made from, their scenes and drawings, and the rules a playable field needs. Most tests
 * build a SampleData, then walk over the fields in Data and print the id of one that fails, so
 * that new data is covered without new tests. Some read the text files directly. DungeonLimits is
 * also tried with wrong rows of its own, written to a temporary folder.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <regex>
#include <set>

#include "core/generic/EnumUtil.h"
#include "core/math/PlaneGeometry.h"
#include "core/text/NumberText.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CsvParser.h"
#include "data/field/CollisionData.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "data/paths/PathFinder.h"
#include "data/presentation/ImgTable.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tools/DungeonLimits.h"

namespace game {
namespace {

TEST(SampleFields, LeadToEachOtherAndHoldWhatTheirTableDescribes) {
    const SampleData data;
    const FieldTable& fields = *Data::FieldTable();
    int32_t count = 0;
    for (const FieldData* const field : fields.GetAll()) {
        const std::string id = field->id;
        SCOPED_TRACE(id);
        ++count;
        ASSERT_TRUE(field->GetSharedCollisionData());
        EXPECT_EQ(field->GetSharedCollisionData()->w(), field->sizex);
        const auto paths = field->GetSharedPathFinder();
        ASSERT_TRUE(paths);
        const bool isOpen = field->type == BattleType::Field;
        // The place where players arrive, from which all paths below are searched. An open field
        // is entered through a warp, any other kind at a SpawnPosition.
        const NpcPointData* const way =
            field->findNpc(isOpen ? NpcType::WarpPointIn : NpcType::SpawnPosition);
        ASSERT_TRUE(way) << "nobody comes here";
        // Cuts off the fraction, so a point at 12.5 lies in cell 12. It is generic because
        // positions come in more than one vector type.
        const auto cellOf = [](const auto& pos) {
            return GridPos{static_cast<int32_t>(pos.x), static_cast<int32_t>(pos.z)};
        };
        // Whether there is a way is all that counts; the path itself is thrown away.
        const auto isReached = [&](GridPos cell) {
            std::vector<GridPos> path;
            return paths->GetPath(cellOf(way->pos), cell, path, true);
        };
        for (const auto& npc : field->npcs) {
            EXPECT_TRUE(isReached(cellOf(npc->pos))) << npc->id.get();
            // A point without a race passes. One that names a race needs a row for it.
            EXPECT_TRUE(npc->race.rtype().empty() || Data::GetChrData(npc->race)) << npc->race.rtype();
        }
        // The arg of a warp names the field it leads to. That field must have a warp back to this
        // one, or a player could go there and not return the same way.
        for (const NpcPointData* warp : field->findNpcs(NpcType::WarpPointIn)) {
            const FieldData* const next = fields.Get(warp->arg);
            ASSERT_TRUE(next) << warp->arg.get();
            EXPECT_TRUE(next->findWarpPointIn(id)) << warp->arg.get();
        }
        for (const auto& spawn : field->spawns) {
            EXPECT_TRUE(spawn->spawnInfoData()) << spawn->spawnInfoId.get();
            EXPECT_TRUE(isReached(cellOf(*spawn->pos))) << spawn->spawnInfoId.get();
            // Path points are offsets from the spawn point, so its position is added before the
            // cell is looked up.
            for (const Vec3& each : spawn->pathPoints)
                EXPECT_TRUE(isReached(cellOf(spawn->pos->ToVector3() + each.ToVector3())))
                    << spawn->spawnInfoId.get();
        }
    }
    // Without this the test would pass if no fields were loaded, since the loop would have nothing
    // to check.
    EXPECT_GE(count, 4);
    EXPECT_TRUE(fields.Get("OgreDen")->getBoss());
    EXPECT_TRUE(fields.Get("Village")->findNpc("Village.Blacksmith"));
}

// Else a stone in the way of one of them would decide between equals.
TEST(SampleFields, AreTheSameForBothSides) {
    const SampleData data;
    using enum BattleType;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // Only these types of battle have two sides to compare.
        if (std::ranges::count(std::array{Arena, Moba, GlobalMoba, GuildPvP, CastleBattle}, field->type) == 0)
            continue;
        const auto starts = field->findNpcs(NpcType::SpawnPosition);
        const Vector3 red = starts.at(0)->pos, blue = starts.at(1)->pos; // they look at each other
        const auto ground = field->GetSharedCollisionData();
        const auto isFree = [&](float x, float z) {
            return ground->isMovable(static_cast<int32_t>(x), static_cast<int32_t>(z));
        };
        // Walks from both starts towards each other along x and compares nine lanes, from -4 to 4
        // in z. With red at x 10.5 and blue at 30.5, three steps ahead compare cells 13 and 27.
        // Red has to be the one with the smaller x, because the loop counts up to blue.x - red.x.
        for (float ahead = 0; ahead < blue.x - red.x; ++ahead) {
            for (float aside = -4; aside <= 4; ++aside)
                EXPECT_EQ(isFree(red.x + ahead, red.z + aside), isFree(blue.x - ahead, blue.z + aside))
                    << field->id.get() << ": " << ahead << ", " << aside;
        }
    }
}

// By its content a battle has its level, its entries of the day and its lock. A class of fields that names
// none counts as a chapter of the story: anybody would come in, as often as he likes.
TEST(SampleFields, HaveTheContentOfTheirBattle) {
    const SampleData data;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // Open fields and quest dungeons may have the content type of a quest; for others it would
        // mean that their class names none.
        const bool isOpenToAll = field->isField() || field->isQuestDungeon();
        EXPECT_TRUE(isOpenToAll || !ContentTypeUtil::isQuestType(field->GetContentType()))
            << field->id.get() << ": its class in data/field/kinds/ lacks GetContentType";
    }
}

// Players choose them from a list with pictures, where one without is white.
TEST(SampleFields, HaveTheirPictureInLists) {
    const SampleData data;
    const auto check = [](const auto& dungeons) {
        // Pictures are found by the id of the field itself, so a new dungeon needs a row in
        // ImgTable with the same id.
        for (const auto& each : dungeons) EXPECT_TRUE(Data::ImgTable()->Get(each->id)) << each->id.get();
    };
    check(Data::FieldTable()->normalDungeons);
    check(Data::FieldTable()->resourceDungeons);
}

// There the player chooses areas before his hero fights by himself: without any he could not.
TEST(SampleFields, HaveAreasToHuntIn) {
    const SampleData data;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (!field->shouldShowAutoBattleWindow() || field->spawns.empty()) continue;
        EXPECT_FALSE(field->findNpcs(NpcType::MonsterSpawnArea).empty()) << field->id.get();
    }
}

// What a misspelt word turns into is a shop without goods.
TEST(SampleFields, SellWhatIsSoldSomewhere) {
    CsvParser points(FileUtil::readText(sampleDataDir() / "FieldPoints.csv"));
    // Skips the header, so that it is not taken for a point.
    points.ParseLine();
    while (const CsvParser::Record* const line = points.ParseLine()) {
        StoreMenuCategory goods = StoreMenuCategory::None;
        // The goods are in the eighth cell. The size is asked first, because short rows have no
        // cell 7 to read. Empty cells and rows of kind Battle are let through.
        EXPECT_TRUE(line->size() < 8 || line->at(7).empty() || line->at(1) == "Battle" ||
                    EnumUtil<StoreMenuCategory>::TryParse(line->at(7), false, goods))
            << line->at(2) << " sells " << line->at(7);
    }
}

// A row does nothing before FieldRecords has made its field's file anew.
TEST(SampleFields, HaveAllPointsOfTheirList) {
    const SampleData data;
    CsvParser points(FileUtil::readText(sampleDataDir() / "FieldPoints.csv"));
    points.ParseLine();
    while (const CsvParser::Record* const line = points.ParseLine()) {
        NpcType type = NpcType::None;
        // Rows whose second cell is not the name of an NpcType do not describe such a point and
        // are passed over.
        if (line->size() < 3 || !EnumUtil<NpcType>::TryParse(line->at(1), false, type)) continue;
        const FieldData* const field = Data::FieldTable()->Get(line->at(0));
        ASSERT_TRUE(field) << line->at(0) << " has no file: FieldRecords makes it (tools/)";
        // The list gives whole cells and the file their centres: 12 and 7 become 12.5 and 7.5. The
        // height is 0 and counts in the distance below, so a point must also lie on that level.
        const Vector3 place{parse<float>(line->at(3)) + 0.5f, 0, parse<float>(line->at(4)) + 0.5f};
        // The list's name need only be a part of the id, since ids can carry more, as in
        // Village.Blacksmith. The place must fit as well, within 0.1.
        const auto isThat = [&](const NpcPointData* each) {
            return each->id.get().find(line->at(2)) != std::string::npos &&
                   Vector3::Distance(each->pos, place) < 0.1f;
        };
        EXPECT_TRUE(std::ranges::any_of(field->findNpcs(type), isThat))
            << line->at(0) << " has no " << line->at(1) << " " << line->at(2) << " there";
    }
}

// Clients and servers know a point by its id, and would have only one of those that share it.
TEST(SampleFields, HaveAnIdForEachPoint) {
    const SampleData data;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // Begins empty for each field, so an id has to be unique within its field but may occur
        // again in another.
        std::set<std::string> ids;
        for (const auto& point : field->npcs)
            EXPECT_TRUE(ids.insert(point->id).second) << "two are " << point->id.get();
    }
}

// A limit, too, does nothing before its field's file is made anew.
TEST(SampleFields, LastAsLongAsTheirListSays) {
    const SampleData data;
    DungeonLimits limits(sampleDataDir() / "DungeonLimits.csv");
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const std::string& id = field->id.get();
        // Comparing the encoded records covers whatever is stored of a field, with no need to list
        // its members here.
        const auto bytes = [&](const FieldData& record) {
            return SerializerHelper::encodeData(id, SerializerIdx::FieldData, record);
        };
        const std::vector<uint8_t> made = bytes(*field);
        int32_t offset = 0;
        // Encoding and decoding yields a separate copy that may be changed, while the loaded field
        // stays as it is.
        const auto copy = std::dynamic_pointer_cast<FieldData>(SerializerHelper::decodeData(
            id, SerializerIdx::FieldData, made, offset, static_cast<int32_t>(made.size())));
        // Writes the limits of the list into the copy. If the field's file already has them, this
        // changes nothing and the bytes stay equal; a limit edited only in the CSV makes them
        // differ.
        limits.giveTo(*copy);
        EXPECT_EQ(bytes(*copy), made) << id << ": scripts/fields makes its file anew";
    }
}

// Else whoever makes a dungeon would wonder why nothing changes.
TEST(DungeonLimits, RefuseWhatNobodyHas) {
    const SampleData data;
    const TempFolder folder;
    const auto refusal = [&](const std::string& row) -> std::string {
        folder.write("Limits.csv", "battle,limit,value\n" + row);
        try {
            DungeonLimits limits(folder.path / "Limits.csv");
            InfTowerDungeonData tower;
            tower.type = BattleType::InfTowerDungeon;
            limits.giveTo(tower);
            limits.needFields();
        } catch (const Exception& e) {
            return e.what();
        }
        return "";
    };
    EXPECT_EQ(refusal("InfTowerDungeon,seconds,9\nMoba,seconds,9\n"), "") << "the others have no such field";
    // Each row has one thing wrong: a value that is no number or is negative, a limit that is
    // misspelt or that a tower lacks, an unknown battle, or missing cells.
    for (const char* const row :
         {"InfTowerDungeon,seconds,soon", "InfTowerDungeon,seconds,-1", "InfTowerDungeon,second,9",
          "InfTowerDungeon,levels,9", "Towr,seconds,9", "Moba"})
        EXPECT_THAT(refusal(row), testing::HasSubstr("line 2: ")) << row;
}

// A new one is as far as its row, but nobody could go there. Who or what has no line in it is not seen.
TEST(SampleFields, HaveAScene) {
    using enum NpcType;
    const SampleData data;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // The scene goes by map and not by id, so fields with the same map share one file, which
        // must then hold the points of them all.
        const std::string scene = "templates/Scenes/" + field->map.get() + ".txt";
        const std::filesystem::path file = sampleDataDir().parent_path() / scene;
        ASSERT_TRUE(exists(file)) << field->id.get() << " needs " << scene;
        const std::string text = FileUtil::readText(file);
        for (const NpcType kind : {Normal, WarpPointIn, Resource, FishingPoint, NpcShop, Identify, FamilyShop,
                                   CastleBattleTowerPoint}) {
            // The space in front and the text behind mark off the whole id, so that one which
            // merely ends in the same letters, or goes on after them, is not taken for it.
            for (const NpcPointData* const point : field->findNpcs(kind))
                EXPECT_NE(text.find(" " + *point->id + ": FieldSettingNpc"), std::string::npos)
                    << scene << " has no " << *point->id;
        }
    }
}

// Who goes home past the wolves, or past the boars to the goblins, waits there for some seconds.
TEST(SampleFields, BeastsOfTheMeadowFollowNobodyToItsGates) {
    const SampleData data;
    const FieldData& meadow = *Data::FieldTable()->Get("WolfMeadow");
    // Every spawn is held against every gate, since a beast near one gate may still be far from
    // another.
    for (const NpcPointData* const gate : meadow.findNpcs(NpcType::WarpPointIn)) {
        for (const auto& home : meadow.spawns) {
            const ISpawnInfoData& beast = *home->spawnInfoData();
            // Allowance added to the pursuit range. Suppose a gate is 20 away and NpcMoveToDist2
            // is 3: free is then 17, and the beast's pursuitRange must be below 15.5. Moving a
            // spawn or a gate, or raising either range, can therefore break this test.
            constexpr float bite = 1.5f;
            const float free = MathHelper::CalcDist2D(home->pos->ToVector3(), gate->pos) -
                               Data::BattleParameter()->NpcMoveToDist2;
            EXPECT_LT(beast.pursuitRange + bite, free) << beast.race.rtype() << " at " << *gate->id;
        }
    }
}

// What a misspelt row says would hold for no field.
TEST(SampleFields, AreWhatTheirTablesName) {
    const SampleData data;
    // Checked in one direction only: a row needs its field, but a field may do without a row.
    for (const FieldInfoData* const row : Data::FieldInfoTable()->GetAll())
        EXPECT_TRUE(Data::FieldTable()->Get(row->GetId())) << "FieldInfoTable: " << row->GetId();
    for (const FieldRewardData* const row : Data::FieldRewardTable()->GetAll())
        EXPECT_TRUE(Data::FieldTable()->Get(row->id.fieldId)) << "FieldRewardTable: " << row->id.fieldId;
}

TEST(SampleFields, StandOnDrawingsWithoutHoles) {
    const std::filesystem::path program = sampleDataDir().parent_path();
    for (const auto& drawing : std::filesystem::directory_iterator(sampleDataDir() / "FieldDrawings")) {
        if (!drawing.is_regular_file()) continue;
        std::ifstream file(drawing.path());
        // The first line that is not empty sets the width, and each later one must have the same,
        // or a cell of the drawing would be missing. It starts at 0 again for each file.
        std::size_t width = 0;
        for (std::string line; std::getline(file, line);) {
            if (width == 0) width = line.size();
            EXPECT_EQ(line.size(), width) << drawing.path().filename() << ": " << line;
        }
    }
    // The word has to begin its line, after nothing but spaces. What follows it is the path of the
    // drawing below assets, without its ending.
    const std::regex drawn("\n *drawing (\\S+)");
    for (const auto& scene : std::filesystem::directory_iterator(program / "templates/Scenes")) {
        if (!scene.is_regular_file()) continue;
        // Kept in a variable because the iterator and its matches point into this text and must
        // not outlive it.
        const std::string text = FileUtil::readText(scene.path());
        for (std::sregex_iterator at(text.begin(), text.end(), drawn), end; at != end; ++at) {
            EXPECT_TRUE(exists(program / "assets" / (at->str(1) + ".txt")))
                << scene.path().filename() << " stands on " << at->str(1);
        }
    }
}

} // namespace
} // namespace game
