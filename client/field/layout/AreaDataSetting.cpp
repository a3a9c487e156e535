/*
 * Turns the settings of dungeon waves and quest tasks into rows of data and back. An area converts
 * its own values and hands each of its tasks to QuestTaskSetting. Most values are copied as they
 * are, but an NPC is a reference on the stage and a name in the row, so the way back needs the
 * object under which to look for it. The field's id goes into the task rows and is not read back.
 */
#include "client/field/layout/AreaDataSetting.h"

#include "client/field/layout/Vec3s.h"
#include "client/field/npcs/FieldSettingNpc.h"

namespace game {

AUTHORED_RECORD(QuestTaskSetting, type, raceTypes, icon, reqValue, optional(npc), dlg, probability, extraNpcs,
                resourceId, path, failtoast)
AUTHORED_RECORD(AreaDataSetting, area, pos, angle, gapx, gapz, startDelayInSec, limittime, predialog,
                postdialog, tasks)
AUTHORED(FieldSettingArea, Component, data)
AUTHORED(FieldSettingQuestStep, Component, datas)

// --- Tasks ---

std::shared_ptr<QuestTask> QuestTaskSetting::toData(const std::string& fieldId) const {
    auto task = std::make_shared<QuestTask>();
    task->type = type;
    task->raceTypes = raceTypes;
    task->icon = icon;
    task->reqValue = reqValue;
    task->fieldId = fieldId;
    // The row keeps just the object's name, so renaming the NPC's object on the stage changes the
    // row; no NPC gives an empty name.
    task->npcId = npc ? npc->object()->name : "";
    task->dlg = dlg;
    task->probability = probability;
    task->extraNpcs = extraNpcs;
    task->resourceId = resourceId;
    task->path = path;
    task->failtoast = failtoast;
    return task;
}

QuestTaskSetting QuestTaskSetting::fromData(const QuestTask& task, const SceneObject& tr) {
    // An NPC that is not found under this object leaves the reference empty, and a later toData
    // then writes an empty name.
    const SceneObject* const npc = task.npcId.empty() ? nullptr : tr.child(task.npcId);
    QuestTaskSetting setting;
    setting.type = task.type;
    setting.raceTypes = task.raceTypes;
    setting.icon = task.icon;
    setting.reqValue = task.reqValue;
    setting.npc = npc ? npc->get<FieldSettingNpc>() : nullptr;
    setting.dlg = task.dlg;
    setting.probability = task.probability;
    setting.extraNpcs = task.extraNpcs;
    setting.resourceId = task.resourceId;
    setting.path = task.path;
    setting.failtoast = task.failtoast;
    return setting;
}

// --- Areas ---

std::shared_ptr<AreaData> AreaDataSetting::toData(const std::string& fieldId) const {
    auto made = std::make_shared<AreaData>();
    made->area = area;
    made->pos = toVec3(pos);
    made->angle = angle;
    made->gapx = gapx;
    made->gapz = gapz;
    made->startDelayInSec = startDelayInSec;
    made->limittime = limittime;
    made->predialog = predialog;
    made->postdialog = postdialog;
    // Makes the list present even when it has no tasks, so that an empty list stays distinct from
    // an absent one.
    if (tasks.present()) made->tasks.edit();
    for (const QuestTaskSetting& each : tasks) made->tasks.edit().push_back(each.toData(fieldId));
    return made;
}

void AreaDataSetting::fromData(const AreaData& src, const SceneObject& tr) {
    area = src.area;
    pos = src.pos->ToVector3();
    angle = src.angle;
    gapx = src.gapx;
    gapz = src.gapz;
    startDelayInSec = src.startDelayInSec;
    limittime = src.limittime;
    predialog = src.predialog;
    postdialog = src.postdialog;
    // Drops the tasks from before, since this fills an existing setting and the loop below only
    // appends.
    tasks.reset();
    if (src.tasks.present()) tasks.edit();
    for (const auto& each : src.tasks) {
        if (each) tasks.edit().push_back(QuestTaskSetting::fromData(*each, tr));
    }
}

} // namespace game
