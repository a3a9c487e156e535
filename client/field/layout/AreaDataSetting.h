#pragma once

#include <memory>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/values/RaceType.h"
#include "data/field/points/AreaData.h"
#include "data/quests/QuestTask.h"
#include "engine/templates/AuthoredList.h"

namespace game {

class FieldSettingNpc;

// What the author of a stage has set for a task of a quest, and for a wave of a dungeon. Tools make the
// field's row of it, and back.

struct QuestTaskSetting {
    QuestTaskType type = QuestTaskType::None;
    AuthoredList<RaceType> raceTypes; // the monsters that count
    TexturePath icon;
    int32_t reqValue = 1; // how much progress it takes
    Ref<FieldSettingNpc> npc;
    std::string dlg; // the dialogue that it plays
    float probability = 0;
    AuthoredList<std::string> extraNpcs;
    std::string resourceId; // what to gather
    AuthoredList<Vector3> path;
    std::string failtoast; // the notice for a failure

    std::shared_ptr<QuestTask> toData(const std::string& fieldId) const;
    // The settings of a task, whose NPC is looked for among the children of that object.
    static QuestTaskSetting fromData(const QuestTask& task, const SceneObject& tr);

    void authored(Authored& fields);
};

struct AreaDataSetting {
    int32_t area = 0;
    Vector3 pos;     // where the party starts
    float angle = 0; // yaw in degrees
    float gapx = 2;  // between the members of the party
    float gapz = 2;
    float startDelayInSec = 0.5f;
    float limittime = 0; // seconds; 0 or less for none
    std::string predialog, postdialog;
    AuthoredList<QuestTaskSetting> tasks;

    std::shared_ptr<AreaData> toData(const std::string& fieldId) const;
    void fromData(const AreaData& src, const SceneObject& tr);

    void authored(Authored& fields);
};

class FieldSettingArea : public Component {
public:
    AreaDataSetting data;
    COMPONENT
};

// Steps of quests that take place on the stage.
class FieldSettingQuestStep : public Component {
public:
    std::vector<QuestTaskSetting> datas;
    COMPONENT
};

} // namespace game
