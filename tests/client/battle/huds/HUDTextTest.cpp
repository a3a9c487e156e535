/*
 * Checks the rising texts and the elements that follow a target on the screen, with a bare engine
 * in place of a played field. The fixture builds what they depend on: a camera, a root for the
 * texts, the two modules and ten distinct digit pictures. After that a test adds a text, lets
 * frames pass and reads the entry that shown() finds, or null when none is active.
 */
#include "client/battle/huds/HUDText.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/huds/HudTextEntryPool.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/ui/windows/IMainUI.h"
#include "data/abilities/AttributeType.h"
#include "data/field/FieldData.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct HudRoot : Component, IMainUI {
    SceneObject* hudTextRoot() override { return object(); }
};

// A camera at the origin that looks along z, over a canvas of the screen's size.
class HUDTextTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* ui = engine.canvas();
    BattleCamera* camera = nullptr;
    const std::array<Picture, 10> pictures{};
    std::vector<std::unique_ptr<Texture>> digits;

    HUDTextTest() {
        Folders::program = sampleDataDir().parent_path();
        SceneObject* eye = SceneObject::create("eye");
        eye->add<Camera>();
        camera = eye->add<BattleCamera>();
        BattleCamera::SetInstance(camera);
        IMainUI::instance = ui->add<HudRoot>();
        auto* modules = SceneObject::create("modules")->add<Component>();
        modules->start(ModuleManager::AddModule<UIFollowTarget>());
        modules->start(ModuleManager::AddModule<HudTextEntryPool>());
        // The pool is set up for a stage before any test adds a text, since the entries are taken
        // from it.
        HudTextEntryPool::Instance->OnBattleStageInit(FieldData());
        for (auto& each : HUDTextEntry::digitSprites) {
            // The pictures are all one pixel large and differ only by address, which is how
            // numberOf tells the digits apart. The vector owns them, as digitSprites receives bare
            // pointers.
            digits.push_back(std::make_unique<Texture>(Picture(1, 1)));
            each = digits.back().get();
        }
    }
    // The height is static and one test lowers it, so it is put back for the next.
    ~HUDTextTest() override { StayOnGround::groundHeight = 0; }

    HUDText* add() const {
        auto* text = SceneObject::create("text", ui)->add<HUDText>();
        text->init(true);
        return text;
    }
    HUDTextEntry* shown() const {
        for (HUDTextEntry* each : ui->allInTree<HUDTextEntry>()) return each;
        return nullptr;
    }
    // The number that an entry shows, from its highest digit to the ones.
    std::string numberOf(const HUDTextEntry& entry) const {
        std::string text;
        for (const auto& each : entry.numbers) {
            if (!each->object()->activeSelf()) continue;
            for (std::size_t i = 0; i < 10; ++i) {
                if (each->picture.get() == digits[i].get()) text += static_cast<char>('0' + i);
            }
        }
        return text;
    }
};

TEST_F(HUDTextTest, ShowsWholeNumbersInDigits) {
    // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, and negative values show as
    // 0. The nearest float to 123456789 is 123456792, of which the last seven digits are shown.
    const std::tuple<float, const char*, float> cases[] = {{2.5f, "2", 0},    {3.5f, "4", 0},
                                                           {-3, "0", 0},      {0, "0", 0},
                                                           {42, "42", 14.5f}, {123456789, "3456792", 87}};
    HUDText* text = add();
    for (const auto& [value, digits, middle] : cases) {
        text->Add({0, 0, 10}, AttributeType::None, value, {1, 0, 0, 1}, false, 0, true);
        ASSERT_TRUE(shown()) << value;
        EXPECT_EQ(numberOf(*shown()), digits) << value;
        // The digits are centred by moving the root 14.5 for each digit after the first: 0 for
        // one, 14.5 for two, 6 * 14.5 = 87 for seven.
        EXPECT_EQ(shown()->numRoot->localPosition().x, middle) << value;
        text->Clear();
        EXPECT_FALSE(shown());
    }
}

TEST_F(HUDTextTest, RisesFadesAndGoesBack) {
    HUDText* text = add();
    text->Add("miss", 0, {1, 1, 1, 1}, false);
    engine.frames(1);
    HUDTextEntry* entry = shown();
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->texts[0]->text, "miss");
    EXPECT_NEAR(entry->scaleOffset, 4.0 / 30, 1e-4);
    engine.frames(28);
    EXPECT_EQ(entry->texts[0]->color.a, 1);
    // This makes 60 frames, two of the three seconds that an entry lives. It has risen two thirds
    // of 40 and is half faded, though at frame 29 it was still opaque. It is there at frame 89 and
    // gone by 92.
    engine.frames(31);
    EXPECT_NEAR(entry->texts[0]->color.a, 0.5, 0.02);
    EXPECT_NEAR(entry->yOffset, 40 * 2 / 3.0, 0.5);
    engine.frames(29);
    EXPECT_TRUE(text->isVisible());
    engine.frames(3);
    EXPECT_FALSE(text->isVisible());
    EXPECT_FALSE(entry->object()->activeSelf());

    text->Add({{"Burning", {1, 0, 0, 1}}, {"Attack down", {0, 0, 1, 1}}}, 0);
    entry = shown();
    EXPECT_GT(entry->texts[1]->object()->localPosition().y, 10) << "over the first one";
    // Switching off the owner takes its entry away at once, without waiting for a frame, and
    // nothing can be added while it is off.
    text->object()->setActive(false);
    EXPECT_FALSE(entry->object()->activeSelf());
    text->Add("nobody sees it", 0, {}, false);
    EXPECT_FALSE(text->isVisible());
}

TEST_F(HUDTextTest, ElementsStandOverTheirTargets) {
    SceneObject* unit = SceneObject::create("unit");
    unit->setPosition({0, 5, 10}); // it jumps, and the element stays
    StayOnGround::groundHeight = -1;
    camera->zoomRate = 0;
    auto* name = SceneObject::create("name", ui)->add<UIFollowTargetHandlerBase>();
    name->setShouldShow(true);
    UIFollowTarget::StartFollow(unit, Vector3(0, 2.5f, 0), *name);
    const auto isAt = [&](const Vector3& place) {
        const Vector3 at = camera->cam()->toScreen(place);
        return Vector2::Distance(name->object()->position(), {at.x, at.y}) < 1;
    };
    // The height comes from the ground and not from the unit's 5: -1 + 2.5 * 4 / 5 = 1. With a
    // zoomRate of 3 the full offset counts, and -1 + 2.5 = 1.5.
    EXPECT_TRUE(isAt({0, 1, 10})) << "near by, four fifths of the way count";
    camera->zoomRate = 3;
    engine.frames(1);
    EXPECT_TRUE(isAt({0, 1.5f, 10}));

    unit->setPosition({0, 0, -10});
    engine.frames(1);
    EXPECT_FALSE(name->object()->activeSelf()) << "behind the camera";
    unit->setPosition({0, 0, 10});
    engine.frames(1);
    EXPECT_TRUE(name->object()->activeSelf());
    name->setShouldShow(false);
    EXPECT_FALSE(name->object()->activeSelf());

    // StopFollow only marks the element; it leaves the list in the next frame, so until then it is
    // still reported as contained.
    UIFollowTarget::StopFollow(*name);
    EXPECT_TRUE(UIFollowTarget::ContainsFollowTargetHandler(*name));
    engine.frames(1);
    EXPECT_FALSE(UIFollowTarget::ContainsFollowTargetHandler(*name));
}

} // namespace
} // namespace game
