#include <map>

#include "client/assets/bundles/AssetBundleModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/text/LocalStringMgr.h"
#include "core/log/Logger.h"
#include "engine/ui/Label.h"

namespace game {

static Ref<Font> curNationFont;
// By the material that each was copied from and the picture of letters that it names.
static std::map<std::pair<int32_t, int32_t>, std::unique_ptr<Material>> materials;

// The font of a language in the bundle "font".
static std::string fontPath(LanguageType language) {
    switch (language) {
        case LanguageType::Chinese:
            return "Font/china/NotoSansTC-Regular SDF";
        case LanguageType::Chinese_Simple:
            return "Font/china/NotoSansSC-Regular SDF";
        case LanguageType::Thai:
            return "Font/thai/2005_iannnnnMTV SDF";
        case LanguageType::Indonesia:
            return "Font/id/arial SDF";
        case LanguageType::Japanese:
            return "Font/jpn/GenJyuuGothic-P-Medium SDF";
        default:
            return "Font/kor/nanumgothicB SDF";
    }
}

void LocalStringMgr::RefreshNationFont() {
    const AssetBundleModule* const module = AssetBundleModule::Instance;
    IAssetBundleManager* const bundles = module ? module->GetBundleMgr() : nullptr;
    const bool isThere =
        bundles && AssetBundleUtil::HasDataStatus() && AssetBundleUtil::AssetUrls().contains("font");
    curNationFont = isThere ? bundles->LoadAsset<Font>("font", fontPath(CurLang())) : nullptr;
}

Font* LocalStringMgr::getFont() {
    return curNationFont;
}

static Material* findMaterial(const Material& sharedMaterial, Texture& atlasTex) {
    std::unique_ptr<Material>& material = materials[{sharedMaterial.id(), atlasTex.id()}];
    if (!material) {
        material = sharedMaterial.copy();
        material->set(Material::mainTexture, TextureSlot{&atlasTex});
    }
    return material.get();
}

// A label's material may name the picture of its font's letters. It then gets one that names the new font's.
void LocalStringMgr::ChangeFont(Label* txt) {
    if (!curNationFont) return;
    Texture* const letters = curNationFont->atlas;
    if (!letters) {
        Logger::Warning(format("The Font Atlas Texture of the Font Asset {0} assigned to {1} is missing.",
                               curNationFont->name(), txt->object()->name));
    } else if (const Material* const shared = txt->material) {
        if (shared->texture().texture != letters) txt->material = findMaterial(*shared, *letters);
    }
    txt->font = curNationFont;
}

void LocalStringMgr::ClearMaterials() {
    materials.clear();
}

} // namespace game
