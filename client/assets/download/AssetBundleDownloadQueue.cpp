/*
 * Works off two queues side by side, one of downloads and one of unpacking. Create starts a loop
 * for each, which looks every tenth of a second for finished jobs and a free place. A job runs
 * inside run, which turns exceptions into results and lets weigh or downloadAgain decide whether
 * it returns to its queue, ends, or brings everything to rest. That rest is the shared rests_:
 * while it is set the loops start nothing, and WaitForEnd clears it. downloadSet_ and unpackSet_
 * remember what was added, so adding a file again does nothing until its entry is erased.
 */
#include "client/assets/download/AssetBundleDownloadQueue.h"

#include <algorithm>
#include <cmath>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/DamagedDownloadException.h"
#include "client/assets/download/DownloadTasks.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/assets/download/PatchFileStatus.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/objects/SceneObject.h"

namespace game {

AssetBundleDownloadQueue* AssetBundleDownloadQueue::Create(int32_t maxDownloadTaskCount,
                                                           int32_t maxUnpackTaskCount) {
    SceneObject* const object = SceneObject::create("AssetBundleDownloadQueue");
    object->keepAcrossScenes();
    auto* const queue = object->add<AssetBundleDownloadQueue>();
    // With a limit of zero no job would ever start, and WaitForEnd would not return while one is
    // queued.
    queue->downloads_.maxCount = std::max(maxDownloadTaskCount, 1);
    queue->unpacks_.maxCount = std::max(maxUnpackTaskCount, 1);
    queue->start(queue->workOff(&queue->downloads_, 0));
    // Unpacking begins ten seconds later than the downloads; what is added before that waits in
    // its queue.
    queue->start(queue->workOff(&queue->unpacks_, 10));
    instance = queue;
    return queue;
}

// --- Jobs ---

void AssetBundleDownloadQueue::AddAsset(AssetUrl& assetUrl) {
    if (assetUrl.IsDownloaded() || &assetUrl == VersionCheckModule::GetManifestUrl()) return;
    // The key is the address, not the name, so the same object has to be passed each time and has
    // to live as long as the entry. The entry stays after a success.
    const auto [entry, isNew] = downloadSet_.try_emplace(&assetUrl);
    if (!isNew) return;
    entry->second = std::make_shared<AssetBundleDownloadTask>(assetUrl);
    downloads_.remaining.push_back(entry->second);
}

void AssetBundleDownloadQueue::AddGroup(GroupUrl& groupUrl, GroupFileSourceProvider& provider,
                                        bool isDownloaded) {
    if (groupUrl.IsDownloaded()) return;
    const auto [entry, isNew] = downloadSet_.try_emplace(&groupUrl);
    if (!isNew) return;
    entry->second = std::make_shared<GroupDownloadDownloadTask>(groupUrl, provider, isDownloaded);
    downloads_.remaining.push_back(entry->second);
}

void AssetBundleDownloadQueue::AddUnpack(GroupUrl& groupUrl,
                                         IGroupDownloader::UnpackTaskCreator taskCreator) {
    if (!unpackSet_.insert(&groupUrl).second) return;
    unpacks_.remaining.push_back(std::make_shared<UnpackTask>(groupUrl, std::move(taskCreator)));
}

void AssetBundleDownloadQueue::AddRecompress(AssetUrl& assetUrl, std::filesystem::path saveAs) {
    if (!unpackSet_.insert(&assetUrl).second) return;
    unpacks_.remaining.push_back(std::make_shared<CreateLocalBundleFileTask>(assetUrl, std::move(saveAs)));
}

void AssetBundleDownloadQueue::Forget(const AssetUrl& assetUrl) {
    // A file that is queued or running is left alone. Otherwise both entries must go: with the one
    // in unpackSet_ left, the new download would not be unpacked.
    if (!instance || instance->downloads_.has(assetUrl) || instance->unpacks_.has(assetUrl)) return;
    instance->downloadSet_.erase(&assetUrl);
    instance->unpackSet_.erase(&assetUrl);
}

Routine AssetBundleDownloadQueue::WaitForEnd() {
    const IDownloadStatusHandler::Tasks waiting(downloads_.remaining.begin(), downloads_.remaining.end());
    handlers_.each([&](IDownloadStatusHandler& each) { each.OnDownloadStarted(waiting); });
    // Must come before tellEnd starts, which would otherwise end at once with the old reason. It
    // also lets both loops take jobs again.
    rests_ = nullptr;
    const Answer<const char*> ended;
    startForLife(tellEnd(ended));
    if (const char* const reason = co_await ended) throw HopelessDownloadException(reason);
}

// Goes on when whoever waits is gone: the downloads do so, too.
Routine AssetBundleDownloadQueue::tellEnd(Answer<const char*> ended) {
    co_await until([this] { return rests_ || (downloads_.isOver() && unpacks_.isOver()); });
    handlers_.each([](IDownloadStatusHandler& each) { each.OnDownloadFinished(); });
    ended(rests_);
}

// --- Work ---

Routine AssetBundleDownloadQueue::workOff(Work* work, double delay) {
    if (delay > 0) co_await realSeconds(delay);
    for (;;) {
        // Finished jobs leave first, which frees their places for this pass. A pass starts one job
        // at most, so a queue starts about ten a second. During a rest, running jobs still come to
        // their end.
        work->FinishCompletedTasks();
        if (!rests_ && !work->remaining.empty() &&
            static_cast<int32_t>(work->running.size()) < work->maxCount) {
            // A copy, since pop_front destroys the element in the queue.
            const Job job = work->remaining.front();
            work->remaining.pop_front();
            work->running.push_back(job);
            start(run(job));
        }
        co_await realSeconds(0.1);
    }
}

bool AssetBundleDownloadQueue::Work::has(const AssetUrl& url) const {
    const auto isAbout = [&url](const Job& job) { return &job->url() == &url; };
    return std::ranges::any_of(remaining, isAbout) || std::ranges::any_of(running, isAbout);
}

void AssetBundleDownloadQueue::Work::FinishCompletedTasks() {
    std::vector<Job> stillRunning;
    for (const Job& job : running) {
        DownloadResult result;
        if (!job->GetResult(result)) {
            stillRunning.push_back(job);
        } else if (result.HasError()) {
            // Back to the end, behind the others. A job whose result has no error is dropped here,
            // also where run has cleared the error on purpose.
            remaining.push_back(job);
        }
    }
    running = std::move(stillRunning);
}

// Seconds until a file that arrived damaged is asked for again. The first time the line may be to blame; when
// it happens again the server's own file is damaged, and somebody has to replace it.
static double pauseAfter(int32_t damaged) {
    constexpr double longest = 60; // seconds
    // Gives 0 seconds for the first time, then 1, 2, 4 and so on, doubling up to 32 at the
    // seventh; the eighth would be 64 and is cut to 60.
    return damaged < 2 ? 0 : std::min(std::ldexp(1.0, damaged - 2), longest);
}

Routine AssetBundleDownloadQueue::run(Job job) {
    // A job that is tried again still has its last result, and FinishCompletedTasks would take it
    // for finished while it runs.
    job->result_.reset();
    TaskToken token;
    token.onProgress = [this, job](const std::string& name, const std::string& state, int64_t bytes) {
        // Adds up what was reported, so that downloadAgain can take it back from the progress.
        job->told_ += bytes;
        LoadStep(name, state, bytes);
    };
    token.onDownloadError = [this](const DownloadResult& result) { Error(result); };
    DownloadResult result;
    bool isDamaged = false;
    try {
        result = co_await job->Run(token, this);
    } catch (const DamagedDownloadException& e) {
        Logger::Warning(e.what());
        result = DownloadResult::Exception(e);
        isDamaged = true;
    } catch (const std::exception& e) {
        Logger::Warning(e.what());
        result = DownloadResult::Exception(e);
    }
    if (isDamaged) {
        co_await realSeconds(pauseAfter(++damaged_[&job->url()]));
        // Once the file is queued for download again, this job counts as done. If it is not, the
        // error stands and the job returns to its own queue.
        if (downloadAgain(job->url())) result = {};
    } else if (result.HasError()) {
        ++job->failures_;
        // Waits 1, 2, 3 and 4 seconds after the first four failures in a row, ten in all before
        // weigh gives up on a missing file.
        if (result.hopeless) co_await realSeconds(job->failures_); // a file may be on its way to the server
        if (!weigh(job, result)) result = {};
    } else {
        job->failures_ = 0;
    }
    // Set last, after all pauses: until then the job holds its place among the running ones, so
    // the queue is not over, and weigh can still find it there.
    job->result_ = result;
}

bool AssetBundleDownloadQueue::weigh(const Job& job, const DownloadResult& failure) {
    constexpr int32_t patience = 4; // attempts
    if (job->failures_ == 1) {
        Logger::Warning(format("{0} is tried again until it succeeds: {1}", job->name(), failure.error));
    }
    const bool isUnpacked = std::ranges::find(unpacks_.running, job) != unpacks_.running.end();
    // A failed unpacking is put down to lack of room, but only from the fourth attempt on. A
    // download that reports noRoom itself brings the rest at once, other hopeless reasons at the
    // fourth failure, and a failure without a reason never does.
    const char* const reason = isUnpacked ? HopelessDownloadException::noRoom : failure.hopeless;
    const bool isHopeless =
        failure.hopeless == HopelessDownloadException::noRoom || (reason && job->failures_ >= patience);
    if (!isHopeless) return true;
    // Gives the job a fresh count for when somebody waits again; its error stands, so it goes back
    // to its queue meanwhile.
    job->failures_ = 0;
    if (reason == HopelessDownloadException::isGone) {
        if (job->name() == "story") return false;
        AssetBundleUtil::IsOutdated = true;
    }
    Logger::Error(format("{0} cannot come: {1}", job->name(), failure.error));
    rests_ = reason;
    return true;
}

bool AssetBundleDownloadQueue::downloadAgain(const AssetUrl& url) {
    const auto download = downloadSet_.find(&url);
    // The order matters: the entry in unpackSet_ is erased only if this queue downloaded the file.
    // Erasing it lets the file be added for unpacking again.
    if (download == downloadSet_.end() || unpackSet_.erase(&url) == 0) return false;
    const Job& job = download->second;
    // Takes the reported bytes back: after 500 were told, the handlers hear -500 and the count
    // restarts at 0.
    LoadStep(url.name, toText(PatchFileStatus::DownloadFailed), -std::exchange(job->told_, 0));
    downloads_.remaining.push_back(job);
    return true;
}

// --- Whoever shows it ---

void AssetBundleDownloadQueue::AddHandler(IDownloadStatusHandler* handler) {
    // Removed first, so that a handler added twice is not told everything twice.
    RemoveHandler(handler);
    if (instance) instance->handlers_.add(handler);
}

void AssetBundleDownloadQueue::RemoveHandler(IDownloadStatusHandler* handler) {
    if (!instance) return;
    instance->handlers_.remove([handler](const IDownloadStatusHandler& each) { return &each == handler; });
}

void AssetBundleDownloadQueue::LoadStep(const std::string& assetName, const std::string& state,
                                        int64_t downloaded) {
    handlers_.each([&](IDownloadStatusHandler& each) { each.OnProgress(assetName, state, downloaded); });
}

void AssetBundleDownloadQueue::Error(const DownloadResult& result) {
    handlers_.each([&](IDownloadStatusHandler& each) { each.OnError(result); });
}

} // namespace game
