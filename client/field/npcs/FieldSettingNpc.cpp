/*
 * Finds or makes the settings of one NPC and plays the scene around a visit to it. init() gathers
 * the timelines below the object, and show() then brings everything to rest before a visit can
 * begin. From there startVisit() runs the opening and tells how long it takes, after which
 * stopVisit() breaks it off or completeVisit() plays the ending. They share the lists of timelines
 * and effects, where an entry may be none, so the loops that play, stop or switch check each one.
 */
#include "client/field/npcs/FieldSettingNpc.h"

#include <algorithm>

#include "client/field/npcs/QuestTimelineController.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(FieldSettingNpc::NpcOperSeq, questId, taskIdx, seq, afterIdleSeq, moveOnTaskComplete)
AUTHORED(FieldSettingNpc, Component, optional(pathPointTarget), chrDirType, operateSeq, npcOperSeqs, dispName,
         optional(parentNpc), onBeginPds, onCompletePds, onBeginEffects, onCompleteEffects, operateTime,
         idleSeq, optional(timelineController), optional(anim), shopIconImage, shopCategory, shopDialogId,
         aloneMoveType, aloneMoveSpeed, patrolSeq, idleChatBalloon, taskCompleteBalloon)

FieldSettingNpc* FieldSettingNpc::create(SceneObject* parent, const NpcPointData& point) {
    auto* const made = SceneObject::create(point.id, parent)->add<FieldSettingNpc>();
    // A copy of its own lets the caller pass a point that dies on return, as the overload below
    // does with its local one.
    made->npcPoint = point.Clone();
    made->object()->setPosition(point.pos);
    made->object()->setLocalRotation(Quaternion::Euler(0, point.angle, 0));
    return made;
}
FieldSettingNpc* FieldSettingNpc::create(SceneObject* parent, const std::string& id, NpcType type,
                                         const RaceType& race, const std::string& arg) {
    NpcPointData point;
    point.id = id;
    point.race = race;
    point.npcType = type;
    point.arg = arg;
    return create(parent, point);
}

List<Vector3> FieldSettingNpc::getPathPoints() const {
    List<Vector3> points = npcPoint ? npcPoint->pathPoints : List<Vector3>();
    // The target is added last, as an offset from where the NPC stands now: from (2, 0, 1) to a
    // target at (5, 0, 1) that is (3, 0, 0). The NPC's rotation has no part in it.
    if (pathPointTarget) points.edit().push_back(pathPointTarget->position() - object()->position());
    return points;
}

bool FieldSettingNpc::hasExtras() const {
    return !onBeginPds.empty() || !onCompletePds.empty() || !onBeginEffects.empty() ||
           !onCompleteEffects.empty();
}

const FieldSettingNpc::NpcOperSeq* FieldSettingNpc::findOperSeq(int32_t questId, int32_t taskIdx) const {
    const auto found = std::ranges::find_if(npcOperSeqs, [=](const NpcOperSeq& each) {
        // An entry without a sequence counts as absent, so a later one for the same task can still
        // be found. The result points into npcOperSeqs and is void once that list changes.
        return each.questId == questId && each.taskIdx == taskIdx && !each.seq.empty();
    });
    return found == npcOperSeqs.end() ? nullptr : &*found;
}

// --- Visits ---

static void setActive(const std::vector<Ref<SceneObject>>& effects, bool active) {
    for (const auto& each : effects) {
        if (each) each->setActive(active);
    }
}

static void stop(const std::vector<Ref<Timeline>>& players) {
    for (const auto& each : players) {
        if (each) each->stop();
    }
}

void FieldSettingNpc::init() {
    const auto isIn = [](const std::vector<Ref<Timeline>>& players, const Timeline* player) {
        return std::ranges::any_of(players, [=](const auto& each) { return each == player; });
    };
    const Timeline* const cutScene = timelineController ? timelineController->timeline.get() : nullptr;
    for (Timeline* const each : object()->allInTree<Timeline>(true)) {
        // A timeline that neither list names joins the ending. The one of a controller set
        // beforehand is left out, since startVisit() starts that controller itself. A second call
        // adds nothing, as the strays are then in onCompletePds.
        if (each != cutScene && !isIn(onBeginPds, each) && !isIn(onCompletePds, each)) {
            onCompletePds.emplace_back(each);
        }
    }
}

void FieldSettingNpc::show(bool shouldShow) {
    object()->setActive(shouldShow);
    // Showing and hiding both reset the scene, so nothing of an earlier visit goes on when the NPC
    // comes back.
    stop(onBeginPds);
    stop(onCompletePds);
    setActive(onBeginEffects, false);
    setActive(onCompleteEffects, false);
    if (shouldShow && !timelineController) timelineController = object()->get<QuestTimelineController>();
}

float FieldSettingNpc::startVisit() {
    double longest = 0;
    for (const auto& each : onBeginPds) {
        if (!each) continue;
        each->play();
        longest = std::max(longest, each->duration());
    }
    setActive(onBeginEffects, true);
    // The author's time wins: 3 set against a timeline of 5 gives 3. With 0 set, timelines of 2
    // and 5 give 5, and only when both give 0 does the controller's length count.
    const auto seconds = operateTime > 0 ? operateTime : static_cast<float>(longest);
    if (!timelineController) return seconds;
    timelineController->Play();
    return seconds == 0 ? timelineController->duration() : seconds;
}
void FieldSettingNpc::stopVisit() {
    stop(onBeginPds);
    setActive(onBeginEffects, false);
}
void FieldSettingNpc::completeVisit() {
    for (const auto& each : onCompletePds) {
        if (each) each->play();
    }
    setActive(onCompleteEffects, true);
}

} // namespace game
