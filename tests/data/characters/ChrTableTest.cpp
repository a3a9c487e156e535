/*
 * Checks how races and their models are loaded, numbered, listed, drawn by tag and packed. A race
 * may be a playable class, numbered in the order of the source, or a variant written as Base@name,
 * which falls back on its base for some empty cells. Animations and meshes are not held by the
 * race but found through ChrModelTable by its model id. The counter that numbers the classes is
 * static to ChrData and outlives a table.
 */
#include "data/characters/ChrTable.h"

#include <gmock/gmock.h>

#include "core/random/MersenneTwister.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

// Three classes of characters, one of them hidden, and a wolf with two variants.
class ChrTables : public testing::Test {
protected:
    // ChrModelTable gets a loader but no source here; the test that needs models writes one, and
    // until then a race has none.
    ChrTables() {
        registry.add<Data::CsvLoader<ChrModelTable>>("ChrModelTable");
        registry.add<Data::CsvLoader<ChrTable>>("ChrTable");
        registry.write("ChrTable.csv",
                       "id,hero,classType,seqId,skillId,modelId,tags\n"
                       "Saint,TRUE,Saint,,,,\n"
                       "Wolf,,,,,,forest\n"
                       "Slayer,TRUE,Slayer,,,,new;DEV\n"
                       "Wolf@boss,,,None,,Bear,forest\n"
                       "Wolf@small@old,,,Cat,,,\n"
                       "Guardian,TRUE,Guardian,,,,\n");
        Data::loadTable<ChrTable>();
    }

    static std::vector<RaceType> idsOf(const std::vector<const ChrData*>& chrs) {
        std::vector<RaceType> ids;
        for (const ChrData* chr : chrs) ids.push_back(chr->id);
        return ids;
    }

    TestRegistry registry;
};

TEST_F(ChrTables, ClassesAreNumberedInTheirOrderAtEachLoad) {
    // The fixture has loaded the table once already, so Guardian stays 3 only if counting starts
    // anew at each load; going on would give it 6 or more.
    for (int time = 0; time < 2; ++time) {
        const auto loaded = Data::GetLoader<ChrTable>()->loadFromRawFiles();
        auto& races = dynamic_cast<ChrTable&>(*loaded);
        races.OnPostLoadData(true);
        EXPECT_THAT(races.heroDatas, ElementsAre("Saint", "Slayer", "Guardian"));
        EXPECT_EQ(races.Get(RaceType("Guardian"))->heroIdx, 3);
        EXPECT_FALSE(races.Get(RaceType("Wolf"))->hero());
    }
}

TEST_F(ChrTables, WhoAsksFirstDecidesWhetherHiddenClassesAreShown) {
    EXPECT_THAT(idsOf(Data::ChrTable()->GetAllChrs(false)), ElementsAre("Saint", "Guardian"));
    for (const bool isManager : {false, true}) {
        // Each round needs a fresh table, because the first call to GetAllChrs fixes the list:
        // asked first by a manager it holds 3 classes for both kinds of caller, otherwise 2,
        // without Slayer, which is tagged DEV.
        const auto loaded = Data::GetLoader<ChrTable>()->loadFromRawFiles();
        const auto& races = dynamic_cast<const ChrTable&>(*loaded);
        const std::size_t shown = isManager ? 3 : 2;
        EXPECT_EQ(races.GetAllChrs(isManager).size(), shown);
        EXPECT_EQ(races.GetAllChrs(!isManager).size(), shown);
    }
}

TEST_F(ChrTables, AVariantHasWhatItsBaseRaceHas) {
    const ChrData& wolf = *Data::GetChrData(RaceType("Wolf"));
    const ChrData& boss = *Data::GetChrData(RaceType("Wolf@boss"));
    const ChrData& small = *Data::GetChrData(RaceType("Wolf@small@old"));
    const auto looksOf = [](const ChrData& chr) {
        return std::vector{chr.GetSeqId(), chr.GetSkillId(), chr.GetModelId()};
    };
    EXPECT_THAT(looksOf(wolf), ElementsAre("Wolf", "Wolf", "Wolf"));
    // None written in a cell is a value of its own and stops the fallback; the empty skill cell
    // takes Wolf from the base.
    EXPECT_THAT(looksOf(boss), ElementsAre(RaceType::None, "Wolf", "Bear"));
    // The base is what stands before the first @, so Wolf@small@old asks Wolf directly.
    EXPECT_THAT(looksOf(small), ElementsAre("Cat", "Wolf", "Wolf"));
}

TEST_F(ChrTables, ThePackCarriesWhatWasDerivedFromTheSource) {
    const Data::ILoader& loader = *Data::GetLoader<ChrTable>();
    const ITableBase& source = *Data::GetTable(typeid(ChrTable));
    const auto loaded = loader.loadBinary(loader.saveBinary(source));
    auto& races = dynamic_cast<ChrTable&>(*loaded);
    races.OnPostLoadData(false);
    EXPECT_THAT(races.heroDatas, ElementsAre("Saint", "Slayer", "Guardian"));
    EXPECT_EQ(races.Get(RaceType("Wolf@small@old"))->GetSkillId(), "Wolf");
    // Comparing the bytes also covers packed fields that no check above names.
    EXPECT_EQ(bytesOf(races), bytesOf(*Data::GetTable<ChrTable>()));
}

TEST_F(ChrTables, APatchMayAddAClass) {
    const auto races = Data::GetLoader<ChrTable>()->loadFromRawFiles();
    auto knight = std::make_unique<ChrData>();
    knight->id = RaceType("Knight");
    // After three classes the next number would be 4; the gap up to 9 must leave no empty place in
    // heroDatas.
    knight->heroIdx = 9;
    dynamic_cast<ChrTable&>(*races).Add(std::move(knight));
    races->OnPostLoadData(false);
    EXPECT_THAT(dynamic_cast<ChrTable&>(*races).heroDatas,
                ElementsAre("Saint", "Slayer", "Guardian", "Knight"));
    // The counter outlives this table, so it is put back for whichever test reads classes next.
    ChrData::ClearHeroIdxSeed();
}

TEST_F(ChrTables, ARaceIsDrawnByItsTag) {
    MersenneTwister random(1);
    std::set<std::string> drawn;
    // Repeated draws let both tagged races show up. Wolf@small@old has an empty tag cell and is
    // not drawn, so tags are not among the things a variant takes from its base.
    for (int i = 0; i < 50; ++i) {
        drawn.insert(Data::GetRandomChrDataByTags("forest", random)->id.ToString());
    }
    EXPECT_THAT(drawn, ElementsAre("Wolf", "Wolf@boss"));
    EXPECT_EQ(Data::GetRandomChrDataByTags("sea", random), nullptr);
    EXPECT_EQ(Data::GetChrData(RaceType::None), nullptr);
}

TEST_F(ChrTables, ARaceFindsItsModelAgainAfterAReload) {
    const ChrData& boss = *Data::GetChrData(RaceType("Wolf@boss"));
    // Without a model table the race answers with the shared ChrModelData::None instead of
    // failing, and the height is still usable.
    EXPECT_EQ(&boss.model(), &ChrModelData::None);
    EXPECT_EQ(boss.hudHeight(), 1.5f);

    registry.write("ChrModelTable.csv", "id,facialAni,defaultbody\nBear,growl,Model/Bear/body\n");
    Data::loadTable<ChrModelTable>();
    EXPECT_EQ(boss.facialAni(), "growl");
    registry.write("ChrModelTable.csv", "id,facialAni,defaultbody,animationres\nBear,sleep,,\n");
    Data::Clear();
    Data::loadTable<ChrModelTable>();
    Data::setInited();
    // The race record is the same one as before, so a model it found earlier must not be kept
    // after the models are loaded again.
    EXPECT_EQ(boss.facialAni(), "sleep");
}

TEST(ChrModelData, TheBodyMayCarryTheAnimations) {
    const ResourcePath body("Model/Wolf/body.prefab"), animations("Model/Wolf/ani.prefab");
    struct Case {
        ResourcePath defaultbody, animationres, expectedAnimation, expectedMesh;
    };
    // With two different paths, animationres gives the animations and the body becomes the mesh.
    // If the body stands alone or equals animationres, it serves as the animation and no separate
    // mesh is named.
    for (const Case& c : {Case{body, animations, animations, body}, Case{body, {}, body, {}},
                          Case{body, body, body, {}}, Case{{}, animations, animations, {}}}) {
        TestRegistry registry;
        auto models = std::make_unique<ChrModelTable>();
        auto model = std::make_unique<ChrModelData>();
        model->id = RaceType("Wolf");
        model->defaultbody = c.defaultbody;
        model->animationres = c.animationres;
        models->Add(std::move(model));
        Data::SetTable(typeid(ChrModelTable), std::move(models));
        ChrData wolf;
        // No modelId is set, so the race's own id has to lead to the model.
        wolf.id = RaceType("Wolf");
        ResourcePath animationpath, meshpath;
        wolf.GetBaseModelPaths(animationpath, meshpath);
        EXPECT_EQ(animationpath, c.expectedAnimation);
        EXPECT_EQ(meshpath, c.expectedMesh);
    }
}

TEST(ChrData, ReadsAndWritesItsCells) {
    ChrData::ClearHeroIdxSeed();
    const auto saint = csvRoundTrip<ChrData>(
        "Saint,TRUE,Crusader,Seq,Skill,Model,a;b,Elf,6.5,7,TRUE,3.5,20,0.5,Ice,Strength,1.5,MaxHp,20,,,900,"
        "4");
    EXPECT_EQ(saint->heroIdx, 1);
    EXPECT_EQ(saint->raceGroupType, MonsterRaceGroupType::Elf);
    EXPECT_EQ(saint->globalSkillDelay, 0.5f);
    // The cells hold three pairs of ability and amount; the third is empty and adds no entry.
    ASSERT_EQ(saint->bonusAbilities.size(), 2u);
    EXPECT_EQ(saint->bonusAbilities[1].type, MonsterAbilityType::MaxHp);
    EXPECT_EQ(saint->mainSkill, 4);
    EXPECT_THAT(roundTrip(*saint)->tags.get(), ElementsAre("a", "b"));
    ChrData::ClearHeroIdxSeed();

    CSVLine bare("Wolf");
    ChrData wolf;
    // A row that ends after the id is valid, and the missing cells take defaults.
    EXPECT_TRUE(wolf.Set(bare.reader));
    EXPECT_FALSE(wolf.isPushable);
    EXPECT_EQ(wolf.sight, 0);
    EXPECT_TRUE(wolf.tags.absent());
}

TEST(ChrModelData, ReadsAndWritesItsCells) {
    const auto wolf = csvRoundTrip<ChrModelData>(
        "Wolf,growl,Model/Wolf/body.prefab,Model/Wolf/ani.prefab,bundle,folder,TRUE,"
        "Model/Wolf/head.prefab,,,,,,bone;tail,Weapon,Model/Axe/axe.prefab,hand,FALSE,0;0;0,0;0;0,1;1;1,"
        "0.5,1.5,Bip01,2,AxeTH,Plate,H_W,TRUE,Icon/Wolf/a.png,Icon/Wolf/b.png,Icon/Wolf/c.png,3;4,"
        "2.5,head,1;2;3,4;5;6,7;8;9,1;1;1");
    EXPECT_EQ(wolf->defaultmeshes->head.path(), "Model/Wolf/head.prefab");
    EXPECT_EQ(wolf->defaultWeapon->partType, PartType::Weapon);
    EXPECT_EQ(wolf->heroType, HeroType::H_W);
    EXPECT_EQ(wolf->iconpivot, Tuple2(3, 4));
    EXPECT_EQ(wolf->movePivot, (Vec3{7, 8, 9}));
    EXPECT_EQ(roundTrip(*wolf)->bottomEffPos, (Vec3{1, 1, 1}));

    CSVLine bare("Wolf");
    ChrModelData plain;
    EXPECT_TRUE(plain.Set(bare.reader));
    // Missing cells do not all become zero: the top effect sits 2 above the origin and the scale
    // is one. Meshes and weapon are absent rather than empty records.
    EXPECT_EQ(plain.topEffPos, (Vec3{0, 2, 0}));
    EXPECT_EQ(plain.scale, Vec3::one);
    EXPECT_TRUE(plain.defaultmeshes.absent() && plain.defaultWeapon.absent());
}

} // namespace
} // namespace game
