#pragma once

#include <memory>
#include <vector>

#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "core/assets/AssetGroupDefinition.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Lets the player choose how much to download, and begin.
class PatchConfirmWindow : public Component {
public:
    struct AssetDownloadOptionData : ITabData {
        AssetDownloadOption option;
        int64_t size; // bytes that are missing for it

        AssetDownloadOptionData(AssetDownloadOption option, int64_t size) : option(option), size(size) {}
        std::string getText() const override;
    };
    using OptionData = std::shared_ptr<AssetDownloadOptionData>;

    Ref<Button> Btn_PatchConfirm;
    Ref<TabMenuGroupWidget> assetDownloadOptionTabs;
    Ref<Label> downloadOptionDesc;

    // Asks, when the operators want it, and gives what is chosen, never none.
    Task<OptionData> ShowConfirmWindow(int32_t lastPatchedDataVersion);

    void onCreate() override;
    COMPONENT

private:
    Routine InitDownloadOptionTabs();
    void OnDownloadOptionChanged(const OptionData& data);
    bool asks(int32_t lastPatchedDataVersion) const;

    std::vector<OptionData> _assetDownloadOptionDatas; // in the order of their numbers
    OptionData _selectedOption;
    bool _patchConfirmPressed = false;
};

} // namespace game
