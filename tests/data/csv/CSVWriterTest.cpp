/*
 * Checks that the text CSVWriter builds gives the same values when it is read back. The short
 * tests compare Build() with exact text for separators, quoting and JSON cells, or read a single
 * cell back. Row joins both directions: Set takes its cells from the reader and Write puts them
 * out in the same order, so csvRoundTrip can use it for whole lines. Several expectations rest on
 * counting columns, because a group without a value still has to fill its cells.
 */
#include "data/csv/CSVWriter.h"

#include "core/effects/CameraEffectData.h"
#include "core/effects/CameraShake.h"
#include "core/effects/DefaultMeshes.h"
#include "core/effects/EffectDataOld.h"
#include "data/abilities/BonusAbility.h"
#include "data/csv/CSVTableData.h"
#include "data/csv/JsonCell.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/models/EquipInfo.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(CSVWriter, WritesNoSeparatorsAfterTheLastText) {
    CSVWriter writer;
    // The empty text between a and b keeps its place, but the two after b leave no commas. In the
    // same way AddComma(3) alone gives a blank line, while AddComma(2) shows as ",," because -1
    // follows it.
    for (const char* text : {"a", "", "b", "", ""}) writer.ParseString(text);
    writer.NextLine();
    writer.AddComma(3);
    writer.NextLine();
    writer.AddComma(2);
    writer.ParseInt(-1);
    writer.ParseIntList({});
    writer.ParseBool(true);
    EXPECT_EQ(writer.Build(), "a,,b\n\n,,-1,,TRUE");
}

TEST(CSVWriter, QuotesTextsThatWouldNotReadBack) {
    const std::vector<std::string> texts = {"a,b",    "say \"hi\"", "two\r\nlines",
                                            " blank", "\u3000x",    "plain "};
    CSVWriter writer;
    // The header goes in as it stands: its comma separates two fields and must not cause quoting.
    writer.ParseRaw("id,name");
    writer.NextLine();
    for (const std::string& text : texts) writer.ParseString(text);
    EXPECT_TRUE(writer.Build().starts_with("id,name\n\"a,b\",\"say \"\"hi\"\"\",")) << writer.Build();

    CsvParser parser(writer.Build());
    parser.ParseLine();
    EXPECT_EQ(*parser.ParseLine(), CsvParser::Record(texts.begin(), texts.end()));
}

// The default of 1 matters: a count of 0 that was left out of the cell would read back as 1.
struct Gift {
    int32_t count = 1;
    JSON_MEMBERS(count)
};

TEST(CSVWriter, JsonCellsReadBack) {
    std::map<std::string, std::string> texts = {{"a,b", "it's \"x\" \\"}};
    CSVWriter writer;
    writer.ParseJson(texts);
    EXPECT_EQ(writer.Build(), R"("{'a,b':'it\u0027s \u0022x\u0022 \\'}")");
    CSVLine line(writer.Build());
    EXPECT_EQ(*JsonSerialize::parseJson<decltype(texts)>(line.reader.Next()), texts);

    CSVWriter none;
    none.ParseJson(Gift{0});
    CSVLine gift(none.Build());
    EXPECT_EQ(JsonSerialize::parseJson<Gift>(gift.reader.Next())->count, 0);
}

TEST(CSVWriter, FloatsReadBackAsTheSameValue) {
    // Exact equality is meant. These values need many digits or lie at the edges of float:
    // 1.00000012f is the next float after 1, 16777215 is 2^24 - 1, and 1e-45f gives the smallest
    // positive float.
    for (const float value : {0.1f, 1234567.0f, 16777215.0f, 1.00000012f, -3.4e38f, 1e-45f}) {
        CSVWriter writer;
        writer.ParseFloat(value);
        CSVLine line(writer.Build());
        EXPECT_EQ(line.reader.ParseFloat(), value) << writer.Build();
    }
}

// A row with a cell or group of every kind.
struct Row : CSVTableData {
    std::vector<uint64_t> numbers;
    float rate = 0;
    Maybe<Amount> percent, points;
    List<Vector3> path;
    List<bool> flags;
    Maybe<CameraShake> shake;
    Maybe<CameraEffectData> camera;
    Maybe<EffectDataOld> effect;
    std::vector<EquipInfo> equips;
    Maybe<DefaultMeshes> meshes;
    Maybe<BonusAbility> bonus;
    Maybe<SkillBuffUnit> unit;
    std::vector<ItemBuffOpInfo> buffs;

    // Set and Write must name the same groups in the same order, since cells are found by position
    // alone. A member added to one has to be added to the other at the same place.
    bool Set(CSVLineReader& reader) override {
        numbers = reader.ParseULongList();
        rate = reader.ParseFloat();
        percent = reader.ParseAmount();
        points = reader.ParseAmount();
        path = reader.ParseVector3List();
        flags = reader.ParseBoolList();
        shake = reader.ParseCameraShake();
        camera = reader.ParseCameraEffectData();
        effect = reader.ParseEffectData();
        equips = reader.ParseMultiNotNull(3, [&] { return reader.ParseEquipInfo(); });
        meshes = reader.ParseDefaultMeshes();
        bonus = reader.ParseBonusAbility();
        unit = reader.ParseSkillBuffUnit();
        buffs = reader.ParseMultiNotNull(3, [&] { return reader.ParseItemBuffOpInfo(); });
        return true;
    }
    void Write(CSVWriter& writer) const override {
        writer.ParseULongList(numbers);
        writer.ParseFloat(rate);
        writer.ParseAmount(percent);
        writer.ParseAmount(points);
        writer.ParseVector3List(path);
        writer.ParseBoolList(flags);
        writer.ParseCameraShake(shake);
        writer.ParseCameraEffectData(camera);
        writer.ParseEffectData(effect);
        // Three groups are written however many equips there are; the callback takes a Maybe so
        // that it can also stand for a missing one. The reading side asks for the same three
        // groups.
        writer.ParseMulti(3, equips, [&](const Maybe<EquipInfo>& equip) { writer.ParseEquipInfo(equip); });
        writer.ParseDefaultMeshes(meshes);
        writer.ParseBonusAbility(bonus);
        writer.ParseSkillBuffOpInfo(unit);
        writer.ParseMulti(3, buffs, [&](const Maybe<ItemBuffOpInfo>& b) { writer.ParseItemBuffOpInfo(b); });
    }
};

// The first number, 1099511627777, is 2^40 + 1 and would not survive 32 bits. The second row has
// only a rate of 0 and one buff. The buffs start after 55 cells: 6 single ones, 4 of the shake, 3
// of the camera, 10 of the effect, 21 of three equips, 7 of the meshes, 2 of the bonus and 2 of
// the unit. The comma in ",0" and the 54 after it make up those 55.
TEST(CSVWriter, EveryKindOfCellReadsBack) {
    const auto row = csvRoundTrip<Row>(
        "1099511627777;7,0.5,15%,3,1;2;3;4;5;6,True;False,"
        "0.5,0.6,0.2,0;1.5,"
        "1,2,Camera001,"
        "fx/a.prefab,1,2,3,4,hand,1;0;0,0;2;0,1;1;3,ground;shouldBeDestroyed,"
        "FacialAni,smile,face,FALSE,0;0;0,0;0;0,1;1;1,"
        "Weapon,w/a.prefab,lhand;rhand,TRUE,1;0;0,0;90;0,2;2;2,"
        ",,,,,,,"
        "m/a.prefab,,m/b.prefab,,,m/c.prefab,hand,"
        "Strength,2,"
        "MoveSpeed,10%,"
        "MaxHp,120,5,Accuracy,1.5%,0");
    EXPECT_EQ(row->percent, Maybe<Amount>(Amount::Rate(0.15f)));
    EXPECT_EQ(row->effect->scale, Maybe<Vec3>(Vec3{1, 1, 3}));
    EXPECT_TRUE(row->effect->shouldBeDestroyed);
    EXPECT_FALSE(row->effect->scaleAppliedByParent);
    // The second cell of an equip goes to a different member depending on its kind: facialAni for
    // FacialAni, resrcPath for Weapon.
    EXPECT_EQ(row->equips[0].facialAni, "smile");
    EXPECT_EQ(row->equips[1].resrcPath.path(), "w/a.prefab");
    EXPECT_EQ(row->equips[1].rot, (Vector3{0, 90, 0}));
    EXPECT_EQ(row->meshes->weapon.path(), "m/c.prefab");
    EXPECT_EQ(row->buffs[0].minStrengthen, 5);

    // Absent values keep the columns of what follows.
    csvRoundTrip<Row>(",0" + std::string(54, ',') + "MaxHp,1,0");
}

TEST(CSVWriter, WritesThePartsThatARowHas) {
    CSVWriter writer;
    // The callbacks below dereference this null pointer, so they may run only when the condition
    // beside them is true.
    const std::unique_ptr<EquipInfo> none;
    writer.ParseInt(true, [] { return 1; });
    writer.ParseResource(none != nullptr, [&] { return none->resrcPath; });
    writer.ParseEffectData(none != nullptr, [] { return EffectDataOld(); });
    writer.ParseMulti(
        2, none != nullptr, [&] { return none->attachto; },
        [&](const Text& name) { writer.ParseString(name); });
    writer.ParseMulti(2, std::vector{5}, [&](int32_t number) { writer.ParseInt(number); });
    // The 14 commas are the cells before the 5: one for the 1, one for the resource, ten for the
    // effect and two for the names. The last group has no element in the vector, so its callback
    // gets 0.
    EXPECT_EQ(writer.Build(), "1" + std::string(14, ',') + "5,0");
}

} // namespace
} // namespace game
