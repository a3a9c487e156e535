#include <numeric>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/HUDText.h"
#include "client/battle/control/HudTextEntryPool.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/view/CameraObstacleManager.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/TargetCircleEffect.h"
#include "client/ui/windows/IMainUI.h"
#include "data/abilities/AttributeType.h"
#include "data/field/FieldData.h"
#include "engine/animation/Animation.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Model.h"
#include "engine/ui/Slider.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

struct HudRoot : Component, IMainUI {
    bool isClearing() const override { return false; }
    void openMainMenu() override {}
    SceneObject* hudTextRoot() override { return object(); }
};

// A fight on the meadow, put together from all that shows one. README.md has its picture, docs/fight.jpg.
class Fight : public testing::Test {
protected:
    TestClient client;
    TestWindow window{client};
    SceneObject* ui = nullptr;

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        Scenes::load("WolfMeadow");
        client.frames(1);
        ui = SceneObject::create("hud");
        ui->need<Canvas>().reference = {1280, 720};
        IMainUI::instance = ui->add<HudRoot>();
        auto* modules = SceneObject::create("modules")->add<Component>();
        modules->start(ModuleManager::AddModule<UIFollowTarget>());
        modules->start(ModuleManager::AddModule<HudTextEntryPool>());
        modules->start(ModuleManager::AddModule<CameraObstacleManager>());
        BattleCamera::SetInstance(Templates::make<BattleCamera>("Misc/BattleCamera", nullptr));
        for (int digit = 0; digit < 10; ++digit) {
            HUDTextEntry::digitSprites[digit] = Assets::find<Texture>("ui/digits/" + std::to_string(digit));
            HUDTextEntry::digitSpritesCritical[digit] =
                Assets::find<Texture>("ui/digits/critical/" + std::to_string(digit));
        }
        HudTextEntryPool::Instance->OnBattleStageInit(FieldData());
        CameraObstacleManager::Instance->OnBattleStageInit(FieldData());
    }

    Combatant* put(const char* model, float x, float z, float turn, const char* clip, float time) {
        auto* fighter = SceneObject::create("fighter")->add<Combatant>();
        fighter->object()->setPosition(Ground::below({x, 0, z}));
        fighter->object()->setRotation(Quaternion::Euler(0, turn, 0));
        SceneObject* body = std::string_view(model).starts_with("Figures/")
                                ? Templates::make(model, fighter->object())
                                : Model::at(model)->make(fighter->object());
        auto* animation = body->getInTree<Animation>();
        animation->play(clip, WrapMode::ClampForever)->time = time;
        return fighter;
    }
    void addBar(Combatant* over, float height, float life, const Color& color) {
        SceneObject* bar = SceneObject::create("bar", ui);
        Rect::of(*bar).place("width 76 height 9");
        auto* place = bar->add<UIFollowTargetHandlerBase>();
        auto* hp = Templates::make<Slider>("Ui/Combat/HpBar", bar);
        hp->fill->object()->get<Image>()->color = color;
        hp->setValue(1);
        place->setShouldShow(true);
        UIFollowTarget::StartFollow(over->object(), Vector3(0, height, 0), *place);
        client.frames(1);
        hp->setValue(life);
    }
    void addText(Combatant* over, float height, float number, const Color& color, bool critical) {
        auto* text = SceneObject::create("text", ui)->add<HUDText>();
        text->init(true);
        text->Add(over->object()->position() + Vector3(0, height, 0), AttributeType::None, number, color,
                  critical, 0, true);
    }
    static void ring(const char* kind, Combatant* under, float size) {
        auto* circle = Templates::make<TargetCircleEffect>(
            std::string("Effect/TargetCircle/TargetCircle") + kind, nullptr);
        circle->target = under->object();
        circle->object()->setLocalScale(Vector3::one * size);
    }
};

TEST_F(Fight, LooksLikeOne) {
    Combatant* hero = put("Figures/Crusader", 36, 39.6f, 60, "Slash", 0.2f);
    Combatant* wizard = put("Figures/DarkWizard", 31.4f, 41, 95, "Cast", 0.45f);
    Combatant* ogre = put("monsters/ogre/Ogre", 38.3f, 40.9f, 235, "Slash", 0.1f);
    Combatant* wolf = put("monsters/wolf/Wolf", 34.2f, 38.2f, 50, "Bite", 0.2f);
    put("monsters/wolf/Wolf", 39.2f, 37.4f, 300, "Die", 1);
    put("pets/owl/Owl", 30.2f, 40, 80, "Idle", 0);
    BattleCamera& camera = *BattleCamera::instance();
    camera.SetMainTarget(hero);
    camera.startUpdate(true);
    ring("Me", hero, 0.7f);
    ring("MainTarget", ogre, 1.3f);
    client.frames(2);
    const Color friendly{0.45f, 0.85f, 0.35f, 1}, hostile{0.95f, 0.32f, 0.26f, 1};
    addBar(hero, 2.1f, 0.7f, friendly);
    addBar(wizard, 2.3f, 0.9f, friendly);
    addBar(ogre, 3.7f, 0.45f, hostile);
    addBar(wolf, 1.5f, 0.8f, hostile);
    addText(ogre, 2.4f, 3687, {1, 0.82f, 0.25f, 1}, true);
    addText(hero, 2.6f, 842, {1, 0.45f, 0.38f, 1}, false);

    SceneObject* bolt = Templates::make("Effect/FireBolt", nullptr);
    const Vector3 from = wizard->object()->position() + Vector3(0.7f, 1, 0);
    const Vector3 to = ogre->object()->position() + Vector3(-0.6f, 1.7f, 0);
    for (int i = 0; i < 6; ++i) {
        bolt->setPosition(Vector3::Lerp(from, to, static_cast<float>(i) / 14));
        bolt->lookAt(to);
        if (i == 2) {
            Templates::make("Effect/Sweep", hero->object())->setLocalPosition({0, 0.75f, 0});
            Templates::make("Effect/Hit", nullptr)->setPosition(to + Vector3(-0.2f, -0.4f, -0.6f));
        }
        client.frames(1);
    }
    window.look("fight");
}

} // namespace
} // namespace game
