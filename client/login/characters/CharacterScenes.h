#pragma once

#include <vector>

#include "client/app/loading/UnifiedSceneBase.h"
#include "core/assets/AssetPath.h"

namespace game {

// Where players choose a character, with music that goes on when they make a new one.
class SelectScene : public UnifiedSceneBase {
public:
    std::vector<SoundPath> bgmTrack;
    bool randomPlay = false;

    SceneType sceneType() const override { return SceneType::SelectScene; }
    bool autoTeamSelect() const override { return false; }
    Routine onPreLoad(std::function<void()> postloadCallback) override;
    void onPostLoad() override { setSceneLoaded(); }
    COMPONENT

protected:
    virtual void openWindow();
};

// Where they make a new one.
class CreateScene : public SelectScene {
public:
    SceneType sceneType() const override { return SceneType::CreateScene; }
    COMPONENT

protected:
    void openWindow() override;
};

} // namespace game
