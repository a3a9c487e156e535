#include "client/assets/download/DownloadStatusWidget.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/StringExtention.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(DownloadStatusWidget, Component, tmp_speed, tmp_progressRate, downloadErrorMsg, progress)

DownloadStatusWidget* DownloadStatusWidget::Create() {
    auto* const widget = Templates::make<DownloadStatusWidget>("Ui/DownloadStatusWidget", nullptr);
    if (!widget) return nullptr;
    widget->object()->keepAcrossScenes();
    widget->object()->setActive(false);
    return widget;
}

void DownloadStatusWidget::onCreate() {
    speedDisplay_ = VersionCheckModule::serverstatus().OdrSetting.SpeedDisplay;
    GUIHelper::AddButtonHandler(object(), [this] { changeText(); });
    downloadErrorMsg->object()->setActive(false);
    refresh();
}

void DownloadStatusWidget::OnDownloadStarted(const Tasks& tasks) {
    std::erase_if(files_, [](const auto& file) { return file.second.downloaded >= file.second.size; });
    for (const auto& task : tasks) files_.try_emplace(task->name(), File{task->size()});
    startTime_ = FrameLoop::realTime();
    int64_t total = 0;
    for (const auto& [name, file] : files_) total += file.size;
    if (total >= MinimumDisplaySize) object()->setActive(true);
    refresh();
}

void DownloadStatusWidget::OnProgress(const std::string& assetName, const std::string&, int64_t downloaded) {
    object()->setActive(true);
    if (downloaded > 0) downloadErrorMsg->object()->setActive(false);
    const auto file = files_.find(assetName);
    if (file != files_.end()) file->second.downloaded += downloaded;
    refresh();
}

void DownloadStatusWidget::OnError(const DownloadResult& result) {
    downloadErrorMsg->object()->setActive(true);
    downloadErrorMsg->setText(result.ToString());
}

void DownloadStatusWidget::refresh() {
    int64_t total = 0, downloaded = 0;
    for (const auto& [name, file] : files_) {
        total += file.size;
        downloaded += std::min(file.downloaded, file.size);
    }
    const float part = total == 0 ? 0 : static_cast<float>(static_cast<double>(downloaded) / total);
    progress->setValue(part);
    tmp_speed->setText(speedText(downloaded, total));
    tmp_progressRate->object()->setActive(part > 0);
    tmp_progressRate->setText(format("{0}%", static_cast<int32_t>(part * 100)));
}

std::string DownloadStatusWidget::speedText(int64_t downloaded, int64_t total) const {
    if (total == 0) return "-";
    if (speedDisplay_ == 0) {
        return StringExtention::SizeSuffix(downloaded) + " / " + StringExtention::SizeSuffix(total);
    }
    const double seconds = std::max(FrameLoop::realTime() - startTime_, 0.001);
    return StringExtention::SizeSuffix(static_cast<int64_t>(downloaded / seconds)) + "/s";
}

void DownloadStatusWidget::changeText() {
    speedDisplay_ = speedDisplay_ == 0;
    refresh();
}

} // namespace game
