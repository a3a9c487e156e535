/*
 * Makes a field's stage the current one and converts between its grid and the world. startStage
 * publishes the stage as the instance, hands its mood to MoodConfig and creates the BattleScene
 * object if there is no UnifiedSceneManager. The conversions read the object's position, yaw and
 * size at each call, so they follow a stage that is moved or turned.
 */
#include "client/battle/view/stage/BattleStage.h"

#include <algorithm>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/battle/presentation/mood/MoodConfig.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/layout/AreaDataSetting.h"
#include "core/log/StepTime.h"
#include "core/math/PlaneGeometry.h"
#include "core/math/ToInteger.h"
#include "core/settings/BuildSetting.h"
#include "core/text/TextUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleStage, Component, fieldId, buildStages, rimColors, ambientLight, applyAmbientLight, size,
         minimapPath, minimapX, minimapY, minimapRot, minimapScale, reward, reward1, reward2, reward3,
         reward4, bgmId, loopBgm, ambientId, ambientInterval)

void BattleStage::startStage() {
    constexpr const char* timer = "SceneLoader.Time";
    StepTime::check(timer, "battlestage.start");
    // Switches off what lies under a direct child named timeline, in upper or lower case. The
    // child itself keeps its state.
    for (SceneObject* const child : object()->children()) {
        if (toLower(child->name) != "timeline") continue;
        for (SceneObject* const scene : child->children()) scene->setActive(false);
    }
    instance_ = this;
    MoodConfig& mood = MoodConfig::instance();
    mood.rimColors = rimColors;
    mood.ambientLight = ambientLight;
    mood.applyAmbient = applyAmbientLight;
    // The scene object is kept across scenes, so a stage that starts while the manager lives
    // replaces only the instance and the mood.
    if (!UnifiedSceneManager::instance()) {
        SceneObject* const scene = SceneObject::create("BattleScene");
        scene->keepAcrossScenes();
        auto* const entry = scene->add<BattleScene>();
        scene->add<UnifiedSceneManager>()->scene = entry;
    }
    StepTime::check(timer, "loadbattlescene");
}

BattleSceneParam* BattleStage::sceneParam() const {
    return object()->getInTree<BattleSceneParam>();
}

bool BattleStage::IsAvailableOnCurrentBuildStage() const {
    return buildStages.empty() || std::ranges::count(buildStages, BuildSetting::runtimeStage());
}

FieldSettingArea* BattleStage::findArea(int32_t area) const {
    const auto settings = object()->allInTree<FieldSettingArea>(true);
    const auto isIt = [=](const FieldSettingArea* each) { return each->data.area == area; };
    const auto found = std::ranges::find_if(settings, isIt);
    return found == settings.end() ? nullptr : *found;
}

// --- Its grid ---

PosRot BattleStage::getCenterPos() const {
    return {worldCenter(), worldAngle()};
}
Vector3 BattleStage::worldMin() const {
    // For the default size of 12 by 20 this is (-6, 0, -10), before the yaw is applied.
    return {-static_cast<float>(gridWidth()) / 2, 0, -static_cast<float>(gridHeight()) / 2};
}
Vector3 BattleStage::convertToScreenPos(int32_t x, int32_t y) const {
    const Vector3 cell(static_cast<float>(x) + 0.5f, 0, static_cast<float>(y) + 0.5f);
    // Turns by the negative yaw, and convertToGridPos by the positive one: they must stay
    // opposite. With the centre at the origin and no yaw, cell (0, 0) of a 12 by 20 grid gives
    // (-5.5, 0, -9.5).
    return worldCenter() + MathHelper::RotateVector(worldMin() + cell, -worldAngle());
}
Tuple2 BattleStage::convertToGridPos(const Vector3& pos) const {
    // Takes the same steps backwards: centre off, yaw undone, corner off. The result is not
    // clamped, so a place far outside the grid gives a cell outside it.
    const Vector3 cell = MathHelper::RotateVector(pos - worldCenter(), worldAngle()) - worldMin();
    return {toInteger<int32_t>(cell.x), toInteger<int32_t>(cell.z)};
}

} // namespace game
