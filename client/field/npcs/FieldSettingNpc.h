#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/field/npcs/LobbyNpcMove.h"
#include "data/field/points/NpcPointData.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Timeline.h"

namespace game {

class QuestTimelineController;

// What the author of a stage has set for one of its NPCs. Its object has the name of that NPC's point.
class FieldSettingNpc : public Component {
public:
    // What the NPC does in a task of a quest.
    struct NpcOperSeq {
        int32_t questId = 0, taskIdx = 0;
        std::string seq, afterIdleSeq;
        bool moveOnTaskComplete = false; // then it walks away for good

        void authored(Authored& fields);
    };

    // Where a hero looks who has come to it.
    GAME_NESTED_ENUM(ChrDirType, ToNpc, SameDirWithNpc)

    std::shared_ptr<const NpcPointData> npcPoint; // the field's row, until somebody sets another one
    Ref<SceneObject> pathPointTarget;             // where its path ends, or none
    ChrDirType chrDirType = ChrDirType::ToNpc;
    std::string operateSeq; // of a hero who visits it, or empty
    std::vector<NpcOperSeq> npcOperSeqs;
    std::string dispName;                                 // for the author
    Ref<FieldSettingNpc> parentNpc;                       // whose place it takes while it is there
    std::vector<Ref<Timeline>> onBeginPds, onCompletePds; // of a visit
    std::vector<Ref<SceneObject>> onBeginEffects, onCompleteEffects;
    float operateTime = 0;                           // seconds of a visit, 0 for the length of what it plays
    std::string idleSeq;                             // empty for that of all
    Ref<QuestTimelineController> timelineController; // the cut scene of a visit, or none
    Ref<Animation> anim;                             // of a thing that moves, in place of somebody
    TexturePath shopIconImage;
    StoreMenuCategory shopCategory = StoreMenuCategory::None;
    std::string shopDialogId;
    LobbyNpcMove::MoveType aloneMoveType = LobbyNpcMove::MoveType::None; // of its own walk
    float aloneMoveSpeed = 2;                                            // times that of its point
    std::string patrolSeq;                                               // while it walks, or empty
    std::string idleChatBalloon;     // what it says to those who pass: a row of NpcChatBalloonTable
    std::string taskCompleteBalloon; // at the end of a task: a text of "dialogmessage"

    // Makes the NPC of a copy of that point.
    static FieldSettingNpc* create(SceneObject* parent, const NpcPointData& point);
    static FieldSettingNpc* create(SceneObject* parent, const std::string& id, NpcType type,
                                   const RaceType& race, const std::string& arg);

    bool hasBalloonText() const { return !idleChatBalloon.empty() || !taskCompleteBalloon.empty(); }
    bool hasExtras() const; // a visit plays something in the scene
    // What it does in that task, null for nothing.
    const NpcOperSeq* findOperSeq(int32_t questId, int32_t taskIdx) const;

    List<Vector3> getPathPoints() const; // from its place, or none

    void init(); // what else plays below it belongs to the end of a visit
    void show(bool shouldShow);
    float startVisit(); // gives its seconds
    void stopVisit();
    void completeVisit();
    COMPONENT
};

} // namespace game
