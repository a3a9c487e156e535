#pragma once

#include <vector>

#include "client/app/loading/UnifiedSceneBase.h"
#include "core/assets/AssetPath.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"

namespace game {

// Where players choose and make characters. The one that they look at stands in front, and some others keep
// him company.
class CharacterScene : public UnifiedSceneBase {
public:
    std::vector<SoundPath> bgmTrack; // its music
    bool randomPlay = false;
    std::vector<Ref<SceneObject>> company; // one of each class, named after it
    std::vector<Ref<SceneObject>> places;  // for the others, behind the one in front

    // Names the class that the player looks at. Characters of the other classes stand around it.
    static void setInFront(const RaceType& race);

    bool autoTeamSelect() const override { return false; }
    Routine onPreLoad(std::function<void()> postloadCallback) override;
    void onPostLoad() override;
    COMPONENT

protected:
    virtual void openWindow() = 0;
};

class SelectScene : public CharacterScene {
public:
    Ref<Image> imgBg; // covers the screen behind all else; may be absent

    SceneType sceneType() const override { return SceneType::SelectScene; }
    void onStart() override;
    COMPONENT

protected:
    void openWindow() override;
};

class CreateScene : public CharacterScene {
public:
    SceneType sceneType() const override { return SceneType::CreateScene; }
    COMPONENT

protected:
    void openWindow() override;
};

} // namespace game
