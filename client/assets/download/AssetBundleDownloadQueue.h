#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <memory>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "client/assets/download/IDownloadStatusHandler.h"
#include "client/assets/download/IGroupDownloader.h"
#include "client/net/ReceiverList.h"
#include "engine/objects/Component.h"

namespace game {

class GroupFileSourceProvider;

// Brings bundles and group packs to this device and unpacks them, a few at once. What fails goes back to the
// end of its queue, until it succeeds. Each file is taken once, however often it is added.
//
// Where that cannot help, because the server has the file no more or none can be written, all of it rests
// until somebody waits for it again. Only the story is left out then: the game does without it.
class AssetBundleDownloadQueue : public Component {
public:
    // The last one that was made.
    inline static Ref<AssetBundleDownloadQueue> instance;

    // Makes the queue on an object of its own, which stays when the scene changes. All downloads end with it.
    // At least one download and one unpacking may run at once.
    static AssetBundleDownloadQueue* Create(int32_t maxDownloadTaskCount, int32_t maxUnpackTaskCount);

    // Each hears of all downloads until it leaves or is destroyed. Nothing happens while there is no queue.
    static void AddHandler(IDownloadStatusHandler* handler);
    static void RemoveHandler(IDownloadStatusHandler* handler);

    // Adds a file to the queue, unless it is here already.
    void AddAsset(AssetUrl& assetUrl);
    void AddGroup(GroupUrl& groupUrl, GroupFileSourceProvider& provider, bool isDownloaded);
    // Work on what has come.
    void AddUnpack(GroupUrl& groupUrl, IGroupDownloader::UnpackTaskCreator taskCreator);
    void AddRecompress(AssetUrl& assetUrl, std::filesystem::path saveAs);
    // Call it when a downloaded file is damaged: it is downloaded once more. One that is on its way stays so.
    static void Forget(const AssetUrl& assetUrl);

    Routine WaitForEnd(); // until all is here; throws HopelessDownloadException when it rests

    // --- What the jobs tell ---
    void LoadStep(const std::string& assetName, const std::string& state, int64_t downloaded);
    void Error(const DownloadResult& result);

private:
    using Job = std::shared_ptr<IDownloadTask>;
    struct Work {
        std::deque<Job> remaining; // not started yet
        std::vector<Job> running;
        int32_t maxCount = 2; // that run at once

        bool isOver() const { return remaining.empty() && running.empty(); }
        bool has(const AssetUrl& url) const;
        void FinishCompletedTasks();
    };

    Routine tellEnd(Answer<const char*> ended); // with rests_
    Routine workOff(Work* work, double delay);
    Routine run(Job job);
    // Whether the failure counts: the story's absence does not.
    bool weigh(const Job& job, const DownloadResult& failure);
    // False for what did not come by this queue.
    bool downloadAgain(const AssetUrl& url);

    const char* rests_ = nullptr; // why: a HopelessDownloadException. Null while it works
    ReceiverList<Ref<IDownloadStatusHandler>> handlers_;
    Work downloads_, unpacks_;
    std::unordered_map<const AssetUrl*, Job> downloadSet_; // all that were ever taken
    std::unordered_set<const AssetUrl*> unpackSet_;
    std::unordered_map<const AssetUrl*, int32_t> damaged_; // how often each has come so
};

} // namespace game
