/*
 * Walks from a field or a character to the models, effects, sounds and bundles they use, and tells
 * a visitor of each. Two visitors make use of that walk: one collects the names of bundles for a
 * level, the other queues a loading job per asset. The queue fills completely while the walk runs,
 * and only then does run() start working it off in several lanes. Whatever the tables do not know
 * is skipped, so a gap in the data does not stop the rest.
 */
#include "client/field/loading/FieldDataResourceHelper.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <memory>
#include <type_traits>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/loading/FieldVoiceSettings.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "core/log/Logger.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "data/characters/ChrData.h"
#include "data/characters/looks/SeqTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/projectiles/ProjectileTable.h"

namespace game {

using FieldDataResourceHelper::IVisitor;

namespace {

// Adds a value unless the list has it already. Gives whether it was added.
template <class T>
bool addOnce(std::vector<T>& list, const std::type_identity_t<T>& value) {
    // Searches the whole list, which keeps the order of first arrival. T is taken from the list
    // alone, so a value of another path type may convert to the list's type.
    if (std::ranges::count(list, value) > 0) return false;
    list.push_back(value);
    return true;
}

// --- From a field to its assets ---

void visitSound(IVisitor& visitor, const SoundPath& path) {
    if (!path.isEmpty()) visitor.VisitSound(path);
}

void visitEffects(IVisitor& visitor, const EffectPath& path, std::initializer_list<const char*> keys) {
    for (const char* const key : keys) {
        // An effect is looked up by its path and one key, and few paths have all the keys that
        // callers try, so a miss is normal.
        const EffectData* const effect = EffectTable::findEffectData(EffectId(path, Text(key)));
        if (!effect) continue;
        // Up to three assets belong to one effect: its own and the two of its line. Unused ones
        // are empty and must not reach the visitor.
        for (const ResourcePath& path :
             {effect->eff, effect->lineEffectData.eff1, effect->lineEffectData.eff2}) {
            if (!path.isEmpty()) visitor.VisitResource(path);
        }
        for (const SoundPathUnit& each : effect->sounds) visitSound(visitor, each.sound);
    }
}

void visitSkill(IVisitor& visitor, const SkillData& skill) {
    // A skill without a projectile, or with a name that the table lacks, goes straight on to its
    // operations.
    const ProjectileData* const projectile =
        skill.projectile ? Data::ProjectileTable()->Get(skill.projectile->projectileName) : nullptr;
    if (projectile) visitEffects(visitor, projectile->effPath, {"proxy", "explosion", "sub", "sub1"});
    // Each of the three operations may be absent. The effect path depends on the operation, so it
    // is asked for anew each time.
    for (const auto& operation : {skill.oper0, skill.oper1, skill.operSelf}) {
        if (!operation) continue;
        visitEffects(visitor, skill.getEffPath(*operation),
                     {"state", "shieldhit", "summon", "explosion", "hit", "dot"});
    }
}

void VisitSoundId(IVisitor& visitor, const std::string& id) {
    if (const SoundData* const sound = Data::SoundTable()->Get(id)) visitSound(visitor, sound->path);
}

// --- Bundles ---

class BundleCollectVisitor : public IVisitor {
public:
    std::vector<std::string> Bundles; // each once

    void VisitModel(const ResourcePath& path) override { VisitBundle(path.bundle()); }
    void VisitResource(const ResourcePath& path) override { VisitBundle(path.bundle()); }
    void VisitSound(const SoundPath& path) override { VisitBundle(path.bundle()); }
    // The other visits end here too, so assets that share a bundle add its name once.
    void VisitBundle(const std::string& name) override { addOnce(Bundles, name); }
};

// --- Loading ahead ---

Routine reserveModel(ResourcePath path) {
    const Ref<ObjectAsset> model = co_await AssetLoader::LoadSceneObjectAsync(path, false, true);
    // A model that fails to load is only logged. The routine ends normally, and its lane goes on
    // to the next job.
    if (!model) Logger::Error(path.path() + " animationres is null");
}

Routine reserveSound(SoundPath path) {
    co_await AssetLoader::PreloadAudio(path);
    // Checked after the wait, since the player may be absent by then; the audio has been preloaded
    // in either case.
    if (SoundPlayer::Instance) SoundPlayer::Instance->reserveSound(path);
}

class ResourceReserveVisitor : public IVisitor {
public:
    void VisitModel(const ResourcePath& path) override {
        // The job runs long after this visit returns, so it captures the path by value; a
        // reference would dangle.
        add(path, [path] { return reserveModel(path); });
    }
    void VisitResource(const ResourcePath& path) override {
        add(path, [path] { return BattleResourcePool::reserveAsync(path, 1, true); });
    }
    void VisitSound(const SoundPath& path) override {
        add(path, [path] { return reserveSound(path); });
    }

    // The large pictures of the maps that players open there.
    void addMaps(const FieldData& field) {
        // The world map is queued for every field, the region's map only if the field names one.
        const TexturePath world("minimap/world.jpg"), region = field.minimap;
        add(world, [world] { return AssetLoader::PreloadSprite(world); });
        if (region) add(region, [region] { return AssetLoader::PreloadSprite(region, "_large"); });
    }

    // Several at once, since each waits for another thread.
    Routine run(TaskToken taskToken) {
        taskToken.ThrowIfCancellationRequested();
        // Without a loader there is nothing to run the lanes on, so the queue is left untouched
        // and the routine ends without an error.
        if (!AssetLoader::Instance) co_return;
        struct ClearAtEnd {
            std::shared_ptr<Jobs> jobs;
            // Runs on every way out, also when a wait throws or this routine is destroyed. Lanes
            // that are still going then find an empty queue and stop after their present job.
            ~ClearAtEnd() { jobs->clear(); }
        } const end{jobs_};
        std::vector<Running> lanes;
        for (int i = 0; i < 8; ++i) {
            // Each lane shares ownership of the queue, so it stays valid even if the visitor is
            // gone first. With 20 jobs, 8 start, and each lane that gets free takes the next one.
            lanes.push_back(AssetLoader::Instance->startForLife(workOff(jobs_, taskToken)));
        }
        for (const Running& lane : lanes) co_await lane;
        // Canceled lanes just stop, without throwing. This check turns that into the exception
        // that callers expect, so that a partial load does not pass for a complete one.
        taskToken.ThrowIfCancellationRequested();
    }

private:
    using Jobs = std::deque<std::function<Routine()>>;

    void add(const AssetPath& path, std::function<Routine()> job) {
        // Paths of all kinds share one list, so the first visit of a path decides which job loads
        // it and later ones add nothing.
        if (addOnce(known_, path)) jobs_->push_back(std::move(job));
    }
    // Static and with its parameters by value, so that the lane holds all it needs in its own
    // frame and never touches the visitor.
    static Routine workOff(std::shared_ptr<Jobs> jobs, TaskToken taskToken) {
        while (!jobs->empty() && !taskToken.IsCancellationRequested()) {
            // The job is taken off the queue before the wait, so no other lane can get it too. It
            // stays in the frame until its routine ends, which keeps the captured path alive. The
            // queue has no lock: lanes must take turns on one thread, changing over only at a
            // wait.
            const auto job = std::move(jobs->front());
            jobs->pop_front();
            co_await job();
        }
    }

    const std::shared_ptr<Jobs> jobs_ = std::make_shared<Jobs>();
    std::vector<AssetPath> known_;
};

} // namespace

void FieldDataResourceHelper::visit(IVisitor& visitor, const ChrData& character) {
    ResourcePath animations, mesh;
    character.GetBaseModelPaths(animations, mesh);
    // Either path may be empty, for example when the character has no mesh of its own.
    for (const ResourcePath& path : {animations, mesh}) {
        if (!path.isEmpty()) visitor.VisitModel(path);
    }
    EffectTable::reserve(EffectPath::makeBundleName(character.id)); // also those that it has while it lives
    // A character without sequences still gets its skills visited below.
    if (const auto* const sequences = Data::SeqTable()->GetSeqs(character.GetSeqId())) {
        for (const auto& [name, sequence] : *sequences) {
            visitEffects(visitor, sequence.effPath, {"0", "1", "2", "3", "4", "5"});
            for (const SoundPath& sound :
                 {sequence.sound1, sequence.sound2, sequence.sound3, sequence.sound4}) {
                visitSound(visitor, sound);
            }
        }
    }
    for (const SkillData* const skill : Data::SkillTable()->GetSkills(character.GetSkillId())) {
        visitSkill(visitor, *skill);
    }
}

void FieldDataResourceHelper::visit(IVisitor& visitor, const FieldData& field, const RegionSetting& edition) {
    // Gathers the characters first, so that ten NPCs of one race cost one walk through its
    // sequences and skills. Empty points and unknown races are left out.
    std::vector<const ChrData*> people;
    for (const auto& point : field.npcs) {
        const ChrData* const character = point ? Data::GetChrData(point->race) : nullptr;
        if (character) addOnce(people, character);
    }
    for (const ChrData* const character : people) visit(visitor, *character);
    VisitSoundId(visitor, field.bgmid);
    for (const std::string& sound : field.ambients) VisitSoundId(visitor, sound);
    // Only the voices depend on the edition. They must stay last, since this return would cut off
    // whatever came after them.
    if (!edition.downloadVoiceOnMapLoading) return;
    const std::string voices = FieldVoiceSettings::Instance().FindVoiceBundle(field.id);
    if (!voices.empty()) visitor.VisitBundle(voices);
}

std::vector<std::string> FieldDataResourceHelper::GetBundlesForLevel(const std::string& level,
                                                                     const RegionSetting& edition) {
    BundleCollectVisitor visitor;
    const std::string map = "map_" + toLower(level);
    // Put in before the walk, so that the map's own bundles lead the list and a later visit cannot
    // add them again. For the level "Town" they are "map_town" and "map_town_battlestages".
    visitor.Bundles = {map, map + "_battlestages"};
    for (const FieldData* const field : Data::FieldTable()->FindFieldDatasByLevel(level)) {
        visit(visitor, *field, edition);
    }
    return visitor.Bundles;
}

Routine FieldDataResourceHelper::ReserveForField(const FieldData* field, TaskToken taskToken) {
    ResourceReserveVisitor visitor;
    // The field must not be null. Voice bundles found on this walk have no effect, because this
    // visitor keeps the empty VisitBundle of its base.
    visit(visitor, *field);
    visitor.addMaps(*field);
    // The visitor lives in this routine's frame, so waiting here keeps it and its queue until the
    // lanes are done.
    co_await visitor.run(std::move(taskToken));
}

Routine FieldDataResourceHelper::ReserveForHero(const ChrData* character, TaskToken taskToken) {
    ResourceReserveVisitor visitor;
    // Takes the same way as for a field's people, but queues no maps.
    visit(visitor, *character);
    co_await visitor.run(std::move(taskToken));
}

} // namespace game
