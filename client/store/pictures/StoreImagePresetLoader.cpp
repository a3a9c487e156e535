/*
 * Builds a store picture from two assets: a preset that says what to show and a pooled template
 * that has the places for it. Load fetches the preset through the cache of GetPreset, borrows the
 * template that it names and lets Set fill it.
 */
#include "client/store/pictures/StoreImagePresetLoader.h"

#include "client/assets/loading/AssetLoader.h"
#include "client/store/pictures/StoreImagePreset.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"

namespace game {

AUTHORED_RECORD(StoreImagePreset::StoreImagePresetElem, texturePath, iconType, iconId)
AUTHORED_RECORD(StoreImagePreset, storeImagePresetElems, templateId)
AUTHORED(StoreImageTemplate, UIPooledObject, storeImageTemplateElems)

void StoreImageTemplate::Set(const StoreImagePreset& preset) {
    // Pictures and places are matched by index. With two pictures and four places, places 2 and 3
    // are hidden; pictures beyond the last place are left out.
    const auto& elems = preset.storeImagePresetElems;
    for (std::size_t i = 0; i < storeImageTemplateElems.size(); ++i) {
        Image* const image = storeImageTemplateElems[i];
        if (!EngineHelper::setActive(image, i < elems.size())) continue;
        const auto& elem = elems[i];
        GUIHelper::setSprite(
            image, elem.iconId.empty() ? elem.texturePath : IconManager::getIcon(elem.iconType, elem.iconId));
    }
}

const StoreImagePreset* StoreImagePresetLoader::GetPreset(const std::string& presetId) {
    const auto [found, isNew] = presets_.try_emplace(presetId);
    Ref<StoreImagePreset>& preset = found->second;
    // A failed load leaves an empty entry behind. Later calls find it and try to load again, but
    // isNew is then false, so the error is logged once per id until DoRelease clears the map.
    if (!preset) {
        preset = AssetLoader::LoadSettingsAsset<StoreImagePreset>(ResourcePath("Shop/Preset/" + presetId));
        if (!preset && isNew) Logger::Error("No picture preset: " + presetId);
    }
    return preset;
}

StoreImagePresetLoader::Picture StoreImagePresetLoader::Load(const std::string& presetId,
                                                             SceneObject* parent) {
    const StoreImagePreset* const preset = Instance ? Instance->GetPreset(presetId) : nullptr;
    if (!preset) return {};
    const ResourcePath path("Ui/Shop/" + preset->templateId);
    const auto picture = UITemplatePool::getPoolObject<StoreImageTemplate>(path, parent);
    if (picture) {
        Rect::of(*picture->object()).anchoredPosition = {};
        picture->Set(*preset);
    } else {
        Logger::Error("No picture template: " + preset->templateId);
    }
    return picture;
}

} // namespace game
