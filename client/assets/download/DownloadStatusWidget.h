#pragma once

#include <map>
#include <optional>

#include "client/assets/download/IDownloadStatusHandler.h"
#include "client/assets/download/PatchFileListWidget.h"
#include "client/ui/motion/AlphaTween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// How far the downloads are: a bar, the bytes or, after a click, the speed, and what went wrong last. Holding
// it shows the files. It fades once all are here.
class DownloadStatusWidget : public Component, public IDownloadStatusHandler {
public:
    static constexpr int64_t MinimumDisplaySize = 2'000'000; // bytes for which it is shown before any arrive

    Ref<Label> tmp_speed, tmp_progressRate;
    Ref<Slider> progress;
    Ref<PatchFileListWidget> patchFileList;
    Ref<Label> downloadErrorMsg;

    // One of its own, which stays when the scene changes. It is hidden until something is downloaded.
    static DownloadStatusWidget* Create();

    void OnDownloadStarted(const Tasks& tasks) override;
    void OnDownloadFinished() override;
    void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) override;
    void OnError(const DownloadResult& result) override;

    void onCreate() override;
    COMPONENT

private:
    struct File {
        std::optional<int64_t> size; // none before its job is known
        int64_t downloaded = 0;
    };
    void show();
    void Invalidate();
    void setProgress(float part);
    void setSpeed(int64_t downloaded, int64_t total);
    int32_t speedDisplay();
    void changeText();
    void toggleFiles();
    void UpdatePatchFileStatus(const std::string& status, const std::string& assetName);

    std::map<std::string, File> files_;
    Ref<AlphaTween> _alphaTween;
    int32_t _speedDisplay = -1;               // 0 for the bytes, 1 for those of each second; -1: not read yet
    std::optional<double> _downloadStartTime; // when the first bytes came
};

} // namespace game
