/*
 * Works out what a character wears and puts it on him once its bundles are loaded. Dress sorts the
 * items by slot, has BuildEquipInfos choose one part of each kind, waits for MakeReadyAsync, then
 * gives him a body if he lacks one and lets him wear the parts. The first part of a kind wins, so
 * the order of sources decides: items, then the race's default meshes, then its default weapon.
 */
#include "client/battle/presentation/character/Factory.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/pools/FactoryResourceCreator.h"
#include "core/log/Logger.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/models/PartType.h"
#include "records/team/items/ItemSchema.h"

namespace game {

// --- What he wears ---

static int32_t slotOf(const ItemSchema* item) {
    const ItemData* const data = item ? Data::GetItemData(ItemType{item->type}) : nullptr;
    return data ? static_cast<int32_t>(data->slot) : 0;
}
bool Factory::compareItemSlot(const ItemSchema* l, const ItemSchema* r) {
    if (!l || !r) Logger::Error(format("l:{0} r:{1}", l != nullptr, r != nullptr));
    return slotOf(l) < slotOf(r);
}

static bool has(const std::vector<EquipInfo>& parts, PartType type) {
    return std::ranges::find(parts, type, &EquipInfo::partType) != parts.end();
}
static void add(std::vector<EquipInfo>& parts, const EquipInfo& part) {
    if (!has(parts, part.partType)) parts.push_back(part);
}
static void add(std::vector<EquipInfo>& parts, PartType type, const ResourcePath& path,
                const List<std::string>& attachto = {}) {
    // An empty path adds nothing, so a later source can still fill this kind.
    if (path.isEmpty() || has(parts, type)) return;
    EquipInfo& part = parts.emplace_back();
    part.partType = type;
    part.resrcPath = path;
    part.attachto = attachto;
}

// Whether an item brings anything that the others have not.
static bool isNew(const std::vector<EquipInfo>& parts, const List<EquipInfo>& added) {
    return std::ranges::any_of(added, [&](const EquipInfo& each) {
        // A facial animation makes an item count even when its other parts are taken.
        return each.partType == PartType::FacialAni ||
               (!has(parts, each.partType) && !each.resrcPath.isEmpty());
    });
}

Factory::Outfit Factory::BuildEquipInfos(const ChrData& chrData, const Items& items) {
    Outfit outfit;
    std::vector<EquipInfo>& parts = outfit.parts;
    for (const auto& item : items) {
        const ItemData* const data = item ? Data::GetItemData(ItemType{item->type}) : nullptr;
        const List<EquipInfo>* const added = data ? data->getEquip(chrData.id) : nullptr;
        if (!added || !isNew(parts, *added)) continue;
        for (const EquipInfo& part : *added) {
            // A part with an empty path goes in too and holds its kind. An item with a body and an
            // empty hand thus keeps the race's own hand out, and the erasing below then leaves no
            // hand at all.
            add(parts, part);
            if (part.partType == PartType::Weapon) outfit.weaponData = {data->weaponType2, item->strengthen};
        }
    }
    if (chrData.defaultmeshes().present()) {
        const DefaultMeshes& own = *chrData.defaultmeshes();
        add(parts, PartType::Head, own.head);
        add(parts, PartType::Face, own.face);
        add(parts, PartType::Body, own.body);
        add(parts, PartType::Hand, own.hand);
        add(parts, PartType::Foot, own.foot);
        add(parts, PartType::Weapon, own.weapon, own.weaponAttachTo);
    }
    if (chrData.defaultWeapon().present()) add(parts, *chrData.defaultWeapon());
    std::erase_if(parts,
                  [](const EquipInfo& part) { return part.resrcPath.isEmpty() && part.facialAni.empty(); });
    std::ranges::sort(parts, {}, &EquipInfo::partType);
    return outfit;
}

// --- His body ---

namespace {

// Shown in place of a character while his model is loaded.
class LoadingEffect {
public:
    explicit LoadingEffect(SceneObject* parent)
        : effect_(BattleResourcePool::getAvailableInstance(
              ResourcePath(VersionCheckModule::serverstatus().OdrSetting.LoadingEffectPath), parent)) {}
    // Runs when the coroutine ends, so the effect goes back to the pool without a call of its own.
    ~LoadingEffect() { BattleResourcePool::poolResource(effect_); }
    LoadingEffect(const LoadingEffect&) = delete;
    LoadingEffect& operator=(const LoadingEffect&) = delete;

private:
    Pooled effect_;
};

// Takes its arguments by value, because they must outlive the wait.
Routine MakeReadyAsync(ResourcePath modelPath, std::vector<EquipInfo> parts, Ref<SceneObject> parent) {
    std::vector<std::string> bundles;
    const auto add = [&](const ResourcePath& path) {
        const bool isKnown = std::ranges::find(bundles, path.bundle()) != bundles.end();
        if (!path.isEmpty() && !isKnown) bundles.push_back(path.bundle());
    };
    add(modelPath);
    for (const EquipInfo& part : parts) add(part.resrcPath);
    // With everything loaded the effect does not appear even for a moment.
    if (AssetLoader::HasBundlesLoaded(bundles)) co_return;
    const LoadingEffect effect(parent);
    co_await AssetLoader::MakeReady(bundles);
}

} // namespace

Routine Factory::Dress(Ref<Character> chr, Items items) {
    // Stable, because among items of one slot the earlier wins.
    std::ranges::stable_sort(items,
                             [](const auto& l, const auto& r) { return compareItemSlot(l.get(), r.get()); });
    const Outfit outfit = BuildEquipInfos(chr->chrData, items);
    // Empty for a character who has a body; MakeReadyAsync skips empty paths.
    const ResourcePath modelPath =
        chr->hasBody() ? ResourcePath() : FactoryResourceCreator::pathOf(chr->chrData);
    co_await MakeReadyAsync(modelPath, outfit.parts, chr->model);
    // Asked again after the wait, during which another call may have given him a body.
    if (!chr->hasBody()) {
        if (BattleResourcePool* const pool = BattleResourcePool::Instance) {
            // Offered before the instance is asked for, so that the pool knows how to make this
            // model.
            pool->OfferCreator(modelPath, std::make_shared<FactoryResourceCreator>(chr->chrData));
        }
        chr->OnModelLoaded(BattleResourcePool::getAvailableInstance(modelPath, chr->model));
    }
    chr->wear(outfit.parts, outfit.weaponData ? &*outfit.weaponData : nullptr);
}

} // namespace game
