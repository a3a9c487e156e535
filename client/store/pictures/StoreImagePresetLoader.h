#pragma once

#include <string>
#include <unordered_map>

#include "client/app/modules/ModuleBase.h"
#include "client/store/pictures/StoreImageTemplate.h"

namespace game {

// Makes the pictures of store entries that consist of several.
class StoreImagePresetLoader : public ModuleBase<StoreImagePresetLoader> {
public:
    using Picture = PooledPart<StoreImageTemplate>;

    // Below the parent, in its middle. None, and a line in the log, where preset or template are missing.
    // UITemplatePool takes it back.
    static Picture Load(const std::string& presetId, SceneObject* parent);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { presets_.clear(); }

private:
    const StoreImagePreset* GetPreset(const std::string& presetId);

    std::unordered_map<std::string, Ref<StoreImagePreset>> presets_;
};

} // namespace game
