#pragma once

#include <map>

#include "client/assets/download/IDownloadStatusHandler.h"
#include "engine/objects/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// How far the downloads are: a bar, the bytes or, after a click, the speed, and what went wrong last.
class DownloadStatusWidget : public Component, public IDownloadStatusHandler {
public:
    static constexpr int64_t MinimumDisplaySize = 2'000'000; // bytes for which it is shown before any arrive

    Ref<Label> tmp_speed, tmp_progressRate, downloadErrorMsg;
    Ref<Slider> progress;

    // One of its own, which stays when the scene changes. It is hidden until something is downloaded.
    static DownloadStatusWidget* Create();

    void OnDownloadStarted(const Tasks& tasks) override;
    void OnDownloadFinished() override { object()->setActive(false); }
    void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) override;
    void OnError(const DownloadResult& result) override;

    void onCreate() override;
    COMPONENT

private:
    struct File {
        int64_t size = 0, downloaded = 0;
    };
    void refresh();
    std::string speedText(int64_t downloaded, int64_t total) const;
    void changeText();

    std::map<std::string, File> files_;
    int32_t speedDisplay_ = 0; // 0 for the bytes, 1 for those of each second
    double startTime_ = 0;     // seconds of game time
};

} // namespace game
