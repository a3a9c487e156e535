// How somebody is seen at work in the field, and whether others are seen at all.
#include "battle/events/OperateType.h"
#include "battle/monsters/Monster.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/battle/view/Vehicle.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/news/HarvestManager.h"
#include "data/items/models/EquipInfo.h"
#include "data/pets/VehicleData.h"

namespace game {

// --- Work ---

static EquipInfo toolInHand(const char* path) {
    EquipInfo tool;
    tool.partType = PartType::Harvest;
    tool.resrcPath = ResourcePath(path);
    tool.attachto = {"Bone_Rhand"};
    return tool;
}
// These two live as long as the program, so the pointers to them that GetOperateSeq hands out stay
// valid.
const EquipInfo WorldProxy::HarvestEquip_Mining = toolInHand("weapon/Item_Mining/Item_Mining.FBX");
const EquipInfo WorldProxy::HarvestEquip_Fishing = toolInHand("weapon/Fishing_Tackle/FishingTackle01.FBX");

// Gives the first sequence, the one that follows it, the tool and the sound loop, in this order.
// What is left out stays empty, and the callers test for it: building a tower borrows the mining
// tool but has no sound, and only fishing has a second sequence.
WorldProxy::OperateSeq WorldProxy::GetOperateSeq(OperateType operateType) {
    switch (operateType) {
        case OperateType::Search:
            return {"search"};
        case OperateType::Mine:
            return {"mine", "", &HarvestEquip_Mining, "mining_ambiance"};
        case OperateType::Fishing:
            return {"fishing_start", "fishing_loop", &HarvestEquip_Fishing, "fishing_ambiance"};
        case OperateType::BuildTower:
            return {"buildtower", "", &HarvestEquip_Mining};
        default:
            return {"harvest"};
    }
}

void WorldProxy::onArrivedToNpc(const std::string& npcid) {
    LobbyNpc* const npc = npcs_->findNpc(npcid);
    if (npc && IBattleUI::instance) IBattleUI::instance->OnOperateByWorldevent(*npc);
}

// The same priority that "move" is started with further down.
constexpr int32_t workPriority = 30;

// Work that is stopped in the frame in which it begins ends without a word: after a pause of the line all
// orders come at once. The unit takes its arms again, and the player neither sees nor hears it go on.
static Routine endUnheard(Combatant& view, std::string sequence, Ref<SfxHandle> sound) {
    // The unit is asked for only after the pause, because it may have gone or stopped working in
    // the meantime. If it still works, there is nothing to end here.
    co_await nextFrame();
    const Monster* const unit = view.monster();
    if (!unit || unit->isHarvesting()) co_return;
    // onOperateStarted passes the hero's sound handle whichever unit is at work, so without this
    // test another unit's short work would silence the hero.
    if (view.isUser()) {
        SfxHandle::StopSafe(sound);
        if (IBattleUI::instance) IBattleUI::instance->endHarvest(nullptr, false);
    }
    Character* const body = view.character();
    if (!body) co_return;
    body->StopSequence(sequence, false, EffectSpawner::Stop::Stop);
    body->RemoveEquipment(PartType::Harvest);
    body->showWeapons(true);
}

// Shows the start of work: the hero's display and sound, then the body's sequence and tool. The
// display comes before the search for the view, so the hero gets it even when no view of him is
// found.
void WorldProxy::onOperateStarted(OperateType operateType, const Monster& monster, Entity* targetEntity,
                                  float harvestTime, int32_t questId, int32_t taskIdx) {
    if (isHero(&monster) && targetEntity && IBattleUI::instance) {
        IBattleUI::instance->showHarvest(harvestTime, *targetEntity, questId, taskIdx);
        if (monster.isRiding()) IBattleUI::instance->dismount();
    }
    Combatant* const view = findCombatant(monster);
    if (!view) return;
    const OperateSeq work = GetOperateSeq(operateType);
    if (targetEntity) view->lookPos(targetEntity->getPos());
    if (isHero(&monster) && !work.sound_loop.empty()) {
        // The old loop is stopped before its handle is overwritten; otherwise nothing here could
        // stop it any more.
        SfxHandle::StopSafe(harvest_loop_sound_);
        harvest_loop_sound_ = SoundPlayer::PlaySfx(work.sound_loop, true);
    }
    // The routine gets its own copies of the sequence name and the sound handle, so it ends this
    // work and not one that has replaced them since.
    view->start(endUnheard(*view, work.seq_start, harvest_loop_sound_));
    Character* const body = view->character();
    if (!body) return;
    // Runs when the first sequence is over, perhaps long after this method has returned, so it
    // holds a Ref to the view and copies of the rest. For fishing, "fishing_start" leads to
    // "fishing_loop" if the unit is still fishing; for mining the loop is empty and nothing
    // follows.
    const auto goOn = [view = Ref(view), loop = work.seq_loop, operateType] {
        const Monster* const unit = view && !loop.empty() ? view->monster() : nullptr;
        if (unit && unit->IsOperating(operateType)) view->character()->StartSequence(loop, workPriority);
    };
    body->StartSequence(work.seq_start, workPriority, {.onComplete = goOn});
    body->showWeapons(false);
    // The tool of earlier work goes first, so that two are not held at once, and none is left in
    // hand for work that needs no tool.
    body->RemoveEquipment(PartType::Harvest);
    if (work.equipInfo) body->AddEquipment(*work.equipInfo);
}

// The counterpart of onOperateStarted. The hero's sound, the waiting time of the place and his
// display are dealt with even if he has no view; the weapons, the sequence and the tool need a
// body.
void WorldProxy::onOperateEnded(OperateType operateType, const Monster& monster, Entity* targetEntity,
                                bool finished) {
    if (isHero(&monster)) {
        SfxHandle::StopSafe(harvest_loop_sound_);
        // A first guess, so that he does not ask for the same place again before the server tells how long it
        // rests.
        if (finished && targetEntity && !HarvestManager::IsInCooltime(targetEntity->getUid()))
            HarvestManager::AddCooltime(targetEntity->getUid(), 10);
    }
    Combatant* const view = findCombatant(monster);
    if (Character* const body = view ? view->character() : nullptr) {
        body->showWeapons(true);
        // Only a finished catch has an ending of its own, played at once. All other work, and
        // fishing broken off, just has its sequence stopped.
        const bool isCatch = operateType == OperateType::Fishing && finished;
        if (isCatch) {
            body->StartSequence("fishing_finish", workPriority, {.playNow = true});
            SoundPlayer::PlaySfx3D("fishing_success", view->getPos());
        } else {
            // Fishing may be in its first sequence or in its loop when it is broken off, so it is
            // not stopped by the name of the first. Other work has only the one.
            const std::string seq =
                operateType == OperateType::Fishing ? "" : GetOperateSeq(operateType).seq_start;
            body->StopSequence(seq, false, EffectSpawner::Stop::Stop);
        }
        body->RemoveEquipment(PartType::Harvest);
    }
    if (isHero(&monster) && IBattleUI::instance) IBattleUI::instance->endHarvest(targetEntity, finished);
}

// --- Others ---

void WorldProxy::SetHidePlayer(bool active) {
    // With active true the others are shown, with false they are hidden.
    CharacterAndVehicleShowModel(active);
    PetShowModel(active);
}

// Leaves out the player's own team, and monsters that are neither players nor dynamic spawns.
// Those that are shown again start afresh with the sequence that fits what they do now.
void WorldProxy::CharacterAndVehicleShowModel(bool active) {
    for (const auto& [uid, view] : combatants_) {
        const Monster* const monster = view ? view->monster() : nullptr;
        Character* const body = view ? view->character() : nullptr;
        if (!monster || !body || view->isMyTeam() || !(monster->isPlayer() || monster->isDynamicSpawn()))
            continue;
        view->letBeSeen(active);
        // Hidden ones need no sequence, and the dead must not get up into an idle or moving one.
        if (!active || view->isDead()) continue;
        Vehicle* const vehicle = view->vehicle();
        body->StopSequence("", false, EffectSpawner::Stop::Stop); // for whatever it does next
        // A rider sits idle even while he moves, since the vehicle below does the running.
        if (vehicle || !view->moving()) {
            body->StartIdleSequence(false);
        } else {
            body->StartSequence("move", 30);
        }
        if (!vehicle) continue;
        if (view->moving()) {
            vehicle->PlayAnimation("Run", 1, WrapMode::Loop, true);
        } else {
            vehicle->PlayIdle();
        }
    }
}

// Leaves out the player's own pet. Unlike the combatants, pets start their moving or idle sequence
// again when they are hidden, too.
void WorldProxy::PetShowModel(bool active) {
    for (const auto& [uid, pet] : pets_) {
        Character* const body = pet && !isMyPet(pet) ? pet->character() : nullptr;
        if (!body) continue;
        body->showModel(active);
        if (pet->IsMoving()) {
            body->StartSequence("move", 30);
        } else {
            body->StartIdleSequence(false);
        }
    }
}

} // namespace game
