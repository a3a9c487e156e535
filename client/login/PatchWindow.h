#pragma once

#include "client/app/modules/TaskToken.h"
#include "client/assets/download/DownloadStatusWidget.h"
#include "client/login/PatchConfirmWindow.h"
#include "client/login/StoryWindow.h"
#include "client/ui/windows/IPatchGame.h"

namespace game {

template <class T>
class ModuleBase;

// The part of the login scene that brings the game up to date and then starts it: downloads, and the modules
// that every client has.
class PatchWindow : public Component, public IDownloadStatusHandler {
public:
    Ref<StoryWindow> storyWindow; // may be absent
    Ref<IPatchGame> fishingGame;  // may be absent
    Ref<PatchConfirmWindow> patchConfirm;
    Ref<Label> status; // what goes on
    Ref<DownloadStatusWidget> downloadStatusWidget;

    // Whether all went well. If not, the player has been told.
    Task<bool> StartPatch(TaskToken taskToken);

    // The version of the data that was complete last; 0 for none.
    static int32_t ReadLastPatchedDataVersion();
    static void WriteLastPatchedDataVersion(int32_t dataVersion);

    // --- What the scene passes on from the modules ---
    void OnPreload(const ModuleBase<void>& module);
    void OnPostload(const ModuleBase<void>&) {}
    void OnLog(const std::string& text);

    void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) override;

    void onCreate() override;
    void onDestroy() override;
    COMPONENT

private:
    Routine showStory();
    void OnStoryBundleLoaded();
    void OnClose();
    Task<bool> DoPatch(AssetDownloadOption option, TaskToken taskToken);
    Task<bool> download(AssetDownloadOption option, TaskToken taskToken);
    void followDownloads(bool follow);
};

} // namespace game
