/*
 * Tests the figure of a fighter: the models it wears, the sequences it plays, and the effects and
 * materials that go with them. The fixture replaces the sequence table with a small one, so
 * priorities, speeds and missing clips are known, and makes a knight that stands idle. Bodies come
 * from a resource pool, so several tests check that nothing of one owner is left for the next. A
 * character does not update itself here: the frames helper runs the engine and then the knight.
 * The last test loads the models from bundles, when the body comes later than the character.
 */
#include "client/battle/presentation/character/Character.h"

#include <gmock/gmock.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/character/Factory.h"
#include "client/battle/presentation/mood/MoodConfig.h"
#include "client/battle/presentation/mood/RimLightReceiver.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "data/characters/ChrData.h"
#include "data/characters/looks/FacialAniTable.h"
#include "data/characters/looks/SeqTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/models/PartType.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/battle/TestEffects.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class CharacterTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    std::unique_ptr<Character> knight;

    void SetUp() override {
        SceneObject::create("modules")->add<Component>()->start(
            ModuleManager::AddModule<BattleResourcePool>());
        auto table = std::make_unique<SeqTable>();
        auto race = std::make_unique<SeqData>();
        race->raceType = RaceType("Crusader");
        const auto add = [&](const char* name, const char* ani, AniType type, bool loop, float speed = 1) {
            Seq& seq = race->dic[name];
            seq.name = name;
            seq.ani = ani;
            seq.aniType = type;
            seq.loop = loop;
            seq.playspeed = speed;
        };
        add("idle", "Idle", AniType::None, true);
        add("move", "Run", AniType::Move, true);
        add("strike", "Slash", AniType::Action, false, 1.5f);
        add("cheer", "Wave", AniType::Action, false);
        // No clip has this name, so the sequence exists but cannot be played.
        add("sigh", "Nowhere", AniType::Action, false);
        add("LobbyAni_stand", "Idle", AniType::None, true);
        add("LobbyAni_yawn", "Wave", AniType::None, false);
        // Copied before strike gets its effect path, so fall has no effects. It keeps the speed of
        // 1.5 and, being clamped, stays in its last pose.
        race->dic["fall"] = race->dic["strike"];
        race->dic["fall"].name = "fall";
        race->dic["fall"].ani = "Die";
        race->dic["fall"].clamp = true;
        race->dic["strike"].effPath = EffectPath::createEtc(Text("strike"));
        table->Add(std::move(race));
        Data::SetTable(typeid(SeqTable), std::move(table));
        knight = make("idle");
    }
    // The knight goes first, while the scene and the pool that his models belong to are still
    // there.
    void TearDown() override {
        knight.reset();
        Scenes::clear();
    }

    // An idle name that the table lacks falls back to "idle", as the checks with "unknown" and an
    // empty name show.
    static std::unique_ptr<Character> make(const char* idle, bool myChr = true) {
        return Character::create(myChr, false, 7, RaceType("Crusader"), {}, nullptr, idle);
    }
    // Lets the engine advance before each update, so the character sees the animation as it stands
    // after that frame. Other characters in a test need their own update.
    void frames(int count) {
        while (count-- > 0) {
            client.frames(1);
            knight->update();
        }
    }
    // Looks an item up by its text id and makes a temporary one of it. An unknown name throws, so
    // a misspelt one cannot pass for an empty slot.
    static std::shared_ptr<ItemSchema> item(const char* name, uint8_t strengthen = 0) {
        for (const ItemData* const each : Data::ItemTable()->GetAll()) {
            if (each->strId != name) continue;
            auto made = ItemSchema::createTmp(each->GetIdNum());
            made->strengthen = strengthen;
            return made;
        }
        throw InvalidOperationException(name);
    }
    // Returns the file names of the pooled models found below the character's model, without
    // folder or extension.
    std::vector<std::string> worn() const { // models that are seen
        std::vector<std::string> names;
        for (const BattleResource* const each : knight->model->allInTree<BattleResource>()) {
            names.push_back(std::filesystem::path(each->Key.path()).stem());
        }
        return names;
    }
};

TEST_F(CharacterTest, TheFirstItemWithAPartShowsIt) {
    const ChrData& race = *Data::GetChrData(RaceType("Crusader"));
    const auto paths = [&](const Factory::Items& items) {
        std::vector<std::string> paths;
        for (const EquipInfo& each : Factory::BuildEquipInfos(race, items).parts) {
            paths.push_back(std::filesystem::path(each.resrcPath.path()).stem());
        }
        return paths;
    };
    EXPECT_THAT(paths({}), ElementsAre("WornSword", "WornShield")) << "the race's own";
    // The sword takes the place of the race's sword and the first coat wins over the second. The
    // shield stays, as no item brings one. The parts come in their own order, not in that of the
    // items.
    EXPECT_THAT(paths({item("FineSword_C"), item("FinePlateCoat"), item("WornPlateCoat")}),
                ElementsAre("FinePlateCoat", "FineSword", "WornShield"));

    const auto outfit = Factory::BuildEquipInfos(race, {item("FineSword_C", 9), item("WornSword_C", 2)});
    EXPECT_EQ(outfit.weaponData.value().strengthen, 9) << "the second sword adds nothing";
    // Bare hands still show the race's sword, but that is no weapon item, so there are no weapon
    // data.
    EXPECT_FALSE(Factory::BuildEquipInfos(race, {}).weaponData);
    EXPECT_TRUE(Factory::compareItemSlot(nullptr, item("FineSword_C").get()));
}

TEST_F(CharacterTest, WearsWhatItWasLastGiven) {
    EXPECT_THAT(worn(), Contains("WornSword"));
    knight->Refresh({item("FinePlateCoat"), item("FineSword_C")});
    // An outfit replaces the one before it entirely: the coat goes, and the race's own sword
    // returns because no sword is given this time.
    knight->Refresh({item("WornPlateBoots")});
    EXPECT_THAT(worn(), Not(Contains("FinePlateCoat")));
    EXPECT_THAT(worn(), Contains("WornPlateBoots"));
    EXPECT_THAT(worn(), Contains("WornSword"));
    const auto* const boot =
        knight->model->allInTree<BattleResource>().back()->object()->getInTree<SkinnedRenderer>();
    ASSERT_TRUE(boot);
    // The boot must be bound to the bones of the knight's body, found by name, and not to bones
    // that came with its own model.
    EXPECT_EQ(boot->bones.at(0), knight->model->find(boot->boneNames.at(0)))
        << "they move with its own bones";

    // All goes back to the pool, with nothing left on the body for its next owner.
    const std::size_t before = worn().size();
    // Each round hands the body back and takes one again. Boots left behind on it would make the
    // list longer than it was at the start.
    for (int i = 0; i < 3; ++i) {
        BattleResourcePool::Instance->OnBattleStageRelease(SceneType::Battle,
                                                           nullptr); // which forgets bodies
        knight = make("idle");
        knight->Refresh({item("WornPlateBoots")});
    }
    EXPECT_EQ(worn().size(), before);
}

TEST_F(CharacterTest, StaysChosenInOtherClothes) {
    finish(client, ModuleManager::AddModule<RendererEffectManager>());
    const auto shines = [&] {
        const auto all = knight->model->allInTree<SkinnedRenderer>();
        // All skinned parts have to shine, so one piece of clothing without the effect is enough
        // to fail.
        return std::ranges::all_of(all,
                                   [](auto* each) { return each->material()->number("_Rimpow") == 1.5f; });
    };
    EXPECT_FALSE(shines());
    const char* const highlight = "_HIGHLIGHT_MODE";
    knight->playRendererEffect("selected", highlight);
    EXPECT_TRUE(shines());
    knight->Refresh({item("FinePlateCoat")});
    EXPECT_TRUE(shines());
    knight->showWeapons(false);
    // The effect ends while the weapons are hidden. They must lose the keyword as well, or they
    // would shine when they are shown again.
    knight->stopRendererEffect("selected", highlight);
    knight->showWeapons(true);
    for (const auto& [type, part] : knight->parts()) {
        const Material& look = *part->getInTree<Renderer>()->material();
        EXPECT_FALSE(look.keywords.contains(highlight)) << part->name << " is chosen no longer";
    }
    knight->Refresh({});
    EXPECT_FALSE(shines());
}

TEST_F(CharacterTest, TheStageLightsAlsoItsNewClothes) {
    const Color red{1, 0, 0, 1};
    MoodConfig::instance().rimColors = {red};
    // The receiver is there before the coat is put on, so the coat must get the colour through
    // Refresh and not when the receiver is added.
    knight->model->add<RimLightReceiver>();
    knight->Refresh({item("FinePlateCoat")});
    for (const auto* const each : knight->model->allInTree<SkinnedRenderer>()) {
        EXPECT_EQ(each->material()->color("_RimColor"), red) << each->object()->path();
    }
}

TEST_F(CharacterTest, ItsWeaponIsSeenAsItselfHoweverLongItWasPutAway) {
    finish(client, ModuleManager::AddModule<RendererEffectManager>());
    const auto alpha = [&] {
        for (const auto& [type, part] : knight->parts()) {
            if (type == PartType::Weapon) return part->getInTree<Renderer>()->material()->number("_Alpha");
        }
        throw InvalidOperationException("It has no weapon");
    };
    // The cheer hides the weapon, and the hit effect then plays while it is out of sight. That is
    // the moment when a wrong alpha could be remembered for it.
    const auto putWeaponAway = [&] {
        knight->StartSequence("cheer", 30, {.showWeapon = false});
        frames(1);
        knight->playRendererEffect("hit");
    };
    knight->rendererGroup.SetAlpha(0.5f);
    putWeaponAway();
    // The group's alpha changes while the weapon is away. After 150 frames the cheer is over and
    // the weapon is back, and it must show the new value, 1, instead of the 0.5 it was hidden
    // with. The second half goes the other way.
    knight->rendererGroup.SetAlpha(1);
    frames(150);
    EXPECT_EQ(alpha(), 1);
    putWeaponAway();
    knight->rendererGroup.SetAlpha(0.5f);
    frames(150);
    EXPECT_EQ(alpha(), 0.5f);
}

TEST_F(CharacterTest, KnowsNoBonesOfWhatItHasTakenOff) {
    EXPECT_TRUE(knight->findBone("sword"));
    knight->RemoveEquipment(PartType::Weapon);
    EXPECT_FALSE(knight->findBone("sword"));
}

// Which the pool has from somebody who lies dead.
TEST_F(CharacterTest, StandsAtOnceInAnotherOnesBody) {
    const auto head = [&] { return knight->findBone("Bip01 Head")->position().y; };
    frames(10);
    const float standing = head();
    // Leaves the body in the clamped last pose of the fall, its head below half the standing
    // height, before it goes back to the pool. The next owner has one frame to stand upright.
    knight->StartSequence("fall", 100);
    frames(100);
    EXPECT_LT(head(), standing / 2);
    knight.reset();
    knight = make("idle");
    frames(1);
    EXPECT_NEAR(head(), standing, 0.1f);
}

TEST_F(CharacterTest, GoesOnWhenItsTablesChange) {
    knight->StartSequence("strike", 30);
    auto& row = changeable(*Data::LoadedTable<SeqTable>().Get(RaceType("Crusader")));
    // Empties the table while strike is playing. The next update must not depend on the entry that
    // has just gone.
    row.dic = {};
    row.dic["idle"].name = "idle";
    frames(1);
    EXPECT_EQ(knight->CurSequence(), "strike");

    FacialAnimation face;
    face.setGroup("Knight");
    // The group is set before the table has any row for it. The answer must change once a row with
    // that prefix is added and the table has worked it in, without setting the group again.
    EXPECT_FALSE(face.hasGroup());
    auto& faces = changeable(*Data::FacialAniTable());
    auto smile = std::make_unique<FacialAni>();
    smile->SetId("Knight.idle");
    faces.Add(std::move(smile));
    faces.OnPostLoadData(false);
    EXPECT_TRUE(face.hasGroup());
}

TEST_F(CharacterTest, ASequenceNeedsThePriorityOfThePresentOne) {
    EXPECT_EQ(knight->CurSequence(), "idle");
    EXPECT_TRUE(knight->StartSequence("strike", 30));
    // Refused, since 0 is below the 30 of the blow. An equal priority is enough, so the cheer that
    // follows replaces it, and when the cheer has ended the knight returns to idle by himself.
    knight->StartSequence("move", 0);
    EXPECT_EQ(knight->CurSequence(), "strike");
    knight->StartSequence("cheer", 30);
    EXPECT_EQ(knight->CurSequence(), "cheer");
    EXPECT_TRUE(client.until([&] { return knight->update(), knight->CurSequence() == "idle"; }, 5));

    // Held for a moment only, until moving may follow.
    knight->SetMoveSeq("move", 30);
    knight->StartSequence("fall", 100, {.priorityDuration = 0.5f});
    // At 30 frames a second, 14 frames are 0.47 seconds, within the half second for which the
    // priority is held, and 16 are 0.53. Then it falls from 100 to 1 and moving, set at 30, can
    // take over.
    frames(14);
    EXPECT_EQ(knight->curSeqPriority(), 100);
    frames(2);
    EXPECT_EQ(knight->curSeqPriority(), 1);
    EXPECT_EQ(knight->CurSequence(), "fall") << "it stays as it fell";
    knight->setMoving(true);
    EXPECT_EQ(knight->CurSequence(), "move");

    // Who sets out meanwhile runs as soon as he may.
    knight->setMoving(false);
    knight->StartSequence("fall", 100, {.priorityDuration = 0.5f});
    // The fall still holds its priority, so this cannot change the sequence yet. The wish has to
    // be remembered, as nobody repeats it when the half second is over.
    knight->setMoving(true);
    EXPECT_EQ(knight->CurSequence(), "fall");
    frames(16);
    EXPECT_EQ(knight->CurSequence(), "move");
}

TEST_F(CharacterTest, TellsOfTheEndOfASequenceOnce) {
    std::string told;
    // Returns what was told during the call itself and clears it, so callbacks that come later are
    // read from the string separately.
    const auto start = [&](const char* name, int32_t priority) {
        knight->StartSequence(name, priority,
                              {.onComplete = [&, name] { told += std::string(name) + " ended. "; },
                               .onChange = [&, name] { told += std::string(name) + " replaced. "; }});
        return std::exchange(told, "");
    };
    EXPECT_EQ(start("cheer", 30), "");
    EXPECT_EQ(start("strike", 10), "") << "refused: nothing changes";
    knight->Refresh({item("FinePlateCoat")});
    EXPECT_EQ(told, "") << "it goes on in other clothes";
    EXPECT_EQ(start("strike", 30), "cheer replaced. ");
    frames(150);
    EXPECT_EQ(std::exchange(told, ""), "strike ended. ");
    // With no clip to wait for, the end is told at once; otherwise a caller who waits for it would
    // be stuck.
    EXPECT_EQ(start("sigh", 30), "sigh ended. ") << "its clip is missing";
    start("cheer", 30);
    // Stopping counts as a replacement. The end must not be told later as well, so 150 frames pass
    // before the check.
    knight->StopSequence("", false, EffectSpawner::Stop::Stop);
    frames(150);
    EXPECT_EQ(told, "cheer replaced. ");
}

TEST_F(CharacterTest, AMissingSequenceStaysMissing) {
    const LogCapture log;
    // The second attempt fails like the first but writes nothing, so the log holds a single line.
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(knight->StartSequence("fly", 50));
    EXPECT_FALSE(knight->HasSequence("fly"));
    EXPECT_EQ(knight->CurSequence(), "idle");
    EXPECT_THAT(log.lines(), ElementsAre("Crusader NoSeq fly"));
}

TEST_F(CharacterTest, ItsPaceIsThatOfItsOwner) {
    knight->StartSequence("strike", 30);
    EXPECT_EQ(knight->playingAni()->speed, 1.5f);
    knight->setAniSpeed(2, 1, false);
    // The owner's pace multiplies that of the sequence: 1.5 * 2 = 3. The time rate below is the
    // owner's part alone, 2, and it is also what the flames get.
    EXPECT_EQ(knight->playingAni()->speed, 3);
    EXPECT_EQ(knight->GetTimeRate(), 2);

    TestEffects effects;
    effects.add("_etc", "strike#0", {"eff Effect/Flames", "applyTimeScale true"});
    // The strike that is playing began before its effect was added. Two other sequences come
    // between, so that it starts anew and brings the flames.
    knight->StartSequence("cheer", 30);
    knight->StartSequence("idle", 30);
    knight->StartSequence("strike", 30);
    const auto* const flames = knight->model->getInTree<Particles>();
    ASSERT_TRUE(flames);
    EXPECT_EQ(flames->speed, 2) << "as fast as the blow that they come with";
    // Frozen, the strike outlasts 100 frames, far more than its clip needs, and the time rate
    // reads 1 instead of 0.
    knight->setAniSpeed(0, 0, true);
    frames(100);
    EXPECT_EQ(knight->CurSequence(), "strike") << "frozen";
    EXPECT_EQ(knight->GetTimeRate(), 1);
}

TEST_F(CharacterTest, EachEffectOfASequenceIsSkippedByItself) {
    TestEffects effects;
    effects.add("_etc", "strike#0", {"eff Effect/Flames"});
    effects.add("_etc", "strike#1", {"eff Effect/Flames", "ignoreEffectCounter true"});
    const auto other = make("", false);
    const auto flames = [&](int32_t others) {
        // The counter is static. It stands in for effects of others and is put back to 0 before
        // the helper returns, after this character's own have been destroyed.
        EffectCounter::curEffectCount = others;
        other->StartSequence("strike", 30);
        const auto count = other->model->allInTree<Particles>().size();
        other->StartSequence("idle", 30);
        other->effectSpawner.destroyAll(EffectSpawner::Stop::Immeidiate);
        EffectCounter::curEffectCount = 0;
        return count;
    };
    EXPECT_EQ(flames(0), 2u);
    // With 50 others around, the effect that ignores the counter is left and the plain one is
    // skipped.
    EXPECT_EQ(flames(50), 1u) << "there are too many others";
}

TEST_F(CharacterTest, NothingIsHeardOrSeenOfWhomOthersMayNotSee) {
    TestEffects effects;
    effects.add("_etc", "strike#0", {"eff Effect/Flames"});
    const auto spectator = make("idle", false);
    const auto* const body = spectator->model->getInTree<Animation>();
    spectator->StartSequence("move", 30);
    EXPECT_TRUE(body->playing());
    spectator->setHidden(true);
    EXPECT_FALSE(body->playing()) << "its steps would be heard";
    // Hidden, he still accepts the sequence, so his state stays right, but neither clip nor
    // particles may start.
    spectator->StartSequence("strike", 30);
    EXPECT_EQ(spectator->CurSequence(), "strike");
    EXPECT_FALSE(body->playing() || spectator->model->getInTree<Particles>());
    // No engine frame passes between these updates, yet the strike is over when he is shown again.
    // Hidden, a sequence does not last as long as its clip.
    for (int i = 0; i < 3; ++i) spectator->update();
    spectator->setHidden(false);
    EXPECT_TRUE(body->playing("Idle"));
}

TEST_F(CharacterTest, ThePlayersOwnStandsAtEaseAfterAWhile) {
    const auto other = make("", false);
    // Advances both characters together, so the other one has the same time to grow tired and can
    // serve as a comparison.
    const auto pass = [&](int count) {
        while (count-- > 0) {
            frames(1);
            other->update();
        }
        return knight->CurSequence();
    };
    EXPECT_EQ(pass(290), "idle");
    // The yawn comes after ten seconds: 290 frames are 9.7 seconds and 302 are 10.1. When it is
    // over he stands at ease rather than in his battle stance.
    EXPECT_EQ(pass(12), "LobbyAni_yawn");
    EXPECT_EQ(other->CurSequence(), "idle");
    EXPECT_EQ(pass(150), "LobbyAni_stand");
    knight->idleSeq = "move"; // he sits on a mount now
    knight->StartIdleSequence(false);
    EXPECT_EQ(pass(1), "move");
    knight->idleSeq = "idle";
    knight->StartSequence("strike", 30);
    // The blow ends the standing at ease. He is back to idle, and 100 frames are too few for the
    // next yawn.
    EXPECT_EQ(pass(100), "idle");
    EXPECT_EQ(make("LobbyAni_stand")->CurSequence(), "LobbyAni_stand");
    EXPECT_EQ(make("unknown")->CurSequence(), "idle");
}

TEST_F(CharacterTest, EffectsFindTheirPlace) {
    SceneObject* const stage = SceneObject::create("stage");
    knight->model->setParent(stage);
    knight->model->setPosition({3, 0, 4});
    const float height = knight->chrData.hudHeight();
    SceneObject* const hips = knight->CenterBone();
    SceneObject* const hand = knight->findBone("Bip01 R Hand");
    ASSERT_TRUE(hand && hips != knight->model);
    // A leading "!" or "_" makes the effect follow the ground, with its height in the last column
    // instead of in the offset. The top is 2 up, whatever the height of the figure. Bones are
    // found regardless of case, and an unknown name falls back to the centre.
    const std::tuple<const char*, SceneObject*, float, bool, float> cases[] = {
        // attachto, below, so much above it, it follows the ground, at that height
        {"", knight->model, 0, false, 0},        {"center", knight->model, height / 2, false, 0},
        {"top", knight->model, 2, false, 0},     {"shadow", hips, 0, false, 0},
        {"!center", stage, 0, true, height / 2}, {"_center", hips, 0, true, height / 2},
        {"_bottom", hips, 0, true, 0},           {"_top", stage, 0, true, 2},
        {"bip01 r hand", hand, 0, false, 0},     {"no such bone", knight->model, height / 2, false, 0},
    };
    for (const auto& [attachto, parent, above, stayOn, stays] : cases) {
        IEffectHolder::SpawnArgs args;
        EXPECT_TRUE(knight->getSpawnArgs(attachto, args));
        EXPECT_EQ(args.parent, parent) << attachto;
        EXPECT_EQ(args.localAddPos, Vector3(0, above, 0)) << attachto;
        EXPECT_EQ(args.stayOn, stayOn) << attachto;
        EXPECT_EQ(args.height, stays) << attachto;
        EXPECT_EQ(args.isShadowBone, std::string(attachto) == "shadow");
    }
    // A target lies half the figure's height above the place where an effect of the same name
    // would be: the centre gives height / 2 + height / 2, the top 2 + height / 2. An unknown bone
    // again counts as the centre.
    const std::pair<const char*, float> targets[] = {{"", height / 2},        {"Center", height},
                                                     {"_bottom", height / 2}, {"_top", 2 + height / 2},
                                                     {"TOP", 2 + height / 2}, {"no such bone", height}};
    for (const auto& [pivot, above] : targets) {
        Vector3 pos;
        EXPECT_TRUE(knight->getEffectTargetPos(pivot, pos));
        EXPECT_NEAR(pos.y, above, 0.001f) << pivot;
    }
}

// The character waits for pictures and models that are still to be downloaded.
TEST_F(CharacterTest, ComesOnceItsBundlesAreThere) {
    // The fixture's knight was made from local models and has to go before the bundles take their
    // place.
    knight.reset();
    const std::filesystem::path assets = sampleDataDir().parent_path() / "assets";
    TestContent content;
    for (const char* const each : {"heroes", "items"}) content.addFolder(each, assets / each);
    content.publish();
    const LogCapture log(Logger::levelError);
    ASSERT_TRUE(TestContent::connect());
    ModuleManager::instance().start(ModuleManager::AddModule<AssetLoader>());

    knight = make("idle");
    // A second character that is given up while its body is still on the way. What arrives for it
    // later must cause no error, which the empty log at the end confirms.
    auto gone = make("idle");
    EXPECT_FALSE(knight->hasBody());
    EXPECT_THAT(worn(), ElementsAre("LoadingEffect"));
    int cheers = 0;
    // Begun without a body, the cheer has to be kept until there is one. It must then still be
    // playing, and its end must be told once.
    knight->StartSequence("cheer", 30, {.onComplete = [&] { ++cheers; }});
    knight->Refresh({item("FinePlateCoat")});
    // Two outfits are given while the models are missing. The last one counts, and the coat of the
    // first must not turn up even if it is loaded later.
    knight->Refresh({item("WornPlateBoots")});
    frames(1);
    gone.reset();
    EXPECT_TRUE(client.soon([&] { return knight->hasBody(); }));
    EXPECT_THAT(worn(), Contains("WornPlateBoots"));
    EXPECT_THAT(worn(), Not(Contains("FinePlateCoat")));
    EXPECT_THAT(worn(), Not(Contains("LoadingEffect")));
    EXPECT_EQ(knight->CurSequence(), "cheer");
    frames(150);
    EXPECT_EQ(cheers, 1);
    EXPECT_THAT(log.lines(), ElementsAre());
}

} // namespace
} // namespace game
