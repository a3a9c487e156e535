#pragma once

#include <string>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Label.h"

namespace game {

// The files of a download and what happens to each.
class PatchFileListWidget : public Component {
public:
    struct PatchFileInfo {
        std::string name, status;
    };

    Ref<SmartGrid> patchFileGrid;

    // A new file comes last, all others stay where they are.
    void SetStatus(const std::string& name, const std::string& status);
    void Refresh(); // only while it is shown

    COMPONENT

private:
    std::vector<PatchFileInfo> _infoList;
};

class PatchFileListItem : public Component, public IView<PatchFileListWidget::PatchFileInfo> {
public:
    Ref<Label> assetName, status;

    void Set(const PatchFileListWidget::PatchFileInfo& info, bool force) override;
    COMPONENT
};

} // namespace game
