/*
 * Adds up the bytes of the running downloads by file name and shows the sums as a bar and a text.
 * The download events change files_, and Invalidate() then works out both displays anew from the
 * whole map. OnProgress and large starts make the widget visible through show(), which also undoes
 * the fade that OnDownloadFinished began.
 */
#include "client/assets/download/DownloadStatusWidget.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/StringExtention.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(DownloadStatusWidget, Component, tmp_speed, tmp_progressRate, progress, patchFileList,
         downloadErrorMsg)

DownloadStatusWidget* DownloadStatusWidget::Create() {
    auto* const widget = Templates::make<DownloadStatusWidget>("Ui/DownloadStatusWidget", nullptr);
    if (!widget) return nullptr;
    widget->object()->keepAcrossScenes();
    widget->object()->setActive(false);
    return widget;
}

void DownloadStatusWidget::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { changeText(); }, [this] { toggleFiles(); }, nullptr);
    patchFileList->object()->setActive(false);
    downloadErrorMsg->object()->setActive(false);
    _alphaTween = object()->add<AlphaTween>();
    // The fade must not run by itself: OnDownloadFinished starts it.
    _alphaTween->autoPlay = false;
    _alphaTween->duration = 0.2f;
    _alphaTween->easeType = EaseValue::Method::EaseOut;
    _alphaTween->Reset();
    setSpeed(0, 0);
    setProgress(0);
}

// --- Downloads ---

void DownloadStatusWidget::OnDownloadStarted(const Tasks& tasks) {
    // Complete files leave the sums when new work starts, so the bar does not begin nearly full.
    // Unfinished ones, and those of unknown size, stay with their bytes.
    std::erase_if(files_, [](const auto& entry) {
        const File& file = entry.second;
        return file.size && file.downloaded >= *file.size;
    });
    for (const auto& task : tasks) {
        File& file = files_[task->name()];
        // The first size known is kept, so a later job of the same name with size 0 does not wipe
        // it out.
        if (!file.size) file.size = task->size();
    }
    int64_t total = 0;
    for (const auto& [name, file] : files_) total += file.size.value_or(0);
    if (total >= MinimumDisplaySize) show();
    Invalidate();
}

void DownloadStatusWidget::OnProgress(const std::string& assetName, const std::string& state,
                                      int64_t downloaded) {
    constexpr double errorTime = 2; // seconds for which it stays when the next bytes come
    show();
    if (downloaded > 0 && !_downloadStartTime) _downloadStartTime = FrameLoop::realTime();
    // An error resets the start time, so its message outlives the next bytes by two seconds. If
    // they come at second 12, the first event after second 14 hides it.
    if (_downloadStartTime && FrameLoop::realTime() > *_downloadStartTime + errorTime) {
        downloadErrorMsg->object()->setActive(false);
    }
    UpdatePatchFileStatus(state, assetName);
    if (downloaded == 0) return;
    // A negative count takes bytes back after a failed attempt. A name not seen before gets an
    // entry without a size, which adds nothing to the sums.
    files_[assetName].downloaded += downloaded;
    Invalidate();
}

void DownloadStatusWidget::OnError(const DownloadResult& result) {
    _downloadStartTime.reset();
    downloadErrorMsg->object()->setActive(true);
    downloadErrorMsg->setText(result.ToString());
}

void DownloadStatusWidget::OnDownloadFinished() {
    _alphaTween->Play();
    _downloadStartTime.reset();
    downloadErrorMsg->object()->setActive(false);
}

void DownloadStatusWidget::show() {
    object()->setActive(true);
    _alphaTween->Reset();
}

void DownloadStatusWidget::UpdatePatchFileStatus(const std::string& status, const std::string& assetName) {
    const DataStatus* const known = VersionCheckModule::datastatus();
    // Only names of groups or bundles in the data status reach the list, and none do while there
    // is no data status.
    const bool isFile = known && (known->groups.find(assetName) || known->assets.find(assetName));
    if (isFile) patchFileList->SetStatus(assetName, status);
}

// --- What it shows ---

void DownloadStatusWidget::Invalidate() {
    int64_t total = 0, downloaded = 0;
    for (const auto& [name, file] : files_) {
        total += file.size.value_or(0);
        // Capped for each file, so one that got 120 bytes for a size of 100 cannot make up for
        // another that is behind.
        downloaded += std::min(file.downloaded, file.size.value_or(0));
    }
    setSpeed(downloaded, total);
    // With no known bytes to fetch the bar is full.
    setProgress(total == 0 ? 1 : static_cast<float>(static_cast<double>(downloaded) / total));
}

void DownloadStatusWidget::setProgress(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    progress->setValue(part);
    tmp_progressRate->object()->setActive(part > 0);
    // The cast cuts off the fraction: 0.999 shows as 99%, and 100% appears only at the very end.
    tmp_progressRate->setText(format("{0}%", static_cast<int32_t>(part * 100)));
}

void DownloadStatusWidget::setSpeed(int64_t downloaded, int64_t total) {
    if (total == 0) return tmp_speed->setText("-");
    const double speed = downloaded / std::max(FrameLoop::realTime(), 0.001); // since the game was started
    // Before the first byte the previous text stays.
    if (speed <= 0) return;
    const auto sizeText = [](auto bytes) {
        return StringExtention::SizeSuffix(static_cast<int64_t>(bytes), 1);
    };
    if (speedDisplay() == 0) {
        tmp_speed->setText(sizeText(downloaded) + "/" + sizeText(total));
    } else {
        // Values other than 0 and 1 show a dash, as does -1 while the setting cannot be read yet.
        tmp_speed->setText(speedDisplay() == 1 ? "(" + sizeText(speed) + "/s)" : "-");
    }
}

int32_t DownloadStatusWidget::speedDisplay() {
    if (_speedDisplay < 0 && VersionCheckModule::Instance) {
        _speedDisplay = VersionCheckModule::serverstatus().OdrSetting.SpeedDisplay;
    }
    return _speedDisplay;
}

void DownloadStatusWidget::changeText() {
    // Clicks switch between 0 and 1. From -1 the first click leads to 0, and any larger value also
    // goes back to 0.
    _speedDisplay = _speedDisplay > 0 ? 0 : _speedDisplay + 1;
    Invalidate();
}

void DownloadStatusWidget::toggleFiles() {
    patchFileList->object()->setActive(!patchFileList->object()->activeSelf());
    patchFileList->Refresh();
}

} // namespace game
