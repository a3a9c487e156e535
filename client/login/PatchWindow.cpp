/*
 * Takes the client from the download question to the default modules, and keeps the player busy
 * meanwhile. StartPatch drives it: the confirm window yields an option, the story is fetched and
 * shown if there is something to download, then DoPatch downloads the rest and adds the modules.
 * While downloads run, this window and its status widget are both registered with AssetDownloads,
 * and followDownloads takes them off again. The patched version is written only after DoPatch
 * succeeds, so a failed patch leaves the old number. Failed downloads are reported through
 * ModuleManager; a cancelled one just gives false.
 */
#include "client/login/PatchWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/app/status/DataStatus.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/download/AssetDownloads.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "client/assets/download/PatchFileStatus.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalData.h"
#include "client/login/LoginScene.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "core/settings/VexaVersion.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/texts/LoginStoryTable.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(IPatchGame, Component)
AUTHORED(PatchWindow, Component, optional(storyWindow), optional(fishingGame), patchConfirm, status,
         downloadStatusWidget)

// --- What was patched last ---

static std::filesystem::path lastPatchedFile() {
    return Folders::data / "lastpatched.dataversion";
}

// A missing file, or one whose reading throws, gives 0, the value for no finished patch; trim
// drops a line break around the number.
int32_t PatchWindow::ReadLastPatchedDataVersion() {
    int32_t version = 0;
    try {
        if (exists(lastPatchedFile())) tryParse(trim(FileUtil::readText(lastPatchedFile())), version);
    } catch (const std::exception& e) {
        Logger::Warning(e.what()); // then it is patched again
    }
    return version;
}

// A full disk does not matter here: the downloads are complete.
void PatchWindow::WriteLastPatchedDataVersion(int32_t dataVersion) {
    FrameLoop::guarded("the patched version",
                       [=] { FileUtil::writeText(lastPatchedFile(), toText(dataVersion)); });
}

// --- The patch ---

void PatchWindow::onCreate() {
    patchConfirm->object()->setActive(false);
    downloadStatusWidget->object()->setActive(false);
    if (storyWindow) storyWindow->object()->setActive(false);
    if (fishingGame) fishingGame->object()->setActive(false);
}

void PatchWindow::onDestroy() {
    // Leaves ModuleManager without a handler, so that module events are no longer passed on to a
    // window that is gone.
    ModuleManager::SetEventHandler(nullptr);
}

Task<bool> PatchWindow::StartPatch(TaskToken taskToken) {
    Logger::Debug("PatchWindow.Refresh()");
    StepTime::start("PatchWindow");
    StepTime::check("PatchWindow", "refresh");
    const auto selected = co_await patchConfirm->ShowConfirmWindow(ReadLastPatchedDataVersion());
    // Music, game and story are for a real download; with size 0 the steps go straight on to
    // DoPatch, which still has to add the modules.
    if (selected->size > 0 && LoginScene::instance()) LoginScene::instance()->resetPlayBgmTrack();
    if (selected->size > 0 && fishingGame) fishingGame->Show(true);
    // Comes before the story, so that the handlers are already registered when its files are
    // fetched.
    followDownloads(true);
    if (selected->size > 0 && storyWindow) co_await showStory();
    const bool done = co_await DoPatch(selected->option, taskToken);
    if (done) WriteLastPatchedDataVersion(VexaVersion::DataVersion());
    // Asks the game itself, not the size, since OnProgress may have opened it as well. The wait
    // lasts until the game is hidden.
    if (fishingGame && fishingGame->object()->activeSelf()) {
        fishingGame->OnPatchCompleted();
        co_await until([this] { return !fishingGame->object()->activeSelf(); });
    }
    if (done) OnClose(); // only now: the game is a part of it
    co_return done;
}

void PatchWindow::OnClose() {
    object()->setActive(false);
    if (!storyWindow) return;
    // The story is cleared and the voices are stopped before the bundle is unloaded, so that they
    // do not use what is being taken away.
    storyWindow->clearStoryObject();
    SoundPlayer::StopVoiceAll();
    if (AssetBundleModule::Instance)
        AssetBundleModule::Instance->UnloadAssetBundle(StoryWindow::BundleName, true, true);
}

// --- The story ---

// Downloads the story first, so that the player has something to look at while the rest comes.
Routine PatchWindow::showStory() {
    try {
        std::vector<std::string> needed{StoryWindow::BundleName, "cab_binlocaldata"};
        co_await AssetLoader::MakeReady(std::move(needed));
        const DataStatus* const files = VersionCheckModule::datastatus();
        const AssetUrl* const pages = files ? files->assets.find(StoryWindow::BundleName) : nullptr;
        // Only an entry that is still not downloaded holds the story back; without a file list or
        // an entry there is nothing to check, and it begins.
        if (!pages || pages->IsDownloaded()) OnStoryBundleLoaded();
    } catch (const OperationCanceledException&) {
        // A cancellation ends StartPatch as well; other failures cost only the story.
        throw;
    } catch (const std::exception& e) { // the patch goes on without it
        Logger::Exception(e, "PatchWindow");
    }
}

void PatchWindow::OnStoryBundleLoaded() {
    const auto rows = LocalData::loadTable<LoginStoryTable>(LocalData::CurLanguage())->GetAll();
    storyWindow->object()->setActive(true);
    storyWindow->Init({rows.begin(), rows.end()});
    storyWindow->ShowBtns();
    storyWindow->PlayStep(0);
}

Task<bool> PatchWindow::DoPatch(AssetDownloadOption option, TaskToken taskToken) {
    const bool isThere = co_await download(option, taskToken);
    if (!isThere || ModuleManager::HasError()) co_return false;
    co_await ModuleManager::AddDefaultModules(taskToken);
    status->object()->setActive(false);
    StepTime::check("PatchWindow", "step ends");
    co_return true;
}

Task<bool> PatchWindow::download(AssetDownloadOption option, TaskToken taskToken) {
    bool isThere = false;
    try {
        co_await AssetDownloads::get().DownloadAssetBundles(option, taskToken);
        isThere = true;
    } catch (const OperationCanceledException&) { // nobody waits for it any more
    } catch (const HopelessDownloadException& e) {
        ModuleManager::Error("Exception", e.what(), ErrorNextAction::ReloadLoginScene);
    } catch (const std::exception& e) {
        Logger::Exception(e, "PatchWindow");
        if (!ModuleManager::HasError()) {
            ModuleManager::Error("Exception", "Failed to download patch files",
                                 ErrorNextAction::ReloadLoginScene);
        }
    }
    // Reached on success and after each of the catches above, so the handlers come off before the
    // modules are added.
    followDownloads(false);
    co_return isThere;
}

void PatchWindow::followDownloads(bool follow) {
    // Only switching on touches the status line: after the downloads it stays visible for the
    // module names, until DoPatch hides it.
    if (follow) {
        status->object()->setActive(true);
        status->setText(patchStatusText(toText(PatchFileStatus::Waiting)));
    }
    downloadStatusWidget->object()->setActive(follow);
    for (IDownloadStatusHandler* each : {static_cast<IDownloadStatusHandler*>(this),
                                         static_cast<IDownloadStatusHandler*>(downloadStatusWidget.get())}) {
        follow ? AssetDownloads::get().AddHandler(each) : AssetDownloads::get().RemoveHandler(each);
    }
}

// --- What goes on ---

void PatchWindow::OnPreload(const ModuleBase<>& module) {
    status->setText(module.Name());
}

void PatchWindow::OnLog(const std::string& text) {
    status->setText(patchStatusText(text));
}

void PatchWindow::OnProgress(const std::string&, const std::string& state, int64_t downloaded) {
    // When the measured size was 0, StartPatch leaves the game closed; the first bytes that arrive
    // open it here. An empty state keeps the text as it is.
    if (downloaded > 0 && fishingGame && !fishingGame->object()->activeSelf()) fishingGame->Show(true);
    if (!state.empty()) status->setText(patchStatusText(state));
}

} // namespace game
