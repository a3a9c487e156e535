/*
 * Works out which download options to offer, preselects one and hands back the option that stands
 * in the end. ShowConfirmWindow first has InitDownloadOptionTabs measure the options and fill the
 * tabs; the tabs report through OnDownloadOptionChanged, which sets _selectedOption. Only then can
 * asks judge whether a question is needed, because one of its cases reads the size of that option.
 * The player's choice is kept in ClientSaveData, while the operators' settings come from the
 * server status.
 */
#include "client/login/PatchConfirmWindow.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/download/AssetDownloads.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/VexaVersion.h"
#include "core/text/StringExtention.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PatchConfirmWindow, Component, Btn_PatchConfirm, assetDownloadOptionTabs, downloadOptionDesc)

namespace {

const OdrSetting& settings() {
    return VersionCheckModule::serverstatus().OdrSetting;
}

// The range goes by number, so an option numbered outside these two is neither offered nor
// accepted as the current one.
bool isOption(AssetDownloadOption option) {
    return option >= AssetDownloadOption::Essencial && option <= AssetDownloadOption::FullWithVoice;
}

void choose(AssetDownloadOption option) {
    ClientSaveData::AssetDownloadOption.set(static_cast<int32_t>(option));
}

// The option that is selected at first: that of the operators, if they have set one, else that of the player.
AssetDownloadOption currentOption() {
    auto current = AssetDownloadOption{ClientSaveData::AssetDownloadOption.get()};
    if (current == AssetDownloadOption::None) choose(current = settings().DefaultDownloadOption);
    // The override is not saved: with FullWithVoice saved and Essencial imposed, Essencial is
    // selected now, and FullWithVoice is back once the override goes, unless the player has picked
    // another tab.
    if (settings().OverrideDownloadOption != AssetDownloadOption::None) {
        current = settings().OverrideDownloadOption;
    }
    return isOption(current) ? current : AssetDownloadOption::Essencial;
}

} // namespace

std::string PatchConfirmWindow::AssetDownloadOptionData::getText() const {
    return LocalStringMgr::getString("downloadoption", toText(option)) + "\n" +
           StringExtention::SizeSuffix(size);
}

void PatchConfirmWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_PatchConfirm, [this] {
        _patchConfirmPressed = true;
        AdModuleMgr::eventPatchStart();
    });
}

Task<PatchConfirmWindow::OptionData> PatchConfirmWindow::ShowConfirmWindow(int32_t lastPatchedDataVersion) {
    // Runs even when nothing is asked, since the result is taken from the tabs' selection.
    co_await InitDownloadOptionTabs();
    if (asks(lastPatchedDataVersion)) {
        object()->setActive(true);
        co_await until([this] { return _patchConfirmPressed; });
        object()->setActive(false);
    }
    co_return _selectedOption;
}

bool PatchConfirmWindow::asks(int32_t lastPatchedDataVersion) const {
    switch (settings().GetPatchWindowOption(PlatformUtil::platform)) {
        case PatchWindowOption::ShowEveryDataVersion:
            // With 41 patched last and 42 current it asks; with 42 and 42 it does not. No record
            // reads as 0, which differs from 42 and so asks too.
            return lastPatchedDataVersion != VexaVersion::DataVersion();
        case PatchWindowOption::OnlyShowWhenDownloadNeeded:
            return _selectedOption->size > 0;
        case PatchWindowOption::ShowAlways:
            return true;
        case PatchWindowOption::NeverShow:
            break;
    }
    return false;
}

Routine PatchConfirmWindow::InitDownloadOptionTabs() {
    const AssetDownloadOption current = currentOption();
    _assetDownloadOptionDatas.clear();
    for (const AssetDownloadOption option : EnumUtil<AssetDownloadOption>::GetValues()) {
        // The current option passes even when the others are hidden, so the search below can find
        // it; alone in the list it has index 0.
        if (!isOption(option) || (option != current && !settings().ShowOtherDownloadOptions)) continue;
        const int64_t size = co_await AssetDownloads::get().CalcDownloadSize(option);
        _assetDownloadOptionDatas.push_back(std::make_shared<AssetDownloadOptionData>(option, size));
    }
    const auto selected = std::ranges::find(_assetDownloadOptionDatas, current,
                                            [](const OptionData& each) { return each->option; });
    const auto index = static_cast<int32_t>(selected - _assetDownloadOptionDatas.begin());
    _selectedOption = nullptr; // what the tabs select by themselves is no choice of the player
    assetDownloadOptionTabs->init<AssetDownloadOptionData>(
        [this](const OptionData& data) { OnDownloadOptionChanged(data); }, index, _assetDownloadOptionDatas);
}

void PatchConfirmWindow::OnDownloadOptionChanged(const OptionData& data) {
    // The first call after the reset finds null and saves nothing; later calls find the previous
    // option and save the new one.
    if (std::exchange(_selectedOption, data)) choose(data->option);
    downloadOptionDesc->setText(LocalStringMgr::getString("downloadoptiondesc", toText(data->option)));
}

} // namespace game
