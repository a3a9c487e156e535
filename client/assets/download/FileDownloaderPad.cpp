/*
 * Fetches a pack through the platform's asset delivery and watches the request until it is done,
 * fails or falls silent. DownloadGroupFile wraps the actual loop and turns exceptions into
 * results. Both share downloaded_, the bytes told so far, which each progress event raises and a
 * failure takes back. Unpacking looks the pack up again by its tag.
 */
#include "client/assets/download/FileDownloaderPad.h"

#include "client/app/status/DataStatus.h"
#include "client/assets/download/PatchFileStatus.h"
#include "client/assets/packs/GroupFileSourcePackFile.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "engine/device/AssetDelivery.h"
#include "engine/loop/FrameLoop.h"

namespace game {

static constexpr double longestSilence = 60; // seconds without a new byte

FileDownloaderPad::FileDownloaderPad(const GroupUrl& groupUrl, std::string tag, int64_t expectedLength)
    : groupUrl_(groupUrl), tag_(std::move(tag)), expectedLength_(expectedLength) {}

Task<DownloadResult> FileDownloaderPad::DownloadGroupFile(TaskToken taskToken) {
    DownloadResult result;
    try {
        result = co_await DoDownloadGroupFile(taskToken);
    } catch (const std::exception& e) {
        Logger::Warning(e.what());
        result = DownloadResult::Exception(e);
    }
    if (result.HasError()) {
        // Takes back all bytes told in this attempt. If 300 of 1000 were told, -300 goes out, and
        // the next attempt counts from 0 again.
        taskToken.LoadStep(groupUrl_.name, toText(PatchFileStatus::DownloadFailed), -downloaded_);
        downloaded_ = 0;
    }
    co_return result;
}

Task<DownloadResult> FileDownloaderPad::DoDownloadGroupFile(TaskToken taskToken) {
    double lastProgressedTime = FrameLoop::realTime();
    Logger::Log("FileDownloaderPad.Download " + tag_ + " starting");
    const std::unique_ptr<AssetDelivery::Request> request = AssetDelivery::get().retrieve(tag_);
    if (!request) co_return DownloadResult::Error("Pad.Failed");
    DownloadProgressEventArgs progress;
    const auto tell = [&](float fraction) {
        progress.SetDownloadedBytes(toText(request->state()), fraction, expectedLength_, downloaded_);
        DownloadProgressChanged(progress);
    };
    while (!request->isDone()) {
        taskToken.ThrowIfCancellationRequested();
        tell(request->progress());
        // Only new bytes restart the clock, not a change of state, so waiting for Wi-Fi counts as
        // silence too.
        if (progress.downloadedBytes != 0) lastProgressedTime = FrameLoop::realTime();
        const bool isSilent = FrameLoop::realTime() - lastProgressedTime > longestSilence;
        if (request->state() == AssetDeliveryState::Failed || isSilent) {
            co_return DownloadResult::Error("Pad.Failed");
        }
        const bool waitsForWifi = request->state() == AssetDeliveryState::WaitingForWifi;
        // The flag is cleared as the question is asked, so later rounds of the loop do not repeat
        // it. It is left alone until the request really waits for Wi-Fi.
        if (waitsForWifi && std::exchange(ShowCellularDataConfirmation_, false)) {
            co_await AssetDelivery::get().askForCellularData();
        }
        co_await realSeconds(0.5);
    }
    // The loop may end between two looks at the progress, so this tells the bytes still
    // outstanding.
    tell(1);
    Logger::Log("FileDownloaderPad.Download " + tag_ + " completed");
    // A finished request is not enough: unpacking needs the location, so its absence counts as a
    // failure.
    co_return AssetDelivery::get().find(tag_) ? DownloadResult::Success
                                              : DownloadResult::Error("PAD.AssetLocationNull");
}

IGroupDownloader::UnpackTaskCreator FileDownloaderPad::GetUnpackTaskCreator(const GroupUrl& groupUrl) {
    const auto location = AssetDelivery::get().find(tag_);
    // Without a location there is no task to create, and the caller gets an empty creator.
    if (!location) return nullptr;
    const auto& files = GroupFileSourcePackFile::DefaultFileSystem;
    // The pack is read where the delivery put it, starting at an offset within that file.
    return GroupFileSourcePackFile::toMakeReady({groupUrl, location->path, files, location->offset}, false);
}

} // namespace game
