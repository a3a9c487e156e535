/*
 * Checks what the download widget shows by calling its handler methods directly, so no queue and
 * no download is involved. begin() announces files with their sizes, OnProgress() then adds or
 * takes back bytes for one of them, and the tests read the texts, the bar and the list. Between
 * the calls the engine runs some frames, since showing, fading and holding depend on time. The
 * expected sizes count 1024 bytes to a KB.
 */
#include "client/assets/download/DownloadStatusWidget.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "core/text/StringExtention.h"
#include "engine/loop/FrameLoop.h"
#include "tests/support/Finish.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestTexts.h"
#include "tests/support/login/StatusFile.h"

namespace game {
namespace {

// Stands for a file to come, with a name and a size; Run() would end at once without doing
// anything.
class Job : public IDownloadTask {
public:
    Job(std::string name, int64_t size) : size_(size) { url_.name = std::move(name); }
    AssetUrl& url() const override { return url_; }
    int64_t size() const override { return size_; }
    Task<DownloadResult> Run(TaskToken, Ref<AssetBundleDownloadQueue>) override { co_return {}; }

private:
    // Mutable because url() is const and still hands out a reference that can be changed.
    mutable AssetUrl url_;
    const int64_t size_;
};

class DownloadStatusWidgetTest : public testing::Test {
protected:
    DownloadStatusWidgetTest() {
        Folders::program = sampleDataDir().parent_path();
        writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}})");
        // The status file is written before the module is added, and the widget is made when the
        // module is ready.
        finish(engine, ModuleManager::AddModule<VersionCheckModule>());
        widget = DownloadStatusWidget::Create();
    }
    void begin(const std::vector<std::pair<std::string, int64_t>>& files) {
        IDownloadStatusHandler::Tasks tasks;
        for (const auto& [name, size] : files) tasks.push_back(std::make_shared<Job>(name, size));
        widget->OnDownloadStarted(tasks);
    }
    bool isShown() const { return widget->object()->activeSelf(); }
    std::string texts() const { return widget->tmp_speed->text + " " + widget->tmp_progressRate->text; }

    TestEngine engine;
    DownloadStatusWidget* widget;
};

TEST_F(DownloadStatusWidgetTest, SumsUpWhatCameAndFades) {
    begin({{"a", 300'000}, {"b", 300'000}});
    EXPECT_FALSE(isShown()) << "it may be over in a moment";
    // Even a report of 0 bytes brings the widget up; the start alone did not.
    widget->OnProgress("a", "Downloading", 0);
    EXPECT_TRUE(isShown());
    EXPECT_FALSE(widget->tmp_progressRate->object()->activeSelf());
    engine.frames(30);
    // Of the 400,000 bytes, 300,000 count, the size of "a". That is 293.0 KB of 585.9 KB, or half
    // of the total.
    widget->OnProgress("a", "Downloading", 400'000);
    EXPECT_EQ(texts(), "293.0 KB/585.9 KB 50%") << "more than its size counts as that";
    // All 400,000 are taken back and leave "a" at 0, so the 300,000 that follow fill it exactly.
    widget->OnProgress("a", "DownloadFailed", -400'000);
    EXPECT_EQ(widget->progress->value(), 0);
    widget->OnProgress("a", "Done", 300'000);
    widget->OnProgress("b", "Done", 300'000);
    EXPECT_EQ(texts(), "585.9 KB/585.9 KB 100%");
    widget->OnDownloadFinished();
    EXPECT_TRUE(isShown());
    // It is still there right after the end and has to be gone eight frames later.
    engine.frames(8);
    EXPECT_FALSE(isShown());

    begin({{"c", 2'000'000}});
    EXPECT_TRUE(isShown());
    // Half of the new file's 2,000,000. With the 600,000 bytes of "a" and "b" still counted it
    // would be 1.6 of 2.6 million, about 61%.
    widget->OnProgress("c", "Downloading", 1'000'000);
    EXPECT_EQ(widget->tmp_progressRate->text, "50%") << "the old files are forgotten";
}

TEST_F(DownloadStatusWidgetTest, AnErrorStaysUntilTheDownloadGoesOn) {
    begin({{"a", 5'000'000}});
    widget->OnError(DownloadResult::Error("HTTP 503"));
    const auto* const error = widget->downloadErrorMsg->object();
    // Comes too early to hide the error, which gets some time to be read; the same report 70
    // frames later does hide it.
    widget->OnProgress("a", "Downloading", 1000);
    EXPECT_TRUE(error->activeSelf());
    engine.frames(70);
    widget->OnProgress("a", "Downloading", 1000);
    EXPECT_FALSE(error->activeSelf());
}

TEST_F(DownloadStatusWidgetTest, AClickChangesTheTextAndAHoldShowsTheFiles) {
    auto status = std::make_unique<DataStatus>();
    // One name is known as a bundle and one as a group. "unknown" is neither, and so gets no row
    // in the list below.
    status->assets.add("a", {});
    status->groups.add("b", {});
    AssetBundleUtil::Init(std::move(status));
    begin({{"a", 2'000'000}, {"b", 2'000'000}});
    engine.frames(30);
    widget->OnProgress("a", "Waiting", 1'000'000);
    // 1,000,000 bytes are 976.6 KB, and the 4,000,000 of both files are 3.8 MB.
    EXPECT_EQ(widget->tmp_speed->text, "976.6 KB/3.8 MB");
    engine.click(widget->tmp_speed->object());
    const double now = FrameLoop::realTime();
    const std::string speed = StringExtention::SizeSuffix(static_cast<int64_t>(1'000'000 / now), 1);
    EXPECT_EQ(widget->tmp_speed->text, "(" + speed + "/s)") << "since the game was started";
    engine.click(widget->tmp_speed->object());
    EXPECT_EQ(widget->tmp_speed->text, "976.6 KB/3.8 MB");

    const TestTexts texts;
    widget->OnProgress("b", "Extracting", 0);
    widget->OnProgress("a", "Done", 0);
    widget->OnProgress("unknown", "Done", 0);
    const auto rows = [this] {
        std::string rows;
        // No text stands for a hidden list, which is what the second hold is expected to leave.
        if (!widget->patchFileList->object()->activeSelf()) return rows;
        for (const auto* each : widget->patchFileList->object()->allInTree<PatchFileListItem>()) {
            rows += each->assetName->text + " " + each->status->text + "|";
        }
        return rows;
    };
    const Vector2 place = Rect::of(*widget->tmp_speed->object()).center();
    for (const char* shown : {"a Done|b Extracting|", ""}) {
        Pointer::press(place);
        // Thirty frames make this a hold and not a click, which would switch the text instead. The
        // first hold opens the list and the next one closes it.
        engine.frames(30);
        Pointer::release();
        engine.frames(1);
        EXPECT_EQ(rows(), shown);
    }
    // The status lies in statics, which the fixture does not reset.
    AssetBundleUtil::StaticInit();
}

} // namespace
} // namespace game
