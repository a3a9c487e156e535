/*
 * Fetches one file from a web or "file:" address into saveAs_ and tells its progress on the way.
 * DownloadFile wraps DoDownloadWhole, which owns the request and turns standard exceptions into
 * results, while follow polls that request until it is done, stopped or silent for too long. These
 * steps share downloaded_, so that a failure can take back what was told. The unpack task works on
 * the saved file and so is to be asked for after the download.
 */
#include "client/assets/download/FileDownloaderWeb.h"

#include <algorithm>

#include "client/app/status/DataStatus.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/assets/download/PatchFileStatus.h"
#include "client/assets/packs/GroupFileSourcePackFile.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "engine/device/Input.h"
#include "engine/loop/FrameLoop.h"
#include "engine/web/Web.h"

namespace game {

namespace {

constexpr double maxSilence = 60;                 // seconds without a new byte
constexpr int64_t mostUnnamed = int64_t{1} << 30; // bytes of a file whose size nobody knows

std::string withProtocol(const std::string& url) {
    if (url.starts_with("https://") || url.starts_with("file:")) return url;
    constexpr std::string_view plain = "http://";
    return "https://" + (url.starts_with(plain) ? url.substr(plain.size()) : url);
}

// Whether a tester has asked the download to stop.
bool isStoppedByPlayer() {
    return Input::isHeld(Key::leftShift) || Input::touches().size() == 5;
}

} // namespace

// The AssetUrl is kept as a reference, so it has to outlive this downloader.
FileDownloaderWeb::FileDownloaderWeb(const AssetUrl& assetUrl, std::string url, std::filesystem::path saveAs,
                                     int64_t expectedLength)
    : assetUrl_(assetUrl),
      url_(withProtocol(url)),
      saveAs_(std::move(saveAs)),
      expectedLength_(expectedLength) {}

Task<DownloadResult> FileDownloaderWeb::DownloadGroupFile(TaskToken taskToken) {
    StepTime::check("patch", "FileDownloader.DownloadGroup " + saveAs_.string());
    return DownloadFile(std::move(taskToken));
}

Task<DownloadResult> FileDownloaderWeb::DownloadFile(TaskToken taskToken) {
    if (taskToken.IsCancellationRequested()) co_return DownloadResult::Canceled;
    const DownloadResult result = co_await DoDownloadWhole(taskToken);
    if (result.HasError()) {
        // The negative count cancels the earlier reports: after 3000 told bytes, -3000 brings the
        // sum back to 0. The reset below keeps a later failure from taking the same bytes back
        // twice.
        taskToken.LoadStep(assetUrl_.name, toText(PatchFileStatus::DownloadFailed), -downloaded_);
        downloaded_ = 0;
    }
    co_return result;
}

Task<DownloadResult> FileDownloaderWeb::DoDownloadWhole(TaskToken taskToken) {
    try {
        create_directories(saveAs_.parent_path());
        // An expected length of 5000 gives a limit of 5000 bytes; a length of 1 or less counts as
        // unknown and gives 2^30.
        const int64_t most = isLengthKnown() ? expectedLength_ : mostUnnamed;
        const WebDownload request(url_, saveAs_, static_cast<std::size_t>(most));
        // The request lives in this coroutine, which waits here, so the bare pointer stays valid
        // for as long as follow runs.
        const DownloadResult result = co_await follow(&request, taskToken);
        co_return result;
    } catch (const std::filesystem::filesystem_error& e) {
        // This handler has to stand before the one for std::exception, its base class, or an
        // unwritable folder would lose its reason for not trying again.
        Logger::Warning(e.what());
        co_return DownloadResult::Error(e.what(), HopelessDownloadException::noRoom);
    } catch (const std::exception& e) {
        Logger::Warning(e.what());
        co_return DownloadResult::Exception(e);
    }
}

// Some servers, and what stands on the way to them, do not tell the size.
float FileDownloaderWeb::fractionOf(const WebDownload& request) const {
    const float told = request.fraction();
    if (told > 0 || !isLengthKnown()) return told;
    // With 300 of 1200 expected bytes this gives 0.25; 1500 bytes would give 1.25 and are held at
    // 1.
    const double part = static_cast<double>(request.received()) / static_cast<double>(expectedLength_);
    return static_cast<float>(std::min(part, 1.0));
}

const char* FileDownloaderWeb::whyHopeless(const WebReply& reply) const {
    if (reply.isUnwritten) return HopelessDownloadException::noRoom;
    // Status 0 counts as gone for "file:" addresses alone. Null tells the caller that no hopeless
    // cause was found, as with status 500.
    const bool isGone = reply.status == 404 || (url_.starts_with("file:") && reply.status == 0);
    return isGone ? HopelessDownloadException::isGone : nullptr;
}

Task<DownloadResult> FileDownloaderWeb::follow(const WebDownload* request, TaskToken taskToken) {
    DownloadProgressEventArgs progress;
    double lastProgressedTime = FrameLoop::realTime();
    int64_t received = 0;
    for (;;) {
        const bool isDone = request->isDone();
        if (isDone && !request->reply().error.empty()) {
            co_return DownloadResult::Error(request->reply().error, whyHopeless(request->reply()));
        }
        // Stop and cancellation count only while the transfer runs, so a file that is already
        // complete is still reported as a success.
        if (!isDone && isStoppedByPlayer()) co_return DownloadResult::Canceled;
        if (!isDone) taskToken.ThrowIfCancellationRequested();

        progress.SetDownloadedBytes("Web", isDone ? 1 : fractionOf(*request), expectedLength_, downloaded_);
        DownloadProgressChanged(progress);
        if (isDone) co_return DownloadResult::Success;
        if (request->received() != received) lastProgressedTime = FrameLoop::realTime();
        received = request->received();
        // If the last new byte was seen at second 100, a check at 160 still waits and one at 160.5
        // gives up. Slow transfers go on, since each new byte seen restarts the time.
        if (FrameLoop::realTime() - lastProgressedTime > maxSilence)
            co_return DownloadResult::Error("Web.Failed");
        co_await realSeconds(0.5);
    }
}

IGroupDownloader::UnpackTaskCreator FileDownloaderWeb::GetUnpackTaskCreator(const GroupUrl& groupUrl) {
    return GroupFileSourcePackFile::toMakeReady({groupUrl, saveAs_});
}

} // namespace game
