/*
 * Checks which assets a character or a map needs, and that they can be loaded before they are
 * shown. A visitor collects the paths a character leads to, and the bundle names of a map are
 * compared in order. The last test runs the loading itself through the asset and pool modules and
 * counts what the pool then holds.
 */
#include "client/field/loading/FieldDataResourceHelper.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/loading/FieldVoiceSettings.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "core/settings/RegionSetting.h"
#include "data/characters/ChrData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "tests/support/Finish.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/TestEffects.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

class FieldDataResourceHelperTest : public testing::Test {
protected:
    // The body runs after the members are built, so this folder is the one that counts for the
    // tests.
    FieldDataResourceHelperTest() { Folders::program = sampleDataDir().parent_path(); }

    const SampleData data;
    TestEngine engine;
};

// Notes each asset once.
class Notes : public FieldDataResourceHelper::IVisitor {
public:
    std::set<std::string> models, effects, sounds;
    void VisitModel(const ResourcePath& path) override { models.insert(path.path()); }
    void VisitResource(const ResourcePath& path) override { effects.insert(path.path()); }
    void VisitSound(const SoundPath& path) override { sounds.insert(path.path()); }
};

TEST_F(FieldDataResourceHelperTest, FollowsACharacterToAllThatItShows) {
    TestEffects effects;
    effects.add("_projectile", "Arrow#explosion",
                {"eff Effect/ArrowHit", "sounds sound sounds/thud.wav", "lineEffectData eff1 Effect/Ray"});
    Notes notes;
    FieldDataResourceHelper::visit(notes, *Data::GetChrData(RaceType("ShadowArrow")));
    EXPECT_THAT(notes.models, ElementsAre("heroes/shadowarrow/ShadowArrow.prefab"));
    // Effect/Hit is not part of the effect added above, so the visit has to reach beyond that one
    // entry. Further effects are allowed.
    EXPECT_THAT(notes.effects, IsSupersetOf({"Effect/ArrowHit", "Effect/Hit", "Effect/Ray"}));
    EXPECT_THAT(notes.sounds, Contains("sounds/thud.wav"));
}

TEST_F(FieldDataResourceHelperTest, NamesTheBundlesOfAMap) {
    RegionSetting edition;
    EXPECT_THAT(FieldDataResourceHelper::GetBundlesForLevel("Village", edition),
                ElementsAre("map_village", "map_village_battlestages", "npcs", "sounds"));
    // Here only the two names made from the level itself are left, in small letters.
    EXPECT_THAT(FieldDataResourceHelper::GetBundlesForLevel("Nowhere", edition),
                ElementsAre("map_nowhere", "map_nowhere_battlestages"));

    // An entry for the voices is not enough: the edition must also ask for them to be loaded with
    // the map.
    FieldVoiceSettings::Instance().fieldVoices = {{"Village", "voice_village"}};
    EXPECT_THAT(FieldDataResourceHelper::GetBundlesForLevel("Village", edition),
                Not(Contains("voice_village")));
    edition.downloadVoiceOnMapLoading = true;
    EXPECT_THAT(FieldDataResourceHelper::GetBundlesForLevel("Village", edition), Contains("voice_village"));
    // The settings are shared by the whole program, so the entry must not stay for later tests.
    FieldVoiceSettings::Instance() = {};
}

TEST_F(FieldDataResourceHelperTest, LoadsAheadUnlessCanceled) {
    // This has to be set before the pool is added, or the count would not start at zero.
    Data::inited = false; // else the pool makes all heroes by itself
    finish(engine, ModuleManager::AddModule<AssetLoader>());
    finish(engine, ModuleManager::AddModule<BattleResourcePool>());
    const auto parked = [] { return BattleResourcePool::GetPooledCount().totalObj; };
    const ChrData* const hero = Data::GetChrData(RaceType("ShadowArrow"));
    const auto canceled = [] { return true; };
    // Canceling ends the routine with an exception, and nothing may have been put into the pool by
    // then.
    EXPECT_THROW(finish(engine, FieldDataResourceHelper::ReserveForHero(hero, {.isCanceled = canceled})),
                 OperationCanceledException);
    EXPECT_EQ(parked(), 0);
    finish(engine, FieldDataResourceHelper::ReserveForHero(hero, {}));
    EXPECT_GT(parked(), 0) << "the effect of a hit at least";
    // There is no count to compare here: the routine only has to come to its end without throwing.
    finish(engine, FieldDataResourceHelper::ReserveForField(Data::FieldTable()->Get("Village"), {}));
}

} // namespace
} // namespace game
