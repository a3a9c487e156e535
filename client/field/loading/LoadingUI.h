#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/app/loading/SceneType.h"
#include "client/assets/download/IDownloadStatusHandler.h"
#include "client/ui/lock/LockUI.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class FieldData;

// The loading screen: it covers the change from one scene to the next, and carries it out. Each place has its
// own picture and tips. The screen stays when scenes change.
class LoadingUI : public Component, public IDownloadStatusHandler {
public:
    // --- What to load: SceneLoader says it ---
    inline static std::string LoadingLevel = "Map_001"; // the scene's name
    inline static SceneType LoadingSceneType = SceneType::None;
    inline static const FieldData* LoadingFieldData = nullptr; // of a battle
    inline static std::string GlobalServerAddr;                // where the field is; empty: the own server
    static void setLoadingLevel(SceneType sceneType, const std::string& level, const FieldData* fieldData,
                                const std::string& globalServerAddr);
    // For developers: the finished screen stays until Escape is pressed.
    inline static bool TestLoadingPause = false;

    Ref<SceneObject> defaultView; // shown while the place has no picture
    Ref<Image> sprite;            // in it
    Ref<SceneObject> additionalView;
    Ref<SceneObject> labelObject; // the tip
    Ref<Label> label_front;
    Ref<Slider> gauge;
    std::vector<TexturePath> imgs; // for fields without a picture

    // Begins, in place of what it still does.
    void StartLoad();
    // A battle begins on the map that is there: the screen, if it is shown, goes once that is ready.
    void finishLoad();
    // On the way to a battle the line was lost: the server will say anew where the character is.
    void giveUpBattle();
    bool isLoading() const { return bool(flow_); }

    void setProgress(float r); // 0 to 1
    // Shows the picture and a tip of the place. False when it has no picture.
    bool setTransition();

    void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) override;
    void onEnable() override;
    COMPONENT

private:
    void run(Routine steps);
    Routine guarded(Routine steps);

    Routine loadInternal(SceneType sceneType, std::string level);
    static Routine awaitCharacter();
    Routine returnToField();
    Routine LoadLoginScene(std::string level);
    Routine LoadLevel(std::string level);
    Routine bringMap(std::string level);
    Routine offerWayBack();
    void stopOffering();
    Routine showScene(SceneType sceneType);
    void showPicture(ResourcePath path);
    void showTip(const std::string& key);
    void coverScreen() const;

    Running flow_;
    std::shared_ptr<LockUI::LockState> lock_; // while it works
    Running offering_;
    bool isAsking_ = false;   // whether the player wants to go back
    double lastProgress_ = 0; // when the last bytes of the map came
    std::string tip_;
    ResourcePath picture_; // the place's, empty for none
    Ref<SceneObject> transition_;
};

} // namespace game
