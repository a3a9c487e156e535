#pragma once

#include "client/events/fishing/FishingGameBase.h"

namespace game {

// Fishing for those who wait for a download. It invites the player first, and leaves him in peace until he
// wants to.
class FishingGame : public FishingGameBase {
public:
    Ref<Button> btnFullPopup; // the invitation
    Ref<Label> tmp_fullPopupGold;
    Ref<SceneObject> playing;      // the scene, and all else that is there once he fishes
    Ref<SceneObject> storyLoading; // hidden for the game; may be absent
    Ref<SceneObject> objDownloadComplete;
    Ref<Button> btnDownloadComplete; // on to the game
    float firstWait = 5;             // seconds until the first cast

    // The download is done. The player has a moment to see it.
    void OnPatchCompleted() override;
    COMPONENT

protected:
    void Init() override;
    void open() override;
    void close() override;
    void ResetGame() override;

private:
    void begin();
    Routine closeSoon();
};

} // namespace game
