/*
 * Checks the extra data that a projectile row carries for its kind. One table of cases follows
 * each kind from its cells to its fields and back, through both the CSV and the binary form.
 * Another pins the defaults, which depend on whether a kind is read from cells or created by name.
 * Factory is the way in: it creates, finds and removes the one kind that a row has.
 */
#include "data/skills/projectiles/ProjectileKinds.h"

#include "core/text/TextUtil.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/SynchronizerXml.h"
#include "sync/XmlElement.h"
#include "tests/support/Changeable.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using namespace ProjectileKinds;

// The 13 shared cells in the form in which a row writes them, so that a line built from them can
// be compared with the output.
const std::string plainCells = "Orb,20,0,0,Direct,0,0,FALSE,0,FALSE,FALSE,FALSE,FALSE";

// The row's kind, with its fields under their keys in the order in which they travel.
std::string kindOf(const ProjectileData& row) {
    const ExtData& ext = *Factory::get(row);
    XmlElement element{std::string(ext.GetTypeName())};
    SynchronizerXml s(element);
    // The same sync serves reading and writing and so wants an object it may change, though it
    // only writes here.
    changeable(ext).sync(s);
    return replaceAll(element.ToString(), "\"", "");
}

TEST(ProjectileKinds, CellsAndFields) {
    // Cells and fields do not have the same order throughout. ArrowRain has its minRadius in the
    // last cell but sends it second, and Lightning swaps its two. The path cells of MultiMissile,
    // Curved,5,6, are not among its fields, yet they must survive the round trip of the whole row.
    const std::pair<const char*, const char*> cases[] = {
        {"ArrowRain,1,2,3,4,5,6;7;8,9",
         "<ArrowRain radius=1 minRadius=9 duration=2 arrowNum=3 arrowDmgDelay=4 arrowDmgRadius=5 "
         "arrowFrom=(6,7,8) />"},
        {"BloodSucking", "<BloodSucking />"},
        {"Chain,1,TRUE,FALSE,2,3",
         "<Chain maxBounce=1 allowReverse=True allowMultiHit=False bounceDistance=2 dmgRadius=3 />"},
        {"Dot,1,2,3", "<Dot duration=1 interval=2 range=3 />"},
        {"DotSquare,1,2,3,4", "<DotSquare duration=1 interval=2 width=3 heigth=4 />"},
        {"Laser,1", "<Laser duration=1 />"},
        {"Lightning,1;2;3,4", "<Lightning duration=4 addOffset=(1,2,3) />"},
        {"Pierce,1,2,3", "<Pierce pierceDist=1 width=2 maxHitCount=3 />"},
        {"Tarintus_Skill1,1,2,3", "<Tarintus_Skill1 angle=1 duration=2 maxdist=3 />"},
        {"TimeBomb,1,2,3", "<TimeBomb dist=1 delay=2 radius=3 />"},
        {"Mine,1,2,3,4", "<Mine check_radius=1 explosion_radius=2 delay=3 duration=4 />"},
        {"ThrowMarble", "<ThrowMarble />"},
        {"GhostStorm,1,2,3", "<GhostStorm ghostNum=1 duration=2 radius=3 />"},
        {"CurvedMissile,1,2", "<CurvedMissile speedRandomRange=1 angleRandomRange=2 />"},
        {"MultiMissile,1,2,3,4,Curved,5,6,head",
         "<MultiMissile radius=1 duration=2 count=3 arrowDelay=4 hitPosition=head />"},
    };
    for (const auto& [cells, kind] : cases) {
        const std::string line = plainCells + ',' + cells;
        const auto row = csvRoundTrip<ProjectileData>(line);
        EXPECT_EQ(kindOf(*row), kind) << cells;
        EXPECT_EQ(csvOf(*roundTrip(*row)), line);
    }
}

TEST(ProjectileKinds, EmptyCellsDifferFromANewObject) {
    // An empty cell is mostly 0, but the bounce distance of Chain becomes 5. A vector with two of
    // its three numbers is dropped as a whole: 1;2 gives 0;0;0.
    const std::pair<const char*, const char*> cases[] = {
        {"Pierce", "Pierce,0,0,0"},
        {"Chain", "Chain,0,FALSE,FALSE,5,0"},
        {"Lightning,1;2", "Lightning,0;0;0,0"},
        {"MultiMissile,1,2,3,4", "MultiMissile,1,2,3,4,Direct,0,0"},
    };
    ProjectileData row;
    for (const auto& [cells, written] : cases) {
        CSVLine line(plainCells + ',' + cells);
        // Starts from a new row, so that no kind is left over from the case before.
        row = {};
        row.Set(line.reader);
        EXPECT_EQ(csvOf(row), plainCells + ',' + written);
    }
    row = {};
    // Created by name, the object keeps the defaults of its class, 100 and 1, where empty cells
    // gave 0 and 0.
    Factory::create(row, "Pierce");
    EXPECT_EQ(kindOf(row), "<Pierce pierceDist=100 width=1 maxHitCount=0 />");
}

TEST(ProjectileKinds, MissilesBeginWithTheirVersion) {
    // A new object is written, so the bytes depend on its defaults as well as on the order of its
    // fields.
    EXPECT_EQ(bytesOf(MultiMissile()),
              "DA 01 00 00 20 41 00 00 40 40 0A 00 00 40 40 01 06 63 65 6E 74 65 72");
}

TEST(ProjectileKinds, ARowTakesAndLosesItsKind) {
    ProjectileData row;
    // Names of kinds are case-sensitive. An unknown one gives null and leaves the row without a
    // kind.
    EXPECT_EQ(Factory::create(row, "pierce"), nullptr);
    EXPECT_EQ(Factory::get(row), nullptr);
    // The pointer leads to the row's own member, so it is the row that owns the object.
    EXPECT_EQ(Factory::create(row, "Mine"), &row.ext_Mine.get());
    EXPECT_EQ(Factory::get(row), &row.ext_Mine.get());

    // The clone has to be taken before the kind is destroyed, and it keeps its own.
    const auto copy = row.Clone();
    Factory::destroy(row);
    EXPECT_EQ(Factory::get(row), nullptr);
    EXPECT_TRUE(copy->ext_Mine.present());
}

} // namespace
} // namespace game
